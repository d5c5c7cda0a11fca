/*
 * Plays scenarios in a small world with the two players Anna and Bruno and checks what happens to
 * legions and places outside the cities. A test sets up its starting state by writing straight
 * into the world's place records and citizens, then acts through player calls or world functions,
 * lets time pass where a rule depends on it, and reads the outcome from the same records, the
 * replies and the reports. Place records and loaded land are separate: owner, siege points and
 * raid times are in the former, buildings and markers in the latter. Since steps build on the
 * state left by earlier ones, their order within a test matters.
 */
#include "base/Find.h"
#include "model/actions/LegionOrders.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityCards.h"
#include "model/city/Threats.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/Combat.h"
#include "model/records/BattleCalls.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "world/empire/Territory.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/tests/TwoPlayers.h"
#include "world/war/Battles.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"
#include "world/war/StoneCircles.h"

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

/// Legions on barbarian land: sacred spaces, claims and stone circles.
struct BarbarianLandTest : TwoPlayers {
    /// Returns a place of this kind, in the player's own province if there is one.
    int64_t findPlace(bool (*isOfKind)(int64_t)) const
    {
        const std::vector<int64_t> places = listPlaces(world, isOfKind);
        const int ownProvince = world.map.provinceOf(shardID);
        // Yields a pointer into `places`, or null if the province has no such place. The fallback
        // then takes the first of the list, so the map must hold at least one place of the kind.
        const auto* near = findWhere(places, [&](int64_t place) { return world.map.provinceOf(place) == ownProvince; });
        return near ? *near : places.front();
    }
    /// Lets the owner's legion enter the place before which it stands.
    MoveLegion_ReturnData enter(Visitor& owner)
    {
        // The target is the constant for entering, not a place's ID, so the legion must already
        // have been put before the right place. A refusal comes back as `ErrorCode` in the reply;
        // the callers check it.
        const MoveLegionParams order{
            .legionID = legionOf(owner).legionID, .targetShardID = MoveLegion::kEnterHere, .asFriend = false};
        return owner.call(order);
    }
    /// Gives a place to a city; -1 = to nobody. `formerOwner` only matters for a town with cards in play.
    void changeOwner(int64_t place, int64_t cityShardID, int64_t formerOwner = -1)
    {
        // The new owner is written first because `applyOwnerChange` gets only the place and its
        // former owner.
        world.places.at(place).ownerShardID = cityShardID;
        applyOwnerChange(world, place, formerOwner);
    }
};

