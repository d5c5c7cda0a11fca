#pragma once

class EPtr;
class Shard;

/// Whether a legion's marker stands in the yard of its barracks, where it goes when it comes home.
bool IsLegionEPTRAtHomeBuilding(const Shard& shard, const EPtr& marker);
