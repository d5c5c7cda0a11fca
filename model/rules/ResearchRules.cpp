#include "model/rules/ResearchRules.h"

#include "base/Find.h"
#include "model/rules/Buildings.h"
#include "model/rules/Epochs.h"
#include "model/rules/ResearchTable.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace {

const RuleTable<ResearchRow> kAllResearches("researches");
const RuleList maximumHousesResearchRanks("maximumHousesResearchRanks");
const RuleList legionBlockingRanks("legionBlockingRanks");
const RuleList captainRanks("captainRanks");
const RuleList explorerPerCityRanks("explorerPerCityRanks");
const RuleList kCaptureLevels("getCaptureBuildingCaptureLevel");
const RuleList kVaultPlaces("GetNumCapturedBuildingsCanSaveInVault");

RULE_ROW(BuildingResearch, (buildingTypes, building), (Researches, research))
const RuleTable<BuildingResearch> kBuildingResearches("building-researches");

constexpr int kComplete = 10'000'000;  // in place of the rank that the next level requires

/// Returns the list of required ranks by level for researches that don't have equal steps, or nullptr.
const RuleList* rankListOf(Researches research)
{
    switch (research) {
    case Researches::Maximum_Houses: return &maximumHousesResearchRanks;
    case Researches::Legion_Blocking_Radius: return &legionBlockingRanks;
    case Researches::Troop_Captain: return &captainRanks;
    case Researches::Explorers_MaxPerCity: return &explorerPerCityRanks;
    default: return nullptr;
    }
}

}

const RuleTable<ResearchRow>& researchTable() { return kAllResearches; }

int getRankForLevel(const ResearchRow& row, int currentLevel)
{
    if (const RuleList* ranks = rankListOf(row.research)) return int((*ranks)[currentLevel]);
    return std::max(1, row.baseRank) + row.ranksPerLevel * currentLevel;
}

int getResearchLevel(ResearchList researches, Researches research)
{
    const auto* entry = findIn(researches, research, &ResearchItem::researchItem);
    return entry ? entry->level : 0;
}

int getLevelIgnoringZeroEntries(ResearchList researches, Researches research)
{
    const auto* entry = findWhere(
        researches, [&](const ResearchItem& item) { return item.researchItem == research && item.level > 0; });
    return entry ? entry->level : 0;
}

bool isResearchTypeResearched(ResearchList researches, Researches research)
{
    return contains(researches, research, &ResearchItem::researchItem);
}

int getNumResearchLevels(Researches research)
{
    if (const ResearchRow* row = researchTable().find(research)) return row->levels;
    const auto lastResearch = std::ranges::max(researchTable().rows(), {}, &ResearchRow::research).research;
    constexpr int kLevelsOfUnlisted = 50;
    constexpr int kNoResearch = -1000;
    return isBetween(research, Researches::NONE, lastResearch) ? kLevelsOfUnlisted : kNoResearch;
}

Researches getAttachedResearch(Researches research) { return researchTable().rowOf(research).attached; }

Researches getResearchThatOpens(Researches research)
{
    const auto& rows = researchTable().rows();
    const auto* row = findIn(rows, research, &ResearchRow::attached);
    return research == Researches::NONE || !row ? research : getResearchThatOpens(row->research);
}

int getRankNeededForNextResearch(ResearchList researches, Researches research)
{
    const int level = getLevelIgnoringZeroEntries(researches, research);
    if (level >= getNumResearchLevels(research)) return -1;
    const ResearchRow* row = researchTable().find(research);
    if (!row) return 0;
    return std::max(1, getRankForLevel(*row, level));  // players begin with rank 1
}

int getResearchRankRequired(ResearchList researches, Researches research)
{
    const ResearchRow* row = researchTable().find(research);
    if (!row) return -1;
    const int level = getResearchLevel(researches, research);
    return level >= row->levels ? kComplete : getRankForLevel(*row, level);
}

int getResearchRankAtRank(Researches research, int playerRank)
{
    const ResearchRow* row = researchTable().find(research);
    int highest = 0;
    for (int level = 0; level < getNumResearchLevels(research); ++level) {
        const int rankNeeded = row ? getRankForLevel(*row, level) : 1;
        if (playerRank >= rankNeeded) highest = level + 1;
    }
    return highest;
}

int GetHighestRankNeededFromAllResearches()
{
    return std::ranges::max(researchTable().rows(), {}, &ResearchRow::baseRank).baseRank;
}

int getSenatePoliticsUnlockGod(int rank)
{
    const ResearchRow& politics = researchTable().rowOf(Researches::Senate_Politics);
    for (int level = 0; level < politics.levels; ++level)
        if (rank == getRankForLevel(politics, level)) return level + 1;
    return 1;
}

int getResearchDuration(int numCompletedResearches, int nextResearchLevel, Researches research, int currentEpoch)
{
    const double n = numCompletedResearches;
    constexpr double kLongest = 24h / 1s;
    constexpr double kShortest = 10;
    double seconds = std::min(1.2 * (0.0002 * n * n * n + 5 * n + 5 + 0.015 * n * (n - 1)), kLongest);
    const int levels = getNumResearchLevels(research);
    // Early levels of a long research take less time. Keep the order of operations: another one rounds differently.
    if (levels > 1)
        seconds = std::max(seconds * ((levels / 3.0 + std::min(levels, nextResearchLevel)) / levels), kShortest);
    return int(seconds * 1s / 1ms / epochRules(currentEpoch).researchTimeDivisor);
}

