/*
 * Exercises the data a player has within a city: votes, cards in play, collections and trades, and
 * the number generator that has to agree with servers. The fixture's slot works on the data of its
 * shard, so what a function changes through the shard is visible through the slot. The tests set
 * stored fields first, call one rule and read the fields again.
 */
#include "base/Find.h"
#include "model/shard/PelluxRandom.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"

#include <gmock/gmock.h>

namespace {

// Dividing two durations gives a plain number, here 3'600'000 milliseconds.
constexpr int64_t kHour = 1h / 1ms;

struct Slot : testing::Test {
    static constexpr int kForumID = 5;
    Shard shard{1};
    // Initialized from the shard, which therefore has to be declared before it.
    ShardResources slot = *shard.getShardResourcePtr(kForumID);
};

TEST_F(Slot, waitsLongerForEachVoteIfThereAreFewer)
{
    // The remaining wait is scaled by the old number of votes over the new one: 6 hours * 15 / 10
    // = 9 hours, and for the leader 11 * 10 / 11 = 10. With no votes before, there is nothing to
    // scale, so a whole interval of 24 / 10 hours begins.
    const struct {
        int votesBefore;
        int rank;
        bool isLeader;
        int64_t waitBefore;
        int64_t votesAfter;
        int64_t waitAfter;
    } cases[] = {
        {15, 20, false, 6 * kHour, 10, 9 * kHour},   // fewer votes, a longer wait
        {10, 20, true, 11 * kHour, 11, 10 * kHour},  // the leader has one more
        {0, 20, false, 0, 10, 24 * kHour / 10},      // the first votes
        {10, 5, false, 6 * kHour, 0, 0},             // none any more
        {10, 20, false, 6 * kHour, 10, 6 * kHour},   // unchanged
    };
    constexpr int64_t kNow = 1'000'000;
    for (const auto& [votesBefore, rank, isLeader, waitBefore, votesAfter, waitAfter] : cases) {
        // All cases share one slot, so each sets every field that the rule reads.
        slot.set_SR1_VotesPerDay(uint8_t(votesBefore));
        slot.set_SR1_Status_IsLeader(isLeader);
        slot.set_SR5_NextVote(kNow + waitBefore);
        updateRankAndVotes(slot, rank, kNow);
        EXPECT_EQ(slot.SR1_VotesPerDay(), votesAfter);
        EXPECT_EQ(slot.SR5_NextVote() - kNow, waitAfter);
    }
}

TEST_F(Slot, fillsTheGapsOfExpiredCardsWithLaterOnes)
{
    slot.set_SR8_UserID(77);
    for (int i = 0; i < 50; ++i) {
        const bool isLong = i == 0 || i == 2 || i == 4;
        EXPECT_TRUE(addCard(slot, {.startTick = 1000, .duration = isLong ? 5000 : 1000, .cardType = Cards(100 + i)}));
    }
    // Fifty cards fill the slot, and one more is refused.
    EXPECT_FALSE(addCard(slot, {}));

    EXPECT_TRUE(removeExpiredCards(slot, 2000).empty());  // valid until the last moment
    // The short cards end at 1000 + 1000 = 2000 and are gone one tick later, while the three long
    // ones last until 6000.
    const auto expired = removeExpiredCards(slot, 2001);
    ASSERT_EQ(expired.size(), 47u);
    EXPECT_EQ(expired.front().userID, 77);
    // The gap at index 1 is filled with the last valid card, 104, and 102 stays at index 2.
    // Removal changes the order, so an index from before it can't be used afterwards.
    EXPECT_THAT(partOfEach(getShardInPlayCards(slot), &ShardInPlayCard::cardType),
                testing::ElementsAre(Cards(100), Cards(104), Cards(102)));

    cancelShardCard(slot, getShardInPlayCards(slot)[1], 3000);
    EXPECT_EQ(getShardInPlayCards(slot).size(), 2u);
    slot.set_SR2_NextFreeCardSlot(20'000);  // damaged image
    // The stored count is limited to the capacity, which keeps reads within the slot.
    EXPECT_EQ(getShardInPlayCards(slot).size(), 50u);
}

TEST_F(Slot, keepsTheCollectionsOfYesterday)
{
    // Each of the fifteen other players has an index; the player has none.
    EXPECT_EQ(getCollectionDataOffsetFromForumID(slot, 4), 3);
    EXPECT_EQ(getCollectionDataOffsetFromForumID(slot, kForumID), -1);
    EXPECT_EQ(getCollectionDataOffsetFromForumID(slot, 16), 14);

    const struct {
        int forumID;
        double collected;  // cargoes
        int stored;        // whole cargoes, at most 32'000; less than one counts as 1, less than a thousandth as 0
    } collections[] = {{1, 0.0005, 0}, {2, 0.999, 1}, {3, 1.999, 1}, {4, 40'000, 32'000}};
    for (const auto& [forumID, collected, stored] : collections) addCurrentCollectionData(slot, forumID, collected);
    addCurrentCollectionData(slot, kForumID, 100);  // the player's own forum doesn't count
    addCollectionsByOthers(slot, Commodities::Wood, 70'000);
    slot.set_SR1_CollectedCP(true);
    // Closes the day: today's amounts become yesterday's and are then cleared, so everything has
    // to be added before this call.
    copyDailyCollectionData(shard, kForumID);

    for (const auto& [forumID, collected, stored] : collections)
        EXPECT_EQ(getYesterdaysCollectionDataFromForumID(slot, forumID), stored) << forumID;
    // 0 + 1 + 1 + 32'000 whole cargoes.
    EXPECT_EQ(countCollectionCargoes(slot), 32'002);
    constexpr int kMaxInHistory = 50'001;  // stands for all larger amounts
    // Stored cities have this order, so the entry isn't found by the function that writes it.
    const int historyEntry = (kForumID - 1) * int(kNumCommodities) + toInt(Commodities::Wood);
    // The 70'000 collected by others exceed the largest value the history can show.
    EXPECT_EQ(shard.variables().VAR8_CollectionHistoryNew(historyEntry), kMaxInHistory);
    EXPECT_EQ(slot.SR4_CollectionAmount(1), 0);
    EXPECT_FALSE(slot.SR1_CollectedCP());
}

TEST_F(Slot, storesTheLastTradeInACommodity)
{
    EXPECT_FALSE(getRecentTrade(slot, Commodities::Iron));
    setRecentTrade(slot, Commodities::Iron, /*isPurchase=*/true, 99);
    EXPECT_TRUE(getRecentTrade(slot, Commodities::Iron)->isPurchase);
}

TEST(PelluxRandom, drawsTheSameNumbersAsServers)
{
    PelluxRandom random;
    EXPECT_THAT(std::vector(random.numbers().begin(), random.numbers().begin() + 5),
                testing::ElementsAre(1'345'814'258, 1'281'772'713, 1'894'667'920, 188'195'062, 1'043'687'647));
    EXPECT_EQ(random.numbers().back(), 1'960'080'179);
    // Each result is the next number modulo the limit: 1'345'814'258 % 100 = 58. Predicting
    // doesn't advance the sequence, so the first draw below returns 58 again.
    EXPECT_EQ(random.predictRandomNumber(100), 58);
    EXPECT_EQ(random.getRandomNumber(0), 0) << "without drawing a number";
    for (const int number : {58, 13, 20, 62, 47}) EXPECT_EQ(random.getRandomNumber(100), number);
    constexpr int kNumDrawn = 5;
    // A limit of 1 always gives 0 but still uses up a number, unlike a limit of 0. The loop thus
    // passes the rest of the list.
    for (size_t i = kNumDrawn; i < random.numbers().size(); ++i) random.getRandomNumber(1);
    EXPECT_EQ(random.getRandomNumber(100), 58) << "the numbers begin again";
    // With 2 for both distances, only the signs are left to chance.
    const IPoint moved = random.getRandomOfset({50, 50}, 2, 2);
    EXPECT_EQ(std::abs(moved.x - 50), 2);
    EXPECT_EQ(std::abs(moved.y - 50), 2);
}

}
