/*
 * Runs a world with its simulated citizens through hours, days or weeks and checks what they do
 * there: where they live, how they rise, build, claim and defend places, send glory and spare new
 * or absent players. A test gets a fresh world from its fixture, changes ranks, owners or legions
 * directly, lets time pass with skipTime, tick or catchUp, and compares the result with the state
 * before. For a siege the clock needn't run: a legion is put before a place with an arrival time
 * in the past, and claimPlaces is called on a Turn of its commander. Order matters within a test,
 * since visiting a city founds it and later steps build on what earlier ones have left.
 */
#include "base/Find.h"
#include "client/Things.h"
#include "model/actions/TributeHall.h"
#include "model/city/CityHistory.h"
#include "model/city/CityValues.h"
#include "model/city/Council.h"
#include "model/city/Occupants.h"
#include "model/empire/EmpireFile.h"
#include "model/empire/Reach.h"
#include "model/politics/Members.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/Explorers.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/ShardFiles.h"
#include "world/calls/Groups.h"
#include "world/citizens/Council.h"
#include "world/citizens/Population.h"
#include "world/citizens/Rivals.h"
#include "world/citizens/Senators.h"
#include "world/citizens/Standing.h"
#include "world/citizens/Turn.h"
#include "world/empire/EmpirePublisher.h"
#include "world/empire/Territory.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/politics/GloryOfCities.h"
#include "world/politics/Membership.h"
#include "world/tests/Empire.h"
#include "world/war/Legions.h"

#include <set>

// Activities of the citizens, which no header declares, see Wishes.cpp
void claimPlaces(Turn& turn);
void riseInRank(Turn& turn);

namespace {

/// A world with its 160 simulated citizens: four in each of 24 cities, and 64 senators without a city. Players join the
/// city `world.firstShardID()` first.
struct SimulatedCitizensTest : testing::Test {
    // GoogleTest builds a new fixture for each test, so a test may change this world as it likes
    // without disturbing the others.
    World world{std::make_unique<Database>(), loadEmpire(), kStart};

