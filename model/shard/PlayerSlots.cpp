#include "model/shard/PlayerSlots.h"

#include "base/DateTime.h"
#include "model/rules/Cards.h"
#include "model/rules/CityVotes.h"
#include "model/shard/Shard.h"

#include <algorithm>

namespace {

constexpr int kNumOtherPlayers = 15;
constexpr int kThousandthsPerCargo = 1000;
constexpr int kMaxCargoes = 32'000;
constexpr int kMaxInHistory = 50'001;  // stands for all larger amounts

int numCards(const ShardResources& resources)
{
    return std::clamp<int>(resources.SR2_NextFreeCardSlot(), 0, ShardResources::SR_NUM_CITY_CARDS);
}

/// Rounds thousandths of a cargo down, but to one cargo at least if there are any.
int wholeCargoes(int thousandths)
{
    return thousandths < 1 ? 0 : std::clamp(thousandths / kThousandthsPerCargo, 1, kMaxCargoes);
}

ShardInPlayCard readCard(const ShardResources& resources, int index)
{
    const ShardCardEntry entry = *resources.card(index);
    return {index, entry.SR5_CardStart(), entry.SR3_CardDuration() * 1s / 1ms, entry.SR2_CardType(),
            entry.SR2_CardData()};
}

void writeCard(ShardResources& resources, int index, const ShardInPlayCard& card)
{
    ShardCardEntry entry = *resources.card(index);
    entry.set_SR2_CardType(card.cardType);
    entry.set_SR2_CardData(uint16_t(card.data));
    entry.set_SR5_CardStart(card.startTick);
    entry.set_SR3_CardDuration(int32_t(card.duration * 1ms / 1s));
}

}

void updateRankAndVotes(ShardResources resources, int rank, int64_t gameTick)
{
    resources.set_SR2_Rank(int16_t(rank));
    const int votesBefore = resources.SR1_VotesPerDay();
    const int votes = getCityVotesFromRank(rank) + resources.SR1_Status_IsLeader();
    resources.set_SR1_VotesPerDay(uint8_t(votes));

    const bool hasChanged = votes != votesBefore;
    if (votes == 0) {
        if (hasChanged) resources.set_SR5_NextVote(gameTick);  // no vote to wait for
        return;
    }
    // The remaining time until the next vote shrinks or grows with the interval between votes. If none was due, a whole
    // interval begins.
    const int64_t remaining = resources.SR5_NextVote() - gameTick;
    if (hasChanged && votesBefore != 0 && remaining > 0)
        resources.set_SR5_NextVote(gameTick + remaining * votesBefore / votes);
    else if (hasChanged || resources.SR5_NextVote() == 0)
        resources.set_SR5_NextVote(gameTick + getCityVoteInterval(votes));
}

bool addCard(ShardResources resources, const ShardInPlayCard& card)
{
    const int firstFree = numCards(resources);
    if (firstFree >= ShardResources::SR_NUM_CITY_CARDS) return false;
    writeCard(resources, firstFree, card);
    resources.set_SR2_NextFreeCardSlot(int16_t(firstFree + 1));
    return true;
}

std::vector<ShardInPlayCard> getShardInPlayCards(const ShardResources& resources)
{
    std::vector<ShardInPlayCard> cards;
    for (int index = 0; index < numCards(resources); ++index) cards.push_back(readCard(resources, index));
    return cards;
}

std::vector<ShardInPlayCard> removeExpiredCards(ShardResources resources, int64_t gameTick)
{
    std::vector<ShardInPlayCard> expired;
    std::vector<int> holes;
    for (ShardInPlayCard card : getShardInPlayCards(resources)) {
        if (card.endTick() >= gameTick) continue;
        card.userID = resources.SR8_UserID();
        holes.push_back(card.slot);
        expired.push_back(card);
    }

    // The last remaining card moves into each hole. Client and server have to use the same order.
    int last = numCards(resources) - 1;
    for (const int hole : holes) {
        while (std::ranges::binary_search(holes, last)) --last;
        if (last < hole) break;
        writeCard(resources, hole, readCard(resources, last));
        --last;
    }
    if (!expired.empty()) resources.set_SR2_NextFreeCardSlot(int16_t(numCards(resources) - int(expired.size())));
    return expired;
}

void cancelShardCard(ShardResources resources, const ShardInPlayCard& card, int64_t gameTick)
{
    const auto entry = resources.card(card.slot);
    if (!entry) return;
    ShardInPlayCard ended = card;
    ended.duration = 0;
    writeCard(resources, card.slot, ended);
    removeExpiredCards(resources, gameTick);
}

bool HasProductionCardInPlay(const ShardResources& resources)
{
    return std::ranges::any_of(getShardInPlayCards(resources), [](const ShardInPlayCard& card) {
        return getCardDefinition(card.cardType, CardEffectType::Production_Rate_Boost) != nullptr;
    });
}