ResearchGroups getResearchGroup(Researches research) { return researchTable().rowOf(research).group; }

ResearchCategoryType GetResearchCategory(Researches research)
{
    using enum ResearchGroups;
    switch (getResearchGroup(research)) {
    case Resources: return ResearchCategoryType::Resources;
    case ServiceNumPlace:
    case ServiceAmountSupplied:
    case ServiceRange: return ResearchCategoryType::Services;
    case Production: return ResearchCategoryType::Production;
    case Legion:
    case CityAttack:
    case Troop:
    case TacticalPower: return ResearchCategoryType::Army;
    case Fortification: return ResearchCategoryType::Defence;
    case Gods: return ResearchCategoryType::Gods;
    case PlayerCurrencies:
    case Explorers:
    case Other: return ResearchCategoryType::City;
    case Goods: break;
    }
    return ResearchCategoryType::None;
}

bool IsATypeOfResearch(ResearchCategoryType category, Researches research)
{
    return category != ResearchCategoryType::None && GetResearchCategory(research) == category;
}

Researches findResearch(ResearchGroups group, Commodities commodity)
{
    if (commodity == Commodities::nothing) return Researches::NONE;
    for (const ResearchRow& row : researchTable().rows())
        if (row.group == group && row.commodity == commodity) return row.research;
    return Researches::NONE;
}

Commodities getCommoditiesFromResearch(Researches research) { return researchTable().rowOf(research).commodity; }

Researches getProductionResearchFromBuildingType(buildingTypes type)
{
    return kBuildingResearches.rowOf(type).research;
}

Researches researchOfLimit(buildingTypes type)
{
    return isHouse(type) ? Researches::Maximum_Houses : getProductionResearchFromBuildingType(type);
}

Researches GetResearchFromTroopType(TroopTypes troop)
{
    // The number of a troop type is also its slot in battles.
    for (const ResearchRow& row : researchTable().rows())
        if (row.group == ResearchGroups::Troop && row.battleSlot == toInt(troop)) return row.research;
    return Researches::NONE;
}

int getRankNeededForNextResearchFromBuildingType(ResearchList researches, buildingTypes type)
{
    if (type == buildingTypes::Barracks) return -1;
    const Researches research = getProductionResearchFromBuildingType(type);
    return research == Researches::NONE ? 0 : getRankNeededForNextResearch(researches, research);
}

int getRankNeededForNextResearchFromBuildingTypeForBuildingPlacement(ResearchList researches, buildingTypes type)
{
    if (type != buildingTypes::Barracks &&
        getLevelIgnoringZeroEntries(researches, getProductionResearchFromBuildingType(type)) > 0)
        return 0;
    return getRankNeededForNextResearchFromBuildingType(researches, type);
}

bool canPlaceBuilding(ResearchList researches, buildingTypes type)
{
    const Researches research = getProductionResearchFromBuildingType(type);
    return research == Researches::NONE || isResearchTypeResearched(researches, research);
}

bool canMakeTroop(ResearchList researches, TroopTypes troop)
{
    const Researches research = GetResearchFromTroopType(troop);
    return research == Researches::NONE || isResearchTypeResearched(researches, research);
}

int getCaptureBuildingCaptureLevel(int researchLevel) { return int(kCaptureLevels[researchLevel]); }
int GetNumCapturedBuildingsCanSaveInVault(int researchLevel) { return int(kVaultPlaces[researchLevel]); }

int GetBattleResearchIndexFromResearch(Researches research) { return researchTable().rowOf(research).battleSlot; }

std::vector<int32_t> getAttackerResearchesFromResearchList(ResearchList researches)
{
    std::vector<int32_t> levels(kAttackerResearches);
    for (const ResearchItem& item : researches) {
        const int slot = GetBattleResearchIndexFromResearch(item.researchItem);
        if (size_t(slot) < levels.size()) levels[slot] = item.level;
    }
    return levels;
}

// Unused part of the agreed interface:

DefenderResearchInfo getDefenderResearchesFromResearchList(ResearchList researches)
{
    DefenderResearchInfo info;
    constexpr size_t kNumTroopTypes = toInt(TroopTypes::_END);
    std::vector<int32_t>& troops = info.troopResearches.emplace(kNumTroopTypes);
    for (const auto& [research, level] : researches) {
        using enum Researches;
        switch (research) {
        case Fortification_Walls: info.wall = level; break;
        case Fortification_Firepots: info.firepot = level; break;
        case Fortification_Stake_Traps: info.stake = level; break;
        case Fortification_Towers: info.tower = level; break;
        case Fortification_FireTowers: info.firetower = level; break;
        case Fortification_Scorpio: info.scorpio = level; break;
        case Fortification_Onager: info.onager = level; break;
        case Fortification_Ballista: info.ballista = level; break;
        default:
            if (getResearchGroup(research) == ResearchGroups::Troop)
                troops[GetBattleResearchIndexFromResearch(research)] = level;
        }
    }
    return info;
}

bool isResearchTypeResearched(ResearchList researches, Researches research, int neededLevel)
{
    return isResearchTypeResearched(researches, research) && getResearchLevel(researches, research) >= neededLevel;
}
int GetLegionBlockingRank(int currentResearchLevel) { return int(legionBlockingRanks[currentResearchLevel]); }
int GetExplorerPerCityRanks(int currentResearchLevel) { return int(explorerPerCityRanks[currentResearchLevel]); }
