/*
 * Manages the goods in a city's wharves, the ships that bring more, and the places where wharves
 * lie. All wharves of a commodity act as one store: changes go through redistributeWharfGoods(),
 * which fills them anew, and stock and capacity are summed over them. Buildings store tenths of a
 * unit, while the totals for a commodity are returned in units. A ship occupies a slot in the
 * shard's variables from registerIncomingWharfDelivery() until clearWharfDeliveryData(), and its
 * cargo reduces the room meanwhile.
 */
#include "model/city/Wharves.h"

#include "base/Find.h"
#include "base/Share.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

using enum Commodities;

namespace {

// Both orders hold the same commodities. A new one must be added to both, because
// getWharfCommodityScrollOrder() filters these arrays and would leave it out even if it had a
// wharf.
constexpr Commodities wharfCommodityScrollOrder[] = {
    Cushions,  Cosmetics,     Dresses,    Jewellery,      IvoryCarvings, Spice,         Cakes, Flowers,
    Tableware, FineFurniture, Lemons,     Mosaics,        Carpets,       Plumbing,      Honey, Togas,
    Glassware, Wine,          Salt,       Utensils,       Bread,         Furs,          Meat,  Tunics,
    Oil,       Pottery,       Vegetables, BasicFurniture, Fish,          Water,         Wood,  Stone,
    Clay,      Iron,          Wool,       Wheat,          Linen,         Lead,          Dye,   Silver,
    Marble,    Amber,         Silk,       Gold,           Exotic_plants, Exotic_Animals};

constexpr Commodities combinedDisplayOrder[] = {
    Wood,          Water,    Fish,          Stone,     BasicFurniture, Vegetables, Clay,           Pottery,
    Oil,           Wool,     Tunics,        Meat,      Furs,           Wheat,      Bread,          Iron,
    Utensils,      Salt,     Exotic_plants, Wine,      Glassware,      Linen,      Togas,          Honey,
    Lead,          Plumbing, Dye,           Carpets,   Marble,         Mosaics,    Exotic_Animals, Lemons,
    FineFurniture, Silver,   Tableware,     Flowers,   Cakes,          Spice,      IvoryCarvings,  Amber,
    Jewellery,     Silk,     Dresses,       Cosmetics, Gold,           Cushions};

/// Changes the goods in a commodity's wharves by `amount`, which may be negative, and fills the wharves again from the
/// first one on.
void redistributeWharfGoods(std::vector<Building> wharves, int64_t amount)
{
    // The total must be complete before the next loop overwrites the stocks. `amount` is in
    // tenths, like the stocks. If two wharves with room for 100 each hold 100 and 50, a change of
    // -70 leaves 80 to share out: the first gets 80, the second 0.
    for (Building& wharf : wharves) amount += wharf.storedCommodities();
    for (Building& wharf : wharves) {
        // What exceeds the last wharf's capacity is dropped. If more is taken than there is, the
        // total is negative and each wharf ends at 0.
        const int64_t held =
            std::clamp<int64_t>(amount, 0, getWharfCapacity(wharf.Type(), wharf.buildingUpgradeRank()));
        wharf.set_storedCommodities(int32_t(held));
        amount -= held;
    }
}

}

std::vector<Building> findAllWharfBuildings(const Shard& shard, EmptyWharves emptyWharves)
{
    return shard.findBuildings([emptyWharves](const Building& building) {
        return isWharf(building.Type()) &&
               (emptyWharves == EmptyWharves::Include || building.Type() != buildingTypes::Wharf_Empty);
    });
}

std::vector<Building> getWharfBuildings(const Shard& shard, Commodities commodity)
{
    // A commodity without a wharf of its own gives an empty list. Without the test for
    // Wharf_Empty, such a commodity could be given the city's unused wharves.
    const buildingTypes type = getWharfFromCommodityType(commodity);
    return isWharf(type) && type != buildingTypes::Wharf_Empty ? findByBuildingTypeList(shard, type)
                                                               : std::vector<Building>();
}

void distributeWharfGoods(Shard& shard, Commodities commodity, int amount)
{
    redistributeWharfGoods(getWharfBuildings(shard, commodity), amount);
}
void takeWharfGoods(Shard& shard, Commodities commodity, int amount)
{
    // Widened before the negation, since the lowest int has no positive counterpart in an int.
    redistributeWharfGoods(getWharfBuildings(shard, commodity), -int64_t{amount});
}