    /// Reads a file with the complete empire, as a client does.
    void readFile(EmpireStatus& status, EmpireChanges& changes)
    {
        // The order counts: the old complete file has to be forgotten before publishing, and
        // publishing has to come before opening, or the parts would not hold the present state of
        // the world.
        world.empireNews.forgetCompleteFile();  // makes the next file a complete one
        publishEmpire(world);
        const EmpireFile::Parts parts = openEmpireFile(world);
        EmpireFile::Context context{.knownShardID = world.firstShardID(), .now = world.now()};
        // The file names shards by map position, so the reader needs a way to learn their type.
        // Here the server's own map answers, looked up anew at each call.
        context.typeOf = [this](int32_t xyID) { return ShardIdentifier::getType(world.map.getShardIDFromXY(xyID)); };
        // The changes are read only if the status could be read. A failure is reported without
        // ending the test, so callers may go on with objects that are partly filled.
        EXPECT_TRUE(EmpireFile::readStatus(parts.status, context, status) &&
                    EmpireFile::readChanges(parts.changes, context, parts.kind, changes));
    }
    std::map<int64_t, std::vector<ShardOccupancyData>> readOccupants()
    {
        EmpireStatus status;
        EmpireChanges changes;
        readFile(status, changes);
        // Cities with an empty list of residents are dropped, so that the size of the result and
        // contains() speak of inhabited cities only.
        std::erase_if(status.occupancyData, [](const auto& city) { return city.second.empty(); });
        return status.occupancyData;
    }
    auto countOwnedPlaces() const
    {
        // A place without an owner has an ownerShardID below 1, for example -1, as the tests below
        // write it.
        return std::ranges::count_if(world.places.places, [](const Place& place) { return place.ownerShardID > 0; });
    }
};

// Sets up what has to survive the way through the file: an alliance with a house, a city leader
// and four legions at one place. After a tick the same questions are put to the client's Things
// and to the server's world, and the answers have to agree.
TEST_F(SimulatedCitizensTest, areTheSameForClientAndServer)
{
    world.alliances.alliances.front().HouseID = toInt(SenateGods::Venus);
    const int32_t allianceOfVenus = world.alliances.alliances.front().AllianceID;
    // A copy, so that changes to the place's own list can't disturb the loops below.
    const std::vector<ShardOccupancyData> neighbours = world.places.at(world.firstShardID()).residents;
    for (const ShardOccupancyData& neighbour : neighbours)
        setAlliance(world, *world.citizens.find(neighbour.userID), allianceOfVenus);
    Shard& city = world.firstCity();
    makeLeader(city, city.getResidents().front());
    updateCityLeader(world, world.firstShardID());
    const int64_t meetingPlace = world.places.ownedBy(world.firstShardID()).front();
    for (const ShardOccupancyData& neighbour : neighbours)
        standBefore(world.citizens.find(neighbour.userID)->legions.front(), meetingPlace, world.now());
    // Comes after the changes to alliance, leader and legions and before the file is written, so
    // that both sides are compared after the world has dealt with them.
    world.tick();

    EmpireStatus status;
    EmpireChanges changes;
    readFile(status, changes);
    Things things;
    things.takeOver(status, changes, world.now(), /*machineNow=*/0);
    for (const Place& place : world.places.places) {
        EXPECT_EQ(things.places.ownerOf(place.shardID), world.places.ownerOf(place.shardID));
        EXPECT_EQ(things.places.allianceOf(place.shardID), world.places.allianceOf(place.shardID));
        for (const ShardOccupancyData& resident : place.residents)
            EXPECT_TRUE(things.places.livesIn(resident.userID, place.shardID));
    }
    // The four neighbours have sent one legion each. Client and server are asked separately, since
    // comparing them with each other would also succeed if both had lost the legions.
    for (Places* places : {&things.places, &world.placesAndLegions()})
        EXPECT_EQ(places->legionsAt(meetingPlace, world.now()).size(), 4u);
    EXPECT_EQ(things.alliances.houseOfPlayer(neighbours.front().userID), SenateGods::Venus);
    EXPECT_EQ(things.alliances.houses.size(), 7u);
    for (const SenateEmpireData& seat : world.senate.seats) EXPECT_EQ(things.senate.holderOf(seat.nodeID), seat.userID);
    EXPECT_EQ(things.senate.seats.size(), world.senate.seats.size());
    EXPECT_EQ(things.markets.markets.size(), world.markets.markets.size());
    EXPECT_GT(things.markets.markets.front().stockOf(Commodities::Wood), 0);
}

// Compares three views of the same residents: the citizens themselves, the published map and a
// city that is founded during the test. The occupants are read before the visit, because they are
// the promise that the founded city has to keep.
TEST_F(SimulatedCitizensTest, liveInCitiesThatArentFoundedYet)
{
    // Equal names fall together in a set, so fewer than 160 entries at the end would betray a
    // duplicate.
    std::set<std::string> names;
    int numSeals = 0;
    world.citizens.forEach([&](const Citizen& citizen) {
        names.insert(citizen.userName);
        ShieldDefinition seal;
        // Counts seals that exist and can be decoded. The test for a missing shield has to come
        // first, since the shield is dereferenced right after it.
        numSeals += citizen.shield && importFromBytes(*citizen.shield, seal);
        EXPECT_NE(seal.backgroundColour, toInt(ShieldColours::cream1)) << "hides a white charge";
        EXPECT_TRUE(citizen.rank >= 12 && citizen.rank <= 200) << citizen.userName;
    });
    // Both numbers are compared as a pair, so that a failure shows the names and the seals
    // together.
    EXPECT_EQ(std::pair(names.size(), numSeals), std::pair(size_t{160}, 160));

    const auto occupants = readOccupants();
    EXPECT_EQ(occupants.size(), 24u);
    // Keeps the last inhabited city that isn't founded yet. It stays 0 if there is none, and then
    // the assertion after the loop ends the test, as there would be nothing to found.
    int64_t unvisited = 0;
    for (const auto& [city, residents] : occupants) {
        EXPECT_EQ(residents.size(), 4u);
        EXPECT_EQ(world.places.ownedBy(city).size(), 2u);
        // The seals of neighbours are told apart by their first charge alone: four residents need
        // four different chargeIDs, or the set is smaller than the list.
        std::set<int> charges;
        for (const ShardOccupancyData& resident : residents) {
            ShieldDefinition seal;
            importFromBytes(*world.citizens.read(resident.userID)->shield, seal);
            charges.insert(seal.charges.front().chargeID);
        }
        EXPECT_EQ(charges.size(), residents.size()) << "neighbours look alike";
        if (!world.cities.isFounded(city)) unvisited = city;
    }
    ASSERT_TRUE(unvisited);

    // A city that is founded by a visit has the residents that the map has shown, and no others.
    const City* city = world.visit(unvisited);
    ASSERT_TRUE(city);
    // Reduces a resident to user, plot and rank. Sets of these tuples can be compared even if the
    // map and the city list their residents in different orders.
    const auto key = [](const ShardOccupancyData& resident) {
        return std::tuple(resident.userID, resident.forumSlot, resident.rank);
    };
    std::set<std::tuple<int64_t, int16_t, int16_t>> onMap;
    std::set<std::tuple<int64_t, int16_t, int16_t>> inCity;
    for (const ShardOccupancyData& resident : occupants.at(unvisited)) onMap.insert(key(resident));
    for (const ShardOccupancyData& resident : listOccupants(city->shard)) inCity.insert(key(resident));
    EXPECT_EQ(inCity, onMap);
    for (const ShardResources& slot : city->shard.getResidents()) {
        // The city's slots hold alliance IDs of their own, which have to match what the world's
        // alliances say about the same user.
        const Alliance* alliance = world.alliances.allianceOf(slot.SR8_UserID());
        EXPECT_EQ(slot.SR4_AllianceID(), idOf(alliance)) << slot.SR80_Username();
    }
    // Founding has to settle the citizens who exist already. A new citizen made for the city would
    // raise the number above 160.
    EXPECT_EQ(world.citizens.ids().size(), 160u);

    // The number of the base image follows from the city's updateID, and the path from that
    // number. If no such file exists, image stays empty and the assertion stops the test before it
    // is dereferenced.
    const Bytes* base = world.file(ShardFiles::basePath(unvisited, ShardFiles::baseNumber(city->shard.updateID)));
    const auto image = base ? ShardFiles::decodeBase(*base) : std::nullopt;
    ASSERT_TRUE(image);
    Shard clientsCopy(unvisited);
    // The image is copied over the inner space of an empty shard, which needs room for the
    // complete image, since the copy doesn't check the size of its target.
    std::ranges::copy(*image, clientsCopy.innerSpace.begin());
    EXPECT_EQ(listOccupants(clientsCopy).size(), onMap.size()) << "the first image shows the residents";
}

// A city without residents stays empty when it is merely visited. It gets its three simulated
// companions when the player moves in, and these then have to build.
TEST_F(SimulatedCitizensTest, joinAPlayerWhoFoundsACity)
{
    const auto occupants = readOccupants();
    // Takes the last shard that a player could live in and that the map shows without residents.
    const int64_t empty = listPlaces(world, [&](int64_t shardID) {
                              return ShardIdentifier::isPlayerShard(shardID) && !occupants.contains(shardID);
                          }).back();
    EmpireStatus status;
    EmpireChanges changes;
    // Read before the visit, so that the level on the map dates from the time when nobody had
    // founded the city. The founded city has to have the same level.
    readFile(status, changes);
    City* city = world.visit(empty);
    ASSERT_TRUE(city && listOccupants(city->shard).empty());
    EXPECT_EQ(findIn(status.empireMap, empty, &EmpireMapShardStatus::shardID)->cityLevel, getCityLevel(city->shard));
    Citizen& founder = addPlayerWithoutHome(world, "Anna", /*accountID=*/9);
    ASSERT_TRUE(moveIn(world, founder, *city, findFreePlot(city->shard), kFirstHome));
    // Anna and three companions. The next line checks that the world's list for the map agrees
    // with the city itself.
    EXPECT_EQ(listOccupants(city->shard).size(), 4u);
    EXPECT_EQ(world.places.at(empty).residents.size(), 4u);

    // The companions' suburbs grow day by day.
    const auto countCompanionsBuildings = [&] {
        // Looks the city up by its ID at each call instead of keeping the pointer from above,
        // since days pass between the two counts.
        const Shard& shard = world.city(empty)->shard;
        std::vector<size_t> numBuildings;
        for (const ShardOccupancyData& resident : listOccupants(shard))
            if (resident.userID != founder.userID)
                numBuildings.push_back(shard.getUserBuildings(resident.userID).size());
        return numBuildings;
    };
    const std::vector<size_t> atFirst = countCompanionsBuildings();
    for (int day = 0; day < 5; ++day) skipTime(world, 24h);
    const std::vector<size_t> later = countCompanionsBuildings();
    // Compares by position, which relies on the same companions being listed in the same order
    // five days later. Each of them has to have more buildings; a larger sum would not be enough.
    for (size_t i = 0; i < atFirst.size(); ++i) EXPECT_GT(later[i], atFirst[i]);
}

// Calls replaceNeighbours sixty times by itself instead of letting days pass. The city has to stay
// at four occupants, Anna and three others, so the repeated calls may neither fill further plots
// nor empty those in use.
TEST_F(SimulatedCitizensTest, leaveHalfOfTheFewPlotsOfRomeToPlayers)
{
    City* city = world.visit(listCities(world, kRome).front());
    Citizen& founder = addPlayerWithoutHome(world, "Anna", /*accountID=*/9);
    ASSERT_TRUE(city && moveIn(world, founder, *city, findFreePlot(city->shard), kFirstHome));
    for (int day = 0; day < 60; ++day) replaceNeighbours(world);
    EXPECT_EQ(listOccupants(city->shard).size(), 4u);
}

TEST_F(SimulatedCitizensTest, takeNoPlacesThatPlayersClaim)
{
    const auto occupants = readOccupants();
    // More than two free places are needed, because one of them gets a player's claim: of three,
    // two remain, just as many as a new city takes. With fewer the test couldn't tell a spared
    // place from a lack of choice.
    const int64_t newCity = listPlaces(world, [&](int64_t shardID) {
                                return ShardIdentifier::isPlayerShard(shardID) && !occupants.contains(shardID) &&
                                       listFreePlaces(world, shardID).size() > 2;
                            }).back();
    const int64_t place = listFreePlaces(world, newCity).front();
    // The claim has to be there before the visit, since the places are handed out when the city is
    // founded.
    world.places.at(place).claims = {{.claimerShardID = world.firstShardID(), .targetShardID = place, .numIPs = 5}};
    ASSERT_TRUE(world.visit(newCity));
    EXPECT_EQ(world.places.ownedBy(newCity).size(), 2u);
    EXPECT_LT(world.places.ownerOf(place), 1) << "a new city takes other places";
}

// Ten days in steps of twelve hours. In each step the clock catches up first, so that legions on
// their way can arrive, and then everybody has a turn to act on it.
TEST_F(SimulatedCitizensTest, claimPlacesWithTheCallsOfPlayers)
{
    for (Place& place : world.places.places) place.strongholdNextInvasion = DateTime::maximum();  // without raids
    const auto placesAtFirst = countOwnedPlaces();
    for (int halfDay = 1; halfDay <= 20; ++halfDay) {
        world.catchUp(kStart + halfDay * 12h);
        tick(world, kEverybodysTurn);
    }
    // The net gain, so places that were lost in the meantime reduce it. The limits allow 16 to 59
    // places, which is less than three for each of the 24 cities.
    const auto claimed = countOwnedPlaces() - placesAtFirst;
    EXPECT_GT(claimed, 15) << "of 24 cities";
    EXPECT_LT(claimed, 60) << "most still have to wait for imperial points";
}

/// Somebody is the first to rise, and somebody else the next: neighbours overtake each other, up to what the province
/// allows.
TEST_F(SimulatedCitizensTest, riseOnDaysOfTheirOwn)
{
    // Indexed by the level of the province, so levelOf has to give 0, 1 or 2 for the home of a
    // resident. Senators without a city are not held to these limits.
    constexpr int kHighestResident[] = {15, 70, 110};  // by province level
    std::map<int64_t, int> ranks;
    const auto findRisen = [&] {
        int numRisen = 0;
        for (const int64_t userID : world.citizens.simulatedIDs()) {
            const Citizen& citizen = *world.citizens.read(userID);
            const int64_t home = homeOf(citizen);
            if (home > 0) { EXPECT_LE(citizen.rank, kHighestResident[world.map.levelOf(home)]); }
            // std::exchange stores the present rank and hands back the former one: a citizen who
            // goes from 12 to 14 gives 12 < 14 and counts once. An ID that isn't in the map yet
            // starts with rank 0 and counts as risen.
            numRisen += std::exchange(ranks[userID], citizen.rank) < citizen.rank;
        }
        return numRisen;
    };
    const auto ordersInCities = [&] {
        // One list of user IDs for each place, from the highest rank to the lowest. The sort is
        // stable, so neighbours of equal rank keep the order of the place's list and a tie alone
        // doesn't look like a change. Places without residents give empty lists.
        std::vector<std::vector<int64_t>> orders;
        for (const Place& place : world.places.places) {
            auto residents = place.residents;
            std::ranges::stable_sort(residents, std::greater(), &ShardOccupancyData::rank);
            for (auto& order = orders.emplace_back(); const ShardOccupancyData& resident : residents)
                order.push_back(resident.userID);
        }
        return orders;
    };
    // Fills the map of ranks. The result is dropped, because at the first call everybody seems to
    // have risen from 0.
    findRisen();
    const auto ordersAtFirst = ordersInCities();
    // A reference into the world, not a copy, so that the check after the sixty days sees the rank
    // which the citizen has by then.
    const Citizen& behind = *world.citizens.find(world.citizens.simulatedIDs()[10]);  // not of the first city
    world.citizens.find(behind.userID)->rank = 5;  // as in a world of an earlier version
    constexpr int kDays = 60;
    int daysOnWhichSomeRise = 0;
    for (int day = 1; day <= kDays; ++day) {
        skipTime(world, 24h);
        const int numRisen = findRisen();
        // A day counts if between 1 and 99 citizens rise. Neither a day of standstill nor one on
        // which 100 or more rise together is what the test wants; at least 56 of the 60 days have
        // to count.
        daysOnWhichSomeRise += numRisen > 0 && numRisen < 100;
    }
    EXPECT_GT(daysOnWhichSomeRise, kDays - 5) << "not all on the same evening";
    EXPECT_GE(behind.rank, careerOf(world, behind).firstRank);
    const auto orders = ordersInCities();
    int numChanged = 0;
    // Compares place by place, which relies on the world keeping its places in the same order.
    for (size_t i = 0; i < orders.size(); ++i) numChanged += orders[i] != ordersAtFirst[i];
    EXPECT_GT(numChanged, 6) << "of 24 cities";
}

/// Otherwise the rankings would stand still later.
TEST_F(SimulatedCitizensTest, riseForMostOfAYear)
{
    // No time passes here. The test adds up how long a citizen will stay in each rank from the
    // present one to the last before the highest: from 12 to 15 these are the ranks 12, 13 and 14.
    // More than 250 days in total count as most of a year.
    int numRising = 0;
    for (const int64_t userID : world.citizens.simulatedIDs()) {
        const Citizen& citizen = *world.citizens.read(userID);
        const Career career = careerOf(world, citizen);
        DateTime::Duration time{};
        for (int rank = citizen.rank; rank < career.highestRank; ++rank) time += timeInRank(career, userID, rank);
        // Senators are left out by homeOf(citizen) > 0, so the number refers to the 96 residents,
        // of whom at least 49 have to go on rising.
        numRising += homeOf(citizen) > 0 && time > 250 * 24h;
    }
    EXPECT_GT(numRising, 48) << "of 96 residents";
}

/// Otherwise a strong player would keep the same place in the ranking for weeks.
TEST_F(SimulatedCitizensTest, overtakeAStrongPlayerAndFallBehindAgain)
{
    // The turns below are made by the test itself and act through calls, so the table needs the
    // research calls before the first turn.
    CallTable calls{world};
    addResearchCalls(calls, world);
    Citizen& anna = world.addPlayer("Anna");
    anna.rank = 150;
    // The senators who were above Anna when they were last looked at. It starts empty, so those
    // who are above her on the first day count once as overtaking her.
    std::set<int64_t> ahead;
    int overtakings[2] = {};  // by Anna, and of her
    // Anna rises by one rank a day, from 150 to 209 on the last day, so the senators have to keep
    // moving to pass her again.
    for (int day = 0; day < 60; ++day, ++anna.rank) {
        if (day == 20 || day == 40) world.addPlayer("Newcomer" + std::to_string(day));
        skipTime(world, 24h);
        // Listed anew each day, as the senators may change while time passes.
        for (const int64_t userID : listSenators(world)) {
            Turn turn(world, calls, *world.citizens.find(userID), /*isPeaceful=*/false);
            // Taken after skipTime, so the limit of four ranks applies to this one call of
            // riseInRank and not to what the citizen has gained during the day.
            const int formerRank = turn.citizen.rank;
            riseInRank(turn);
            EXPECT_LE(turn.citizen.rank, formerRank + 4) << "nobody would believe a leap";
            const bool isAhead = turn.citizen.rank > anna.rank;
            // Counts changes of position only. If a senator is now ahead and wasn't before, index
            // 1 grows; if he has fallen back behind Anna, index 0. A senator who stays on one side
            // adds nothing.
            if (isAhead != ahead.contains(userID)) ++overtakings[isAhead];
            if (isAhead) ahead.insert(userID);
            else ahead.erase(userID);
        }
    }
    EXPECT_GT(overtakings[0], 10);
    EXPECT_GT(overtakings[1], 10);
}

// Gives an otherwise empty citizen a rank and lets study work out the rest. As former starts at 0,
// the cap has to be positive at rank 20 already and then grow strictly from sample to sample.
TEST_F(SimulatedCitizensTest, haveMoreImperialPointsWithEachRise)
{
    double former = 0;
    for (const int rank : {20, 60, 100, 200, 300, 400, 500}) {
        Citizen citizen;
        citizen.rank = rank;
        study(citizen);
        EXPECT_GT(citizen.imperialPointsCap, former) << rank;
        former = citizen.imperialPointsCap;
    }
}

TEST_F(SimulatedCitizensTest, dontBecomeSenatorsByAnEvictionAfterTheyHaveStoppedPlaying)
{
    const size_t numSenators = listSenators(world).size();
    Citizen& neighbour = *world.citizens.find(world.places.at(world.firstShardID()).residents.front().userID);
    // Has to be set before the eviction: leaveCity then meets somebody who has stopped playing,
    // and the number of senators must not grow by him.
    neighbour.leftAt = world.now();
    leaveCity(world, neighbour, kFirstHome);
    EXPECT_EQ(listSenators(world).size(), numSenators);
}

/// The suburb of somebody who has risen quickly grows day by day, also after a month without a server.
TEST_F(SimulatedCitizensTest, buildInTheirSuburbs)
{
    const int64_t neighbourID = world.places.at(world.firstShardID()).residents.front().userID;
    // Measures a suburb by one number. A building that grows by changing its type counts with the
    // number of the type, others count 1, so both an extension and a new building raise the sum.
    const auto countLevels = [&] {
        const Shard& city = world.firstCity();
        int levels = 0;
        for (const Building& building : city.getUserBuildings(neighbourID))
            levels += growsByType(building.Type()) ? toInt(building.Type()) : 1;
        return levels;
    };
    int levels = countLevels();
    riseTo(*world.citizens.find(neighbourID), 39);
    // Two single days and then a month in one leap. The suburb has to grow in all three steps, but
    // the limit of fewer than 15 levels applies to the single days only.
    for (const int days : {1, 1, 30}) {
        skipTime(world, days * 24h);
        const int grown = countLevels();
        EXPECT_GT(grown, levels);
        EXPECT_TRUE(days > 1 || grown < levels + 15) << "a few works a day";
        levels = grown;
    }
}

TEST_F(SimulatedCitizensTest, giveForPublicBuildings)
{
    // Visits the city and thereby founds it, so it may be used for the unopened city only at the
    // very end.
    const auto levelOf = [&](int64_t cityShardID) { return getCityLevel(world.visit(cityShardID)->shard); };
    const int levelAtFirst = levelOf(world.firstShardID());
    // Chosen after the first city has been visited, so it is another one, known to the world only
    // by its entry among the places.
    const int64_t unopened = listPlaces(world, [&](int64_t shardID) {
                                 return world.places.isInhabited(shardID) && !world.cities.isFounded(shardID);
                             }).back();
    EXPECT_EQ(world.places.at(unopened).cityLevel, levelAtFirst);
    for (int day = 0; day < 30; ++day) skipTime(world, 24h);
    EXPECT_GT(levelOf(world.firstShardID()), levelAtFirst);
    EXPECT_FALSE(getShardHistory(world.firstCity()).empty());

    // Read before the visit in the last line. The level that has grown unseen on the map has to be
    // the one with which the city is then founded.
    const int levelOnMap = world.places.at(unopened).cityLevel;
    EXPECT_GT(levelOnMap, levelAtFirst);
    EXPECT_EQ(levelOf(unopened), levelOnMap) << "as it has been shown";
}

/// Cities of another god's house turn away a player's collectors.
TEST_F(SimulatedCitizensTest, leavePlacesNearPlayersToTheirCollectors)
{
    const Citizen& anna = world.addPlayer("Anna");
    // Leaves out Anna's own city, since the test is about what the others take near her.
    const auto listOwned = [&] {
        std::set<int64_t> owned;
        for (const Place& place : world.places.places)
            if (place.ownerShardID > 0 && place.ownerShardID != world.firstShardID()) owned.insert(place.shardID);
        return owned;
    };
    // Places that were owned from the beginning may lie close to Anna, so they are remembered here
    // and skipped below. What counts is the choice made in the two turns.
    const std::set<int64_t> ownedAtFirst = listOwned();
    tick(world, kEverybodysTurn);  // the legions set out
    world.catchUp(kStart + 12h);   // the legions arrive
    tick(world, kEverybodysTurn);
    int numClaimed = 0;
    for (const int64_t place : listOwned()) {
        if (ownedAtFirst.contains(place)) continue;
        ++numClaimed;
        // Her collectors would need more than twelve hours to each newly claimed place, so those
        // within easier reach are left to her.
        EXPECT_GT(getCollectorTime(anna, world.firstShardID(), place), 12h) << place;
    }
    // Without this check the loop would also succeed if nobody had claimed a place.
    EXPECT_GT(numClaimed, 0) << "elsewhere";
}

TEST_F(SimulatedCitizensTest, haveTheirTurnsOneAfterTheOther)
{
    // The factor is the number of citizens, so that one tick of this length gives each of them
    // time for a turn. A wish in fulfilledWishes is the sign that a citizen has done something in
    // it.
    tick(world, 160 * World::kCycle);
    int numActive = 0;
    world.citizens.forEach([&](const Citizen& citizen) { numActive += !citizen.fulfilledWishes.empty(); });
    EXPECT_GT(numActive, 150) << "except those at their highest rank";
}

TEST_F(SimulatedCitizensTest, settleNearPlayersWhoHaveNoRivals)
{
    // Counts the inhabited shards that the links of the map reach from the city within five steps.
    const auto countNeighbours = [&](int64_t city) {
        constexpr int kReach = 5;
        return std::ranges::count_if(world.map.zoneLinkMap.getNeighbouringShards(std::vector{city}, kReach),
                                     [&](int64_t shardID) { return world.places.isInhabited(shardID); });
    };
    const std::vector<int64_t> cities = listCities(world, kInnerEmpire);
    // Finds the first city for which countNeighbours gives 0. The result points into cities, which
    // therefore has to live as long as it is used.
    const auto* lonelyCity = findIn(cities, 0, countNeighbours);
    ASSERT_TRUE(lonelyCity);
    // Called once before Anna arrives: a lonely region in which no player lives must stay empty.
    settleRivals(world);
    EXPECT_EQ(countNeighbours(*lonelyCity), 0) << "nobody lives there";
    Citizen& anna = addPlayerWithoutHome(world, "Anna", /*accountID=*/1);
    City* city = world.visit(*lonelyCity);
    ASSERT_TRUE(city && moveIn(world, anna, *city, findFreePlot(city->shard), kFirstHome));
    // The first call brings the count to 1, the second to 2, and the third adds nothing, so
    // repeated calls don't crowd a player.
    for (const int expected : {1, 2, 2}) {
        settleRivals(world);
        EXPECT_EQ(countNeighbours(*lonelyCity), expected);
    }
}

/// Cities of Italy take the few places around Rome long before players come.
TEST_F(SimulatedCitizensTest, settleInRomeEvenIfAllPlacesAreTaken)
{
    const std::vector<int64_t> cities = listCities(world, kRome);
    Citizen& anna = addPlayerWithoutHome(world, "Anna", /*accountID=*/1);
    City* city = world.visit(cities.front());
    // Gives the places that are still free to the first city, so that settlers in Rome find none
    // left. This comes after the visit, by which the city of Anna is founded.
    for (const int64_t shardID : cities)
        for (const int64_t placeID : listFreePlaces(world, shardID)) giveTo(world, world.firstShardID(), placeID);
    ASSERT_TRUE(city && moveIn(world, anna, *city, findFreePlot(city->shard), kFirstHome));
    for (int day = 0; day < 3; ++day) settleRivals(world);
    // Counts over the cities of Rome, to which Anna's belongs.
    EXPECT_EQ(std::ranges::count_if(cities, [&](int64_t shardID) { return world.places.isInhabited(shardID); }), 3);
}

/// A simulated citizen who acts for another city than Anna's, and whose legion stands before a place that is free.
struct ClaimingCitizensTest : SimulatedCitizensTest {
    // Members are initialized in this order and after the base fixture, so the world exists before
    // Anna joins it, and Anna has joined before SetUp looks for a claimer. IDs are kept instead of
    // references, and the citizens are looked up when needed.
    int64_t annaID = world.addPlayer("Anna").userID;
    // Not constant, because one test lets another city take this part and then chooses a new
    // claimer.
    int64_t annasCity = world.firstShardID();
    CallTable calls{world};
    int64_t claimerID = 0;
    int64_t claimersCity = 0;
    int64_t place = 0;

