#pragma once

#include "ui/Controls.h"

namespace ui {

/// A slider for the amount to trade, donate or deliver, in whole units. With two sides, buying is to the left of the
/// middle and selling to the right; with one side there is only selling.
class TradeSliderControl : public Kind<"moved()"> {
public:
    enum class DisplayMode { normal, percentage };

    using Kind::Kind;

    void SetLeftRightHeaderText(const Text& left, const Text& right) const;
    void SetOneWayMode(bool isOneWay) const { set("twoWay", !isOneWay); }
    /// Sets the limits. Amounts below 1 disable that side. The current value is kept if possible.
    void SetMaxBuyAndSell(int64_t maxBuy, int64_t maxSell) const;
    /// Prepares the slider for a donation of up to this amount.
    void SetDonate(int64_t amount) const;
    void SetDisplayMode(DisplayMode mode) const { set("inPercent", mode == DisplayMode::percentage); }
    void setSprite(const Text& goods) const { set("sprite", goods); }

    void SetToValue(int amount) const { move(amount); }  // above 0 to sell, below 0 to buy
    void SetToMax() const { move(value("maxSell").toInt()); }
    void ResetPoint() const { move(0); }

    bool hasRange() const { return value("maxBuy").toInt() > 0 || value("maxSell").toInt() > 0; }
    bool IsSelling() const { return value("value").toInt() >= 0; }  // also true in the middle, at 0
    int TradeValue() const { return std::abs(value("value").toInt()); }

    /// Runs after each change, by the player or by the panel.
    void AddSliderEvent(Action listener) const
    {
        on("moved()", std::move(listener));
        onTapped("pressed()", [] {});  // only plays the sound of a click
    }

    // Unused part of the agreed interface:
    void SetShouldIncrementOnHold(bool repeats) const { set("repeats", repeats); }

private:
    void move(int amount) const { call("set", amount); }
};

}