float getWharfStock(const Shard& shard, Commodities commodity)
{
    // Summed as integers, so that rounding can occur only in the final conversion: 75 tenths
    // become 7.5 units.
    int64_t tenths = 0;
    for (const Building& wharf : getWharfBuildings(shard, commodity)) tenths += wharf.storedCommodities();
    return float(tenths) / kTenthsPerUnit;
}

int countWharfCargoes(const Shard& shard, Commodities commodity)
{
    // Fractions are dropped twice, first of a unit and then of a cargo: 129.9 units in cargoes of
    // 50 give 2.
    return int(getWharfStock(shard, commodity)) / getCargoSizes(commodity);
}

bool isSoldAtWharves(const Shard& shard, Commodities commodity) { return getWharfStock(shard, commodity) >= 1; }

int getWharfCapacity(const Shard& shard, Commodities commodity, int upgradedID)
{
    int64_t tenths = 0;
    for (const Building& wharf : getWharfBuildings(shard, commodity)) {
        int rank = wharf.buildingUpgradeRank();
        // Previews an upgrade: this one wharf counts with its next rank, the others with their
        // present one.
        if (wharf.buildingID == upgradedID) rank = nextRank(wharf, shard, rank);
        tenths += getWharfCapacity(wharf.Type(), rank);
    }
    return int(tenths / kTenthsPerUnit);
}

double getWharfRoom(const Shard& shard, Commodities commodity)
{
    // Goods at sea count as if they had arrived, so that several ships can't be sent for the same
    // room. A capacity of 200, a stock of 150.5 and a ship with 30 leave 19.5. The result is 0 if
    // the ships carry more than fits.
    double room = getWharfCapacity(shard, commodity) - double(getWharfStock(shard, commodity));
    for (const ResourceShardWharfDeliveryData& ship : getActiveWharfDeliveries(shard))
        if (ship.commodity == commodity) room -= ship.amount;
    return std::max(0.0, room);
}

WharfPlace getWharfIndexAndSide(const Building& wharf)
{
    // Two rows lie along each side of the city centre. Each consists of six pairs: an outer wharf and an inner one. The
    // first pair has the indexes 0 and 1, the second 2 and 3. Pairs are also two tiles apart, so the distance from the
    // first pair is the index of the outer wharf.
    constexpr int kMiddle = 80;
    constexpr int kCentreBegins = 63;
    constexpr int kCentreEnds = 98;
    constexpr int kFirstWharf = 66;
    constexpr int kLastWharf = 94;
    constexpr int kInnerNorthWest = 60;   // y of the inner wharves in the north, x of those in the west
    constexpr int kInnerSouthEast = 100;  // y of the inner wharves in the south, x of those in the east
    const int x = wharf.X();
    const int y = wharf.Y();
    const auto indexAt = [](int position, bool isInner) {
        // Indexes grow from both ends of a side towards the middle: the positions 66 and 94 give
        // 0, 68 and 92 give 2. An inner wharf adds 1, so the one at x = 68, y = 60 has the index 3
        // on side 0.
        return (position < kMiddle ? position - kFirstWharf : kLastWharf - position) + (isInner ? 1 : 0);
    };
    // The order of these tests matters. North is decided by y alone, whatever x is, and what none
    // of the three tests catches is taken to be in the east. The function therefore suits only
    // buildings that stand at the wharves.
    if (y < kCentreBegins) return {x < kMiddle ? 0 : 4, indexAt(x, y == kInnerNorthWest)};
    if (x < kCentreBegins) return {y < kMiddle ? 6 : 2, indexAt(y, x == kInnerNorthWest)};
    if (y > kCentreEnds) return {x < kMiddle ? 5 : 1, indexAt(x, y == kInnerSouthEast)};
    return {y < kMiddle ? 3 : 7, indexAt(y, x == kInnerSouthEast)};
}

