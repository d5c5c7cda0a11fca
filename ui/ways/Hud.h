#pragma once

#include "client/scenes/RScene.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cmath>
#include <string>

namespace ui {

/// What the display around the maps needs to know about the current map. There are no buttons for members that aren't
/// set.
struct ShownMap {
    SceneKind scene = SceneKind::None;

    /// The range and position of the slider for the zoom, which moves in steps of 1. Each map decides how much a step
    /// zooms. `nearest` is the upper end.
    struct Zoom {
        double farthest = 0;
        double nearest = 0;
        double current = 0;
    };
    std::function<Zoom()> zoom;
    std::function<void(double zoom)> zoomTo;

    Action locate;                      // shows the player's own place on the map
    const char* locateTexts = nullptr;  // text keys of the button's hint, without "Title" and "Body" at the end
};

/// A slider's range of which each step enlarges the map by the same factor. `farthest` and `nearest` are zooms, or
/// heights of the picture, and must differ.
struct EvenZoom {
    static constexpr double kSteps = 100;
    double farthest = 0;
    double nearest = 0;

    ShownMap::Zoom showing(double zoom) const
    {
        return {0, kSteps, kSteps * std::log(zoom / farthest) / std::log(nearest / farthest)};
    }
    double at(double step) const { return farthest * std::pow(nearest / farthest, step / kSteps); }
};

namespace ways {

/// The display around the maps.
struct Hud {
    Way<ShownMap> Show;  // shows the display for this map

    /// Returns the area of the window in which the middle of a ring may lie, without touching the displays at the
    /// edges. `ring` is the ring's area, measured from its middle, in units of the canvas.
    std::function<QRectF(const QRectF& ring)> roomForMiddleOf = [](const QRectF&) { return QRectF(); };

    /// Returns whether a part of the display covers this area of the window.
    std::function<bool(const QRectF& area)> covers = [](const QRectF&) { return false; };

    Way<int64_t> ForgetNewsOfPlace;  // the player has just taken it, so this isn't reported as news

    // Permanent displays over a map. Other families fill these items:
    //     canvas.to<ui::ways::Hud>().Advisors = [&canvas](const Item& place) { canvas.openIn<PnlQuests>(place); };
    // While the advisors' template has `open` set, other parts of the display make room for it.
    Way<Item> Advisors;      // at the left edge, in the player's own cities
    Way<Item> SmallChat;     // beside the button for mail, in cities
    Way<Item> Searchbar;     // below the player's name, on the empire map
    Way<Item> CitySelector;  // in the lower left corner, except in the player's own city
    Way<Item> Legend;        // on the empire map
};

}
}
