#include "model/rules/ResearchQueue.h"

#include "base/Find.h"
#include "model/rules/Belongings.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr int kFirstLevel = 1;

/// Adds the research with level 0 if the list doesn't contain it.
ResearchItem& itemOf(std::vector<ResearchItem>& researches, Researches research)
{
    if (auto* existing = findIn(researches, research, &ResearchItem::researchItem)) return *existing;
    ResearchItem& item = researches.emplace_back();
    item.researchItem = research;
    return item;
}

}

void grantResearch(Player& player, Researches research, int level)
{
    if (level < 1) return;  // an entry would count as a completed research
    ResearchItem& item = itemOf(player.researches, research);
    item.level = std::max(item.level, level);
}

void grantAttachedResearches(Player& player, Researches research)
{
    Researches attached = getAttachedResearch(research);
    while (attached != Researches::NONE) {
        grantResearch(player, attached, kFirstLevel);
        attached = getAttachedResearch(attached);
    }
}

void learnEverything(Player& player)
{
    player.researches.clear();
    for (const Researches research : allResearches())
        if (const int levels = getNumResearchLevels(research); levels > 0)
            player.researches.push_back({.researchItem = research, .level = levels});
}

bool isResearchedOrPlanned(const Player& player, Researches research)
{
    return getResearchLevel(researchesAfterQueue(player), research) > 0;
}

std::vector<ResearchItem> researchesAfterQueue(const Player& player, int numEntries)
{
    std::vector<ResearchItem> planned = player.researches;
    if (player.currentResearch != Researches::NONE) ++itemOf(planned, player.currentResearch).level;
    for (const ResearchQueueItem& item : player.researchQueue | std::views::take(numEntries))
        ++itemOf(planned, item.researchItem).level;
    return planned;
}

int getQueuePlaces(const Player& player, DateTime now)
{
    const auto cards = cardsActive(player.accountCards, now);
    const auto* card = findCardInPlay(cards, CardEffectType::Research_Queue);
    return card ? card->iEffectValue : 0;
}

void completeResearch(Player& player, Researches research)
{
    ResearchItem& item = itemOf(player.researches, research);
    const int lastLevel = std::max(1, getNumResearchLevels(research));  // the number is negative for unknown researches
    item.level = std::min(item.level + 1, lastLevel);
    grantAttachedResearches(player, research);
    if (research != Researches::Senate_Politics) return;
    for (const SenateGods god : kAllGods)
        for (const SenateResearchType type : {SenateResearchType::Worship, SenateResearchType::Devotion})
            if (isOpenedBy(player.researches, god)) grantResearch(player, getGodResearch(god, type), kFirstLevel);
}

void cancelCurrentResearch(Player& player)
{
    if (player.currentResearch == Researches::NONE) return;
    player.currentResearch = Researches::NONE;
    --player.numCompletedResearches;  // a research counts from its start on
}

std::chrono::milliseconds getResearchDurationWithCards(const Player& player, int numCompleted, int nextLevel,
                                                       Researches research, DateTime start)
{
    double duration = getResearchDuration(numCompleted, nextLevel, research, player.currentEpoch);
    // The start can be long past, so that cards count that have expired since.
    for (const InPlayAccountCard& card : player.accountCards)
        if (const auto* boost = getCardDefinition(card.cardType, CardEffectType::Research_Speed_Boost);
            boost && !isExpired(card, start))
            duration /= boost->fEffectValue;
    return int64_t(duration) * 1ms;
}

void startNextResearch(Player& player, DateTime from)
{
    player.currentResearch = Researches::NONE;
    player.researchEndTime = DateTime::maximum();
    if (player.researchQueue.empty()) return;
    player.currentResearch = player.researchQueue.front().researchItem;
    player.researchQueue.erase(player.researchQueue.begin());
    ++player.numCompletedResearches;  // a research counts from its start on
    const int nextLevel = getResearchLevel(player.researches, player.currentResearch) + 1;
    player.researchEndTime = from + getResearchDurationWithCards(player, player.numCompletedResearches, nextLevel,
                                                                 player.currentResearch, from);
}

std::vector<EndedResearch> endResearches(Player& player, DateTime until)
{
    std::vector<EndedResearch> ended;
    while (player.currentResearch != Researches::NONE && player.researchEndTime <= until) {
        const Researches research = player.currentResearch;
        completeResearch(player, research);
        ended.push_back({research, getResearchLevel(player.researches, research), player.researchEndTime});
        startNextResearch(player, player.researchEndTime);
    }
    if (!ended.empty()) player.imperialPointsCap = getImperialPointCap(player);
    return ended;
}
