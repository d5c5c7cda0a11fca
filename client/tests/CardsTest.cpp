/*
 * Plays, buys, sells and opens cards with a client and a server side by side, and checks that both
 * end with the same cards, balances and effects. The client books an order at once, and the
 * server's answer later confirms or corrects it; several tests disturb the time in between with
 * lost, late or swapped answers. They move clock.now and call update() or tick() to let the sides
 * catch up. Changes through changeGoods() or citizen() reach the server alone, which is how a test
 * makes the two differ. Refusals gather in errors.
 */
#include "client/player/PlayerQuests.h"
#include "client/store/AccountGifts.h"
#include "client/store/CardCollection.h"
#include "client/tests/OnePlayer.h"
#include "model/actions/PlayCard.h"
#include "model/city/BuildTeams.h"
#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/ResearchQueue.h"
#include "world/tests/Records.h"

#include <QTemporaryDir>

#include <gmock/gmock.h>

#include <fstream>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto kAnyCard = Cards::Water_Production_Rate_Boost_Level_1;
// The tests count on its price of 10 aurei and on the five cards inside.
constexpr int kAnyPack = 1;
// Costs 50 aurei, more than the account holds in the test that has this order refused.
constexpr int kOtherPack = 2;

struct CardsTest : OneAccount {
    // Refers to a member of the base class, which is constructed before this one.
    CardCollection& cards = client.cardCollection;

    void SetUp() override
    {
        OneAccount::SetUp();
        // The time is set before the login, so the session starts with it.
        clock.now = 10s;
        logInAndEnter();
    }
    // Returns a copy of the record as it is now. Call it again after each change, and write with
    // changeGoods(), since edits to the copy would be lost.
    Account account() { return *world.accounts.findByName("Anna"); }
    int countOnServer(Cards card) { return countOf(account().goods.cards, toInt(card)); }
    /// Changes what the account owns, without telling the client.
    void changeGoods(const std::function<void(AccountGoods&)>& change)
    {
        ::changeGoods(world.accounts, "Anna", change);
    }
    /// Gives the account cards, and exactly 1,000 aurei to buy others.
    void give(Cards card, int count)
    {
        // The balance is set and not added to, so each call starts again from 1,000. It comes
        // before giveCards(), after which the client knows the account's new state; a later
        // changeGoods() stays hidden from it.
        changeGoods([](AccountGoods& goods) { goods.vavurod = 1000; });
        giveCards(world, *this, card, count);
    }
};

TEST_F(CardsTest, cardsHaveTheSameEffectOnClientAndServer)
{
    using enum Cards;
    allowEveryCard();
    // Both records start from zero, so that the gain has room and the two balances can be compared
    // after the cards are played.
    citizen().coinBase = client.user.coinBase = 0;
    citizen().tacticalPointBase = client.user.tacticalPointBase = 0;
    Shard& city = world.firstCity();
    // The forum stands in for a fort under repair. Two hours leave enough time for the card to
    // shorten, and the forum's building on the map later shows whether the repair there was
    // shortened as well.
    const CityDefenseSetups_Forts fort{.shardID = city.ShardID,
                                       .buildingID = city.findUserForum(client.user.userID),
                                       .repairEndTime = world.now() + 2h,
                                       .repairing = true};
    citizen().forts = client.user.Player::forts = {fort};  // the client has another member `forts`
    // Each function reads its value afresh, as it is called before and after the card is played.
    // The values are arranged so that a working card makes them grow.
    const struct {
        Cards card;
        std::function<double()> value;  // known to the client
    } cases[] = {
        {Coin_Boost_Minor_Level_1, [this] { return client.user.coinBase; }},
        {Research_Points_Boost_Level_1, [this] { return client.user.researchPoints; }},
        {Command_Point_Capacity_Boost_Level_1, [this] { return client.user.commandPointCap; }},
        {Tactical_Points_Boost_Minor_Level_1, [this] { return client.user.tacticalPointBase; }},
        {Fort_Build_Completion_Boost_Level_1,  // negative, since the card brings the end nearer
         [this] { return -double(client.user.Player::forts.front().repairEndTime.ticks); }},
        {Water_Commodity_Boost_Level_1,
         [this] {
             // The slot is looked up in each call, and the kind of goods comes from the card's
             // definition, so the test follows a change there.
             const auto slot = client.shards.citizen(client.user.userID);
             return double(slot->getCommodity(getCardDefinition(Water_Commodity_Boost_Level_1)->commodity));
         }},
        {Building_Build_Teams_Level_1, [this] { return double(client.user.AccountCardsActive().size()); }},
        {Building_Construction_Speed_Boost_Level_1,
         [this] {
             return getBuildingConstructionCardSpeedDivider(
                 *client.shards.playingShard(), client.shards.playingShard()->findPlayer(client.user.userID));
         }},
        {CityCentre_Hospital_Level_1,
         [this] {
             return double(
                 getCityInPlayCards(*client.shards.playingShard(), CardCityCentreSections::CityCentre_Hospital).size());
         }},
    };
    for (const auto& [card, value] : cases) {
        // Of two cards one must remain. With a single card, a client that drops its whole stock
        // would look right.
        give(card, 2);
        const double before = value();
        EXPECT_TRUE(play(card)) << nameOf(card) << ' ' << testing::PrintToString(errors);
        EXPECT_GT(value(), before) << nameOf(card);
        EXPECT_EQ(cards.GetCardCount(card), 1) << nameOf(card);
        EXPECT_EQ(countOnServer(card), 1) << nameOf(card);
    }
    EXPECT_EQ(client.user.coinBase, citizen().coinBase);
    EXPECT_THAT(errors, IsEmpty());
    // The repair is recorded twice, in ticks on the map and as a date in the player's record. Both
    // are turned into milliseconds left, and may differ by one second.
    const int64_t timeLeftOnMap = city.getBuildingPtr(fort.buildingID)->B5_RepairCompleteTime() - city.gameTick();
    EXPECT_NEAR(double(timeLeftOnMap), (citizen().forts.front().repairEndTime - world.now()) / 1ms, 1000);
    tick();
    // EXPECT_TRUE with a comparison keeps a failure short, where EXPECT_EQ would try to print both
    // cities.
    EXPECT_TRUE(image() == world.firstCity().innerSpace) << "the client shows the server's city";
}

