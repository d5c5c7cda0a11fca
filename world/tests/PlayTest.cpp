/*
 * Sends players' requests to a simulated world and compares each reply with what the city, the
 * player's record or the stored reports hold afterwards. Anna and Bruno come from the shared
 * fixture, and the card tests add Clara. GoogleTest builds a new fixture for each test, so tests
 * don't depend on each other, but the steps inside a test do: many requests succeed or fail only
 * because of what the steps before them left behind. Game time moves when a test calls tick,
 * tickUntil, skipTime or world.pass. Tests often write straight into records to reach a state that
 * would take long to play.
 */
#include "base/Find.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/PlayCard.h"
#include "model/actions/TownClaims.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityCards.h"
#include "model/city/CityHistory.h"
#include "model/city/Wharves.h"
#include "model/records/BuildingCalls.h"
#include "model/records/MessageCalls.h"
#include "model/records/ProgressCalls.h"
#include "model/records/ResearchCalls.h"
#include "model/records/SessionCalls.h"
#include "model/records/ShieldBytes.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Cards.h"
#include "model/rules/Construction.h"
#include "model/rules/RankUp.h"
#include "model/rules/Relocation.h"
#include "model/rules/Reports.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/ShardFiles.h"
#include "world/empire/Territory.h"
#include "world/news/Neighbours.h"
#include "world/tests/TwoPlayers.h"

#include <utility>

using enum ErrorCodes;

namespace {

using PlayTest = TwoPlayers;

// One order is sent four times and its outcome depends only on what the well holds: a first
// harvest, nothing, five minutes' worth, and nothing again.
TEST_F(PlayTest, goodsGrowAndTheOwnerCollectsThem)
{
    const CreateWorkerCommandParams fetch =
        CreateWorkerCommand::orderToCollect(building(anna, buildingTypes::Well), Commodities::Water, shardID);
    EXPECT_TRUE(anna.call(fetch).Success) << "a new well has a first harvest";
    EXPECT_EQ(anna.call(fetch).ErrorCode, toInt(ERROR_CODE_CREATE_WORKER_COMMAND__NO_COMMODITIES_AVAILABLE));
    // Lets the well produce again. Without this the third call would be refused like the second.
    tick(world, 5min);
    const auto reply = anna.call(fetch);
    ASSERT_TRUE(reply.Success) << reply.ErrorCode;
    EXPECT_GT(reply.numResourcesCollected, 0);
    EXPECT_EQ(slotOf(anna).getCommodity(Commodities::Water), reply.newCommodityValue);
    EXPECT_EQ(reply.commandPointBase, 99) << "one of 100 command points";
    EXPECT_FALSE(anna.call(fetch).Success) << "the well is empty now";
}

// A neighbour pays ten command points for what costs the owner one, so 90 of 100 remain. The goods
// come in two parts: one goes to the collector and the other to the owner's store.
TEST_F(PlayTest, collectingFromANeighbourCostsMoreAndPaysTheNeighbour)
{
    const CreateWorkerCommandParams fetch =
        CreateWorkerCommand::orderToCollect(building(anna, buildingTypes::Well), Commodities::Water, shardID);
    // Reads the store anew at each call, so the same expression serves before and after the
    // harvest.
    const auto water = [&](const Visitor& visitor) { return slotOf(visitor).getCommodity(Commodities::Water); };
    tick(world, 5min);
    // Both stocks are read after the ticks and right before the call, so that the differences
    // below come from this harvest alone.
    const double annasWater = water(anna);
    const double brunosWater = water(bruno);
    const auto reply = bruno.call(fetch);
    ASSERT_TRUE(reply.Success) << reply.ErrorCode;
    EXPECT_EQ(reply.commandPointBase, 90) << "ten of 100 command points";
    EXPECT_EQ(water(bruno), brunosWater + reply.numResourcesCollected);
    EXPECT_EQ(water(anna), annasWater + reply.numResourcesToOwner);
    EXPECT_GT(reply.numResourcesToOwner, 0);

    // The next day Anna can collect a reward for the water that Bruno has taken, once.
    const CollectDailyCPParams reward{.thisShardID = shardID};
    EXPECT_EQ(anna.call(reward).ErrorCode, toInt(ERROR_CODE_COLLECTDAILYCP__NO_CARGOES_COLLECTED));
    skipTime(world, 36h);  // the new day counts even if the server didn't run at midnight
    const auto rewarded = anna.call(reward);
    ASSERT_TRUE(rewarded.Success) << rewarded.ErrorCode;
    EXPECT_GT(rewarded.commandPointBonus, 0);
    EXPECT_EQ(anna.citizen().commandPointBonus, rewarded.commandPointBonus);
    EXPECT_EQ(anna.call(reward).ErrorCode, toInt(ERROR_CODE_COLLECTDAILYCP__ALREADY_COLLECTED));
    // The reward belongs to the owner whose goods were taken. Nobody has collected from Bruno, so
    // he is refused even though he did the collecting.
    EXPECT_EQ(bruno.call(reward).ErrorCode, toInt(ERROR_CODE_COLLECTDAILYCP__NO_CARGOES_COLLECTED));
}

// Goes through three reasons for refusing an order: the well was emptied meanwhile, it holds far
// less than was asked for, or the collector has no room. Each refusal has to leave the command
// points alone.
TEST_F(PlayTest, collectingLessThanExpectedIsRefusedAndCostsNothing)
{
    // A Building refers to the city's own data and isn't a copy. Setting the stored goods through
    // it below changes what the next request finds.
    Building well = building(anna, buildingTypes::Well);
    CreateWorkerCommandParams fetch = CreateWorkerCommand::orderToCollect(well, Commodities::Water, shardID);
    tick(world, 5min);
    // Bruno takes the harvest first. Anna's order was made out earlier and no longer matches the
    // well.
    ASSERT_TRUE(bruno.call(fetch).Success);
    // Read after Bruno's successful fetch, which did cost points, so that the two refusals below
    // can be compared with it.
    const double pointsBefore = bruno.citizen().commandPoints();

    // Anna's client may still show a full well. The refusal tells it what the well really holds.
    const auto refused = anna.call(fetch);
    EXPECT_EQ(refused.dataBuildingID, well.buildingID);
    EXPECT_EQ(refused.buildingData, well.getAsByteArray());
    const int remaining = well.storedCommodities();
    well.set_storedCommodities(5 * Building::kThousandths);  // here city() stands for the client's copy
    // Applies the building data from the refusal to the city. The well was just set to 5 units,
    // and must return to the amount that was left when Anna was refused.
    CreateWorkerCommand::correct(city(), refused);
    EXPECT_EQ(well.storedCommodities(), remaining);

    // Bruno's client may ask for 400 units when the well holds only 5. Fetching these would cost as many command
    // points as fetching 400.
    well.set_storedCommodities(5 * Building::kThousandths);
    fetch.amount = 400;
    EXPECT_EQ(bruno.call(fetch).ErrorCode, toInt(ERROR_CODE_CREATE_WORKER_COMMAND__NO_COMMODITIES_AVAILABLE));
    EXPECT_EQ(bruno.citizen().commandPoints(), pointsBefore);

    // Or Bruno has collected so much water elsewhere that the offered 30 units no longer fit.
    well.set_storedCommodities(30 * Building::kThousandths);
    // Leaves room for 2 units while 30 are offered and asked for. Now the well can deliver the
    // full amount, so the refusal must come from the collector's store.
    ShardResources brunosStore = slotOf(bruno);
    brunosStore.setCommodity(Commodities::Water,
                             GetCommodityStorageCap(city(), bruno.citizen(), Commodities::Water) - 2);
    fetch.amount = 30;
    EXPECT_EQ(bruno.call(fetch).ErrorCode, toInt(ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES));
    EXPECT_EQ(bruno.citizen().commandPoints(), pointsBefore);
}

// Taxes are the exception to collecting from neighbours: the same kind of order that works on a
// well is refused on another player's forum.
TEST_F(PlayTest, neighboursCantCollectTaxes)
{
    const Building forum = *city().getUserForum(anna.userID);
    EXPECT_EQ(bruno.call(CreateWorkerCommand::orderToCollect(forum, Commodities::fakeCoin, shardID)).ErrorCode,
              toInt(ERROR_CODE_CREATE_WORKER_COMMAND__DOESNT_OWN_BUILDING));
}

// After a gap of an hour the update number must have risen by exactly the cycles of an hour, and
// the well must have produced in the meantime.
TEST_F(PlayTest, aCityMakesUpForAnAbsenceOfTheServer)
{
    const Building well = building(anna, buildingTypes::Well);
    const int64_t before = world.updateID();
    skipTime(world, 1h);
    const int64_t lastUpdate = before + GameSettings::kCyclesPerHour;
    EXPECT_EQ(world.updateID(), lastUpdate);
    EXPECT_GE(well.storedUnits(), 1);
    // A client that connects now gets complete files.
    const GetInitialShardInfoParams enter{.thisShardID = shardID};
    // The reply names the update after the last one made, while the files checked below are those
    // that cover the last one.
    EXPECT_EQ(anna.call(enter).updateID, lastUpdate + 1);
    // The numbers of the base and the snapshot are derived from the update number, so each path
    // has its own rule. All three files must exist even though the hour was skipped.
    for (const std::string& path : {ShardFiles::basePath(shardID, ShardFiles::baseNumber(lastUpdate)),
                                    ShardFiles::snapshotPath(shardID, ShardFiles::snapshotNumber(lastUpdate)),
                                    ShardFiles::updatePath(shardID, lastUpdate)})
        EXPECT_TRUE(world.file(path)) << path;
}

/// Clara, a third player, has an account and thus cards.
struct CardPlayTest : PlayTest {
    Visitor clara{world};

