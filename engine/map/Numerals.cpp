#include "engine/map/Numerals.h"

#include "base/Find.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

namespace engine {
namespace {

// Size of the texture, and height of a digit, in pixels
constexpr int kWidth = 512;
constexpr int kHeight = 64;
constexpr int kDigitHeight = 42;
constexpr double kRim = 4;  // dark edge of a digit
constexpr double kGap = 2;  // between two digits on the texture
constexpr std::string_view kCharacters = "0123456789.";

}

Numerals::Numerals(const QFont& font)
{
    constexpr int kSampleSize = 100;  // to measure how high a digit is in this font
    QFont sized = font;
    sized.setPixelSize(kSampleSize);
    const double factor = kDigitHeight / QFontMetricsF(sized).tightBoundingRect("0").height();
    sized.setPixelSize(int(kSampleSize * factor));
    const QFontMetricsF metrics(sized);
    for (size_t i = 0; i < kCharacters.size(); ++i)
        m_edges[i + 1] = m_edges[i] + float(metrics.horizontalAdvance(QChar(kCharacters[i])) + 2 * kRim + kGap);

    const auto draw = [sized, edges = m_edges] {
        QImage image(kWidth, kHeight, QImage::Format_RGBA8888_Premultiplied);
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        QPainterPath outlines;
        for (size_t i = 0; i < kCharacters.size(); ++i)
            outlines.addText(edges[i] + kRim, (kHeight + kDigitHeight) / 2.0, sized, QString(QChar(kCharacters[i])));
        painter.strokePath(outlines, QPen(QColor("#2b1722"), 2 * kRim, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        painter.fillPath(outlines, QColor("#fff9e8"));
        return image;
    };
    m_textures = listOf(std::make_shared<Texture>(Texture{draw}));
}

void Numerals::write(MapLayer& layer, QVector3D position, QPointF middle, double height, const std::string& number,
                     quint32 tint) const
{
    std::string digits = number;
    std::erase_if(digits, [](char c) { return !contains(kCharacters, c); });
    const float scale = float(height) / kDigitHeight;
    // The space around each digit, which neighbouring digits share
    const auto overlap = float(2 * kRim + kGap);
    const auto edgesOf = [&](char digit) { return &m_edges[kCharacters.find(digit)]; };
    const auto widthOf = [&](char digit) { return edgesOf(digit)[1] - edgesOf(digit)[0]; };
    float width = overlap;
    for (const char digit : digits) width += widthOf(digit) - overlap;
    float left = float(middle.x()) - width / 2 * scale;
    const float bottom = float(middle.y()) - kHeight / 2 * scale;
    const float top = float(middle.y()) + kHeight / 2 * scale;
    for (const char digit : digits) {
        const float right = left + widthOf(digit) * scale;
        const float leftU = edgesOf(digit)[0] / kWidth;
        const float rightU = edgesOf(digit)[1] / kWidth;
        const auto corner = [&](float x, float y, float u, float v) {
            return Corner{position.x(), position.y(), position.z(), x, y, u, v, tint, 0};
        };
        layer.quad(corner(left, top, leftU, 0), corner(right, top, rightU, 0), corner(left, bottom, leftU, 1),
                   corner(right, bottom, rightU, 1));
        left = right - overlap * scale;
    }
}

}
