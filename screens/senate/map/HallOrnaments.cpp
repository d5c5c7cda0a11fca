#include "screens/senate/map/HallOrnaments.h"

#include "screens/senate/map/HallGround.h"

#include <QPainter>

#include <cmath>

using engine::tint;

namespace {

constexpr int kCell = 384;
constexpr int kColumns = 4;
constexpr int kGods = 7;
// cells of the texture, after the seven gods
constexpr int kCloths = kGods;
constexpr int kWreath = 2 * kGods;
constexpr int kCells = 2 * kGods + 1;
constexpr int kRows = (kCells + kColumns - 1) / kColumns;

QString nameOfGod(int god)
{
    const auto name = nameOf(SenateGods(god));
    return QString::fromUtf8(name.data(), qsizetype(name.size()));
}

/// Draws all ornaments on one texture.
QImage draw(const HallOrnaments::DrawIcon& icon, const std::vector<QColor>& dyes)
{
    QImage page(kColumns * kCell, kRows * kCell, QImage::Format_RGBA8888_Premultiplied);
    page.fill(Qt::transparent);
    QPainter painter(&page);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const auto put = [&](int cell, const QImage& picture, double part = 1) {
        const QRectF place(cell % kColumns * kCell, cell / kColumns * kCell, kCell, kCell);
        const QSizeF size = QSizeF(picture.size()).scaled(place.size() * part, Qt::KeepAspectRatio);
        QRectF there(QPointF(), size);
        there.moveCenter(place.center());
        if (part == 1) there.moveBottom(place.bottom());
        painter.drawImage(there, picture);
    };
    for (int god = 0; god < kGods; ++god) {
        put(god, icon("GodsVertical/" + nameOfGod(god), kCell));
        put(kCloths + god, icon("GodBannerAndIcons-medium-bannerMedium@" + dyes[size_t(god)].name(), kCell));
        put(kCloths + god, icon("GodBannerAndIcons-medium-" + nameOfGod(god) + "Medium@#33201b", kCell), .8);
    }
    painter.setOpacity(.5);
    put(kWreath, icon("IcnGlory@#a9854a", kCell));
    painter.setOpacity(.75);
    QFont font("Quattrocento");
    font.setPixelSize(kCell / 6);
    painter.setFont(font);
    painter.setPen(QColor("#8c6b3c"));
    painter.drawText(QRectF(kWreath % kColumns * kCell, kWreath / kColumns * kCell, kCell, kCell), Qt::AlignCenter,
                     "SPQR");
    return page;
}

}

HallOrnaments::HallOrnaments(engine::MapCanvas& canvas, const DrawIcon& icon, std::vector<QColor> dyes)
    : m_dyes(std::move(dyes))
{
    m_niche = &canvas.addLayer();
    const auto texture =
        std::make_shared<engine::Texture>(engine::Texture{[page = draw(icon, m_dyes)] { return page; }});
    m_pictures = &canvas.addLayer(std::make_shared<const engine::Textures>(engine::Textures{texture}));
}

void HallOrnaments::put(int cell, QPointF middle, double size)
{
    const double wide = 1. / kColumns;
    const double high = 1. / kRows;
    const double u = cell % kColumns * wide;
    const double v = cell / kColumns * high;
    const auto corner = [&](int right, int up) {
        return engine::Corner{.x = float(middle.x() + right * size / 2),
                              .y = float(middle.y() + up * size / 2),
                              .u = float(right < 0 ? u : u + wide),
                              .v = float(up > 0 ? v : v + high)};
    };
    m_pictures->quad(corner(-1, 1), corner(1, 1), corner(-1, -1), corner(1, -1));
}

bool HallOrnaments::show(SenateGods ruling)
{
    if (std::exchange(m_ruling, ruling) == ruling) return false;
    m_niche->clear();
    m_pictures->clear();
    for (const double side : {-20.4, 20.4}) put(kWreath, {side, -.2}, 8.2);
    const int god = toInt(ruling);
    int hanging = 0;
    for (int other = 0; other < kGods; ++other) {
        if (other == god) continue;
        put(kCloths + other, {(2 * hanging - (hanging < 3 ? 5.5 : 4.5)) * kBetweenColumns, 9.6}, 3.7);
        ++hanging;
    }
    if (god < 0 || god >= kGods) return true;
    // An arch with a rim of bronze, in the colour of the god's house
    for (const auto& [grown, colour] : {std::pair(.18, QColor("#ad8348")), {0., m_dyes[size_t(god)]}}) {
        const double half = 3 + grown;
        const double top = kBackWall + 1.4;
        const auto corner = [&](double x, double y) {
            return engine::Corner{.x = float(x), .y = float(y), .tint = tint(colour)};
        };
        m_niche->quad(corner(-half, top), corner(half, top), corner(-half, kBackWall), corner(half, kBackWall));
        constexpr int kPieces = 48;
        const auto onArch = [&](int piece) {
            return corner(-half * std::cos(M_PI * piece / kPieces), top + half * std::sin(M_PI * piece / kPieces));
        };
        for (int piece = 0; piece < kPieces; ++piece)
            m_niche->quad(corner(0, top), corner(0, top), onArch(piece), onArch(piece + 1));
    }
    put(god, {0, kBackWall - 1 + 3}, 6);
    return true;
}
