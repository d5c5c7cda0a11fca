/*
 * Advances a city by one cycle and does the work due at the end of a day. In CityLife::advance()
 * one step feeds the next: the working service buildings decide which service layers are
 * recalculated, road connections decide which producers run, and service levels decide what houses
 * earn. Goods, prestige and taxes go into the city's data, while m_serviceStates and m_hasRoad
 * stay in the instance and carry over between cycles. A new instance has neither, so its first
 * cycle recalculates services and roads whatever the city's flag says.
 */
#include "model/city/CityLife.h"

#include "model/city/BuildTeams.h"
#include "model/city/CityCards.h"
#include "model/city/CityValues.h"
#include "model/city/Council.h"
#include "model/city/Merchants.h"
#include "model/city/Threats.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/Income.h"
#include "model/rules/Production.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"

#include <cmath>

namespace {

/// Takes the raw materials for `made` thousandths of a unit from the owner's store. Returns false and takes nothing if
/// the store lacks the materials for a whole unit.
bool takeInputs(ShardResources store, buildingTypes type, int made)
{
    const std::vector<BuildingCost> inputs = getBuildingInputs(type);
    // All inputs are checked before the first is taken, so that a shortage of one doesn't cost the
    // owner another.
    for (const auto& [goods, units] : inputs)
        if (store.getCommodity(goods) < units) return false;
    // Takes only the share for `made`: if a unit needs 2 units of an input, 250 thousandths use up
    // 0.5 of it.
    for (const auto& [goods, units] : inputs) store.addCommodity(goods, -double(units) * made / Building::kThousandths);
    return true;
}

}

void beginDay(Shard& shard)
{
    for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot) copyDailyCollectionData(shard, slot);
    decayVotes(shard);
}

void CityLife::advance(Shard& shard, LayerData& data, int currentEpoch)
{
    countDownBattleLocks(shard);
    grantDueVotes(shard);
    assignWorkers(shard);
    // This only marks layers. The calculation waits for testForServiceLayerUpdate(), which has to
    // follow updateRoads() because that marks layers as well.
    markChangedServices(shard);
    if (m_isFirstCycle || shard.variables().VAR1_HouseConnectionsRecalc()) updateRoads(shard, data);
    services.testForServiceLayerUpdate(shard);
    if (ShardIdentifier::isResourceShard(shard.ShardID)) produceInTown(shard, currentEpoch);
    else produce(shard, currentEpoch);
    // Reads the service levels, so it has to come after their update.
    collectIncome(shard);
    if (ShardIdentifier::isPlayerShard(shard.ShardID)) simulateMerchants(shard);
    // Cleared last, because both markChangedServices() and the check for roads depend on it.
    m_isFirstCycle = false;
}

void assignWorkers(Shard& shard)
{
    // Indexed by forum slot. Position 0 is for buildings whose owner has no forum here, and their
    // permits aren't counted.
    std::array<int, ShardLayout::kNumPlayerSlots + 1> freePermits{};
    for (ShardResources slot : shard.getAllActiveShardResources()) {
        const Building forum = *shard.getBuildingPtr(slot.ID);
        freePermits[slot.ID] = countWorkPermits(shard, forum);
        // This is the demand: it includes buildings that are switched on but find no permit left
        // below.
        slot.set_SR2_NumWorkers(int16_t(countTotalNeededWorkersForPlayer(shard, forum.Player())));
        freeFinishedBuildTeams(shard, slot);
    }

    // Buildings that have a worker come first and keep it. IDs are reused, so in plain order a new building could take
    // the worker of an existing one. Construction sites occupy a work permit, too.
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    // A building that loses its worker in the first pass fits the second one and is visited again.
    // The result stays the same, because permits aren't given back in between.
    for (const bool hadWorker : {true, false})
        for (Building building : shard.buildings()) {
            const buildingTypes type = building.Type();
            if (!doesBuildingNeedAWorker(type) || (building.Citizen() > 0) != hadWorker) continue;
            const int slot = isTown ? 0 : shard.findForum(building.Player());
            const bool needsPermits = slot > 0;  // only players with a forum here need work permits
            int& permits = freePermits[slot];
            // Permits go to buildings in the order of the visits. With 2 permits and three
            // buildings that use one each, the first two get workers and the third gets none.
            const bool hasWorker = building.turnedOn() && (!needsPermits || permits > 0);
            if (hasWorker && needsPermits) permits -= GetNumWorkPermitsUsedByBuilding(type);
            // The next cycle recognises by this value which buildings had a worker.
            building.set_Citizen(hasWorker);
            // A new building, which has rank 1, doesn't work until it is finished.
            building.set_CountAsWorker(hasWorker && building.getEffectiveBuildingUpgradeRank(shard.gameTick()) > 0);
        }
}

