#pragma once

#include "base/Enum.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <optional>

// clang-format off

/// What a guide waits for the player to do. The place and the number say more: a tile and a building, or what is named
/// here.
ENUM(GuideEvent,
    BuildMenuOpened,    // number: the category that is shown
    BuildingChosen,     // in the menu; number: its type
    BuildingPlaced,     // number: its type
    RoadPlaced,
    BuildingSelected,   // its ring is open
    UpgradePageShown,
    UpgradeStarted,
    Collected,          // number: the commodity
    ResearchStarted,    // number: the research
    LegionSelected,
    LegionCarried,      // the player looks for its way, and would send it there
    LegionSent,
    LegionArrived,
    LegionRefilled,
    BattleOpened,
    TroopPlaced,        // on the battlefield
    PowerPlaced,        // number: the tactical power
    BattleEnded,
    RankedUp,
    PanelClosed)

// clang-format on

/// The newcomers' guide as screens know him. They ask before they take a tap and tell what the player has done; who he
/// is and what he says is his own affair. Without one, everything is allowed.
class Guide {
public:
    virtual ~Guide() = default;

    /// From the first welcome to his farewell, also while the player may do what he likes.
    virtual bool isPresent() const { return false; }
    /// While he leads, the interface keeps out of his way: no menus by themselves, no answers to Escape.
    virtual bool isRunning() const { return false; }
    /// On the map of the city, of the empire or of a battle, whichever is shown.
    virtual bool allowsTap(IPoint) const { return true; }
    /// What he points at in the city, for a tap near by means that, whatever else stands there.
    struct Mark {
        IPoint tile;
        bool isGoods = false;  // the sign over it
    };
    virtual std::optional<Mark> meantBy(IPoint) const { return {}; }
    /// Where a legion goes that the player would send to that tile of the city.
    virtual IPoint placeOfLegion(IPoint at) const { return at; }
    virtual bool allowsPlace(buildingTypes, IPoint) const { return true; }
    /// Where a building or a piece of road goes that the player would put on that tile.
    virtual IPoint placeOf(buildingTypes, IPoint at) const { return at; }
    /// From the building on that tile.
    virtual bool allowsCollection(IPoint) const { return true; }

    /// Where on the battlefield a cohort or a power goes that the player puts down there, if anywhere.
    virtual std::optional<IPoint> placeInBattle(GuideEvent, IPoint at) const { return at; }

    virtual void happened(GuideEvent, IPoint = {}, int = 0) {}
    /// The player has tapped what he doesn't allow.
    virtual void refuse() {}
};
