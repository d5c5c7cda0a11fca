/*
 * Checks what happens on client and server when players move a city, found a second one or lose
 * one. Orders go through the client's cityMoves, which can refuse at once by returning false; an
 * order it takes has its effect once update() has carried the call and its reply. The other
 * player's client sees the change after readNews(). Losses are made on the server with loseCity(),
 * so the client keeps its old state until it asks again, which the tests bring about by moving the
 * clock and calling cityOwnership or legions.
 */
#include "base/Find.h"
#include "client/tests/SharedEmpire.h"
#include "loc/tests/LoadTexts.h"
#include "model/actions/NewHome.h"
#include "model/city/Occupants.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Explorers.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using enum ErrorCodes;

namespace {

/// Two players who move to another city.
struct NewHomeTest : SharedEmpire {
    /// Returns the players whom the client shows in a city, by slot; 0 = nobody.
    static std::vector<int64_t> residentsIn(const Client& client, int64_t shardID)
    {
        std::vector<int64_t> users;
        // Empty slots are kept as 0 instead of being skipped, so that an index into the result is
        // the display slot. Tests look up a player with mapForumSlotToDisplaySlot().
        for (const auto& occupant : client.empire.GetVillageMapDataFromShardID(shardID)->occupancyData())
            users.push_back(occupant ? occupant->userID : 0);
        return users;
    }
    /// Gives the player the permission and the coins for a move to the inner empire, on client and server.
    void allowMove(EmpirePlayer& player, int cityID, int fund)
    {
        // The client checks an order by its own record before it sends anything, and the server
        // decides by its own one. If only one of them were changed, the two sides would disagree
        // about the same move.
        for (Player* record : bothRecords(player.citizen(), player.client)) {
            record->cityData[cityID].allowedProvinceLevel = kInnerEmpire;
            record->relocationFund = fund;
        }
    }
    // This is the number that an order carries. It must go through mapForumSlotToDisplaySlot()
    // before it can be used as an index into residentsIn().
    static constexpr int kAnySlot = 3;            // of a forum
    static constexpr int kAmpleFund = 3'000'000;  // enough for any move
};

// Two refused attempts come first, one without the permission and one without coins. Then a paid
// move succeeds, and the rest follows each possession to the new city.
TEST_F(NewHomeTest, aCityMovesWithAllItsPossessions)
{
    const int64_t home = world.firstShardID();
    const int64_t target = findEmptyCity(world, kInnerEmpire);
    const int32_t legionID = anna.citizen().legions.front().legionID;
    const auto moveTo = [&](int64_t city) { return anna.client.cityMoves.relocateCity(home, city, kAnySlot); };
    // No update() runs between this attempt and the check of the errors, so both refusals come
    // from the client itself.
    EXPECT_FALSE(moveTo(target));
    const int priceBefore = getNextHomeCost(anna.client.user, world.map);
    allowMove(anna, kFirstHome, /*fund=*/0);
    EXPECT_EQ(getNextHomeCost(anna.client.user, world.map), priceBefore) << "the price is known before the permission";
    EXPECT_FALSE(moveTo(target));
    EXPECT_THAT(anna.errors, ElementsAre(ERROR_CODE__MOVE_SHARDS__PROVINCELEVEL_TOO_HIGH,
                                         ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_DENARII_IN_FUND));
    // This price is for one particular target, while getNextHomeCost() names a price without a
    // target. Both must agree, or the player would be told a wrong sum beforehand.
    const int price = getMovingCost(anna.client.user, world.map, home, target);
    ASSERT_GT(price, 0);
    EXPECT_EQ(priceBefore, price);
    // The surplus of 7 shows that the price is taken exactly once: the fund must hold 7 coins
    // after the move.
    allowMove(anna, kFirstHome, price + 7);
    // Two entries for the old city on both sides. After the move countCollectors() must find the
    // same two in the target.
    anna.citizen().explorerHomes = anna.client.user.explorerHomes = {home, home};
    // An explorer who is still travelling when the move begins, because his journey ends an hour
    // from now. The client gets the same record through import().
    anna.citizen().explorers = {{.ExplorersID = 1, .UserID = anna.client.user.userID, .ShardID = home}};
    anna.citizen().explorers.front().EndDate = world.now() + 1h;
    anna.client.user.explorers.import(anna.citizen().explorers);
    // A neighbour collected cargoes from Anna yesterday. The move pays Anna's reward for them in command points.
    constexpr int kCargoes = 30;
    // Only the server's city is changed here. The client's bonus can therefore only grow by what
    // the server tells it.
    world.firstCity().getUserShardResources(anna.client.user.userID)->set_SR2_YesterdaysCollectionData(0, kCargoes);
    const double bonus = anna.citizen().commandPointBonus;
    // True only means that the order is on its way. The following update() brings the answer that
    // changes the client's records.
    ASSERT_TRUE(moveTo(target));
    anna.update();
    for (const Player* player : bothRecords(anna.citizen(), anna.client))
        EXPECT_EQ(player->commandPointBonus, bonus + getCommandPointsFromCollectionCargoes(kCargoes));

    EXPECT_EQ(anna.client.user.relocationFund, 7);
    EXPECT_EQ(anna.client.game.PlayingShardID, target);
    EXPECT_TRUE(anna.client.user.cities.isUserShard(target));
    EXPECT_FALSE(anna.client.user.cities.isUserShard(home));
    const auto residents = residentsIn(anna.client, target);
    // The order named forum slot 3, but residents are listed by display slot, hence the
    // conversion.
    EXPECT_EQ(residents[mapForumSlotToDisplaySlot(kAnySlot, /*isRome=*/false)], anna.client.user.userID);
    readNews();
    // Anna's client knew the new city from the reply to her order, Bruno's learns of it from the
    // news. Comparing both lists finds any difference between the two sources.
    EXPECT_EQ(residentsIn(anna.client, target), residentsIn(bruno.client, target))
        << "the file contains the same as the reply";
    EXPECT_FALSE(contains(residentsIn(bruno.client, home), anna.client.user.userID));
    ASSERT_TRUE(anna.client.shards.playingShard());
    const Shard& city = *anna.client.shards.playingShard();
    EXPECT_EQ(city.findUserForum(anna.client.user.userID), plotOfForumSlot(city.ShardID, kAnySlot));

    for (const Player* player : bothRecords(anna.citizen(), anna.client))
        EXPECT_EQ(countCollectors(*player, target), 2) << "while their compound waits in the vault";
    for (const Player* player : bothRecords(anna.citizen(), anna.client))
        EXPECT_TRUE(player->explorers.empty()) << "they needn't finish their journey";
    for (const auto flag : NotificationStates::kVaultFlags) {  // signs lead the player to the vault
        EXPECT_FALSE(anna.client.user.getNotificationFlag(flag));
        EXPECT_FALSE(getFlagState(anna.citizen().notificationFlags, flag));
    }

    // The legion waits outside the new city and still belongs to its barracks.
    const Legion& moved = *anna.client.user.legions.getLegion(legionID);
    // Home and destination both name the new city, but the current place is -1. The legion is thus
    // assigned to the city without standing in it, and the server lists its ID among the transient
    // items.
    EXPECT_EQ(moved.homeShard, target);
    EXPECT_EQ(moved.destShard, target);
    EXPECT_EQ(moved.currentShard, -1);
    EXPECT_TRUE(contains(anna.citizen().transientItems, legionID, &TransientUserData::data));
    EXPECT_EQ(anna.citizen().legions.size(), 1u);

    // The next move is only possible after a week.
    allowMove(anna, kFirstHome, kAmpleFund);
    // The permission and the ample fund rule out the two earlier reasons for a refusal. Their
    // errors are still in the list, so only the last entry is compared.
    EXPECT_FALSE(anna.client.cityMoves.relocateCity(target, findEmptyCity(world, kInnerEmpire), kAnySlot));
    EXPECT_EQ(anna.errors.back(), ERROR_CODE__MOVE_SHARDS__MOVE_TOO_SOON);
}

// Each player first makes a move whose call gets lost and then repeats it successfully. Anna
// starts from the city's scene and Bruno from the empire map, as the loading screen must work from
// both.
TEST_F(NewHomeTest, theGameIsHiddenUntilTheNewCityHasArrived)
{
    const int64_t home = world.firstShardID();
    const int64_t target = findEmptyCity(world, kInnerEmpire);
    anna.client.scenes.OpenShardScene();
    bruno.client.scenes.OpenEmpireMap();
    for (EmpirePlayer* player : {&anna, &bruno}) {
        allowMove(*player, kFirstHome, kAmpleFund);
        std::vector<bool> loadingScreens;  // true = was shown, false = was hidden
        // The replacement has to run the continuation itself, since the client hands over its next
        // step in it. Otherwise the move would stop at the loading screen.
        player->client.scenes.showLoadingScreen = [&](bool isShown, const auto& then) {
            loadingScreens.push_back(isShown);
            if (then) then();
        };
        player->http.loseCalls();
        // 0, so that the call isn't repeated
        const auto repeatTime = std::exchange(player->client.calls.repeatTime, 0s);
        // Both move to the same city, and Anna has already taken slot 3 when it is Bruno's turn.
        const int slot = player == &anna ? 3 : 4;
        ASSERT_TRUE(player->client.cityMoves.relocateCity(home, target, slot));
        player->update();
        EXPECT_THAT(loadingScreens, ElementsAre(true, false)) << "the move has failed";

        player->http.keepAnswers();
        player->client.calls.repeatTime = repeatTime;
        ASSERT_TRUE(player->client.cityMoves.relocateCity(home, target, slot));
        // The screen is shown as soon as the order is given, before update() carries the call.
        EXPECT_THAT(loadingScreens, ElementsAre(true, false, true));
        player->update();
        // Only the hidings are counted: one after the failed move and one after the successful
        // one. Further showings in between would not matter.
        EXPECT_EQ(std::ranges::count(loadingScreens, false), 2);
        EXPECT_TRUE(player->client.scenes.IsInShardScene());
        EXPECT_EQ(player->client.shards.playingShard()->ShardID, target);
        // The earlier function refers to loadingScreens, which ends with this round of the loop,
        // while the client lives on. It must be replaced before that.
        player->client.scenes.showLoadingScreen = [](bool, const auto& then) {
            if (then) then();
        };
    }
}

// The server carries out the move, but the client receives an error in place of the answer. It
// must still find out that the move succeeded.
TEST_F(NewHomeTest, aMoveSucceedsThoughTheAnswerIsLost)
{
    const int64_t target = findEmptyCity(world, kInnerEmpire);
    allowMove(anna, kFirstHome, kAmpleFund);
    bool isLost = false;
    anna.http.changeAnswer = [&](HttpAnswer& answer) {
        // The answer is spoilt only when the server already has Anna in the target city. Spoiling
        // an earlier one would test a move that never took place.
        const bool hasMoved = anna.http.path == "/rpc" && homeOf(anna.citizen()) == target;
        if (!hasMoved || isLost) return;
        answer = {500, "fault"};
        // Later answers pass unchanged, so that the client can learn the result from one of them.
        isLost = true;
    };
    bool hasArrived = false;
    ASSERT_TRUE(anna.client.cityMoves.relocateCity(world.firstShardID(), target, kAnySlot, anna.panel,
                                                   [&](bool hasMoved) { hasArrived = hasMoved; }));
    anna.update();
    EXPECT_TRUE(hasArrived);
    EXPECT_EQ(anna.client.game.PlayingShardID, target);
    // A block that remained after the lost answer would keep the player from changing cities.
    EXPECT_FALSE(anna.client.shards.BlockingShardChange);
}

TEST_F(NewHomeTest, oneOfTwoGetsThePlotThatBothWant)
{
    const int64_t target = findEmptyCity(world, kInnerEmpire);
    for (EmpirePlayer* player : {&anna, &bruno}) allowMove(*player, kSecondHome, kAmpleFund);
    constexpr int kSlot = 5;
    std::vector<std::pair<std::string, bool>> outcomes;
    const auto foundCity = [&](EmpirePlayer& player, const std::string& name) {
        // The name is captured by value because the parameter refers to a temporary string, which
        // is gone when the reply arrives. The outcomes are listed in the order in which the
        // replies come.
        return player.client.cityMoves.foundCity(target, kSlot, kSecondHome, player.panel,
                                                 [&, name](bool isFounded) { outcomes.emplace_back(name, isFounded); });
    };
    ASSERT_TRUE(foundCity(anna, "Anna"));
    ASSERT_TRUE(foundCity(bruno, "Bruno"));
    // Both orders are given before any reply is delivered, so neither client knows of the other's
    // wish. Updating and delivering in turns lets the two orders overlap, where a complete
    // update() of one player would finish hers first.
    anna.client.update();
    bruno.client.update();
    while (anna.http.deliver() | bruno.http.deliver()) {  // not ||, so that both receive their replies
        anna.client.update();
        bruno.client.update();
    }
    // Bruno's order is refused at once. Anna's takes a second step, in which the city is founded.
    EXPECT_THAT(outcomes, ElementsAre(testing::Pair("Bruno", false), testing::Pair("Anna", true)));
    EXPECT_THAT(bruno.errors, ElementsAre(ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE));
    // A refused founding costs nothing.
    EXPECT_EQ(bruno.client.user.relocationFund, kAmpleFund);
    // Bruno takes another place in the same city; then both players have two cities.
    readNews();  // which contains Anna's new city
    const auto residents = residentsIn(bruno.client, target);
    EXPECT_EQ(residents[mapForumSlotToDisplaySlot(kSlot, /*isRome=*/false)], anna.client.user.userID);
    // The free slot is looked up in the server's world, as slot 5 now belongs to Anna.
    ASSERT_TRUE(
        bruno.client.cityMoves.foundCity(target, findFreeSlot(world, bruno.client.user.userID, target), kSecondHome));
    bruno.update();
    readNews();
    EXPECT_EQ(residentsIn(anna.client, target), residentsIn(bruno.client, target));
    for (EmpirePlayer* player : {&anna, &bruno}) {
        EXPECT_EQ(player->client.user.cities.NumPlayerCities(), 2);
        for (const Player* record : bothRecords(player->citizen(), player->client))
            EXPECT_TRUE(record->freeMigrateUsed) << "only the player of a single city has a free move";
        // The goods are read from the server's city, which must have given each newcomer some wood
        // to start with.
        const auto slot = world.city(target)->shard.getUserShardResources(player->client.user.userID);
        ASSERT_TRUE(slot);
        EXPECT_GT(slot->getCommodity(Commodities::Wood), 0);
        EXPECT_EQ(player->citizen().legions.size(), 1u) << "a further city brings no legion";
    }
    EXPECT_FALSE(anna.client.cityMoves.foundCity(target, kAnySlot, kSecondHome)) << "Anna has it already";
}

/// The first step reserves a plot for a minute; the second one needs the reservation.
TEST_F(NewHomeTest, aPlotIsReservedForAMinute)
{
    const int64_t target = findEmptyCity(world, kInnerEmpire);
    for (EmpirePlayer* player : {&anna, &bruno}) allowMove(*player, kSecondHome, kAmpleFund);
    enum class Step { Reserve, Settle };
    // The calls are sent directly instead of through cityMoves, which takes both steps by itself.
    // In this way each step can be tried alone, in the wrong order or too late.
    const auto requestPlot = [&](EmpirePlayer& player, int slot, Step step) {
        const AddUserToShardParams request{
            .thisShardID = target, .slot = slot, .cityID = kSecondHome, .preAllocate = step == Step::Reserve};
        auto code = kAccepted;
        player.client.calls.send(CallKind::question(), request, player.panel,
                                 [&](const AddUserToShard_ReturnData& reply) {
                                     code = reply.Success ? kAccepted : ErrorCodes(reply.ErrorCode);
                                 });
        player.update();
        return code;
    };
    // Nobody has reserved the plot yet, so settling is refused for want of a reservation.
    EXPECT_EQ(requestPlot(anna, kAnySlot, Step::Settle), ERROR_CODE_ADD_USER_TO_SHARD__NOT_PRE_ALLOCATED);
    // Slots count from 0, so the number of slots is itself one past the last slot. The server
    // answers it like an occupied plot.
    EXPECT_EQ(requestPlot(anna, ShardLayout::kNumPlayerSlots, Step::Reserve), ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE);
    EXPECT_EQ(requestPlot(anna, kAnySlot, Step::Reserve), kAccepted);
    EXPECT_EQ(requestPlot(bruno, kAnySlot, Step::Reserve), ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE);
    // Anna's reservation runs out here and Bruno takes the plot. Her second step then fails with
    // NO_SPACE instead of NOT_PRE_ALLOCATED, because the plot is now held for somebody else.
    tick(1min);
    EXPECT_EQ(requestPlot(bruno, kAnySlot, Step::Reserve), kAccepted);
    EXPECT_EQ(requestPlot(anna, kAnySlot, Step::Settle), ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE);
    // Neither a reservation nor a failed second step takes coins from the fund.
    EXPECT_EQ(anna.citizen().relocationFund, kAmpleFund);
}

TEST_F(NewHomeTest, theLegionOfALostSuburbHasNoPlace)
{
    readNews();
    Client& client = anna.client;
    // Player::legions has the records; client.user.legions is the class that looks them up.
    ASSERT_TRUE(isInCity(client.user.Player::legions.front()));
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    clock.now += 200s;  // CityOwnership only asks after a pause
    // The empty list stands for empire data in which Anna has no city any more. It contradicts the
    // client's own list, and this makes the client ask the server.
    client.cityOwnership.updateUserShardsFromEmpireData(/*currentUserShards=*/{});
    anna.update();
    const Legion& legion = client.user.Player::legions.front();
    EXPECT_LT(placeOf(legion), 1);
}

/// The client asks for its legions at most every 18 seconds. News that comes in between must not get lost.
TEST_F(NewHomeTest, aLegionIsAskedForLaterIfTheLastQuestionWasTooRecent)
{
    readNews();
    const Legion& legion = anna.client.user.Player::legions.front();
    const auto refresh = [this] {
        anna.client.user.legions.forceLegionRefillRefresh();
        anna.update();
    };
    // Twenty seconds are more than the pause of 18, so the first refresh really asks. From then on
    // the pause runs again, and the refresh after the loss falls into it.
    clock.now += 20s;
    refresh();
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    refresh();
    ASSERT_TRUE(isInCity(legion)) << "the last question was too recent";
    // No new refresh is requested here. The one that came too early must have been remembered and
    // be made up for once the pause is over.
    tick(20s);
    EXPECT_FALSE(isInCity(legion));
}

TEST_F(NewHomeTest, theLossOfTheLastCityIsToldOnce)
{
    readNews();
    Client& client = anna.client;
    int numMessages = 0;
    client.showMessage = [&](const std::string&, const std::string&, const std::function<void()>&) { ++numMessages; };
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Captured);
    clock.now += 200s;  // CityOwnership only asks after a pause
    // The first round takes place during a battle and must keep the message back. The second one
    // has no battle, so the message that is still owed appears.
    for (const bool isInBattle : {true, false}) {
        // The value is copied, since the client keeps this function after the loop variable has
        // ended.
        client.isFightingBattle = [=] { return isInBattle; };
        client.cityOwnership.updateUserShardsFromEmpireData(/*currentUserShards=*/{});
        anna.update();
        EXPECT_EQ(numMessages, isInBattle ? 0 : 1) << "a message would cover the battle";
    }
    clock.now += 200s;
    // Both ways of learning about the cities are tried again after another pause, and neither may
    // raise the count above 1.
    client.cityOwnership.updateUserShardsFromEmpireData(/*currentUserShards=*/{});
    client.cityOwnership.refresh();
    anna.update();
    EXPECT_EQ(numMessages, 1) << "further answers don't repeat it";
}

