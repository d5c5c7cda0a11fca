#pragma once

#include "model/rules/CityEnums.h"
#include "ui/Controls.h"

namespace ui {

/// Points at something that the guide means: a control of any panel, or a pin of the map. It follows wherever that
/// moves. By default the player taps the thing itself, which works even while its panel is switched off.
///
///     const TutorialFakeButton pointer(canvas.make("TutorialFakeButton", overlay));
///     pointer.cover(Item(&panel->fader(), "mainPanel/Content/btnSave"), Dircs::East);
class TutorialFakeButton : public Kind<"takesTaps"> {
public:
    using Kind::Kind;

    /// The arrow stands at the side opposite to where it points. `staysOpen`: the thing can be tapped more than once.
    void cover(const Item& target, Dircs pointsTo, bool staysOpen = false) const;
    /// A pin has no size of its own. The tap is the guide's, once.
    void cover(const Item& pin, QSizeF size, Dircs pointsTo, Action action) const;
    /// Nothing is pointed at; what was covered is under its panel's rule again.
    void uncover() const;
};

/// Shows a drag from one thing to another, again and again: pins of the map, or controls.
struct UIHand : Kind<"way"> {
    using Kind::Kind;
    void AnimateHand(const Item& from, const Item& to) const
    {
        set("from", QVariant::fromValue(from.get()));
        set("to", QVariant::fromValue(to.get()));
    }
    void stop() const { AnimateHand({}, {}); }
};

}
