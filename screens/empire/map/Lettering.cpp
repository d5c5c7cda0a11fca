#include "screens/empire/map/Lettering.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <cmath>
#include <map>

namespace {

// pixels: the texture's width, and the height of a row on it
constexpr int kTextureWidth = 1024;
constexpr int kRowHeight = 88;
constexpr double kFontHeight = 56;  // pixels of the font
constexpr double kRim = 13;         // pixels at both sides of a letter, for its slant and halo

}

Lettering::Lettering(const QFont& font, QColor ink, QColor halo, char16_t first, char16_t last)
{
    QFont drawn = font;
    drawn.setPixelSize(int(kFontHeight));
    const QFontMetricsF metrics(drawn);
    std::map<QChar, QRectF> places;
    QPointF next;
    for (QChar c = first; c <= last; c = QChar(c.unicode() + 1)) {
        const double width = metrics.horizontalAdvance(c) + 2 * kRim;
        if (next.x() + width > kTextureWidth) next = {0, next.y() + kRowHeight};
        places[c] = QRectF(next, QSizeF(width, kRowHeight));
        next.rx() += std::ceil(width);
    }
    const QSize size(kTextureWidth, int(next.y()) + kRowHeight);
    for (const auto& [c, place] : places)
        m_letters[c] = {engine::cutOut(place, place.center(), kFontHeight, size, 0).corners,
                        metrics.horizontalAdvance(c) / kFontHeight};
    halo.setAlphaF(halo.alphaF() * .42f);  // it is painted four times
    const auto draw = [=] {
        QImage page(size, QImage::Format_RGBA8888_Premultiplied);
        page.fill(Qt::transparent);
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        for (const auto& [c, place] : places) {
            QPainterPath path;
            path.addText(place.x() + kRim, place.center().y() + metrics.capHeight() / 2, drawn, c);
            for (int width = 15; width >= 3; width -= 4)
                painter.strokePath(path, QPen(halo, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            painter.fillPath(path, ink);
        }
        return page;
    };
    m_textures = std::make_shared<const engine::Textures>(engine::Textures{engine::loadInBackground(draw)});
}

double Lettering::width(const QString& text) const
{
    double width = 0;
    for (const QChar c : text) width += letter(c).advance;
    return width;
}

void Lettering::along(engine::MapLayer& layer, const QString& text, QPointF middle, double turn, double length,
                      double height, const Curve& curve) const
{
    const double textWidth = width(text) * height;
    const double fullWidth = std::max(length, textWidth);
    const double gap = text.size() > 1 ? (fullWidth - textWidth) / double(text.size() - 1) : 0;
    const double angle = -turn * M_PI / 180;
    const QPointF ahead(std::cos(angle), std::sin(angle));
    const QPointF up(-ahead.y(), ahead.x());
    double at = 0;
    for (const QChar c : text) {
        const Letter shown = letter(c);
        const double centre = at + shown.advance * height / 2;
        const double part = centre / fullWidth;
        const double step = .01;
        at += shown.advance * height + gap;
        const double slope = (curve(part + step) - curve(part - step)) / (2 * step * fullWidth);
        const QPointF place = middle + ahead * (centre - fullWidth / 2) + up * curve(part);
        const QPointF x = (ahead + up * slope) / std::hypot(1, slope) * height;
        const QPointF y(-x.y(), x.x());
        for (const engine::Picture::Point& p : shown.corners) {
            const QPointF corner = place + x * p.x + y * p.y;
            layer.corners.push_back({.x = float(corner.x()), .y = float(corner.y()), .u = p.u, .v = p.v});
        }
    }
}

void Lettering::beneath(engine::MapLayer& layer, const QString& text, QPointF at, double height, double down,
                        quint32 tint) const
{
    double left = -width(text) * height / 2;
    for (const QChar c : text) {
        const Letter shown = letter(c);
        const double middle = left + shown.advance * height / 2;
        left += shown.advance * height;
        for (const engine::Picture::Point& p : shown.corners)
            layer.corners.push_back({float(at.x()), float(at.y()), 0, float(middle + p.x * height),
                                     float(p.y * height - down), p.u, p.v, tint});
    }
}