bool isWharfUnlocked(const Shard& shard, const Building& wharf)
{
    constexpr int kUnlockedAtFirst = 2;
    const WharfPlace place = getWharfIndexAndSide(wharf);
    struct Wharf {
        int index;
        bool isInUse;
    };
    std::vector<Wharf> row;
    for (const Building& neighbour : findAllWharfBuildings(shard, EmptyWharves::Include))
        if (const WharfPlace neighbourPlace = getWharfIndexAndSide(neighbour); neighbourPlace.side == place.side)
            row.push_back({neighbourPlace.index, neighbour.Type() != buildingTypes::Wharf_Empty});
    // Sorted because the loop below takes a wharf's position in the row for its place along the
    // side. That agrees with the indexes as long as the row has no gaps, so empty wharves are
    // included.
    std::ranges::sort(row, {}, &Wharf::index);
    int lastInUse = 0;  // counted from 1
    for (size_t i = 0; i < row.size(); ++i)
        if (row[i].isInUse) lastInUse = int(i) + 1;
    // Rounded up, so a pair counts when one of its wharves is in use. If the third wharf is the
    // last in use, (3 + 1) / 2 = 2 pairs count, and the indexes below 2 + 4 = 6 are unlocked.
    // Empty wharves before it don't matter. In an unused row only the first pair is unlocked.
    const int numPairsInUse = (lastInUse + 1) / 2;
    return place.index < kUnlockedAtFirst + 2 * numPairsInUse;
}

std::span<const Commodities> getCombinedDisplayOrder() { return combinedDisplayOrder; }

std::vector<Commodities> getWharfCommodityScrollOrder(const Shard& shard, Commodities currentCommodity)
{
    // A wharf counts even if it holds no goods. `currentCommodity` only selects the order; the
    // list doesn't begin with it.
    const std::vector<Building> wharves = findAllWharfBuildings(shard, EmptyWharves::Skip);
    // Scrolling on from a commodity leads from luxuries to raw materials, while lists begin with simple goods.
    const bool isScrolling = currentCommodity != nothing;
    const auto order =
        isScrolling ? std::span<const Commodities>(wharfCommodityScrollOrder) : getCombinedDisplayOrder();
    return allWhere(order, [&](Commodities commodity) {
        return contains(wharves, getWharfFromCommodityType(commodity), &Building::Type);
    });
}

std::vector<ResourceShardWharfDeliveryData> getActiveWharfDeliveries(const Shard& shard)
{
    const ShardVariables variables = shard.variables();
    std::vector<ResourceShardWharfDeliveryData> deliveries;
    // Free slots are skipped, so a ship's position in the result can differ from its slot.
    // Clearing a delivery needs the slot stored in it. Ships whose time is over are still returned
    // until they are cleared.
    for (int slot = 0; slot < ShardVariables::wharfShipmentNumber; ++slot) {
        if (variables.VAR2_WharfShipmentCommodity_base(slot) <= nothing) continue;
        // The field holds the departure, in spite of its name.
        const int64_t departure = variables.VAR8_WharfShipmentArriveTick_base(slot);
        deliveries.push_back({departure, variables.VAR2_WharfShipmentCommodity_base(slot),
                              variables.VAR4_WharfShipmentAmount_base(slot),
                              variables.VAR1_WharfShipmentDockTarget(slot), slot,
                              shareOf(shard.gameTick() - departure, GameSettings::WHARF_DELIVERY_TIME)});
    }
    return deliveries;
}

// Takes the first free slot and starts the journey at the current tick. If all slots are occupied,
// it writes nothing and returns -1. `dockTarget` must fit into a byte.
int registerIncomingWharfDelivery(Shard& shard, Commodities commodity, int shipmentSize, int dockTarget)
{
    ShardVariables variables = shard.variables();
    for (int slot = 0; slot < ShardVariables::wharfShipmentNumber; ++slot) {
        if (variables.VAR2_WharfShipmentCommodity_base(slot) > nothing) continue;
        variables.set_VAR8_WharfShipmentArriveTick_base(slot, shard.gameTick());
        variables.set_VAR2_WharfShipmentCommodity_base(slot, commodity);
        variables.set_VAR4_WharfShipmentAmount_base(slot, shipmentSize);
        variables.set_VAR1_WharfShipmentDockTarget(slot, uint8_t(dockTarget));
        return slot;
    }
    return -1;
}

void clearWharfDeliveryData(Shard& shard, int slotID)
{
    // The commodity alone marks a slot as occupied. The other fields keep their old values until
    // the next registration overwrites them. The cargo isn't added to the wharves here;
    // distributeWharfGoods() does that.
    shard.variables().set_VAR2_WharfShipmentCommodity_base(slotID, nothing);
}

// Unused part of the agreed interface:

int getWharfBuildingIDFromCommodityType(const Shard& shard, Commodities commodity)
{
    const std::vector<Building> wharves = getWharfBuildings(shard, commodity);
    return wharves.empty() ? -1 : wharves.front().buildingID;
}
