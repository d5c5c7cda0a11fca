#include "engine/map/MapCanvas.h"

#include "base/SetIfDifferent.h"
#include "engine/map/MapPainter.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QSGRendererInterface>
#include <QStyleHints>

#include <cmath>

using namespace std::chrono_literals;

namespace engine {
namespace {

// Without input, objects move in longer steps after a minute, and stop after five minutes.
constexpr std::chrono::milliseconds kSlowAfter = 1min;
constexpr std::chrono::milliseconds kSlowPace = 250ms;
constexpr std::chrono::milliseconds kPausedAfter = 5min;
constexpr std::chrono::milliseconds kNever = 24h;  // the pace of stopped objects, until the next input

// In seconds. After a delay the camera and the objects move only as far as in this time, so that they don't jump.
constexpr double kLongestStep = 0.1;
constexpr double kLongestSlowStep = 0.3;  // of objects that don't move in each frame
// If a finger rests longer before it is lifted, the map isn't flung.
constexpr auto kLongestRest = 60ms;

}

void MapPin::moveTo(QPointF ground)
{
    m_position = QVector3D(ground);
    parentItem()->parentItem()->update();  // the canvas updates the positions of pins before each frame
}

void MapPin::remove()
{
    setParentItem(nullptr);
    deleteLater();
}

MapCanvas::MapCanvas(QQuickItem* parent) : m_pins(new QQuickItem(this))
{
    setParent(parent);
    setParentItem(parent);  // not by QQuickItem's constructor, which wouldn't call our itemChange()
    setFlag(ItemHasContents);
    setClip(true);
    setAcceptedMouseButtons(Qt::LeftButton);
    setAcceptTouchEvents(true);
    setAcceptHoverEvents(true);
    m_nextStep.setSingleShot(true);
    m_nextStep.setTimerType(Qt::PreciseTimer);
    m_nextStep.callOnTimeout(this, [this] {
        if (m_onlyAsksForFrame) update();
        else moveObjects();
    });
    m_objectClock.start();
    m_cameraClock.start();
    m_sinceInput.start();
}

MapCanvas::~MapCanvas()
{
    for (MapScene* scene : m_scenes) scene->changed = [] {};  // there will be no item left to update
}

void MapCanvas::fillParent()
{
    const auto resize = [this] { setSize(parentItem()->size()); };
    connect(parentItem(), &QQuickItem::widthChanged, this, resize);
    connect(parentItem(), &QQuickItem::heightChanged, this, resize);
    resize();
}

MapLayer& MapCanvas::addLayer(TexturesPtr textures)
{
    update();
    return *m_layers.emplace_back(std::make_unique<MapLayer>(std::move(textures)));
}

MapScene& MapCanvas::addScene(SpriteSheets& sheets)
{
    update();
    auto scene = std::make_unique<MapScene>(sheets);
    scene->changed = [this] { update(); };
    m_scenes.push_back(scene.get());
    m_layers.push_back(std::move(scene));
    return *m_scenes.back();
}

MapPin* MapCanvas::pin(QPointF ground)
{
    auto* pin = new MapPin(m_pins);
    pin->moveTo(ground);
    pin->setPosition(camera().toScreen(ground));  // labels may compare their areas before the next frame
    return pin;
}

void MapCanvas::placePins()
{
    constexpr int kReach = 300;  // greatest distance of a pin's contents from it, in pixels
    const QRectF visibleArea = boundingRect().adjusted(-kReach, -kReach, kReach, kReach);
    for (QQuickItem* item : m_pins->childItems()) {
        auto* pin = static_cast<MapPin*>(item);
        const QVector4D projected = m_matrix * QVector4D(pin->m_position, 1);
        const QPointF pixel = projected.toVector3DAffine().toPointF().toPoint();
        const bool isInFront = projected.w() > 0;
        pin->setVisible(isInFront && visibleArea.contains(pixel));
        pin->setPosition(pixel);
    }
}

void MapCanvas::itemChange(ItemChange change, const ItemChangeData& data)
{
    if (change == ItemSceneChange) {
        disconnect(m_frameConnection);
        m_nextStep.stop();
        // The filter needn't be removed from the previous window, which has been deleted or is the same one.
        if (data.window) data.window->installEventFilter(this);
        if (data.window)
            m_frameConnection =
                connect(data.window, &QQuickWindow::afterAnimating, this, &MapCanvas::moveCameraAndPins);
    }
    QQuickItem::itemChange(change, data);
}

void MapCanvas::setOpen(bool isOpen)
{
    m_isOpen = isOpen;
    setVisible(isOpen);
    update();
}

double MapCanvas::dotsPerPixel() const { return window() ? window()->effectiveDevicePixelRatio() : 1; }

void MapCanvas::geometryChange(const QRectF& geometry, const QRectF& oldGeometry)
{
    QQuickItem::geometryChange(geometry, oldGeometry);
    moveCamera().setScreen(geometry.size(), dotsPerPixel());
}

/// Returns whether a layer has changed since the last call.
bool MapCanvas::layersChanged()
{
    m_shown.resize(m_layers.size());
    bool changed = false;
    for (size_t i = 0; i < m_layers.size(); ++i) {
        const Shown now{m_layers[i]->edition, m_layers[i]->opacity, m_layers[i]->scale};
        changed |= setIfDifferent(m_shown[i], now);
    }
    for (const MapScene* scene : m_scenes) changed |= scene->mustDraw();
    return changed;
}

std::chrono::milliseconds MapCanvas::currentPace() const
{
    const std::chrono::milliseconds sinceInput(m_sinceInput.elapsed());
    if (pace == 0ms || sinceInput < kSlowAfter) return pace;
    return sinceInput < kPausedAfter ? std::max(pace, kSlowPace) : kNever;
}

/// Notices the player's input anywhere in the window, which makes resting objects move again.
bool MapCanvas::eventFilter(QObject* window, QEvent* event)
{
    bool hasInput = false;
    switch (event->type()) {
    case QEvent::MouseMove:
    case QEvent::MouseButtonPress:
    case QEvent::Wheel:
    case QEvent::TouchBegin:
    case QEvent::KeyPress:
    case QEvent::FocusIn: hasInput = true; break;
    default: break;
    }
    const bool wasSlow = hasInput && currentPace() != pace;
    if (hasInput) m_sinceInput.restart();
    if (wasSlow) moveObjects();
    return QQuickItem::eventFilter(window, event);
}

/// Runs on the main thread before each frame of the window, and moves the camera and the pins.
void MapCanvas::moveCameraAndPins()
{
    if (!isVisible()) return;
    const bool cameraWasMoving = m_cameraIsMoving;
    const std::chrono::milliseconds interval = currentPace();
    // An object may have started to move, so the next step must follow within an interval.
    const bool isStepPlanned = m_nextStep.isActive() && m_nextStep.remainingTimeAsDuration() <= interval;
    if (cameraWasMoving || interval == 0ms) moveObjects();
    else if (!isStepPlanned) moveObjectsAfter(interval);
    const double seconds = std::min(m_cameraClock.nsecsElapsed() / 1e9, kLongestStep);
    m_cameraClock.restart();
    // If the camera has rested, the time since its last movement doesn't count.
    m_cameraIsMoving = m_camera.advance(cameraWasMoving ? seconds : kFrame / 1.0s);
    if (m_cameraIsMoving) askForFrame();

    const QMatrix4x4 matrix = m_camera.matrix();
    const bool isMoved = setIfDifferent(m_matrix, matrix);
    placePins();
    if (isMoved) Q_EMIT cameraMoved();
}

/// Moves the map's objects, unless the window is hidden. While the camera rests and `pace` isn't 0, a timer calls this
/// between two frames, because a change during a frame would request another frame.
void MapCanvas::moveObjects()
{
    if (!isVisible() || !window() || !window()->isExposed()) return;
    const double passed = m_objectClock.nsecsElapsed() / 1e9;
    m_objectClock.restart();
    double nextPicture = HUGE_VAL;  // seconds until an animation shows its next picture
    // Of all scenes, before and after the view has handled frame(); animations don't count
    quint64 changesBefore = 0;
    quint64 changesAfter = 0;
    for (MapScene* scene : m_scenes) {
        nextPicture = std::min(nextPicture, scene->advance(passed));
        changesBefore += scene->changes();
    }
    const std::chrono::milliseconds interval = currentPace();
    const bool movesInEachFrame = interval == 0ms;
    Q_EMIT frame(std::min(passed, movesInEachFrame ? kLongestStep : kLongestSlowStep));
    for (const MapScene* scene : m_scenes) changesAfter += scene->changes();
    const bool anyObjectChanged = changesAfter != changesBefore;
    const bool viewChanged = layersChanged();
    if (viewChanged) update();
    const std::chrono::milliseconds minPause = std::max(interval, kFrame);
    if (viewChanged && movesInEachFrame) askForFrame();
    else if (viewChanged || anyObjectChanged) moveObjectsAfter(minPause);
    else if (std::isfinite(nextPicture)) moveObjectsAfter(std::max(minPause, int(std::ceil(nextPicture * 1000)) * 1ms));
    m_stepMs = m_objectClock.nsecsElapsed() / 1e6;
}

void MapCanvas::moveObjectsAfter(std::chrono::milliseconds pause)
{
    m_onlyAsksForFrame = false;
    m_nextStep.start(pause);
}

/// Requests another frame by a timer, because update() does nothing while the item still waits for the current one.
void MapCanvas::askForFrame()
{
    m_onlyAsksForFrame = true;
    m_nextStep.start(0);
}

/// Runs on the render thread while the main thread waits, so that both can safely use the layers.
QSGNode* MapCanvas::updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*)
{
    QElapsedTimer time;
    time.start();
    if (!m_isOpen) {
        delete oldNode;
        return nullptr;
    }
    for (const auto& layer : m_layers) layer->prepare(m_camera);
    if (window()->rendererInterface()->graphicsApi() != QSGRendererInterface::OpenGL)
        return nullptr;  // Qt's software renderer can't draw triangles; tests can still read the scenes
    auto* painter = oldNode ? static_cast<MapPainter*>(oldNode) : new MapPainter;
    painter->sync(m_layers, m_camera, *window());
    m_syncMs = time.nsecsElapsed() / 1e6;
    return painter;
}

