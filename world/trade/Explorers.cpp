/*
 * Carries a citizen's collectors through their journey: they arrive at a settlement, load, travel
 * home and unload. A party's State and EndDate decide which step is due, so moveExplorers() must
 * be called again as time passes. load() turns a party round with a new EndDate, and unload()
 * stores the goods before the party is removed from the list.
 */
#include "world/trade/Explorers.h"

#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/empire/Cargoes.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/Explorers.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/cities/Towns.h"

#include <algorithm>

namespace {

/// The docks of a town add to what is loaded there, and the town notes it.
int bonusOfDocks(World& world, const Explorer& party)
{
    const int64_t townID = party.SettlementID;
    // A settlement that isn't a founded town gives nullptr and so no bonus.
    City* town =
        ShardIdentifier::isResourceShard(townID) && world.cities.isFounded(townID) ? world.city(townID) : nullptr;
    if (!town) return 0;
    int rank = 0;
    for (const Building& docks : findByBuildingTypeList(town->shard, buildingTypes::Docks))
        rank = std::max<int>(rank, docks.buildingUpgradeRank());
    // Fractions are dropped: with 10 percent, 95 units give 9 and 9 units give none.
    const int bonus = party.AmountRemaining * getTownDockBonusPercent(rank) / 100;
    if (bonus < 1) return 0;
    ShardVariables variables = town->shard.variables();
    variables.set_VAR5_LastBonusTownCommoditiesTime(town->shard.gameTick());
    variables.set_VAR4_LastBonusTownCommoditiesAmount(bonus);
    return bonus;
}

void load(World& world, const Citizen& citizen, Explorer& party)
{
    const CardDefinitionData* card = findCardInPlay(citizen.accountCards, CardEffectType::Explorer_Collection_Boost);
    party.AmountRemaining = GetAmountOfRawCommoditiesExplorersWillReturn(
        party.CommodityType, party.NumExplorers, card ? card->cardType : Cards::None,
        cargoesAt(world.places, party.SettlementID, world.now()));
    party.AmountRemaining += bonusOfDocks(world, party);
    // After the amount was worked out, since that counts the cargoes still present.
    takeCargoes(world, party.SettlementID, party.NumExplorers * (card ? card->iEffectValue : 1));
    party.State = ExplorerStates::Return;
    // The way home begins at the arrival, not at the time of this call, so a late call doesn't
    // delay it.
    party.StartDate = party.EndDate;
    party.EndDate = party.EndDate.plusSeconds(getCollectorSeconds(citizen, party.SettlementID, party.ShardID));
}

void unload(World& world, Citizen& citizen, const Explorer& party)
{
    City* city = party.AmountRemaining > 0 ? world.city(party.ShardID) : nullptr;
    auto slot = city ? city->shard.getUserShardResources(citizen.userID) : std::nullopt;
    if (!slot) return;
    // What has no room is lost: with room for 30, a load of 50 adds 30. The statistics and the
    // report still count 50.
    slot->setCommodity(party.CommodityType,
                       slot->getCommodity(party.CommodityType) +
                           std::min(roomFor(city->shard, citizen, party.CommodityType), double(party.AmountRemaining)));
    count(citizen, Statistics::STAT_GROUP_TaxCollectedCommodities, toInt(party.CommodityType), party.AmountRemaining);
    Report report;
    report.reportType = ReportTypes::Tax_Collecter_Returned;
    report.shardID = party.ShardID;
    report.otherShardID = party.SettlementID;
    report.reportData1 = toInt(party.CommodityType);
    report.reportData2 = party.AmountRemaining;
    world.reports.write(citizen, report, world.now());
}

}

void moveExplorers(World& world, Citizen& citizen)
{
    std::erase_if(citizen.explorers, [&](Explorer& party) {
        // A long overdue party can load and unload in one call, since load() may set an EndDate
        // that has passed already.
        if (party.State == ExplorerStates::Collect && party.EndDate <= world.now()) load(world, citizen, party);
        if (party.State != ExplorerStates::Return || party.EndDate > world.now()) return false;
        unload(world, citizen, party);
        return true;
    });
}
