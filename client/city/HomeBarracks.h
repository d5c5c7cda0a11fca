#pragma once

class EPtr;
class Shard;

/// Returns whether a legion stands in the yard of its own barracks, as it does after its return.
bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& legion);
