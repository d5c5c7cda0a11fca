#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

namespace ui {

/// The tile that shows a commodity: its picture, what there is and what is needed, and whether that is enough. In a
/// template it is the control GoodsTile.
class BehaviourResourceItem : public Kind<"amount"> {
public:
    using Kind::Kind;

    void SetCommodity(Commodities commodity) const;
    /// With a listener the tile is a button.
    void SetButtonListener(Action listener) const;
    void SetHint(const Text& title, const Text& body = {}) const;

    void ShowAsEnabled() const { set("spent", false); }
    void SetAlpha(double alpha) const { set("opacity", std::clamp(alpha, 0.0, 1.0)); }
    void SetAmountText(const Text& text) const { set("amount", text); }
    void SetBarFill(double fill) const { set("fill", std::clamp(fill, 0.0, 1.0)); }
    void ShouldEnableBar(bool isShown) const;

    /// "held/needed", green when it is enough. A store that can never hold what is needed marks that number, too.
    /// `flip` shows what is needed first.
    void SetResourceItemQuantity(double current, double required, double forumMax, bool flip = false) const;
    /// What a fort's repair takes; nothing needed is enough.
    void SetDisplayForFortRepairsCost(Commodities commodity, double owned, double needed) const;
    /// A price that has been paid: whatever he has, he lacks nothing.
    void SetDisplayForPrice(Commodities commodity, double price) const;

    // The game doesn't use this yet.
    void ShowAsDisabled() const { set("spent", true); }
};
using GoodsTile = BehaviourResourceItem;  // as the control is called in templates

}
