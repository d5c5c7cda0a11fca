#include "ui/IconPictures.h"

#include <gtest/gtest.h>

namespace {

/// Returns an icon as a square picture with this side in pixels.
QImage drawn(const char* name, int side)
{
    static ui::IconPictures pictures;
    QSize size;
    return pictures.requestImage(name, &size, {side, side});
}

/// Returns the covered part of a picture, from 0 to 1.
double coveredPart(const QImage& picture)
{
    int covered = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) covered += qAlpha(picture.pixel(x, y)) > 128;
    return double(covered) / (picture.width() * picture.height());
}

TEST(IconPictures, compositePicturesContainTheirPaintedParts)
{
    EXPECT_GT(coveredPart(drawn("CardsSheet/Instant1", 100)), 0.5);
    // The badge alone would cover a sixth of this picture.
    EXPECT_GT(coveredPart(drawn("ResearchesSheets/Wheat_Production", 60)), 0.35);
}

TEST(IconPictures, largeGoodsUseThePaintedPicture)
{
    EXPECT_EQ(drawn("resource_icon_wood", 200), drawn("Things/wood", 200));
    EXPECT_NE(drawn("resource_icon_wood", 64), drawn("Things/wood", 64));  // small goods are drawn as outlines
}

TEST(IconPictures, namesInSeveralSheetsMeanTheMainOne)
{
    EXPECT_EQ(drawn("IcnFort", 64), drawn("UISheet/IcnFort", 64));
    EXPECT_EQ(drawn("vevovo_urn", 64), drawn("ResourceIconsSheet/vevovo_urn", 64));
    EXPECT_EQ(drawn("cardPackAngleBlue", 64), drawn("Things/cardPackAngleBlue", 64));
}

/// The picture behind the name of a place fades out at its edge in any size.
TEST(IconPictures, scaledPicturesKeepTheirSoftEdges)
{
    const QImage country = drawn("EmpireCityPanelBanners/townsAndVillages", 400);
    int numHalfTransparent = 0;  // pixels in the middle line
    for (int x = 0; x < country.width(); ++x) {
        const int alpha = qAlpha(country.pixel(x, country.height() / 2));
        numHalfTransparent += alpha > 20 && alpha < 230;
    }
    EXPECT_GT(numHalfTransparent, country.width() / 10);
}

}
