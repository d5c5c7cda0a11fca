#include "ui/Pictures.h"

#include "base/ValueAt.h"
#include "engine/map/Ground.h"
#include "ui/Colours.h"
#include "ui/IconPictures.h"
#include "ui/ShieldManager.h"

#include <QPainter>
#include <QQmlEngine>

#include <array>
#include <cmath>
#include <random>

namespace ui {
namespace {

constexpr int kTile = 512;      // width of a background in pixels
constexpr int kMaxCells = 128;  // random values in a row of the finest noise

/// Smooth noise from -1 to 1 that repeats after `kTile` pixels. `cells` is the number of random values in a row of a
/// tile, and at most kMaxCells.
class Noise {
public:
    explicit Noise(unsigned seed)
    {
        std::mt19937 random(seed);
        std::uniform_real_distribution<float> value(-1, 1);
        for (float& cell : m_values) cell = value(random);
    }

    float at(float x, float y, int cells) const
    {
        const float cell = float(cells) / kTile;
        return engine::smoothBetween(x * cell, y * cell, [&](int column, int row) {
            return m_values[wrapped(row, cells) * kMaxCells + wrapped(column, cells)];
        });
    }

    /// Adds ever finer noise, each half as strong as the one before.
    float layers(float x, float y, int cells) const
    {
        float sum = 0;
        float weight = 0.5f;
        while (cells <= kMaxCells) {
            sum += weight * at(x, y, cells);
            weight /= 2;
            cells *= 2;
        }
        return sum;
    }

private:
    std::array<float, kMaxCells * kMaxCells> m_values;
};

/// Draws a seamless background. `strength` tells how much each pixel has of the colour of the marks, from 0 to 1.
QImage drawBackground(const QColor& base, const QColor& marks, float (*strength)(const Noise&, float x, float y))
{
    constexpr unsigned kSeed = 7;  // always the same pattern
    const Noise noise(kSeed);
    QImage image(kTile, kTile, QImage::Format_RGB32);
    for (int y = 0; y < kTile; ++y)
        for (int x = 0; x < kTile; ++x) {
            const float share = std::clamp(strength(noise, x, y), 0.0f, 1.0f);
            image.setPixel(x, y, mixed(base.rgb(), marks.rgb(), share));
        }
    return image;
}

/// Draws a soft shadow: a disc, or a square with soft edges that can be stretched.
QImage drawShadow(bool isDisc)
{
    constexpr int kSize = 96;
    constexpr int kDarkest = 170;  // opacity in the middle, up to 255
    const float blur = isDisc ? kSize / 2 : kSize / 3;
    const float end = kSize - 1 - blur;  // from `blur` to `end` the shadow is darkest
    QImage image(kSize, kSize, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            const float dx = std::max({blur - x, x - end, 0.0f});
            const float dy = std::max({blur - y, y - end, 0.0f});
            const float light = std::min(1.0f, std::hypot(dx, dy) / blur);
            image.setPixel(x, y, qRgba(0, 0, 0, int(kDarkest * (1 - light) * (1 - light))));
        }
    return image;
}

/// Draws the pictures of image://stone. The strengths of the noise were chosen by eye.
struct Stone : QQuickImageProvider {
    Stone() : QQuickImageProvider(Image) {}

    QImage requestImage(const QString& id, QSize* size, const QSize&) override
    {
        QImage image;
        if (id == "shadow" || id == "halo") image = drawShadow(/*isDisc=*/id == "halo");
        else if (id == "marble")
            image = drawBackground("#f4f0e8", "#b9aa9a", [](const Noise& noise, float x, float y) {
                const float cloud = noise.layers(x, y, 4);
                const float vein = 1 - std::abs(noise.at(x + 60 * cloud, y + 90 * cloud, 4) + 0.5f * cloud);
                return 0.16f * (cloud + 0.4f) + 0.30f * std::pow(vein, 22.0f);
            });
        else  // parchment
            image = drawBackground(kParchment, "#c9ad7c", [](const Noise& noise, float x, float y) {
                return 0.22f + 0.42f * noise.layers(x, y, 4) + 0.07f * noise.at(x, y * 0.25f, kMaxCells);
            });
        *size = image.size();
        return image;
    }
};

}

void addPictures(QQmlEngine& engine)
{
    engine.addImageProvider("stone", new Stone);
    engine.addImageProvider("icon", new IconPictures);
    engine.addImageProvider("seal", new ShieldManager);
}

QRgb mixed(QRgb from, QRgb to, double share)
{
    const auto mix = [share](int a, int b) { return int(a + (b - a) * share + 0.5); };
    return qRgb(mix(qRed(from), qRed(to)), mix(qGreen(from), qGreen(to)), mix(qBlue(from), qBlue(to)));
}

QImage emptyPicture(QSize size)
{
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    return picture;
}

int sideFor(const QSize& wanted, int usual)
{
    constexpr int kLargest = 2048;
    const int requested = std::max(wanted.width(), wanted.height());
    return std::clamp(requested > 0 ? requested : usual, 1, kLargest);
}

QImage cached(QCache<QString, QImage>& cache, const QString& key, const std::function<QImage()>& draw)
{
    if (const auto* image = cache.object(key)) return *image;
    const QImage image = draw();
    cache.insert(key, new QImage(image), int(image.sizeInBytes() / 1024) + 1);
    return image;
}

}
