#include "world/WorldPlan.h"

#include "base/Resources.h"

using namespace ShardIdentifier;

WorldPlan WorldPlan::island() { return {101, SYSTEM_TYPE_FEEDIN_LIVE, "Insula Tironum", "feedin1", "/rpc/101"}; }

std::pair<int64_t, int64_t> WorldPlan::places() const
{
    return {createIdentifier(worldID, 0, ShardType{}, system), createIdentifier(worldID + 1, 0, ShardType{}, system)};
}

std::pair<int64_t, int64_t> WorldPlan::players() const
{
    const int64_t first = encodeBaseUserID(worldID, system);
    return {first, first + (int64_t{1} << 32)};
}

std::optional<MapDefinition> WorldPlan::readMap(const Resources& resources, std::string* fault) const
{
    const auto file = resources.bytes("empire/" + mapName);
    if (!file && fault) *fault = "it is missing";
    if (!file) return {};
    MapDefinition::Options options;
    options.feedin = isIsland();
    options.loadPolyInfo = false;  // the ground is for eyes
    options.worldID = worldID;
    options.system = system;
    return MapDefinition::read(*file, mapName, options, fault);
}
