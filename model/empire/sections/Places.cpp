#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"
#include "model/shard/ShardLayout.h"

namespace EmpireFile {

using ShardLayout::kNumPlayerSlots;

namespace {

constexpr bool kZeroIsNone = true;

/// Like all functions here, it either reads or writes. The file lists all sixteen places for forums in a city,
/// `occupants` only the taken ones.
void occupants(Fields& file, std::vector<ShardOccupancyData>& occupants, int64_t shardID)
{
    ShardOccupancyData slots[kNumPlayerSlots];
    for (ShardOccupancyData& slot : slots) slot.rank = -1;  // empty
    for (const ShardOccupancyData& occupant : occupants)
        if (occupant.forumSlot >= 0 && occupant.forumSlot < kNumPlayerSlots) slots[occupant.forumSlot] = occupant;

    occupants.clear();
    for (int16_t i = 0; i < kNumPlayerSlots; ++i) {
        file.int16(slots[i].rank);
        file.user(slots[i].userID);
        slots[i].forumSlot = i;
        slots[i].shardID = shardID;
        if (slots[i].rank >= 0) occupants.push_back(slots[i]);
    }
}

// The state of a stronghold is stored by adding one of these to the number of its destroyed huts.
constexpr int32_t kDominated = 10'000;
constexpr int32_t kPacified = 30'000;

int32_t codeOfState(const EmpireMapShardStatus& node)
{
    if (node.strongholdPacified) return kPacified;
    return node.strongholdDominated ? kDominated : 0;
}

void huts(Fields& file, EmpireMapShardStatus& node)
{
    int32_t coded = node.numHutsDestroyed + codeOfState(node);  // 0 … 9,999 = neither dominated nor pacified
    file.int16(coded);
    if (!file.isReading()) return;
    node.strongholdPacified = coded >= kPacified;
    node.strongholdDominated = coded >= kDominated;
    node.numHutsDestroyed = int16_t(coded - codeOfState(node));
}

void claims(Fields& file, EmpireMapShardStatus& node)
{
    // Only owned places are protected and lose imperial points (IPs). What the file says about this
    // for other places is ignored.
    const bool isOwned = node.ownershardID > 0;
    file.int32(node.captureIPs);
    file.seconds(node.captureProtectionExpiry, kZeroIsNone);
    if (!isOwned) node.captureProtectionExpiry = {};
    if (file.since(42) || !isOwned) {  // oddly, older files have these fields only for unowned places
        file.int16(node.IPDecayCount);
        file.seconds(node.nextIPDecay);
        if (!isOwned || node.IPDecayCount < 0) {
            node.IPDecayCount = 0;
            node.nextIPDecay = {};
        }
    }
    if (!file.since(46)) return;
    file.node(node.claimerShardID);
    file.int32(node.claimerIPs);
}

void place(Fields& file, EmpireMapShardStatus& node, std::map<int64_t, std::vector<ShardOccupancyData>>& occupancy)
{
    using namespace ShardIdentifier;
    file.node(node.shardID);
    const bool isCity = isPlayerShard(node.shardID);
    const bool isStronghold = isBarbarianStrongholdShard(node.shardID);
    const bool isSacred = isSacredSpaceShard(node.shardID);

    if (isCity || isSacred) file.int16(node.activePlayers);  // of a sacred space: the lanes with a legion inside
    file.node(node.ownershardID);
    file.int16(node.numCommodities);    // cargoes for collectors
    file.int16(node.numPlayerCanExit);  // of a sacred space: the lanes that have been used up
    huts(file, node);
    file.int32(node.cityLevel);
    file.int32(node.allianceID);
    if (isClaimableShard(node.shardID)) claims(file, node);
    if (isCity) {
        file.uint16(node.gloryLevel);
        occupants(file, occupancy[node.shardID], node.shardID);
    }
    if (isStronghold && file.since(40)) file.seconds(node.strongholdNextInvasion, kZeroIsNone);
    if (isSacred && file.since(53)) file.date(node.strongholdNextInvasion);  // when it opens again
    if ((isStronghold || isResourceShard(node.shardID)) && file.since(60)) file.boolean(node.barbPresence);
}

void settlement(Fields& file, Settlements& settlement)
{
    file.node(settlement.SettlementID);
    file.node(settlement.OwningShardID);
    file.int16(settlement.CommodityType);
    file.int32(settlement.AmountCargoesRemaining);
    int32_t restock =
        settlement.NextRestock == DateTime() ? -1 : int32_t((settlement.NextRestock - file.context.now) / 1s);
    file.int32(restock);
    if (file.isReading()) settlement.NextRestock = restock < 0 ? DateTime() : file.context.now + restock * 1s;
    file.int32(settlement.CaptureIPs);
    file.seconds(settlement.ProtectionExpires, kZeroIsNone);
    if (settlement.OwningShardID < 1) settlement.ProtectionExpires = {};
    if (!file.since(46)) return;
    file.node(settlement.claimerShardID);
    file.int32(settlement.claimerIPs);
}

}

void places(Fields& file, EmpireStatus& status)
{
    file.list(status.empireMap, [&](EmpireMapShardStatus& node) { place(file, node, status.occupancyData); });
}

void settlements(Fields& file, EmpireStatus& status)
{
    file.list(status.settlements, [&](Settlements& entry) { settlement(file, entry); });
}

}
