/*
 * Reads or writes the commodity levels and states of the trade nodes.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

namespace EmpireFile {
namespace {

void tradeNode(Fields& file, TradeNodeData& node)
{
    file.node(node.shardID);
    // Not stored in the file, but derived from the shard's ID.
    node.xyID = ShardIdentifier::getXYID(node.shardID);
    // The file has no count for these values, so both lists must have exactly this length before
    // the loops run.
    node.commodityLevels.resize(kNumCommodities);
    node.commodityStates.resize(kNumCommodities);
    for (int32_t& level : node.commodityLevels) file.int32(level);
    if (file.since(36))
        for (uint8_t& state : node.commodityStates) file.uint8(state);
}

}

void markets(Fields& file, EmpireStatus& status)
{
    file.list(status.tradeNodeData, [&](TradeNodeData& node) { tradeNode(file, node); });
}

}