TEST_F(BarbarianLandTest, eachLegionHasALaneInASacredSpaceForALimitedTime)
{
    const int64_t sacred = findPlace(isSacredSpaceShard);
    standBefore(anna, sacred, /*hostile=*/true);
    standBefore(bruno, sacred, /*hostile=*/true);
    const auto inside = enter(anna);
    ASSERT_TRUE(inside.Success) << inside.ErrorCode;
    EXPECT_EQ(inside.sacredSpaceExpiry, world.now() + 12h) << "elsewhere a visit lasts 18 hours";
    // Bruno's legion stays behind when Anna's leaves, which is what keeps the space from closing
    // further down.
    ASSERT_TRUE(enter(bruno).Success);
    const Shard& land = world.city(sacred)->shard;
    const EPtr annasMarker = markerOf(anna);
    const EPtr brunosMarker = markerOf(bruno);
    const auto areaOf = [&](const EPtr& marker) { return land.getZone(tileOf(marker)); };
    EXPECT_GT(areaOf(annasMarker), 0);
    EXPECT_NE(areaOf(annasMarker), areaOf(brunosMarker));
    EXPECT_TRUE(canLegionMove(land, annasMarker, areaOf(annasMarker))) << "no barbarians at the entrance";

    // Leaving and returning at once is refused even though the space is still open and has free
    // lanes: the wait applies to the legion that left.
    ASSERT_TRUE(anna.call(orderToLeave(anna)).Success);
    EXPECT_EQ(enter(anna).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__SACRED_SPACES_ATTACK_TOO_SOON));
    const DateTime reopening = world.places.at(sacred).strongholdNextInvasion;  // of a sacred space: its reopening
    EXPECT_EQ(reopening, DateTime()) << "the space doesn't close while Bruno's legion is inside";
    // The lock stands for a battle in progress. It must name the legion, and it must be set before
    // the twelve hours are over, or the visit would end during the next step.
    bruno.citizen().battleLock.emplace().legionID = legionOf(bruno).legionID;
    world.pass(13h);  // a visit ends after twelve
    EXPECT_EQ(legionOf(bruno).currentShard, sacred) << "a fight that has begun is finished first";
    const PreBattleParams nextBattle{.thisShardID = sacred, .legionID = legionOf(bruno).legionID};
    EXPECT_EQ(bruno.call(nextBattle).ErrorCode, toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE))
        << "otherwise the visit would never end";
    // Without the lock nothing holds the legion back. The visit is long overdue by now, so a
    // little more than `kTimeToFinish` is enough to put it outside.
    bruno.citizen().battleLock.reset();
    tick(world, kTimeToFinish + 10s);
    EXPECT_FALSE(isInCity(legionOf(bruno))) << "the visit has ended";
    EXPECT_EQ(countReports(world, bruno.userID, typeOf(MoreReportTypes::SacredSpace_TimeIsUp)), 1);
    // The legion is put before the space, not sent home.
    EXPECT_EQ(legionOf(bruno).destShard, sacred);
    EXPECT_TRUE(enter(anna).Success) << "other lanes are free";
    // Uses up the lanes that nobody has entered. Anna's present lane isn't free and is left alone;
    // once she leaves, no lane remains for her return.
    for (int32_t& lane : world.places.at(sacred).lanes)
        if (lane == kFreeLane) lane = kUsedUpLane;
    ASSERT_TRUE(anna.call(orderToLeave(anna)).Success);
    // Five hours are less than the shortest wait of six, so the lanes are still used up. The error
    // is now about space, no longer about returning too soon.
    world.pass(5h);
    EXPECT_EQ(enter(anna).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__SACRED_SPACES_NO_SPACE)) << "all lanes were used";
    // Makes eleven hours since she left, 5 + 6, which is beyond the longest wait of ten. The
    // result therefore doesn't depend on which wait was drawn.
    world.pass(6h);
    EXPECT_TRUE(enter(anna).Success) << "the barbarians return after six to ten hours";
}

TEST_F(BarbarianLandTest, treasureLiesBehindTheHutsOfEachLane)
{
    const int64_t sacred = findPlace(isSacredSpaceShard);
    Shard& land = world.visit(sacred)->shard;
    std::map<int, int> huts;
    std::map<int, int> treasures;
    for (const Building building : land.buildings()) {
        // A building belongs to the lane in whose zone its centre lies. Huts and treasures are
        // counted apart here, as `isBarbBuilding` is asked first.
        const int lane = land.getZone(centreOf(building));
        if (isBarbBuilding(building.Type())) ++huts[lane];
        else if (isTreasureHut(building.Type())) ++treasures[lane];
    }
    for (int lane = 1; lane <= kLanesOfASacredSpace; ++lane) {
        // Indexing the map yields 0 for a lane without huts, so an empty lane fails the comparison
        // instead of ending the test with an exception.
        EXPECT_EQ(huts[lane], 3) << lane;
        EXPECT_EQ(treasures[lane], 2) << lane;
        EXPECT_EQ(countBarbHutsInZone(land, lane), 3 + 2) << lane << ": treasure huts count, too";
    }
}

