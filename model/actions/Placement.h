#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/rules/TutorialEnums.h"
#include "model/shard/Shard.h"

#include <optional>

class LayerData;

// Rules shared by all deeds that place something on the map. The client's preview and buttons use them as well.

/// Returns the reason why a building can't stand with its north-west tile at this place, or NoError. A building that
/// moves can overlap its own tiles. A producer from the vault needs no raw material under it.
PlacementErrors testPlacement(const Shard& shard, const Player& player, buildingTypes type, IPoint place,
                              int movedBuildingID = 0, bool isStored = false);

/// The distance in tiles at which new buildings wake barbarians.
int getBarbActiveRange(const Shard& shard);
/// Returns the IDs of the barbarian huts that a building at this place would wake. In a city, testPlacement() refuses a
/// building that would wake more than two.
std::vector<int> getTriggerableBarbs(const Shard& shard, buildingTypes type, IPoint place);
/// Returns whether barbarians are so close that the building can't be moved or stored. This doesn't apply on the
/// newcomers' island.
bool isHeldByBarbarians(const Shard& shard, const Building& building);
/// Puts a building on the map's tiles. Friendly legions go home from there, and barbarians nearby wake.
void occupyGround(Shard& shard, int buildingID, buildingTypes type, IPoint place);

/// Returns the reason why a road can't cross a tile, or NoError.
PlacementErrors testRoadPlacement(const Shard& shard, const Player& player, IPoint at);

/// Returns how many of the player's build teams aren't at work in this city or town. Work in other places doesn't
/// count: each place has all teams to itself.
int numFreeBuildTeams(const Shard& shard, const Player& player);
inline bool hasFreeBuildTeam(const Shard& shard, const Player& player) { return numFreeBuildTeams(shard, player) > 0; }

/// Returns the home of a legion: the yard of its barracks, or the nearest free tile. Returns nothing if it has no
/// barracks here.
std::optional<IPoint> findLegionHome(const Shard& shard, const EPtr& legion, LayerData& data);

/// Moves the legion to its barracks, or else to its owner's forum.
void sendLegionHome(Shard& shard, const EPtr& legion);
/// Sends friendly legions home from the tiles of a new building.
void clearOfLegions(Shard& shard, IPoint place, int size);

/// Returns the tiles with scrub that the player can clear.
std::vector<IPoint> scrubOf(const Shard& shard, PlayerID player);

struct BuildingCost;
struct Store;

/// Returns what the player pays for a building or its upgrade. What the newcomers' guide asks for never costs more than
/// the player has, as newcomers may have no way to get more. Wood and stone have to be complete while there is scrub
/// left to clear.
std::vector<BuildingCost> reducePriceInLesson(const Shard& shard, const Player& player, TutorialCalls deed,
                                              buildingTypes type, std::span<const BuildingCost> costs);
/// Returns whether the player can pay with the goods in this city and the coins in the purse.
bool canPay(const Shard& shard, const Player& player, std::span<const BuildingCost> costs);
/// Takes only the goods; coins are taken from the player when the deed is granted.
void payGoods(ShardResources slot, std::span<const BuildingCost> costs);
void payGoods(Store& store, std::span<const BuildingCost> costs);
double coinsOf(std::span<const BuildingCost> costs);
