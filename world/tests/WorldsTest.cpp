/*
 * Joins several worlds to one set of accounts and checks what crosses between them and what stays
 * apart. An account and its token are common, while players, sessions, cities and clocks belong to
 * one world. BothWorlds() gives the shared part, the main world and its island; visitors then
 * enter them, and tests also change citizens or clocks directly to reach a state quickly. A move
 * carries a player from the island to the main world, and letters, reports and new names have to
 * follow.
 */
#include "base/Find.h"
#include "model/layer/GridSpread.h"
#include "model/records/MessageCalls.h"
#include "model/records/Worlds.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "world/players/Guide.h"
#include "world/politics/Rankings.h"
#include "world/tests/Empire.h"

#include <map>

namespace {

/// The main world and the newcomers' island, with a common account and separate players.
TEST(Worlds, haveACommonAccountAndSeparatePlayers)
{
    auto [worlds, italy, island] = BothWorlds();
    ASSERT_TRUE(island.hasMap());
    EXPECT_TRUE(ShardIdentifier::isFeedInShard(island.firstShardID()));

    Visitor inItaly(italy);
    Visitor onIsland(island);
    const auto mainPlayer = inItaly.signUp("Anna");
    EXPECT_EQ(mainPlayer.userShardEntries->front().ShardID, italy.firstShardID());
    // The token stands for the account, so Anna can enter the island without signing up again.
    onIsland.token = inItaly.token;
    const auto list = onIsland.ask<ZelcorWorldsResponse>("GET", "/world/");
    ASSERT_EQ(std::pair(list.normal->size(), list.feed->size()), std::pair(size_t{1}, size_t{1}));
    EXPECT_EQ(list.normal->front().feedInWorld, list.feed->front().worldID);
    EXPECT_EQ(list.feed->front().path, island.plan.callPath);
    const auto islandPlayer = onIsland.enter();
    ASSERT_TRUE(islandPlayer.Success) << islandPlayer.ErrorCode;
    EXPECT_EQ(islandPlayer.userShardEntries->front().ShardID, island.firstShardID());
    EXPECT_EQ(islandPlayer.gameSettings->MapName, "feedin1");
    EXPECT_NE(islandPlayer.userID, mainPlayer.userID);
    // The island's player ID is unknown in Italy, so one number can't mean two players.
    EXPECT_FALSE(italy.citizens.find(islandPlayer.userID));
    EXPECT_FALSE(italy.cities.find(island.firstShardID()));
    EXPECT_EQ(italy.citizens.findByName("Anna")->userID, mainPlayer.userID);

    // Each world has its own time and answers its own calls.
    italy.tick();
    // Two updates here against one in Italy give a difference of 1, which shows that neither clock
    // moves the other.
    island.tick();
    island.tick();
    EXPECT_EQ(island.updateID() - italy.updateID(), 1);
    EXPECT_TRUE(inItaly.call(GetUserCurrenciesParams()).Success);
    EXPECT_TRUE(onIsland.call(GetUserCurrenciesParams()).Success);
    // A valid user and session of the main world mean nothing on the island.
    onIsland.userID = mainPlayer.userID;
    onIsland.sessionID = mainPlayer.sessionID;
    EXPECT_FALSE(onIsland.call(GetUserCurrenciesParams()).Success);
}

/// Clients compare the dates with their own clock.
TEST(Worlds, areListedWithTheirAgeHoweverFastTheyAre)
{
    World world{kStart};
    Visitor anna(world, "Anna");
    // World time runs a thousand times as fast as the machine's here, so it gets ahead of it.
    for (const int second : {1, 2, 3}) world.keepUp(kStart + second * 1s, /*speed=*/1000);
    ASSERT_GT(world.now(), world.machineNow());
    const auto list = anna.ask<ZelcorWorldsResponse>("GET", "/world/");
    const int64_t clientsTime = world.machineNow().toUnixSeconds();
    // The listed start is moved so that a client's own clock gives the right age. If the world is
    // 3000 seconds old by its own time and the client's clock shows T, the list has T - 3000.
    EXPECT_EQ(clientsTime - list.normal->front().worldStartDate, (world.now() - world.settings().worldStartDate) / 1s);
    EXPECT_LE(*list.normal->front().lastSeen, clientsTime);
}

TEST(Worlds, areNumberedFromTheSecondOn)
{
    // Samples for the tens, the ones added to them and the subtracted one in IV. Other numbers
    // pass unchecked.
    const std::map<int, std::string> names{
        {2, "Latium II"}, {10, "Latium X"}, {11, "Latium XI"}, {20, "Latium XX"}, {24, "Latium XXIV"}};
    WorldPlan plan;
    // The plan starts as the first world's, and next() comes before the comparison, so the name
    // belongs to the number.
    for (int number = 2; number <= 24; ++number) {
        plan = plan.next();
        if (const std::string* name = findIn(names, number)) { EXPECT_EQ(plan.name, *name); }
    }
}

/// Anna has finished the guide in the first world, Bruno has left it half-way.
TEST(Worlds, theGuideIsFinishedOnlyOnce)
{
    const WorldPlan secondPlan = WorldPlan().next();
    auto [worlds, first, firstIsland] = BothWorlds();
    // Both further worlds share the accounts in worlds, so a guide finished on one island is known
    // to the others.
    World second(worlds, secondPlan, loadEmpire(secondPlan), kStart);
    const WorldPlan islandPlan = WorldPlan::islandOf(secondPlan);
    World secondIsland(worlds, islandPlan, loadEmpire(islandPlan), kStart);
    Visitor anna(firstIsland, "Anna");
    Visitor bruno(firstIsland, "Bruno");
    endGuide(firstIsland, anna.citizen());

    const std::string enterSecond = "/world/play/" + std::to_string(secondPlan.worldID);
    // Anna goes straight to the second world, while Bruno is led to its island first.
    EXPECT_FALSE(anna.ask<ZelcorEnterWorldResponse>("GET", enterSecond).feedIn);
    EXPECT_TRUE(bruno.ask<ZelcorEnterWorldResponse>("GET", enterSecond).feedIn);

    Visitor brunoOnSecondIsland(secondIsland);
    brunoOnSecondIsland.logIn("Bruno", "secret");
    endGuide(secondIsland, brunoOnSecondIsland.citizen());
    EXPECT_TRUE(brunoOnSecondIsland.ask<ZelcorEnterWorldResponse>("GET", enterSecond).feedIn)
        << "Bruno's city is on the island";
    // Puts the gift back as if it were still to be told. The login that follows delivers it and
    // clears it in the account.
    changeGoods(worlds.accounts, "Bruno", [](AccountGoods& goods) { goods.welcome = WelcomeGift::NewAccount; });
    brunoOnSecondIsland.logIn("Bruno", "secret");
    EXPECT_EQ(worlds.accounts.findByName("Bruno")->goods.welcome, WelcomeGift::None)
        << "the player is told of the gift only once";
}

/// After a night without a server both worlds have much to simulate.
TEST(Worlds, simulateFirstTheCityThatAPlayerWaitsFor)
{
    Worlds worlds(std::make_unique<Database>());
    World italy(worlds, {}, loadEmpire(), kStart);
    const WorldPlan secondPlan = WorldPlan().next();
    World secondWorld(worlds, secondPlan, loadEmpire(secondPlan), kStart);
    ASSERT_TRUE(italy.admit("Anna", "secret"));
    const int64_t annasAccount = worlds.accounts.findByName("Anna")->id;
    // Makes catchUp() leave the work to doNextStep(), so the test can look at the state between
    // two steps.
    worlds.worksInSteps = true;
    worlds.catchUp(kStart + 10h);
    EXPECT_FALSE(italy.isReadyFor(annasAccount));
    // Reads the stored update of the second world's first city, which changes when that city has
    // been simulated and saved.
    const auto lastUpdateInSecond = [&] {
        return worlds.database->number("SELECT updateID FROM cities WHERE shardID = ?", secondWorld.firstShardID());
    };
    const int64_t updateBefore = lastUpdateInSecond();
    // The limit ends the loop if Anna's city doesn't get ready. With a pause of 1 ms a step, that
    // takes at least ten seconds.
    for (int step = 0; step < 10'000 && !italy.isReadyFor(annasAccount); ++step) {
        worlds.doNextStep();
        std::this_thread::sleep_for(1ms);  // the city is simulated in another thread
    }
    EXPECT_TRUE(italy.isReadyFor(annasAccount));
    // Anna's city was ready before the second world's city had been saved anew.
    EXPECT_EQ(lastUpdateInSecond(), updateBefore);
    finishSteps(worlds);
    EXPECT_EQ(lastUpdateInSecond(), secondWorld.updateID()) << "it is simulated afterwards";
}

/// A player can leave the island for the main world, once and with all belongings, but without an unfinished lesson.
TEST(Worlds, aNewcomerMovesWithAllBelongings)
{
    using enum ErrorCodes;
    auto [worlds, italy, island] = BothWorlds();
    Visitor anna(island, "Anna");
    const MoveShardsParams move{.newShardID = -1};  // to any free plot of the main world
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_RELOCATION_POINTS));

    const int64_t newcomerID = anna.userID;
    Citizen& newcomer = *island.citizens.find(newcomerID);
    newcomer.tutorialState = TutorialStates::Build_Well;
    // Five points more than the price, so that 5 must be left on arrival.
    newcomer.relocationPoints = getRelocationPointCostForInitialMigration() + 5;
    newcomer.coinBase = 77;
    const size_t numLegions = newcomer.legions.size();
    ASSERT_GT(numLegions, 0u);
    MailItem letter{.title = "Ave"};
    island.letters.add(newcomerID, letter);
    addBeatenBarbarians(island, newcomer, 12);
    // An epoch after the last one ends the main world. The old value is kept and put back below,
    // and the update after each change lets the world take notice of it.
    const int epoch = std::exchange(italy.clock.calendar.epoch, italy.settings().numEpochs + 1);
    italy.tick();
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE_GENERIC_WORLD_ENDED)) << "an ended world accepts no players";
    italy.clock.calendar.epoch = epoch;
    italy.tick();
    const auto moved = anna.call(move);
    ASSERT_TRUE(moved.Success && moved.crossworld) << moved.ErrorCode;
    EXPECT_FALSE(island.firstCity().isHomeOf(newcomerID)) << "the plot is free";

    Visitor settled(italy);
    settled.token = anna.token;  // the client stays logged in
    const auto entered = settled.enter();
    ASSERT_TRUE(entered.Success) << entered.ErrorCode;
    EXPECT_EQ(entered.tutorialState, TutorialStates::Completed);
    ASSERT_EQ(entered.userShardEntries->size(), 1u);
    const int64_t home = entered.userShardEntries->front().ShardID;
    EXPECT_EQ(std::tuple(entered.userName, entered.coinBase, entered.relocationPoints), std::tuple("Anna", 77, 5));
    EXPECT_EQ(settled.call(GetMailParams()).mail->front().title, "Ave");
    EXPECT_EQ(italy.database().number("SELECT number FROM fallen WHERE userID = ? AND worldID = ?", settled.userID,
                                      italy.plan.worldID),
              12)
        << "beaten barbarians count in the main world's ranking";
    ASSERT_EQ(entered.legions->size(), numLegions);
    // The legion's record must name the new player and the new home, since the IDs of the island
    // mean nothing here.
    EXPECT_EQ(std::pair(entered.legions->front().UserID, entered.legions->front().homeShard),
              std::pair(settled.userID, home));

    // The barracks are placed from the vault, and the legion enters with them.
    const Citizen& citizen = settled.citizen();
    const auto* barracks = findIn(citizen.transientItems, toInt(buildingTypes::Barracks), &TransientUserData::ItemType);
    ASSERT_TRUE(barracks);
    const IPoint forum = italy.city(home)->shard.findForumXYForUserID(settled.userID);
    const int64_t itemID = barracks->ItemID;  // the record is removed when the building is placed
    // Tries the main directions at distances of 3 to 11 from the forum, nearest first, until a
    // plot is accepted. The inner check skips the remaining directions after a success.
    bool isPlaced = false;
    for (int distance = 3; distance < 12 && !isPlaced; ++distance)
        for (const Dircs direction : kMainDirections)
            if (!isPlaced)
                isPlaced =
                    settled.place(home, buildingTypes::Barracks, forum + stepOf(direction) * distance, itemID).Success;
    ASSERT_TRUE(isPlaced);
    EXPECT_EQ(citizen.legions.front().currentShard, home);

    // The island still recognises Anna's session, but answers a second move with an error of its
    // own.
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE__MOVE_SHARDS__ALREADY_LEFT_WORLD));
}

