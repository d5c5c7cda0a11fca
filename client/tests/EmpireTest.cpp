#include "base/Find.h"
#include "base/Resources.h"
#include "battle/forts/FortItems.h"
#include "client/ClientParts.h"
#include "client/empire/EmpireSearch.h"
#include "client/empire/MovementRules.h"
#include "model/city/Occupants.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Reach.h"
#include "model/records/LegionCalls.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/ShardIdentifier.h"
#include "world/tests/Time.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using namespace ShardIdentifier;

namespace {

const Bytes kDamagedFile(200, 7);
constexpr int64_t kBrunosID = encodeUserID(1, SYSTEM_TYPE_LIVE, 8);

/// Answers requests at once, from files in memory.
struct FileHttp : Http {
    std::map<std::string, std::string> files;
    std::vector<std::string> requestedUrls;

    void send(HttpRequest request, Then then) override
    {
        requestedUrls.push_back(request.url);
        const std::string* file = findIn(files, request.url);
        then(file ? HttpAnswer{200, *file} : HttpAnswer{404, {}, "not found"});
    }
    void publish(const std::string& path, const Bytes& file) { files[path] = {file.begin(), file.end()}; }
};

/// The game's real map, as seen by a player with one city.
struct EmpireTest : testing::Test {
    FakeClock clock;
    FileHttp http;
    const Resources& resources = Resources::ofProgram();
    Client client{http, clock, {.resources = &resources}};
    std::shared_ptr<const MapDefinition> map;
    EmpireStatus status;
    EmpireChanges changes;
    static constexpr size_t kCity = 0;  // positions in `status.empireMap`
    static constexpr size_t kTown = 1;
    int64_t city = -1;
    int64_t town = -1;
    int64_t stronghold = -1;
    int64_t settlement = -1;
    int64_t updateID = 100;
    DateTime::Duration betweenFiles = 10s;

    void SetUp() override
    {
        auto loaded = MapDefinition::load(resources, "EmpireMap2", {.worldID = 1});
        ASSERT_TRUE(loaded) << "the build packs it";
        map = std::make_shared<const MapDefinition>(std::move(*loaded));
        for (const auto& [xyID, node] : map->mapData) {
            const int64_t shardID = node.shardID;
            if (node.provinceID == map->feedInProvinceID) continue;
            if (isPlayerShard(shardID)) city = shardID;
            else if (isResourceShard(shardID)) town = shardID;
            else if (isBarbarianStrongholdShard(shardID)) stronghold = shardID;
        }
        settlement = map->settlementLocations.back().shardID;
        client.user.currentDisplayMapDefinition = map;
        client.serverClock.setCurrentSystemTime(kStart);
        client.user.userID = encodeUserID(1, SYSTEM_TYPE_LIVE, 77);
        client.user.cities.importUserShardEntries({{.ShardID = city, .thisPlayerID = 1}});
        client.empire.init(map, city);
        client.empireFiles.typeOf = [this](int32_t xyID) { return getType(map->getShardIDFromXY(xyID)); };

        for (const int64_t shardID : {city, town, stronghold}) {  // in this order in `empireMap`
            status.empireMap.emplace_back().shardID = shardID;
            status.empireMap.back().ownershardID = shardID == town ? city : -1;
        }
        status.settlements.emplace_back().SettlementID = settlement;
        status.settlements.back().OwningShardID = city;
    }
    EmpireFile::Context fileContext() const
    {
        return {EmpireFile::kNewestVersion, city, client.serverClock.getCurrentSystemTime(), client.empireFiles.typeOf};
    }