/// After a lost answer the client asks for its cities by itself, before the empire's file shows the loss.
TEST_F(NewHomeTest, aLossIsToldWhicheverAnswerBringsIt)
{
    readNews();
    Client& client = anna.client;
    int numMessages = 0;
    client.showMessage = [&](const std::string&, const std::string&, const std::function<void()>&) { ++numMessages; };
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    client.calls.repeatTime = 0s;  // the lost call isn't repeated
    anna.http.loseCalls();
    // This call is the one that gets lost. Nothing in the test tells cityOwnership about the loss
    // before the client has asked on its own.
    client.user.legions.forceLegionRefillRefresh();
    anna.update();
    anna.http.keepAnswers();
    clock.now += 200s;
    anna.update();
    // The client already knows of the loss here, although updateUserShardsFromEmpireData() hasn't
    // been called yet.
    ASSERT_TRUE(client.user.cities.getUserShardIDs().empty());
    EXPECT_EQ(client.user.evictionBlockInfo.size(), 1u) << "the player can't settle there again for a while";
    // The empire's file reports the loss afterwards, twice. The player must have been told exactly
    // once after either file.
    for (int file = 0; file < 2; ++file) {
        client.cityOwnership.updateUserShardsFromEmpireData(/*currentUserShards=*/{});
        anna.update();
        EXPECT_EQ(numMessages, 1);
    }
    EXPECT_FALSE(isInCity(client.user.Player::legions.front())) << "the legion has lost its home";
}

