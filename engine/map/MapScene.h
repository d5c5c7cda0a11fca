#pragma once

#include "engine/map/MapLayer.h"
#include "engine/map/SpriteSheets.h"

#include <QColor>

#include <functional>
#include <unordered_map>
#include <vector>

namespace engine {

class MapScene;

/// The state of a sprite. It is changed only by its Sprite.
struct Look {
    PicturePtr picture;  // nullptr: invisible
    float x = 0;
    float y = 0;
    float height = 0;
    float depth = 0;
    float scale = 1;
    QRgb tint = kUntinted;  // the picture's colours are multiplied by it; contains the sprite's alpha
    bool grey = false;
    bool mirrored = false;
    bool visible = true;
    quint8 group = 0;     // for hiding several sprites at once; doesn't affect their order
    quint64 subject = 0;  // what a tap on the sprite means, as a number of the view; 0 = taps fall through
};

/// A handle that owns a sprite, which disappears with it. The scene must exist longer.
class Sprite {
public:
    Sprite() = default;
    Sprite(Sprite&& other) noexcept { swap(other); }
    Sprite& operator=(Sprite&& other) noexcept
    {
        Sprite(std::move(other)).swap(*this);
        return *this;
    }
    ~Sprite();

    explicit operator bool() const { return m_scene; }
    const Look& look() const;

    void place(QPointF position, float depth, float height = 0);
    void show(PicturePtr picture);
    /// Repeats an animation until the next call of show().
    void play(std::vector<PicturePtr> frames, double framesPerSecond, double firstFrame = 0);
    void setTint(QColor tint);
    void setAlpha(double alpha);
    void setScale(double scale);
    void setGrey(bool grey);
    void setMirrored(bool mirrored);
    void setVisible(bool visible);
    void setGroup(int group);

private:
    friend MapScene;
    Sprite(MapScene* scene, quint32 id) : m_scene(scene), m_id(id) {}
    void swap(Sprite& other)
    {
        std::swap(m_scene, other.m_scene);
        std::swap(m_id, other.m_id);
    }
    template <class T> void change(T Look::*member, T value);

    MapScene* m_scene = nullptr;
    quint32 m_id = 0;
};

/// A layer of sprites that are drawn from back to front. Only changed sprites cost time. It needs no window, so that
/// tests can read what would be drawn.
///
///     engine::Sprite house = scene.add(sheets.find("Buildings", "forum_3x3"), {0, -640}, -640);
///     house.setTint(Qt::red);
///
/// Smaller depths are nearer: in the city it is the y of a footprint's leftmost tile, in a battle the distance along
/// the view.
class MapScene : public MapLayer {
public:
    explicit MapScene(SpriteSheets& sheets) : MapLayer(sheets.textures()), sheets(sheets) {}

    [[nodiscard]] Sprite add(PicturePtr picture, QPointF position, float depth, quint64 subject = 0);
    void setGroupVisible(int group, bool visible);

    /// Returns the sprites within the view from back to front, valid until the next change. Equal depths are ordered by
    /// x, so that the picture doesn't depend on earlier changes. `view` is MapCamera::visiblePlane(); null: everything.
    const std::vector<const Look*>& findVisible(const QRectF& view);

    enum class By { Pixel, Ground, Either };
    /// Returns the subjects at this point of the screen, from front to back. `by` says what must lie there: a visible
    /// pixel of the picture, or the tiles on which it stands.
    std::vector<quint64> pick(const MapCamera& camera, QPointF pixel, By by = By::Pixel);

    bool mustDraw() const { return m_mustDraw; }   // the result of findVisible() has changed
    quint64 changes() const { return m_changes; }  // number of changes, visible or not

    double advance(double seconds);  // moves animations on; returns the seconds until one shows its next frame
    void prepare(const MapCamera& camera) override;

    std::function<void()> changed = [] {};  // called when mustDraw() becomes true
    SpriteSheets& sheets;

private:
    friend Sprite;
    struct OrderKey {
        float depth;
        float x;
        quint32 id;
        bool operator<(const OrderKey& other) const
        {
            if (depth != other.depth) return depth > other.depth;
            return x != other.x ? x < other.x : id < other.id;
        }
    };
    struct Clip {
        std::vector<PicturePtr> frames;
        double framesPerSecond;
        double position;  // index of the current frame, and the part of its time that has passed
    };
    // Free: without a sprite. Sorted: at its position in m_order. Moved and Removed: listed in m_unsorted.
    enum State : quint8 { Free, Sorted, Moved, Removed };

    void markChanged(const Look& look);  // called before and after each change
    void redraw();
    void markUnsorted(quint32 id, State state = Moved);
    void sort();
    bool isShown(const Look& look) const { return look.visible && look.picture && !(m_hiddenGroups >> look.group & 1); }
    bool isIn(const Look& look, const QRectF& view) const;
    void writeCorners();

    // By the sprite's ID
    std::vector<Look> m_looks;
    std::vector<State> m_states;
    std::vector<quint32> m_freeIDs;
    std::vector<OrderKey> m_order;        // from back to front
    std::vector<OrderKey> m_mergedOrder;  // used only within sort(); a member so that its memory is allocated once
    std::vector<quint32> m_unsorted;      // IDs of sprites that have been added, moved or removed since the last sort()
    std::unordered_map<quint32, Clip> m_clips;
    std::vector<const Look*> m_visible;
    quint64 m_hiddenGroups = 0;
    quint64 m_changes = 0;
    QRectF m_view;  // the area of m_visible
    // Axes of the camera, along which m_view lies
    QVector3D m_right{1, 0, 0};
    QVector3D m_up{0, 1, 0};
    bool m_mustDraw = true;
};

}
