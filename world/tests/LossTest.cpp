/*
 * Interrupts a world by restarts, damaged records, a full disk or a wrong clock and checks what
 * players still have afterwards. The fixture keeps one database file, and restart() opens a new
 * world on it, so that later checks see what was stored. Most tests therefore act, call tick() to
 * store the state, do the damage and look again as a new visitor. With worksInSteps the work of a
 * tick or an absence is split up, and the tests stop between steps. The last tests turn to names,
 * passwords and sessions.
 */
#include "base/LocalWorldLines.h"
#include "model/empire/EmpireFile.h"
#include "model/records/MessageCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/ShardFiles.h"
#include "world/homes/Newcomers.h"
#include "world/tests/Empire.h"
#include "world/tests/WorldFile.h"

#include <gmock/gmock.h>

#include <fstream>

using testing::HasSubstr;
namespace fs = std::filesystem;

// Broken connections, disks and clocks must not cost players anything.

using enum ErrorCodes;

namespace {

// The file is declared before the world and so is destroyed after it, when the world has closed
// its database.
struct LossTest : testing::Test {
    const WorldFile file;
    std::unique_ptr<World> world;

    void SetUp() override { restart(); }
    // The old world has to be gone before the new one opens the file, as an assignment alone would
    // keep both open for a moment. Visitors and references from before belong to the old world,
    // and settings such as worksInSteps have to be made again. Without a map the world lacks the
    // empire's other places; tests that need them pass loadEmpire().
    void restart(MapDefinition map = {})
    {
        world.reset();
        world = std::make_unique<World>(std::make_unique<Database>(file.path), std::move(map), kStart);
    }
    int64_t count(const char* query) { return world->database().number(query); }
};

TEST_F(LossTest, aRepeatedRequestIsCarriedOutOnce)
{
    Visitor anna(*world, "Anna");
    const SendShardChatParams line{.thisShardID = world->firstShardID(), .body = "once"};
    // The last argument is the request's own number. It is stored with the answer, so the same
    // text sent again is recognised, even by a restarted server.
    PostParams envelope = envelopeOf(line, anna.userID, anna.sessionID, 77);
    const std::string request = toJson(envelope);
    const std::string answer = world->answer(request);
    EXPECT_EQ(world->answer(request), answer);
    restart();
    EXPECT_EQ(world->answer(request), answer) << "also after a restart";
    EXPECT_EQ(count("SELECT COUNT(*) FROM chat"), 1);
    envelope.unique = 78;
    EXPECT_NE(world->answer(toJson(envelope)), answer);
    EXPECT_EQ(count("SELECT COUNT(*) FROM chat"), 2) << "a new number makes a new request";

    // Purchases for aurei
    Visitor returning(*world);
    returning.logIn("Anna", "secret");
    const ZelcorPackData pack{.card_pack_id = 1, .quantity = 1};
    // The last field names the order. The second "a" is answered with 200 like the first but costs
    // nothing, so three calls make two purchases.
    for (const char* order : {"a", "a", "b"})
        EXPECT_EQ(world->serve({"POST", "/pack/buy", returning.token, toJson(pack), order}).status, 200);
    EXPECT_EQ(returning.ask<ProfileResponse>("GET", "/player/vavurod").vavurod, 80)
        << "of 100 aurei, two packs have cost 10 each";

    // A repeated registration creates a single account.
    for (int i = 0; i < 2; ++i) returning.createAccount("Bruno");
    EXPECT_EQ(returning.lastStatus, 200);
    EXPECT_EQ(count("SELECT COUNT(*) FROM accounts"), 2);
}

/// The first call after a login shows that the reply has arrived.
TEST_F(LossTest, eventsAreRepeatedUntilALoginReplyArrives)
{
    const Visitor anna(*world, "Anna");
    anna.citizen().messageEvents.emplace_back();
    // The first visitor makes no further call, so the second one must get the event again. The
    // second one's call confirms it, and the third login brings nothing.
    for (const bool isReplyLost : {true, false}) {
        Visitor returning(*world);
        EXPECT_EQ(returning.logIn("Anna", "secret").messageEvents->size(), 1u);
        if (!isReplyLost) returning.call(GetUserCurrenciesParams());
    }
    Visitor present(*world);
    EXPECT_TRUE(vectorOf(present.logIn("Anna", "secret").messageEvents).empty());

    anna.citizen().messageEvents.emplace_back();
    // An event can also arrive in the reply to an ordinary call. The call after it confirms that
    // reply, so the next login must not repeat the event.
    present.call(RefreshCityOwnershipParams());  // its reply tells the player, too
    present.call(GetUserCurrenciesParams());
    EXPECT_TRUE(vectorOf(Visitor(*world).logIn("Anna", "secret").messageEvents).empty());
}

TEST_F(LossTest, aRefusalChangesNothing)
{
    restart(loadEmpire());
    Visitor anna(*world, "Anna");
    // Includes the stored answers and the bytes of the first city, so that even a trace of a
    // refused request would show.
    const auto state = [this] {
        return std::tuple(count("SELECT COUNT(*) FROM citizens"), count("SELECT COUNT(*) FROM cities"),
                          count("SELECT COUNT(*) FROM answers"), world->firstCity().innerSpace);
    };
    // An accepted call comes first, so that whatever it stores is part of the state to compare
    // with.
    anna.call(GetUserCurrenciesParams());
    const auto before = state();
    const int64_t unvisited =
        listPlaces(*world, [this](int64_t shardID) { return !world->cities.isFounded(shardID); }).back();
    // Three numbers that belong to no place, and a place that exists but has no city yet. Building
    // in any of them must not found one.
    for (const int64_t shardID : {int64_t{0}, int64_t{-1}, int64_t{12'345}, unvisited}) {
        EXPECT_EQ(anna.place(shardID, buildingTypes::Well, {10, 10}).ErrorCode, toInt(ERROR_CODE_GENERIC_INVALID_SHARD))
            << shardID;
    }
    EXPECT_TRUE(state() == before) << "only a visit founds a city";
    const GetInitialShardInfoParams visit{.thisShardID = unvisited};
    EXPECT_TRUE(anna.call(visit).Success);
    EXPECT_TRUE(world->cities.isFounded(unvisited));
}

TEST_F(LossTest, everyNewPlayerGetsAHome)
{
    restart(loadEmpire());
    ASSERT_TRUE(world->hasMap());
    std::map<int64_t, int> homes;
    // Each guest must get exactly one city, and the 25 of them must be spread over more than one.
    for (int i = 0; i < 25; ++i) {
        Visitor guest(*world);
        guest.logInAsGuest(guest.createGuest());
        const auto entered = guest.enter();
        ASSERT_EQ(entered.userShardEntries->size(), 1u) << i;
        ++homes[entered.userShardEntries->front().ShardID];
    }
    EXPECT_GT(homes.size(), 1u);

    // A player who arrived while the world was full gets a home at the next login with room.
    Visitor late(*world, "Late");
    Citizen& citizen = late.citizen();
    // A city number of -1 marks a player without a home. The login itself has to find one, without
    // a call to enter().
    citizen.cityData[0].thisShardID = -1;
    EXPECT_EQ(late.logIn("Late", "secret").userShardEntries->size(), 1u);
}

// One way to spoil the stored world, with what must still work after a restart.
struct Damage {
    // Becomes part of the test's name, for which GoogleTest accepts letters, digits and
    // underscores. It has to be unique in the suite.
    const char* name;
    const char* sql;
    const char* keptRows;  // a query for the rows that must stay unchanged
    bool canAnnaLogIn;
    bool isCityOpen;  // for Bruno and all other players
};

struct DamageTest : LossTest, testing::WithParamInterface<Damage> {
    // Joins the first column of all rows into one text to compare. A query that finds no rows
    // gives an empty text both times and would prove nothing, so each keptRows has to match
    // something.
    std::string rowsOf(const char* query)
    {
        std::string all;
        for (Database::Rows rows = world->database().rows(query); rows.next();) all += rows.text(0) + '\n';
        return all;
    }
};

TEST_P(DamageTest, unreadableRecordsStayUnchanged)
{
    const Damage& damage = GetParam();
    Visitor anna(*world, "Anna");
    Visitor bruno(*world, "Bruno");
    // Stores both players and the city, so that the damage finds rows to change.
    world->tick();
    world->database().run(damage.sql);
    const std::string damaged = rowsOf(damage.keptRows);
    restart();

    Visitor returning(*world);
    const auto entered = returning.logIn("Anna", "secret");
    const GetInitialShardInfoParams visit{.thisShardID = world->firstShardID()};
    EXPECT_EQ(entered.Success && entered.userID == anna.userID, damage.canAnnaLogIn) << entered.ErrorCode;
    // A player who can't be read must not be mistaken for a new one, or a fresh record would take
    // the place of the damaged one.
    EXPECT_TRUE(damage.canAnnaLogIn || entered.userID < 1) << "the account gets no second player";
    returning.logIn("Bruno", "secret");
    EXPECT_EQ(returning.userID == bruno.userID, damage.isCityOpen) << "other players aren't affected";
    EXPECT_EQ(returning.call(visit).Success, damage.isCityOpen);
    // Passes the end of the day, so that the daily work also meets the damaged records. It must
    // neither stop at them nor write over them.
    const DateTime midnight = kStart + 24h;
    world->catchUp(midnight + 10s);
    EXPECT_GE(world->now(), midnight) << "time goes on";
    EXPECT_EQ(rowsOf(damage.keptRows), damaged);
}

// hex() turns the stored bytes into text, so the comparison notices any change in them.
const char* const kAnnasRecord = "SELECT hex(citizen) FROM citizens WHERE name = 'Anna'";
const char* const kCities = "SELECT hex(change) FROM cities";
// The first two cases keep the JSON well formed but put a string where a number belongs; the
// report's header is cut off after its first brace. The last two make the city unreadable: one
// spoils all its files, the other removes the base that the stored change refers to. That shuts
// out everybody who lives there, so neither flag is true.
INSTANTIATE_TEST_SUITE_P(
    Damages, DamageTest,
    testing::Values(
        Damage{"player",
               R"(UPDATE citizens SET citizen = replace(citizen, '"rank":1', '"rank":"1"') WHERE name = 'Anna')",
               kAnnasRecord, /*canAnnaLogIn=*/false, /*isCityOpen=*/true},
        Damage{"account", R"(UPDATE accounts SET goods = '{"vavurod":"1"}' WHERE name = 'Anna')",
               "SELECT goods FROM accounts WHERE name = 'Anna'", /*canAnnaLogIn=*/false, /*isCityOpen=*/true},
        Damage{"report",
               "INSERT INTO reports (owner, header, report) SELECT userID, '{', '{' FROM citizens WHERE name = 'Anna'",
               "SELECT header FROM reports WHERE header = '{'", /*canAnnaLogIn=*/true, /*isCityOpen=*/true},
        Damage{"cityAndItsUpdate", "UPDATE files SET body = x'00' WHERE path LIKE '/shards/%'", kCities,
               /*canAnnaLogIn=*/false, /*isCityOpen=*/false},
        Damage{"baseImage", "DELETE FROM files WHERE path LIKE '/shards/base%'", kCities, /*canAnnaLogIn=*/false,
               /*isCityOpen=*/false}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(LossTest, restoresACityFromItsLastUpdate)
{
    Visitor anna(*world, "Anna");
    ASSERT_TRUE(anna.place(world->firstShardID(), buildingTypes::Well, {10, 10}).Success);
    world->tick();
    const Bytes image = world->firstCity().innerSpace;
    // The inner block ends the query before the table is changed below.
    Bytes change;
    {
        Database::Rows rows = world->database().rows("SELECT change FROM cities");
        rows.next();
        change = rows.bytes(0);
    }
    change.at(4) ^= 1;  // changes the length of a run, which shifts everything after it
    // An empty change and one with a single flipped bit. Both have to be noticed, as the second
    // can still look like a proper change. The image must then come from the city's last update,
    // which is undamaged here.
    for (const Bytes& damaged : {Bytes(), change}) {
        world->database().run("UPDATE cities SET change = ?", damaged);
        restart();
        EXPECT_TRUE(world->firstCity().innerSpace == image) << damaged.size();
    }
}

/// In earlier versions newcomers could leave the island in the middle of a lesson, which blocks most deeds.
TEST_F(LossTest, aStoredSettlerIsFreedOfTheGuide)
{
    Visitor anna(*world, "Anna");
    anna.citizen().tutorialState = TutorialStates::Fight_Battle;
    const auto buildWell = [&](Visitor& visitor) {
        return visitor.place(world->firstShardID(), buildingTypes::Well, {10, 10}).ErrorCode;
    };
    // Shows that the lesson really blocks building. Otherwise the success after the restart would
    // prove nothing.
    EXPECT_EQ(buildWell(anna), toInt(ERROR_CODE_TUTORIAL_BLOCK__ACTION_NOT_ALLOWED_AT_THIS_TIME));
    world->tick();
    restart();
    Visitor settler(*world);
    settler.logIn("Anna", "secret");
    EXPECT_EQ(buildWell(settler), toInt(ERROR_CODE_OK));
}

TEST_F(LossTest, aPlayerWithAnUnreadableCityCanUseAnother)
{
    restart(loadEmpire());
    Visitor anna(*world, "Anna");
    const int64_t damagedCity = homeOf(anna.citizen());
    const int64_t nextCity = listPlaces(*world, [damagedCity](int64_t shardID) {
                                 return ShardIdentifier::isPlayerShard(shardID) && shardID != damagedCity;
                             }).back();
    // Gives Anna a second home. moveIn() returns whether it worked, and write() keeps the changes
    // only if it did.
    world->worlds.write(
        [&] { return moveIn(*world, anna.citizen(), *world->visit(nextCity), /*plot=*/1, kSecondHome); });
    Citizen& citizen = anna.citizen();
    // Without this the login might open the other city anyway and never touch the damaged one.
    citizen.lastShardVisited = damagedCity;
    // The collector and the ship below are due in 15 seconds. The tick before the damage, at 10
    // seconds, stores them under way, and the one after the restart finds them due at a city that
    // can't be read.
    citizen.explorers.push_back({.UserID = anna.userID,
                                 .ShardID = damagedCity,
                                 .SettlementID = nextCity,
                                 .State = ExplorerStates::Return,
                                 .CommodityType = Commodities::Wood,
                                 .AmountRemaining = 50,
                                 .EndDate = world->now() + 15s});
    TradeShipment& ship = world->ships.sail(nextCity, damagedCity, EmpireTradeTypes::FromNodeToCity);
    ship.Amount = 100;
    ship.ArrivalDate = world->now() + 15s;
    world->tick();
    // Removes the base file of this one city, so the other home stays readable.
    world->database().run("DELETE FROM files WHERE path LIKE '/shards/base%' || ? || '%'", damagedCity);
    restart(loadEmpire());
    Visitor returning(*world);
    const auto entered = returning.logIn("Anna", "secret");
    // The login leaves the unreadable city out of the list instead of failing.
    ASSERT_EQ(entered.userShardEntries->size(), 1u);
    EXPECT_EQ(entered.userShardEntries->front().ShardID, nextCity);
    world->tick();
    EXPECT_EQ(world->ships.ships.size(), 1u) << "what is meant for the city waits until it can be read";
    EXPECT_EQ(returning.citizen().explorers.size(), 1u);
    const MoveShardsParams move{.oldShardID = damagedCity};
    EXPECT_EQ(returning.call(move).ErrorCode, toInt(ERROR_CODE_GENERIC_UNKNOWN_ERROR)) << "its buildings would be lost";
}

TEST_F(LossTest, aWorldWithoutItsAlliancesDoesntStart)
{
    // The visitor is needed just for its arrival, which gives the world a player.
    Visitor(*world, "Anna");
    world->tick();
    // Cuts the stored alliances in half, which leaves text that can't be read.
    world->database().run("UPDATE things SET thing = substr(thing, 1, length(thing) / 2) WHERE name = 'alliances'");
    // Measured after the damage. If the tick below stored an empty list of alliances, the sum
    // would change.
    const int64_t lengthBefore = count("SELECT SUM(length(thing)) FROM things");
    restart();
    EXPECT_THAT(world->database().failure(), HasSubstr("alliances"));
    world->tick();
    EXPECT_EQ(count("SELECT SUM(length(thing)) FROM things"), lengthBefore) << "nothing is overwritten";
}

/// Each alliance has a row of its own. When one is removed, the later ones move up a row.
TEST_F(LossTest, removingAnAllianceKeepsTheOthers)
{
    // Removes the alliances that the world starts with, so that the rows below are the three new
    // ones.
    world->worlds.write([&] { world->alliances.alliances.clear(); });
    for (const char* name : {"First", "Second", "Third"}) world->alliances.create(name);
    world->tick();
    // "Third" moves from the third row to the second and gets a new value at the same time. Its
    // old row has to go too, or three alliances would be loaded after the restart.
    world->alliances.alliances.erase(world->alliances.alliances.begin() + 1);
    world->alliances.alliances.back().entryRank = 7;
    world->tick();
    const std::vector<Alliance> remaining = world->alliances.alliances;
    restart();
    EXPECT_EQ(remaining.size(), 2u);
    EXPECT_EQ(world->alliances.alliances, remaining);
}

TEST_F(LossTest, anEmptiedFileIsNotANewWorld)
{
    // Closes the database before its file is cut to nothing.
    world.reset();
    fs::resize_file(file.path, 0);
    // An empty file on its own counts as a new world. Opening it can write to it, so it is emptied
    // again for the second half.
    EXPECT_EQ(Database(file.path).failure(), "");
    fs::resize_file(file.path, 0);
    std::ofstream(file.path.parent_path() / kLoginFile) << "Anna";  // exists only beside a world that has a player
    EXPECT_THAT(Database(file.path).failure(), HasSubstr("is empty"));
}

TEST_F(LossTest, countsShortAbsencesAfterTheClockWasSetBack)
{
    // Ten days ahead stands for a wrong date that the server has already followed and stored.
    world->keepUp(kStart + 10 * 24h);
    restart();
    world->catchUp(kStart);  // corrects the wrong date; the server stops before the next tick
    restart();
    const int64_t before = world->updateID();
    world->catchUp(kStart + 1h);
    // The hour counts from the corrected date. Measured from the wrong one, it would end 9 days
    // and 23 hours too early and add nothing.
    EXPECT_EQ(world->updateID() - before, GameSettings::kCyclesPerHour);
}

TEST_F(LossTest, aRestingCityTakesLittleRoom)
{
    // The sum covers the base files of all cities in the world.
    EXPECT_LT(count("SELECT SUM(length(body)) FROM files WHERE path LIKE '/shards/base%'"), 60'000);
    const Shard& city = world->firstCity();
    // The path follows from the city's number and its current update. The file that is handed out
    // must be one that decodeBase() can read, however the database keeps it.
    const Bytes* base = world->file(ShardFiles::basePath(city.ShardID, ShardFiles::baseNumber(city.updateID)));
    ASSERT_TRUE(base);
    EXPECT_TRUE(ShardFiles::decodeBase(*base)) << "clients get the uncompressed file";
}

TEST_F(LossTest, makesUpForTimeThatCouldntBeWritten)
{
    world->tick();
    const int64_t before = world->updateID();
    // Every insert into worlds now fails. A temporary trigger belongs to the connection and isn't
    // stored in the file.
    world->database().run("CREATE TEMP TRIGGER full BEFORE INSERT ON worlds"
                          " BEGIN SELECT RAISE(FAIL, 'the disk is full'); END");
    world->catchUp(kStart + 1h + 10s);
    EXPECT_EQ(world->updateID(), before);
    world->database().run("DROP TRIGGER full");
    world->keepUp(kStart + 1h + 20s);
    // The first tick ended at 10 seconds, so by 1 h 20 s there are 3,610 seconds to make up. At 10
    // seconds a cycle that is one hour's cycles and one more.
    EXPECT_EQ(world->updateID(), before + GameSettings::kCyclesPerHour + 1);
    // If the failed attempt had been recorded too, its hour would be added to this.
    EXPECT_EQ(world->clock.totalAbsence(), 1h + 10s) << "counted once";
}

TEST_F(LossTest, aFullDiskLeavesNoPartialWrites)
{
    Visitor anna(*world, "Anna");
    // Covers players, chat, planned events and time, which a write could change one without the
    // other.
    const auto state = [this] {
        return std::tuple(count("SELECT COUNT(*) FROM chat"), count("SELECT COUNT(*) FROM citizens"),
                          count("SELECT SUM(time) FROM due"), world->updateID());
    };
    const auto before = state();
    const int64_t updateBefore = world->updateID();
    Database& database = world->database();
    // SQLite doesn't go below the file's current size, so a limit of 1 means that the file can't
    // grow.
    database.run("PRAGMA max_page_count = 1");  // no further pages
    // The large line needs new pages and fails, while the short one would fit into the existing
    // ones. If the failure didn't undo the whole write, the short line would remain alone.
    const bool isWritten = world->worlds.write([&] {
        database.run("INSERT INTO chat (line) VALUES (zeroblob(1000000))");
        database.run("INSERT INTO chat (line) VALUES ('there is room for this')");
    });
    EXPECT_FALSE(isWritten);
    EXPECT_EQ(state(), before);

    // Now new players can't join, and time stands still, but catchUp() returns.
    database.run("CREATE TEMP TRIGGER noCitizen BEFORE INSERT ON citizens BEGIN SELECT RAISE(FAIL, 'full'); END");
    // Small changes may still fit into existing pages, so triggers make them fail as well. In
    // SQLite, RAISE(FAIL) doesn't end the transaction, so undoing what came before is left to the
    // program.
    database.run("CREATE TEMP TRIGGER noDeletion BEFORE DELETE ON due BEGIN SELECT RAISE(FAIL, 'full'); END");
    database.run("CREATE TEMP TRIGGER noEvent BEFORE INSERT ON due BEGIN SELECT RAISE(FAIL, 'full'); END");
    EXPECT_FALSE(world->admit("Bruno", "secret"));
    world->catchUp(kStart + 1h);
    EXPECT_EQ(state(), before);
    for (const char* sql : {"DROP TRIGGER noCitizen", "DROP TRIGGER noDeletion", "DROP TRIGGER noEvent"})
        database.run(sql);
    database.run("PRAGMA max_page_count = 1000000");
    EXPECT_TRUE(world->admit("Bruno", "secret"));
    // Once there is room again the world must move on by itself, without a restart.
    world->keepUp(kStart + 1h);
    EXPECT_GT(world->updateID(), updateBefore);
}

TEST_F(LossTest, followsACorrectedClockAndASleepingMachine)
{
    DateTime machineNow = kStart;
    // 2,592,000 seconds, which make 259,200 cycles at 10 seconds each.
    constexpr int64_t kMonth = 30 * 24h / 1s;
    // Each row builds on the ones before it. A jump ahead is made up in full, a jump back counts
    // as one ordinary cycle. Of 21 seconds, 20 make two cycles, and the remaining one joins the
    // next 9 to make another.
    const struct {
        int64_t seconds;  // by which the machine's clock has changed
        int64_t cycles;   // that pass in the world
    } changes[] = {
        {10, 1},
        {10, 1},
        {3600, GameSettings::kCyclesPerHour},  // the machine has slept
        {10, 1},
        {kMonth, kMonth / 10},  // a wrong date
        {10, 1},
        {-kMonth, 1},  // the date is corrected
        {10, 1},
        {21, 2},  // one second is left over …
        {9, 1},   // … and counts here
    };
    for (const auto& [seconds, cycles] : changes) {
        machineNow += seconds * 1s;
        const int64_t before = world->updateID();
        world->keepUp(machineNow);
        EXPECT_EQ(world->updateID() - before, cycles) << seconds;
    }
    // The jump to the wrong date leaves the file of its last cycle, and the five rows after it add
    // 1, 1, 1, 2 and 1, which makes 7.
    EXPECT_EQ(count("SELECT COUNT(*) FROM files WHERE path LIKE '/shards/empire/%'"), 7)
        << "those since the wrong date; older ones are deleted";
    const int64_t before = world->updateID();
    restart();
    // A restart must count from the corrected time: 10 minutes are 60 cycles.
    world->catchUp(machineNow + 10min);
    EXPECT_EQ(world->updateID() - before, 60);
}

TEST_F(LossTest, theMapsLegionsEqualTheirOwnersRecords)
{
    restart(loadEmpire());
    const int64_t anna = Visitor(*world, "Anna").userID;
    const int64_t bruno = Visitor(*world, "Bruno").userID;
    // Compares the list that the map uses with one put together from the players' records. As the
    // texts are joined, the order has to agree as well. Legions that stand at no place on the map
    // are left out.
    const auto expectSame = [&](const char* when) {
        std::string onMap;
        std::string stored;
        for (const Legion& legion : world->placesAndLegions().legions) onMap += toJson(legion);
        world->citizens.forEach([&](const Citizen& citizen) {
            for (const Legion& legion : citizen.legions)
                if (placeOf(legion) > 0) stored += toJson(legion);
        });
        EXPECT_TRUE(onMap == stored) << when;
    };
    world->worlds.worksInSteps = true;
    expectSame("at first");
    for (const bool isGranted : {true, false}) {
        // Each value of the health is new, so that the map can't show it by chance.
        world->worlds.write([&] {
            Legion& legion = world->citizens.find(anna)->legions.front();
            legion.healthPercent = isGranted ? 51 : 50;
            // Reading the map here, in the middle of the write, makes it take in the first value.
            // The second value below must then replace it, or with a refusal the one from before
            // the write must return.
            expectSame("during a request");
            legion.healthPercent = isGranted ? 21 : 20;
            // With false the write is undone: the health goes back from 20 to the 21 of the first
            // round.
            return isGranted;
        });
        expectSame(isGranted ? "granted" : "refused");
    }
    // The map must drop Bruno's legions together with him.
    world->worlds.write([&] { world->citizens.remove(bruno); });
    expectSame("after the removal of a player");
}

/// With `worksInSteps` a tick leaves the cities and the empire's file to later steps.
TEST_F(LossTest, stepsCompleteEachTick)
{
    Visitor(*world, "Anna");
    // Both files have to exist, as a client follows its city and the empire separately.
    const auto isPublished = [&] {
        const int64_t id = world->updateID();  // the empire's file is numbered one lower
        return world->file(ShardFiles::updatePath(world->firstShardID(), id)) &&
               world->file(EmpireFile::path(world->plan.worldID, id - 1));
    };
    world->worlds.worksInSteps = true;
    for (const bool isKilled : {false, true}) {
        world->tick();
        EXPECT_FALSE(isPublished()) << "calls come in between";
        if (isKilled) {
            // Stops the server after a single step, when part of the tick's work is still open.
            // The new world has to finish it.
            world->worlds.doNextStep();
            restart();
            world->worlds.worksInSteps = true;
            world->city(world->firstShardID());  // the city awakes
        }
        finishSteps(world->worlds);
        EXPECT_TRUE(isPublished()) << isKilled;
        EXPECT_EQ(world->firstCity().updateID, world->updateID());
    }
}

/// After a night without a server the player's city is simulated before the login, together with the neighbours' turns.
/// The result is the same in steps, even if the server is killed meanwhile.
TEST_F(LossTest, makesUpForANightInSteps)
{
    // Index 0 holds the result in one go, index 1 the one in steps.
    Bytes cities[2];
    std::vector<int> ranks[2];
    for (const bool inSteps : {false, true}) {
        // Both rounds start from a new file and the same empire, so any difference comes from the
        // steps.
        world.reset();
        fs::remove(file.path);
        restart(loadEmpire());
        // The token alone is kept, since it stays valid across the restarts below while the
        // visitor's world doesn't.
        const std::string token = Visitor(*world, "Anna").token;
        const auto isLetIn = [&] { return world->serve({"GET", "/world/play/1", token}).status == 200; };
        world->worlds.worksInSteps = inSteps;
        world->catchUp(kStart + 10h);
        // Without steps catchUp() returns with the city ready. With them the player has to wait.
        EXPECT_EQ(isLetIn(), !inSteps);
        // The limit turns a city that never gets ready into a failed test instead of an endless
        // one.
        for (int step = 0; step < 10'000 && !isLetIn(); ++step) {
            world->worlds.doNextStep();
            // Kills the server after steps 0, 5, 10 and 15, so that the work is taken up again at
            // several stages.
            if (step < 20 && step % 5 == 0) {
                restart(loadEmpire());
                world->worlds.worksInSteps = true;
            }
            std::this_thread::sleep_for(1ms);  // the city is simulated in another thread
        }
        EXPECT_TRUE(isLetIn());
        cities[inSteps] = world->firstCity().innerSpace;
        // The player gets in before the rest of the world is done, so the ranks of all players can
        // be compared only after the remaining steps.
        finishSteps(world->worlds);
        world->citizens.forEach([&](const Citizen& citizen) { ranks[inSteps].push_back(citizen.rank); });
    }
    EXPECT_TRUE(cities[0] == cities[1]);
    EXPECT_EQ(ranks[0], ranks[1]);
}

/// Collectors who came home during the night need a city that has to be simulated first. The server doesn't wait for
/// it.
TEST_F(LossTest, makesUpForTheEventsOfANightInSteps)
{
    restart(loadEmpire());
    Visitor anna(*world, "Anna");
    const int64_t home = homeOf(anna.citizen());
    // The collector is due one hour into the absence, long before the time that catchUp() reaches.
    world->worlds.write([&] {
        Citizen& citizen = anna.citizen();
        citizen.explorers = {
            {.ShardID = home, .State = ExplorerStates::Return, .AmountRemaining = 1, .EndDate = kStart + 1h}};
    });
    world->worlds.worksInSteps = true;
    world->catchUp(kStart + 10h);
    // The city isn't ready yet although catchUp() has returned, so the event has to wait for it.
    EXPECT_TRUE(world->cities.isBehind(home));
    // The event needs the city from the other thread. The pause gives that thread time, as a step
    // by itself may have nothing to do.
    while (world->clock.isBehind()) {
        world->worlds.doNextStep();
        std::this_thread::sleep_for(1ms);
    }
    EXPECT_TRUE(anna.citizen().explorers.empty());
    const Report report = newestReport(*world, anna.userID);
    EXPECT_EQ(report.reportType, ReportTypes::Tax_Collecter_Returned);
    // The report bears the hour of the return, not the end of the night when it was worked out.
    EXPECT_EQ(report.reportGeneratedDate, kStart + 1h);
}

/// A client that loads a city needs the city's latest update, even if the city has rested since the night.
TEST_F(LossTest, citiesCanBeLoadedAfterANight)
{
    restart(loadEmpire());
    Visitor anna(*world, "Anna");
    const auto cities = listPlaces(*world, [this](int64_t shardID) { return world->places.isInhabited(shardID); });
    // The reply names the next update that the client will fetch, so the latest one has the number
    // before it. The result is the number of cities that lack that file.
    const auto countWithoutUpdate = [&] {
        return std::ranges::count_if(cities, [&](int64_t shardID) {
            const GetInitialShardInfoParams visit{.thisShardID = shardID};
            const int64_t nextUpdate = anna.call(visit).updateID;
            return !world->file(ShardFiles::updatePath(shardID, nextUpdate - 1));
        });
    };
    // All cities can be loaded before the night, so a gap found after it comes from the absence.
    EXPECT_EQ(countWithoutUpdate(), 0);
    world->worlds.worksInSteps = true;
    world->catchUp(kStart + 10h);
    finishSteps(world->worlds);
    anna.enter();
    EXPECT_EQ(countWithoutUpdate(), 0);
}

TEST_F(LossTest, aWorldTooFastForItsMachineKeepsMoving)
{
    const int64_t before = world->updateID();
    constexpr int kMaxCyclesInARow = 12;  // in one call of keepUp()
    // At a speed of 1000 each second asks for 1,000 seconds of the world, or 100 cycles. That is
    // more than one call does, so each of the three has to use its full 12, which makes 36.
    for (const int second : {1, 2, 3}) world->keepUp(kStart + second * 1s, /*speed=*/1000);
    EXPECT_GE(world->updateID() - before, 3 * kMaxCyclesInARow);
}

TEST_F(LossTest, namesCantImitateOthers)
{
    restart(loadEmpire());
    Visitor anna(*world, "Anna");
    const std::string neighbour = world->citizens.read(world->citizens.simulatedIDs().back())->userName;
    Visitor newcomer(*world);
    // Returns the HTTP status: 409 for a name that belongs to somebody else or is reserved, 400
    // for input that isn't accepted at all.
    const auto create = [&](const std::string& name, const std::string& guest = {}, const std::string& address = {}) {
        newcomer.createAccount(name, address, guest, "pass word");  // Anna's own would only repeat her request
        return newcomer.lastStatus;
    };
    // The name of a simulated neighbour, the form of a guest's name, and Anna's in capitals are
    // all taken.
    EXPECT_EQ(create(neighbour), 409);
    EXPECT_EQ(create("guest 7"), 409);
    EXPECT_EQ(create("ANNA"), 409);
    // Besides a name that is too short, markup and broken UTF-8, these hold characters that can't
    // be seen: a zero-width space, no-break spaces, and a sign that reverses the direction, so
    // that "annA" is shown as "Anna". The last one builds its umlaut from two characters.
    for (const char* name : {"An", "Anna\u200B", "An\u00A0na", "\u00A0\u00A0\u00A0", "\u202EannA", "<b>Anna</b>",
                             " Anna", "Anna\xFF", "A\u0308nna"})
        EXPECT_EQ(create(name), 400) << name;
    // Letters beyond ASCII, a space, a digit and a hyphen are allowed, so the refusals above
    // aren't due to these.
    EXPECT_EQ(create("Änna Łucja-2", {}, "anna@example.org"), 200);
    // The first address differs from the one just registered by its capital letter alone.
    for (const std::string& address : {std::string("Anna@example.org"), std::string(300, 'a')})
        EXPECT_EQ(create("Carla", {}, address), 400) << address;

    // A guest who chooses a name is found by it and gets letters.
    const std::string guestAccount = newcomer.createGuest();
    newcomer.logInAsGuest(guestAccount);
    // The guest's ID is noted before the change of name. The letter to "Bruno" must arrive under
    // this same ID, as the account goes on and no second player is made.
    const int64_t guestID = newcomer.enter().userID;
    EXPECT_EQ(create("Bruno", guestAccount), 200);
    ASSERT_TRUE(anna.call(SendMailParams{.recipients = {{"Bruno"}}, .title = "Ave", .body = "Ave"}).Success);
    EXPECT_EQ(world->letters.listAfter(guestID, 0).size(), 1u);
    EXPECT_EQ(world->citizens.read(guestID)->userName, "Bruno");
}

TEST_F(LossTest, guessingPasswordsDoesntLockOutTheOwner)
{
    Visitor anna(*world, "Anna");
    Visitor thief(*world);
    std::map<int, int> answers;
    for (int i = 0; i < 50; ++i) {
        thief.logInByName("Anna", "wrong");
        ++answers[thief.lastStatus];
    }
    // The first five wrong passwords are answered as wrong, the other 45 are turned away as too
    // many. Anna's open session must keep working meanwhile.
    EXPECT_EQ(answers, (std::map<int, int>{{401, 5}, {429, 45}}));
    EXPECT_TRUE(anna.call(GetUserCurrenciesParams()).Success);
}

TEST_F(LossTest, aSessionExpiresAndItsNumberIsntStored)
{
    Visitor anna(*world, "Anna");
    EXPECT_TRUE(anna.call(GetUserCurrenciesParams()).Success);
    Database::Rows rows = world->database().rows("SELECT citizen FROM citizens WHERE name = 'Anna'");
    ASSERT_TRUE(rows.next());
    // Whoever reads the stored record must not find the number that opens her session.
    EXPECT_THAT(rows.text(0), testing::Not(HasSubstr(std::to_string(anna.sessionID))));
    // A session ends two days after its last call.
    for (const auto& [hours, isOpen] : {std::pair(40, true), {40, true}, {50, false}, {0, false}}) {
        skipTime(*world, hours * 1h);
        EXPECT_EQ(anna.call(GetUserCurrenciesParams()).Success, isOpen) << hours;
    }
}

}
