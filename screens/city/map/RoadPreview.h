#pragma once

#include "client/city/RoadLines.h"
#include "client/city/SpriteCollectionStringData.h"
#include "engine/map/MapScene.h"

class CityMapView;

/// Lets the player draw lines of road on the map, before they are built or removed. Drags don't move the map meanwhile.
class RoadPreview {
public:
    /// Returns the sprite for a tile. `isDrawn` tells whether the drawn lines cover a tile.
    using FindSprite = std::function<SpriteCollectionStringData(IPoint, const std::function<bool(IPoint)>& isDrawn)>;
    RoadPreview(CityMapView& map, RoadLines::Rules rules, FindSprite findSprite, bool isRemoving);
    ~RoadPreview();

    const RoadLines& lines() const { return m_lines; }
    /// Takes back the line that is being drawn, or else the last one. Returns false if there is none.
    bool takeBackLine();
    /// Marks the tiles again after a change of the city or of what the player can pay.
    void refresh() { show(); }
    /// Called when a line has begun, grown or ended.
    std::function<void()> changed = [] {};
    /// Snaps to the tile that the guide has marked, if that is near.
    std::function<IPoint(IPoint)> adjustPlace = [](IPoint tile) { return tile; };

private:
    IPoint tileAt(QPointF pixel) const;
    void show();

    CityMapView& m_map;
    RoadLines m_lines;
    FindSprite m_findSprite;
    bool m_isRemoving;
    std::vector<engine::Sprite> m_markers;
    QObject m_receiver;  // of the map's signals, which end with it
};
