/*
 * Reads and changes the record of one player's slot in a shard: rank and votes, cards in play,
 * recent trades and collected cargoes. ShardResources is a handle, so functions that take it by
 * value still change the shard. Collections build up in thousandths of a cargo per collecting
 * forum until copyDailyCollectionData() turns them into yesterday's whole cargoes, which
 * countCollectionCargoes() adds up. Cards fill the entries from 0 without gaps, and adding and
 * removing both keep it so.
 */
#include "model/shard/PlayerSlots.h"

#include "base/DateTime.h"
#include "model/rules/Cards.h"
#include "model/rules/CityVotes.h"
#include "model/shard/Shard.h"

#include <algorithm>

namespace {

constexpr int kThousandthsPerCargo = 1000;
// Fits the 16 signed bits in which yesterday's cargoes of a collector are stored.
constexpr int kMaxCargoes = 32'000;
constexpr int kMaxInHistory = 50'001;  // stands for all larger amounts

// The stored count is clamped because it serves as the bound for card indexes, and card() is
// dereferenced without a check.
int numCards(const ShardResources& slot)
{
    return std::clamp<int>(slot.SR2_NextFreeCardSlot(), 0, ShardResources::SR_NUM_CITY_CARDS);
}

/// Rounds thousandths of a cargo down, but to one cargo at least if there are any.
int wholeCargoes(int thousandths)
{
    // 400 thousandths give 1 cargo, 2999 give 2, and zero or a negative amount gives 0.
    return thousandths < 1 ? 0 : std::clamp(thousandths / kThousandthsPerCargo, 1, kMaxCargoes);
}

// The record holds the duration in seconds, ShardInPlayCard in milliseconds. `index` has to be
// that of an existing entry.
ShardInPlayCard readCard(const ShardResources& slot, int index)
{
    const ShardCardEntry entry = *slot.card(index);
    return {index, entry.SR5_CardStart(), entry.SR3_CardDuration() * 1s / 1ms, entry.SR2_CardType(),
            entry.SR2_CardData()};
}

void writeCard(ShardResources& slot, int index, const ShardInPlayCard& card)
{
    ShardCardEntry entry = *slot.card(index);
    entry.set_SR2_CardType(card.cardType);
    entry.set_SR2_CardData(uint16_t(card.data));
    entry.set_SR5_CardStart(card.startTick);
    // Parts of a second are lost: 1999 ms are stored as 1 s.
    entry.set_SR3_CardDuration(int32_t(card.duration * 1ms / 1s));
}

}

void updateRankAndVotes(ShardResources slot, int rank, int64_t gameTick)
{
    slot.set_SR2_Rank(int16_t(rank));
    // Has to be read before the new number overwrites it, since the waiting time is scaled by the
    // ratio of the two.
    const int votesBefore = slot.SR1_VotesPerDay();
    const int votes = getCityVotesFromRank(rank) + slot.SR1_Status_IsLeader();
    slot.set_SR1_VotesPerDay(uint8_t(votes));

    const bool hasChanged = votes != votesBefore;
    // Leaving here also keeps the division by `votes` below from dividing by zero.
    if (votes == 0) {
        if (hasChanged) slot.set_SR5_NextVote(gameTick);  // no vote to wait for
        return;
    }
    // The remaining time until the next vote shrinks or grows with the interval between votes. If none was due, a whole
    // interval begins.
    const int64_t remaining = slot.SR5_NextVote() - gameTick;
    // With 6 hours left at 2 votes a day, a rise to 3 votes leaves 6 * 2 / 3 = 4 hours.
    if (hasChanged && votesBefore != 0 && remaining > 0)
        slot.set_SR5_NextVote(gameTick + remaining * votesBefore / votes);
    else if (hasChanged || slot.SR5_NextVote() == 0) slot.set_SR5_NextVote(gameTick + getCityVoteInterval(votes) / 1ms);
}

bool addCard(ShardResources slot, const ShardInPlayCard& card)
{
    const int firstFree = numCards(slot);
    // A full record refuses the card and stays unchanged.
    if (firstFree >= ShardResources::SR_NUM_CITY_CARDS) return false;
    writeCard(slot, firstFree, card);
    slot.set_SR2_NextFreeCardSlot(int16_t(firstFree + 1));
    return true;
}

