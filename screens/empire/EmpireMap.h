#pragma once

#include "base/Lifetime.h"
#include "client/Pause.h"
#include "engine/map/Fingerprint.h"
#include "ui/Item.h"

#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QTimer>

#include <cstdint>
#include <map>
#include <memory>
#include <optional>

class EmpireMapView;
class MapDefinition;
class PnlEmpireLegion;
struct MoveLegionParams;
struct PlaceLook;

namespace ui {
class UICanvasManager;
}

/// Connects what the client knows of the empire with the map's view: passes news to the view and taps to the game. It
/// lives as long as the canvas; SceneEmpire opens and closes it.
class EmpireMap : public QObject {
    Q_OBJECT

public:
    explicit EmpireMap(ui::UICanvasManager& canvas);
    ~EmpireMap() override;

    /// Returns the map of this canvas.
    static EmpireMap* of(const ui::UICanvasManager& canvas);

    void open();
    void close();
    /// Called once a frame.
    void update();
    /// Redraws what has changed since the last call.
    void refresh();

    /// Returns nullptr before the map is first opened, and again soon after it was closed.
    EmpireMapView* view() const;

    /// Moves the camera close to a place, or to an invasion marker if `shardID` is a marker's number. When the map
    /// isn't open, it will open there.
    void show(int64_t shardID) { show(pointOf(shardID)); }
    /// Moves the camera to a traveller, or to `goal` when it has arrived.
    void follow(int64_t moverID, int64_t goal);
    /// Sends the selected city's legion to a place. If the legion is in its own city and that city is loaded, it leaves
    /// by itself; from anywhere else the player must first lead it out onto the empire map.
    void sendLegion(int64_t target);
    /// Moves the camera so that `height` map units are in view.
    void flyNear(int64_t shardID, double height);
    /// Shows a whole province, so that its names can be read. `label` is the middle of the province's own name.
    void showProvince(QPointF label);
    /// Moves the camera so that the place's panel fits beside it.
    void keepPlaceVisible(int64_t shardID);
    /// Marks a place and all land of the same city. -1 = none.
    void select(int64_t shardID);
    int64_t selected() const { return m_selected; }
    /// Closes the page of a place, if it is open.
    void closePlacePage() const;

    /// Returns the place at a pixel of the map.
    const PlaceLook* placeAt(QPointF pixel) const;
    /// Returns whether the camera is close enough to show the place's picture instead of a dot, or is about to be.
    bool isCloseEnoughFor(int64_t shardID) const;
    /// Returns the position of a place or an invasion's marker in the window; none while the map is closed.
    std::optional<QPointF> placeOnCanvas(int64_t shardID) const;
    /// Returns a traveller's position in the window; none while it marches out of view or the map is closed.
    std::optional<QPointF> travellerOnCanvas(int64_t moverID) const;
    /// Returns the radius, in the window, of the circle that is drawn around the selected place.
    double ringRadiusOnCanvas() const;

Q_SIGNALS:
    void opened();
    /// Emitted when the camera or a visible traveller has moved, and with each step of a visible fire.
    void moved();

private:
    void makeView();
    void readSettings();
    /// Leaves a place that isn't the player's city: selects the player's city that owns the place, or else the player's
    /// first city.
    void returnToOwnCity();
    void showTravellers();
    void tap(QPointF pixel);
    void updateCountHint(QPointF pixel);
    void showHud();
    void show(std::optional<QPointF> position);
    /// Moves the camera to a legion and opens its ring.
    PnlEmpireLegion& showLegion(int64_t moverID, int64_t goal);
    void leaveAndMarch(const MoveLegionParams& march);
    std::optional<QPointF> pointOf(int64_t shardID) const;
    void outlineLand();
    void askForClaims();
    /// Tells the player about arrivals, as a march takes minutes.
    void reportArrivals();

    ui::UICanvasManager& m_canvas;
    // A child of the canvas's item for maps. It is destroyed with the window, maybe before this object.
    QPointer<EmpireMapView> m_view;
    ui::Item m_countHint;  // explains the number below an army; owned by m_view
    // Deletes the view a second after the map was closed: it takes 50 MB and can be made again in half a second.
    QTimer m_viewExpiry;
    std::shared_ptr<const MapDefinition> m_map;  // the map that m_view shows
    int64_t m_selected = -1;
    std::optional<QPointF> m_wantedStart;  // where the camera starts when the map opens; none = open() chooses
    Pause m_stepTime;                      // between two steps of the travellers
    std::optional<engine::Fingerprint> m_lastClaimsHash;  // of the claims and owners at the last request
    std::map<int32_t, int64_t> m_marches;                 // the goal of each marching legion of the player
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
