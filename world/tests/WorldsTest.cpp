#include "model/records/BuildingCalls.h"
#include "model/records/MessageCalls.h"
#include "model/records/Worlds.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Relocation.h"
#include "world/politics/Rankings.h"
#include "world/tests/Empire.h"

namespace {

/// The main world and the newcomers' island, with a common account and separate players.
TEST(Worlds, haveACommonAccountAndSeparatePlayers)
{
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), start);
    World island(worlds, WorldPlan::island(), loadEmpire(WorldPlan::island()), start);
    ASSERT_GT(island.map.mapData.size(), 0u);
    EXPECT_TRUE(ShardIdentifier::isFeedInShard(island.cityID()));

    ASSERT_TRUE(italy.admit("Anna", "secret"));
    Visitor inItaly(italy), onIsland(island);
    const auto home = inItaly.logIn("Anna", "secret");
    EXPECT_EQ(home.userShardEntries->front().ShardID, italy.cityID());
    onIsland.token = inItaly.token;
    const auto list = onIsland.ask<ZelcorWorldsResponse>("GET", "/world/");
    ASSERT_EQ(std::pair(list.normal->size(), list.feed->size()), std::pair(size_t{1}, size_t{1}));
    EXPECT_EQ(list.normal->front().feedInWorld, list.feed->front().worldID);
    EXPECT_EQ(list.feed->front().path, island.plan.callPath);
    const auto second = onIsland.enter();
    ASSERT_TRUE(second.Success) << second.ErrorCode;
    EXPECT_EQ(second.userShardEntries->front().ShardID, island.cityID());
    EXPECT_EQ(second.gameSettings->MapName, "feedin1");
    EXPECT_NE(second.userID, home.userID);
    EXPECT_EQ(italy.citizens.find(second.userID), nullptr);
    EXPECT_EQ(italy.cities.find(island.cityID()), nullptr);
    EXPECT_EQ(italy.citizens.findByName("Anna")->userID, home.userID);

    // Each world has its own time and answers its own calls.
    italy.tick();
    island.tick();
    island.tick();
    EXPECT_EQ(island.updateID() - italy.updateID(), 1);
    EXPECT_TRUE(inItaly.call(GetUserCurrenciesParams()).Success);
    EXPECT_TRUE(onIsland.call(GetUserCurrenciesParams()).Success);
    onIsland.userID = home.userID;
    onIsland.sessionID = home.sessionID;
    EXPECT_FALSE(onIsland.call(GetUserCurrenciesParams()).Success);
}

/// After a night without a server both worlds have much to simulate.
TEST(Worlds, waitWhileAPlayerWaitsForAnother)
{
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), start);
    const WorldPlan next = WorldPlan().next();
    World other(worlds, next, loadEmpire(next), start);
    ASSERT_TRUE(italy.admit("Anna", "secret"));
    const int64_t anna = worlds.accounts.findByName("Anna")->id;
    worlds.worksInSteps = true;
    worlds.catchUp(start + 10h);
    EXPECT_FALSE(italy.isReadyFor(anna));
    const auto livedThrough = [&] {
        Database::Rows rows = worlds.database->rows("SELECT updateID FROM cities WHERE shardID = ?", other.cityID());
        return rows.next() ? rows.number(0) : -1;
    };
    const int64_t before = livedThrough();
    for (int step = 0; step < 10'000 && !italy.isReadyFor(anna); ++step) {
        worlds.doNextStep();
        std::this_thread::sleep_for(1ms);  // the city is simulated in another thread
    }
    EXPECT_TRUE(italy.isReadyFor(anna));
    EXPECT_EQ(livedThrough(), before);
    while (worlds.doNextStep() >= 0) continue;
    EXPECT_EQ(livedThrough(), other.updateID()) << "it is simulated afterwards";
}