// Skips the fighting: the test looks up the defender of a treasure hut and calls its `end` with a
// victory set by hand, so only the rewards are under test.
TEST_F(BarbarianLandTest, aLegionCarriesItsTreasureHome)
{
    const int64_t sacred = findPlace(isSacredSpaceShard);
    Shard& land = world.visit(sacred)->shard;
    const Attackers attackers{.legion = &legionOf(anna)};
    const std::vector<Building> treasures = findByBuildingTypeList(land, buildingTypes::BarbTreasure1);
    ASSERT_FALSE(treasures.empty());
    const Building& treasure = treasures.front();
    const int lootLevel = treasure.buildingUpgradeRank() - 1;  // ranks begin at 1, the loot's levels at 0
    // `attack` keeps just a pointer to this lock, as `attackers` does to the legion, so both must
    // outlive the calls below.
    const BattleLock lock;
    const Attack attack{.world = world,
                        .attacker = anna.citizen(),
                        .shardID = sacred,
                        .legionID = attackers.legion->legionID,
                        .x = treasure.X(),
                        .y = treasure.Y(),
                        .targetType = kBuildingOnTile,
                        .lock = &lock};
    std::unique_ptr<Defender> guards;
    // Fills `guards` on success. The assertion ends the test otherwise, before the pointer is
    // used.
    ASSERT_EQ(findBarbarianCamp(attack, attackers, guards), kAccepted);
    Report_Battle report;
    DoBattle_ReturnData reply{.attackerWins = true};
    guards->end(attack, attackers, {}, report, reply);
    EXPECT_EQ(report.reportType, ReportTypes::Battle_Win_Attack_Vs_TreasureCamp);
    EXPECT_EQ(reply.prestigeReward, 2 * getBarbarianPrestigeLoot(lootLevel)) << "twice a hut's";
    // The loot goes to Anna's own city, not to the sacred space where it was won.
    EXPECT_EQ(reply.randomRewardShardID, shardID);
    EXPECT_GT(reply.barbHutStatTrackingItem, 0);  // the victory counts for quests, too
    // Both conditions are needed before the next line: the amounts are optional, and `max` of an
    // empty range is undefined.
    ASSERT_TRUE(reply.randomRewardAmounts && !reply.randomRewardAmounts->empty());
    EXPECT_GT(std::ranges::max(*reply.randomRewardAmounts), 0);
}

TEST_F(BarbarianLandTest, aCampComesBackOutOfALegionsReach)
{
    const int64_t town = findPlace(isResourceShard);
    enterOwnTown(town);
    Shard& land = world.city(town)->shard;
    const EPtr marker = markerOf(anna);
    for (const int distance : {6, 7}) {
        // The camp lies 6 or 7 tiles from the marker in x, on the same y. Settling must succeed,
        // or the check that follows would pass without any camp nearby.
        ASSERT_TRUE(settleBarbarians(land, tileOf(marker) + IPoint(distance, 0), /*level=*/1));
        EXPECT_TRUE(canLegionMove(land, marker, kAllZones)) << "the legion would have to fight before it can leave";
    }
}

// Goes through two losses of the same town: the first while the legion is idle and has a card in
// play, the second while it is in a battle.
TEST_F(BarbarianLandTest, aLostTownExpelsItsLegions)
{
    const int64_t town = findPlace(isResourceShard);
    enterOwnTown(town);
    Shard& land = world.city(town)->shard;
    // A PlayerID counts only within one city, so Anna's is looked up in her own city, which owns
    // the town at this point.
    const PlayerID player = city().findPlayer(anna.userID);
    constexpr CardCityCentreSections kSection{0};
    setCityInPlayCard(land, kSection, kInEffect,
                      CityInPlayCard{.endTick = 1, .cardType = Cards(1), .playerID = player});

    // The former owner is passed because the card's player can only be identified in that city,
    // and the card must be cancelled there with a report to its owner.
    changeOwner(town, -1, /*formerOwner=*/shardID);
    EXPECT_FALSE(isInCity(legionOf(anna))) << "the legion is outside";
    EXPECT_EQ(legionOf(anna).destShard, town);
    const auto attack = anna.call(LockBattleParams{.thisShardID = town, .legionID = legionOf(anna).legionID});
    EXPECT_EQ(attack.ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__INVALID_TARGET))
        << "a battle can't begin any more, even if it was prepared before the loss";
    EXPECT_TRUE(legionOf(anna).hostile) << "the legion can recapture the town";
    EXPECT_EQ(getCityInPlayCard(land, kSection)->playerID, PlayerID::Nobody)
        << "in the next owner's city this PlayerID may be another player's";
    EXPECT_EQ(newestReport(world, anna.userID).reportType, ReportTypes::Cards_Card_Canceled);

    // Getting the town back turns the waiting legion friendly again, which lets it enter for the
    // second half.
    changeOwner(town, shardID);
    EXPECT_FALSE(legionOf(anna).hostile);
    enterOwnTown(town);
    anna.citizen().battleLock.emplace().legionID = legionOf(anna).legionID;
    changeOwner(town, -1);
    EXPECT_EQ(legionOf(anna).currentShard, town) << "a fight that has begun is finished first";
    EXPECT_TRUE(legionOf(anna).hostile);
    // Finishes the fight that kept the legion inside; the expulsion put off at the loss now takes
    // place.
    endUnfoughtBattle(world, anna.citizen());
    EXPECT_FALSE(isInCity(legionOf(anna)));
}

