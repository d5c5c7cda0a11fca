#pragma once

#include "model/rules/CityEnums.h"
#include "ui/Controls.h"

namespace ui {

/// Points at the tutorial's target: a control of any panel, or a pin of the map, which it follows. By default the
/// player taps the target itself, which works even while its panel is disabled.
///
///     const TutorialFakeButton pointer(canvas.make("TutorialFakeButton", overlay));
///     pointer.cover(Item(&panel->fader(), "mainPanel/Content/btnSave"), Dircs::East);
class TutorialFakeButton : public Kind<"takesTaps"> {
public:
    using Kind::Kind;

    /// Points at a control. `pointsTo` is the arrow's direction: one that points east stands west of the control.
    /// `staysEnabled`: the control can be tapped more than once.
    void cover(const Item& target, Dircs pointsTo, bool staysEnabled = false) const;
    /// Points at a pin of the map, with this size in units of the canvas. A tap there runs the action once.
    void cover(const Item& pin, QSizeF size, Dircs pointsTo, Action action) const;
    /// Stops pointing. The control is enabled or disabled by its panel again.
    void uncover() const;
};

/// An animated hand that repeatedly drags from one item to another: pins of the map, or controls.
struct UIHand : Kind<"progress"> {
    using Kind::Kind;
    void AnimateHand(const Item& from, const Item& to) const
    {
        set("from", QVariant::fromValue(from.get()));
        set("to", QVariant::fromValue(to.get()));
    }
    void stop() const { AnimateHand({}, {}); }
};

}
