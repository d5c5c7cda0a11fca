#include "ui/Pictures.h"

#include "ui/IconPictures.h"
#include "ui/ShieldManager.h"

#include <QPainter>
#include <QQmlEngine>

#include <array>
#include <cmath>
#include <random>

namespace ui {
namespace {

constexpr int kTile = 512;

/// Smooth noise from -1 to 1 that repeats after `kTile` pixels, with `cells` steps in between.
class Noise {
public:
    explicit Noise(unsigned seed)
    {
        std::mt19937 random(seed);
        std::uniform_real_distribution<float> value(-1, 1);
        for (auto& v : m_values) v = value(random);
    }

    float at(float x, float y, int cells) const
    {
        x *= float(cells) / kTile;
        y *= float(cells) / kTile;
        const float fx = x - std::floor(x);
        const float fy = y - std::floor(y);
        const int ix = int(std::floor(x));
        const int iy = int(std::floor(y));
        const auto v = [&](int i, int j) { return m_values[wrap(iy + j, cells) * 128 + wrap(ix + i, cells)]; };
        const auto ease = [](float t) { return t * t * (3 - 2 * t); };
        const auto mix = [](float a, float b, float t) { return a + (b - a) * t; };
        return mix(mix(v(0, 0), v(1, 0), ease(fx)), mix(v(0, 1), v(1, 1), ease(fx)), ease(fy));
    }

    float layers(float x, float y, int cells) const
    {
        float sum = 0;
        float weight = 0.5f;
        for (; cells <= 128; cells *= 2, weight /= 2) sum += weight * at(x, y, cells);
        return sum;
    }

private:
    static int wrap(int i, int n) { return (i % n + n) % n; }
    std::array<float, 128 * 128> m_values;
};

QImage ground(const QColor& base, const QColor& mark, float (*strength)(const Noise&, float, float))
{
    const Noise noise(7);
    QImage image(kTile, kTile, QImage::Format_RGB32);
    for (int y = 0; y < kTile; ++y)
        for (int x = 0; x < kTile; ++x) {
            const float s = std::clamp(strength(noise, x, y), 0.f, 1.f);
            const auto mix = [s](int a, int b) { return int(a + (b - a) * s + 0.5f); };
            image.setPixel(
                x, y,
                qRgb(mix(base.red(), mark.red()), mix(base.green(), mark.green()), mix(base.blue(), mark.blue())));
        }
    return image;
}

QImage shadow(bool round)
{
    constexpr int kSize = 96;
    const float blur = round ? kSize / 2 : kSize / 3;
    const float end = kSize - 1 - blur;
    QImage image(kSize, kSize, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < kSize; ++y)
        for (int x = 0; x < kSize; ++x) {
            const float dx = std::max({blur - x, x - end, 0.f});
            const float dy = std::max({blur - y, y - end, 0.f});
            const float far = std::min(1.f, std::hypot(dx, dy) / blur);
            image.setPixel(x, y, qRgba(0, 0, 0, int(170 * (1 - far) * (1 - far))));
        }
    return image;
}

struct Stone : QQuickImageProvider {
    Stone() : QQuickImageProvider(Image) {}

    QImage requestImage(const QString& id, QSize* size, const QSize&) override
    {
        QImage image;
        if (id == "shadow" || id == "halo") image = shadow(id == "halo");
        else if (id == "marble")
            image = ground("#f4f0e8", "#b9aa9a", [](const Noise& n, float x, float y) {
                const float cloud = n.layers(x, y, 4);
                const float vein = 1 - std::abs(n.at(x + 60 * cloud, y + 90 * cloud, 4) + 0.5f * cloud);
                return 0.16f * (cloud + 0.4f) + 0.30f * std::pow(vein, 22.f);
            });
        else
            image = ground("#f1e5cb", "#c9ad7c", [](const Noise& n, float x, float y) {
                return 0.22f + 0.42f * n.layers(x, y, 4) + 0.07f * n.at(x, y * 0.25f, 128);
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

}