// Asks the rule directly and plays nothing. One building takes on several types in turn, and each
// step removes or supplies just what a card needs, so the order of the steps matters.
TEST_F(CardsTest, aCardWithoutATargetIsRefused)
{
    using enum PlayCard::Lack;
    Shard& city = world.firstCity();
    // Takes the moment anew in each call, and sees the changes made to the city and the player
    // since the last one.
    const auto lackOf = [&](Cards card) { return PlayCard::findLack(city, client.user, client.deeds.moment(), card); };
    const auto buildings = city.getUserBuildings(client.user.userID);
    ASSERT_FALSE(buildings.empty());
    Building building = buildings.back();  // the forum; it stands for other buildings at first
    // Kept to turn the building back into the forum before the build teams are tried.
    const buildingTypes formerType = building.Type();
    // A well makes water but no silk, so the card for silk production lacks a producer. The card
    // for the silk store needs no producer, only the research for the store, which is cleared
    // next.
    building.set_Type(buildingTypes::Well);
    EXPECT_EQ(lackOf(Cards::Water_Production_Rate_Boost_Level_1), None);
    EXPECT_EQ(lackOf(Cards::Silk_Production_Rate_Boost_Level_1), Producers);
    EXPECT_EQ(lackOf(Cards::Silk_Warehouse_Capacity_Boost_Level_1), None);
    client.user.researches.clear();
    EXPECT_EQ(lackOf(Cards::Silk_Warehouse_Capacity_Boost_Level_1), Store);
    client.user.explorerHomes.clear();
    EXPECT_EQ(lackOf(Cards::Explorer_Speed_Boost_Level_1), Collectors);
    client.user.explorerHomes = {city.ShardID};
    EXPECT_EQ(lackOf(Cards::Explorer_Speed_Boost_Level_1), None);
    // The only collector is away for 90 minutes.
    client.user.Player::explorers = {{.ShardID = city.ShardID,
                                      .State = ExplorerStates::Return,
                                      .NumExplorers = 1,
                                      .EndDate = client.serverClock.getCurrentSystemTime() + 90min}};
    // This card would run out before the collector is back in 90 minutes. One that lasts 120
    // minutes leaves 30 in which it can be of use.
    EXPECT_EQ(lackOf(Cards::Explorer_Speed_Boost_Level_1), CollectorsInTime);
    EXPECT_EQ(lackOf(Cards::Explorer_Collection_Boost_Level_2), None) << "lasts two hours";
    client.user.Player::explorers.clear();
    building.set_Type(buildingTypes::Docks);
    building.set_buildingUpgradeRank(1);
    EXPECT_EQ(lackOf(Cards::ImportExport_CargoCapacity_Boost_Level_1), None);
    // The berth is busy for 90 * 60 * 1000 = 5,400,000 ticks. It exists, so the lack is one of
    // time and not of a building.
    building.set_B5_Dock_NextImport_Available_Tick(city.gameTick() + 90min / 1ms);
    EXPECT_EQ(lackOf(Cards::ImportExport_CargoCapacity_Boost_Level_1), BerthInTime);
    EXPECT_EQ(lackOf(Cards::Army_Speed_Boost_Level_1), None);

    EXPECT_EQ(lackOf(Cards::Fort_Onager_Fire_Rate_Boost_Level_1), Weapon);
    grantResearch(client.user, Researches::Fortification_Onager, 1);
    EXPECT_EQ(lackOf(Cards::Fort_Onager_Fire_Rate_Boost_Level_1), None);
    // Zero points are a lack, and a single point is enough.
    client.user.researchPoints = 0;
    EXPECT_EQ(lackOf(Cards::Research_Speed_Boost_Level_1), ResearchPoints);
    client.user.researchPoints = 1;
    EXPECT_EQ(lackOf(Cards::Research_Speed_Boost_Level_1), None);
    building.set_Type(buildingTypes::Hospital);
    building.set_buildingUpgradeRank(0);
    // Having the hospital isn't enough: it counts only once it is unlocked.
    EXPECT_EQ(lackOf(Cards::CityCentre_Hospital_Level_1), UnlockedBuilding);
    building.set_B1_Unlocked(true);
    EXPECT_EQ(lackOf(Cards::CityCentre_Hospital_Level_1), None);
    building.set_Type(formerType);
    // All build teams have a site. Only a card that lasts longer than the work can speed up what follows.
    building.set_B5_CompletionTime(city.gameTick() + 90min / 1ms);
    const ShardResources slot = *city.getUserShardResources(client.user.userID);
    // The teams are all sent to the same site, which is busy for 90 minutes. A card of 60 minutes
    // ends before a team is free; one of 120 minutes still helps with the next building.
    for (int team = 0; team < GameSettings::BASE_BUILD_TEAMS; ++team)
        ASSERT_TRUE(useBuildTeam(city, slot, building.buildingID));
    EXPECT_EQ(lackOf(Cards::Building_Construction_Speed_Boost_Level_1), BuildTeams) << "lasts an hour";
    EXPECT_EQ(lackOf(Cards::Building_Construction_Speed_Boost_Level_2), None) << "lasts two hours";
    // The same card had no lack in the city above, so the type of the shard makes the difference
    // here.
    const Shard island(placeOfType(ShardType::PLAYER_LEVEL_0_FEEDIN, {1, 1}));
    EXPECT_EQ(PlayCard::findLack(island, client.user, client.deeds.moment(), Cards::Army_Speed_Boost_Level_1),
              WayOffIsland);
}

