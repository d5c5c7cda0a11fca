#pragma once

#include "client/city/build/BuildEnums.h"
#include "model/actions/CreateWorkerCommand.h"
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
struct PlaceBuildingParams;

// What the rules let the player do with a building. A panel shows these actions as a ring of buttons, and leaves out
// those that aren't available.

struct RingAction {
    BuildingPanelFunctions function;
    std::string sprite;
    std::string refusal;  // why the action isn't possible now; its button shows this text
};

struct BuildingRing {
    std::string heading;
    std::string underText;
    std::vector<RingAction> actions;
};

/// `gameTick` is the current one, which may be later than the city's last update.
BuildingRing ringOf(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick);

/// Returns a building's name. Huts are named after their people if it is known, for example "Germanic hut".
std::string nameShown(const Building& building, const Shard& shard);
/// Returns the resident's name, escaped for rich text; empty for ground without an owner.
std::string nameOfResident(const Shard& shard, PlayerID player);

/// Returns whether the ring offers the page of the building's upgrade.
bool CheckIfUpgradable(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick);
/// Explains why the player can't move the building to the vault now. Empty if it is possible.
std::string whyNotToVault(const Building& building, const Shard& shard, int64_t gameTick);
bool CanMoveBuilding(const Building& building, const Shard& shard, const ClientUserData& user, int64_t gameTick);

/// A road, scrub or a ruin, with the cost and the yield of clearing it.
struct ClearableTile : Clearing {
    RoadRuinOrScrub kind = RoadRuinOrScrub::none;
    buildingTypes ruinOf{};  // the building that stood there
    int ruinLevel = 0;       // 0 = unknown
    std::string destroyer;   // of a barbarian hut; a player's name, escaped for rich text

    bool operator==(const ClearableTile&) const = default;
};
ClearableTile clearableAt(const Shard& shard, IPoint tile);

/// Explains why a building from the vault can't take the place of a ruin once that is cleared, for example because it
/// is larger. Empty if it can.
std::string whyNotReplaced(const Shard& shard, const ClientUserData& user, IPoint ruin,
                           const PlaceBuildingParams& replacement);

/// The part of the yield that the city's stores have no room for.
std::vector<Loss> lossesOfClearing(const ClearableTile& tile, const Shard& shard, const ClientUserData& user);
/// The same tile with the yield reduced to what the stores have room for.
ClearableTile withYieldThatFits(ClearableTile tile, const Shard& shard, const ClientUserData& user);

/// Returns the road that the ring moves on to when the player has removed a piece: straight ahead, otherwise the
/// nearest one. `removedBefore`: the piece that the player removed before `removed`.
std::optional<IPoint> GetClosestRoad(const Shard& shard, const ClientUserData& user, IPoint removed,
                                     std::optional<IPoint> removedBefore);

// Unused part of the agreed interface:
int GetBuildingLevel(const Building& building, int64_t gameTick);
