#pragma once

#include "model/layer/BlockingCircles.h"
#include "screens/city/map/CityFigures.h"

#include <functional>
#include <vector>

class CityMapView;

/// The legion that the player is about to send: its double floats over the map to where it could go, arrows show the
/// way there, and circles what stands in it. There is at most one.
class PlacementCharacterSprite {
public:
    /// What the rules say about a tile.
    struct Preview {
        std::vector<IPoint> way;  // from the legion to the tile; empty = there is none
        bool isValid = false;
        int reach = 0;                        // the legion's own, in tiles
        std::vector<BlockingCircle> circles;  // whose reach it would come into
    };

    PlacementCharacterSprite(CityMapView& map, CityFigures& figures);
    ~PlacementCharacterSprite() { ClearCharacter(); }

    void ActivatePlacementSprite(int entityID, const CharacterLook& look, IPoint start,
                                 std::function<Preview(IPoint)> plan);
    void SetMapPosition(IPoint tile);
    /// The city has changed: the way and the circles, too.
    void replan();
    void ClearCharacter();

    bool isActive() const { return m_entityID != 0; }
    int entityID() const { return m_entityID; }
    IPoint GetMapPosition() const { return m_mapPosition; }
    IPoint originalPosition() const { return m_originalMapPos; }
    bool IsAtOriginalPos() const { return m_mapPosition == m_originalMapPos; }
    const Preview& preview() const { return m_preview; }
    /// Over the head of the double, on the map.
    QPointF labelPlace() const;
    bool isUnder(QPointF pixel) const;

private:
    void layWay();
    void drawCircles();
    void floatUp(double seconds);

    CityMapView& m_map;
    CityFigures& m_figures;
    std::function<Preview(IPoint)> m_plan;
    Preview m_preview;
    int m_entityID = 0;
    IPoint m_originalMapPos, m_mapPosition;
    CityFigures::Figurine m_double;
    std::vector<engine::Sprite> m_chain, m_cells;
    double m_lift = 0, m_time = 0;
    QMetaObject::Connection m_frames;
};
