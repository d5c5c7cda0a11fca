#pragma once

#include "ui/Controls.h"

namespace ui {

/// A pack of cards. With a price it is for sale; without one it is a prize and can't be tapped.
struct CardPackButtonObject : Kind<"glow"> {
    using Kind::Kind;
    void setPrice(const Text& price) const { set("price", price); }
    void onClick(Action action) const { onTapped("clicked()", std::move(action)); }

    // Unused part of the agreed interface:
    /// Shows the number of packs. When it grows, the button counts up to it.
    void SetPackAmount(int amount) const { set("count", amount); }
    void ShowAsGrayedOut(bool isGrey) const { set("isTooExpensive", isGrey); }
};

}
