#pragma once

#include "client/city/RoadLines.h"
#include "client/city/SpriteCollectionStringData.h"
#include "engine/map/MapScene.h"

class CityMapView;

/// Strokes of road that the player draws with the pointer, before they are laid or taken away. The map stands still
/// meanwhile.
class RoadPreview {
public:
    /// The picture of a piece, given which tiles the strokes cover.
    using Picture = std::function<SpriteCollectionStringData(IPoint, const std::function<bool(IPoint)>& isDrawn)>;
    RoadPreview(CityMapView& map, RoadLines::Rules rules, Picture picture, bool isRemoving);
    ~RoadPreview();

    const RoadLines& lines() const { return m_lines; }
    std::function<void()> changed = [] {};
    /// Whoever guides the player may know better which tile he means.
    std::function<IPoint(IPoint)> meantBy = [](IPoint tile) { return tile; };

private:
    IPoint tileAt(QPointF pixel) const;
    void show();

    CityMapView& m_map;
    RoadLines m_lines;
    Picture m_picture;
    bool m_isRemoving;
    std::vector<engine::Sprite> m_markers;
    std::vector<QMetaObject::Connection> m_connections;
};
