#pragma once

#include "base/Lifetime.h"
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
struct Legion;
struct PlaceLook;

namespace ui {
class UICanvasManager;
}

/// Joins what the client knows of the empire with its picture: news goes there, taps come back. It lives as long as the
/// canvas, so that land and names are written once for each world; SceneEmpire opens and closes it.
class EmpireMap : public QObject {
    Q_OBJECT

public:
    explicit EmpireMap(ui::UICanvasManager& canvas);
    ~EmpireMap() override;

    /// The canvas's own, for panels of the map.
    static EmpireMap* of(const ui::UICanvasManager& canvas);

    void open();
    void close();
    /// Once a frame.
    void update();
    /// After news: whatever differs is drawn anew.
    void refresh();

    /// None before the map has been open once.
    EmpireMapView* view() const;

    /// Goes there, near enough to see the place; at once when the map isn't open yet.
    void show(int64_t shardID) { show(pointOf(shardID)); }
    /// To somebody on his way, or to his goal when he has arrived.
    void follow(int64_t moverID, int64_t goal);
    void showPlayersCity();
    /// The chosen city's legion sets out for a place, straight from its barracks, too. From elsewhere he leads it out.
    void sendLegion(int64_t target);
    /// That of the city with which he deals.
    const Legion* legionInFocus() const;
    /// From so far away that `height` map units are in sight.
    void lookAround(int64_t shardID, double height);
    /// From farther away, so that its names can be read.
    void showProvince(QPointF label);
    /// So that its panel can stand beside it.
    void makeRoomBeside(int64_t shardID);
    /// Marks the place and what belongs to the same city. -1 = none.
    void select(int64_t shardID);
    int64_t selected() const { return m_selected; }

    /// What lies under a pixel of the map.
    const PlaceLook* placeAt(QPointF pixel) const;
    /// Whether the player looks from near enough to see the place itself, or is flying there.
    bool isInSight(int64_t shardID) const;
    /// In the window, for what is shown beside them. None for what the map doesn't show.
    std::optional<QPointF> placeOnCanvas(int64_t shardID) const;
    /// How far it shines around the chosen place.
    double shineOnCanvas() const;
    std::optional<QPointF> travellerOnCanvas(int64_t moverID) const;

Q_SIGNALS:
    void opened();
    /// The camera, or somebody whom it shows.
    void moved();

private:
    void makeView();
    /// Who comes from a town or a stranger's city plays the city that owns it now, or his first.
    void goOnInOwnCity();
    void showTravellers();
    void tap(QPointF pixel);
    void explainCount(QPointF pixel);
    void showHud();
    void show(std::optional<QPointF> at);
    void leavePlace() const;
    std::optional<QPointF> pointOf(int64_t shardID) const;
    void outline();
    void askForClaims();
    /// A march takes minutes, and he looks elsewhere meanwhile.
    void tellOfArrivals();

    ui::UICanvasManager& m_canvas;
    QPointer<EmpireMapView> m_view;  // on the canvas's place for maps; the window may end before the canvas
    ui::Item m_countHint;            // over that view, with which it ends
    QTimer m_unused;  // it takes 50 MB and is there again in half a second: soon after he has left, it goes
    std::shared_ptr<const MapDefinition> m_map;  // that it shows
    int64_t m_selected = -1;
    std::optional<QPointF> m_next;         // where to begin
    int64_t m_lastStep = 0;                // of the travellers, by the clock
    uint64_t m_claimsKnown = 0;            // by a sum of them; 0 = not asked for yet
    bool m_isLeaving = false;              // a legion, its city: he has ordered it once
    std::map<int32_t, int64_t> m_marches;  // where each of his legions is going
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
