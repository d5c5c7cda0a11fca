/*
 * Turns an entity of a test city into a marching barbarian by writing its route and timing
 * straight into the entity's fields.
 */
#pragma once

#include "model/shard/Shard.h"

/// Lets barbarians walk from one tile to another, from game tick 100,000 on.
inline EPtr addBarbarian(Shard& shard, int entityID, IPoint from, IPoint to, int duration)
{
    // Dereferenced without a check, so the shard must already have this entity.
    EPtr barbarian = *shard.getEPtr(entityID);
    barbarian.set_E1_Type(entityType::Barbarian);
    barbarian.set_E1_State(eStates::movingToTarget);
    barbarian.set_E2_X(int16_t(from.x));
    barbarian.set_E2_Y(int16_t(from.y));
    barbarian.set_E2_TargetX(int16_t(to.x));
    barbarian.set_E2_TargetY(int16_t(to.y));
    barbarian.set_E5_ActionStartTick(100'000);
    barbarian.set_E4_ActionDuration(duration);
    shard.extendEntityScan(entityID);
    return barbarian;
}