/// Anna moves to Italy, Bruno stays on the island, and a guest chooses a name later.
TEST(Worlds, friendsCanWriteBetweenWorlds)
{
    auto [worlds, italy, island] = BothWorlds();
    Visitor anna(island, "Anna");
    Visitor bruno(island, "Bruno");
    Visitor guest(island);
    Visitor settled(italy);
    const std::string guestID = guest.createGuest();
    guest.logInAsGuest(guestID);
    guest.enter();

    const auto write = [](Visitor& writer, const std::string& reader) {
        const SendMailParams letter{.recipients = {{reader}}, .title = "Ave", .body = "How is it there?"};
        return writer.call(letter).Success;
    };
    // Without letters an empty item is returned, whose sender matches no name, so a comparison
    // fails without reading past the list.
    const auto newestLetter = [](Visitor& reader) {
        const auto reply = reader.call(GetMailParams());
        return reply.mail->empty() ? MailItem() : reply.mail->back();
    };
    // Not const, since the same request is sent again later in Italy with removeEntry set.
    CreateUserConnectionEntryParams favourite{.otherUserName = "Bruno",
                                              .connectionType = UserConnections::Mail_Favourite};
    EXPECT_TRUE(anna.call(favourite).Success);

    Citizen& newcomer = anna.citizen();
    newcomer.tutorialState = TutorialStates::Completed;
    newcomer.relocationPoints = getRelocationPointCostForInitialMigration();
    const MoveShardsParams move{.newShardID = -1};  // to any free plot of the main world
    ASSERT_TRUE(anna.call(move).Success);
    ASSERT_TRUE(settled.logIn("Anna", "secret").Success);

    EXPECT_TRUE(write(bruno, "Anna"));
    EXPECT_EQ(newestLetter(settled).senderUserName, "Bruno");
    EXPECT_TRUE(write(settled, "Bruno"));
    EXPECT_EQ(newestLetter(bruno).senderUserName, "Anna");
    const std::string neighbour = island.citizens.read(island.citizens.simulatedIDs().front())->userName;
    ASSERT_TRUE(write(settled, neighbour));
    // Gives the neighbour an hour of the island's updates to answer and stops at the first reply.
    // Italy isn't updated, so the letter must cross without its help.
    for (int i = 0; i < GameSettings::kCyclesPerHour && newestLetter(settled).senderUserName != neighbour; ++i)
        island.tick();
    EXPECT_EQ(newestLetter(settled).senderUserName, neighbour) << "simulated neighbours on the island answer, too";

    EXPECT_TRUE(write(guest, "Bruno"));
    CreateUserConnectionEntryParams guestAsFavourite{.otherUserName = newestLetter(bruno).senderUserName,
                                                     .connectionType = UserConnections::Mail_Favourite};
    EXPECT_TRUE(bruno.call(guestAsFavourite).Success);
    // A copy, since the citizen's own name changes below.
    const std::string formerName = guest.citizen().userName;
    // The chat line and the report are written with the name of that moment, so that the renaming
    // has old records to correct.
    ChatEntry line{
        .shardID = island.firstShardID(), .userID = guest.userID, .userName = formerName, .message = "Salvete"};
    island.letters.addChatLine(line);
    Report trade;
    trade.reportType = ReportTypes::ExportSent;
    trade.otherUserID = guest.userID;
    trade.otherUsername = formerName;
    island.reports.write(bruno.citizen(), trade, island.now());

    // Renaming goes by account, since the same person has another player ID in each world.
    const int64_t guestAccount = worlds.accounts.logInGuest(guestID)->id;
    for (World* world : worlds.all()) world->renamePlayer(guestAccount, "Clodia");
    EXPECT_EQ(bruno.citizen().contacts.back().userName, "Clodia");
    EXPECT_EQ(newestLetter(bruno).senderUserName, "Clodia") << "the reader can answer";
    EXPECT_TRUE(write(bruno, formerName)) << "Bruno's screen still shows the former name";
    EXPECT_TRUE(write(bruno, "Clodia"));
    const GetShardChatParams chat{.thisShardID = island.firstShardID(), .numToGet = 10};
    EXPECT_EQ(bruno.call(chat).chat->back().userName, "Clodia") << "clients hide blocked players by their names";
    const GetReportParams report{.reportID = newestReport(island, bruno.userID).reportID};
    EXPECT_EQ(bruno.call(report).report->otherUsername, "Clodia") << "a tap on the name leads to the player";
    const ForwardReportParams forwarding{.reportID = report.reportID, .targetUserID = -1, .targetUserName = "Anna"};
    ASSERT_TRUE(bruno.call(forwarding).Success);
    EXPECT_EQ(countReports(italy, settled.userID, ReportTypes::ExportSent), 1) << "Anna reads it in Italy";

    favourite.removeEntry = true;
    EXPECT_TRUE(settled.call(favourite).Success) << "contacts move with the player";
    // The contact is now listed as Clodia, yet the former name must still find it.
    guestAsFavourite.otherUserName = formerName;
    guestAsFavourite.removeEntry = true;
    EXPECT_TRUE(bruno.call(guestAsFavourite).Success) << "Bruno's list still has the former name";
}

/// Earlier versions gave the first player a name and an unknown password.
TEST(Worlds, theFirstPlayerOfEarlierVersionsBecomesAGuest)
{
    World world(std::make_unique<Database>(), loadEmpire(), kStart);
    ASSERT_TRUE(world.admit("Player", "fd01c2a6"));
    const int64_t accountID = world.accounts.logIn("Player", "fd01c2a6")->id;
    // From here the key opens the account, which keeps its ID.
    world.accounts.turnIntoGuest("Player", "key");
    EXPECT_EQ(world.accounts.logInGuest("key")->id, accountID);
    // The key marks this as the guest's own account getting a name. The login by mail address then
    // leads to the old ID.
    EXPECT_EQ(world.accounts.create("Livia", "secret", "livia@example.org", "key"), Accounts::Refusal::None);
    EXPECT_EQ(world.accounts.logIn("livia@example.org", "secret")->id, accountID);
}

}
