/*
 * Checks the rules of promotions, of the researches that ranks and politics open, and of the
 * player's seal. A promotion is predicted by the client and then confirmed by the server, so
 * setRank() prepares both records alike, and they are compared after anna.update(). Other tests
 * call the rules directly, with a player or a moment made up for the case, and need no answer from
 * the server.
 */
#include "base/Find.h"
#include "client/profile/RankGifts.h"
#include "client/tests/OnePlayer.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetShield.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"

#include <gmock/gmock.h>

using enum ErrorCodes;

namespace {

struct RankAndSealTest : OnePlayer {
    /// Gives the player a rank and the prestige for the next one.
    void setRank(int rank)
    {
        constexpr double kSurplus = 70'000;  // remains after the promotion
        const double prestige = getRankupPrestigeCost(rank) + kSurplus;
        // Both sides must start alike: the client checks and shows the promotion from its own
        // record, while the server decides by the citizen's.
        citizen().rank = client.user.rank = rank;
        citizen().prestigeLevel = client.user.prestigeLevel = prestige;
    }
};

TEST_F(RankAndSealTest, aPromotionGivesTheSameOnClientAndServer)
{
    setRank(9);
    const Player before = client.user;
    int answers = 0;
    EXPECT_TRUE(client.act<RankUp>({}, anna.panel, [&](const RankUp_ReturnData& reply) {
        ++answers;
        const RankGifts gifts = giftsBetween(before, client.user, reply.coinsAdded);
        EXPECT_TRUE(contains(gifts, Commodities::fakeReserchPoints, &RankGifts::value_type::first));
    }));
    EXPECT_EQ(client.user.rank, 10) << "shown at once";
    anna.update();
    // Also proves that the checks inside the callback have run.
    EXPECT_EQ(answers, 1);
    const Citizen& record = citizen();
    EXPECT_EQ(client.user.rank, record.rank);
    EXPECT_EQ(client.user.prestigeLevel, record.prestigeLevel);
    EXPECT_EQ(client.user.researchPoints, record.researchPoints);
    EXPECT_EQ(client.user.relocationPoints, record.relocationPoints);
    EXPECT_EQ(client.user.coinBase, record.coinBase);
    EXPECT_EQ(record.relocationPoints - before.relocationPoints, 10);
}

TEST_F(RankAndSealTest, lossesAreKnownInAdvance)
{
    setRank(9);
    Player player = client.user;
    player.coinBase = player.commandPointBase = player.tacticalPointBase = 0;
    EXPECT_THAT(RankUp::findLosses(player), testing::IsEmpty());
    player.coinBase = 1e9;
    // One tactical point still fits, no command point does, and the coins are beyond their cap.
    // Just the coins are reported as a loss.
    player.tacticalPointBase = player.tacticalPointCap - 1;
    player.commandPointBase = player.commandPointCap;
    const std::vector<Loss> losses = RankUp::findLosses(player);
    ASSERT_EQ(losses.size(), 1u) << "points aren't listed, since they refill by themselves";
    EXPECT_EQ(losses.front().commodity, Commodities::fakeCoin);
    // Gifts are cut to the free room: of 4 tactical points 1 remains. A gift that doesn't fit at
    // all stays in the list with 0.
    const RankGifts gifts = giftsThatFit({{Commodities::fakeCoin, 100}, {Commodities::fakeTacticalPoints, 4}}, player);
    EXPECT_EQ(gifts, (RankGifts{{Commodities::fakeCoin, 0}, {Commodities::fakeTacticalPoints, 1}}));
    player.commandPointBase = 0;
    player.commandPointBonus = getCommandPointCap(player) - 5;  // a bonus takes room, too
    // The bonus leaves 5 points free, and the new rank raises the cap, so its increase counts as
    // room as well. The sum has to stay below 25, or the gift would fit entirely and show no
    // limit.
    const int room = 5 + int(GameSettings::CommandPointsCapIncreasePerRank);
    EXPECT_EQ(giftsThatFit({{Commodities::fakeCommandPoints, 25}}, player),
              (RankGifts{{Commodities::fakeCommandPoints, room}}));
}

/// The reply with the new rank is lost, so the client reads the rank from the city.
TEST_F(RankAndSealTest, theNewRankSurvivesALostAnswer)
{
    setRank(9);
    client.game.PlayingShardID = world.firstShardID();
    // Loses the answers of this path alone. The server still promotes the player, as the rank in
    // its record shows below.
    anna.http.loseAnswers("/rpc");
    EXPECT_TRUE(client.act<RankUp>({}));
    tick(1min);  // until the client no longer repeats the call
    ASSERT_EQ(citizen().rank, 10);
    anna.http.keepAnswers();
    tick(2min);
    EXPECT_EQ(client.user.rank, 10);
}

TEST_F(RankAndSealTest, theRegionLimitsTheRank)
{
    constexpr bool kOnIsland = true;
    constexpr bool kInItaly = false;
    const auto check = [&](int rank, bool isIsland, double missingPrestige = 0) {
        setRank(rank);
        // Replaces the surplus of setRank() by the exact cost, so that a single missing point of
        // prestige decides: rank 99 may rise with the full cost, but not with one less.
        client.user.prestigeLevel = getRankupPrestigeCost(rank) - missingPrestige;
        client.user.cityData[0].thisShardID = world.firstShardID();  // in Italy; on the island this city doesn't matter
        Moment moment = client.deeds.moment();
        return RankUp::check(client.user, {moment.now, moment.map, moment.settings, isIsland});
    };
    EXPECT_EQ(check(14, kOnIsland), kAccepted);
    EXPECT_EQ(check(15, kOnIsland), ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_AT_RANK_CAP);
    EXPECT_EQ(check(99, kInItaly), kAccepted);
    EXPECT_EQ(check(99, kInItaly, 1), ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP);
    EXPECT_EQ(check(100, kInItaly), ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_IN_PROVINCE_LEVEL_1);
    // Rank 100 is refused because of its province; at the highest rank the cap is named instead.
    EXPECT_EQ(check(GameSettings::MAXIMUM_RANK, kInItaly), ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_AT_RANK_CAP);
}

TEST_F(RankAndSealTest, politicsUnlockTheResearchOfGods)
{
    Player player;
    // The first level unlocks Ceres, the second one Mercury.
    completeResearch(player, Researches::Senate_Politics);
    // Each call completes one more level. Two calls reach Mercury; Vulcan would need a third.
    completeResearch(player, Researches::Senate_Politics);
    EXPECT_EQ(getResearchLevel(player.researches, Researches::Senate_God_Mercury_Worship), 1);
    EXPECT_EQ(getResearchLevel(player.researches, Researches::Senate_God_Mercury_Devotion), 1);
    EXPECT_EQ(getResearchLevel(player.researches, Researches::Senate_God_Vulcan_Worship), 0);
}

TEST_F(RankAndSealTest, aSealOnlyUsesOwnedSkins)
{
    // The seal is accepted unchanged, so each refusal below comes from the one part that change()
    // replaces.
    const auto check = [&](auto change) {
        ShieldDefinition seal;
        seal.charges.emplace_back().chargeID = toInt(ShieldElements::Sun1);
        change(seal);
        const SetShieldParams request{.shieldDef = exportToBytes(seal)};
        return client.check<SetShield>(request);
    };
    EXPECT_EQ(check([](auto&) {}), kAccepted);
    EXPECT_EQ(check([](auto& seal) { seal.surround = uint8_t(ShieldElements::Border7); }),
              ERROR_CODE__GET_SHIELD__ITEM_NOT_UNLOCKED);
    EXPECT_EQ(check([](auto& seal) { seal.backgroundColour = toInt(ShieldColours::purple); }),
              ERROR_CODE__GET_SHIELD__ITEM_NOT_UNLOCKED);
    EXPECT_EQ(check([](auto& seal) { seal.charges.front().chargeID = toInt(ShieldElements::Eagle); }),
              ERROR_CODE__GET_SHIELD__ITEM_NOT_UNLOCKED);
    // Two bytes don't form a definition; that is reported with a code of its own, apart from
    // locked items.
    const SetShieldParams broken{.shieldDef = Bytes{1, 2}};
    EXPECT_EQ(client.check<SetShield>(broken), ERROR_CODE__GET_SHIELD__INVALID_DATA);
}

TEST(RankGifts, aRankOnlyListsResearchesThatItUnlocks)
{
    using enum Researches;
    const std::vector<ResearchItem> politician{{.researchItem = Senate_Politics, .level = 1}};
    EXPECT_THAT(researchesOpenedBy(40, {}), testing::ElementsAre(Iron_Production, Senate_Politics))
        << "researches of gods need politics";
    // Rank 60 would open it, but it also needs politics, so the list depends on the researches
    // passed in.
    EXPECT_FALSE(contains(researchesOpenedBy(60, {}), Senate_Fanaticism));
    EXPECT_TRUE(contains(researchesOpenedBy(60, politician), Senate_Fanaticism));
    // Newcomers begin with some researches of later ranks.
    const std::vector<ResearchItem> newcomer{{.researchItem = Explorers_MaxPerCity, .level = 1}};
    EXPECT_FALSE(contains(researchesOpenedBy(2, newcomer), Explorers_MaxPerCity));
    EXPECT_EQ(upcomingResearches(1, newcomer).size(), 12u) << "others take its place";
}

}
