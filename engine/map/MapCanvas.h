#pragma once

#include "engine/map/MapCamera.h"
#include "engine/map/MapLayer.h"
#include "engine/map/MapScene.h"

#include <QElapsedTimer>
#include <QQuickItem>
#include <QTimer>

#include <chrono>

namespace engine {

constexpr std::chrono::milliseconds kFrame{16};  // of a screen with 60 frames a second

/// An empty item at a point of the map. Its children move with the map, but keep their size.
class MapPin : public QQuickItem {
public:
    void moveTo(QPointF ground);
    /// Removes the pin. It is deleted later, since one of its buttons may be handling a tap.
    void remove();

private:
    friend class MapCanvas;
    explicit MapPin(QQuickItem* pins) : QQuickItem(pins) {}
    ~MapPin() override = default;
    QVector3D m_position;
};

/// Shows layers through a camera in any Qt Quick scene, and handles dragging, zooming and taps. City, battle and empire
/// map are based on this class.
class MapCanvas : public QQuickItem {
    Q_OBJECT

public:
    explicit MapCanvas(QQuickItem* parent = nullptr);
    ~MapCanvas() override;
    /// Keeps the view as large as its parent.
    void fillParent();

    /// Adds a layer above the others. It is deleted with the canvas.
    MapLayer& addLayer(TexturesPtr textures = {});
    MapScene& addScene(SpriteSheets& sheets);  // the sheets must outlive the canvas

    /// A closed map has no textures on the graphics card, and loads them again when it opens. Maps are closed while the
    /// player looks at another one; below panels they are only hidden.
    void setOpen(bool isOpen);

    const MapCamera& camera() const { return m_camera; }
    /// Returns where a point of the map is in the window.
    QPointF inWindow(const auto& point) const { return mapToScene(m_camera.toScreen(point)); }
    /// Returns the camera to be moved, and requests a frame.
    MapCamera& moveCamera()
    {
        update();
        return m_camera;
    }

    double zoomSpeed = 1;  // the player's setting for the wheel

    /// Interval of the objects' movements while the camera rests. 0 = in each frame, for views that aren't left open
    /// for hours. Otherwise the interval grows after a minute without input, and after five minutes the movements stop.
    std::chrono::milliseconds pace{};

    /// Adds a pin. Call its remove() when it isn't needed any more.
    MapPin* pin(QPointF ground);

    /// Called at each press; returns true if the view handles this drag itself. Then `dragged` and `dropped` are
    /// emitted, and the camera doesn't move. Positions are pixels of this item, as in all signals.
    std::function<bool(QPointF pixel)> takesDrag;
    /// Ends the view's own drag without a drop. The pointer does nothing more until it is released.
    void cancelDrag();

    // How many milliseconds it took in the last frame to move the objects, and to copy the layers for the render thread
    double stepMs() const { return m_stepMs; }
    double syncMs() const { return m_syncMs; }

Q_SIGNALS:
    void frame(double seconds);  // lets `seconds` pass for the view's objects; emitted again while any of them moves
    void cameraMoved();
    void pressed(QPointF pixel);
    void tapped(QPointF pixel);
    void hovered(QPointF pixel);  // the pointer has moved, with or without a pressed button
    void dragged(QPointF pixel);
    void dropped(QPointF pixel);
    void dragCancelled();  // emitted instead of `dropped`, also when a second finger has begun to zoom

protected:
    double dotsPerPixel() const;  // see MapCamera::setScreen

    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override;
    void geometryChange(const QRectF& geometry, const QRectF& oldGeometry) override;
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
    struct Shown {  // the state of a layer in the last frame
        int edition = 0;
        double opacity = 0;
        double scale = 0;
        bool operator==(const Shown&) const = default;
    };
    struct Touch {
        int fingers = 0;  // 1 while the mouse button is pressed
        bool isDragging = false;
        bool isTakenByView = false;  // see takesDrag
        bool isIgnored = false;      // until all fingers are lifted
        QPointF start;
        QPointF last;
        QPointF speed;      // in pixels a second
        double spread = 0;  // mean distance of the fingers from their centre
        quint64 time = 0;   // of the last movement, in milliseconds
    };

    void moveCameraAndPins();
    void moveObjects();
    std::chrono::milliseconds currentPace() const;
    void moveObjectsAfter(std::chrono::milliseconds pause);
    void askForFrame();
    bool layersChanged();
    void placePins();
    void handleTouch(int fingers, QPointF centre, double spread, quint64 time);
    void endTouch(QPointF centre, quint64 time);
    void moveMap(int fingers, QPointF centre, double spread, quint64 time);

    std::vector<std::unique_ptr<MapLayer>> m_layers;
    std::vector<MapScene*> m_scenes;  // the scenes among m_layers
    std::vector<Shown> m_shown;
    MapCamera m_camera;
    QMatrix4x4 m_matrix;
    QQuickItem* m_pins;
    // Time since the objects last moved, since the camera last moved, and since the player's last input
    QElapsedTimer m_objectClock;
    QElapsedTimer m_cameraClock;
    QElapsedTimer m_sinceInput;
    QTimer m_nextStep;                          // moves the objects, or only requests a frame if m_onlyAsksForFrame
    QMetaObject::Connection m_frameConnection;  // moves the camera before each frame of the window
    bool m_isOpen = true;
    bool m_cameraIsMoving = false;
    bool m_onlyAsksForFrame = false;
    double m_stepMs = 0;
    double m_syncMs = 0;
    Touch m_touch;
};

}