/// Handles mouse and touch in the same way, by the number of fingers, their centre, and their mean distance from it.
void MapCanvas::handleTouch(int fingers, QPointF centre, double spread, quint64 time)
{
    MapCamera& camera = moveCamera();
    if (!fingers) return endTouch(centre, time);
    if (!m_touch.fingers) {
        m_touch = {.fingers = fingers,
                   .isDragging = fingers > 1,
                   .isTakenByView = fingers == 1 && takesDrag && takesDrag(centre),
                   .start = centre,
                   .last = centre,
                   .spread = spread,
                   .time = time};
        camera.fling({});  // stops the map if it is still moving
        Q_EMIT pressed(centre);
        return;
    }
    if (m_touch.isIgnored) return;
    if (fingers > 1 && m_touch.isTakenByView) {
        m_touch.isTakenByView = false;
        Q_EMIT dragCancelled();
    }
    const double slack = QGuiApplication::styleHints()->startDragDistance();
    m_touch.isDragging |= fingers > 1 || (centre - m_touch.start).manhattanLength() > slack;
    if (!m_touch.isDragging) return;
    if (m_touch.isTakenByView) Q_EMIT dragged(centre);
    else moveMap(fingers, centre, spread, time);
}

void MapCanvas::endTouch(QPointF centre, quint64 time)
{
    const Touch touch = std::exchange(m_touch, {});
    if (!touch.fingers || touch.isIgnored) return;
    if (!touch.isDragging) Q_EMIT tapped(centre);
    else if (touch.isTakenByView) Q_EMIT dropped(centre);
    else if ((time - touch.time) * 1ms < kLongestRest) m_camera.fling(touch.speed);
}

