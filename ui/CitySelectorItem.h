#pragma once

#include "ui/Controls.h"

namespace ui {

/// One of the player's cities, by its size on the map and its number.
struct CitySelectorItem : Kind<"unfounded"> {
    using Kind::Kind;

    /// From the steps of its level, see getCityLevelBand.
    void SetCitySprite(int cityLevelBand) const;
    void showUnfounded() const
    {
        set("unfounded", true);
        set("lost", false);
    }
    void showLost() const
    {
        set("unfounded", false);
        set("lost", true);
    }

    /// From 0; it shows X for the tenth and all that follow.
    void SetNumber(int index) const { set("number", std::clamp(index + 1, 1, 10)); }
    void ShouldGlow(bool isInSight) const { set("focused", isInSight); }
    void setHint(const Text& hint) const { set("hint", hint); }
    void setBubble(const Text& text) const { set("bubble", text); }
    void SetListener(Action action) const { Button(*this).onClick(std::move(action)); }

    // The game doesn't use this yet.
    void ShouldShowNumeral(bool isShown) const
    {
        if (!isShown) set("number", 0);
    }
};

/// A city as it stands on the map of the empire, for any Icon.
Text cityPicture(int cityLevelBand);

}
