#pragma once

#include "ui/Controls.h"

namespace ui {

/// A pack of cards for sale, or without a price a prize, which can't be tapped.
struct CardPackButtonObject : Kind<"picture"> {
    using Kind::Kind;
    void setPrice(const Text& price) const { set("price", price); }
    void onClick(Action action) const { Button(*this).onClick(std::move(action)); }

    // Not used yet.
    /// Counts up from the last amount.
    void SetPackAmount(int amount) const { set("count", amount); }
    void ShowAsGrayedOut(bool isGrey) const { set("isTooExpensive", isGrey); }
};

}
