#pragma once

#include "ui/Controls.h"

namespace ui {

/// One of the player's cities, with its number and a picture of its size.
struct CitySelectorItem : Kind<"isUnfounded"> {
    using Kind::Kind;

    /// Sets the picture by the city's level, see getCityLevelBand.
    void SetCitySprite(int cityLevelBand) const;
    void showUnfounded() const
    {
        set("isUnfounded", true);
        set("isLost", false);
    }
    void showLost() const
    {
        set("isUnfounded", false);
        set("isLost", true);
    }

    /// Sets the number by an index from 0. The tenth city and all further ones show X.
    void SetNumber(int index) const { set("number", std::clamp(index + 1, 1, 10)); }
    void ShouldGlow(bool isGlowing) const { set("focused", isGlowing); }
    void setHint(const Text& hint) const { set("hint", hint); }
    void setBubble(const Text& text) const { set("bubble", text); }
    void SetListener(Action action) const { onTapped("clicked()", std::move(action)); }

    // Unused part of the agreed interface:
    /// Hides the number if `isShown` is false. SetNumber shows it again.
    void ShouldShowNumeral(bool isShown) const
    {
        if (!isShown) set("number", 0);
    }
};

/// Returns the sprite of a city as the empire map shows it.
Text cityPicture(int cityLevelBand);

}