    /// Lets the world write its next file, which the client reads ten seconds later. After a change on the client, the
    /// next two files may be older, so that only the third one counts.
    void tick(std::optional<Bytes> file = {})
    {
        http.publish(EmpireFile::path(1, ++updateID), file ? *file : writeComplete(status, changes, fileContext()));
        clock.now += betweenFiles;
        client.empireFiles.download(1, updateID);
    }
    bool asksForLegions() const
    {
        return std::ranges::any_of(http.requestedUrls, [](const std::string& url) {
            return url.find(Call<GetUserLegionsParams>::kName) != url.npos;
        });
    }
    /// The legions that the client shows at the town in a minute, when all have arrived.
    LegionsAt legionsAtTown() const
    {
        return describeLegionsAt(client.things.places, client.user.userID, client.user.Player::legions, town,
                                 client.serverClock.getCurrentSystemTime() + 1min);
    }
    const VillageMapData& placeAt(int64_t shardID) { return *client.empire.GetVillageMapDataFromShardID(shardID); }
    Legion legion(int32_t id, int64_t user, int64_t from, int64_t to) const
    {
        Legion legion;
        legion.legionID = id;
        legion.UserID = user;
        legion.startShard = from;
        legion.destShard = to;
        legion.fortHealthPercent = 100;
        legion.startTime = client.serverClock.getCurrentSystemTime();
        legion.arrivalTime = legion.startTime + 1min;
        return legion;
    }
};

TEST(EmpireSearch, comparesNumbersInNamesByValue)
{
    const char* names[] = {"Legio", "Legio 02", "legio 2b", "Legio 02c", "Legio 10"};
    for (size_t first = 0; first < std::size(names); ++first)
        for (size_t second = 0; second < std::size(names); ++second)
            EXPECT_EQ(comesBefore(names[first], names[second]), first < second)
                << names[first] << ", " << names[second];
}

TEST_F(EmpireTest, playersAreFoundInUpperAndLowerCase)
{
    client.user.names.setUserNames({{1, "Élodie"}, {2, "Жанна"}, {3, "Bruno"}});
    for (const char* text : {"ÉLOD", "жАН", "bRUNO"})
        EXPECT_EQ(searchEmpire(client.empire, client.user.names, text).size(), 1u) << text;
}

TEST_F(EmpireTest, exactMatchesAreFoundFirst)
{
    client.user.names.setUserNames({{1, "Aulus Bruno"}, {2, "Bruno Ater"}, {3, "Bruno"}, {4, "Abrunox"}});
    EXPECT_THAT(partOfEach(searchEmpire(client.empire, client.user.names, "bruno"), &EmpireMapSearchResult::iD),
                ElementsAre(3, 2, 4, 1));
}

TEST_F(EmpireTest, aFileContainsOwnersAndMovements)
{
    status.occupancyData[city] = {{.rank = 12, .userID = client.user.userID}};
    changes.userNames[client.user.userID] = "Anna";
    changes.houses.resize(kNumGods);
    changes.houses[size_t(SenateGods::Mars)].RoundsWon = 3;
    changes.legions = {legion(5, kBrunosID, city, town)};
    changes.alliances.resize(1);
    changes.alliances.front().AllianceID = 9;
    changes.alliances.front().HouseID = toInt(SenateGods::Mars);
    changes.alliances.front().members.emplace().emplace_back().UserID = client.user.userID;
    status.empireMap[kCity].allianceID = 9;
    tick();

    EXPECT_EQ(placeAt(town).status().ownerShardID, city);
    EXPECT_EQ(placeAt(stronghold).status().captureIPs, 49)
        << "derived from a stronghold's usual cost, since the file has no number";
    EXPECT_THAT(client.empire.getCityOwnedShardsForEmpireMovement({city}), ElementsAre(town));
    EXPECT_THAT(client.empire.getCityOwnedSettlements({city}), ElementsAre(settlement));
    EXPECT_EQ(client.empire.GetHouseGod(placeAt(town)), SenateGods::Mars);
    EXPECT_EQ(client.things.alliances.allianceOf(client.user.userID)->AllianceID, 9);
    EXPECT_EQ(client.empire.alliances.currentRound(), 4) << "three rounds are over";
    EXPECT_EQ(client.user.names.getUserName(client.user.userID), "Anna");
    EXPECT_EQ(client.user.names.getUserRank(client.user.userID), 12);
    ASSERT_TRUE(client.user.legions.getLegion(5));
    const auto hasArrived = [&] {
        return client.empire.movers.getMovingMSD(MMVO::LEGION, 5)
            ->standsAt(town, client.serverClock.getCurrentSystemTime());
    };
    EXPECT_FALSE(hasArrived());
    clock.now += 70s;
    EXPECT_TRUE(hasArrived());

    changes.legions.clear();
    status.occupancyData.clear();
    status.empireMap.clear();
    tick();
    EXPECT_TRUE(client.empire.movers.all().empty());
    EXPECT_EQ(std::ranges::count_if(placeAt(city).occupancyData(), &std::optional<ShardOccupancyData>::has_value), 0)
        << "a place is empty if the file names no residents";
}

TEST_F(EmpireTest, differencesGiveTheSameResultAsCompleteFiles)
{
    changes.legions = {legion(5, kBrunosID, city, town), legion(6, kBrunosID, town, city)};
    changes.userNames = {{kBrunosID, "Bruno"}};
    tick();
    constexpr int kCompleteFileID = 101;  // a client without this file has to download it before the differences
    Bytes base = writeStatus(status, fileContext());  // what the next difference starts from
    for (int step = 0; step < 5; ++step) {
        // The difference consists of a new place, a new owner and a legion that has moved.
        status.empireMap.push_back(status.empireMap[kTown]);
        status.empireMap.back().shardID = map->getShardIDFromXY(map->mapData.begin()->first);
        status.empireMap[kTown].ownershardID = step % 2 ? city : stronghold;
        const EmpireChanges news{.legions = {legion(6, kBrunosID, step % 2 ? town : city, stronghold)}};
        const bool isNextBase = step == 2;  // later differences start from the result of this one
        tick(writeDifference(status, news, fileContext(), base, kCompleteFileID, /*refreshBase=*/isNextBase));
        if (isNextBase) base = writeStatus(status, fileContext());
        ASSERT_EQ(placeAt(town).status().ownerShardID, step % 2 ? city : stronghold) << step;
        ASSERT_EQ(client.empire.movers.all().size(), 2u) << step;
        ASSERT_EQ(client.user.names.getUserName(kBrunosID), "Bruno");
        if (step == 0) ++updateID;  // the client misses a file, but has the base of the next one
        if (step == 3) {
            EXPECT_EQ(std::ranges::count(http.requestedUrls, EmpireFile::path(1, kCompleteFileID)), 1);
            // The client misses a file. So it has to download the complete file again, which has changed, too.
            ++updateID;
            base = writeStatus(status, fileContext());
            http.publish(EmpireFile::path(1, kCompleteFileID), writeComplete(status, changes, fileContext()));
        }
    }
    // A damaged file changes nothing.
    const size_t numRequests = http.requestedUrls.size();
    tick(kDamagedFile);
    EXPECT_EQ(placeAt(town).status().ownerShardID, stronghold);
    EXPECT_EQ(http.requestedUrls.size(), numRequests + 1);
}

TEST_F(EmpireTest, olderFilesDoNotUndoChanges)
{
    tick();
    client.empire.setOwner(town, -1);
    // All files name the city as the owner. The first two may be older than the change, so only the third one counts.
    for (const int64_t owner : {int64_t{-1}, int64_t{-1}, city}) {
        EXPECT_EQ(placeAt(town).status().ownerShardID, -1);
        tick();
        EXPECT_EQ(placeAt(town).status().ownerShardID, owner);
    }
}

TEST_F(EmpireTest, aVictoryDrivesOffBarbariansBeforeTheNextFile)
{
    constexpr int32_t kInvasionID = 5;
    changes.invasions = {{.InvasionID = kInvasionID, .StartingNumberArmies = 8, .NumberArmies = 3, .DestShard = town}};
    tick();
    for (const int left : {1, 0}) {
        client.empire.weakenInvasion(kInvasionID);
        for (int i = 0; i < 2; ++i) {  // the next file may be older than the victory
            const auto* army = findInvasion(client.things.places, kInvasionID);
            EXPECT_EQ(army ? army->NumberArmies : 0, left);
            if (i == 0) tick();
        }
    }
}

/// After a break in the connection the client reads all files of that time, one after another.
TEST_F(EmpireTest, missedFilesDoNotUndoChanges)
{
    tick();
    client.empire.setOwner(town, -1);
    betweenFiles = 1s;
    for (int i = 0; i < 7; ++i) {
        tick();
        ASSERT_EQ(placeAt(town).status().ownerShardID, -1) << i;
    }
}

TEST_F(EmpireTest, filesUpdateWhatTheyContainAndKeepTheRest)
{
    const int64_t userID = client.user.userID;
    Legion ownLegion = legion(5, userID, city, town);
    Legion otherLegion = legion(6, kBrunosID, city, -1);
    otherLegion.currentShard = city;  // to attack a player in the city
    ownLegion.healthPercent = 100;
    client.user.legions.setLegions(std::vector{ownLegion}, /*initial=*/true);
    client.user.legions.setOtherUserLegion(otherLegion);
    changes.legions = {ownLegion, otherLegion};
    Explorer party{.ExplorersID = 3, .UserID = userID, .AmountRemaining = 7};
    client.user.explorers.import(std::vector{party});
    party.AmountRemaining = 4;
    changes.explorers = {party};
    status.tributeHall[2].currentAmount = 60;
    status.tributeHallNextReset = client.serverClock.getCurrentSystemTime() + 500s;
    client.user.gameSettingsData.emplace();
    for (int i = 0; i < 3; ++i) tick();
    EXPECT_EQ(client.user.legions.getLegion(6)->currentShard, city);
    EXPECT_EQ(client.user.explorers.ShardExplorers().front().AmountRemaining, 4);
    EXPECT_EQ(client.user.gameSettingsData->TributeHall_Slot_CurrentAmount.at(3), 60) << "counted from 1";
    EXPECT_GT(client.user.gameSettingsData->TributeHall_NextReset, DateTime());

    // The file doesn't tell which cohort has losses.
    EXPECT_FALSE(asksForLegions());
    changes.legions.front().healthPercent = 80;
    tick();
    EXPECT_TRUE(asksForLegions());
}

/// Another player may have attacked the legion in a city that isn't shown.
TEST_F(EmpireTest, asksForTheLossesOfALegionInACity)
{
    Legion inside = legion(5, client.user.userID, -1, -1);
    inside.currentShard = city;
    inside.currentShardEntityID = 3;
    inside.healthPercent = 100;
    client.user.legions.setLegions(std::vector{inside}, /*initial=*/true);
    changes.legions = {inside};
    for (int i = 0; i < 3; ++i) tick();
    EXPECT_FALSE(asksForLegions());
    changes.legions.front().healthPercent = 80;
    tick();
    EXPECT_TRUE(asksForLegions());
}

/// Without damage only the battle's lock shows the attack. Otherwise the client would show the repair until its end.
TEST_F(EmpireTest, asksWhetherAnAttackHasStoppedARepair)
{
    Legion repaired = legion(5, client.user.userID, town, town);
    changes.legions = {repaired};
    repaired.legionFortPlans.emplace().repairing = true;
    repaired.legionFortPlans->repairEndTime = DateTime::maximum();
    client.user.legions.setLegions(std::vector{repaired}, /*initial=*/true);
    for (int i = 0; i < 3; ++i) tick();
    EXPECT_FALSE(asksForLegions());
    changes.legions.front().battleLockTimeout = client.serverClock.getCurrentSystemTime() + 5min;
    tick();
    EXPECT_TRUE(asksForLegions());
}

TEST_F(EmpireTest, aClaimHasTheNewestFilesPoints)
{
    status.empireMap[kTown].claimerShardID = stronghold;
    for (const int points : {5, 9}) {
        status.empireMap[kTown].claimerIPs = points;
        tick();
        ASSERT_EQ(placeAt(town).status().claims.size(), 1u);
        EXPECT_EQ(placeAt(town).status().claims.front().numIPs, points);
    }
}

TEST_F(EmpireTest, aLegionStandsWhereItWasLastSeen)
{
    Legion inside = legion(5, client.user.userID, -1, -1);
    Legion outside = legion(5, client.user.userID, town, town);
    inside.currentShard = town;
    inside.currentShardEntityID = 3;
    Legion secondLegion = legion(6, client.user.userID, city, city);
    secondLegion.healthPercent = 40;

    // The legion leaves while an older list of legions is still on its way: answer 7 arrives after answer 8.
    client.user.legions.setLegions(std::vector{inside}, /*initial=*/true);
    client.user.legions.setLocalUserLegion(outside, /*answer=*/8);
    client.user.legions.setLegions(std::vector{inside, secondLegion}, /*initial=*/false, /*answer=*/7);
    EXPECT_EQ(client.user.legions.getLegion(5)->destShard, town);
    EXPECT_EQ(client.user.legions.getLegion(6)->healthPercent, 40) << "the list has the newest data about this legion";

    // The server has moved the legion out, because its visit is over.
    client.user.legions.setLocalUserLegion(inside, /*answer=*/9);
    changes.legions = {outside};
    tick();
    tick();
    EXPECT_FALSE(asksForLegions()) << "these files may be older";
    tick();
    EXPECT_TRUE(asksForLegions());
}

/// The answer to the order may have been lost, or the legion has come home.
TEST_F(EmpireTest, asksWhichCityALegionHasEntered)
{
    client.user.legions.setLegions(std::vector{legion(5, client.user.userID, city, city)}, /*initial=*/true);
    changes.legions = {legion(5, client.user.userID, -1, -1)};
    for (int i = 0; i < 3; ++i) tick();
    EXPECT_TRUE(asksForLegions());
}

/// After a capture the client still has the legion's record from the player's last order. Its `hostile` is outdated.
TEST_F(EmpireTest, legionsAreFriendlyAtPlacesOfTheirCity)
{
    Legion ownLegion = legion(5, client.user.userID, town, town);
    ownLegion.homeShard = city;
    const auto setTownsOwner = [&](int64_t owner) {
        status.empireMap[kTown].ownershardID = owner;
        ownLegion.hostile = owner != city;
        changes.legions = {ownLegion};
    };
    for (const auto& [formerOwner, owner] : {std::pair(stronghold, city), {city, stronghold}}) {
        setTownsOwner(formerOwner);
        for (int i = 0; i < 3; ++i) tick();
        client.user.legions.setLocalUserLegion(ownLegion);
        setTownsOwner(owner);
        for (int i = 0; i < 3; ++i) {
            tick();
            const LegionsAt legions = legionsAtTown();
            EXPECT_EQ(legions.hasAttackers, owner != city) << "file " << i;
            EXPECT_EQ(legions.hasOwnDefenders, owner == city) << "file " << i;
        }
    }
}

/// The player may help a stranger's city, or attack an ally's.
TEST_F(EmpireTest, theFirstFileAfterTheLoginKeepsALegionsSide)
{
    status.empireMap[kTown].ownershardID = stronghold;
    Legion helper = legion(5, client.user.userID, town, town);
    helper.homeShard = city;
    changes.legions = {helper};
    client.user.legions.setLegions(std::vector{helper}, /*initial=*/true);
    tick();
    EXPECT_FALSE(client.user.legions.getLegion(5)->hostile);
}

TEST_F(EmpireTest, alliesBecomeFriendlyAtOnceAfterACapture)
{
    const ShardOccupancyData neighbour{.userID = kBrunosID};
    status.occupancyData[city] = {neighbour};
    status.empireMap[kTown].ownershardID = stronghold;
    changes.legions = {legion(5, client.user.userID, town, town), legion(6, neighbour.userID, town, town)};
    for (Legion& legion : changes.legions) {
        legion.homeShard = city;
        legion.hostile = true;
    }
    client.user.legions.setLegions(std::vector{changes.legions.front()}, /*initial=*/true);
    for (int i = 0; i < 3; ++i) tick();

    client.empire.setOwner(town, city);
    updateHostility(client, town, city);
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(legionsAtTown().hasAttackers);
        tick();  // the next file is older than the change
    }
}

