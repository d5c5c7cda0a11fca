#include "ui/TutorialFakeButton.h"

#include "ui/Fader.h"

namespace ui {
namespace {

/// Returns the arrow's angle in degrees.
double angleOf(Dircs direction)
{
    switch (direction) {
    case Dircs::North: return 270;
    case Dircs::South: return 90;
    case Dircs::West: return 180;
    default: return 0;  // east
    }
}

/// An exempt target takes taps even while its panel is disabled.
void setExempt(const Item& target, bool isExempt)
{
    if (target) Fader::setExempt(target.get(), isExempt);
}

}

void TutorialFakeButton::cover(const Item& target, Dircs pointsTo, bool staysEnabled) const
{
    uncover();
    if (!target) return;
    set("angle", angleOf(pointsTo));
    set("target", QVariant::fromValue(target.get()));
    setExempt(target, true);
    on("targetTapped()", [target, staysEnabled] { setExempt(target, staysEnabled); });
}

void TutorialFakeButton::cover(const Item& pin, QSizeF size, Dircs pointsTo, Action action) const
{
    uncover();
    set("angle", angleOf(pointsTo));
    set("pinSize", size);
    set("takesTaps", bool(action));
    set("target", QVariant::fromValue(pin.get()));
    onTapped("clicked()", [action = std::move(action), button = *this] {
        button.set("takesTaps", false);
        if (action) action();
    });
}

void TutorialFakeButton::uncover() const
{
    setExempt(value("target").value<QQuickItem*>(), false);
    set("target", QVariant::fromValue<QQuickItem*>(nullptr));
    set("pinSize", QSizeF());
    set("takesTaps", false);
}

}