/// The player has more command points than the cap allows, as after the end of a card that raised it.
TEST_F(CardsTest, commandPointsAboveTheCapAreShown)
{
    constexpr double kPoints = 300;
    // Only the server's record is raised. The client must learn the 300 points from the answer to
    // the card it plays, and must not cut them down to its cap.
    citizen().commandPointBase = kPoints;
    citizen().coinBase = client.user.coinBase = 0;
    give(Cards::Coin_Boost_Minor_Level_1, 1);
    EXPECT_TRUE(play(Cards::Coin_Boost_Minor_Level_1));  // any card: the answer contains the command points
    // Checks the premise: with a cap of 300 or more the test would prove nothing.
    EXPECT_LT(client.user.commandPointCap, kPoints);
    EXPECT_EQ(client.user.CommandPoints(), citizen().commandPoints());
}

TEST_F(CardsTest, aBonusOfCommandPointsLeavesACardLessRoom)
{
    constexpr auto kCard = Cards::Command_Point_Boost_Minor_Level_1;
    const Shard& city = *client.shards.playingShard();
    // A copy, so that the client's own player keeps its points.
    Player player = client.user;
    player.commandPointBase = 0;
    // Leaves room for exactly 3 points, with the bonus counted towards the cap. If a card gave 10,
    // for instance, 3 would be filled in and 7 lost.
    player.commandPointBonus = player.commandPointCap - 3;
    const auto filling = PlayCard::previewFilling(city, player, kCard);
    ASSERT_TRUE(filling);
    EXPECT_EQ(filling->after, player.commandPointCap);
    EXPECT_EQ(PlayCard::findLoss(city, player, kCard)->amount, getCardDefinition(kCard)->iEffectValue - 3);
}