// Anna is a resident of the new owner's city, Bruno an ally, Clara neither. The same three legions
// are checked as the town changes hands.
TEST_F(BarbarianLandTest, aTakenPlaceKnowsTheFriendsOfItsNewOwner)
{
    const int64_t town = findPlace(isResourceShard);
    const int64_t foreign = findForeignCity(world);
    Visitor clara(world);
    clara.join("Clara");
    constexpr int32_t kAlliance = 7;
    world.places.at(foreign).residents.emplace_back().userID = anna.userID;
    world.places.at(foreign).allianceID = legionOf(bruno).AllianceID = kAlliance;
    EXPECT_EQ(enlist(bruno.citizen(), shardID).AllianceID, kAlliance) << "a new legion belongs to the alliance, too";
    constexpr int64_t kOtherCity = 1;
    // Starts with the other city as owner so that the first handover, to the foreign city, is a
    // real change.
    world.places.at(town).ownerShardID = kOtherCity;
    for (const Visitor* owner : {&anna, &bruno, &clara}) standBefore(*owner, town, /*hostile=*/true);
    // Goes there, back and there again, so hostility must be both dropped and taken up: Anna and
    // Bruno are friendly, hostile, friendly, and Clara is hostile throughout.
    for (const int64_t taker : {foreign, kOtherCity, foreign}) {
        // Set to a value other than 0 each time, or the reset checked below would prove nothing.
        world.places.at(town).IPDecayCount = 3;
        changeOwner(town, taker);
        EXPECT_EQ(legionOf(anna).hostile, taker != foreign) << "Anna lives in the foreign city, too";
        EXPECT_EQ(legionOf(bruno).hostile, taker != foreign) << "an ally";
        EXPECT_TRUE(legionOf(clara).hostile);
        EXPECT_EQ(world.places.at(town).IPDecayCount, 0) << "the siege begins anew";
    }
}

TEST_F(BarbarianLandTest, aNewResidentNoLongerBesiegesTheCitysPlaces)
{
    const int64_t foreign = findForeignCity(world);
    City& city = *world.visit(foreign);
    // The legion is hostile before she moves in. A second home is enough to change that, and the
    // legion already standing there must be updated.
    standBefore(anna, world.places.ownedBy(foreign).front(), /*hostile=*/true);
    ASSERT_TRUE(moveIn(world, anna.citizen(), city, findFreePlot(city.shard), kSecondHome));
    EXPECT_FALSE(legionOf(anna).hostile);
}

TEST_F(BarbarianLandTest, aBesiegedPlaceLosesPointsUntilItIsDefended)
{
    const int64_t town = findPlace(isResourceShard);
    // Simulated citizens would defend the town.
    for (const int64_t userID : world.citizens.simulatedIDs()) world.citizens.find(userID)->legions.clear();
    world.places.at(town).ownerShardID = shardID;
    world.places.at(town).captureIPs = 9;
    standBefore(bruno, town, /*hostile=*/true);
    // Traced from 9: minus 2 is 7, minus 4 is 3, then the loss stops at 1, and the fourth round
    // takes nothing. That makes three losses and three reports.
    for (const int32_t points : {7, 3, 1, 1}) {  // loses 2, then 4, and never the last one
        wearDownBesiegedPlaces(world);
        EXPECT_EQ(world.places.at(town).captureIPs, points);
    }
    EXPECT_EQ(countReports(world, anna.userID, typeOf(MoreReportTypes::Place_Besieged)), 3)
        << "one report for each loss";
    world.places.at(town).captureIPs = 9;
    // Bruno's besieging legion is still there; one friendly legion beside it is enough to stop the
    // loss.
    standBefore(anna, town, /*hostile=*/false);
    wearDownBesiegedPlaces(world);
    EXPECT_EQ(world.places.at(town).captureIPs, 9);
    EXPECT_EQ(world.places.at(town).IPDecayCount, 0) << "the count starts anew";
}

