#pragma once

#include "ui/Controls.h"

#include <algorithm>
#include <vector>

namespace ui {

/// A number between two buttons, "3 / 12", or with a wheel for each digit (DigitStepper.qml), whose limits are fixed.
struct LimitStepper : Kind<"moved()"> {
    using Kind::Kind;
    int amount() const { return value("value").toInt(); }
    /// Sets the number, within the limits.
    void setAmount(int amount) const { set("value", std::clamp(amount, value("from").toInt(), value("to").toInt())); }
    /// Sets the limits, and moves the number between them if necessary.
    void setRange(int from, int to) const
    {
        set("from", from);
        set("to", to);
    }
    void onMove(const std::function<void(int amount)>& action) const
    {
        onTapped("moved()", [=, *this] { action(amount()); });
    }
};

/// A choice among several names or pictures between two buttons.
struct NameStepper : Kind<"moved()"> {
    using Kind::Kind;
    void setOptions(const std::vector<Option>& options) const { set("options", listOf(options)); }
    int selectedIndex() const { return value("selectedIndex").toInt(); }
    void select(int index) const { set("selectedIndex", index); }
    void onMove(const std::function<void(int index)>& action) const
    {
        onTapped("moved()", [=, *this] { action(selectedIndex()); });
    }
};

}
