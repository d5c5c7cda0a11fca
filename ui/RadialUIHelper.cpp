#include "ui/RadialUIHelper.h"

#include "base/Find.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QRectF>

namespace ui {

RadialUIHelper::RadialUIHelper(const Item& from, const char* path) : m_ring(from, path, "buttonsArea") {}

void RadialUIHelper::ClearAll()
{
    m_buttons.clear();
    m_entries.clear();
}

Button RadialUIHelper::nextButton(const Text& sprite) const
{
    const auto buttons = m_buttons.entries();
    if (qsizetype(m_entries.size()) < buttons.size()) {
        const Button existing{Item(buttons[qsizetype(m_entries.size())])};
        existing.setBubble({});
        const bool hasSameSprite = existing.get()->objectName() == sprite;  // add() names buttons after their sprites
        if (hasSameSprite) return existing;
        m_buttons.clear(int(m_entries.size()));  // removes the existing button and all after it
    }
    return Button(m_buttons.add());
}

void RadialUIHelper::add(const Entry& entry)
{
    const Button button = nextButton(entry.sprite);
    button.setSprite(entry.sprite);
    button.set("objectName", entry.sprite);  // a name for the tutorial to find the button
    button.setHint(entry.title, entry.body);
    button.set("face", entry.face);
    const size_t index = m_entries.size();
    const bool isInHint = entry.nonInteractableMsg == entry.body;
    m_entries.push_back({entry.function, button, {}, isInHint});
    m_entries.back().refuse(entry.nonInteractableMsg);
    // `this` is safe, since the button belongs to the ring, and the ring to the panel.
    button.onClick([this, index, action = entry.action, button] {
        if (index >= m_entries.size()) return;
        if (m_entries[index].refusal.isEmpty()) {
            if (action) action();
        } else if (auto* canvas = UICanvasManager::of(button.get())) {
            ShowError(*canvas, m_entries[index].refusal);
        }
    });
}

void RadialUIHelper::showArc(double distance, std::initializer_list<double> angles)
{
    const auto count = double(m_entries.size());
    const size_t lastAngle = angles.size() - 1;
    const double arc = angles.begin()[std::min(m_entries.size(), lastAngle)];  // angles[n] is for `n` buttons
    // The layout divides the angle by the number of buttons, not by that of the gaps between them. A negative
    // angle runs clockwise.
    const double totalAngle = count < 2 ? 0 : -arc * count / (count - 1);
    const double start = 90 + arc / 2;  // the left end
    show(CustomRadialLayout{.fDistance = distance, .MinAngle = 0, .MaxAngle = totalAngle, .StartAngle = start});
}

void RadialUIHelper::placeButtons(const std::vector<QPointF>& middles) const
{
    m_buttons.clear(int(m_entries.size()));  // removes old buttons that weren't added again
    QRectF occupied;
    for (size_t i = 0; i < middles.size() && i < m_entries.size(); ++i) {
        auto* button = m_entries[i].button.get();
        if (!button) continue;
        const QRectF area(middles[i] - QPointF(button->width(), button->height()) / 2, button->size());
        button->setPosition(area.topLeft());
        occupied |= area;
    }
    m_ring.set("buttonsArea", occupied);
}

void RadialUIHelper::setTitle(const Text& title, const Text& underTitle) const
{
    m_ring.set("title", title);
    m_ring.set("underTitle", underTitle);
}

Button RadialUIHelper::button(int function) const
{
    const RingButton* entry = findIn(m_entries, function, &RingButton::function);
    return entry ? entry->button : Button(Item());
}

void RadialUIHelper::SetRadialButtonInteractability(int function, const Text& nonInteractableMsg)
{
    if (RingButton* entry = findIn(m_entries, function, &RingButton::function)) entry->refuse(nonInteractableMsg);
}

void RadialUIHelper::RingButton::refuse(const Text& reason)
{
    refusal = reason;
    button.set("isUnavailable", !reason.isEmpty());
    button.set("reasonInHint", isInHint ? Text() : reason);
}

void RadialUIHelper::setBubble(int function, const Text& text) const
{
    button(function).setBubble(text);
    button(function).set("bubbleFace", QColor(kUrgent));
}

}