// Runs one siege story as a table of events. Each row begins in the state left by the row before,
// so rows can't be reordered or removed singly.
TEST_F(BarbarianLandTest, theOwnerReadsWhenASiegeBeginsAndEnds)
{
    const int64_t town = findPlace(isResourceShard);
    const int64_t foreign = findForeignCity(world);
    Citizen& simulated = *world.citizens.find(world.places.at(foreign).residents.front().userID);
    simulated.leftAt = world.now();  // gives the legion no orders of its own
    for (const int64_t userID : world.citizens.simulatedIDs())
        if (userID != simulated.userID) world.citizens.find(userID)->legions.clear();
    // Replaces the whole record, so no siege count or other state from the world's setup remains.
    world.places.at(town) = {.shardID = town, .ownerShardID = shardID, .captureIPs = 20};
    Legion& person = legionOf(bruno);
    Legion& neighbour = simulated.legions.front();
    const auto march = [&](Legion& legion) {
        ::standBefore(legion, town, /*arrival=*/world.now() + 1min);
        legion.hostile = true;
    };
    const auto goHome = [&](Legion& legion) { ::standBefore(legion, legion.homeShard, world.now()); };
    // Bruno sets out before the table starts; hence the first row has nothing to do but wait for
    // his arrival.
    march(person);
    world.tick();
    ASSERT_TRUE(world.reports.listAfter(anna.userID, 0).empty()) << "the legion is still on its way";
    const auto begin = typeOf(MoreReportTypes::Place_Besieged);
    const auto end = ReportTypes::Town_Claim_Defend_Success;
    // The two defaults are for rows that expect no report; they are skipped before besieger and
    // points are compared. The end of the first siege names Bruno, who began it, though the
    // neighbour's legion was the last to leave, and it gives the 2 points lost in between.
    const struct {
        const char* event;
        std::function<void()> happen;
        std::vector<ReportTypes> reports;
        int64_t besiegerID = 0;
        int32_t lostPoints = 0;
    } events[] = {
        {"a player's legion arrives", [] {}, {begin}, bruno.userID},
        {"another one joins it", [&] { march(neighbour); }},
        {"the first one goes home", [&] { goHome(person); }},
        {"the town loses points", [&] { wearDownBesiegedPlaces(world); }, {begin}, simulated.userID, 2},
        {"the other one goes home", [&] { goHome(neighbour); }, {end}, bruno.userID, 2},
        {"a neighbour's legion arrives", [&] { march(neighbour); }, {begin}, simulated.userID},
        {"the town is lost", [&] { changeOwner(town, foreign); }},
        {"the town is won under siege", [&] { changeOwner(town, shardID); }, {begin}, simulated.userID},
    };
    for (const auto& [event, happen, types, besiegerID, lostPoints] : events) {
        // Remembered before the event, so that only reports written after it are collected.
        const int64_t lastReport = newestReport(world, anna.userID).reportID;
        happen();
        tick(world, 2min);
        std::vector<ReportTypes> reported;
        for (const ReportHeader& report : world.reports.listAfter(anna.userID, lastReport))
            if (report.shardID == town) reported.push_back(report.reportType);
        ASSERT_EQ(reported, types) << event;
        // Without a new report, the newest one would belong to an earlier event.
        if (types.empty()) continue;
        const Report report = newestReport(world, anna.userID);
        EXPECT_EQ(report.otherUserID, besiegerID) << event;
        EXPECT_EQ(report.reportData2, lostPoints) << event;
    }
}

