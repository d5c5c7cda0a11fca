#pragma once

#include "client/city/TileSpriteData.h"
#include "engine/map/Numerals.h"
#include "engine/map/Picture.h"
#include "model/layer/IPoint.h"

#include <functional>
#include <vector>

/// The bubbles over buildings: what waits there to be collected and how much, or what a workshop lacks. Those that a
/// tap would empty swing now and then.
class CommodityIcons {
public:
    /// From below to above.
    struct Layers {
        engine::MapLayer &discs, &pictures, &amounts;
    };
    using Pictures = std::function<engine::PicturePtr(const SpriteCollectionStringData&)>;
    CommodityIcons(Layers layers, engine::Numerals numerals, Pictures picture);

    /// What the tile's record says; it may be nothing. `at` is the bubble's middle on the map.
    void show(IPoint tile, QPointF at, const TileSpriteData& record);
    /// Asked once an update: would a tap bring anything?
    void judge(const std::function<bool(IPoint tile)>& canCollect);
    void clear() { m_icons.clear(); }

    /// What was collected is on its way: whatever comes after it waits a little.
    void take(IPoint tile);
    void giveBack(IPoint tile);             // it wasn't collected after all
    void shake(IPoint tile);                // no
    void hide(IPoint tile, bool isHidden);  // with its building, while that is carried

    struct Place {
        IPoint tile;
        QPointF at;
    };
    std::vector<Place> places(bool isMissing = false) const;  // of those that wait, or that tell what is missing
    /// Houses give all at once: the next tap may still have been meant for a bubble that has just gone.
    std::vector<QPointF> placesJustLeft() const;
    void setVisible(bool isVisible);
    /// They shrink less than the map, to be read and hit.
    void followZoom(double zoom);
    double radius() const;  // in pixels of the art

    /// Moves on, and draws what is in view.
    void live(double seconds, const QRectF& view);

private:
    struct Icon {
        IPoint tile;
        QPointF at;
        engine::PicturePtr picture;
        std::string amount;  // empty: nothing any more
        bool isMissing = false, isFull = false, isOpen = true, isHidden = false;
        bool isOthers = false;  // they cost more
        bool isSeen(double now) const { return !isHidden && !amount.empty() && since <= now; }
        double since = 0;       // when it popped up; it may lie ahead
        double shaken = -1000;  // when it said no
        uint32_t rhythm = 0;    // of its swing
    };
    struct Left {
        QPointF at;
        double until;
    };
    Icon* find(IPoint tile);
    void draw(const Icon& icon) const;

    Layers m_layers;
    engine::Numerals m_numerals;
    Pictures m_picture;
    std::vector<Icon> m_icons;
    std::vector<Left> m_left;
    double m_time = 0;
};
