#include "engine/map/MapScene.h"

#include "base/SetIfDifferent.h"
#include "engine/map/MapCamera.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace engine {

Sprite::~Sprite()
{
    if (!m_scene) return;
    m_scene->markChanged(m_scene->m_looks[m_id]);
    m_scene->m_looks[m_id] = {};
    m_scene->m_clips.erase(m_id);
    m_scene->m_freeIDs.push_back(m_id);
    m_scene->markUnsorted(m_id, MapScene::Removed);
}

const Look& Sprite::look() const { return m_scene->m_looks[m_id]; }

template <class T> void Sprite::change(T Look::*member, T value)
{
    Look& look = m_scene->m_looks[m_id];
    if (look.*member == value) return;
    m_scene->markChanged(look);  // before and after: the change may hide or show the sprite
    look.*member = std::move(value);
    m_scene->markChanged(look);
}

void Sprite::place(QPointF position, float depth, float height)
{
    Look& look = m_scene->m_looks[m_id];
    const auto x = float(position.x());
    const auto y = float(position.y());
    if (look.x == x && look.y == y && look.depth == depth && look.height == height) return;
    m_scene->markChanged(look);
    if (look.x != x || look.depth != depth) m_scene->markUnsorted(m_id);
    look.x = x;
    look.y = y;
    look.depth = depth;
    look.height = height;
    m_scene->markChanged(look);
}

void Sprite::show(PicturePtr picture)
{
    m_scene->m_clips.erase(m_id);
    change(&Look::picture, std::move(picture));
}

void Sprite::play(std::vector<PicturePtr> frames, double framesPerSecond, double firstFrame)
{
    if (frames.empty()) return;
    const double position = std::fmod(firstFrame, double(frames.size()));
    change(&Look::picture, frames[position]);
    m_scene->m_clips[m_id] = {std::move(frames), framesPerSecond, position};
}

void Sprite::setTint(QColor tint) { change(&Look::tint, tint.rgba()); }
void Sprite::setAlpha(double alpha)
{
    change(&Look::tint, (look().tint & 0xffffff) | QRgb(std::clamp(alpha, 0.0, 1.0) * 255 + 0.5) << 24);
}
void Sprite::setScale(double scale) { change(&Look::scale, float(scale)); }
void Sprite::setGrey(bool grey) { change(&Look::grey, grey); }
void Sprite::setMirrored(bool mirrored) { change(&Look::mirrored, mirrored); }
void Sprite::setVisible(bool visible) { change(&Look::visible, visible); }
void Sprite::setGroup(int group) { change(&Look::group, quint8(group)); }

Sprite MapScene::add(PicturePtr picture, QPointF position, float depth, quint64 subject)
{
    if (m_freeIDs.empty()) {
        m_freeIDs.push_back(quint32(m_looks.size()));
        m_looks.emplace_back();
        m_states.push_back(Free);
    }
    const quint32 id = m_freeIDs.back();
    m_freeIDs.pop_back();
    Look& look = m_looks[id] = {};
    look.picture = std::move(picture);
    look.x = float(position.x());
    look.y = float(position.y());
    look.depth = depth;
    look.subject = subject;
    markUnsorted(id);
    markChanged(look);
    return {this, id};
}

void MapScene::setGroupVisible(int group, bool visible)
{
    const quint64 bit = quint64(1) << group;
    const quint64 hidden = visible ? m_hiddenGroups & ~bit : m_hiddenGroups | bit;
    if (setIfDifferent(m_hiddenGroups, hidden)) redraw();
}

bool MapScene::isIn(const Look& look, const QRectF& view) const
{
    if (view.isNull()) return true;
    const QVector3D position(look.x, look.y, look.height);
    const QRectF& box = look.picture->box;
    const double boxLeft = look.mirrored ? -box.right() : box.left();
    const double left = QVector3D::dotProduct(position, m_right) + boxLeft * look.scale;
    // y points up, so the top() of a rectangle is its lower edge.
    const double bottom = QVector3D::dotProduct(position, m_up) + box.top() * look.scale;
    const double right = left + box.width() * look.scale;
    const double top = bottom + box.height() * look.scale;
    return left < view.right() && right > view.left() && bottom < view.bottom() && top > view.top();
}

void MapScene::markChanged(const Look& look)
{
    ++m_changes;
    if (!m_mustDraw && isShown(look) && isIn(look, m_view)) redraw();
}

void MapScene::redraw()
{
    if (setIfDifferent(m_mustDraw, true)) changed();
}

void MapScene::markUnsorted(quint32 id, State state)
{
    const State previous = std::exchange(m_states[id], state);
    const bool isInUnsorted = previous == Moved || previous == Removed;
    if (!isInUnsorted) m_unsorted.push_back(id);
}

