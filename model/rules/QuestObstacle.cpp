/*
 * Finds out why a player can't finish a quest by checks in a fixed order: the island, the ranks
 * that the task itself asks for, then the research behind it. getRequiredResearch() translates the
 * task into a single research level, and getRequiredRank() translates that level into a rank. The
 * first check that fails decides the result, and an obstacle with default values means that
 * nothing was found.
 */
#include "model/rules/QuestObstacle.h"

#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/Statistics.h"

using enum Quest_Type;

namespace {

/// Returns the research level that allows `count` buildings of a type in a city.
ResearchItem getRequiredResearch(buildingTypes type, int count, int64_t cityShardID)
{
    // `needed` is passed as if it were the player's whole list of researches, so the limit is what
    // this level alone allows. If levels 1 to 3 allow 2, 4 and 6 buildings, a count of 5 leads to
    // level 3. If even the last level allows too few, the last level is returned.
    ResearchItem needed{.researchItem = researchOfLimit(type)};
    if (needed.researchItem == Researches::NONE) return {};
    const int lastLevel = getNumResearchLevels(needed.researchItem);
    do {
        ++needed.level;
    } while (needed.level < lastLevel && getBuildingMaxPerShard(type, {&needed, 1}, cityShardID) < count);
    return needed;
}

ResearchItem getRequiredResearch(const QuestItem& quest, int64_t cityShardID)
{
    const auto firstLevelOf = [](Researches research) { return ResearchItem{.researchItem = research, .level = 1}; };
    // For these quests `itemData` is the building level to reach, so the count must come from
    // numNeededBuildings(). The test therefore comes before the switch.
    if (quest.numNeededBuildings() > 0)  // these have to reach a level; Building_Placement only counts buildings
        return getRequiredResearch(buildingTypes(quest.itemType), quest.numNeededBuildings(), cityShardID);
    switch (quest.questType) {
    case Building_Placement: return getRequiredResearch(buildingTypes(quest.itemType), quest.itemData, cityShardID);
    case Research: return {.researchItem = Researches(quest.itemType), .level = quest.itemData};
    case Recruit_Tax_Collector:  // explorers are the tax collectors
    case Tax_Collected_Commodities: return firstLevelOf(Researches::Explorers_MaxPerCity);
    case Commodities_Exported:
    case Commodities_Imported:
    case IPs_To_Town:
    case IPs_To_Village: return firstLevelOf(Researches::Imperial_Points_Cap);  // all of these require imperial points
    case Tactics_Heal: return firstLevelOf(Researches::TacticalPower_Heal);
    case Tactics_Catapult: return firstLevelOf(Researches::TacticalPower_CatapultVolley);
    case Tactics_Rally: return firstLevelOf(Researches::TacticalPower_Rally);
    case Tactics_Sabotage: return firstLevelOf(Researches::TacticalPower_Sabotage);
    default: return {};
    }
}

int getRequiredRank(ResearchItem needed)
{
    // The rule function answers for the level after the researched one. To learn the rank for
    // level 3, it has to see level 2 as reached. `needed` is a copy, so the caller's level stays
    // unchanged.
    --needed.level;
    return getRankNeededForNextResearch({&needed, 1}, needed.researchItem);
}

bool isBeyondIsland(const QuestItem& quest)
{
    switch (quest.questType) {
    // Camps up to the highest level for the last rank on the island can be found there; a quest
    // for a higher one has to wait.
    case Destroy_Barb_Huts: return quest.itemType > highestCampLevel(GameSettings::MAX_RANK_FOR_FEEDIN);
    case Screen_Viewed: return quest.getRequiredStat() == toInt(Statistics::STAT_ScreenViewed_Alliance);
    case Commodities_Exported:
    case Commodities_Imported:
    case IPs_To_Town:
    case IPs_To_Village:
    case Own_Num_Cities:
    case Own_City_In_Province:
    case Town_Building_Upgrade:
    case Legion_Send_As_Ally:
    case City_Forum_Vote: return true;
    default: return false;
    }
}

}

QuestObstacle findObstacle(const Player& player, const QuestItem& quest, int64_t cityShardID)
{
    const bool isIsland = ShardIdentifier::isFeedInShard(cityShardID);
    if (isIsland && isBeyondIsland(quest)) return {.isBeyondIsland = true};
    const int highest = getHighestRank(player, isIsland);
    // Tells a rank that can still be reached from one that can't. With a highest rank of 80, a
    // required 50 is reported as the rank to reach. A required 90 is reported as the limit of 80
    // in the homeland, but on the island as a reason to leave it.
    const auto lackOfRank = [&](int rank) -> QuestObstacle {
        if (rank <= highest) return {.rank = rank};
        return isIsland ? QuestObstacle{.isBeyondIsland = true} : QuestObstacle{.highestRank = highest};
    };
    // A rank within the limit is no obstacle here, since rising to it is the task.
    if (quest.questType == Rank_Up && quest.itemData > highest) return lackOfRank(quest.itemData);
    if (quest.questType == City_Forum_Vote && player.rank < GameSettings::CITY_VOTE_MIN_RANK)
        return {.rank = int(GameSettings::CITY_VOTE_MIN_RANK)};
    const ResearchItem needed = getRequiredResearch(quest, cityShardID);
    if (needed.researchItem == Researches::NONE ||
        getResearchLevel(player.researches, needed.researchItem) >= needed.level)
        return {};
    // The rank comes before the research, because the player can't begin the research without it.
    // This holds for research quests, too.
    if (const int rank = getRequiredRank(needed); rank > player.rank) return lackOfRank(rank);
    if (quest.questType == Research) return {};  // the missing research is the task itself
    return {.research = needed.researchItem};
}
