#pragma once

#include "base/Lifetime.h"

#include <QObject>
#include <QPointF>

#include <cstdint>
#include <memory>

class EmpireMapView;
class MapDefinition;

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

    /// None before the map has been open once.
    EmpireMapView* view() const { return m_view; }

    /// Goes there, near enough to see the place; at once when the map isn't open yet.
    void show(int64_t shardID);
    void showPlayersCity();
    /// Marks the place and what belongs to the same city. -1 = none.
    void select(int64_t shardID);
    int64_t selected() const { return m_selected; }

private:
    void makeView();
    void refresh();
    void showTravellers();
    void tap(QPointF pixel);
    void showHud();

    ui::UICanvasManager& m_canvas;
    EmpireMapView* m_view = nullptr;             // its parent is the canvas's place for maps
    std::shared_ptr<const MapDefinition> m_map;  // that it shows
    int64_t m_selected = -1;
    int64_t m_next = -1;     // a place to begin with
    int64_t m_lastStep = 0;  // of the travellers, by the clock
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