TEST_F(CardsTest, cardsOfTheSameKindAreCombined)
{
    using enum Cards;
    using enum ErrorCodes;
    allowEveryCard();
    const Shard& city = *client.shards.playingShard();
    // No related card in play counts as kAccepted, so one table can hold both the free cards and
    // those that meet another.
    const auto outcome = [&](Cards card) {
        const auto cardInPlay = PlayCard::findInPlay(city, client.user, client.deeds.moment(), card);
        return cardInPlay ? cardInPlay->outcome : kAccepted;
    };
    // Sets up one card for each way of combining. Two of them belong to the player and two to the
    // city, which matters for the front() and back() of accountCards below.
    for (const Cards card : {Building_Build_Teams_Level_1, Fort_Tower_Fire_Speed_Boost_Level_1,
                             Building_Construction_Speed_Boost_Level_1, CityCentre_Hospital_Level_2}) {
        give(card, 1);
        ASSERT_TRUE(play(card)) << nameOf(card);
    }
    // Each new card, what happens to it, and how it differs from the one in play
    const std::pair<Cards, ErrorCodes> cases[] = {
        {Building_Build_Teams_Level_1, ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD},          // same card
        {Building_Build_Teams_Level_2, ERROR_CODE__PLAY_CARD__WILL_EXTEND_INPLAY_CARD},          // same effect
        {Command_Point_Capacity_Boost_Level_1, kAccepted},                                       // another group
        {Fort_Tower_Fire_Speed_Boost_Level_1, ERROR_CODE__PLAY_CARD__CARD_TYPE_ALREADY_INPLAY},  // can't be extended
        {Building_Construction_Speed_Boost_Level_3, ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD},  // stronger
        {CityCentre_Hospital_Level_1, ERROR_CODE__PLAY_CARD__WILL_QUEUE_INPLAY_CARD},                  // weaker
        {CityCentre_Hospital_Level_3, ERROR_CODE__PLAY_CARD__WILL_REPLACE_INPLAY_CARD},                // stronger
        {CityCentre_SenateHouse_Level_1, kAccepted},                                                   // other building
    };
    for (const auto& [card, expected] : cases) EXPECT_EQ(outcome(card), expected) << nameOf(card);
    // The card for towers lasts until an attack, which then gives it an end.
    const auto timeLeft = [&] {
        return PlayCard::findInPlay(city, client.user, client.deeds.moment(), Fort_Tower_Fire_Speed_Boost_Level_1)
            ->timeLeft;
    };
    EXPECT_TRUE(waitsForUse(timeLeft()));
    // The last of the player's own cards is the one for towers, because the cards for construction
    // and the hospital are held by the city.
    client.user.accountCards.back().endTime = client.serverClock.getCurrentSystemTime() + 10min;
    // Exact equality works because the clock stands still between the two lines.
    EXPECT_EQ(timeLeft(), 10min);

    // The first entry is the card for build teams. Its end is noted before the second card is
    // played, since the extension has to start from there and not from the present time.
    const DateTime end = client.user.accountCards.front().endTime;
    give(Building_Build_Teams_Level_2, 1);
    ASSERT_TRUE(play(Building_Build_Teams_Level_2));
    // Still two entries: the new card lengthens the existing one and adds none of its own.
    EXPECT_EQ(client.user.accountCards.size(), 2u);  // build teams and towers; the city holds the others
    EXPECT_EQ(client.user.accountCards.front().endTime,
              end + getCardDefinition(Building_Build_Teams_Level_2)->durationSecs * 1s);
}

/// A neighbour has played a card for the hospital a moment ago, and this client doesn't know it yet.
TEST_F(CardsTest, aNeighboursCardIsOnlyReplacedOnRequest)
{
    using enum Cards;
    allowEveryCard();
    Shard& city = world.firstCity();
    const auto inPlay = [&] {
        return getCityInPlayCards(city, CardCityCentreSections::CityCentre_Hospital).front().cardType;
    };
    // Queued in the server's city directly, so the client still believes that the place is free.
    ASSERT_TRUE(queueCityCard(city, CityCentre_Hospital_Level_1, PlayerID(2)));
    give(CityCentre_Hospital_Level_3, 1);
    // In the default mode a card in play is left alone. The refusal has to come without a loss:
    // the neighbour's card stays, and the player keeps the one that was offered.
    EXPECT_FALSE(play(CityCentre_Hospital_Level_3, CardPlayModes::defaultMode));
    EXPECT_EQ(inPlay(), CityCentre_Hospital_Level_1);
    EXPECT_EQ(cards.GetCardCount(CityCentre_Hospital_Level_3), 1);
    // Now the client learns of the neighbour's card. The default mode must refuse as before, while
    // play() without a mode replaces the card.
    tick();
    EXPECT_FALSE(play(CityCentre_Hospital_Level_3, CardPlayModes::defaultMode));
    EXPECT_TRUE(play(CityCentre_Hospital_Level_3));
    EXPECT_EQ(inPlay(), CityCentre_Hospital_Level_3);
}

