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

/// The contents of a texture. With a palette, each pixel is the number of a colour in one byte, which needs a quarter
/// of the memory. Corner::kind then selects a row of the palette instead of a texture.
struct Pixels {
    Pixels(QImage page, QImage palette = {}) : page(std::move(page)), palette(std::move(palette)) {}
    QImage page;
    QImage palette;  // with 256 columns
};

/// A picture for the graphics card. It is loaded when it is needed, and again if the system has reset the card.
struct Texture {
    std::function<Pixels()> load;
    bool repeats = false;
    int edition = 0;  // increase it when `load` returns something new
    // In pixels, for a texture that grows while the map is shown; 0 = it never grows
    int maxHeight = 0;
    bool hasSmallerCopies = true;  // for distant views; they need a third more memory
};
/// The textures of one draw call. Corners refer to them by their index.
using Textures = std::vector<std::shared_ptr<Texture>>;
using TexturesPtr = std::shared_ptr<const Textures>;
inline auto listOf(std::shared_ptr<Texture> texture) { return std::make_shared<const Textures>(1, std::move(texture)); }

/// Starts to read or draw a picture in the background. It isn't kept in memory after its use: if the graphics
/// card was reset, `read` is called again.
std::shared_ptr<Texture> loadInBackground(std::function<QImage()> read);
std::shared_ptr<Texture> loadInBackground(const QString& file);

TexturesPtr loadRepeatingTexture(const QString& file);  // a texture that repeats in both directions

enum class Shape : quint32 {
    Fill,  // all pixels, whatever u and v are
    Line,  // v goes from -1 to 1 across the line, whose edges are smoothed
    Disc,  // u and v go from -1 to 1
    Ring,  // like Disc, but only the edge; see ring()
    Puff,  // like Disc, but fades out towards the edge: smoke, fire, glow
};

/// Returns a ring; `thickness` is a part of its radius, from 0 to 1, and stored in the second byte.
inline Shape ring(double thickness) { return Shape(quint32(Shape::Ring) | quint32(thickness * 255) << 8); }

/// Returns a premultiplied colour for the graphics card. `glow` from 0 to 1 adds light instead of covering.
inline quint32 tint(QColor colour, double alpha = 1, double glow = 0)
{
    const auto byte = [](double value) { return quint32(std::clamp(value, 0.0, 1.0) * 255 + 0.5); };
    const double opacity = colour.alphaF() * alpha;
    return byte(colour.redF() * opacity) | byte(colour.greenF() * opacity) << 8 | byte(colour.blueF() * opacity) << 16 |
           byte(opacity * (1 - glow)) << 24;
}

constexpr quint32 kUntinted = 0xffffffff;

/// A vertex as the graphics card gets it.
struct Corner {
    // A point of the world
    float x = 0;
    float y = 0;
    float z = 0;
    // Offset across the screen in world units, for objects that face the camera
    float right = 0;
    float up = 0;
    // Position on the texture, 0 to 1; for shapes -1 to 1
    float u = 0;
    float v = 0;
    quint32 tint = kUntinted;  // premultiplied; bytes: red, green, blue, alpha
    // A Shape, or the texture's index, to which kGrey can be added. A whole word, since writing single bytes is slower.
    quint32 kind = 0;

    static constexpr quint32 kGrey = 0xff00;  // the picture appears without colours
};

/// One draw call with many quads, which lie on the ground or face the camera. A layer with textures contains only
/// pictures, others only shapes. It is copied to the graphics card only when `edition` changes, not when the camera
/// moves.
class MapLayer {
public:
    explicit MapLayer(TexturesPtr textures = {}) : textures(std::move(textures)) {}
    virtual ~MapLayer() = default;

    std::vector<Corner> corners;     // four corners make a quad: top left, top right, bottom left, bottom right
    std::vector<quint32> triangles;  // if not empty, each three of these indexes of corners make a triangle
    double opacity = 1;
    // Bounds of the corners; the layer is drawn only while they are in view. Null: always
    QRectF area;
    bool isOpaque = false;            // covers the layers below; is blended with them only while `opacity` is below 1
    bool offsetsLieOnGround = false;  // `right` and `up` mean east and north, for lines of constant width
    double scale = 1;                 // factor for all offsets; 1 / zoom makes them pixels
    int edition = 0;                  // increase it after a change
    const TexturesPtr textures;

    /// For static layers: writes the corners when they become visible, and again with each edition. They are kept only
    /// on the graphics card, and only while they are visible. Such a layer is always drawn as a whole.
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

    /// Adds a shape on the ground. `across` and `along` are its half axes, which needn't be perpendicular.
    void addOnGround(QVector3D middle, QVector3D across, QVector3D along, Shape, quint32 tint);
    /// The same for a circle or square.
    void addOnGround(QVector3D middle, double radius, Shape shape, quint32 tint)
    {
        addOnGround(middle, {float(radius), 0, 0}, {0, float(radius), 0}, shape, tint);
    }
    /// Adds a shape that faces the camera. `box` is relative to `position` on the screen, with y up.
    void addFacingCamera(QVector3D position, QRectF box, Shape, quint32 tint);
    /// The same for a square with `position` in its middle.
    void addFacingCamera(QVector3D position, double halfSize, Shape shape, quint32 tint)
    {
        addFacingCamera(position, QRectF(-halfSize, -halfSize, 2 * halfSize, 2 * halfSize), shape, tint);
    }
    void line(QVector3D from, QVector3D to, double width, quint32 tint);  // on the ground
    void outline(QRectF area, double width, quint32 tint);                // of lines on the ground

    /// Called before each drawn frame.
    virtual void prepare(const MapCamera&) {}
};

}
