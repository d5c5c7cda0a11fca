#include "screens/empire/map/Lettering.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QPainterPath>

#include <cmath>

namespace {

constexpr int kCell = 96, kColumns = 16;
constexpr double kHeight = 56;             // of the font, in pixels of the texture
constexpr double kSide = kCell / kHeight;  // of a letter's picture, in heights of the font
constexpr char16_t kFirst = '!', kLast = '~';

}

Lettering::Lettering(const QFont& font, QColor ink, QColor halo)
{
    QFont drawn = font;
    drawn.setPixelSize(int(kHeight));
    const QFontMetricsF metrics(drawn);
    constexpr int rows = (kLast - kFirst) / kColumns + 1;
    constexpr QSize size(kColumns * kCell, rows * kCell);
    const auto cellOf = [](char16_t c) {
        return QRectF((c - kFirst) % kColumns * kCell, (c - kFirst) / kColumns * kCell, kCell, kCell);
    };
    for (char16_t c = kFirst; c <= kLast; ++c) {
        const QRectF cell = cellOf(c);
        m_letters[QChar(c)] = {QRectF(cell.x() / size.width(), cell.y() / size.height(), double(kCell) / size.width(),
                                      double(kCell) / size.height()),
                               metrics.horizontalAdvance(QChar(c)) / kHeight};
    }
    halo.setAlphaF(halo.alphaF() * .42f);  // four rims lie on each other
    const auto draw = [=] {
        QImage page(size, QImage::Format_RGBA8888_Premultiplied);
        page.fill(Qt::transparent);
        QPainter painter(&page);
        painter.setRenderHint(QPainter::Antialiasing);
        for (char16_t c = kFirst; c <= kLast; ++c) {
            const QPointF middle = cellOf(c).center();
            QPainterPath path;
            path.addText(middle.x() - metrics.horizontalAdvance(QChar(c)) / 2, middle.y() + metrics.capHeight() / 2,
                         drawn, QChar(c));
            for (int width = 15; width >= 3; width -= 4)
                painter.strokePath(path, QPen(halo, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            painter.fillPath(path, ink);
        }
        return page;
    };
    m_textures = std::make_shared<const engine::Textures>(engine::Textures{engine::readBeside(draw)});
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
    const double letters = width(text) * height, wide = std::max(length, letters);
    const double gap = text.size() > 1 ? (wide - letters) / double(text.size() - 1) : 0;
    const double angle = -turn * M_PI / 180;
    const QPointF ahead(std::cos(angle), std::sin(angle)), aside(-ahead.y(), ahead.x());
    double at = 0;
    for (const QChar c : text) {
        const Letter shown = letter(c);
        const double centre = at + shown.advance * height / 2, part = centre / wide, step = .01;
        at += shown.advance * height + gap;
        if (shown.part.isEmpty()) continue;
        const double slope = (curve(part + step) - curve(part - step)) / (2 * step * wide);
        const QPointF place = middle + ahead * (centre - wide / 2) + aside * curve(part);
        const QPointF x = (ahead + aside * slope) / std::hypot(1, slope) * (kSide * height / 2), y(-x.y(), x.x());
        const auto corner = [&](int right, int up) {
            const QPointF p = place + x * right + y * up;
            const QRectF& box = shown.part;
            return engine::Corner{.x = float(p.x()),
                                  .y = float(p.y()),
                                  .u = float(right < 0 ? box.left() : box.right()),
                                  .v = float(up > 0 ? box.top() : box.bottom())};
        };
        layer.quad(corner(-1, 1), corner(1, 1), corner(-1, -1), corner(1, -1));
    }
}

void Lettering::beneath(engine::MapLayer& layer, const QString& text, QPointF at, double height, double down,
                        quint32 tint) const
{
    double left = -width(text) * height / 2;
    const double side = kSide * height, top = -down + side / 2;
    for (const QChar c : text) {
        const Letter shown = letter(c);
        const double x = left + shown.advance * height / 2 - side / 2;
        left += shown.advance * height;
        if (shown.part.isEmpty()) continue;
        const auto corner = [&](double right, double up, double u, double v) {
            return engine::Corner{float(at.x()), float(at.y()), 0, float(right), float(up), float(u), float(v), tint};
        };
        const QRectF& box = shown.part;
        layer.quad(corner(x, top, box.left(), box.top()), corner(x + side, top, box.right(), box.top()),
                   corner(x, top - side, box.left(), box.bottom()),
                   corner(x + side, top - side, box.right(), box.bottom()));
    }
}
