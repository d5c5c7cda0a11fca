/*
 * Determines how long buildings take to construct and upgrade, what upgrades cost, and how many
 * relocation points and build teams a player gets. Tables first map a building type to a column or
 * grid, and the rank then selects the row in it. Construction is treated as the step from rank 0,
 * so it shares its code with upgrades for both times and relocation points. Some results also
 * depend on the epoch, on the kind of shard or on cards in play.
 */
#include "model/rules/Construction.h"

#include "model/rules/Buildings.h"
#include "model/rules/Epochs.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"

namespace {

/// The columns of the table of building times; the table of buildings refers to them by number.
ENUM(BuildingTimes, none = -1, housesSeconds, producersSeconds, minesSeconds, unused3Seconds, unused4Seconds,
     servicesSeconds, forumsSeconds, campsSeconds, fortsSeconds, townFortsSeconds)
const RuleGrid<BuildingTimes> kTimes("building-times");

RULE_ROW(TimeRules, (buildingTypes, type), (BuildingTimes, timeTable, BuildingTimes::none))
const RuleTable<TimeRules> kBuildings("buildings");

// The numbers are indexes into kUpgradeGrids, so the order here and the order there must agree. A
// new grid has to take the same position in both.
ENUM(UpgradeGrid, Prod1 = 0, Prod2, Prod3, Prod4, Raw1, Raw2, Res1, Res2, Barracks, Defenses, CityCentre, CityCentre2)
const RuleGrid<Commodities> kUpgradeGrids[] = {
    RuleGrid<Commodities>("upgrade-costs/Prod1"),      RuleGrid<Commodities>("upgrade-costs/Prod2"),
    RuleGrid<Commodities>("upgrade-costs/Prod3"),      RuleGrid<Commodities>("upgrade-costs/Prod4"),
    RuleGrid<Commodities>("upgrade-costs/Raw1"),       RuleGrid<Commodities>("upgrade-costs/Raw2"),
    RuleGrid<Commodities>("upgrade-costs/Res1"),       RuleGrid<Commodities>("upgrade-costs/Res2"),
    RuleGrid<Commodities>("upgrade-costs/Barracks"),   RuleGrid<Commodities>("upgrade-costs/Defenses"),
    RuleGrid<Commodities>("upgrade-costs/CityCentre"), RuleGrid<Commodities>("upgrade-costs/CityCentre2"),
};

/// Several types share a grid and start at different rows.
RULE_ROW(UpgradePath, (buildingTypes, type), (UpgradeGrid, grid), (int, firstRow), (int, rowStep), (int, rowStepInTown))
const RuleTable<UpgradePath> kUpgradePaths("upgrade-paths");

RULE_ROW(UpgradeRank, (int, rank), (int, upgradeCoinPercent))
const RuleTable<UpgradeRank> kUpgradeRanks("building-ranks");

const RuleList kRelocationPoints("relocationPoints_From_PlacementAndUpgrades");

// The rows of the table of building times: 0 is the construction, 1 the upgrade from rank 1, and so on.
constexpr int kConstruction = 0;

/// Returns milliseconds.
int64_t readTime(buildingTypes type, int row, bool isInTown, int epoch)
{
    const BuildingTimes timeTable = kBuildings.rowOf(type).timeTable;
    if (timeTable == BuildingTimes::none) return 0;
    // Forts in a town have a column of their own, which the table of buildings doesn't mention;
    // other types use the same column everywhere.
    const bool isTownFort = timeTable == BuildingTimes::fortsSeconds && isInTown;
    int64_t seconds = kTimes(row, isTownFort ? BuildingTimes::townFortsSeconds : timeTable);
    constexpr int64_t kMinReducedSeconds = 10;  // shorter times are never reduced
    // With a divisor of 4, 100 seconds become 25, and 20 become 10 instead of 5. A time of 8
    // seconds stays 8: without the condition, the minimum would lengthen it to 10.
    if (seconds >= kMinReducedSeconds)
        seconds = std::max(kMinReducedSeconds, seconds / epochRules(epoch).buildTimeDivisor);
    return seconds * 1s / 1ms;
}

}

int64_t getBuildingConstructionTime(buildingTypes type, bool resourceShard, int epoch)
{
    return readTime(type, kConstruction, resourceShard, epoch);
}

