#include "world/trade/Collectors.h"

#include "model/actions/Collectors.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/empire/Cargoes.h"
#include "model/rules/Buildings.h"
#include "model/rules/Explorers.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Quests.h"
#include "model/rules/TradeRules.h"
#include "world/World.h"
#include "world/cities/Towns.h"

#include <algorithm>

namespace {

/// Returns what a town's docks add to the load, and records it in the town.
int claimDockBonus(World& world, const Explorer& party)
{
    City* town = world.city(party.SettlementID);  // nullptr for a village
    if (!town) return 0;
    int rank = 0;
    for (const Building& docks : findByBuildingTypeList(town->shard, buildingTypes::Docks))
        rank = std::max<int>(rank, docks.buildingUpgradeRank());
    // A part of a unit counts by chance. Otherwise small loads of precious goods would never get a bonus.
    const int hundredths = party.AmountRemaining * getTownDockBonusPercent(rank);
    std::mt19937 random = nextGenerator(world.chance);
    const int bonus = hundredths / 100 + (int(random() % 100) < hundredths % 100 ? 1 : 0);
    if (bonus < 1) return 0;
    ShardVariables variables = town->shard.variables();
    variables.set_VAR5_LastBonusTownCommoditiesTime(world.cities.present.tickOf(world.now()));
    variables.set_VAR4_LastBonusTownCommoditiesAmount(bonus);
    return bonus;
}

/// Reports what the collectors have brought, and how much of it had no room. Nothing brought means that they were
/// turned away.
void sendReport(World& world, Citizen& citizen, const Explorer& party, int numBrought, int numWithoutRoom)
{
    Report report;
    report.reportType = ReportTypes::Tax_Collecter_Returned;
    report.shardID = party.ShardID;
    report.otherShardID = party.SettlementID;
    report.reportData1 = toInt(party.CommodityType);
    report.reportData2 = numBrought;
    report.reportData3 = numWithoutRoom;
    world.reports.write(citizen, report, world.now());
}

void loadCollectors(World& world, Citizen& citizen, Explorer& party)
{
    const int64_t target = targetOf(party);
    const int cargoSize = getCargoSizes(party.CommodityType);
    const int promisedCargoes = party.AmountRemaining / cargoSize;  // countAvailableCargoes() leaves them out
    const int cargoes = countAvailableCargoes(world.placesAndLegions(), target, world.now()) + promisedCargoes;
    const bool isTurnedAway = SendExplorers::refusesCollectors(world.places, world.alliances, party.ShardID, target);
    // The load is never less than promised, even if a card has ended on the way.
    party.AmountRemaining =
        isTurnedAway ? 0 : std::max(party.AmountRemaining, SendExplorers::unitsFor(citizen, party, cargoes));
    if (isTurnedAway) sendReport(world, citizen, party, /*numBrought=*/0, /*numWithoutRoom=*/0);
    if (!isNewcomersVillage(target)) {  // newcomers' villages always have cargoes, and no docks
        takeCargoes(world, target, party.AmountRemaining / cargoSize);
        party.AmountRemaining += claimDockBonus(world, party);
    }
    // The way home never takes longer than the way there, as the player was told, even if a card has ended meanwhile.
    turnAround(party.StartDate, party.EndDate, party.EndDate);
    party.EndDate = std::min(party.EndDate, party.StartDate + getCollectorTime(citizen, party.ShardID, target));
    party.State = ExplorerStates::Return;
}

void unloadCollectors(World& world, Citizen& citizen, const Explorer& party)
{
    City* city = party.AmountRemaining > 0 ? world.city(party.ShardID) : nullptr;
    if (!city || !city->shard.isHomeOf(citizen.userID)) return;
    const int stored = putIntoStore(city->shard, citizen, party.CommodityType, party.AmountRemaining);
    countInGroup(citizen, Statistics::STAT_GROUP_TaxCollectedCommodities, toInt(party.CommodityType),
                 party.AmountRemaining);
    sendReport(world, citizen, party, party.AmountRemaining, party.AmountRemaining - stored);
}

}

void moveCollectors(World& world, Citizen& citizen)
{
    // Before any are removed, since loading counts all collectors in this list.
    for (Explorer& party : citizen.explorers)
        if (party.State == ExplorerStates::Collect && party.EndDate <= world.now())
            loadCollectors(world, citizen, party);
    // Removes the collectors that are home again.
    std::erase_if(citizen.explorers, [&](Explorer& party) {
        if (party.State != ExplorerStates::Return || party.EndDate > world.now()) return false;
        if (!world.cities.read(party.ShardID) && world.cities.isFounded(party.ShardID)) {  // can't be read at present
            party.EndDate = world.now() + kTimeUntilNextTry;
            return false;
        }
        unloadCollectors(world, citizen, party);
        return true;
    });
}
