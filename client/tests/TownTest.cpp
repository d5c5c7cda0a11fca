/*
 * Plays orders in a town through one or two clients against a world in the same process, then
 * compares what the world holds with what the clients believe. The fixture picks a town for the
 * players' city and gives both players research, coins and goods. An order typically starts with
 * `act` on the client and an `update` of that player. After that the tests read the world through
 * `town()` and `storeOf()`, and the client through `playingShard()` and `deeds`. Tests that set up
 * state on the server by hand must let time pass before the client can know of it.
 */
#include "client/Act.h"
#include "client/battle/FortRepairs.h"
#include "client/city/build/BuildMenu.h"
#include "client/city/pages/BuildingPage.h"
#include "client/city/pages/UpgradePage.h"
#include "client/comms/CityChat.h"
#include "client/store/CardCollection.h"
#include "client/tests/Battlefield.h"
#include "client/tests/SharedEmpire.h"
#include "loc/texts/BuildingCategories.h"
#include "loc/texts/General.h"
#include "model/actions/BuildingDonations.h"
#include "model/actions/Collectors.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/Placement.h"
#include "model/actions/QuestAction.h"
#include "model/actions/TownBuildings.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/city/Towns.h"
#include "model/empire/Cargoes.h"
#include "model/rules/Cards.h"
#include "model/rules/Construction.h"
#include "model/rules/Explorers.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "world/cities/Stores.h"
#include "world/cities/Towns.h"
#include "world/maker/CityMaker.h"
#include "world/tests/Empire.h"
#include "world/war/StoneCircles.h"

#include <gmock/gmock.h>

using enum ErrorCodes;

namespace {

/// Two players whose city owns a town without barbarians.
struct TownTest : SharedEmpire {
    // Serves both as the key into the world's places and as the ID of the town's shard.
    int64_t townID = 0;
    // Follows from `townID`: the one production building that belongs to this kind of town.
    buildingTypes producer{};

