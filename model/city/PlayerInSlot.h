#pragma once

#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// Updates what a city shows of a player: name, alliance, the forum's topper, rank and votes, the levels of services,
/// and the blocking radius of legions, barracks and forts.
void updatePlayerSlot(Shard& city, const Player& player, int32_t allianceID);

/// Returns the entity that represents a legion on a city's map. Returns nothing if the legion is elsewhere, or if the
/// city's data is older than its arrival and has another entity in its place.
std::optional<const EPtr> findMarker(const Shard& city, const Legion& legion);
inline std::optional<EPtr> findMarker(Shard& city, const Legion& legion)
{
    return findMarker(std::as_const(city), legion);
}

/// Returns the ID of the legion that belongs to this building, or -1 if it is no barracks.
inline int32_t legionIn(const Building& building)
{
    return building.Type() == buildingTypes::Barracks ? building.B4_LegionID() : -1;
}
std::optional<const Building> findBarracks(const Shard& city, PlayerID player, int32_t legionID);
/// Returns the tile of the barracks on which their legion stands when it is at home.
IPoint yardOf(const Building& barracks);

/// Updates the strength of a legion and its fort on the map where it stands.
void updateLegionMarker(Shard& city, const Legion& legion, ResearchList researches);
