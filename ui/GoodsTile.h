#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

namespace ui {

/// A tile with a commodity: its picture, the amount that the player has, the amount needed, and whether it is enough.
/// In QML templates it is the control GoodsTile.
class BehaviourResourceItem : public Kind<"amount"> {
public:
    using Kind::Kind;

    void SetCommodity(Commodities commodity) const;
    /// Makes the tile a button.
    void SetButtonListener(Action listener) const;
    void setHint(const Text& title, const Text& body = {}) const;

    void ShowAsEnabled() const { set("isNotNeeded", false); }  // not pale: some of it is needed
    void ShowAsDisabled() const { set("isNotNeeded", true); }
    void SetAlpha(double alpha) const { set("opacity", std::clamp(alpha, 0.0, 1.0)); }
    void SetAmountText(const Text& text) const { set("amount", text); }
    void SetBarFill(double fill) const { set("fill", fill); }
    void ShouldEnableBar(bool isShown) const;

    /// Shows the amount in a store and how full the store is. A `capacity` of 0 is unknown.
    void showStored(double stored, double capacity, bool namesCapacity = false) const;
    /// Shows "held/needed". The first number is red if it isn't enough, the second one if the store can never hold that
    /// much. `flip`: `current` is the amount needed, and `required` the amount held.
    void SetResourceItemQuantity(double current, double required, double forumMax, bool flip = false) const;
    /// Shows the cost of a fort's repair, and how much of it the player has.
    void SetDisplayForFortRepairsCost(Commodities commodity, double owned, double needed) const;
    /// Shows only the amount: for a price that has been paid.
    void SetDisplayForPrice(Commodities commodity, double price) const;
};
using GoodsTile = BehaviourResourceItem;  // the control's name in QML

}