// First the greater circle alone is silenced, then all of them, then they wake. State and raid
// time are checked at each stage.
TEST_F(BarbarianLandTest, silencingItsCirclesPacifiesAStrongholdForAWeek)
{
    const int64_t stronghold = findPlace(isBarbarianStrongholdShard);
    Shard& land = world.visit(stronghold)->shard;
    const std::vector<Building> circles = getStoneCircles(land);
    ASSERT_EQ(circles.size(), 25u);
    // Looks the record up at each use. The explicit return type matters: without it the lambda
    // would return a copy.
    const auto readPlace = [&]() -> const Place& { return world.places.at(stronghold); };
    const auto untilRaid = readPlace().strongholdNextInvasion - world.now();
    ASSERT_GT(untilRaid, 0s);

    const auto* greaterCircle = findWhere(circles, &Building::IsGreaterStoneCircle);
    ASSERT_TRUE(greaterCircle);
    silenceCircle(world, stronghold, greaterCircle->buildingID);
    EXPECT_EQ(readPlace().state, strongholdState::dominated);
    // Silencing the greater circle doubles the time left: a raid 10 hours away would move to 20.
    EXPECT_EQ(readPlace().strongholdNextInvasion - world.now(), 2 * untilRaid) << "raids come half as often";
    // The list still contains the greater circle, which is thus silenced a second time; the
    // stronghold must end up pacified all the same.
    for (const Building& circle : circles) silenceCircle(world, stronghold, circle.buildingID);
    EXPECT_EQ(readPlace().state, strongholdState::pacified);
    world.places.at(stronghold).ownerShardID = shardID;  // its residents get the report
    EXPECT_EQ(readPlace().circlesWake - world.now(), 7 * 24h);
    // Brings the waking forward instead of letting a week pass, so that a single tick reaches it.
    world.places.at(stronghold).circlesWake = world.now() + 5s;
    world.tick();
    EXPECT_EQ(readPlace().state, strongholdState::none);
    EXPECT_EQ(countReports(world, anna.userID, typeOf(MoreReportTypes::Stronghold_Lawless)), 1);
    EXPECT_EQ(GetNumStoneCirclesInactive(world.city(stronghold)->shard), 0);
    // A new raid must have been planned, and no further away than the original wait, so the
    // doubling is gone.
    EXPECT_GT(readPlace().strongholdNextInvasion, world.now());
    EXPECT_LE(readPlace().strongholdNextInvasion - world.now(), untilRaid) << "raids come as often as before";
}

/// The next raid is planned from the time of the last one, which can lie in an absence of the server.
TEST_F(BarbarianLandTest, aStrongholdShowsTheTimeOfItsNextRaidAfterAnAbsence)
{
    const int64_t stronghold = findPlace(isBarbarianStrongholdShard);
    ASSERT_TRUE(world.visit(stronghold));
    // The raid is due one hour from now, and ten hours are skipped, so it falls into the absence
    // and the next one must be planned afterwards.
    world.places.at(stronghold).strongholdNextInvasion = world.now() + 1h;
    skipTime(world, 10h);
    const std::vector<Building> circles = getStoneCircles(world.city(stronghold)->shard);
    const auto* greaterCircle = findWhere(circles, &Building::IsGreaterStoneCircle);
    ASSERT_TRUE(greaterCircle);
    // The circle holds the time as a tick, the record as a date. The tick is converted before
    // comparing, since both must announce the same raid.
    EXPECT_EQ(world.cities.present.timeOfTick(greaterCircle->B5_NextStoneCircleInvasionTime()),
              world.places.at(stronghold).strongholdNextInvasion);
}

TEST_F(BarbarianLandTest, manyCirclesCanWakeAtOnce)
{
    std::vector<int64_t> towns = listPlaces(world, isResourceShard);
    // Cuts the list to 40; the map must have at least that many, as `resize` would fill a shorter
    // list with zeros.
    towns.resize(40);
    for (const int64_t town : towns) {
        ASSERT_TRUE(world.visit(town));
        silenceCircle(world, town, getStoneCircles(world.city(town)->shard).front().buildingID);
    }
    world.pass(1h);  // lets the towns rest
    const DateTime soon = world.now() + 5s;
    // All towns get the same moment, so one tick has to wake the circles of all 40, though their
    // land was left to rest.
    for (const int64_t town : towns) world.places.at(town).circlesWake = soon;
    world.tick();
    for (const int64_t town : towns) EXPECT_EQ(GetNumStoneCirclesInactive(world.city(town)->shard), 0);
}

}