std::vector<ShardInPlayCard> getShardInPlayCards(const ShardResources& slot)
{
    std::vector<ShardInPlayCard> cards;
    for (int index = 0; index < numCards(slot); ++index) cards.push_back(readCard(slot, index));
    return cards;
}

std::vector<ShardInPlayCard> removeExpiredCards(ShardResources slot, int64_t gameTick)
{
    std::vector<ShardInPlayCard> expired;
    std::vector<int> holes;
    for (ShardInPlayCard card : getShardInPlayCards(slot)) {
        if (card.isInPlay(gameTick)) continue;
        // readCard() doesn't fill in the owner, which the caller needs once the card has left the
        // slot.
        card.userID = slot.SR8_UserID();
        // The cards come in the order of their entries, so the holes are sorted, as the binary
        // search below requires.
        holes.push_back(card.slot);
        expired.push_back(card);
    }

    // The last remaining card moves into each hole. Client and server have to use the same order.
    int last = numCards(slot) - 1;
    // Example: of A B C D E, B and D have expired, so the holes are 1 and 3. E moves to 1; then
    // `last` skips 3 and stops at 2, below the second hole, which ends the loop. The new count of
    // 5 - 2 = 3 leaves A E C.
    for (const int hole : holes) {
        while (std::ranges::binary_search(holes, last)) --last;
        if (last < hole) break;
        writeCard(slot, hole, readCard(slot, last));
        --last;
    }
    // numCards() still gives the old count here, because moving cards doesn't change it.
    if (!expired.empty()) slot.set_SR2_NextFreeCardSlot(int16_t(numCards(slot) - int(expired.size())));
    return expired;
}

// Ends the card by setting its duration to 0 and leaves the removal to removeExpiredCards(). That
// removes other expired cards as well and may move the remaining ones, so entry numbers read
// earlier no longer hold.
void cancelShardCard(ShardResources slot, const ShardInPlayCard& card, int64_t gameTick)
{
    const auto entry = slot.card(card.slot);
    if (!entry) return;
    ShardInPlayCard ended = card;
    ended.duration = 0;
    writeCard(slot, card.slot, ended);
    removeExpiredCards(slot, gameTick + 1);  // a card expires one tick after its end
}

bool HasProductionCardInPlay(const ShardResources& slot)
{
    return std::ranges::any_of(getShardInPlayCards(slot), [](const ShardInPlayCard& card) {
        return getCardDefinition(card.cardType, CardEffectType::Production_Rate_Boost) != nullptr;
    });
}

void setRecentTrade(ShardResources slot, Commodities commodity, bool isPurchase, int64_t gameTick)
{
    auto trade = slot.trade(toInt(commodity));
    if (!trade || commodity == Commodities::nothing) return;
    trade->set_SR5_TradeStartTime(gameTick);
    trade->set_SR1_TradeDirection(isPurchase);
}

std::optional<RecentTrade> getRecentTrade(const ShardResources& slot, Commodities commodity)
{
    const auto trade = slot.trade(toInt(commodity));
    // A start time of 0 means that this commodity hasn't been traded.
    if (!trade || commodity == Commodities::nothing || trade->SR5_TradeStartTime() == 0) return {};
    return RecentTrade{.tick = trade->SR5_TradeStartTime(), .isPurchase = trade->SR1_TradeDirection()};
}

// For slot 5, forum 4 has index 3 and forum 6 has index 4. The own forum and numbers outside the
// shard give -1.
int getCollectionDataOffsetFromForumID(const ShardResources& slot, int otherForumID)
{
    if (otherForumID < 1 || otherForumID > ShardLayout::kNumPlayerSlots || otherForumID == slot.ID) return -1;
    // The fifteen indexes leave out the player's own forum.
    return otherForumID < slot.ID ? otherForumID - 1 : otherForumID - 2;
}

void addCurrentCollectionData(ShardResources slot, int forumID, double numCargoes)
{
    const int collector = getCollectionDataOffsetFromForumID(slot, forumID);  // the record ignores -1
    // Clamped first, because converting a double outside the range of int32_t is undefined. 2.5
    // cargoes become 2500.
    const auto amount = int32_t(std::clamp<double>(numCargoes * kThousandthsPerCargo, INT32_MIN, INT32_MAX));
    // A sum of more than 32 bits wraps around (the build uses -fwrapv).
    slot.set_SR4_CollectionData(collector, slot.SR4_CollectionData(collector) + amount);
}