/// The first refusal tells the client until when the city is closed to the player.
TEST_F(NewHomeTest, aCityStaysClosedToWhomItHasEvicted)
{
    const int64_t home = world.firstShardID();
    readNews();
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    // The client must know that it has lost the city before it can found one as its first home
    // again.
    anna.client.cityOwnership.refresh();
    anna.update();
    readNews();
    // Messages about the loss itself don't belong to the check below, which expects the refusal
    // alone.
    anna.errors.clear();
    // A free slot is chosen so that the eviction is the only reason left for a refusal.
    anna.client.cityMoves.foundCity(home, findFreeSlot(world, anna.client.user.userID, home), kFirstHome);
    anna.update();
    EXPECT_THAT(anna.errors, ElementsAre(ERROR_CODE_ADD_USER_TO_SHARD__EVICTION_BLOCKED_FROM_CITY));
    EXPECT_GT(evictionBlockEnd(anna.client.user, home), anna.client.serverClock.getCurrentSystemTime());
}

/// An open page asks for the goods of the suburb until the client has been told of the loss.
TEST_F(NewHomeTest, aPageOfALostSuburbCausesNoError)
{
    const int64_t home = world.firstShardID();
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    anna.errors.clear();
    // The client hasn't been told of the loss, so it still asks for goods in a city where the
    // server no longer has Anna. The player must not see an error for that.
    anna.client.user.stocks.getUserShardForumCommoditiesFromAnywhere(home, &world.firstCity());
    anna.update();
    EXPECT_THAT(anna.errors, testing::IsEmpty());
}

TEST_F(NewHomeTest, evictionsAreAnnouncedWithTheirTime)
{
    // The message is put together from the texts, and the check looks for the "3d" in it.
    loadTexts();
    readNews();
    Client& client = anna.client;
    std::string message;
    client.showMessage = [&](const std::string&, const std::string& text, const std::function<void()>&) {
        message = text;
    };
    // Without a notice in the city's data nothing may be shown.
    client.cityOwnership.showEvictionWarnings();
    EXPECT_EQ(message, "");
    // The notice is written into the client's record alone, as showEvictionWarnings() is checked
    // here without any answer from the server.
    PlayerCityData& suburb = client.user.cityData[0];
    suburb.evictionNoticeReason = EvictionReasons::Eviction;
    // The extra minute keeps the time left above three full days: 72 hours and 1 minute still give
    // "3d" when the rest is cut off.
    suburb.evictionNoticeTime = client.serverClock.getCurrentSystemTime() + 3 * 24h + 1min;
    client.cityOwnership.showEvictionWarnings();
    EXPECT_THAT(message, testing::HasSubstr("3d"));
}

}
