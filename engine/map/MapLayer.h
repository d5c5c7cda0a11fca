#pragma once
#include <QColor>
#include <QImage>
#include <QRectF>
#include <QVector3D>

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

class MapCamera;

/// What a texture shows. With a palette the page has one byte a pixel, the number of its colour, and takes a quarter of
/// the memory; a corner then names in place of the texture the palette's row from which it takes its colours.
struct Pixels {
    Pixels(QImage page, QImage palette = {}) : page(std::move(page)), palette(std::move(palette)) {}
    QImage page;
    QImage palette;  // 256 colours wide
};

/// A picture for the graphics card. It is loaded when needed: once more after the system has taken the card away.
struct Texture {
    std::function<Pixels()> load;
    bool repeats = false;
    int edition = 0;  // raise it when `load` has something new to give
    int highest = 0;  // pixels that v = 1 stands for, while `load` gives only the upper part; 0: it gives all
    bool isAlwaysLarge = false;  // never seen much smaller than it is: saves the smaller copies, a third of its memory
};
/// What one draw call can reach. A corner names its texture by the place in this list.
using Textures = std::vector<std::shared_ptr<Texture>>;
using TexturesPtr = std::shared_ptr<const Textures>;

/// Reads or draws it beside the game, from now on; a device that wakes up asks again. Nothing is kept once it is shown.
std::shared_ptr<Texture> readBeside(std::function<QImage()> read);

TexturesPtr cloth(const QString& file);  // one texture that repeats both ways

enum class Shape : quint32 {
    Fill,  // every pixel, whatever u and v are
    Line,  // v runs from -1 to 1 across; the edges fade over one pixel
    Disc,  // u and v run from -1 to 1
    Ring,  // the same; only the rim, see ring()
    Puff,  // the same; fades to nothing: smoke, fire, glow
};

/// A ring as thick as this part of its radius.
inline Shape ring(double thickness) { return Shape(quint32(Shape::Ring) | quint32(thickness * 255) << 8); }

/// A colour as the graphics card wants it: premultiplied. `glow` adds light instead of covering (0 to 1).
inline quint32 tint(QColor colour, double alpha = 1, double glow = 0)
{
    const auto byte = [](double part) { return quint32(std::clamp(part, 0., 1.) * 255 + .5); };
    const double a = colour.alphaF() * alpha;
    return byte(colour.redF() * a) | byte(colour.greenF() * a) << 8 | byte(colour.blueF() * a) << 16 |
           byte(a * (1 - glow)) << 24;
}

/// What the graphics card gets.
struct Corner {
    float x = 0, y = 0, z = 0;  // a point of the world
    float right = 0, up = 0;    // from there across the screen, in world units: for things that face the camera
    float u = 0, v = 0;         // place on the texture, 0 to 1; for shapes -1 to 1
    quint32 tint = 0xffffffff;  // premultiplied; bytes: red, green, blue, alpha
    quint32 kind = 0;           // a Shape, or the texture and kGrey. Whole words: single bytes may alias anything

    static constexpr quint32 kGrey = 0xff00;
};

/// One draw call: many quads on the ground or facing the camera. With textures all are pictures, without them shapes.
/// It goes to the graphics card only when its edition rises; moving the camera writes nothing.
class MapLayer {
public:
    explicit MapLayer(TexturesPtr textures = {}) : textures(std::move(textures)) {}
    virtual ~MapLayer() = default;

    std::vector<Corner> corners;     // each four make a quad: top left, top right, bottom left, bottom right ...
    std::vector<quint32> triangles;  // ... unless corners are joined here
    double opacity = 1;
    QRectF area;                      // where its corners lie; drawn only if that is in view. Null: always
    bool isOpaque = false;            // covers what is below, and need not be blended unless it fades
    bool offsetsLieOnGround = false;  // `right` and `up` then mean east and north: lines of a constant width
    double scale = 1;                 // of all offsets; 1 / zoom makes them pixels
    int edition = 0;                  // raise it after a change
    const TexturesPtr textures;

    /// For what stands still: writes the corners when they come into view, and anew with each edition. Nobody keeps
    /// them but the graphics card, and that only while they are seen. Such a layer is always drawn as a whole.
    std::function<void()> write;

    void clear()
    {
        corners.clear();
        ++edition;
    }
    void quad(const Corner& a, const Corner& b, const Corner& c, const Corner& d)
    {
        corners.insert(corners.end(), {a, b, c, d});
    }

    /// Lies on the ground around `at`; the half axes need not be square to each other.
    void flat(QVector3D at, QVector3D across, QVector3D along, Shape, quint32 tint);
    /// Faces the camera: from (left, top) to (right, bottom) of the box as seen from `at`, y up.
    void facing(QVector3D at, QRectF box, Shape, quint32 tint);
    void line(QVector3D from, QVector3D to, double width, quint32 tint);  // on the ground

    /// Called before each frame that is drawn.
    virtual void prepare(const MapCamera&) {}
};

}
