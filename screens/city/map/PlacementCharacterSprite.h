#pragma once

#include "model/layer/BlockingCircles.h"
#include "screens/city/map/CityFigures.h"

#include <functional>
#include <vector>

class CityMapView;

/// Draws the ghost of the legion that the player is about to send, arrows along its path, and the circles of enemies
/// that block it. There is at most one ghost.
class PlacementCharacterSprite {
public:
    /// The result of the rules for a tile.
    struct Preview {
        std::vector<IPoint> path;  // from the legion to the tile; empty = the tile can't be reached
        bool isValid = false;
        int reach = 0;                        // the legion's blocking radius, in tiles
        std::vector<BlockingCircle> circles;  // of enemies that it would meet
    };

    PlacementCharacterSprite(CityMapView& map, CityFigures& figures);
    ~PlacementCharacterSprite() { ClearCharacter(); }

    void ActivatePlacementSprite(int entityID, const CharacterLook& look, IPoint start,
                                 std::function<Preview(IPoint)> plan);
    void SetMapPosition(IPoint tile);
    /// Updates path and circles after a change of the city.
    void replan();
    void ClearCharacter();

    bool isActive() const { return m_entityID != 0; }
    int entityID() const { return m_entityID; }
    IPoint GetMapPosition() const { return m_mapPosition; }
    IPoint originalPosition() const { return m_originalMapPos; }
    bool IsAtOriginalPos() const { return m_mapPosition == m_originalMapPos; }
    const Preview& preview() const { return m_preview; }
    /// Returns the place above the ghost's head, on the map.
    QPointF labelPlace() const;
    /// Returns whether the ghost is at this pixel.
    bool isUnder(QPointF pixel) const;

private:
    void drawPath();
    void drawCircles();
    void floatUp(double seconds);

    CityMapView& m_map;
    CityFigures& m_figures;
    std::function<Preview(IPoint)> m_plan;
    Preview m_preview;
    int m_entityID = 0;
    IPoint m_originalMapPos;
    IPoint m_mapPosition;
    CityFigures::Figurine m_ghost;
    std::vector<engine::Sprite> m_arrows;
    engine::Sprite m_tileMark;  // on the tile below the ghost
    double m_time = 0;          // seconds since the legion was taken up
    QObject m_receiver;         // of the map's frames, which end with it
};
