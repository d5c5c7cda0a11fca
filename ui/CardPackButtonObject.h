#pragma once

#include "ui/Controls.h"

namespace ui {

/// A pack of cards: to buy, or, without a price, as a prize that can't be tapped.
struct CardPackButtonObject : Kind<"picture"> {
    using Kind::Kind;
    void setPrice(const Text& price) const { set("price", price); }
    void onClick(Action action) const { Button(*this).onClick(std::move(action)); }

    // The game doesn't use these yet.
    /// Counts up from what was shown before.
    void SetPackAmount(int amount) const { set("count", amount); }
    void ShowAsGrayedOut(bool isGrey) const { set("lacks", isGrey); }
};

}
