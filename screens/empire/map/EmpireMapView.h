#pragma once

#include "engine/map/MapCanvas.h"
#include "screens/empire/map/CountryLayers.h"
#include "screens/empire/map/EmpireGround.h"
#include "screens/empire/map/PlaceLayers.h"

class MapDefinition;

/// Draws the empire: land, names, places and travellers. It knows nothing of the game; EmpireMap tells it what to show.
class EmpireMapView : public engine::MapCanvas {
    Q_OBJECT

public:
    /// `isForNewcomers`: of all provinces, only the newcomers' island has a name.
    EmpireMapView(const MapDefinition& map, bool isForNewcomers, QQuickItem* parent);

    EmpireGround& ground() { return m_ground; }
    PlaceLayers& places() { return m_places; }

    /// The view's height in map units, which defines the steps of the zoom.
    double heightInMapUnits() const;
    /// The height at which the camera's movement will end.
    double wantedHeight() const;
    void zoomTo(double heightInMapUnits);
    void flyTo(QPointF position, double heightInMapUnits);
    void jumpTo(QPointF position, double heightInMapUnits);

    // Limits of heightInMapUnits()
    static constexpr double kNearest = 75;
    static constexpr double kFarthest = 1950;

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;

private:
    void layNames(const MapDefinition& map, bool isForNewcomers);
    /// Called before each frame.
    void updateLayers();
    std::vector<double> zoomLevels() const;
    engine::Pose poseOf(QPointF position, double heightInMapUnits) const;

    EmpireSprites m_sprites;
    EmpireGround m_ground;
    Lettering m_provinceLetters;
    Lettering m_seaLetters;
    engine::MapLayer& m_seaNames;
    engine::MapLayer& m_provinceNames;
    CountryLayers m_country;
    PlaceLayers m_places;
};
