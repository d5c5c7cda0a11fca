#pragma once

#include "client/city/build/BuildEnums.h"
#include "model/actions/Loss.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <optional>
#include <string>
#include <vector>

class Building;
class ClientUserData;
class Shard;

// What the ring around a chosen place of the city offers, by the rules. Which of it leads somewhere, the ring knows.

struct RingAction {
    BuildingPanelFunctions function;
    std::string icon;
    std::string refusal{};  // why not now; the button then says so
};

struct BuildingRing {
    std::string heading;
    std::string underText;
    std::vector<RingAction> actions;
};

/// `gameTick` runs on between two updates.
BuildingRing ringOf(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick,
                    bool isTutorialIsland = false);

/// "Germanic hut"; one whose people nobody knows is just a hut.
std::string settlementName(const Building& building);

/// Whether the building has a higher level that the player may see.
bool CheckIfUpgradable(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick,
                       bool isTutorialIsland);
/// Why the player can't put the building away just now; nothing when he can.
std::string refusalToVault(const Building& building, const Shard& shard, int64_t gameTick);
bool CanMoveBuilding(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick);
int GetBuildingLevel(const Building& building, int64_t gameTick);

/// A road, scrub or a ruin: what clearing it takes and gives.
struct ClearableTile {
    RoadRuinOrScrub kind = RoadRuinOrScrub::none;
    int commandPoints = 0;
    int wood = 0, stone = 0;
    buildingTypes ruinOf{};   // what stood there
    int ruinLevel = 0;        // 0 = unknown
    std::string destroyer{};  // of a barbarian hut; a player's name, not yet made safe

    bool operator==(const ClearableTile&) const = default;
};
ClearableTile clearableAt(const Shard& shard, IPoint tile);

/// What the city's stores can't take of a clearing's yield.
std::vector<Loss> lossOfClearing(const ClearableTile& tile, const Shard& shard, const ClientUserData& user);
/// The same clearing with what the stores do take.
ClearableTile withRoomFor(ClearableTile tile, const Shard& shard, const ClientUserData& user);

/// The road that the ring goes on to after one piece has been taken up: straight on, else the nearest.
std::optional<IPoint> GetClosestRoad(const Shard& shard, const ClientUserData& user, IPoint taken,
                                     std::optional<IPoint> takenBefore);
