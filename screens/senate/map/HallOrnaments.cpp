#include "screens/senate/map/HallOrnaments.h"

#include "base/SetIfDifferent.h"
#include "screens/senate/map/HallGround.h"
#include "ui/Colours.h"
#include "ui/Gods.h"
#include "ui/Pictures.h"

#include <QPainter>

#include <cmath>

namespace {

constexpr int kCell = 384;  // pixels
constexpr int kColumns = 4;
// The texture's cells: the gods from 0, their banners from kBanners, and one wreath
constexpr int kBanners = kNumGods;
constexpr int kWreath = 2 * kNumGods;
constexpr int kCells = 2 * kNumGods + 1;
constexpr int kRows = (kCells + kColumns - 1) / kColumns;

/// Draws all ornaments on one texture.
QImage draw(const HallOrnaments::DrawIcon& icon, const std::vector<QColor>& dyes)
{
    QImage page = ui::emptyPicture({kColumns * kCell, kRows * kCell});
    QPainter painter(&page);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    const auto drawInCell = [&](int cell, const QImage& picture, double scale = 1) {
        const QRectF cellArea(cell % kColumns * kCell, cell / kColumns * kCell, kCell, kCell);
        const QSizeF size = QSizeF(picture.size()).scaled(cellArea.size() * scale, Qt::KeepAspectRatio);
        QRectF area(QPointF(), size);
        area.moveCenter(cellArea.center());
        // A picture of full size stands on the cell's lower edge. A smaller one lies in the middle.
        if (scale == 1) area.moveBottom(cellArea.bottom());
        painter.drawImage(area, picture);
    };
    for (int god = 0; god < kNumGods; ++god) {
        drawInCell(god, icon(ui::Gods().portrait(god), kCell));
        drawInCell(kBanners + god, icon("GodBannerAndIcons-medium-bannerMedium@" + dyes[god].name(), kCell));
        drawInCell(kBanners + god, icon(ui::Gods().sign(god) + "@#33201b", kCell), 0.8);
    }
    painter.setOpacity(0.5);
    drawInCell(kWreath, icon("IcnGlory@#a9854a", kCell));
    painter.setOpacity(0.75);
    QFont font(ui::kCarvedFont);
    font.setPixelSize(kCell / 6);
    painter.setFont(font);
    painter.setPen(kLetterColour);
    painter.drawText(QRectF(kWreath % kColumns * kCell, kWreath / kColumns * kCell, kCell, kCell), Qt::AlignCenter,
                     "SPQR");
    return page;
}

/// Draws an arch in the colour of the god's house, with a rim of bronze.
void drawNiche(engine::MapLayer& layer, QColor dye)
{
    for (const auto& [rim, colour] : {std::pair(0.18, QColor(ui::kBronze)), {0.0, dye}}) {
        constexpr double kHalfWidth = 3;
        constexpr double kHeight = 1.4;  // up to the foot of the arch
        const double halfWidth = kHalfWidth + rim;
        box(layer, {-halfWidth, kBackWall, 2 * halfWidth, kHeight}, colour);
        Round::band(layer, 0, halfWidth, M_PI / 2, 3 * M_PI / 2, colour, colour, {0, kBackWall + kHeight});
    }
}

}

HallOrnaments::HallOrnaments(engine::MapCanvas& canvas, const DrawIcon& icon, std::vector<QColor> dyes)
    : m_dyes(std::move(dyes))
{
    m_niche = &canvas.addLayer();
    const auto texture =
        std::make_shared<engine::Texture>(engine::Texture{[page = draw(icon, m_dyes)] { return page; }});
    m_pictures = &canvas.addLayer(listOf(texture));
}

void HallOrnaments::put(int cell, QPointF middle, double size)
{
    constexpr double kCellWidth = 1.0 / kColumns;  // as a part of the texture
    constexpr double kCellHeight = 1.0 / kRows;
    const QPointF halfSize(size / 2, size / 2);
    layPicture(*m_pictures, {middle - halfSize, middle + halfSize}, /*texture=*/0,
               {cell % kColumns * kCellWidth, cell / kColumns * kCellHeight, kCellWidth, kCellHeight});
}

bool HallOrnaments::show(SenateGods ruling)
{
    if (!setIfDifferent(m_ruling, ruling)) return false;
    m_niche->clear();
    m_pictures->clear();
    constexpr double kWreathSize = 8.2;
    for (const QPointF medallion : kMedallions) put(kWreath, medallion, kWreathSize);
    const int god = toInt(ruling);
    // Three banners hang on each side of the niche, in every other gap between two columns. If no god rules, the
    // seventh hangs in place of the niche.
    constexpr double kPlaces[kNumGods] = {-5.5, -3.5, -1.5, 1.5, 3.5, 5.5, 0};  // in gaps from the middle of the wall
    int numHung = 0;
    for (int house = 0; house < kNumGods; ++house) {
        if (house == god) continue;
        put(kBanners + house, {kPlaces[numHung] * kBetweenColumns, 9.6}, 3.7);
        ++numHung;
    }
    if (!isGod(ruling)) return true;
    drawNiche(*m_niche, m_dyes[god]);
    constexpr double kGodHeight = 6;
    put(god, {0, kBackWall - 1 + kGodHeight / 2}, kGodHeight);  // the feet stand before the wall
    return true;
}