void addCollectionsByOthers(ShardResources slot, Commodities commodity, int amount)
{
    const int index = toInt(commodity);
    if (index >= 1 && index < kCommoditiesInHistory)
        slot.set_SR4_CollectionAmount(index, slot.SR4_CollectionAmount(index) + amount);
}

// Moves a collector's amounts to the sums for former collectors, so that its index starts at zero
// again while yesterday's total stays the same. The sums have to be updated before the amounts are
// cleared.
void forgetCollector(ShardResources slot, int forumID)
{
    const int collector = getCollectionDataOffsetFromForumID(slot, forumID);
    slot.set_SR4_FormerCollectionData(slot.SR4_FormerCollectionData() + slot.SR4_CollectionData(collector));
    slot.set_SR4_YesterdaysFormerCollectionData(slot.SR4_YesterdaysFormerCollectionData() +
                                                slot.SR2_YesterdaysCollectionData(collector));
    slot.set_SR4_CollectionData(collector, 0);
    slot.set_SR2_YesterdaysCollectionData(collector, 0);
}

int getYesterdaysCollectionDataFromForumID(const ShardResources& slot, int forumID)
{
    return slot.SR2_YesterdaysCollectionData(getCollectionDataOffsetFromForumID(slot, forumID));
}

int countCollectionCargoes(const ShardResources& slot)
{
    // Today's thousandths don't count until copyDailyCollectionData() has converted them.
    int cargoes = slot.SR4_YesterdaysFormerCollectionData();
    for (int collector = 0; collector < ShardResources::kNumOtherPlayers; ++collector)
        cargoes += slot.SR2_YesterdaysCollectionData(collector);
    return cargoes;
}

void copyDailyCollectionData(Shard& shard, int slotID)
{
    auto slot = shard.getShardResourcePtr(slotID);
    if (!slot) return;
    for (int collector = 0; collector < ShardResources::kNumOtherPlayers; ++collector) {
        // Each collector is rounded separately: 400 and 2999 thousandths make 1 + 2 = 3 cargoes,
        // not 3.399.
        const int cargoes = wholeCargoes(slot->SR4_CollectionData(collector));
        slot->set_SR2_YesterdaysCollectionData(collector, int16_t(cargoes));
        slot->set_SR4_CollectionData(collector, 0);
    }
    slot->set_SR4_YesterdaysFormerCollectionData(wholeCargoes(slot->SR4_FormerCollectionData()));
    slot->set_SR4_FormerCollectionData(0);
    slot->set_SR1_CollectedCP(false);  // the player can claim the reward for these cargoes

    bool isAnyCollected = false;
    ShardVariables variables = shard.variables();
    for (int commodity = 0; commodity < kCommoditiesInHistory; ++commodity) {
        const int amount = slot->SR4_CollectionAmount(commodity);
        isAnyCollected |= amount > 0;
        // Zeros are written as well, so that a day without collections replaces the entry's
        // earlier value. The cap keeps large amounts within 16 unsigned bits.
        variables.set_VAR8_CollectionHistoryNew(historyIndexOf(slotID, commodity),
                                                uint16_t(std::min(amount, kMaxInHistory)));
    }
    if (!isAnyCollected) return;  // nothing to reset
    for (int commodity = 0; commodity < ShardResources::SR_NUM_CollectionsStored; ++commodity)
        slot->set_SR4_CollectionAmount(commodity, 0);
}

// Unused part of the agreed interface:

void clearCollectionData(ShardResources slot)
{
    // Clears today's and yesterday's cargoes, those of former collectors included, but leaves the
    // amounts by commodity.
    for (int collector = 0; collector < ShardResources::kNumOtherPlayers; ++collector) {
        slot.set_SR4_CollectionData(collector, 0);
        slot.set_SR2_YesterdaysCollectionData(collector, 0);
    }
    slot.set_SR4_FormerCollectionData(0);
    slot.set_SR4_YesterdaysFormerCollectionData(0);
    slot.set_SR1_CollectedCP(false);
}