void CityLife::markChangedServices(const Shard& shard)
{
    std::array<ServiceState, kNumServiceLayers> states;
    for (const Building building : shard.buildings()) {
        // A negative layer means that the building provides no service.
        const int layer = BuildingTypeToServiceLayerID(building.Type());
        if (layer >= 0 && building.isBuildingWorking()) states[layer].working.set(size_t(building.buildingID));
    }
    for (int layer = 0; layer < kNumServiceLayers; ++layer) {
        // Slots count from 1, the array from 0.
        for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot)
            states[layer].research[slot - 1] = getServiceResearch(*shard.getShardResourcePtr(slot), serviceOf(layer));
        // In the first cycle the stored states are still empty. A layer without working buildings
        // or research could be equal to them and would stay unmarked without the first condition.
        if (m_isFirstCycle || !(states[layer] == m_serviceStates[layer]))
            services.setServerLayerDirtyFlag(serviceOf(layer));
    }
    m_serviceStates = states;
}

void CityLife::updateRoads(Shard& shard, LayerData& data)
{
    // A building may have moved, and its services with it: all service layers are calculated anew.
    services.dirtyAllsetServerLayers();
    // rebuildHouseConnections() only works while this flag is set, and clears it.
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    rebuildHouseConnections(data, shard);

    // Clears the bits of buildings that are gone. The loop below writes only those of existing
    // buildings, and a later building may reuse an ID.
    m_hasRoad.reset();
    std::array<BuildingSet, ShardLayout::kNumPlayerSlots + 1> reached;  // by forum ID; empty for 0 = no forum
    // The search starts at the forum, whose building ID is the slot's ID. A producer therefore
    // needs a connection to its owner's forum, not just to some road.
    for (const ShardResources& slot : shard.getAllActiveShardResources())
        reached[slot.ID] = calcConnectedProductionBuildings(data, shard, *shard.getBuildingPtr(slot.ID));
    for (const Building building : shard.buildings()) {
        const auto id = size_t(building.buildingID);
        m_hasRoad[id] = reached[shard.findForum(building.Player())][id];
    }
}

Production getProductionOfCycle(const Shard& shard, const Building& producer, CardTypeList cards, int cisternPercent,
                                int currentEpoch)
{
    const Commodities commodity = getCommodityTypeFromBuildingType(producer.Type());
    const int rank = producer.getEffectiveBuildingUpgradeRank(shard.gameTick());
    // The output is for a number of cycles, not for a single one, and still has to be divided
    // among them.
    const auto [madeWithoutCards, cycles] = outputOf(producer.Type(), rank, shard.ShardID, currentEpoch);
    double made = getProductionRateWithCards(commodity, madeWithoutCards, cards);
    Production production;
    production.cap = applyCardsToProductionCapacity(
        commodity, getLocalStorageBasedOnUpgrade(commodity, rank) * Building::kThousandths, cards);
    if (gainsFromCisterns(producer.Type())) {
        // Thousandths are rounded down: at 110 percent, 55 become 60.
        made = std::floor(made * cisternPercent / 100);
        // Multiplies first, because dividing integers first would drop the remainder of the cap.
        production.cap = production.cap * cisternPercent / 100;
    }
    // The difference between two rounded totals, so that fractions of a thousandth aren't lost.
    const auto madeUntil = [&](int64_t cycle) { return int64_t(made * double(cycle) / cycles); };
    // With 5 thousandths in 2 cycles, the totals are 2 and 5, so cycle 1 makes 2 and cycle 2 makes
    // 3. This relies on updateID growing by one per cycle; the share of a skipped number would be
    // lost.
    production.made = int(madeUntil(shard.updateID) - madeUntil(shard.updateID - 1));
    return production;
}

