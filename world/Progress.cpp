#include "world/Progress.h"

#include "model/city/ServiceLayers.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Production.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchOrder.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int64_t millisecondsOfADay = 86'400'000;

ResearchItem& itemOf(Citizen& citizen, Researches research)
{
    const auto found = std::ranges::find(citizen.researches, research, &ResearchItem::researchItem);
    if (found != citizen.researches.end()) return *found;
    ResearchItem& item = citizen.researches.emplace_back();
    item.researchItem = research;
    return item;
}

/// As it will be once everything that waits has ended.
std::vector<ResearchItem> withQueue(const Citizen& citizen)
{
    Citizen later;
    later.researches = citizen.researches;
    if (citizen.currentResearch != Researches::NONE) ++itemOf(later, citizen.currentResearch).level;
    for (const ResearchQueueItem& item : citizen.researchQueue) ++itemOf(later, item.researchItem).level;
    return later.researches;
}

int64_t durationOf(const Citizen& citizen, Researches research)
{
    const int level = getResearchLevel(citizen.researches, research) + 1;
    double duration = getResearchDuration(citizen.numCompletedResearches, level, research, citizen.currentEpoch);
    for (const InPlayAccountCard& card : citizen.accountCards)
        if (const CardDefinitionData* definition = getCardDefinition(card.cardType);
            definition && !card.expired && definition->effectType == CardEffectType::Research_Speed_Boost)
            duration /= std::max(1.0f, definition->fEffectValue);
    return static_cast<int64_t>(duration);
}

void startNext(Citizen& citizen, DateTime from)
{
    citizen.currentResearch = Researches::NONE;
    citizen.researchEndTime = DateTime::maximum();
    if (citizen.researchQueue.empty()) return;
    citizen.currentResearch = citizen.researchQueue.front().researchItem;
    citizen.researchQueue.erase(citizen.researchQueue.begin());
    citizen.researchEndTime = {
        from.ticks + durationOf(citizen, citizen.currentResearch) * DateTime::ticksPerMillisecond, from.kind};
}

int queuePlaces(const Citizen& citizen)
{
    const CardDefinitionData* card = findCardInPlay(citizen.accountCards, CardEffectType::Research_Queue);
    return card ? card->iEffectValue : 0;
}

/// Points above the cap are kept, for they can't grow back.
void give(double points, double& base, double cap, double& overflow)
{
    const double room = std::max(0.0, cap - base);
    base += std::min(room, points);
    overflow += std::max(0.0, points - room);
}

}

void teach(Citizen& citizen, Researches research, int level)
{
    ResearchItem& item = itemOf(citizen, research);
    item.level = std::max(item.level, level);
}

void finishResearches(World& world, Citizen& citizen, int grace)
{
    bool hasEnded = false;
    while (citizen.currentResearch != Researches::NONE && citizen.researchEndTime <= world.now().plusSeconds(grace)) {
        ResearchItem& item = itemOf(citizen, citizen.currentResearch);
        const bool isFirst = ++item.level == 1;
        for (Researches next = getAttachedResearch(citizen.currentResearch); isFirst && next != Researches::NONE;
             next = getAttachedResearch(next))
            teach(citizen, next, 1);
        ++citizen.numCompletedResearches;
        startNext(citizen, citizen.researchEndTime);
        hasEnded = true;
    }
    if (!hasEnded) return;
    citizen.imperialPointsCap =
        getImperialPointsCapBaseLevel(getResearchLevel(citizen.researches, Researches::Imperial_Points_Cap));
    updateSlots(world, citizen);
}

ErrorCodes startResearch(World& world, Citizen& citizen, Researches research)
{
    const std::vector<ResearchItem> later = withQueue(citizen);
    if (getNumResearchLevels(research) < 1) return ERROR_CODE_START_RESEARCH__CANNOT_RESEARCH_THIS_ITEM;
    if (getResearchLevel(later, research) >= getNumResearchLevels(research))
        return ERROR_CODE_START_RESEARCH__RESEARCH_MAXXED;
    const int rank = getResearchRankRequired(later, research);
    const std::vector<Researches> offered = getResearchOrder(citizen.rank, later, false, false);
    if (rank < 0 || rank > citizen.rank || std::ranges::find(offered, research) == offered.end())
        return ERROR_CODE_START_RESEARCH__CANNOT_RESEARCH_THIS_ITEM;
    if (citizen.researchPoints < 1) return ERROR_CODE_START_RESEARCH__NO_RESEARCH_POINTS;
    const bool isRunning = citizen.currentResearch != Researches::NONE;
    const int places = queuePlaces(citizen);
    if (isRunning && (places == 0 || int(citizen.researchQueue.size()) + 1 > places))
        return ERROR_CODE_START_RESEARCH__QUEUE_FULL;

    --citizen.researchPoints;
    ResearchQueueItem& item = citizen.researchQueue.emplace_back();
    item.researchItem = research;
    item.queueID = ++citizen.lastQueueID;
    if (!isRunning) startNext(citizen, world.now());
    return kAccepted;
}