TEST_F(CardsTest, aUsedCardCanBePlayedAgain)
{
    allowEveryCard();
    constexpr auto kShipment = Cards::ImportExport_Speed_Boost_OneShot_Level_1;
    give(kShipment, 2);
    ASSERT_TRUE(play(kShipment));
    // Client and server each keep a record of the card, so both must be marked as expired before
    // it is played again.
    for (Player* player : bothRecords(citizen(), client))
        player->accountCards.front().expired = true;  // the ship has arrived
    EXPECT_TRUE(play(kShipment)) << testing::PrintToString(errors);
}

/// A laptop sleeps with the world on it. The world extends the cards in play by this time.
TEST_F(CardsTest, aCardOutlastsTheServersAbsence)
{
    allowEveryCard();
    constexpr auto kBuildTeams = Cards::Building_Build_Teams_Level_1;  // for twelve hours
    give(kBuildTeams, 1);
    ASSERT_TRUE(play(kBuildTeams)) << testing::PrintToString(errors);
    // Longer than the twelve hours of the card, which would be over if the world didn't add the
    // time of its absence.
    constexpr auto kAbsence = 20h;
    clock.now += kAbsence;
    // The order is the point of the test: the client sees the clock 20 hours ahead before the
    // world has extended anything. It must still show the card once the world has caught up.
    update();  // the client wakes first
    skipTime(world, kAbsence);
    passSeconds(clock, *this, 2min, &world);
    ASSERT_EQ(client.user.AccountCardsActive().size(), 1u);
    EXPECT_EQ(client.user.accountCards.front().endTime, citizen().accountCards.front().endTime);
}

/// The player hasn't agreed to replace the stronger card.
TEST_F(CardsTest, aPrizeLeavesAStrongerCardInPlay)
{
    using enum Cards;
    allowEveryCard();
    const QuestProgress progress{.stageName = Quest_Stage_Name::Destroy_Barb_Huts_10, .data = 10};
    const QuestItem& quest = *getQuestItemData(progress.stageName);
    // Puts the quest back to its finished stage in both records, so that the same prize can be
    // claimed twice.
    const auto claim = [&] {
        for (Player* player : bothRecords(citizen(), client)) {
            player->quests.branchCombat = {progress};
            player->coinBase = 0;
        }
        // Stays empty if the callback isn't called. An empty optional equals neither true nor
        // false, so both checks of claim() would notice.
        std::optional<bool> hasPlayed;
        EXPECT_TRUE(client.quests.advanceQuest(quest, panel, [&](bool isPlayed) { hasPlayed = isPlayed; }));
        update();
        return hasPlayed;
    };
    const auto inPlay = [&] {
        const auto& cards = citizen().accountCards;
        return cards.empty() ? None : cards.front().cardType;
    };
    // With nothing in play the prize is played at once. The second time a card of level 5 is
    // there, so the prize of level 2 goes to the collection instead.
    EXPECT_EQ(claim(), true);
    EXPECT_EQ(inPlay(), Tactical_Points_Faster_Refresh_Level_2);
    give(Tactical_Points_Faster_Refresh_Level_5, 1);
    ASSERT_TRUE(play(Tactical_Points_Faster_Refresh_Level_5));
    EXPECT_EQ(claim(), false);
    EXPECT_EQ(inPlay(), Tactical_Points_Faster_Refresh_Level_5);
    EXPECT_EQ(countOnServer(Tactical_Points_Faster_Refresh_Level_2), 1) << "the card is kept";
}