void CityLife::produce(Shard& shard, int currentEpoch) const
{
    const int cisternPercent = getCisternBonus(shard);
    // Collected once per player, as all producers of a player share the same cards.
    std::array<std::vector<Cards>, ShardLayout::kNumPlayerSlots + 1> cards;
    for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot)
        cards[slot] = getCardsInPlay(shard, shard.getBuildingPtr(slot)->Player());

    for (Building producer : shard.buildings()) {
        if (!makesGoods(producer.Type()) || !producer.isBuildingWorking()) continue;
        if (!m_hasRoad[producer.buildingID]) continue;
        const int slot = shard.findForum(producer.Player());
        const Production production = getProductionOfCycle(shard, producer, cards[slot], cisternPercent, currentEpoch);
        // Limits the output to the free space: with room for 10 thousandths, 10 of 25 are made. If
        // the store already holds more than the cap, the result is negative and the next line
        // skips the producer.
        const int made = std::min(production.made, production.cap - producer.storedCommodities());
        if (made < 1) continue;
        // Comes after the limit, so that inputs are only paid for goods that can be stored. A full
        // producer uses none.
        if (slot && !takeInputs(*shard.getShardResourcePtr(slot), producer.Type(), made)) continue;
        producer.set_storedCommodities(producer.storedCommodities() + made);
    }
}

void CityLife::collectIncome(Shard& shard) const
{
    const auto centrePercents = getCityCentreBuildValues(shard);
    // Gathered by forum slot first, so that the forum's cap is applied once to the sum.
    std::array<int, ShardLayout::kNumPlayerSlots + 1> taxes{};

    for (Building house : shard.buildings()) {
        const int level = isHouse(house.Type()) ? house.getEffectiveHouseUpgradeRank(shard.gameTick()) : 0;
        if (level < 1) continue;
        const int missing = services.getCurrentServiceLevelsForHouse(house, centrePercents).numMissing();
        // Must be stored before the call of isHousePaying(), which reads this value.
        house.set_B1_NumServicesShort(uint8_t(missing));
        if (!isHousePaying(house)) continue;

        // The rules for prestige also apply to senate points.
        const auto earn = [&](int stored, int income) {
            // The cap is derived from the reduced income, so missing services lower both what a
            // house earns and what it can hold.
            const int earned = adjustPrestigeProducedByMissingServices(income, missing);
            return addIncome(stored, earned, getPrestigeCapFromIncome(earned));
        };
        const buildingTypes type = houseOfLevel(level);
        house.set_B4_StoredPrestige(
            earn(house.B4_StoredPrestige(), getHousePrestigeIncomePer10Second(type, shard.ShardID)));
        house.set_B4_StoredSenatePoints(
            earn(house.B4_StoredSenatePoints(), getHouseSenatePointIncomePer10Second(type, shard.ShardID)));
        taxes[shard.findForum(house.Player())] +=
            adjustDenariiProducedByMissingServices(getHouseCoinIncomePer10Seconds(type), missing);
    }

    for (const ShardResources& slot : shard.getAllActiveShardResources())
        addTaxes(*shard.getBuildingPtr(slot.ID), taxes[slot.ID], shard.gameTick());
}

void addTaxes(Building forum, double taxes, int64_t gameTick)
{
    // The capacity is in coins but the stored tax is in fixed point, hence the multiplication
    // below. A forum whose effective level is below 1 has the capacity of level 1.
    const int cap = getForumTaxCapacity(getEffectiveForumType(forum, gameTick));
    forum.set_B4_Stored_Forum_Tax(
        addIncome(forum.B4_Stored_Forum_Tax(), taxes, cap * GameSettings::forumTaxFixedPointMultiplier));
}
