/*
 * Gives each letter of a range its own cell in one texture, then spells names by placing cut-outs
 * of those cells. The constructor stores the cut-outs and the advances in font heights, and hands
 * the drawing to a background load. Measuring and writing a name read just these stored letters,
 * so neither needs the finished picture.
 */
#include "screens/empire/map/Lettering.h"

#include "ui/Pictures.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <cmath>
#include <map>

namespace {

// Pixels: the texture's width, and the height of a row on it
constexpr int kTextureWidth = 1024;
constexpr int kRowHeight = 88;
constexpr double kFontHeight = 56;  // pixels of the font
constexpr double kRim = 13;         // pixels at both sides of a letter, for its slant and halo

}

Lettering::Lettering(const QFont& font, QColor ink, QColor halo, char16_t first, char16_t last)
{
    QFont sizedFont = font;
    sizedFont.setPixelSize(int(kFontHeight));
    const QFontMetricsF metrics(sizedFont);
    std::map<QChar, QRectF> areas;
    QPointF corner;
    for (QChar c = first; c <= last; c = QChar(c.unicode() + 1)) {
        const double width = metrics.horizontalAdvance(c) + 2 * kRim;
        if (corner.x() + width > kTextureWidth) corner = {0, corner.y() + kRowHeight};
        areas[c] = QRectF(corner, QSizeF(width, kRowHeight));
        // Rounding up starts each cell on a whole pixel: an advance of 30.4 makes a cell 56.4
        // wide, and the next one begins 57 further on.
        corner.rx() += std::ceil(width);
    }
    const QSize size(kTextureWidth, int(corner.y()) + kRowHeight);
    for (const auto& [c, area] : areas)
        m_letters[c] = {engine::cutOut(area, area.center(), kFontHeight, size, 0),
                        metrics.horizontalAdvance(c) / kFontHeight};
    halo.setAlphaF(halo.alphaF() * 0.42f);  // as draw() paints it four times, from wide to narrow, for a soft rim
    // Captures copies, so the drawing does not depend on the constructor's local variables still
    // being there.
    const auto draw = [=] {
        QImage page = ui::emptyPicture(size);
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        for (const auto& [c, area] : areas) {
            QPainterPath path;
            path.addText(area.x() + kRim, area.center().y() + metrics.capHeight() / 2, sizedFont, c);
            // The widths are 15, 11, 7 and 3. Half of a stroke lies outside the outline, so the
            // halo reaches 7.5 pixels and stays within kRim.
            for (int width = 15; width >= 3; width -= 4)
                painter.strokePath(path, QPen(halo, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            painter.fillPath(path, ink);
        }
        return page;
    };
    m_textures = listOf(engine::loadInBackground(draw));
}

double Lettering::width(const QString& text) const
{
    double width = 0;
    for (const QChar c : text) width += letter(c).advance;
    return width;
}

void Lettering::writeOnGround(engine::MapLayer& layer, const QString& text, QPointF middle, double turn, double length,
                              double height, const Curve& curve) const
{
    const double textWidth = width(text) * height;
    const double fullWidth = std::max(length, textWidth);
    // Spare length is shared among the spaces between letters: 5 letters 60 wide in a length of
    // 100 get gaps of 10. A name longer than `length` keeps its own width, with no gaps.
    const double gap = text.size() > 1 ? (fullWidth - textWidth) / double(text.size() - 1) : 0;
    const double angle = -turn * M_PI / 180;
    const QPointF ahead(std::cos(angle), std::sin(angle));
    const QPointF up(-ahead.y(), ahead.x());
    double start = 0;
    for (const QChar c : text) {
        const Letter glyph = letter(c);
        const double centre = start + glyph.advance * height / 2;
        const double fraction = centre / fullWidth;
        start += glyph.advance * height + gap;
        constexpr double kStep = 0.01;  // part of the name's length to both sides, for measuring the slope
        // Rise over distance, both in map units. Near the ends of a long name this can ask the
        // curve for fractions slightly below 0 or above 1.
        const double slope = (curve(fraction + kStep) - curve(fraction - kStep)) / (2 * kStep * fullWidth);
        const QPointF position = middle + ahead * (centre - fullWidth / 2) + up * curve(fraction);
        // Dividing by the hypotenuse keeps letters the same size on steep parts: a slope of 0.75
        // gives 0.8 ahead and 0.6 up, again of length 1.
        const QPointF xAxis = (ahead + up * slope) / std::hypot(1, slope) * height;
        const QPointF yAxis(-xAxis.y(), xAxis.x());
        for (const engine::Picture::Point& p : glyph.picture.corners) {
            const QPointF corner = position + xAxis * p.x + yAxis * p.y;
            layer.corners.push_back({.x = float(corner.x()), .y = float(corner.y()), .u = p.u, .v = p.v});
        }
    }
}

void Lettering::writeFacing(engine::MapLayer& layer, const QString& text, QPointF position, double height, double down,
                            quint32 tint) const
{
    // All letters share one position and differ in their offset, which centres the name: with
    // width 3 and height 20 the first letter starts at -30.
    double start = -width(text) * height / 2;
    for (const QChar c : text) {
        const Letter glyph = letter(c);
        const double middle = start + glyph.advance * height / 2;
        start += glyph.advance * height;
        engine::addPicture(layer, glyph.picture, QVector3D(position), tint, height, {middle, -down});
    }
}
