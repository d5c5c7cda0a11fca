/*
 * Works out how damaged a fort is, which damaged items a repair includes and what that repair
 * costs. Items are sorted into rings around a centre, and whole rings are marked from the inside
 * outwards until the next one would exceed the requested percentage. The bill then adds up the
 * marked items and deducts what interrupted repairs have already paid. When a repair ends, the
 * same marking runs again from the percentage and centre stored in the fort, and the damage of the
 * marked items is cleared. The marks live in the unpacked item list, so that list has to exist
 * before anything is marked.
 */
#include "battle/forts/FortRepair.h"

#include "battle/forts/FortItems.h"
#include "model/rules/Cards.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <numeric>

namespace battle {
namespace {

/// The distance of the item's nearest cell from the centre, in which a diagonal step counts as one.
int ringOf(const CityDefenseItem& item, Cell centre)
{
    // An item of size 3 at x = 10 covers 10 to 12. A centre at 15 is then 3 cells away, one at 8
    // is 2 away, and one at 11 gives 0.
    const int reach = getFortItemSize(item.type) - 1;
    const auto gap = [&](int firstCell, int target) {
        const int lastCell = firstCell + reach;
        return std::max({firstCell - target, target - lastCell, 0});
    };
    return std::max(gap(item.x, centre.x), gap(item.y, centre.y));
}

/// The sum of the damage of all parts, each in percent.
int totalDamage(const CityDefenseItem& item)
{
    return std::accumulate(item.damage.begin(), item.damage.begin() + getFortItemParts(item.type), 0);
}

// The mean over all parts, rounded down. An item of nine parts with 5 percent on a single one gets
// 0, so billFor() charges nothing for it even if it is marked.
int damagePercent(const CityDefenseItem& item) { return totalDamage(item) / getFortItemParts(item.type); }

/// The fort points of an item. The legate has none and counts as one.
int weightOf(const CityDefenseItem& item)
{
    // The substitute of 1 lets the legate take part in the health sum, where a remaining weight of
    // 0 shows that he is dead.
    const int points = getFortPointCost(item.type);
    return points == 0 ? 1 : points;
}

/// The remaining part of an item's weight; at least 1 if anything is left of it.
int remainingWeight(const CityDefenseItem& item)
{
    const int fullHealth = getFortItemParts(item.type) * kFullDamage;
    const int remaining = fullHealth - totalDamage(item);
    // Rounds down: half of a weight of 5 leaves 2. Half of a weight of 1 would leave 0, which the
    // next line raises to 1, so 0 is reserved for items that are completely destroyed.
    const int share = weightOf(item) * remaining / fullHealth;
    return share == 0 && remaining > 0 ? 1 : share;
}

RepairBill billFor(const CityDefenseSetups_Forts& setup, std::span<const CityDefenseItem> items, bool markedOnly,
                   std::span<const int32_t> fortSpeedCards, std::optional<ResearchList> researches)
{
    const CardDefinitionData* card =
        fortSpeedCards.empty() ? nullptr : getCardDefinition(Cards(fortSpeedCards.front()));
    // Without a card, or with one that has no definition, the time is divided by 1 and stays as it
    // is.
    const float timeDivider = card ? card->fEffectValue : 1;
    RepairBill bill;
    // In spite of its name, getFortItemConstructionSpeed() returns the price and the time of a repair.
    for (const CityDefenseItem& item : items)
        if (const int damage = damagePercent(item); damage > 0 && (item.markedForRepair || !markedOnly))
            bill.full += getFortItemConstructionSpeed(item, damage, timeDivider, researches);

    bill.toPay = bill.full;
    // Each part of the price has its own bank. If 130 are banked for a part that costs 100, it
    // becomes 0 and the other 30 don't lower any other part.
    for (const FortCostPart& part : kFortCostParts) {
        int& amount = bill.toPay.*part.amount;
        amount = std::max(0, amount - std::max(0, setup.*part.banked));
    }
    float& seconds = bill.toPay.seconds;
    seconds = std::max(0.0f, seconds - float(std::max(0, setup.banked_Time)));
    // Uses the time that is left after the deduction, so an interrupted repair ends sooner when it
    // is started again.
    bill.end = setup.currentTime + std::chrono::duration_cast<DateTime::Duration>(double(bill.toPay.seconds) * 1s);
    return bill;
}

}

// The map is sorted by ring, which gives flagItemsForRepair() the nearest items first. It holds
// pointers into `items`, so the list must not grow or move while the rings are in use.
FortRings updateItemListWithRing(std::span<CityDefenseItem> items, Cell centre)
{
    FortRings rings;
    for (CityDefenseItem& item : items) {
        item.ring = ringOf(item, centre);
        if (item.damaged) rings[item.ring].push_back(&item);
    }
    return rings;
}

RepairChoice flagItemsForRepair(const FortRings& rings, int percent, int canAffordPercent)
{
    std::vector<CityDefenseItem*> legates;
    int numDamaged = 0;
    for (const auto& [ring, items] : rings)
        for (CityDefenseItem* item : items) {
            ++numDamaged;
            if (item->type == kLegateItem) legates.push_back(item);
        }
    const bool isOnlyLegateDamaged = numDamaged == 1 && !legates.empty();
    // A lone legate is repaired whatever the percentage is. The general rule counts only other
    // items, so it would find nothing to mark and leave him out.
    if (isOnlyLegateDamaged) {
        legates.front()->markedForRepair = legates.front()->canAffordRepair = true;
        return {.marked = 1};
    }
    // From here on the percentages refer to the damaged items other than the legate.
    numDamaged -= int(legates.size());

    RepairChoice choice;
    int numAffordable = 0;
    bool isMarked = true;
    bool isAffordable = true;
    for (const auto& [ring, items] : rings) {
        const auto numInRing =
            int(std::ranges::count_if(items, [](const auto* item) { return item->type != kLegateItem; }));
        // A ring is taken whole or not at all, and `&=` keeps the flag false after the first ring
        // that doesn't fit. With 8 damaged items in rings of 3, 4 and 1, 50 percent allows 4: the
        // first ring is marked, the second would make 7, and the third stays unmarked although 3 +
        // 1 would fit.
        isMarked &= choice.marked + numInRing <= percent * numDamaged / 100;
        isAffordable &= numAffordable + numInRing <= canAffordPercent * numDamaged / 100;
        if (isMarked) {
            choice.tileRadius = ring;
            choice.marked += numInRing;
        }
        if (isAffordable) numAffordable += numInRing;
        for (CityDefenseItem* item : items) {
            item->markedForRepair = isMarked;
            item->canAffordRepair = isAffordable;
        }
    }
    // The legate is repaired, and counts as affordable, whenever any other item is repaired.
    for (CityDefenseItem* legate : legates) legate->markedForRepair = legate->canAffordRepair = choice.marked > 0;
    return choice;
}

RepairChoice markForRepair(CityDefenseSetups_Forts& plan, int percent, Cell centre)
{
    // The rings point into the plan's own list, so the marks end up in `plan`. The list must have
    // been filled before.
    const FortRings rings = updateItemListWithRing(*plan.itemList, getFortCentrePos(plan, centre));
    return flagItemsForRepair(rings, percent, /*canAffordPercent=*/percent);
}

int calcFortHealth(const CityDefenseSetups_Forts& setup, std::span<const uint8_t> damageData,
                   bool applyDefeatedFortMath)
{
    constexpr int kUndamaged = 100;
    if (!setup.setupData || setup.setupData->size() < kPlanHeaderBytes || damageData.empty()) return kUndamaged;
    // Only the layout is unpacked here. The damage comes from `damageData`, which lets callers
    // rate a fort with other damage than its own.
    std::vector<CityDefenseItem> items = *unpacked({.setupData = setup.setupData}).itemList;
    if (!readFortDamage(damageData, items)) return kUndamaged;

    int total = 0;
    int remaining = 0;
    bool isLegateDead = false;
    for (const CityDefenseItem& item : items) {
        const int remainingOfItem = remainingWeight(item);
        total += weightOf(item);
        remaining += remainingOfItem;
        if (item.type == kLegateItem && remainingOfItem == 0) isLegateDead = true;
    }
    // True for a plan without items; it also prevents a division by zero below.
    if (total < 1) return 0;
    int health = remaining * 100 / total;
    if (health == kUndamaged && remaining != total) health = 99;
    // For example, 2 of 300 points would round down to 0.
    if (health == 0 && remaining > 0) health = 1;  // 0 means that nothing is left
    // With a dead legate, 40 becomes -40. If nothing else is left either, the result is 0, so
    // callers must test for less than 1 to recognise a defeated fort.
    return applyDefeatedFortMath && isLegateDead ? -health : health;
}

RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const CityDefenseItem> items,
                                      std::span<const int32_t> fortSpeedCards, std::optional<ResearchList> researches)
{
    return billFor(setup, items, /*markedOnly=*/true, fortSpeedCards, researches);
}

void partialRepairFort(CityDefenseSetups_Forts& setup)
{
    const bool isWholeRepair = setup.repairPercent >= 100 || setup.repairPercent < 0;
    if (isWholeRepair) {
        setup.damageData = Bytes{};
        return;
    }
    // The order matters: marking needs the unpacked list, and packDamage() writes the remaining
    // damage back and then removes the list.
    generateItemList(setup);
    markForRepair(setup, setup.repairPercent, {setup.repairCentreX, setup.repairCentreY});
    for (CityDefenseItem& item : *setup.itemList)
        if (item.markedForRepair) std::ranges::fill(item.damage, 0);
    packDamage(setup);
}

// Unused part of the agreed interface:

RepairBill calcDefenseSetupRepairTime(const CityDefenseSetups_Forts& setup, std::span<const int32_t> fortSpeedCards,
                                      std::optional<ResearchList> researches)
{
    return billFor(setup, *unpacked(setup).itemList, /*markedOnly=*/false, fortSpeedCards, researches);
}

}