TEST_F(CardsTest, aPackIsOpenedOnceDespiteLostAnswers)
{
    give(kAnyCard, 1);
    std::vector<Cards> received;
    int numOpened = 0;
    // Counts the openings, so that a repeated answer that shows the same pack twice would be
    // noticed.
    cards.opened = [&](const std::vector<Cards>& cards, int32_t) {
        received = cards;
        ++numOpened;
    };
    cards.BuyCardPack(kAnyPack, 2, panel, {});
    update();
    // Taken after the purchase of the packs and before the opening, so the difference is the
    // content of one pack.
    const int cardsBefore = cards.totalCards();
    // The server still handles the order, only its answer gets lost. Each attempt after the first
    // therefore asks for a pack that is already open, and must bring the same result without
    // opening another.
    http.loseAnswers("/pack/open");
    EXPECT_TRUE(cards.OpenCardPack(kAnyPack, 1));
    update();
    // The waits grow from one attempt to the next: just over one second here, just over three for
    // the third.
    clock.now += 1100ms;  // the second attempt, whose answer is lost, too
    update();
    EXPECT_EQ(numOpened, 0);
    http.keepAnswers();
    clock.now += 3100ms;  // the third attempt
    update();
    EXPECT_EQ(numOpened, 1);
    EXPECT_EQ(received.size(), 5u);
    EXPECT_EQ(cards.totalCards(), cardsBefore + 5);
    // The count so far came from the answer to the order. The full list must confirm it: five
    // cards more, and one of the two packs left.
    cards.refresh();
    update();
    EXPECT_EQ(cards.totalCards(), cardsBefore + 5) << "the account has the same cards";
    EXPECT_EQ(cards.getNumCardPacks(kAnyPack), 1);
    EXPECT_EQ(countOf(account().goods.packs, kAnyPack), 1);
}

TEST_F(CardsTest, aPrizeArrivesDespiteALostAnswer)
{
    constexpr auto kPrize = Cards::Battle_Rewards_Boost_Triumph_Noted_Level_1;
    const QuestProgress progress{.stageName = Quest_Stage_Name::Destroy_Barb_Huts_4, .data = 4};
    for (Player* player : bothRecords(citizen(), client)) player->quests.branchCombat = {progress};
    client.calls.repeatTime = 0s;  // the lost call isn't repeated
    http.loseAnswers("/rpc");
    ASSERT_TRUE(client.quests.advanceQuest(*getQuestItemData(progress.stageName), panel, {}));
    update();
    http.keepAnswers();
    // The server has handed out the prize although the client heard nothing. The client then has
    // to learn of the card from its regular exchange with the world.
    ASSERT_EQ(countOnServer(kPrize), 1);
    tick();
    EXPECT_EQ(cards.GetCardCount(kPrize), 1);
}

TEST_F(CardsTest, balancesAgreeWhenOneOfThreeOrdersIsRefused)
{
    give(kAnyCard, 3);
    // 25 aurei pay for the two packs at 10 each and leave 5, too little for the pack at 50. The
    // sale of the cards doesn't depend on aurei and goes through.
    changeGoods([](AccountGoods& goods) { goods.vavurod = 25; });  // the client still shows 1000
    cards.BuyCardPack(kAnyPack, 2, panel, {});
    cards.BuyCardPack(kOtherPack, 1, panel, {});
    cards.SellCards({kAnyCard, kAnyCard});
    // Checked before update(): the client deducts both orders at once, and so shows 1000 - 20 - 50
    // = 930 without any answer.
    EXPECT_EQ(client.user.vavurod, 1000 - 2 * 10 - 50);  // the prices of the packs
    update();
    EXPECT_THAT(errors, ElementsAre(ErrorCodes::ERROR_CODE__BUYCARDPACK__NOT_ENOUGH_VAVUROD));
    // The refused order must be undone without touching the others. The result is the account's
    // own balance of 5, not the client's 930 plus 50.
    EXPECT_EQ(client.user.vavurod, account().goods.vavurod);
    EXPECT_EQ(client.user.vavurod, 25 - 2 * 10);
    EXPECT_EQ(client.user.cardPoints, account().goods.cardPoints);
    EXPECT_EQ(cards.getNumCardPacks(kAnyPack), 2);
    EXPECT_EQ(cards.getNumCardPacks(kOtherPack), 0);
    EXPECT_EQ(cards.GetCardCount(kAnyCard), 1);
}

/// On a slow line the answer may be older than an order, which the client has deducted already.
TEST_F(CardsTest, onlyNewAureiArePurchases)
{
    give(kAnyCard, 1);
    std::vector<int32_t> purchases;
    client.session.purchased = [&](int32_t aurei) { purchases.push_back(aurei); };
    http.isSlow = true;
    // The question goes out while the account has 1,000 aurei, but its answer is held back until
    // the pack is ordered.
    client.session.openedPaymentPage();  // asks for the balance
    update();
    cards.BuyCardPack(kAnyPack, 1, panel, {});
    http.isSlow = false;
    // The late answer says 1,000 while the client shows 990. The difference of 10 is the price of
    // the pack and must not be reported as a purchase.
    update();
    EXPECT_THAT(purchases, IsEmpty());
    EXPECT_EQ(client.user.vavurod, 1000 - 10);

    changeGoods([](AccountGoods& goods) { goods.vavurod += 100; });
    passSeconds(clock, *this, 33s);  // until the next question
    EXPECT_THAT(purchases, ElementsAre(100));

    changeGoods([](AccountGoods& goods) { goods.vavurod += 200; });
    cards.SellCards({kAnyCard});  // its answer makes the client ask for the balance
    update();
    // The second purchase is reported as 200, not as 300: what was reported before doesn't count
    // again.
    EXPECT_THAT(purchases, ElementsAre(100, 200));
}

