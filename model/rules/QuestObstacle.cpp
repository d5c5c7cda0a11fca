#include "model/rules/QuestObstacle.h"

#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/Statistics.h"

using enum Quest_Type;

namespace {

struct ResearchLevel {
    Researches research = Researches::NONE;
    int level = 1;
};

/// Returns the research level that allows `count` buildings of a type in a city.
ResearchLevel getRequiredResearch(buildingTypes type, int count, int64_t cityID)
{
    ResearchLevel needed{researchOfLimit(type), 0};
    if (needed.research == Researches::NONE) return {};
    const int lastLevel = getNumResearchLevels(needed.research);
    const auto numAllowed = [&] {
        const ResearchItem planned{.researchItem = needed.research, .level = needed.level};
        return getBuildingMaxPerShard(type, {&planned, 1}, cityID);
    };
    do {
        ++needed.level;
    } while (needed.level < lastLevel && numAllowed() < count);
    return needed;
}

ResearchLevel getRequiredResearch(const QuestItem& quest, int64_t cityID)
{
    if (quest.numNeededBuildings() > 0)  // these have to reach a level; Building_Placement only counts buildings
        return getRequiredResearch(buildingTypes(quest.itemType), quest.numNeededBuildings(), cityID);
    switch (quest.questType) {
    case Building_Placement: return getRequiredResearch(buildingTypes(quest.itemType), quest.itemData, cityID);
    case Research: return {Researches(quest.itemType), quest.itemData};
    case Recruit_Tax_Collector:
    case Tax_Collected_Commodities: return {Researches::Explorers_MaxPerCity};  // explorers are the tax collectors
    case Commodities_Exported:
    case Commodities_Imported:
    case IPs_To_Town:
    case IPs_To_Village: return {Researches::Imperial_Points_Cap};  // all of these require imperial points
    case Tactics_Heal: return {Researches::TacticalPower_Heal};
    case Tactics_Catapult: return {Researches::TacticalPower_CatapultVolley};
    case Tactics_Rally: return {Researches::TacticalPower_Rally};
    case Tactics_Sabotage: return {Researches::TacticalPower_Sabotage};
    default: return {};
    }
}

int getRequiredRank(const ResearchLevel& needed)
{
    const ResearchItem previousLevel{.researchItem = needed.research, .level = needed.level - 1};
    return getRankNeededForNextResearch({&previousLevel, 1}, needed.research);
}

bool isBeyondIsland(const QuestItem& quest)
{
    switch (quest.questType) {
    case Rank_Up: return quest.itemData > GameSettings::MAX_RANK_FOR_FEEDIN;
    case Destroy_Barb_Huts: return quest.itemType > 2;  // huts on the island don't reach higher levels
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

QuestObstacle findObstacle(const Player& player, const QuestItem& quest, int64_t cityID)
{
    if (ShardIdentifier::isFeedInShard(cityID) && isBeyondIsland(quest)) return {.isBeyondIsland = true};
    if (quest.questType == City_Forum_Vote && player.rank < GameSettings::CITY_VOTE_MIN_RANK)
        return {.rank = int(GameSettings::CITY_VOTE_MIN_RANK)};
    const ResearchLevel needed = getRequiredResearch(quest, cityID);
    if (needed.research == Researches::NONE || getResearchLevel(player.researches, needed.research) >= needed.level)
        return {};
    if (const int rank = getRequiredRank(needed); rank > player.rank) return {.rank = rank};
    if (quest.questType == Research) return {};  // the missing research is the task itself
    return {.research = needed.research};
}
