#include "ui/TutorialFakeButton.h"

#include "ui/Fader.h"

namespace ui {
namespace {

// Returns the arrow's angle in degrees.
double angleOf(Dircs direction)
{
    switch (direction) {
    case Dircs::North: return 270;
    case Dircs::South: return 90;
    case Dircs::West: return 180;
    default: return 0;
    }
}

void lift(const Item& target, bool isLifted)
{
    if (target) Fader::lift(target.get(), isLifted);
}

}

void TutorialFakeButton::cover(const Item& target, Dircs pointsTo, bool staysOpen) const
{
    uncover();
    if (!target) return;
    set("angle", angleOf(pointsTo));
    set("target", QVariant::fromValue(target.get()));
    lift(target, true);
    on("reached()", [target, staysOpen] { lift(target, staysOpen); });
}

void TutorialFakeButton::cover(const Item& pin, QSizeF size, Dircs pointsTo, Action action) const
{
    uncover();
    set("angle", angleOf(pointsTo));
    set("extent", size);
    set("takesTaps", bool(action));
    set("target", QVariant::fromValue(pin.get()));
    onTapped("clicked()", [action = std::move(action), button = *this] {
        button.set("takesTaps", false);
        if (action) action();
    });
}

void TutorialFakeButton::uncover() const
{
    lift(value("target").value<QQuickItem*>(), false);
    set("target", QVariant::fromValue<QQuickItem*>(nullptr));
    set("extent", QSizeF());
    set("takesTaps", false);
}

}
