#pragma once

#include "client/scenes/RScene.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <string>

namespace ui {

/// What a map tells the display that lies around it. What it leaves out has no button.
struct MapOnShow {
    SceneKind scene = SceneKind::None;

    /// As the map measures it, in whole steps. The slider's upper end is `nearest`.
    struct Zoom {
        double farthest = 0, nearest = 0, now = 0;
    };
    std::function<Zoom()> zoom{};
    std::function<void(double zoom)> zoomTo{};

    Action locate{};                    // to what is the player's own
    const char* locateTexts = nullptr;  // of its button: "MainUILocateForumButton"
};

namespace ways {

/// The display around the maps.
struct Hud {
    Way<MapOnShow> Show;  // on this map from now on; it goes by itself with the last map

    /// Where the middle of a ring may stand, in the window: between all that lies on the edges. `reach`: how far the
    /// ring goes from there, in units of the canvas.
    std::function<QRectF(const QRectF& reach)> roomFor = [](const QRectF&) { return QRectF(); };

    /// Does any of it lie over this part of the window?
    std::function<bool(const QRectF& area)> covers = [](const QRectF&) { return false; };

    Way<int64_t> KnowsPlace;  // he has just taken it himself: that is no news

    // Whoever has something that always lies over a map fills its place with a part:
    //     canvas.to<ui::ways::Hud>().Advisors = [&canvas](const Item& place) { canvas.openIn<PnlQuests>(place); };
    // The template's `open` says that it is unfolded: smaller things then make room for it.
    Way<Item> Advisors;      // the left edge, in his own city
    Way<Item> SmallChat;     // beside the way to the letters, in cities
    Way<Item> Searchbar;     // beneath his name, on the empire map
    Way<Item> CitySelector;  // the lower left corner, wherever he isn't in his own city
    Way<Item> Legend;        // on the empire map
};

}
}