    void SetUp() override
    {
        addTerritoryCalls(calls, world);
        addLegionCalls(calls, world);
        chooseClaimer(kHomeland);
        Citizen& anna = *world.citizens.find(annaID);
        // Rank 30 and a visit just now make Anna neither new nor absent, so the simulated citizens
        // don't spare her for these reasons. Tests that need the opposite change the two values.
        anna.rank = 30;
        anna.lastSeen = world.now();
    }
    void chooseClaimer(int provinceLevel)
    {
        // Reset first, because the function may be called again. If it is still 0 after the loop,
        // no citizen was suited and the assertion reports it.
        place = 0;
        for (const int64_t userID : world.citizens.simulatedIDs()) {
            Citizen& citizen = *world.citizens.find(userID);
            claimersCity = homeOf(citizen);
            // Skips citizens of Anna's city, those in provinces of another level and those who
            // don't act for their city, whose claimPlaces would not show the decision that the
            // tests look for.
            if (claimersCity == annasCity || world.map.levelOf(claimersCity) != provinceLevel ||
                !Turn(world, calls, citizen, /*isPeaceful=*/false).representsCity())
                continue;
            // The inner loop doesn't stop at the first hit, so the last suitable place is taken.
            // It has to lie in the claimer's own province and must not be locked by a stronghold,
            // so that nothing but the tested condition can keep the legion from it.
            for (const int64_t freePlace : listFreePlaces(world, claimersCity))
                if (!isLockedByStronghold(world.places, world.map, freePlace) &&
                    world.map.provinceOf(freePlace) == world.map.provinceOf(claimersCity))
                    place = freePlace;
            claimerID = userID;
            // claimerID and claimersCity belong to the place that has been found, so the search
            // ends at once; the next citizen would overwrite them.
            if (place) break;
        }
        ASSERT_TRUE(place);
    }
    Legion& claimersLegion() { return world.citizens.find(claimerID)->legions.front(); }
    /// Gives Anna's city the place, and others until it has `numPlaces`.
    void giveToAnnasCity(size_t numPlaces)
    {
        // Replaces the complete entry, so claims and a protection left over from an earlier case
        // vanish with it.
        world.places.at(place) = {.shardID = place, .ownerShardID = annasCity, .captureIPs = 1};
        // Takes the city's other places away first. Otherwise it could own more than numPlaces and
        // the count below would have nothing to fill.
        for (Place& other : world.places.places)
            if (other.ownerShardID == annasCity && other.shardID != place) other.ownerShardID = -1;
        // Hands over villages until the number is reached, the contested place included: for 4 it
        // adds three, for 1 none. A village may be taken from another city for this.
        for (const SettlementDefinition& village : world.map.settlementLocations)
            if (world.places.ownedBy(annasCity).size() < numPlaces)
                world.places.at(village.shardID).ownerShardID = annasCity;
    }
    /// Lets the citizen decide what the legion does next, after it has stood before the place for some time.
    void actBeforePlace(bool isHostile, std::chrono::hours time = {}, bool isPeaceful = false)
    {
        Citizen& citizen = *world.citizens.find(claimerID);
        // Points in plenty, so that the decision depends on the siege and not on the price of the
        // place.
        citizen.imperialPointsOverflow = 10'000;
        Legion& legion = claimersLegion();
        // The arrival is dated back by time, so a siege of 13 hours needs no passing of the clock,
        // which would let the rest of the world act too.
        standBefore(legion, place, world.now() - time);
        legion.hostile = isHostile;
        Turn turn(world, calls, citizen, isPeaceful);
        // Called directly instead of through a tick, so that only this citizen acts and the caller
        // can look at the legion right afterwards.
        claimPlaces(turn);
    }
};

TEST_F(ClaimingCitizensTest, takePlacesOfPlayersWhoCouldHaveAnswered)
{
    Citizen& anna = *world.citizens.find(annaID);
    const struct {
        // The defaults describe a siege that succeeds. A case names what differs from it and the
        // outcome that follows; if neither isTaken nor goesHome is set, the legion has to stay
        // before the place.
        const char* reason;
        std::chrono::hours siege = 13h;
        std::chrono::hours ownedFor = 100h;
        int annasRank = 30;
        std::chrono::hours annasAbsence = {};
        size_t numPlaces = 4;
        int guardsRank = 0;  // of Anna's legion before the place; 0 = without a guard
        bool isPeaceful = false;
        bool isTaken = false;
        bool goesHome = false;
    } cases[] = {
        {.reason = "nobody has answered", .isTaken = true},
        {.reason = "the siege has just begun", .siege = 1h},
        {.reason = "the legion has come too late to guard the place", .ownedFor = 12h, .goesHome = true},
        {.reason = "Anna is new", .annasRank = 5, .goesHome = true},
        {.reason = "Anna is away", .annasAbsence = 30h, .goesHome = true},
        {.reason = "the city has hardly more", .numPlaces = 3, .goesHome = true},
        {.reason = "Anna's legion has to be beaten first", .guardsRank = 5},
        {.reason = "Anna's legion wins", .guardsRank = 300, .goesHome = true},
        {.reason = "the siege is too long", .siege = 6 * 24h, .guardsRank = 5, .goesHome = true},
        {.reason = "the server wasn't running", .isPeaceful = true},
    };
    for (const auto& siege : cases) {
        giveToAnnasCity(siege.numPlaces);
        // Reckons with a protection of one hour after a place is taken. Owned for 100 hours, its
        // protection ended 99 hours ago. Owned for 12, it ended 11 hours ago, and the siege of 13
        // hours is then older than the ownership.
        world.places.at(place).captureProtectionExpiry = world.now() + 1h - siege.ownedFor;
        anna.rank = siege.annasRank;
        anna.lastSeen = world.now() - siege.annasAbsence;
        // The legion is enlisted in the first case and used again in the later ones, so each of
        // its fields that matters is set anew below.
        Legion& guard = anna.legions.empty() ? enlist(anna, annasCity) : anna.legions.front();
        // With a guard the legion is outside any city, with the place as start and destination.
        // Without one it is at home in Anna's city and can't defend the place.
        guard.currentShard = siege.guardsRank > 0 ? -1 : annasCity;
        guard.startShard = guard.destShard = place;
        guard.hostile = false;
        // std::max turns a guardsRank of 0 into 1, so the legion that stays at home is also
        // trained for a valid rank.
        trainLegion(anna, guard, std::max(1, siege.guardsRank));
        actBeforePlace(/*isHostile=*/true, siege.siege, siege.isPeaceful);
        EXPECT_EQ(world.places.ownerOf(place), siege.isTaken ? claimersCity : annasCity) << siege.reason;
        // The legion returns in two cases: after it has taken the place and when it gives up. Both
        // show as a destination that equals its own city.
        EXPECT_EQ(claimersLegion().destShard == claimersCity, siege.isTaken || siege.goesHome) << siege.reason;
    }
}

TEST_F(ClaimingCitizensTest, leaveTheLastPlaceAndWhatItsOwnerCantDefend)
{
    // High enough that nobody spares the place because its player is new.
    world.citizens.find(annaID)->rank = 100;
    const struct {
        const char* owner;
        int ownersLevel;
        int levelOfPlace;
        bool hasPlayers;
        // So many places are left to the owner: the place is taken if the owner has more than
        // this. With 1 the second of two places falls and the last doesn't; with 2 neither round
        // may succeed.
        size_t numSpared;
    } cases[] = {
        {"Rome", kRome, kInnerEmpire, true, 1},
        {"a city without players", kHomeland, kHomeland, false, 1},
        {"Rome, whose legions can't go to the homeland", kRome, kHomeland, true, 2},
    };
    for (const auto& [owner, ownersLevel, levelOfPlace, hasPlayers, numSpared] : cases) {
        annasCity = listCities(world, ownersLevel).back();
        // Enters Anna in the list of the place without moving her in, which is enough to make the
        // city one with players.
        if (hasPlayers) world.places.at(annasCity).residents.emplace_back().userID = annaID;
        // Has to follow the change of annasCity, since the claimer must not come from the city
        // that he is to attack.
        chooseClaimer(levelOfPlace);
        for (const size_t numPlaces : {1, 2}) {
            giveToAnnasCity(numPlaces);
            actBeforePlace(/*isHostile=*/true, 13h);
            EXPECT_EQ(world.places.ownerOf(place), numPlaces > numSpared ? claimersCity : annasCity) << owner;
        }
    }
}

TEST_F(ClaimingCitizensTest, leaveAloneWhatANewPlayersCityHasBegunToClaim)
{
    for (const int rank : {5, 30}) {
        world.citizens.find(annaID)->rank = rank;
        // A fresh entry without an owner for both ranks, so the outcome of the first round can't
        // reach the second. At rank 5 the claim of Anna's city is respected and the owner stays
        // -1; at rank 30 the claimer takes the place.
        world.places.at(place) = {.shardID = place,
                                  .claims = {{.claimerShardID = annasCity, .targetShardID = place, .numIPs = 5}}};
        actBeforePlace(/*isHostile=*/true);
        EXPECT_EQ(world.places.ownerOf(place), rank == 5 ? -1 : claimersCity);
    }
}

TEST_F(ClaimingCitizensTest, defendThePlaceThatNoOtherLegionGuards)
{
    // Gives the city the free places of its province, so that it has several to defend and the
    // legion no free one nearby to take instead.
    for (const int64_t freePlace : listFreePlaces(world, claimersCity))
        if (world.map.provinceOf(freePlace) == world.map.provinceOf(claimersCity))
            world.places.at(freePlace).ownerShardID = claimersCity;
    const std::vector<int64_t> owned = world.places.ownedBy(claimersCity);
    // With a single place, front and back would be the same and the test could not tell a guarded
    // place from an unguarded one.
    ASSERT_GT(owned.size(), 1u);
    for (const int64_t threatened : {owned.front(), owned.back()})
        world.places.invasions.push_back({.NumberArmies = 1, .DestShard = threatened, .State = InvasionStates::Moving});
    // The first of the two threatened places now has a legion before it, even though it is Anna's.
    // The claimer's legion therefore has to go to the other one.
    standBefore(enlist(*world.citizens.find(annaID), annasCity), owned.front(), world.now());
    Turn turn(world, calls, *world.citizens.find(claimerID), /*isPeaceful=*/false);
    claimPlaces(turn);
    EXPECT_EQ(claimersLegion().destShard, owned.back());
}

TEST_F(ClaimingCitizensTest, wantPlacesOfTheirProvinceBack)
{
    giveToAnnasCity(/*numPlaces=*/5);
    Citizen& citizen = *world.citizens.find(claimerID);
    citizen.imperialPointsOverflow = 10'000;
    Legion& legion = claimersLegion();
    // Checks the owner of the destination and not a certain place, since the citizen may choose
    // among the five of Anna's city.
    const auto isOnTheWayToAnna = [&] { return legion.hostile && world.places.ownerOf(legion.destShard) == annasCity; };
    const struct {
        int daysAgo;  // Anna's city has taken the places
        std::chrono::hours peace;
    } cases[] = {{6, 0h}, {8, 24h}, {8, 0h}};
    // The case that succeeds has to stay last. The loop below looks at the legion before it resets
    // it, so a legion already on its way to Anna would pass as a success of the next case.
    for (const auto& [daysAgo, peace] : cases) {
        world.citizens.find(annaID)->safeUntil = world.now() + peace;
        for (const int64_t owned : world.places.ownedBy(annasCity))
            world.places.at(owned).captureProtectionExpiry = world.now() - daysAgo * 24h;
        // Gives the citizen up to 100 turns, each with the legion back at home and no wish
        // fulfilled, as a single turn need not lead to this decision. For the two refusals all 100
        // turns are used.
        for (int day = 0; day < 100 && !isOnTheWayToAnna(); ++day) {
            legion.currentShard = claimersCity;
            legion.startShard = legion.destShard = -1;
            citizen.fulfilledWishes.clear();
            Turn turn(world, calls, citizen, /*isPeaceful=*/false);
            claimPlaces(turn);
        }
        // Six days after the loss it is too early, and after eight days the safety of the player
        // still forbids it. Only eight days without such a peace let the legion set out.
        EXPECT_EQ(isOnTheWayToAnna(), daysAgo == 8 && peace == 0h);
    }
}

TEST_F(ClaimingCitizensTest, takeAPlaceForPlayersWhoseCityHasNotGrownForAWeek)
{
    // Puts the legion back before the place at each call, not hostile, so hostility afterwards
    // comes from claimPlaces. The destination must have no owner: setting out against another city
    // doesn't count.
    const auto setsOut = [&] {
        actBeforePlace(/*isHostile=*/false, /*time=*/1h, /*isPeaceful=*/true);
        return claimersLegion().hostile && world.places.ownerOf(claimersLegion().destShard) < 1;
    };
    EXPECT_FALSE(setsOut()) << "nobody plays there";
    // Adds a player to the claimer's city. From here on each step builds on the one before, so
    // their order can't be changed.
    world.places.at(claimersCity).residents.emplace_back().userID = annaID;
    EXPECT_TRUE(setsOut());
    world.places.at(place).claims = {{.claimerShardID = claimersCity, .targetShardID = place, .numIPs = 20}};
    giveTo(world, claimersCity, place);
    EXPECT_TRUE(world.places.at(place).claims.empty()) << "its points are spent";
    // The protection serves as the date of the last gain: six days ago is too recent, eight days
    // ago, set further below, lets the citizens act for the player again.
    world.places.at(place).captureProtectionExpiry = world.now() - 6 * 24h;
    EXPECT_FALSE(setsOut());

    world.places.at(place).captureProtectionExpiry = world.now() - 8 * 24h;
    const int64_t neighbour = findForeignCity(world);
    // With no free place left in reach, setsOut has to be false although the week is over. The
    // check after it shows that the legion has turned against the neighbour instead of staying
    // idle.
    for (const int64_t freePlace : listFreePlaces(world, claimersCity)) giveTo(world, neighbour, freePlace);
    EXPECT_FALSE(setsOut()) << "no place is free";
    EXPECT_EQ(world.places.ownerOf(claimersLegion().destShard), neighbour) << "it besieges another city's";
}

/// Some cities of Rome border on nothing else that their legions can reach.
TEST_F(ClaimingCitizensTest, wantTheCapitalBesideACityOfRome)
{
    const int64_t capital = listPlaces(world, [&](int64_t shardID) {
                                return ShardIdentifier::isCapitalShard(shardID) && world.map.levelOf(shardID) == kRome;
                            }).front();
    const std::vector<int64_t> beside = world.map.zoneLinkMap.getShardLinks(capital);
    // Relies on the map having a city of Rome linked to this capital, since the result is
    // dereferenced without a check.
    const int64_t city = *findWhere(beside, ShardIdentifier::isRome);
    inhabit(world, city);
    // Takes away the free places that the legion could reach otherwise, so the capital remains as
    // its aim.
    for (const int64_t freePlace : listFreePlaces(world, city)) giveTo(world, annasCity, freePlace);
    world.places.at(city).residents.emplace_back().userID = annaID;
    // The claimer is now the highest simulated neighbour in this city. The place and claimersCity
    // keep their values from SetUp; actBeforePlace uses the place merely as the spot where the
    // legion starts.
    claimerID = highestNeighbour(world, city)->userID;
    actBeforePlace(/*isHostile=*/false);
    EXPECT_EQ(claimersLegion().destShard, capital);
}

TEST_F(ClaimingCitizensTest, defendPlacesAlsoWhereAPlayerHasTheHighestRank)
{
    // Only the entry in the place's list has rank 100, above the simulated residents; Anna herself
    // stays at rank 30. The simulated citizen must still look after the city's places.
    world.places.at(claimersCity).residents.push_back({.rank = 100, .userID = annaID});
    world.places.at(place).ownerShardID = claimersCity;
    world.places.at(place).captureIPs = 1;
    world.places.at(place).captureProtectionExpiry = world.now();  // else the legion goes to take another place
    actBeforePlace(/*isHostile=*/false);
    // The points that hold the place have been raised from 1 to the full cost of its capture.
    EXPECT_EQ(world.places.at(place).captureIPs, getUnknownTownCaptureCost(place));
}

TEST_F(ClaimingCitizensTest, reportWhatTheirCityHasWonDuringAnAbsence)
{
    world.places.at(claimersCity).residents.emplace_back().userID = annaID;
    // One leap of 30 days without a visit by Anna. What her city gains in this time has to reach
    // her as a report.
    skipTime(world, 30 * 24h);
    const auto reports = world.reports.listAfter(annaID, /*reportID=*/0);
    const auto* gain = findWhere(reports, [](const ReportHeader& report) { return isGainOfPlace(report.reportType); });
    ASSERT_TRUE(gain);
    // In a report of this type mapX carries the points of the claim and no position.
    EXPECT_GT(world.reports.find(annaID, gain->reportID)->mapX, 0) << "points of the claim";
}

TEST_F(SimulatedCitizensTest, claimPlacesDuringALongAbsenceOfTheServer)
{
    const auto atFirst = countOwnedPlaces();
    skipTime(world, 23h);
    // At most as many as before, not exactly as many, since places may also be lost in these
    // hours.
    EXPECT_LE(countOwnedPlaces(), atFirst) << "legions march when the server runs";
    skipTime(world, 30 * 24h);
    // Half as many again at least: from 48 places the number has to rise above 72.
    EXPECT_GT(countOwnedPlaces(), atFirst * 3 / 2);
}

TEST_F(SimulatedCitizensTest, earnTheSameGloryBeforeAndAfterSomebodyHasSeenTheirCity)
{
    const int64_t city = findForeignCity(world);
    // Starts from 0 and gives the glory of one day a hundred times without moving the clock. The
    // loop that follows first skips to a day without deliveries, so glory that is sent away can't
    // distort either sum.
    const auto gloryOfManyDays = [&] {
        world.places.at(city).glory = 0;
        for (int day = 0; day < 100; ++day) giveGloryOfDay(world);
        return world.places.at(city).glory;
    };
    while (isDayOfDeliveries(world)) skipTime(world, 24h);
    // Has to be measured before the visit, because the city can't become unseen again.
    const int gloryOfUnseenCity = gloryOfManyDays();
    ASSERT_TRUE(world.visit(city));
    publishEmpire(world);
    EXPECT_EQ(gloryOfManyDays(), gloryOfUnseenCity);
}

// On a day of deliveries a city sends glory away. A hostile legion before it has to prevent this,
// while the same legion without hostility must not.
TEST_F(SimulatedCitizensTest, keepTheirGloryWhileTheirCityIsBesieged)
{
    while (!isDayOfDeliveries(world)) skipTime(world, 24h);
    const int64_t city = findForeignCity(world);
    const int32_t alliance = world.alliances.alliances.front().AllianceID;
    world.alliances.alliances.front().HouseID = toInt(SenateGods::Mars);
    // The resident of the city joins an alliance that has a house, so that there is somebody to
    // whom the glory can go.
    setAlliance(world, *world.citizens.find(world.places.at(city).residents.front().userID), alliance);
    Legion& legion =
        world.citizens.find(world.places.at(world.firstShardID()).residents.front().userID)->legions.front();
    standBefore(legion, city, world.now());
    for (const bool isHostile : {true, false}) {
        legion.hostile = isHostile;
        // Set anew for both rounds. After the day it has to be 1000 or more under siege and less
        // without one.
        world.places.at(city).glory = 1000;
        giveGloryOfDay(world);
        EXPECT_EQ(world.places.at(city).glory >= 1000, isHostile);
    }
}

TEST_F(SimulatedCitizensTest, favourAnotherHouseInEachEpoch)
{
    std::set<ptrdiff_t> favourites;
    // Counts the world's own epoch upwards, so chooseHouseForGlory sees a new one in each round.
    for (; world.clock.calendar.epoch <= kNumGods; ++world.clock.calendar.epoch) {
        std::array<int, kNumGods> deliveries{};
        // The chosen house serves directly as an index, so its number has to be below kNumGods.
        for (int day = 0; day < 300; ++day)
            ++deliveries[size_t(chooseHouseForGlory(world, {kAllGods.begin(), kAllGods.end()}))];
        // The position of the largest count is the favourite of the epoch. If two epochs favoured
        // the same house, the set would stay smaller than the number of gods.
        favourites.insert(std::ranges::max_element(deliveries) - deliveries.begin());
    }
    EXPECT_EQ(favourites.size(), kAllGods.size());
}

// Starts on a day without deliveries and leaps over a week at once. Deliveries that fell due in
// between must not be lost, so the day of the return has to be one of them.
TEST_F(SimulatedCitizensTest, sendTheGloryThatWasDueDuringAnAbsence)
{
    while (isDayOfDeliveries(world)) skipTime(world, 24h);
    skipTime(world, 7 * 24h);
    EXPECT_TRUE(isDayOfDeliveries(world));
}

TEST_F(SimulatedCitizensTest, voteForTributeBetweenRareVisits)
{
    skipTime(world, 3 * 24h);
    // Slots are counted from 1 and shelves from 0, hence the subtraction.
    for (const int slot : {kThirdShelf, kFourthShelf})
        EXPECT_NE(world.tribute.shelves[size_t(slot) - 1].commodity, Commodities::nothing) << slot;
}

TEST_F(SimulatedCitizensTest, dontHarmNewAndAbsentPlayers)
{
    const int64_t annaID = world.addPlayer("Anna").userID;
    const std::vector<int64_t> simulatedIDs = world.citizens.simulatedIDs();
    const int64_t attackerID = simulatedIDs.front();
    const int64_t neighbourID = simulatedIDs.back();
    CallTable calls(world);
    // The cases lie close to the limits: rank 20 may be harmed and 19 not, one hour of absence is
    // harmless and 25 hours protect. The simulated neighbour, away for 100 hours, shows that
    // absence protects players only.
    const struct {
        const char* name;
        int64_t userID;
        int rank;
        int hoursAway;
        bool isPeaceful;
        bool mayHarm;
    } cases[] = {
        {"a simulated citizen", neighbourID, 30, 100, false, true},
        {"a player", annaID, 20, 1, false, true},
        {"a new player", annaID, 19, 1, false, false},
        {"an absent player", annaID, 20, 25, false, false},
        {"a player, after an absence of the server", annaID, 20, 1, true, false},
    };
    for (const auto& sample : cases) {
        Citizen& citizen = *world.citizens.find(sample.userID);
        citizen.rank = sample.rank;
        citizen.lastSeen = world.now() - sample.hoursAway * 1h;
        const Turn turn(world, calls, *world.citizens.find(attackerID), sample.isPeaceful);
        EXPECT_EQ(turn.mayHarm(sample.userID), sample.mayHarm) << sample.name;
    }
    // Records a visit by Anna before it asks, so a long absence can't be the reason if she is
    // spared. Her rank is still 20 from the last case, so being new isn't the reason either.
    const auto isSpared = [&] {
        world.updateLastSeen(*world.citizens.find(annaID));
        return !Turn(world, calls, *world.citizens.find(attackerID), /*isPeaceful=*/false).mayHarm(annaID);
    };
    skipTime(world, 30 * 24h);
    EXPECT_TRUE(isSpared()) << "a player who has just returned";
    // The protection after a return lasts for a limited time. Once kFairTime has passed, the same
    // question has to get the opposite answer.
    world.pass(kFairTime);
    EXPECT_FALSE(isSpared());
}

}