/// A server may refuse without a code. With kAccepted the text would be shown as a note.
TEST_F(CardsTest, aRefusalWithoutACodeIsAnError)
{
    give(kAnyCard, 1);
    // Replaces the server's answer on its way to the client, for sales only. The body has a
    // message but no error code.
    http.changeAnswer = [this](HttpAnswer& answer) {
        if (http.path.ends_with("/card/sell")) answer = {400, R"({"message":"No."})"};
    };
    cards.SellCards({kAnyCard});
    update();
    EXPECT_THAT(errors, ElementsAre(ErrorCodes::ERROR_CODE_GENERIC_UNKNOWN_ERROR));
}

/// The player has used cards and packs on another machine. This machine learns of it with the first refusal.
TEST_F(CardsTest, aRefusedOrderUpdatesTheCards)
{
    // Each order by itself must reveal that the cards and packs are gone. The loop therefore
    // restores and removes them before each one.
    const std::function<void()> orders[] = {[this] { cards.SellCards({kAnyCard}); }, [this] { play(kAnyCard); },
                                            [this] { cards.OpenCardPack(kAnyPack, 1); }};
    for (const auto& order : orders) {
        // The pack is added first, because give() brings the client up to date with both.
        changeGoods([](AccountGoods& goods) { addTo(goods.packs, kAnyPack, 1); });
        give(kAnyCard, 1);
        ASSERT_TRUE(cards.GetCardCount(kAnyCard) == 1 && cards.getNumCardPacks(kAnyPack) == 1);
        // Removes the goods on the server alone, as if they were used elsewhere.
        changeGoods([](AccountGoods& goods) {
            goods.cards.clear();
            goods.packs.clear();
        });
        errors.clear();
        order();
        update();
        // One order must bring one error, even though the client's picture of both cards and packs
        // was wrong.
        EXPECT_EQ(errors.size(), 1u);
        clock.now += 11s;  // the client refreshes uncertain data every ten seconds
        update();
        EXPECT_EQ(cards.totalCards(), 0);
        EXPECT_EQ(cards.getNumCardPacks(kAnyPack), 0);
    }
}

/// The list was made before the card was played, and arrives after it.
TEST_F(CardsTest, anOlderListDoesntBringAPlayedCardBack)
{
    give(kAnyCard, 1);
    // The number that the delayed list will contain. Applying that list blindly would raise the
    // count back to it after the card is played.
    const int held = cards.GetCardCount(kAnyCard);
    http.isSlow = true;  // the account server's answers, but not the world's
    cards.refresh();
    EXPECT_TRUE(play(kAnyCard)) << testing::PrintToString(errors);
    http.isSlow = false;
    update();
    // Passes the ten seconds after which uncertain data is fetched again, so the final count has
    // also been through a newer list.
    clock.now += 11s;
    update();
    EXPECT_EQ(cards.GetCardCount(kAnyCard), held - 1);
    EXPECT_EQ(countOnServer(kAnyCard), held - 1);
}

/// On a slow line, the purchase still waits for the answer to an earlier order when the player plays the card.
TEST_F(CardsTest, aCardCanBePlayedBeforeItsPurchaseHasArrived)
{
    // Set before give(), so that the client knows of the points and lets the player buy.
    changeGoods([](AccountGoods& goods) { goods.cardPoints = 1000; });
    give(kAnyCard, 1);
    const std::vector card{kAnyCard};
    http.isSlow = true;  // the account server's answers, but not the world's
    // The only card is sold and bought back, so playing it depends on two orders that are still
    // open.
    cards.SellCards(card);
    cards.BuyCards(card);
    int numPlayed = 0;
    // Accepted at once, although the account doesn't have the card yet. The callback adds 1 for a
    // success only, so it shows whether the card was really played.
    ASSERT_TRUE(cards.PlayCard(kAnyCard, CardPlayModes::replace, panel, [&](bool isPlayed) { numPlayed += isPlayed; }));
    update();
    // The client books 1 - 1 + 1 - 1 = 0 while the answers are still held back.
    EXPECT_EQ(cards.GetCardCount(kAnyCard), 0);
    http.isSlow = false;
    update();
    // Exactly one play: the order had to wait for the purchase, and must be neither dropped nor
    // sent twice with success.
    EXPECT_EQ(numPlayed, 1) << testing::PrintToString(errors);
    EXPECT_EQ(countOnServer(kAnyCard), 0);
}