TEST_F(EmpireTest, theHealthOfAFortFollowsFromPlanAndRepairs)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    constexpr int kServersValue = 7;
    const struct {
        const char* name;
        bool repairing;
        int seconds;  // until the repair ends
        int percent;
        int health;
    } cases[] = {{"damaged", false, 0, 0, 50},
                 {"under repair: the server's value", true, 60, 50, kServersValue},
                 {"half of it repaired", true, -1, 50, 75},
                 {"wholly repaired", true, -1, 100, 100}};
    for (const auto& [name, repairing, seconds, percent, health] : cases) {
        Legion ownLegion = legion(5, client.user.userID, city, town);
        ownLegion.fortHealthPercent = kServersValue;
        auto& fort = ownLegion.legionFortPlans.emplace();
        // A repair begins near its centre, so half of it mends the first three walls.
        std::vector<CityDefenseItem> walls;
        for (const battle::Cell cell : {battle::Cell(30, 20), {33, 20}, {27, 20}, {35, 20}, {25, 20}, {30, 25}}) {
            walls.push_back(battle::makeFortItem(battle::kWallItem, cell));
            walls.back().damage = {50};
        }
        fort.setupData = battle::writeFortPlan(walls);
        fort.damageData = battle::writeFortDamage(walls);
        fort.repairCentreX = 30;
        fort.repairCentreY = 20;
        fort.repairing = repairing;
        fort.repairPercent = percent;
        fort.repairEndTime = now + seconds * 1s;
        client.user.legions.setLegions(std::vector{ownLegion});
        EXPECT_EQ(client.user.legions.getLegion(5)->fortHealthPercent, health) << name;
        const bool isStillRepairing = repairing && seconds > 0;
        EXPECT_EQ(client.user.legions.getLegion(5)->legionFortPlans->repairing, isStillRepairing) << name;
        if (!isStillRepairing) continue;
        clock.now += (seconds + 2) * 1s;
        client.user.legions.update();
        EXPECT_EQ(client.user.legions.getLegion(5)->fortHealthPercent, 75) << "the client ends the repair itself";
    }
}