void cancelResearch(World& world, Citizen& citizen, int64_t queueID)
{
    if (queueID < 0) {
        if (citizen.currentResearch == Researches::NONE) return;
        ++citizen.researchPoints;
        startNext(citizen, world.now());
        return;
    }
    citizen.researchPoints += static_cast<int32_t>(
        std::erase_if(citizen.researchQueue, [&](const ResearchQueueItem& item) { return item.queueID == queueID; }));
}

ErrorCodes reorderResearches(World& world, Citizen& citizen, const std::vector<int32_t>& order)
{
    const auto sorted = [](std::vector<int32_t> list) { return std::ranges::sort(list), list; };
    std::vector<int32_t> waiting;
    for (const ResearchQueueItem& item : citizen.researchQueue) waiting.push_back(toInt(item.researchItem));
    std::vector<int32_t> all = waiting;
    all.push_back(toInt(citizen.currentResearch));
    const bool withRunning = order.size() == all.size() && citizen.currentResearch != Researches::NONE;
    if (sorted(order) != sorted(withRunning ? all : waiting)) return ERROR_CODE_RESEARCH_QUEUE__MISMATCHED_QUEUES;

    citizen.researchQueue.clear();
    for (const int32_t research : order) {
        ResearchQueueItem& item = citizen.researchQueue.emplace_back();
        item.researchItem = Researches(research);
        item.queueID = ++citizen.lastQueueID;
    }
    if (withRunning) startNext(citizen, world.now());  // the one that ran begins anew when its turn comes
    return kAccepted;
}

ErrorCodes rankUp(World& world, Citizen& citizen, int32_t& coinsAdded)
{
    if (citizen.rank >= kHighestRank) return ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP_AT_RANK_CAP;
    const auto cost = static_cast<double>(getRankupPrestigeCost(citizen.rank));
    if (citizen.prestigeLevel < cost) return ERROR_CODE_RANK_UP__UNABLE_TO_RANK_UP;
    citizen.prestigeLevel -= cost;
    const int rank = ++citizen.rank;

    using namespace GameSettings;
    const double coinCap = getCoinCap(getResearchLevel(citizen.researches, Researches::Coin_Cap), citizen.accountCards);
    coinsAdded =
        static_cast<int32_t>(std::clamp(coinCap - citizen.coinBase, 0.0, double(GetDenariiUnlockedForRankUp(rank))));
    citizen.coinBase += coinsAdded;
    citizen.researchPoints += GetResearchPointsUnlockedForRankUp(rank);
    citizen.relocationPoints += getRelocationPointsFromRank(rank - 1, citizen.currentEpoch);
    citizen.commandPointCap += CommandPointsCapIncreasePerRank;
    give(CommandPointsIncreasePerRank, citizen.commandPointBase, citizen.commandPointCap, citizen.commandPointOverflow);
    give(TacticalPointsIncreasePerRank, citizen.tacticalPointBase, citizen.tacticalPointCap,
         citizen.tacticalPointOverflow);
    citizen.tacticalPointOverflow = std::min(citizen.tacticalPointOverflow, TacticalPointsOverfillCap);
    citizen.imperialPointsRate = getNumImperialPointsPerDay(rank) / double(millisecondsOfADay);
    updateSlots(world, citizen);
    return kAccepted;
}

void updateSlots(World& world, const Citizen& citizen)
{
    for (const PlayerCityData& entry : citizen.cityData) {
        City* city = entry.thisShardID > 0 ? world.cities.find(entry.thisShardID) : nullptr;
        auto slot = city ? city->shard.getUserShardResources(citizen.userID) : std::nullopt;
        if (!slot) continue;
        slot->set_SR2_Rank(static_cast<int16_t>(std::min(citizen.rank, 32'767)));
        setServiceResearch(*slot, citizen.researches);
    }
}