    void SetUp() override
    {
        // The shared fixture has to be set up first, because Clara signs up in the world that it
        // prepares.
        PlayTest::SetUp();
        clara.signUp("Clara");
        clara.citizen().rank = 100;
    }
    // Writes the cards into the account by its user name, without a request. The count is added to
    // the cards already there.
    void giveCards(Cards card, int count)
    {
        changeGoods(world.accounts, "Clara", [=](AccountGoods& goods) { addTo(goods.cards, toInt(card), count); });
    }
    // Plays the card in the fixture's city. The token is read from the visitor at each call, so a
    // test that replaces it changes the login of all later plays.
    PlayCard_ReturnData play(Cards card, CardPlayModes mode = CardPlayModes::defaultMode)
    {
        const PlayCardParams request{.token = clara.token, .thisShardID = shardID, .cardType = card, .playMode = mode};
        return clara.call(request);
    }
};

TEST_F(CardPlayTest, cardsAreDrawnAndPlayedOnce)
{
    const auto drawn = vectorOf(clara.ask<ZelcorFreeCardsOpened>("POST", "/free-card/1/claim").cards);
    ASSERT_EQ(drawn.size(), 1u);
    clara.ask<ZelcorFreeCardsOpened>("POST", "/free-card/1/claim");
    EXPECT_EQ(clara.lastStatus, 400);  // only one every twelve hours

    // The account gets exactly one card of this type. The first play uses it up, and the second
    // finds none.
    giveCards(Cards::Research_Queue_Level_1, 1);
    const auto played = play(Cards::Research_Queue_Level_1);
    ASSERT_TRUE(played.Success) << played.ErrorCode;
    EXPECT_EQ(played.inPlayAccountCards->size(), 1u);
    EXPECT_EQ(play(Cards::Research_Queue_Level_1).ErrorCode, toInt(ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD));

    // Clara has no such card left, yet the reason is now the token. So the login is checked before
    // the cards, and a stranger learns nothing about them.
    clara.token = "somebody else's";
    EXPECT_EQ(play(Cards::Research_Queue_Level_1).ErrorCode, toInt(ERROR_CODE_INVALID_LOGIN_TOKEN));
}

/// Clients know the reason by its agreed number.
TEST_F(CardPlayTest, aRefusedPlaceForDailyCardsHasItsReason)
{
    // Removes what the account could spend, so that an unlock is bound to be refused. Each place
    // still has to give its own reason.
    changeGoods(world.accounts, "Clara", [](AccountGoods& goods) { goods.vavurod = 0; });
    // Only the first pair spells out its type. The others are braced lists that take their type
    // from it.
    for (const auto& [slot, reason] : {std::pair("1", 207), {"3", 202}, {"5", 208}})
        EXPECT_EQ(clara.ask<ProfileResponse>("POST", "/free-card/" + std::string(slot) + "/unlock").error_code, reason)
            << slot;
}

TEST_F(CardPlayTest, someCardsWorkAtOnceAndNeverExpire)
{
    building(clara, buildingTypes::House).set_Type(buildingTypes::House_Hovel_2);  // the first level with prestige
    skipTime(world, 1min);
    const double coins = clara.citizen().coinBase;
    const double prestige = clara.citizen().prestigeLevel;
    // The preview has to be made before the cards are played, because it predicts the state that
    // is checked after them.
    const auto shown = PlayCard::previewFilling(city(), clara.citizen(), Cards::Prestige_Boost_Level_3);
    for (const Cards card : {Cards::Tax_Boost_Level_3, Cards::Prestige_Boost_Level_3}) {
        giveCards(card, 1);
        EXPECT_TRUE(play(card).Success) << nameOf(card);
    }
    EXPECT_GT(clara.citizen().coinBase, coins);
    EXPECT_GT(clara.citizen().prestigeLevel, prestige);
    // The preview is an optional value, and the next check dereferences it. So the test stops here
    // if there is none.
    ASSERT_TRUE(shown) << "the houses of a new suburb bring hardly any prestige";
    // The preview counts whole points of prestige, but the record holds them times
    // prestigeMultiplier. A preview of 7 must match a stored 7 * prestigeMultiplier.
    EXPECT_DOUBLE_EQ(clara.citizen().prestigeLevel, shown->after * GameSettings::prestigeMultiplier);
    // A whole day passes, so that a report about an expired card would have had time to appear.
    // Only the two reports about playing the cards may exist.
    world.pass(24h);
    EXPECT_EQ(countReports(world, clara.userID, ReportTypes::Cards_Card_Played), 2);
    EXPECT_EQ(countReports(world, clara.userID, ReportTypes::Cards_Card_Expired), 0);
}

/// Otherwise a player could begin an upgrade, play the card and cancel the upgrade, which returns its whole price.
TEST_F(CardPlayTest, anUpgradeUnderWayDoesntRaiseTheTaxesOfACard)
{
    Building forum = *city().getUserForum(clara.userID);
    clara.citizen().coinBase = 0;
    // Asks for the preview at each call and returns the coins after the card. No card is played,
    // so the measurement doesn't change what it measures. If there were no preview, value() would
    // throw and the test would fail.
    const auto taxes = [&] {
        return PlayCard::previewFilling(city(), clara.citizen(), Cards::Tax_Boost_Level_3).value().after;
    };
    const double before = taxes();
    forum.set_Type(buildingTypes::Forum_2);
    // The type already names the higher level while the work goes on, and the completion time
    // tells that it isn't finished. One hour is added as 1h / 1ms = 3,600,000 to the current game
    // tick.
    forum.set_B5_CompletionTime(city().gameTick() + 1h / 1ms);
    EXPECT_EQ(taxes(), before);
    // Zero means that no work is pending. The type is the same as in the check before, so this
    // value alone makes the higher taxes count.
    forum.set_B5_CompletionTime(0);
    EXPECT_GT(taxes(), before);
}

/// Each card lasts for a while, for a city or for the account, and can then be played again.
TEST_F(CardPlayTest, lastingCardsExpire)
{
    const auto roomForWood = [&] { return GetCommodityStorageCap(city(), clara.citizen(), Commodities::Wood); };
    const auto hospitalEffect = [&] {
        return getCityInPlayCardEffect(city(), CardCityCentreSections::CityCentre_Hospital);
    };
    // Takes the reciprocal because the loop below expects each value to rise while its card is in
    // play. If a building took 100,000 ms and the card halved this, the value would double from
    // 0.00001 to 0.00002.
    const auto constructionSpeed = [&] {
        return 1 / double(getConstructionTime(city(), clara.citizen(), buildingTypes::Barracks) / 1ms);
    };
    // Pairs each card with a function that reads the value it raises. A new entry needs a function
    // that gives a higher number while the card is in effect.
    const struct {
        Cards card;
        std::function<double()> value;
    } lasting[] = {
        {Cards::Command_Point_Capacity_Boost_Level_1, [&] { return clara.citizen().commandPointCap; }},
        {Cards::Tactical_Points_Faster_Refresh_Level_1, [&] { return clara.citizen().tacticalPointRate; }},
        {Cards::Wood_Warehouse_Capacity_Boost_Level_1, roomForWood},
        {Cards::Building_Construction_Speed_Boost_Level_2, constructionSpeed},
        {Cards::CityCentre_Hospital_Level_1, hospitalEffect},
    };
    for (const auto& [card, value] : lasting) {
        // Two cards, one for each round of the inner loop.
        giveCards(card, 2);
        // The same request comes before this reading and before the one after the card has ended,
        // so that the two can be compared exactly.
        clara.call(GetUserCurrenciesParams());
        const double before = value();
        for (const char* time : {"first", "second"}) {
            const auto answer = play(card);
            ASSERT_TRUE(answer.Success) << nameOf(card) << ' ' << answer.ErrorCode;
            EXPECT_GT(value(), before) << nameOf(card) << ", the " << time << " time";
            EXPECT_TRUE(answer.cityCardData);
            // Passes the whole duration of the card, and the ticks after it lead a little beyond
            // its end. Checking exactly at the end could still find the card in effect.
            world.pass(getCardDefinition(card)->durationSecs * 1s);
            tick(world, 30s);
            clara.logIn("Clara", "secret");
            clara.call(GetUserCurrenciesParams());
            EXPECT_EQ(value(), before) << nameOf(card) << " has ended";
        }
    }

    // Five cards are played twice each, which makes 10 reports about playing and 10 about
    // expiring.
    const int64_t numPlayed = 2 * std::ssize(lasting);
    EXPECT_EQ(countReports(world, clara.userID, ReportTypes::Cards_Card_Played), numPlayed);
    EXPECT_EQ(countReports(world, clara.userID, ReportTypes::Cards_Card_Expired), numPlayed);
}

TEST_F(CardPlayTest, aBetterCardReplacesANeighboursCardForTheCity)
{
    // Puts Anna's card into play directly, so she needs neither the card nor a request. The city
    // knows its players by their own IDs, which findPlayer() looks up from the user ID.
    ASSERT_TRUE(queueCityCard(city(), Cards::CityCentre_Hospital_Level_1, city().findPlayer(anna.userID)));
    giveCards(Cards::CityCentre_Hospital_Level_2, 1);
    // The default mode refuses and names the conflict, so that a client can ask the player first.
    // Clara was given one card and the next play succeeds with it, so the refusal didn't use it
    // up.
    EXPECT_EQ(play(Cards::CityCentre_Hospital_Level_2).ErrorCode,
              toInt(ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD));
    ASSERT_TRUE(play(Cards::CityCentre_Hospital_Level_2, CardPlayModes::replace).Success);
    EXPECT_EQ(countReports(world, anna.userID, ReportTypes::Cards_Card_Canceled), 1) << "the neighbour gets a report";
}

/// When a town is captured, the cards in play there stay in effect, but belong to nobody.
TEST_F(CardPlayTest, aNewCardDoesntReplaceCardsOfATownsFormerOwners)
{
    const int64_t town = listPlaces(world, ShardIdentifier::isResourceShard).front();
    // Clara's city becomes the owner of the town without a capture.
    world.places.at(town).ownerShardID = shardID;
    const Cards card = getCardsForBarbTown(town).front();
    Shard& land = world.visit(town)->shard;
    // Queues the same card that Clara plays next, but without an owner. For a neighbour's card the
    // default mode would have to refuse.
    ASSERT_TRUE(queueCityCard(land, card, PlayerID::Nobody));
    giveCards(card, 1);
    // Built by hand because play() names the fixture's city, and this card goes to the town. The
    // play mode is left at its default.
    ASSERT_TRUE(clara.call(PlayCardParams{.token = clara.token, .thisShardID = town, .cardType = card}).Success);
    const std::vector<CityInPlayCard> queue = getCityInPlayCards(land, CardCityCentreSections(0));
    // Both cards are kept in the order in which they came: the one that belongs to nobody and then
    // Clara's.
    ASSERT_EQ(queue.size(), 2u);
    EXPECT_EQ(queue[0].playerID, PlayerID::Nobody);
    // The card in the town carries the ID that Clara has in her city, which is why it is looked up
    // in city() and not in the town's shard.
    EXPECT_EQ(queue[1].playerID, city().findPlayer(clara.userID));
}

TEST_F(PlayTest, storingABuildingCollectsItsGoods)
{
    // Stored goods are counted in thousandths of a unit, so 30 units are written as 30 *
    // kThousandths. The store itself counts whole units and must gain exactly 30.
    building(anna, buildingTypes::Well).set_storedCommodities(30 * Building::kThousandths);
    building(anna, buildingTypes::House).set_B4_StoredPrestige(7 * GameSettings::prestigeMultiplier);
    const auto water = [&] { return slotOf(anna).getCommodity(Commodities::Water); };
    const double waterBefore = water();
    const double prestigeBefore = anna.citizen().prestigeLevel;
    for (const buildingTypes type : {buildingTypes::Well, buildingTypes::House}) {
        const auto reply = anna.takeDown(shardID, tileOf(building(anna, type)));
        ASSERT_TRUE(reply.Success) << reply.ErrorCode;
        // The reply has to hold the prestige after the goods were collected. This is checked for
        // the well too, which brings none of the 7 points.
        EXPECT_EQ(reply.prestigeLevel, anna.citizen().prestigeLevel);
    }
    EXPECT_EQ(water(), waterBefore + 30);
    EXPECT_EQ(anna.citizen().prestigeLevel, prestigeBefore + 7 * GameSettings::prestigeMultiplier);
}

// Taking a building down turns it into an item, and placing that item brings back the same rank
// without paying again. For barracks the tie to their legion has to survive as well.
TEST_F(PlayTest, aBuildingIsTakenDownAndPlacedAgain)
{
    const Building well = building(anna, buildingTypes::Well);
    // Tile and rank are read before the well goes, because `well` refers to data of the city that
    // no longer describes it afterwards.
    const IPoint tile = tileOf(well);
    const int rank = well.buildingUpgradeRank();
    EXPECT_EQ(bruno.takeDown(shardID, tile).ErrorCode, toInt(ERROR_CODE_DELETE_BUILDING__DONT_OWN_BUILDING));
    slotOf(anna).set_BuildTeam(0, int16_t(well.buildingID));  // as if the well had just been completed
    const auto takenDown = anna.takeDown(shardID, tile);
    ASSERT_TRUE(takenDown.Success) << takenDown.ErrorCode;
    EXPECT_EQ(slotOf(anna).BuildTeam(0), 0) << "the next building with this ID would occupy the team";
    ASSERT_EQ(takenDown.transientItems->size(), 1u);
    EXPECT_EQ(takenDown.transientItems->front().cityID, anna.citizen().cityData[0].ID);
    EXPECT_EQ(city().tile(tile).building(), 0);

    const int64_t itemID = takenDown.transientItems->front().ItemID;
    // Read between taking down and placing, so that the comparison below covers the cost of
    // placing alone.
    const double wood = slotOf(anna).getCommodity(Commodities::Wood);
    // The item ID makes this a placement from the vault and not a new building. That is why the
    // old rank returns and no wood is spent.
    ASSERT_TRUE(anna.place(shardID, buildingTypes::Well, tile, itemID).Success);
    EXPECT_EQ(building(anna, buildingTypes::Well).buildingUpgradeRank(), rank);
    EXPECT_EQ(slotOf(anna).getCommodity(Commodities::Wood), wood);
    EXPECT_FALSE(anna.place(shardID, buildingTypes::Well, tile, itemID).Success) << "the vault held only one";

    const Building barracks = building(anna, buildingTypes::Barracks);
    const IPoint formerTile = tileOf(barracks);
    const int legionID = barracks.B4_LegionID();
    const auto packed = anna.takeDown(shardID, formerTile);
    // A barracks without a legion would have the ID 0, and comparing 0 with 0 at the end would
    // prove nothing. So the test requires a legion here.
    ASSERT_TRUE(packed.Success && legionID > 0);
    const int64_t packedID = packed.transientItems->front().ItemID;
    ASSERT_TRUE(anna.place(shardID, buildingTypes::Barracks, formerTile, packedID).Success);
    EXPECT_EQ(building(anna, buildingTypes::Barracks).B4_LegionID(), legionID)
        << "the legion belongs to the barracks again";
}

TEST_F(PlayTest, cancellingAnUpgradeReturnsItsPrice)
{
    const Building well = building(anna, buildingTypes::Well);
    grantResearch(anna.citizen(), Researches::Water_Production, 3);
    const auto wood = [&] { return slotOf(anna).getCommodity(Commodities::Wood); };
    const double woodBefore = wood();
    const double pointsBefore = anna.citizen().relocationPoints;
    MoveBuildingParams request = MoveBuilding::orderToUpgrade(well);
    // The helpers that make out the order leave the city's ID to the caller. This is needed again
    // after the order to cancel.
    request.thisShardID = shardID;
    const auto begun = anna.call(request);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    // The rank already shows the new level while the upgrade is under way. The ongoing work is
    // what makes a second order fail below.
    EXPECT_EQ(well.buildingUpgradeRank(), 2);
    EXPECT_EQ(wood(), woodBefore - 10);
    EXPECT_EQ(anna.call(request).ErrorCode, toInt(ERROR_CODE_MOVEBUILDING__ALREADY_UPGRADING));

    // The calendar moves on between the beginning and the cancelling. If the upgrade brought 10
    // points and the refund followed the new rate, cancelling would take 20. The last check
    // demands the former balance.
    world.clock.calendar.epoch = 5;  // the first one in which upgrades bring twice as many urban points
    request = MoveBuilding::orderToCancel(well);
    request.thisShardID = shardID;
    // The upgrade has brought urban points, and cancelling it takes them back. So it fails if they have been spent.
    const double points = std::exchange(anna.citizen().relocationPoints, 0);
    EXPECT_EQ(anna.call(request).ErrorCode, toInt(ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS));
    const Figures figures =
        MoveBuilding::figures(ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS, city(), anna.citizen(), request);
    ASSERT_EQ(figures.size(), 2u);
    // With a balance of 0, the missing points are all those that the upgrade had brought. If the
    // balance had gone from 100 to 110, the refusal would name 10.
    EXPECT_EQ(figures.front().value, int64_t(points - pointsBefore)) << "the refusal names the missing points";
    // The refused attempt must have left the upgrade running, as the same request now succeeds and
    // returns rank, wood and points to their former values.
    anna.citizen().relocationPoints = points;
    ASSERT_TRUE(anna.call(request).Success);
    EXPECT_EQ(well.buildingUpgradeRank(), 1);
    EXPECT_EQ(wood(), woodBefore);
    EXPECT_EQ(anna.citizen().relocationPoints, pointsBefore);
}

// Follows a research from its start to the higher level, then a promotion that is paid with
// prestige.
TEST_F(PlayTest, researchesEndAndRanksRise)
{
    const StartResearchParams start{.researchType = getResearchOrder(1, anna.citizen().researches).front()};
    const int level = getResearchLevel(anna.citizen().researches, start.researchType);
    const int pointsBefore = anna.citizen().researchPoints;
    const auto begun = anna.call(start);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    EXPECT_EQ(begun.researchPoints, pointsBefore - 1);
    // Raises the rank so that the refusal can only come from the full queue. It goes back to 1
    // afterwards, because the promotion below starts from there.
    anna.citizen().rank = 100;  // the next level needs a higher rank
    EXPECT_EQ(anna.call(start).ErrorCode, toInt(ERROR_CODE_START_RESEARCH__QUEUE_FULL));
    anna.citizen().rank = 1;
    tickUntil(world, [&] { return world.now() >= begun.researchEndTime; });
    // The level is read after a request that follows the end of the research, as a client would
    // see it.
    anna.call(GetUserCurrenciesParams());
    EXPECT_EQ(getResearchLevel(anna.citizen().researches, start.researchType), level + 1);

    EXPECT_EQ(anna.call(RankUpParams()).ErrorCode, toInt(ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP));
    // Grants exactly the price of the promotion, so that 0 must remain.
    anna.citizen().prestigeLevel = getRankupPrestigeCost(1);
    const auto promoted = anna.call(RankUpParams());
    ASSERT_TRUE(promoted.Success);
    EXPECT_EQ(promoted.prestigeLevel, 0);
    EXPECT_EQ(anna.citizen().rank, 2);
    // The city keeps its own record of the player's rank, which has to follow the one in the
    // account.
    EXPECT_EQ(slotOf(anna).SR2_Rank(), 2);
}

TEST_F(PlayTest, theGuideTeachesAResearchToPlayersWithoutPoints)
{
    Citizen& record = anna.citizen();
    // Puts the player at the step of the guide that asks for this research, with no points to pay
    // for it and without the research itself. Playing on normally would be impossible from here.
    record.tutorialState = TutorialStates::Build_Research_Fish_Storage;
    record.researchPoints = 0;
    eraseFrom(record.researches, Researches::Fish_Warehouse_storage, &ResearchItem::researchItem);
    ASSERT_TRUE(anna.call(GetUserCurrenciesParams()).Success);  // each call updates the guide
    EXPECT_NE(record.tutorialState, TutorialStates::Build_Research_Fish_Storage);
    EXPECT_EQ(getResearchLevel(record.researches, Researches::Fish_Warehouse_storage), 1)
        << "otherwise the forum couldn't store fish";
}

// Trades 5 units back and forth. The wharf's stock has to return to its former value, but the
// coins must not.
TEST_F(PlayTest, wharvesBuyAndSellWithoutProfit)
{
    const Commodities goods = getWharfCommodityScrollOrder(city(), Commodities::nothing).front();
    slotOf(anna).setCommodity(goods, 0);
    anna.citizen().coinBase = 100;

    const float stock = getWharfStock(city(), goods);
    // The order sells unless `buy` is set, so the first attempt fails for want of goods.
    WharfTradeParams trade{.thisShardID = shardID, .commodity = goods, .amount = 5};
    EXPECT_EQ(anna.call(trade).ErrorCode, toInt(ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_RESOURCES));
    trade.buy = true;
    const auto bought = anna.call(trade);
    ASSERT_TRUE(bought.Success) << bought.ErrorCode;
    EXPECT_EQ(slotOf(anna).getCommodity(goods), 5);
    EXPECT_TRUE(getRecentTrade(slotOf(anna), goods)->isPurchase);  // makes the client show a cart
    EXPECT_EQ(getWharfStock(city(), goods), stock - 5);
    trade.buy = false;
    const auto sold = anna.call(trade);
    ASSERT_TRUE(sold.Success) << sold.ErrorCode;
    EXPECT_EQ(getWharfStock(city(), goods), stock);
    // Compares the coins after the purchase, after the sale and at the start. If buying cost 20
    // and selling returned 15, they would be 80, 95 and 100.
    EXPECT_LT(bought.coinBase, sold.coinBase);
    EXPECT_LT(sold.coinBase, 100) << "buying and selling brings no profit";
}

// Two players give the goods for an upgrade together, one of them begins it, and the other donor
// gets a report. The same request object is reused throughout, so its fields must be set again for
// each purpose.
TEST_F(PlayTest, docksGrowByDonations)
{
    Building docks = findByBuildingTypeList(city(), buildingTypes::Docks).front();
    const int rank = docks.buildingUpgradeRank();
    BuildingDonationsParams gift{.thisShardID = shardID,
                                 .thisBuildingID = docks.buildingID,
                                 .commodity = Commodities::fakeCommand_DoUpgrade};  // only begins the upgrade
    // Nothing has been given yet, so the command to upgrade is refused.
    EXPECT_EQ(anna.call(gift).ErrorCode, toInt(ERROR_CODE_BUILDING_DONATE__NOT_ENOUGH_RESOURCES));
    for (const auto& [commodity, needed] :
         getProductionBuildingUpgradeCosts(docks.Type(), rank, shardID, /*costReductionPercent=*/0).costs)
        for (Visitor* giver : {&anna, &bruno}) {
            slotOf(*giver).setCommodity(commodity, needed);
            // A price can also be in coins, which are kept in the player's record and not in the
            // city's store. So both are filled for every kind of goods.
            giver->citizen().coinBase = needed;
            gift.commodity = commodity;
            // Half of the price, rounded up, so that two gifts always cover it. If 5 are needed,
            // each gives 3 and the docks get 6.
            gift.amount = (needed + 1) / 2;
            const auto given = giver->call(gift);
            ASSERT_TRUE(given.Success) << given.ErrorCode;
            EXPECT_TRUE(given.historyData);
        }
    gift.commodity = Commodities::fakeCommand_DoUpgrade;
    // Tells the server which rank the player saw. Anna sends the same request after Bruno's, and
    // the stale rank keeps her from ordering another upgrade that she didn't mean.
    gift.currentBuildingRank = rank;
    ASSERT_TRUE(bruno.call(gift).Success);
    EXPECT_EQ(docks.buildingUpgradeRank(), rank + 1);
    EXPECT_EQ(anna.call(gift).ErrorCode, toInt(ERROR_CODE_GENERIC_MISMATCHED_VALUES)) << "Bruno was quicker";
    EXPECT_EQ(getShardHistory(city(), docks.buildingID).front().type, ShardHistoryTypes::Upgrade);
    const Report report = newestReport(world, anna.userID);
    EXPECT_EQ(report.reportType, typeOf(MoreReportTypes::City_DonationUsed));
    EXPECT_EQ(report.otherUsername, "Bruno");
    EXPECT_EQ(report.dataString, "Anna, Bruno") << "the donors";
    EXPECT_EQ(report.reportData2, rank + 1);
    EXPECT_TRUE(world.reports.listAfter(bruno.userID, 0, 1).empty()) << "the player who upgraded gets no report";

    wipeShardHistoryForForumID(city(), slotOf(bruno).ID);  // as if Bruno had left after the upgrade
    // Enters and reports another upgrade without any new gift. Anna's newest report must keep its
    // ID, so her earlier gift doesn't count a second time.
    addDonationUpgrade(city(), bruno.userID, docks.Type(), docks.buildingID);
    reportToDonors(world, city(), bruno.citizen(), docks);
    EXPECT_EQ(newestReport(world, anna.userID).reportID, report.reportID) << "Anna gave nothing for this level";
}

TEST_F(PlayTest, anUnusedWharfIsUnlockedAndAssignedToGoods)
{
    // isWharfUnlocked() is also true for a wharf that players may pay to open.
    const auto wharves = findAllWharfBuildings(city(), EmptyWharves::Include);
    const Building* unusedWharf = findWhere(wharves, [this](const Building& building) {
        return building.Type() == buildingTypes::Wharf_Empty && isWharfUnlocked(city(), building);
    });
    ASSERT_TRUE(unusedWharf);
    // Keeps the building itself and not the pointer into the list. It refers to the city's data,
    // so its type below shows what the requests have changed.
    const Building wharf = *unusedWharf;
    ChangeWharfTypeParams change{
        .thisShardID = shardID, .buildingID = wharf.buildingID, .buildType = buildingTypes::Wharf_Wood};
    EXPECT_EQ(anna.call(change).ErrorCode, toInt(ERROR_CODE_CHANGEWHARFTYPE__NOT_UPGRADED_TO_LEVEL_1));
    const BuildingDonationsParams gift{.thisShardID = shardID,
                                       .thisBuildingID = wharf.buildingID,
                                       .commodity = Commodities::fakeImperialPoints,
                                       .amount = getBuildingUnlockCost(wharf.Type())};
    // Gives Anna exactly the price, with nothing to spare.
    anna.citizen().imperialPointsOverflow = double(gift.amount);
    ASSERT_TRUE(anna.call(gift).Success);
    ASSERT_TRUE(anna.call(change).Success);
    EXPECT_EQ(wharf.Type(), buildingTypes::Wharf_Wood);
    // The first choice of goods was open to Anna, who paid for the wharf. Once it is assigned, a
    // change needs the leader or a deputy.
    change.buildType = buildingTypes::Wharf_Stone;
    EXPECT_EQ(anna.call(change).ErrorCode, toInt(ERROR_CODE_CHANGEWHARFTYPE__ONLY_LEADER_DEPUTY_CAN_CHANGE));
}

// Follows a claim through its refusals, a failed capture, a successful one and the strengthening
// of the new place. Legions, claims and residents are changed by hand between the requests, and
// temporary changes are undone before the final capture.
TEST_F(PlayTest, aCityGrowsByClaims)
{
    ASSERT_FALSE(world.places.ownedBy(shardID).empty()) << "a city begins with something around it";
    const int64_t ownPlace = world.places.ownedBy(shardID).front();
    const std::vector<int64_t> freePlaces = listFreePlaces(world, shardID);
    ASSERT_FALSE(freePlaces.empty());
    const int64_t freePlace = freePlaces.front();

    // A claim needs more points than the place holds.
    SpendIPOnTownClaimParams stake{.currentShardID = shardID, .targetShardID = freePlace, .numIPs = 1};
    EXPECT_EQ(anna.call(stake).ErrorCode, toInt(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NO_LEGION_PRESENT));
    // The legion has to stand before the place as an attacker. Bruno's stands there as a defender
    // and blocks the claim until it is moved away.
    standBefore(anna, freePlace, /*hostile=*/true);
    standBefore(bruno, freePlace, /*hostile=*/false);
    EXPECT_EQ(anna.call(stake).ErrorCode, toInt(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__DEFENDED));
    standBefore(bruno, ownPlace, /*hostile=*/false);
    // Legion and defence are now in order, so the missing points are the reason that remains.
    EXPECT_EQ(anna.call(stake).ErrorCode, toInt(ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP));
    anna.citizen().imperialPointsOverflow = 200;
    const AttemptTownCaptureParams capture{.currentShardID = shardID, .targetShardID = freePlace};
    ASSERT_TRUE(anna.call(stake).Success);
    EXPECT_EQ(anna.call(capture).ErrorCode, toInt(ERROR_CODE_ATTEMPT_TOWN_CAPTURE__NOT_ENOUGH_IPS));
    const int lowestClaim = getUnknownTownCaptureCost(freePlace);
    // The numbers build on each other. If the lowest claim were 20, the place would hold 19, the
    // city would claim 24, and 5 would remain after the capture.
    const int numHeld = lowestClaim - 1;  // points that the place holds
    constexpr int kNumLeft = 5;           // points of the claim that remain after the capture
    const int numClaimed = numHeld + kNumLeft;
    stake.numIPs = numClaimed - 1;  // one point has been accepted already
    EXPECT_EQ(anna.call(stake).currentClaims->front().numIPs, numClaimed) << "the refused points weren't spent";
    // Now Bruno's legion attacks as well, so what matters next is the city for which it fights.
    standBefore(bruno, freePlace, /*hostile=*/true);

    // Bruno's legion now comes from another city with a higher claim. So Anna's capture fails.
    constexpr int64_t kOtherCity = 1;
    legionOf(bruno).homeShard = kOtherCity;
    world.places.at(freePlace).claims.push_back({.claimerShardID = kOtherCity, .numIPs = 1000});
    const auto attempt = anna.call(capture);
    // The request itself is valid and succeeds. Whether the place was captured is a separate
    // answer.
    EXPECT_TRUE(attempt.Success && !attempt.captureSucceeded);
    // A client applies the reply to its own view of the places. After a failed attempt this must
    // not change the points of the place.
    Places annasView;
    annasView.at(freePlace).captureIPs = numHeld;
    AttemptTownCapture::apply(annasView, attempt);
    EXPECT_EQ(annasView.at(freePlace).captureIPs, numHeld) << "the place holds as many points as before";
    EXPECT_EQ(newestReport(world, anna.userID).reportType, ShardIdentifier::isResourceShard(freePlace)
                                                               ? ReportTypes::Town_Claim_Attack_Fail
                                                               : ReportTypes::Village_Claim_Attack_Fail);
    legionOf(bruno).homeShard = shardID;
    const auto highestClaimer = [&] {
        return world.placesAndLegions().highestClaim(world.places.at(freePlace), world.now()).claimerShardID;
    };
    // The other city's claim of 1000 is still there, but no legion before the place comes from it
    // any more. So it doesn't count, and Anna's city leads.
    EXPECT_EQ(highestClaimer(), shardID);
    world.places.at(kOtherCity).residents = {{.userID = bruno.userID}};
    EXPECT_EQ(highestClaimer(), kOtherCity) << "Bruno's legion also fights for his other suburb";
    // Undoes both changes. The foreign claim was added last, so pop_back() removes that one and
    // leaves the city's own.
    world.places.at(kOtherCity).residents.clear();
    world.places.at(freePlace).claims.pop_back();

    // The claim belongs to the city and not to the player who paid for it. Bruno captures with the
    // points that Anna staked.
    EXPECT_TRUE(bruno.call(capture).captureSucceeded);
    EXPECT_FALSE(anna.call(capture).captureSucceeded) << "a claim captures once";
    EXPECT_EQ(world.places.ownerOf(freePlace), shardID);
    EXPECT_EQ(world.places.at(freePlace).captureIPs, kNumLeft);
    // Only the player who captures the place gets this report. Its fields for a position, mapX and mapY, hold points.
    const Report report = newestReport(world, bruno.userID);
    EXPECT_EQ(std::tuple(report.mapX, report.mapY, report.reportData1, report.reportData2),
              std::tuple(numClaimed, numHeld, 0, 0))
        << "claimed, lost, and nobody's points in defence";
    // On a place that the city owns, staked points go straight to those it holds: 5 + 2 = 7.
    stake.numIPs = 2;
    EXPECT_TRUE(anna.call(stake).Success) << "the city can strengthen its new place";
    EXPECT_EQ(world.places.at(freePlace).captureIPs, kNumLeft + stake.numIPs);
}

/// Collectors are trained in a compound, the building `ExplorersCamp`.
TEST_F(PlayTest, collectorsBringTheGoodsOfTheCitysPlaces)
{
    const int64_t ownPlace = world.places.ownedBy(shardID).front();
    const MakeExplorersParams train{.thisShardID = shardID, .numToMake = 1};
    EXPECT_EQ(anna.call(train).ErrorCode, toInt(ERROR_CODE_MAKE_EXPLORER__MISSING_CAMP));
    // Turns an existing building into the compound, which saves placing one and waiting for it.
    building(anna, buildingTypes::FishFarm).set_Type(buildingTypes::ExplorersCamp);
    ASSERT_TRUE(anna.call(train).Success);
    const SendExplorersParams send{.thisShardID = shardID, .targetSettlement = ownPlace, .numToSend = 1};
    const auto sent = anna.call(send);
    ASSERT_TRUE(sent.Success) << sent.ErrorCode;
    // The only collector is on the way, so a second party can't leave until the first is back.
    EXPECT_EQ(anna.call(send).ErrorCode, toInt(ERROR_CODE_SEND_EXPLORER__NOT_ENOUGH_EXPLORERS_AVAILABLE));
    // Ticks until the player has no party left. It would not end well with a party that never
    // returns, so the number of parties must only fall.
    const auto awaitReturn = [&] { tickUntil(world, [&] { return anna.citizen().explorers.empty(); }); };
    const auto journeyTime = [](const Explorer& party) { return party.EndDate - party.StartDate; };
    const Explorer outwards = anna.citizen().explorers.front();
    tick(world, 200s);
    const CancelExplorersParams recall{.explorerID = outwards.ExplorersID};
    ASSERT_TRUE(anna.call(recall).Success);
    const Explorer homewards = anna.citizen().explorers.front();
    EXPECT_EQ(homewards.EndDate - world.now(), world.now() - outwards.StartDate) << "the way back is as long";
    // The start of a recalled party is moved back so that its position fits. If the way took 600 s
    // and the recall came after 200 s, the party would arrive in 200 s and count as having started
    // 400 s ago.
    EXPECT_EQ(journeyTime(homewards), journeyTime(outwards)) << "the map shows them where they turned round";
    awaitReturn();
    ASSERT_TRUE(anna.call(send).Success);
    // Taken from the reply to the first journey, which went to the same place.
    const Commodities goods = sent.shardExplorers->front().CommodityType;
    slotOf(anna).setCommodity(goods, 0);
    grantResearch(anna.citizen(), getCentralStorageResearchTypeFromCommodity(goods), 5);  // provides room for them
    awaitReturn();
    EXPECT_GT(slotOf(anna).getCommodity(goods), 0);
}

TEST_F(PlayTest, storesOnlyValidSeals)
{
    const ShieldDefinition design{.surroundColour = 3};
    // Two bytes don't make up a valid design, so the request must fail. The exported design is
    // then stored exactly as sent.
    SetShieldParams request{.shieldDef = Bytes{1, 2}};
    EXPECT_FALSE(anna.call(request).Success);
    request.shieldDef = exportToBytes(design);
    ASSERT_TRUE(anna.call(request).Success);
    EXPECT_EQ(anna.citizen().shield, request.shieldDef);
}

TEST_F(PlayTest, answersWithACitysStock)
{
    GetParentShardInfoParams question{.shardID = shardID};
    const auto stock = anna.call(question).resourceShardParentInfo;
    ASSERT_TRUE(stock);
    EXPECT_EQ(stock->commodities[size_t(Commodities::Wood)], 1000);
    EXPECT_GT(stock->battleRewardCaps[size_t(Commodities::Water)], 0);
    // This shard belongs to no city, so there is no stock to answer with.
    question.shardID = 1;
    EXPECT_EQ(anna.call(question).ErrorCode, toInt(ERROR_CODE_SHARD_INFO__NO_OWNING_CITY));
}

TEST_F(PlayTest, countsTheFirstViewOfAScreen)
{
    QuestActionParams request{.questAction = Quest_Actions::FlagScreenViewed};
    // Only the statistics from 50 to 57 count views of a screen.
    for (const auto& [statistic, isView] : {std::pair(49, false), {50, true}, {57, true}, {58, false}, {-1, false}}) {
        // Tries both ends of the range and the numbers just outside it. The negative one must be
        // refused too and not used as an index.
        request.data = statistic;
        EXPECT_EQ(anna.call(request).Success, isView) << statistic;
    }
    // The accepted numbers have each set a mark in Anna's record. The marks of other screens and
    // of other players stay unset.
    EXPECT_TRUE(anna.citizen().stats.SV_Fort && anna.citizen().stats.SV_Seal);
    EXPECT_FALSE(anna.citizen().stats.SV_Senate || bruno.citizen().stats.SV_Fort);

    // The request names no city, so the server has to find one from the player's record. Swapping
    // the entries moves Anna's city from the first to the second.
    std::swap(anna.citizen().cityData[0], anna.citizen().cityData[1]);
    request.data = 50;
    EXPECT_TRUE(anna.call(request).Success) << "also when the first city is lost and a later one isn't";
}

TEST_F(PlayTest, lettersReachTheirReaders)
{
    // The recipient is written in lower case and still found, although the player signed up as
    // Bruno.
    SendMailParams letter{.recipients = {{"bruno"}}, .title = "Salve", .body = "<b>Come to the forum.</b>"};
    ASSERT_TRUE(anna.call(letter).Success);
    EXPECT_TRUE(bruno.call(GetUserCurrenciesParams()).newMail);
    const auto mail = vectorOf(bruno.call(GetMailParams()).mail);
    ASSERT_EQ(mail.size(), 1u);
    EXPECT_EQ(mail.front().body, letter.body);
    // Fetching the letters has marked them as seen, so the sign for new mail is gone.
    EXPECT_FALSE(bruno.call(GetUserCurrenciesParams()).newMail);

    const DeleteMailParams removal{.mailID = mail.front().mailID};
    // The reply isn't checked here. What counts is that Bruno still has the letter.
    anna.call(removal);
    EXPECT_EQ(bruno.call(GetMailParams()).mail->size(), 1u) << "only the reader can delete a letter";

    letter.recipients = {"Nobody"};
    EXPECT_EQ(anna.call(letter).ErrorCode, toInt(ERROR_CODE_SEND_MAIL__INVALID_RECIPIENT));
    // The recipient is still the unknown one from before. As the reason now names the body, the
    // text is checked before the recipients.
    letter.body = " \n ";
    EXPECT_EQ(anna.call(letter).ErrorCode, toInt(ERROR_CODE_SEND_MAIL__INVALID_BODY)) << "a text without content";

    SendShardChatParams chat{.thisShardID = shardID, .body = "  "};
    // Spaces alone don't count as a message in the city's chat either.
    EXPECT_EQ(bruno.call(chat).ErrorCode, toInt(ERROR_CODE_CHAT__INVALID_MESSAGE_LENGTH));
    chat.body = "Who sells wood?";
    ASSERT_TRUE(bruno.call(chat).Success);
    const GetShardChatParams question{.thisShardID = shardID, .numToGet = 10};
    const auto lines = vectorOf(anna.call(question).chat);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines.front().userName, "Bruno");
}

}