int64_t getBuildingUpgradeTime(buildingTypes type, int currentRank, int64_t shardID, int epoch)
{
    // On the newcomers' island, houses also rise to the ranks 4 and 5 at once, as they do to 2 and 3 everywhere.
    const bool isNewcomersIsland = ShardIdentifier::isFeedInShard(shardID);
    // Checked before the table is read, so the times listed there for these two steps don't apply
    // to houses on that island.
    if (isHouse(type) && isNewcomersIsland && (currentRank == 3 || currentRank == 4)) return 0;
    return readTime(type, currentRank, ShardIdentifier::isResourceShard(shardID), epoch);
}

BuildingUpgradeCosts getProductionBuildingUpgradeCosts(buildingTypes type, int currentUpgradeRank, int64_t shardID,
                                                       int costReductionPercent)
{
    BuildingUpgradeCosts upgrade{.costs = {}, .next = Commodities::nothing, .totalNeededResourcesAtMax = 0};
    const UpgradePath* path = kUpgradePaths.find(type);
    // A type without a path can't be upgraded with goods: the costs are empty, there is no next
    // commodity and the total is 0.
    if (!path) return upgrade;

    const RuleGrid<Commodities>& grid = kUpgradeGrids[size_t(path->grid)];
    const int step = ShardIdentifier::isResourceShard(shardID) ? path->rowStepInTown : path->rowStep;
    const int lastRow = grid.size() - 2;  // the table has one more row, which is unused
    // Ranks count from 1, so rank 1 reads the first row itself. With a first row of 3 and a step
    // of 2, rank 4 reads row 3 + 2 * 3 = 9. Ranks past the end keep the costs of the last used
    // row.
    const int row = std::min(path->firstRow + step * (currentUpgradeRank - 1), lastRow);

    // Higher ranks require more commodities: each row fills the columns from the left.
    const std::vector<Commodities> order = grid.columns();
    // Counts the columns of the whole grid, not those filled in this row, so it doesn't depend on
    // the rank.
    upgrade.totalNeededResourcesAtMax = int(order.size());
    for (const Commodities commodity : order) {
        int needed = grid(row, commodity);
        // The first empty column ends the costs and is the commodity that a higher rank will
        // require next. If the row is full, `next` remains `nothing`.
        if (needed < 1) {
            upgrade.next = commodity;
            break;
        }
        // The reduction is rounded down, in the game's favour: 20 % off 7 leaves 6, but 20 % off 3
        // leaves 3. At least one piece remains, even at 100 %. The product is calculated in 64
        // bits so that large amounts don't overflow.
        if (costReductionPercent > 0)
            needed = std::max<int64_t>(1, needed - int64_t{needed} * costReductionPercent / 100);
        upgrade.costs.push_back({commodity, needed});
    }
    return upgrade;
}

int getRelocationPointsForBuilding(buildingTypes type, int epoch)
{
    constexpr int kRankBeforePlacing = 0;
    return getRelocationPointsForBuildingUpgrade(type, kRankBeforePlacing, epoch);
}

int getRelocationPointsForBuildingUpgrade(buildingTypes type, int currentBuildingRank, int epoch)
{
    int firstRow = 0;
    if (!doesBuildingGenerateRelocationPoints(type, &firstRow)) return 0;
    // `firstRow` counts from 1 and the list from 0. With a first row of 5, placing the building
    // reads index 4, and the upgrade from rank 2 reads index 6.
    return int(kRelocationPoints[firstRow - 1 + currentBuildingRank]) * epochRules(epoch).relocationPointFactor;
}

int numAllowedBuildTeams(AccountCardList cards)
{
    const CardDefinitionData* card = findCardInPlay(cards, CardEffectType::Building_Build_Teams);
    // The card's value replaces the basic number of teams rather than adding to it.
    return card ? card->iEffectValue : GameSettings::BASE_BUILD_TEAMS;
}

// Unused part of the agreed interface:

int numAllowedBuildTeams(CardTypeList cards)
{
    // Only the first card is considered and its effect isn't checked, so the caller must put a
    // card for build teams there. An empty list gives the basic number.
    const CardDefinitionData* card = cards.empty() ? nullptr : getCardDefinition(cards.front());
    return card ? card->iEffectValue : GameSettings::BASE_BUILD_TEAMS;
}

double calcProductionUpgradeCost(double cost, int upgradeLevel)
{
    constexpr int kLastLevel = 48;
    // Levels above 48 cost as much as level 48. At 150 %, a cost of 200 becomes 300; fractions are
    // kept, since the cost is a double.
    return cost * kUpgradeRanks[std::min(upgradeLevel, kLastLevel)].upgradeCoinPercent / 100;
}

double getBuildingCoinCost(buildingTypes type, int upgradeLevel)
{
    return calcProductionUpgradeCost(getBuildingCoinCost(type), upgradeLevel);
}