TEST_F(EmpireTest, newcomersSeeTheirIslandOnTheMap)
{
    const int64_t island = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN, map->feedInHome, /*worldID=*/101);
    client.game.RealWorldID = 1;
    client.game.FeedInHomeShardID = island;
    client.game.FakeRazuzivShardID = island;  // its place on the empire map has the same ID here
    client.empire.init(map, island);
    Shard shard(island, 0);
    constexpr int kForumID = 4;
    shard.getBuildingPtr(kForumID)->set_Type(buildingTypes::Forum);
    shard.getShardResourcePtr(kForumID)->set_SR8_UserID(client.user.userID);
    client.game.FakeRazuzivOccupancyData = listOccupants(shard);
    // Villages are numbered from 1, so the first entry has no meaning. A negative amount means "no goods".
    FeedInSettlements settlements{.village_Amount = {-5, -5, 7, 1}};
    settlements.village_Commodity.assign(4, Commodities::Clay);
    client.user.explorers.importFeedinSettlements(settlements);
    EXPECT_THAT(client.user.explorers.lastFeedInSettlements()->village_Amount, ElementsAre(-5, 0, 7, 1));
    const Explorer party{.ExplorersID = 9,
                         .ShardID = island,
                         .fakeTarget = 2,
                         .EndDate = client.serverClock.getCurrentSystemTime() + 10min};
    client.user.explorers.import(std::vector{party});
    for (int i = 0; i < 4; ++i) tick();

    EXPECT_EQ(placeAt(island).activePlayerCount(), 1);
    const int64_t furtherCity = placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN, {2, 1}, /*worldID=*/101);
    EXPECT_EQ(client.empire.nameOf(furtherCity), placeAt(island).cityName) << "one place stands for all its cities";
    const auto mover = client.empire.movers.getMovingMSD(MMVO::EXPLORER, 9);
    ASSERT_TRUE(mover) << "the main world's file doesn't contain the island's collectors";
    EXPECT_TRUE(client.empire.GetSettlementMapDataFromShardID(mover->endShardID));
    EXPECT_EQ(mover->startShardID, client.game.FakeRazuzivShardID);

    // Without valid files the client asks the main world for the number of its update, but not every time.
    client.calls.mainWorldAddress = "http://main";
    http.requestedUrls.clear();
    for (int i = 0; i < 5; ++i) tick(kDamagedFile);
    EXPECT_EQ(std::ranges::count_if(http.requestedUrls,
                                    [](const std::string& url) { return url.starts_with("http://main"); }),
              1);
}

TEST_F(EmpireTest, aMissingFileIsRequestedSixTimes)
{
    client.empireFiles.download(1, 500);
    for (int second = 0; second < 30; ++second) {
        clock.now += 1s;
        client.empireFiles.update();
    }
    EXPECT_EQ(http.requestedUrls.size(), 6u);
}

}
