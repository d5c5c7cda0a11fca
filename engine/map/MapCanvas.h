#pragma once
#include "engine/map/MapCamera.h"
#include "engine/map/MapLayer.h"
#include "engine/map/MapScene.h"

#include <QElapsedTimer>
#include <QQuickItem>
#include <QTimer>

#include <chrono>

namespace engine {

/// An empty item at a point of the map. What is put into it follows the map and keeps its size.
class MapPin : public QQuickItem {
public:
    void moveTo(QPointF ground, double height = 0);
    /// It leaves the map. A button on it may be the one that is being tapped, so its memory goes a little later.
    void remove();

private:
    friend class MapCanvas;
    explicit MapPin(QQuickItem* pins) : QQuickItem(pins) {}
    ~MapPin() override = default;
    QVector3D m_at;
};

/// Shows layers through a camera, inside any Qt Quick scene, and turns mouse and fingers into dragging, zooming and
/// taps. City, battle and empire map are all of this class.
class MapCanvas : public QQuickItem {
    Q_OBJECT

public:
    explicit MapCanvas(QQuickItem* parent = nullptr);
    ~MapCanvas() override;

    // Each lies over those before it and lives as long as the canvas.
    MapLayer& addLayer(TexturesPtr textures = {});
    MapScene& addScene(SpriteSheets& sheets);  // the sheets must outlive the canvas

    /// While the player looks at another map, this one has no pictures on the graphics card: it reads them again. A
    /// panel that covers the map only makes it invisible.
    void setOpen(bool isOpen);

    const MapCamera& camera() const { return m_camera; }
    MapCamera& moveCamera()
    {
        update();
        return m_camera;
    }

    double zoomSpeed = 1;  // of the wheel, as the player likes it

    /// How often things move while the camera rests. 0: with every frame, for a view that nobody leaves open for hours.
    /// Where it is set, things move less often when nobody has touched the game for a minute, and not at all after
    /// five.
    std::chrono::milliseconds pace{0};

    MapPin* pin(QPointF ground, double height = 0);  // remove() it when done

    /// Asked at each press: true if the view wants this drag for itself. `dragged` and `dropped` then tell of it, and
    /// the camera stays. Positions are pixels of this item, as in all its signals.
    std::function<bool(QPointF)> takesDrag;

    double stepMs() const { return m_stepMs; }  // the last frame's work on the main thread
    double syncMs() const { return m_syncMs; }  // and while both threads wait for each other

Q_SIGNALS:
    void frame(double seconds);  // the moment to move things; comes again for as long as that is done
    void cameraMoved();
    void pressed(QPointF at);
    void tapped(QPointF at);
    void hovered(QPointF at);  // the pointer moved, button down or not
    void dragged(QPointF at);
    void dropped(QPointF at);

protected:
    QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void itemChange(ItemChange change, const ItemChangeData& data) override;
    bool eventFilter(QObject* window, QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseUngrabEvent() override;
    void hoverMoveEvent(QHoverEvent* event) override;
    void touchEvent(QTouchEvent* event) override;
    void touchUngrabEvent() override { mouseUngrabEvent(); }
    void wheelEvent(QWheelEvent* event) override;

private:
    struct Shown {  // of a layer, in the last frame
        int edition = 0;
        double opacity = 0, scale = 0;
        bool operator==(const Shown&) const = default;
    };
    struct Touch {
        int fingers = 0;
        bool isDragging = false, isTaken = false;
        QPointF start, last, speed;
        double spread = 0;
        quint64 time = 0;
    };

    void step();
    void live();
    std::chrono::milliseconds paceNow() const;
    void wakeIn(std::chrono::milliseconds time);
    void askForFrame();
    bool layersChanged();
    void placePins();
    void follow(int fingers, QPointF centre, double spread, quint64 time);

    std::vector<std::unique_ptr<MapLayer>> m_layers;
    std::vector<MapScene*> m_scenes;  // those of m_layers that are one
    std::vector<Shown> m_shown;
    MapCamera m_camera;
    QMatrix4x4 m_matrix;
    QQuickItem* m_pins;
    QElapsedTimer m_clock, m_cameraClock, m_untouched;
    QTimer m_wake;
    QMetaObject::Connection m_steps;
    bool m_isOpen = true, m_wasMoving = false, m_asksForFrame = false;
    double m_stepMs = 0, m_syncMs = 0;
    Touch m_touch;
};

}
