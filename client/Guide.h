#pragma once

#include "base/Enum.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <optional>

// clang-format off

/// The player's actions that a guide waits for. Actions on a map are reported with their tile, and some actions with a
/// number, which the comments explain.
ENUM(GuideEvent,
    BuildMenuOpened,   // number: the category that is shown
    BuildingChosen,    // from the menu; number: the building's type
    BuildingPlaced,    // number: the building's type
    RoadPlaced,
    BuildingSelected,  // the building's ring of actions is open; number: the building's type
    UpgradePageShown,
    UpgradeStarted,
    Collected,         // number: the commodity
    ResearchStarted,   // number: the research
    LegionCarried,     // the player is choosing a legion's destination; the tile is minusOne() when that ends
    LegionSent,
    LegionArrived,
    LegionRefilled,
    BattleOpened,
    TroopPlaced,       // on the battlefield
    PowerPlaced,       // on the battlefield; number: the tactical power
    BattleEnded,
    RankedUp,          // number: the new rank
    PanelClosed)

// clang-format on

/// The newcomers' guide as the screens see it. They ask it before they accept a tap and report what the player has
/// done. This base class stands for no guide and allows everything.
class Guide {
public:
    virtual ~Guide() = default;

    /// True from the welcome to the farewell, also while the player is free to do anything.
    virtual bool isPresent() const { return false; }
    /// True while the guide leads the player. The interface then opens no menus by itself and ignores Escape.
    virtual bool isRunning() const { return false; }
    /// Returns whether the player may tap that tile of the city.
    virtual bool allowsTap(IPoint) const { return true; }
    /// What the guide points at in the city.
    struct Mark {
        IPoint tile;
        bool isGoods = false;   // the bubble over the building, not the building itself
        bool isLegion = false;  // the legion that stands there, maybe in its barracks
    };
    /// Returns the guide's mark if the tile is near it. A tap there counts as one on the mark, whatever else stands
    /// there.
    virtual std::optional<Mark> markNear(IPoint) const { return {}; }
    /// Returns where a legion goes when the player sends it to that tile of the city.
    virtual IPoint adjustLegionPlace(IPoint tile) const { return tile; }
    /// Returns whether a building or piece of road may stand there. `northWest` is its north-west tile.
    virtual bool allowsPlace(buildingTypes, IPoint /*northWest*/) const { return true; }
    /// Returns where a building or piece of road goes when the player puts it on that tile.
    virtual IPoint adjustBuildingPlace(buildingTypes, IPoint tile) const { return tile; }

    /// Returns where a cohort or power goes when the player puts it on that point of the battlefield; none if it isn't
    /// allowed.
    virtual std::optional<IPoint> adjustBattlePlace(GuideEvent, IPoint point) const { return point; }

    virtual void happened(GuideEvent, IPoint /*tile*/ = {}, int /*number*/ = 0) {}
    /// Called when the player has tapped something that the guide doesn't allow.
    virtual void refuse() {}
};
