/*
 * Keeps a ring of recent events in the city's data and turns it into readable items or raw bytes.
 * New entries go through addEntry(), which fills the next slot and then moves that index on, so
 * the oldest entry is overwritten once the ring is full. getShardHistory() walks back from the
 * same index and adds player names and building types to what it finds. Cities and towns use
 * different records and capacities, and isTown() makes that choice. A separate table holds the
 * goods collected in suburbs, with one amount for a forum and a commodity.
 */
#include "model/city/CityHistory.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "model/shard/PlayerSlots.h"

namespace {

// The largest value of the eight-bit forum field. No real forum may have this number, because
// getShardHistory() would skip its entries by default.
constexpr int kNotShown = 255;  // in place of a forum slot
constexpr ShardHistoryTypes kEmptyEntry{0};

/// The city's data stores donations with a type for each commodity.
struct DonationType {
    ShardHistoryTypes type;
    Commodities commodity;
};
// addDonationHistory() writes by this table and getShardHistory() reads by it, so a commodity
// without a line here gets no entry. The order of the lines is also the order in which the goods
// of one donation are stored.
constexpr DonationType kDonationTypes[] = {
    {ShardHistoryTypes::Donation_Wood, Commodities::Wood},
    {ShardHistoryTypes::Donation_Stone, Commodities::Stone},
    {ShardHistoryTypes::Donation_Clay, Commodities::Clay},
    {ShardHistoryTypes::Donation_Iron, Commodities::Iron},
    {ShardHistoryTypes::Donation_ExoticPlants, Commodities::Exotic_plants},
    {ShardHistoryTypes::DonationExoticAnimals, Commodities::Exotic_Animals},
    {ShardHistoryTypes::Donation_Marble, Commodities::Marble},
    {ShardHistoryTypes::Donation_Gold, Commodities::Gold},
    {ShardHistoryTypes::Donation_Coin, Commodities::fakeCoin},
};

bool isTown(const Shard& shard) { return ShardIdentifier::isResourceShard(shard.ShardID); }

// The result has to work as a handle to the city's data: callers use its setters and don't write
// the entry back. With a detached copy, their changes would be lost.
ShardHistoryEntry entryOf(const Shard& shard, int slot)
{
    return isTown(shard) ? shard.variables().VAR8_TownShardHistory(slot)->entry()
                         : *shard.variables().VAR8_ShardHistory(slot);
}

/// Returns the slot for the next entry. If the city's data contains an invalid one, the history starts again at 0.
int nextSlotOf(const Shard& shard)
{
    const int nextSlot = shard.variables().VAR4_ShardHistoryNextSlot();
    // An index equal to the capacity is already invalid: with 50 entries, 49 is kept and 50
    // becomes 0.
    return nextSlot >= 0 && nextSlot < historyCapacity(shard) ? nextSlot : 0;
}

/// For upgraded and unlocked buildings, `amount` is the building's type.
int addEntry(Shard& shard, ShardHistoryTypes type, int64_t amount, int64_t userID, int buildingID)
{
    const int slot = nextSlotOf(shard);
    const auto resident = shard.getUserShardResources(userID);
    ShardHistoryEntry entry = entryOf(shard, slot);
    entry.set_amount(amount);
    // A user without a slot in this city gets 0, which stands for no forum.
    entry.set_forumSlotID(uint8_t(resident ? resident->ID : 0));
    entry.set_otherforumID(0);
    entry.set_type(type);
    // Only whole seconds are kept: tick 12,345 is stored as 12, which getShardHistory() returns as
    // 12,000.
    entry.set_seconds(uint32_t(shard.gameTick() * 1ms / 1s));
    entry.set_buildingID(int16_t(buildingID));
    // Only the records of towns have a user ID, so it can't be set through the common entry.
    if (isTown(shard)) shard.variables().VAR8_TownShardHistory(slot)->set_userID(userID);
    // Wraps from the last slot to 0. Because `slot` has been checked, this also replaces an
    // invalid stored index with a valid one.
    shard.variables().set_VAR4_ShardHistoryNextSlot((slot + 1) % historyCapacity(shard));
    return slot;
}

std::string userNameOf(const Shard& shard, int forumSlot)
{
    const auto slot = shard.getShardResourcePtr(forumSlot);
    return slot ? slot->SR80_Username() : "";
}

}