    void SetUp() override
    {
        // Counts only resource shards at homeland level as towns; other resource shards are passed
        // over.
        const auto isTown = [this](int64_t place) {
            return ShardIdentifier::isResourceShard(place) && world.map.levelOf(place) == kHomeland;
        };
        // `back()` needs a non-empty list, so the world must contain at least one such place.
        townID = listPlaces(world, isTown).back();
        producer = getProductionBuildingForResourceShard(townID);
        // Ownership decides whose orders the town accepts: the last test changes this field and
        // then gets DOESNT_CONTROL_SHARD.
        world.places.at(townID).ownerShardID = world.firstShardID();
        // This local reference hides the method `town()` for the rest of `SetUp`.
        Shard& town = world.visit(townID)->shard;
        for (const Building& hut : getBarbHuts(town)) removeBuilding(town, hut, Remains::Grass);
        for (EmpirePlayer* player : {&anna, &bruno}) {
            // The server and the client each keep a record of the player. Both get the same
            // research and coins, so that a client's own check and the server's verdict start from
            // equal facts.
            for (Player* record : bothRecords(player->citizen(), player->client)) {
                grantResearch(*record, getProductionResearchFromBuildingType(producer), 1);
                record->coinBase = 5000;
            }
            // Later tests count from these 500: the stone that the client knows at first, and the
            // wood left after a repair.
            storeOf(*player).setCommodity(Commodities::Wood, 500);
            storeOf(*player).setCommodity(Commodities::Stone, 500);
        }
        readNews();
    }
    // The server's own town, not a client's copy, so a change made through this reference skips
    // orders and checks.
    Shard& town() { return world.city(townID)->shard; }
    // Returned by value, yet it works as a handle: `setCommodity` on the result changes the goods
    // in the city, as the next call of `storeOf` shows. The player must already have resources in
    // the first city.
    ShardResources storeOf(const EmpirePlayer& player)
    {
        return *world.firstCity().getUserShardResources(player.client.user.userID);
    }
    void enter(EmpirePlayer& player)
    {
        // Asks for the town, then lets 20 seconds pass for it to arrive. A failed assertion here
        // leaves only this helper, and the calling test goes on.
        player.client.scenes.changeShard(townID);
        tick(20s);
        ASSERT_TRUE(player.client.shards.playingShard());
        ASSERT_EQ(player.client.shards.playingShard()->ShardID, townID);
    }
    /// The order to build a production building on the first free field.
    PlaceBuildingParams orderOnFreeField(const EmpirePlayer& player)
    {
        // Judges the tiles by the client's copy of the town, so the player must have entered it
        // first. The first tile in the order of `allTiles()` that passes wins.
        for (const IPoint tile : allTiles()) {
            PlaceBuildingParams request = placement(producer, tile);
            request.thisShardID = townID;
            if (testPlacement(*player.client.shards.playingShard(), player.client.user, producer, tile) ==
                PlacementErrors::NoError)
                return request;
        }
        // ASSERT macros need a function that returns void, so this one records the failure and
        // hands back an empty order.
        ADD_FAILURE() << "no field is free";
        return {};
    }
    /// Gives Anna a collector, and returns the order to send the collector to the town.
    SendExplorersParams prepareCollector()
    {
        // Exactly one collector, so that sending it leaves none for a second journey.
        giveCollectors(1);
        anna.client.shards.changeActiveShard(world.firstShardID());  // so that the client sees the changed buildings
        tick(20s);
        return {.thisShardID = world.firstShardID(), .targetSettlement = townID, .numToSend = 1};
    }
};

TEST_F(TownTest, growsByTheGoodsOfItsCityAndYieldsMoreToCollectors)
{
    enter(anna);
    enter(bruno);
    Client& client = anna.client;
    // Coins and wood are noted before the order, since the test only asks that both shrink,
    // whatever the price is.
    const double coins = client.user.coinBase;
    const double wood = storeOf(anna).getCommodity(Commodities::Wood);
    // An empty store stands in as payer, so the menu must refuse the building even though the real
    // city holds 500 wood and 500 stone.
    const BuildMenu menu(client.user, *client.shards.playingShard(), /*payer=*/Store());
    EXPECT_EQ(menu.entries(BuildMenuCategories::mainMenu).front().cannotPlaceReasonString,
              Loc::BuildingCategories::key_StoreTooSmall());
    const PlaceBuildingParams request = orderOnFreeField(anna);
    ASSERT_TRUE(client.act<BuildInTown>(request));
    anna.update();
    EXPECT_THAT(anna.errors, testing::IsEmpty());
    // The ID is taken from the server's tile, and the client's tile is then held against it.
    const int buildingID = town().tile(request.atX, request.atY).building();
    ASSERT_GT(buildingID, 0);
    EXPECT_EQ(town().getBuildingPtr(buildingID)->Type(), producer);
    EXPECT_EQ(client.shards.playingShard()->tile(request.atX, request.atY).building(), buildingID) << "shown at once";
    EXPECT_LT(client.user.coinBase, coins);
    EXPECT_LT(storeOf(anna).getCommodity(Commodities::Wood), wood) << "paid by the player's city";
    EXPECT_EQ(client.deeds.storeIn(world.firstShardID())->amountOf(Commodities::Wood),
              storeOf(anna).getCommodity(Commodities::Wood));
    EXPECT_EQ(bruno.client.check<BuildInTown>(request), kAccepted)
        << "this client hasn't heard of the new building yet";
    EXPECT_EQ(countResourceShardBuildingsUnderConstruction(town(), anna.client.user.userID), 1) << "one team is busy";

    // A completed building produces for all players: its goods fill the town's colony, where collectors find them.
    skipTime(world, 16h);
    EXPECT_FALSE(town().getBuildingPtr(buildingID)->isConstructing(town().gameTick()));
    EXPECT_GT(findColony(town())->storedCommodities(), 0);
    town().getBuildingPtr(buildingID)->set_buildingUpgradeRank(50);  // so that the colony is soon full
    skipTime(world, 8h);
    EXPECT_EQ(countAvailableCargoes(world.places, townID, world.now()), 6)
        << "five of the town, and one of the colony, which is full";
    // Back to rank 1, because Bruno's upgrade below is expected to end at rank 2.
    town().getBuildingPtr(buildingID)->set_buildingUpgradeRank(1);
    takeCargoes(world, townID, 2);
    // Two of the six are taken: the colony's single cargo and one of the town's five, which leaves
    // four.
    EXPECT_EQ(countAvailableCargoes(world.places, townID, world.now()), 4);
    EXPECT_EQ(countColonyCargoes(town()), 0) << "the colony's cargoes are taken first";

    const IPoint site{request.atX, request.atY};
    // Names the building's own tile as the wanted one, which puts the settlers' distance to the
    // test at its hardest.
    ASSERT_TRUE(settleBarbarians(town(), /*wantedTile=*/site, /*level=*/2));
    EXPECT_THAT(getTriggerableBarbs(town(), producer, site), testing::IsEmpty())
        << "barbarians settle too far from a building to be woken by it";

    // Bruno upgrades the building that Anna has placed.
    enter(bruno);
    // A copy, not a reference: it keeps rank 1 while the upgrade changes the shard, and the orders
    // below are all made from it.
    const Building shownBuilding = *bruno.client.shards.playingShard()->getBuildingPtr(buildingID);
    EXPECT_EQ(readUpgradePage(shownBuilding, *bruno.client.shards.playingShard(), bruno.client.user).state,
              UpgradePage::Possible)
        << "nothing is missing while the paying store isn't known";
    const std::optional<Store> payer = bruno.client.deeds.storeIn(world.firstShardID());
    ASSERT_TRUE(payer);
    EXPECT_EQ(readUpgradePage(shownBuilding, *bruno.client.shards.playingShard(), bruno.client.user, payer).state,
              UpgradePage::Possible);
    const QuestProgress quest{.stageName = Quest_Stage_Name::Town_Building_Upgrade_Any_1};
    // Old quests are dropped on both records first, so the upgrade can only advance this one, from
    // its starting count to 1.
    for (Player* player : bothRecords(bruno.citizen(), bruno.client)) {
        player->quests = {};
        player->quests.branchMisc = {quest};
    }
    ASSERT_TRUE(bruno.client.act<UpgradeInTown>(MoveBuilding::orderToUpgrade(shownBuilding)));
    bruno.update();
    for (const Player* player : bothRecords(bruno.citizen(), bruno.client))
        EXPECT_EQ(findOpenQuest(player->quests, quest.stageName)->data, 1) << "the quest is done on client and server";
    EXPECT_EQ(town().getBuildingPtr(buildingID)->buildingUpgradeRank(), 2);
    EXPECT_EQ(bruno.client.shards.playingShard()->getBuildingPtr(buildingID)->buildingUpgradeRank(), 2);
    // Upgrading, moving and cancelling share one kind of order. In a town only the upgrade gets
    // through, and the other two have error codes of their own.
    EXPECT_EQ(bruno.client.check<UpgradeInTown>(MoveBuilding::orderToMove(shownBuilding, site)),
              ERROR_CODE_MOVEBUILDING__CANT_MOVE_IN_THISSHARD);
    EXPECT_EQ(bruno.client.check<UpgradeInTown>(MoveBuilding::orderToCancel(shownBuilding)),
              ERROR_CODE_MOVEBUILDING__CANT_CANCEL_IN_TOWNS);
}

TEST_F(TownTest, offersNoBuildingWhileAllBuildTeamsAreBusy)
{
    enter(anna);
    Client& client = anna.client;
    // Each round must put one more team to work or the loop wouldn't end; a refused order leaves
    // the test through the assertion.
    while (hasFreeBuildTeam(*client.shards.playingShard(), client.user)) {
        ASSERT_TRUE(client.act<BuildInTown>(orderOnFreeField(anna)));
        anna.update();
    }
    const BuildMenu menu(client.user, *client.shards.playingShard());
    EXPECT_EQ(menu.entries(BuildMenuCategories::mainMenu).front().placeState, PlacementState::NoBuildTeamsAvailable);
}

TEST_F(TownTest, usesGoodsThatItsCityHasReceivedMeanwhile)
{
    enter(anna);
    // Reads what the client believes, not what the city holds. The client must have heard of the
    // store before, since the result is dereferenced unchecked.
    const auto knownStone = [&] {
        return anna.client.deeds.storeIn(world.firstShardID())->amountOf(Commodities::Stone);
    };
    EXPECT_EQ(knownStone(), 500);
    storeOf(anna).setCommodity(Commodities::Stone, 620);
    tick(80s);  // the client asks at most once a minute
    // More than a minute has passed, but the old amount still shows; the new one is there only
    // after one more tick.
    EXPECT_EQ(knownStone(), 500);
    tick();
    EXPECT_EQ(knownStone(), 620);
}

/// The answer doesn't tell the price, and the next question about the city's goods is up to a minute away.
TEST_F(TownTest, knowsAtOnceWhatARepairHasCostItsCity)
{
    Client& client = anna.client;
    // The fort is ruined alike on both sides, so that the cost planned by the client is the price
    // that the server takes.
    for (Player* record : bothRecords(anna.citizen(), client)) {
        CityDefenseSetups_Forts& fort = record->legions.front().legionFortPlans.value();
        fort.setupData = battle::writeFortPlan(battle::defaultCityPlans());  // with walls, which cost wood
        destroyItems(fort);
    }
    enter(anna);
    const FortPlans plans(
        client, {.purpose = BattleOpening::Purpose::PlanLegion, .ID = client.user.Player::legions.front().legionID});
    FortRepairs repairs(client, plans);
    // Without a known stock the repairs can't be planned, so the first question about obstacles
    // has to answer with a request to wait.
    client.user.stocks.forget();
    EXPECT_EQ(repairs.explainObstacle(), Loc::General::key_PleaseWait()) << "the stock is being loaded";
    anna.update();
    repairs.setupInitialRepairsPlan();
    // Keeps the comparisons below meaningful: with a cost of 0 they would hold even if nothing was
    // paid.
    ASSERT_GT(repairs.cost().wood, 0);
    {
        const Lifetime panel;  // closes before the answer
        ASSERT_TRUE(repairs.repairFort(panel, [](ErrorCodes) {}));
    }
    anna.update();
    EXPECT_EQ(storeOf(anna).getCommodity(Commodities::Wood), 500 - repairs.cost().wood);
    // No time has been let pass since the order, so the minute's question can't have brought this
    // amount. With a cost of 30, say, server and client must both show 470.
    EXPECT_EQ(client.deeds.storeIn(world.firstShardID())->amountOf(Commodities::Wood), 500 - repairs.cost().wood);
}

TEST_F(TownTest, isVisitedByTheSameCollectorsAgainAndAgain)
{
    Client& client = anna.client;
    const SendExplorersParams send = prepareCollector();
    ASSERT_EQ(client.check<SendExplorers>(send), kAccepted);
    ASSERT_TRUE(client.act<SendExplorers>(send));
    anna.update();
    // One round for each leg. The only collector is away on both, so a second order is refused
    // until the party is home.
    for (const char* journey : {"to the town", "home"}) {
        EXPECT_EQ(client.check<SendExplorers>(send), ERROR_CODE_SEND_EXPLORER__NOT_ENOUGH_EXPLORERS_AVAILABLE)
            << journey;
        ASSERT_EQ(anna.citizen().explorers.size(), 1u);
        Explorer& party = anna.citizen().explorers.front();
        const DateTime arrival = world.now() + 20s;
        // Must come before `EndDate` is overwritten, or the difference would be zero. For a
        // journey from minute 0 to 60 that shall arrive at minute 1, the difference is 59: the
        // start moves to minute -59 and the length stays 60.
        party.StartDate -= party.EndDate - arrival;  // the journey keeps its length
        party.EndDate = arrival;
        // The dates were changed by hand, so the world's clock has to be told of the new arrival.
        world.clock.reschedule(anna.citizen());
        readNews();
        // Ten seconds longer than the remaining journey, so the arrival falls within this tick.
        tick(30s);
    }
    EXPECT_TRUE(anna.citizen().explorers.empty());
    EXPECT_EQ(client.check<SendExplorers>(send), kAccepted);
    EXPECT_TRUE(client.act<SendExplorers>(send));
}

/// The player sees that the connection has failed, but the server has carried out the order.
TEST_F(TownTest, isVisitedByCollectorsThoughTheAnswerWasLost)
{
    Client& client = anna.client;
    const SendExplorersParams send = prepareCollector();
    anna.http.loseAnswers("/rpc");
    client.calls.repeatTime = 0s;
    ASSERT_TRUE(client.act<SendExplorers>(send));
    anna.update();
    // Answers must get through again before time passes, or the client couldn't learn of the
    // journey.
    anna.http.keepAnswers();
    // Here the two sides differ: the server has the party under way while the client lists none.
    // The 90 seconds that follow must close the gap without a new order.
    ASSERT_EQ(anna.citizen().explorers.size(), 1u);
    ASSERT_TRUE(client.user.explorers.ShardExplorersForShardID(world.firstShardID()).empty());
    tick(90s);
    EXPECT_EQ(client.user.explorers.ShardExplorersForShardID(world.firstShardID()).size(), 1u);
}

TEST_F(TownTest, isClearedOfScrubByItsCity)
{
    enter(anna);
    const std::vector<IPoint> scrub =
        allWhere(allTiles(), [this](IPoint tile) { return town().tile(tile).type() == logicType::Scrub; });
    ASSERT_FALSE(scrub.empty());
    CreateWorkerCommandParams clear = CreateWorkerCommand::orderToClear(scrub.front(), Commodities::scrub);
    const double wood = storeOf(anna).getCommodity(Commodities::Wood);
    ASSERT_TRUE(anna.client.act<CreateWorkerCommand>(clear));
    anna.update();
    for (const Shard* shownTown : {&town(), anna.client.shards.playingShard()})
        EXPECT_EQ(shownTown->tile(scrub.front()).type(), logicType::Grass);
    EXPECT_EQ(storeOf(anna).getCommodity(Commodities::Wood), wood) << "no collector carries the wood home";
    // The same order on the same tile, now for wood instead of scrub: gathering needs a building,
    // while clearing doesn't.
    clear.commodity = Commodities::Wood;
    EXPECT_EQ(anna.client.check<CreateWorkerCommand>(clear),
              ERROR_CODE_CREATE_WORKER_COMMAND__NO_VALID_BUILDING_SELECTED);
}

TEST_F(TownTest, producesMoreWhileACardIsInPlay)
{
    enter(anna);
    Client& client = anna.client;
    anna.allowEveryCard();
    ASSERT_TRUE(client.act<BuildInTown>(orderOnFreeField(anna)));
    anna.update();
    // Lets the building be finished, since the yield must be above zero before the card is played.
    // Anna then enters again to see the town in its new state.
    skipTime(world, 1h);
    enter(anna);
    // One calculation for both copies of the town, so that server and client can be compared with
    // the same measure.
    const auto yield = [&](const Shard& shownTown) {
        return getColonyValues(shownTown, *findColony(shownTown), kNoUpgrade, /*currentEpoch=*/0)
            .actualProducedPerHourWithCards;
    };
    const auto yieldBefore = yield(town());
    EXPECT_GT(yieldBefore, 0);
    const std::vector<Cards> cards = getCardsForBarbTown(townID);
    ASSERT_FALSE(cards.empty());
    giveCards(world, anna, cards.front());
    EXPECT_TRUE(anna.play(cards.front())) << testing::PrintToString(anna.errors);
    EXPECT_GT(yield(town()), yieldBefore);
    EXPECT_GT(yield(*client.shards.playingShard()), yieldBefore) << "shown at once";
}

/// The page of a stone circle in a town has no line about smaller circles, since a town has none.
TEST_F(TownTest, tellsWhenItsStoneCircleAwakes)
{
    const int circleID = getStoneCircles(town()).front().buildingID;
    // Silenced on the server before Anna enters, so the town that her client loads already has the
    // sleeping circle.
    silenceCircle(world, townID, circleID);
    enter(anna);
    const Shard& clientsTown = *anna.client.shards.playingShard();
    const auto stats = readBuildingPage(*clientsTown.getBuildingPtr(circleID), clientsTown, anna.client.user).stats;
    ASSERT_EQ(stats.size(), 1u);
    ASSERT_EQ(stats.front().rows.size(), 2u);
    EXPECT_EQ(stats.front().rows[1].label, Loc::General::key_CircleWillReawakenIn());
}

/// While the player visits the town, a quest's prize still goes to the player's city. The player only loses what the
/// store of that city has no room for.
TEST_F(TownTest, doesntReceiveThePrizesOfQuests)
{
    const QuestItem& quest = *getQuestItemData(Quest_Stage_Name::Place_House_2);
    // The room in the store is worked out for wood below, so the first prize has to be wood.
    ASSERT_EQ(quest.prizes.front().prizeItem, toInt(Commodities::Wood));
    const int prize = quest.prizes.front().prizeAmount;
    enter(anna);
    storeOf(anna).setCommodity(Commodities::Wood, 0);
    // Read while the store holds no wood, so the free room equals the full capacity.
    const double cap = readStore(world, anna.citizen(), world.firstShardID())->roomFor(Commodities::Wood);
    for (const int lost : {0, 10}) {
        // Leaves room for the prize less `lost`. With a capacity of 1000 and a prize of 100, the
        // store holds 900 and the prize just fits; at 910 the sum would be 1010, and 10 are lost.
        storeOf(anna).setCommodity(Commodities::Wood, cap - prize + lost);
        // Longer than the minute between two questions, so the client may ask for the store again.
        tick(70s);
        anna.client.quests.lossesOf(quest);  // asks for the store
        tick();
        int lostWood = 0;
        for (const Loss& loss : anna.client.quests.lossesOf(quest)) lostWood += loss.amount;
        EXPECT_EQ(lostWood, lost);
    }
    // This goal can be reached in a town.
    const QuestItem& played = *getQuestItemData(Quest_Stage_Name::Play_Num_Cards_Production_Rate_Boost_1);
    storeOf(anna).setCommodity(Commodities::Wood, 100);
    tick(70s);
    // Sets the progress to the goal itself on both records, so the quest is ready to be completed
    // without playing cards.
    for (Player* player : bothRecords(anna.citizen(), anna.client))
        player->quests.branchBuilding =
            std::vector{QuestProgress{.stageName = played.stageName, .data = played.itemData}};
    ASSERT_TRUE(anna.client.quests.advanceQuest(played, anna.panel, {}));
    anna.update();
    const int woodAfterPrize = 100 + played.prizes.front().prizeAmount;
    EXPECT_EQ(storeOf(anna).getCommodity(Commodities::Wood), woodAfterPrize);
    // Checked without letting time pass, so the client must have added the prize to the city's
    // store when the quest was completed.
    EXPECT_EQ(anna.client.deeds.storeIn(world.firstShardID())->amountOf(Commodities::Wood), woodAfterPrize);
}

TEST_F(TownTest, showsTheChatOfThePlayersCity)
{
    const auto goHome = [this] {
        bruno.client.shards.changeActiveShard(world.firstShardID());
        tick(20s);
    };
    CityChat& chat = bruno.client.chat;
    goHome();
    // A clean start: whatever was written before no longer counts as news.
    chat.markRead();
    enter(bruno);
    ASSERT_TRUE(anna.client.chat.send("Where are you?", anna.panel, [](bool) {}));
    clock.now += 20s;
    tick();
    ASSERT_FALSE(chat.messages().empty());
    EXPECT_EQ(chat.messages().back().message, "Where are you?");
    EXPECT_TRUE(chat.hasNews());
    goHome();
    // Coming home must not add the message a second time after it was already received in the
    // town.
    EXPECT_EQ(std::ranges::count(chat.messages(), "Where are you?", &ChatEntry::message), 1);
    // Travelling doesn't mark anything as read; only `markRead` does, and after it another trip
    // mustn't bring the news back.
    EXPECT_TRUE(chat.hasNews());
    chat.markRead();
    enter(bruno);
    goHome();
    EXPECT_FALSE(chat.hasNews());
}

TEST_F(TownTest, onlyTakesGiftsFromItsCity)
{
    enter(anna);
    Client& client = anna.client;
    const Building colony = *findColony(town());
    const auto costs =
        getProductionBuildingUpgradeCosts(colony.Type(), /*currentUpgradeRank=*/1, townID, /*costReductionPercent=*/0)
            .costs;
    ASSERT_FALSE(costs.empty());
    // Every good is stocked with 7 more than the colony needs. If 200 are needed, the store gets
    // 207, and exactly 7 must remain after the gift.
    for (const auto& [commodity, needed] : costs) {
        constexpr int kSurplus = 7;
        storeOf(anna).setCommodity(commodity, needed + kSurplus);
        // Coins are paid from the player's record rather than from the city's store, so they are
        // set on server and client alike.
        anna.citizen().coinBase = client.user.coinBase = needed + kSurplus;
        client.shards.changeActiveShard(townID);  // the town's update contains the stock of the player's city
        tick(20s);
        const BuildingDonationsParams gift{
            .thisBuildingID = colony.buildingID, .commodity = commodity, .amount = needed};
        ASSERT_TRUE(client.act<BuildingDonations>(gift)) << nameOf(commodity);
        anna.update();
        if (commodity == Commodities::fakeCoin) EXPECT_EQ(client.user.coinBase, kSurplus);
        else EXPECT_EQ(storeOf(anna).getCommodity(commodity), kSurplus) << nameOf(commodity);
    }
    // Upgrades the colony once all goods are given.
    BuildingDonationsParams finish{.thisBuildingID = colony.buildingID,
                                   .commodity = Commodities::fakeCommand_DoUpgrade};
    // The command to upgrade travels in the commodity field of an ordinary gift and names no
    // amount.
    ASSERT_TRUE(client.act<BuildingDonations>(finish));
    anna.update();
    EXPECT_EQ(findColony(town())->buildingUpgradeRank(), 2);
    EXPECT_EQ(findColony(*client.shards.playingShard())->buildingUpgradeRank(), 2);

    // Another city has captured the town.
    const PlaceBuildingParams request = orderOnFreeField(anna);
    // Changes only the server. The order above was prepared beforehand, while the field still
    // counted as free for Anna.
    world.places.at(townID).ownerShardID = world.firstShardID() + 1;
    std::optional<int32_t> answer;
    // Sent directly instead of with `act`, so that the answer comes from the server and not from
    // the client's own check. `answer` stays empty until a reply arrives.
    client.calls.send(CallKind::question(), request, anna.panel, [&](const auto& reply) { answer = reply.ErrorCode; });
    anna.update();
    EXPECT_EQ(answer, toInt(ERROR_CODE_PLACEBUILDING__DOESNT_CONTROL_SHARD));
    // The order is sent directly this time, so the town has to be named by hand.
    finish.thisShardID = townID;
    client.calls.send(CallKind::question(), finish, anna.panel, [&](const auto& reply) { answer = reply.ErrorCode; });
    anna.update();
    EXPECT_EQ(answer, toInt(ERROR_CODE_BUILDING_DONATE__NO_FORUM));
    tick(20s);
    // After 20 seconds the client has learned of the new owner and refuses the order by itself.
    EXPECT_EQ(client.check<BuildInTown>(request), ERROR_CODE_PLACEBUILDING__DOESNT_CONTROL_SHARD);
}

}
