#pragma once

#include "client/city/TileSpriteData.h"
#include "engine/map/Numerals.h"
#include "engine/map/Picture.h"
#include "model/layer/IPoint.h"

#include <functional>
#include <vector>

/// Draws the bubbles over buildings: goods that wait to be collected, or goods that a workshop lacks. Those that can be
/// collected swing now and then.
class CommodityIcons {
public:
    /// From bottom to top.
    struct Layers {
        engine::MapLayer& discs;
        engine::MapLayer& pictures;
        engine::MapLayer& amounts;
    };
    using Pictures = std::function<engine::PicturePtr(const SpriteCollectionStringData&)>;
    CommodityIcons(Layers layers, engine::Numerals numerals, Pictures picture);

    /// Shows what a tile's record says, and removes the bubble when there is nothing to show. `middle` is the bubble's
    /// place on the map.
    void show(IPoint tile, QPointF middle, const TileSpriteData& record);
    /// Finds out which bubbles can be collected. Called after each update of the city.
    void setCollectable(const std::function<bool(IPoint tile)>& canCollect);
    void clear() { m_icons.clear(); }

    /// Hides a bubble whose goods have been ordered, until the server answers. Those of all houses vanish together.
    void hideCollected(IPoint tile, bool withOthers = false);
    void showNext(IPoint tile);             // shows new goods after a success, once the flight to the forum has ended
    void showAgain(IPoint tile);            // undoes hideCollected() after a refusal
    void showAllAgain();                    // when the player leaves the city, as an answer may never come
    void shake(IPoint tile);                // signals a refusal
    void hide(IPoint tile, bool isHidden);  // while the building is carried

    struct Place {
        IPoint tile;
        QPointF middle;
    };
    std::vector<Place> places(bool ofMissingGoods = false) const;  // false: of goods to collect
    /// Returns where bubbles have just vanished. All houses are collected at once, so the player's next tap may still
    /// be meant for one of them.
    std::vector<QPointF> vanishedPlaces() const;
    void setVisible(bool isVisible);
    /// Bubbles shrink less than the map, so that they can be read and tapped.
    void followZoom(double zoom);
    double radius() const;  // in map units

    /// Advances the animation and draws the bubbles in view.
    void advance(double seconds, const QRectF& view);

private:
    struct Icon {
        IPoint tile;
        QPointF middle;
        engine::PicturePtr picture;
        std::string amount;      // empty = nothing to show
        bool isMissing = false;  // the workshop lacks these goods
        bool isFull = false;
        bool isGrey = false;  // has goods that can't be collected now
        bool isHidden = false;
        bool isForeign = false;  // another player's goods, which cost more command points
        bool isVisible(double now) const { return !isHidden && !amount.empty() && appearsAt <= now; }
        // Compared with m_time
        double appearsAt = 0;      // may be in the future; infinite until the server answers
        double landsAt = 0;        // when the collected goods have reached the forum
        double refusedAt = -1000;  // when it last signalled a refusal
        float rhythm = 0;          // random, so that neighbours don't swing together
    };
    struct Vanished {
        QPointF middle;
        double until;
    };
    Icon* find(IPoint tile);
    void draw(const Icon& icon) const;

    Layers m_layers;
    engine::Numerals m_numerals;
    Pictures m_picture;
    std::vector<Icon> m_icons;
    std::vector<Vanished> m_vanished;
    double m_time = 0;
};