int historyCapacity(const Shard& shard)
{
    return isTown(shard) ? ShardVariables::VAR8_TownShardHistoryEntries : ShardVariables::VAR8_ShardHistoryEntries;
}

int addDonationHistory(Shard& shard, int64_t userID, int buildingID, const std::vector<Donation>& donations)
{
    int slot = -1;
    // Amounts of zero or less leave no entry, and a commodity listed twice gets two. If
    // `donations` lists stone before wood, wood is still stored first, and the returned slot is
    // that of stone.
    for (const auto& [type, commodity] : kDonationTypes)
        for (const Donation& donation : donations)
            if (donation.commodity == commodity && donation.amount > 0)
                slot = addEntry(shard, type, donation.amount, userID, buildingID);
    return slot;
}

int addDonationUpgrade(Shard& shard, int64_t userID, buildingTypes type, int buildingID)
{
    return addEntry(shard, ShardHistoryTypes::Upgrade, toInt(type), userID, buildingID);
}

int addDonationUnlock(Shard& shard, int64_t userID, buildingTypes type, int buildingID)
{
    return addEntry(shard, ShardHistoryTypes::Unlocked, toInt(type), userID, buildingID);
}

std::vector<ShardHistory> getShardHistory(const Shard& shard, int buildingID, HiddenEntries hiddenEntries)
{
    std::vector<ShardHistory> history;
    const int capacity = historyCapacity(shard);
    // Age 1 is the newest entry, just before the next slot. With a capacity of 5 and next slot 2,
    // the slots are visited in the order 1, 0, 4, 3, 2.
    for (int age = 1; age <= capacity; ++age) {
        const int slot = wrapped(nextSlotOf(shard) - age, capacity);
        const ShardHistoryEntry entry = entryOf(shard, slot);
        // addEntry() fills the ring without gaps, so an empty slot met on the way back means that
        // there is nothing older.
        if (entry.type() == kEmptyEntry) break;
        const bool isAskedFor = buildingID == kAllBuildings || entry.buildingID() == buildingID;
        const bool isSkipped = entry.forumSlotID() == kNotShown && hiddenEntries == HiddenEntries::Skip;
        if (!isAskedFor || isSkipped) continue;

        // The reference is valid only until the next emplace_back(), so the item must be completed
        // within this pass.
        ShardHistory& item = history.emplace_back(ShardHistory{.amount = entry.amount(),
                                                               .forumSlotID = entry.forumSlotID(),
                                                               .otherforumID = entry.otherforumID(),
                                                               .type = entry.type(),
                                                               .tick = entry.seconds() * 1s / 1ms,
                                                               .buildingID = entry.buildingID()});
        item.userName = userNameOf(shard, item.forumSlotID);
        item.otherUserName = userNameOf(shard, item.otherforumID);
        if (isTown(shard)) item.userID = shard.variables().VAR8_TownShardHistory(slot)->userID();
        // These two types keep the building's type in the amount. For others the building is
        // looked up by its ID, and if it no longer exists, the type stays Empty.
        if (item.type == ShardHistoryTypes::Upgrade || item.type == ShardHistoryTypes::Unlocked)
            item.buildingType = buildingTypes(item.amount);
        else if (const auto building = shard.findBuilding(item.buildingID)) item.buildingType = building->Type();
        // Callers get one common donation type plus the commodity. Only the returned item is
        // changed, the ring keeps its specific type.
        if (const auto* donation = findIn(kDonationTypes, item.type, &DonationType::type)) {
            item.type = ShardHistoryTypes::Donation;
            item.Commodity = donation->commodity;
        }
    }
    return history;
}

void wipeShardHistoryForForumID(Shard& shard, int forumID)
{
    if (isTown(shard)) return;  // entries of towns store user IDs in place of forums
    // Only the forum number is replaced. The type stays, so getShardHistory() can pass over the
    // entry and go on to older ones instead of stopping there.
    for (int slot = 0; slot < historyCapacity(shard); ++slot)
        if (ShardHistoryEntry entry = entryOf(shard, slot);
            entry.type() != kEmptyEntry && entry.forumSlotID() == forumID)
            entry.set_forumSlotID(kNotShown);
}

