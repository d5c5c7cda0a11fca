#pragma once

#include "model/city/PlayerInSlot.h"
#include "world/World.h"

/// Begins an attack on the owner of a forum, as attackCity() does, but without its conditions. The attacker's first
/// legion must be in the city.
inline void beginAttackOn(const Building& forum, Shard& city, Citizen& attacker, const World& world)
{
    Legion& legion = attacker.legions.front();
    EPtr marker = *findMarker(city, legion);
    marker.set_E1_FriendToCity(false);
    marker.set_E2_Player(PlayerID::Visitor);
    legion.cityPlayerTarget = toInt(forum.Player());
    attacker.cityAttacks.push_back({.legionID = legion.legionID, .ends = world.now() + 1h});
    ShardResources slot = *city.getShardResourcePtr(forum.buildingID);
    slot.set_SR5_Under_Attack_Timeout(city.gameTick() + 1h / 1ms);
    slot.set_SR5_Under_Attack_Attackable_Timeout(city.gameTick() + 10min / 1ms);
}