/// Removes the changed sprites from the order, sorts them, and merges them into it again.
void MapScene::sort()
{
    if (m_unsorted.empty()) return;
    std::erase_if(m_order, [this](const OrderKey& key) { return m_states[key.id] != Sorted; });
    std::vector<OrderKey> moved;
    for (const quint32 id : m_unsorted) {
        const bool isMoved = m_states[id] == Moved;  // otherwise it was removed
        m_states[id] = isMoved ? Sorted : Free;
        if (isMoved) moved.push_back({m_looks[id].depth, m_looks[id].x, id});
    }
    m_unsorted.clear();
    std::sort(moved.begin(), moved.end());
    m_mergedOrder.resize(m_order.size() + moved.size());
    std::merge(m_order.begin(), m_order.end(), moved.begin(), moved.end(), m_mergedOrder.begin());
    m_order.swap(m_mergedOrder);
}

const std::vector<const Look*>& MapScene::findVisible(const QRectF& view)
{
    sort();
    m_mustDraw = false;
    m_view = view;
    m_visible.clear();
    for (const OrderKey& key : m_order)
        if (const Look& look = m_looks[key.id]; isShown(look) && isIn(look, view)) m_visible.push_back(&look);
    return m_visible;
}

std::vector<quint64> MapScene::pick(const MapCamera& camera, QPointF pixel, By by)
{
    sort();
    const QMatrix4x4 matrix = camera.matrix();
    const double zoom = camera.pose().zoom;
    std::vector<quint64> found;
    for (const OrderKey& key : m_order | std::views::reverse) {
        const Look& look = m_looks[key.id];
        if (!look.subject || !isShown(look)) continue;
        // An object that faces the camera is scaled as a whole, by the distance of its foot.
        const QVector4D foot = matrix * QVector4D(look.x, look.y, look.height, 1);
        const double unit = zoom / foot.w() * look.scale;  // in pixels
        QPointF fromFoot((pixel.x() - foot.x() / foot.w()) / unit, (foot.y() / foot.w() - pixel.y()) / unit);
        if (look.mirrored) fromFoot.rx() = -fromFoot.x();
        const bool isHit = (by != By::Ground && look.picture->isSolidAt(fromFoot)) ||
                           (by != By::Pixel && look.picture->ground.containsPoint(fromFoot, Qt::OddEvenFill));
        if (isHit) found.push_back(look.subject);
    }
    return found;
}

double MapScene::advance(double seconds)
{
    double nextChange = HUGE_VAL;
    for (auto& [id, clip] : m_clips) {
        clip.position = std::fmod(clip.position + seconds * clip.framesPerSecond, double(clip.frames.size()));
        nextChange = std::min(nextChange, (std::floor(clip.position) + 1 - clip.position) / clip.framesPerSecond);
        if (const PicturePtr& frame = clip.frames[clip.position]; m_looks[id].picture != frame) {
            markChanged(m_looks[id]);
            m_looks[id].picture = frame;
            markChanged(m_looks[id]);
        }
    }
    return nextChange;
}

void MapScene::prepare(const MapCamera& camera)
{
    QRectF view = camera.visiblePlane();
    const QVector3D right = camera.right();
    const QVector3D up = camera.up();
    if (right != m_right || up != m_up) {
        m_right = right;
        m_up = up;
        m_mustDraw = true;  // not by redraw(), which would request another frame
    }
    if (!view.isNull()) view.adjust(-1, -1, 1, 1);  // for rounding
    const bool hasAllSprites = m_view.isNull() || (!view.isNull() && m_view.contains(view));
    if (!m_mustDraw && hasAllSprites) return;
    // The camera moves over an unchanged map: include a larger area, to avoid the same work in the next frames.
    if (!m_mustDraw) view.adjust(-view.width() / 4, -view.height() / 4, view.width() / 4, view.height() / 4);
    findVisible(view);
    writeCorners();
}

void MapScene::writeCorners()
{
    corners.resize(m_visible.size() * 4);
    Corner* next = corners.data();
    for (const Look* look : m_visible) {
        const quint32 kind = look->picture->texture | (look->grey ? Corner::kGrey : 0);
        const QRgb colour = qPremultiply(look->tint);
        const quint32 tint = qRed(colour) | qGreen(colour) << 8 | qBlue(colour) << 16 | quint32(qAlpha(colour)) << 24;
        const float scaleX = look->mirrored ? -look->scale : look->scale;
        for (const Picture::Point& p : look->picture->corners)
            *next++ = {look->x, look->y, look->height, p.x * scaleX, p.y * look->scale, p.u, p.v, tint, kind};
    }
    ++edition;
}

}
