#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

#include <optional>

class LayerData;

// What all deeds ask that put something on the map: the ghost under the finger, the button, and the server.

/// Why a building can't stand with its north-west tile there; NoError = it can. Only a building that moves may stand on
/// its own tiles. One from the vault needs no ore or trees under it: where it stood they are gone.
PlacementErrors testPlacement(const Shard& shard, const Player& player, buildingTypes type, int x, int y,
                              int movedBuildingID = 0, bool isStored = false);

/// How many tiles away barbarians still hear of something new.
int getBarbActiveRange(const Shard& shard);
/// Barbarian halls so near that a building there would wake them. A city bears two of them.
std::vector<int> getTriggerableBarbs(const Shard& shard, buildingTypes type, int x, int y);
/// Within their reach nothing can be carried off or put away, but for the newcomers' island.
bool isHeldByBarbarians(const Shard& shard, const Building& building);
void wakeBarbarians(Shard& shard, buildingTypes type, int x, int y);

/// Why a road can't run over a tile.
PlacementErrors testRoadPlacement(const Shard& shard, const Player& player, int x, int y);

/// Whether the player has a site's builders free. He has as many in each town as in his city.
bool hasFreeBuildTeam(const Shard& shard, const Player& player);

/// Where a legion lives: in the yard of its barracks, or as near as there is room. None when it has no barracks here.
std::optional<IPoint> findLegionHome(const Shard& shard, const EPtr& legion, LayerData& data);

/// To its barracks, or to its owner's forum.
void sendLegionHome(Shard& shard, const EPtr& legion);
/// Friendly legions don't stand in a building's way: when it is there, they go home.
void clearOfLegions(Shard& shard, int x, int y, int size);

struct BuildingCost;

/// Whether the player can pay, with the goods that he has in this city and the coins in his purse.
bool canPay(const Shard& shard, const Player& player, std::span<const BuildingCost> costs);
/// Takes the goods; coins are taken from the player when the deed is granted.
void payGoods(ShardResources resources, std::span<const BuildingCost> costs);
double coinsOf(std::span<const BuildingCost> costs);