void setRecentTrade(ShardResources resources, Commodities commodity, bool isPurchase, int64_t gameTick)
{
    auto trade = resources.trade(toInt(commodity));
    if (!trade || commodity == Commodities::nothing) return;
    trade->set_SR5_TradeStartTime(gameTick);
    trade->set_SR1_TradeDirection(isPurchase);
}

std::optional<RecentTrade> getRecentTrade(const ShardResources& resources, Commodities commodity)
{
    const auto trade = resources.trade(toInt(commodity));
    if (!trade || commodity == Commodities::nothing || trade->SR5_TradeStartTime() == 0) return {};
    return RecentTrade{.tick = trade->SR5_TradeStartTime(), .isPurchase = trade->SR1_TradeDirection()};
}

int getCollectionDataOffsetFromForumID(const ShardResources& resources, int otherForumID)
{
    if (otherForumID < 1 || otherForumID > ShardLayout::kNumPlayerSlots || otherForumID == resources.ID) return -1;
    // The fifteen indexes leave out the player's own forum.
    return otherForumID < resources.ID ? otherForumID - 1 : otherForumID - 2;
}

void addCurrentCollectionData(ShardResources resources, int forumID, double numCargoes)
{
    const int collector = getCollectionDataOffsetFromForumID(resources, forumID);  // the record ignores -1
    const auto amount = int32_t(std::clamp<double>(numCargoes * kThousandthsPerCargo, INT32_MIN, INT32_MAX));
    // A sum of more than 32 bits wraps around (the build uses -fwrapv).
    resources.set_SR4_CollectionData(collector, resources.SR4_CollectionData(collector) + amount);
}

void addCollectionsByOthers(ShardResources resources, Commodities commodity, int amount)
{
    const int index = toInt(commodity);
    if (index >= 1 && index < kCommoditiesInHistory)
        resources.set_SR4_CollectionAmount(index, resources.SR4_CollectionAmount(index) + amount);
}

void forgetCollector(ShardResources resources, int forumID)
{
    const int collector = getCollectionDataOffsetFromForumID(resources, forumID);
    resources.set_SR4_FormerCollectionData(resources.SR4_FormerCollectionData() +
                                           resources.SR4_CollectionData(collector));
    resources.set_SR4_YesterdaysFormerCollectionData(resources.SR4_YesterdaysFormerCollectionData() +
                                                     resources.SR2_YesterdaysCollectionData(collector));
    resources.set_SR4_CollectionData(collector, 0);
    resources.set_SR2_YesterdaysCollectionData(collector, 0);
}

int getYesterdaysCollectionDataFromForumID(const ShardResources& resources, int forumID)
{
    return resources.SR2_YesterdaysCollectionData(getCollectionDataOffsetFromForumID(resources, forumID));
}

int countCollectionCargoes(const ShardResources& resources)
{
    int cargoes = resources.SR4_YesterdaysFormerCollectionData();
    for (int collector = 0; collector < kNumOtherPlayers; ++collector)
        cargoes += resources.SR2_YesterdaysCollectionData(collector);
    return cargoes;
}

void copyDailyCollectionData(Shard& shard, int slotID)
{
    auto resources = shard.getShardResourcePtr(slotID);
    if (!resources) return;
    for (int collector = 0; collector < kNumOtherPlayers; ++collector) {
        const int cargoes = wholeCargoes(resources->SR4_CollectionData(collector));
        resources->set_SR2_YesterdaysCollectionData(collector, int16_t(cargoes));
        resources->set_SR4_CollectionData(collector, 0);
    }
    resources->set_SR4_YesterdaysFormerCollectionData(wholeCargoes(resources->SR4_FormerCollectionData()));
    resources->set_SR4_FormerCollectionData(0);
    resources->set_SR1_CollectedCP(false);  // the player can claim the reward for these cargoes

    bool isAnyCollected = false;
    ShardVariables variables = shard.variables();
    for (int commodity = 0; commodity < kCommoditiesInHistory; ++commodity) {
        const int amount = resources->SR4_CollectionAmount(commodity);
        isAnyCollected |= amount > 0;
        variables.set_VAR8_CollectionHistoryNew(historyIndexOf(slotID, commodity),
                                                uint16_t(std::min(amount, kMaxInHistory)));
    }
    if (!isAnyCollected) return;  // nothing to reset
    for (int commodity = 0; commodity < ShardResources::SR_NUM_CollectionsStored; ++commodity)
        resources->set_SR4_CollectionAmount(commodity, 0);
}

// Unused part of the agreed interface:

void clearCollectionData(ShardResources resources)
{
    for (int collector = 0; collector < kNumOtherPlayers; ++collector) {
        resources.set_SR4_CollectionData(collector, 0);
        resources.set_SR2_YesterdaysCollectionData(collector, 0);
    }
    resources.set_SR4_FormerCollectionData(0);
    resources.set_SR4_YesterdaysFormerCollectionData(0);
    resources.set_SR1_CollectedCP(false);
}