Bytes getHistoryData(const Shard& shard, int startingSlot, int numSlots)
{
    Bytes data;
    const int capacity = historyCapacity(shard);
    if (startingSlot < 0 || numSlots > capacity) return data;
    // A start beyond the end is wrapped, too: with a capacity of 50, a start of 48 or 98 and 4
    // slots give the slots 48, 49, 0 and 1.
    const int firstSlot = startingSlot % capacity;
    for (int i = 0; i < numSlots; ++i) {
        const int slot = (firstSlot + i) % capacity;
        append(data, isTown(shard) ? shard.variables().VAR8_TownShardHistory(slot)->getAsByteArray()
                                   : entryOf(shard, slot).getAsByteArray());
    }
    return data;
}

// Uses the slot order of getHistoryData(), so its bytes fit when passed with the same arguments.
// The index of the next entry isn't part of them and stays as it is.
void setHistoryData(Shard& shard, std::span<const uint8_t> data, int startingSlot, int numSlots)
{
    const int capacity = historyCapacity(shard);
    const size_t size = isTown(shard) ? TownShardHistoryEntry::kRecordSize : ShardHistoryEntry::kRecordSize;
    const bool isValid = startingSlot >= 0 && numSlots >= 0 && numSlots <= capacity;
    // The length is checked before the first write, so data is taken completely or not at all, and
    // subspan() stays within it. A negative `numSlots` must be ruled out first, as it would become
    // a huge size_t.
    if (!isValid || data.size() != size * size_t(numSlots)) return;
    const int firstSlot = startingSlot % capacity;
    for (int i = 0; i < numSlots; ++i) {
        const int slot = (firstSlot + i) % capacity;
        const auto entry = data.subspan(size_t(i) * size, size);
        if (isTown(shard)) shard.variables().VAR8_TownShardHistory(slot)->setFromByteArray(entry);
        else entryOf(shard, slot).setFromByteArray(entry);
    }
}

void addCollectionHistory(Shard& shard, PlayerID collector, Commodities commodity, int amount, PlayerID owner)
{
    const int collectorsForum = shard.findForum(collector);
    const auto ownersResources = shard.getPlayerSlot(owner);
    if (!collectorsForum || !ownersResources) return;
    // Dividing as double keeps parts of a cargo: half a cargo counts as 0.5.
    const double cargoes = double(amount) / getCargoSizes(commodity);
    addCurrentCollectionData(*ownersResources, collectorsForum, cargoes);
}

std::vector<YesterdayCommodities> getCollectionHistoryForYesterday(const Shard& shard, PlayerID player)
{
    // Commodities of which nothing was collected are left out, so an empty result can mean that or
    // a player without a forum here.
    std::vector<YesterdayCommodities> collected;
    const int forumID = shard.findForum(player);
    if (forumID == 0) return collected;
    // At the end of each day, copyDailyCollectionData() stores the day's amounts in this field.
    for (int commodity = 0; commodity < kCommoditiesInHistory; ++commodity)
        if (const int amount = shard.variables().VAR8_CollectionHistoryNew(historyIndexOf(forumID, commodity)))
            collected.push_back({Commodities(commodity), amount});
    return collected;
}

void wipeCollectionHistoryForForumID(Shard& shard, int forumID)
{
    // Forum numbers start at 1. The check keeps historyIndexOf() from being asked for a forum that
    // has no player slot.
    if (forumID < 1 || forumID > ShardLayout::kNumPlayerSlots) return;
    for (int commodity = 0; commodity < kCommoditiesInHistory; ++commodity)
        shard.variables().set_VAR8_CollectionHistoryNew(historyIndexOf(forumID, commodity), 0);
}

// Unused part of the agreed interface:

void wipeShardHistory(Shard& shard)
{
    if (isTown(shard)) return;
    for (int slot = 0; slot < historyCapacity(shard); ++slot) entryOf(shard, slot).Clear();
    shard.variables().set_VAR4_ShardHistoryNextSlot(0);
}