void MapCanvas::cancelDrag()
{
    if (!m_touch.isTakenByView) return;
    m_touch.isTakenByView = false;
    m_touch.isIgnored = true;
    Q_EMIT dragCancelled();
}

void MapCanvas::moveMap(int fingers, QPointF centre, double spread, quint64 time)
{
    if (fingers == m_touch.fingers) {
        m_camera.drag(m_touch.last, centre);
        if (spread > 0 && m_touch.spread > 0) m_camera.zoomAtOnce(spread / m_touch.spread, centre);
        const double seconds = std::max(1.0, double(time - m_touch.time)) / 1000;
        m_touch.speed = (m_touch.speed + (centre - m_touch.last) / seconds) / 2;
    } else {
        m_touch.speed = {};  // the number of fingers has changed: continue without a jump
    }
    m_touch.fingers = fingers;
    m_touch.last = centre;
    m_touch.spread = spread;
    m_touch.time = time;
}

void MapCanvas::mousePressEvent(QMouseEvent* event) { handleTouch(1, event->position(), 0, event->timestamp()); }
void MapCanvas::mouseReleaseEvent(QMouseEvent* event) { handleTouch(0, event->position(), 0, event->timestamp()); }
/// Called when the system or another item has taken the pointer over.
void MapCanvas::mouseUngrabEvent()
{
    const Touch touch = std::exchange(m_touch, {});
    if (touch.isTakenByView) Q_EMIT dragCancelled();
}

void MapCanvas::hoverMoveEvent(QHoverEvent* event) { Q_EMIT hovered(event->position()); }
void MapCanvas::mouseMoveEvent(QMouseEvent* event)
{
    handleTouch(1, event->position(), 0, event->timestamp());
    Q_EMIT hovered(event->position());
}

void MapCanvas::touchEvent(QTouchEvent* event)
{
    if (event->type() == QEvent::TouchCancel) return mouseUngrabEvent();
    QPointF centre;
    int fingers = 0;
    double spread = 0;
    for (const QEventPoint& point : event->points())
        if (point.state() != QEventPoint::Released) {
            centre += point.position();
            ++fingers;
        }
    centre = fingers ? centre / fingers : event->points().first().position();
    for (const QEventPoint& point : event->points())
        if (fingers > 1 && point.state() != QEventPoint::Released)
            spread += lengthOf(point.position() - centre) / fingers;
    handleTouch(fingers, centre, spread, event->timestamp());
}

void MapCanvas::wheelEvent(QWheelEvent* event)
{
    constexpr double kZoomOfNotch = 1.25;
    constexpr double kAngleOfNotch = 120;  // in eighths of a degree
    const double notches = event->angleDelta().y() / kAngleOfNotch;
    moveCamera().zoomBy(std::pow(kZoomOfNotch, zoomSpeed * notches), event->position());
}

}