TEST_F(CardsTest, theNewestBalanceCountsWhenAnswersPassEachOther)
{
    give(kAnyCard, 3);
    std::string firstAnswer;
    http.changeAnswer = [&](HttpAnswer& answer) {
        if (!http.path.ends_with("/card/sell")) return;
        if (firstAnswer.empty()) firstAnswer = answer.body;
        else answer.body = firstAnswer;  // as if the first sale's answer arrived last
    };
    cards.SellCards({kAnyCard});
    cards.SellCards({kAnyCard});
    update();
    // Makes sure that the hook saw a sale. If the path had changed, no answer would be swapped and
    // the next check would pass for nothing.
    EXPECT_FALSE(firstAnswer.empty());
    EXPECT_EQ(client.user.cardPoints, account().goods.cardPoints);
}

TEST_F(CardsTest, aGiftArrivesThoughItsPanelHasClosed)
{
    const QTemporaryDir folder;
    // The codes are read from this file. The line below leaves the dates and the number of uses
    // empty, and gives 100 aurei, two cards and one topper. The folder is removed with its content
    // at the end of the test.
    world.worlds.offerCodes.file = folder.filePath("gifts.tsv").toStdString();
    // 601 is Water_Commodity_Boost_Level_1.
    std::ofstream(world.worlds.offerCodes.file) << "code\tfrom\tuntil\tuses\taurei\tcardPoints\tcards\tpacks\ttoppers\n"
                                                   "SATURNALIA\t\t\t\t100\t\t601 2\t\t1016\n";
    const int aureiBefore = client.user.vavurod;
    const int cardsBefore = cards.GetCardCount(Cards::Water_Commodity_Boost_Level_1);
    const size_t toppersBefore = client.user.skins.size();
    {
        // Ends with the block, before update() delivers the answer. The callback belongs to the
        // panel, but the goods belong to the account and must arrive without it.
        const Lifetime shopPanel;
        redeemCode(client, "SATURNALIA", shopPanel, [](const CodeRedemptionRewards*, const std::string&) {});
    }
    update();
    EXPECT_EQ(client.user.vavurod, aureiBefore + 100);
    EXPECT_EQ(cards.GetCardCount(Cards::Water_Commodity_Boost_Level_1), cardsBefore + 2);
    EXPECT_EQ(client.user.skins.size(), toppersBefore + 1);
}

TEST_F(CardsTest, dailyCardsComeBackAndSlotsOpenInOrder)
{
    give(kAnyCard, 1);  // and the aurei for a third slot
    EXPECT_EQ(cards.GetNumFinishedDailyCards(), 2);
    int numTaken = 0;
    // Adds up the cards that really arrive, so an attempt without success leaves the count as it
    // is.
    const auto openCard = [&](int slot) {
        cards.OpenDailyCard(slot, panel, [&](const auto& received) { numTaken += int(received.size()); });
        update();
    };
    openCard(0);
    // Slot 0 has just been used, and slot 2 is still locked, so only two of these four attempts
    // bring a card.
    openCard(0);
    openCard(1);
    openCard(2);
    EXPECT_EQ(numTaken, 2);
    constexpr int kHour = 1h / 1s;
    constexpr int kLocked = -1;
    // The waits are 43,200 and 28,800 seconds. The three slots that were not unlocked show -1
    // instead of a time.
    EXPECT_THAT(cards.secondsUntilDailyCards(), ElementsAre(12 * kHour, 8 * kHour, kLocked, kLocked, kLocked));
    const int cost = GetVevovoCostForFreeCardSlot(2);
    cards.UnlockNextDailyCardSlot(panel, {});
    update();
    EXPECT_EQ(client.user.vavurod, 1000 - cost);
    http.isSlow = true;
    openCard(2);
    EXPECT_TRUE(cards.isSlotOrdered(2));
    http.isSlow = false;
    // The first order for this slot was held back by the slow line. Together the two must bring a
    // single card, which makes three in all.
    openCard(2);  // as from a shop that was opened again
    EXPECT_EQ(numTaken, 3);
    EXPECT_FALSE(cards.isSlotOrdered(2));
    // The attempts on the used and the locked slot must pass without a message, too.
    EXPECT_THAT(errors, IsEmpty());
}

}