/// A player who has completed the guide can leave the island for the main world, once and with all belongings.
TEST(Worlds, aNewcomerMovesWithAllBelongings)
{
    using enum ErrorCodes;
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), start);
    World island(worlds, WorldPlan::island(), loadEmpire(WorldPlan::island()), start);
    ASSERT_TRUE(island.admit("Anna", "secret"));
    Visitor anna(island);
    anna.logIn("Anna", "secret");
    MoveShardsParams move;
    move.newShardID = -1;
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_RELOCATION_POINTS));

    const int64_t before = anna.userID;
    Citizen& newcomer = *island.citizens.find(before);
    newcomer.tutorialState = TutorialStates::Completed;
    newcomer.relocationPoints = getRelocationPointCostForInitialMigration() + 5;
    newcomer.coinBase = 77;
    const size_t numLegions = newcomer.legions.size();
    ASSERT_GT(numLegions, 0u);
    MailItem letter;
    letter.title = "Ave";
    island.letters.add(before, letter);
    addBeatenBarbarians(island, newcomer, 12);
    const int epoch = std::exchange(italy.clock.calendar.epoch, italy.settings().numEpochs + 1);
    italy.tick();
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE_GENERIC_WORLD_ENDED)) << "an ended world accepts no players";
    italy.clock.calendar.epoch = epoch;
    italy.tick();
    const auto moved = anna.call(move);
    ASSERT_TRUE(moved.Success && moved.crossworld) << moved.ErrorCode;
    EXPECT_FALSE(island.city(island.cityID())->shard.getUserShardResources(before)) << "the plot is free";

    Visitor settled(italy);
    settled.token = anna.token;
    const auto entered = settled.enter();
    ASSERT_TRUE(entered.Success) << entered.ErrorCode;
    ASSERT_EQ(entered.userShardEntries->size(), 1u);
    const int64_t home = entered.userShardEntries->front().ShardID;
    EXPECT_EQ(std::tuple(entered.userName, entered.coinBase, entered.relocationPoints), std::tuple("Anna", 77, 5));
    EXPECT_EQ(settled.call(GetMailParams()).mail->front().title, "Ave");
    auto fallen = italy.database().rows("SELECT userID, worldID FROM fallen WHERE number = 12");
    ASSERT_TRUE(fallen.next());
    EXPECT_EQ(std::pair(fallen.number(0), fallen.number(1)), std::pair(settled.userID, int64_t{italy.plan.worldID}))
        << "beaten barbarians count in the main world's ranking";
    ASSERT_EQ(entered.legions->size(), numLegions);
    EXPECT_EQ(std::pair(entered.legions->front().UserID, entered.legions->front().homeShard),
              std::pair(settled.userID, home));

    // The barracks are placed from the vault, and the legion enters with them.
    const Citizen& citizen = *italy.citizens.read(settled.userID);
    const auto barracks =
        std::ranges::find(citizen.transientItems, toInt(buildingTypes::Barracks), &TransientUserData::ItemType);
    ASSERT_NE(barracks, citizen.transientItems.end());
    PlaceBuildingParams place;
    place.thisShardID = home;
    place.buildAction = buildingTypes::Barracks;
    place.transientID = barracks->ItemID;
    const IPoint forum = italy.city(home)->shard.findForumXYForUserID(settled.userID);
    bool isPlaced = false;
    for (int distance = 3; distance < 12 && !isPlaced; ++distance)
        for (const IPoint way :
             {IPoint(distance, 0), IPoint(-distance, 0), IPoint(0, distance), IPoint(0, -distance)}) {
            place.atX = forum.x + way.x;
            place.atY = forum.y + way.y;
            if (!isPlaced) isPlaced = settled.call(place).Success;
        }
    ASSERT_TRUE(isPlaced);
    EXPECT_EQ(citizen.legions.front().currentShard, home);

    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE__MOVE_SHARDS__ALREADY_LEFT_WORLD));
}

/// Anna moves to Italy, Bruno stays on the island, and a guest chooses a name later.
TEST(Worlds, friendsCanWriteBetweenWorlds)
{
    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), start);
    World island(worlds, WorldPlan::island(), loadEmpire(WorldPlan::island()), start);
    ASSERT_TRUE(island.admit("Anna", "secret") && island.admit("Bruno", "secret"));
    Visitor anna(island), bruno(island), guest(island), settled(italy);
    anna.logIn("Anna", "secret");
    bruno.logIn("Bruno", "secret");
    const std::string guestID = worlds.accounts.createGuest();
    const int64_t guestAccount = worlds.accounts.logInGuest(guestID)->id;
    guest.token = worlds.accounts.issueToken(guestAccount, 0, worlds.machineNow());
    guest.enter();

    const auto write = [](Visitor& writer, const std::string& reader) {
        SendMailParams letter;
        letter.recipients = {reader};
        letter.title = "Ave";
        letter.body = "How is it there?";
        return writer.call(letter).Success;
    };
    const auto newest = [](Visitor& reader) {
        const auto reply = reader.call(GetMailParams());
        return reply.mail->empty() ? MailItem() : reply.mail->back();
    };
    CreateUserConnectionEntryParams favourite;
    favourite.otherUserName = "Bruno";
    favourite.connectionType = UserConnections::Mail_Favourite;
    EXPECT_TRUE(anna.call(favourite).Success);

    Citizen& newcomer = *island.citizens.find(anna.userID);
    newcomer.tutorialState = TutorialStates::Completed;
    newcomer.relocationPoints = getRelocationPointCostForInitialMigration();
    MoveShardsParams move;
    move.newShardID = -1;
    ASSERT_TRUE(anna.call(move).Success);
    settled.token = anna.token;
    ASSERT_TRUE(settled.enter().Success);

    EXPECT_TRUE(write(bruno, "Anna"));
    EXPECT_EQ(newest(settled).senderUserName, "Bruno");
    EXPECT_TRUE(write(settled, "Bruno"));
    EXPECT_EQ(newest(bruno).senderUserName, "Anna");

    EXPECT_TRUE(write(guest, "Bruno"));
    CreateUserConnectionEntryParams known;
    known.otherUserName = newest(bruno).senderUserName;
    known.connectionType = UserConnections::Mail_Favourite;
    EXPECT_TRUE(bruno.call(known).Success);
    for (World* world : worlds.all()) world->renamePlayer(guestAccount, "Clodia");
    EXPECT_EQ(island.citizens.find(bruno.userID)->contacts.back().userName, "Clodia");
    EXPECT_EQ(newest(bruno).senderUserName, "Clodia") << "the reader can answer";
    EXPECT_TRUE(write(bruno, "Clodia"));

    favourite.removeEntry = true;
    EXPECT_TRUE(settled.call(favourite).Success) << "contacts move with the player";
}

/// Earlier versions gave the first player a name and an unknown password.
TEST(Worlds, theFirstPlayerOfEarlierVersionsBecomesAGuest)
{
    World world(std::make_unique<Database>(), loadEmpire(), DateTime::fromText("2030-01-01T00:00:00Z").value());
    ASSERT_TRUE(world.admit("Player", "fd01c2a6"));
    const int64_t accountID = world.accounts.logIn("Player", "fd01c2a6")->id;
    world.accounts.makeGuest("Player", "key");
    EXPECT_EQ(world.accounts.logInGuest("key")->id, accountID);
    EXPECT_EQ(world.accounts.create("Livia", "secret", "livia@example.org", "key"), Accounts::Refusal::None);
    EXPECT_EQ(world.accounts.logIn("livia@example.org", "secret")->id, accountID);
}

}
