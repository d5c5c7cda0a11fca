#include "screens/profile/AvatarManager.h"

#include "base/Log.h"
#include "engine/AssetFile.h"
#include "engine/map/Ground.h"
#include "ui/Pictures.h"
#include "ui/RecordValues.h"

#include <QImageReader>
#include <QPainter>

#include <algorithm>

namespace {

/// Width and height of a picture in pixels, unless QML asks for another size.
constexpr int kDefaultResolution = 512;

// The entries of kFinishes, kLights and kBackdrops stand in the order of MaterialTypes, LightingPack and Backgrounds.

/// The colours that a material has in shade, on the open surface and in the light.
struct Finish {
    QRgb shade;
    QRgb surface;
    QRgb light;
    double shine;  // contrast between light and shade
    double grain;  // strength of random light and dark spots
};
constexpr Finish kFinishes[] = {
    {0xff6b5c47, 0xffcdbd9d, 0xfff6eed9, 1.0, 0.05},  // LimeStone
    {0xff33353b, 0xff85888f, 0xffd9dadc, 1.1, 0.22},  // Granite
    {0xff77727a, 0xffe2dfdb, 0xffffffff, 1.1, 0},     // Marble
    {0xff6d83ab, 0xffe9eff7, 0xffffffff, 1.5, 0},     // Porcelain
    {0xff050508, 0xff2a2b33, 0xffb9c0cd, 1.6, 0},     // Jet
    {0xff0d3526, 0xff4c9a74, 0xffd5f5de, 1.3, 0.04},  // Jade
    {0xff2a1507, 0xff96602f, 0xfff6d59a, 1.7, 0},     // Bronze
    {0xff2d3137, 0xffa4aab2, 0xffffffff, 1.9, 0},     // Silver
    {0xff5b3405, 0xffd79c28, 0xfffff3bd, 1.8, 0},     // Gold
    {0xff2f6485, 0xffa6d6ea, 0xffffffff, 1.8, 0},     // Crystal
};

struct Light {
    QRgb sun;   // colour on the lit side
    QRgb dusk;  // colour on the side in shade
};
constexpr Light kLights[] = {
    {0xffffffff, 0xffa9a6b4},  // Basic
    {0xffffd3b4, 0xff8e2230},  // BloodRedSkies
    {0xffffb27a, 0xff3a2a4c},  // Cerberus
    {0xffffefbe, 0xff8a7a52},  // CoronaMuralis
    {0xffe9fff0, 0xff86a6d8},  // ElysiumDreams
    {0xffffe3f0, 0xff7a3f78},  // Imperium
    {0xffd2fbff, 0xff2b6285},  // NeptunesDepths
    {0xffffe9c9, 0xff9c6f55},  // RomanVilla
    {0xfffff8ea, 0xff7c6f8c},  // Senaculum
    {0xffffd89a, 0xff54443f},  // Subura
};
/// Where the light comes from: the left, the right, above.
constexpr QPointF kLightDirections[] = {{-1, -0.4}, {1, -0.4}, {0, -1}};

/// A blurred part of one of the game's pictures, under a coloured haze.
struct Backdrop {
    const char* picture;
    // The square that is visible, as shares of the picture's size
    double x;
    double y;
    double width;
    QRgb haze;
};
constexpr Backdrop kBackdrops[] = {
    {"LoadingBackgroundsExtra/night.jpg", 0.05, 0.10, 0.30, 0xff7a3b2e},  // Cerberus
    {"LoadingBackgroundsExtra/noon.jpg", 0.55, 0.30, 0.35, 0xffd9c28c},   // CoronaMuralis
    {"LoadingBackgroundsExtra/dawn.jpg", 0.10, 0.15, 0.35, 0xffbfe0c8},   // ElysiumDreams
    {"LoginBackgrounds/dusk.jpg", 0.30, 0.20, 0.35, 0xffa0507e},          // Imperium2
    {"LoadingBackgroundsExtra/noon.jpg", 0.05, 0.55, 0.30, 0xff2f86a0},   // NeptunesDepths
    {"LoadingBackgroundsExtra/noon.jpg", 0.30, 0.10, 0.30, 0xffa9c17a},   // RomanVilla
    {"LoadingBackgroundsExtra/dawn.jpg", 0.55, 0.40, 0.35, 0xffd8c8d8},   // Senaculum
    {"LoginBackgrounds/dusk.jpg", 0.60, 0.45, 0.30, 0xffb07a45},          // Subura
};

std::vector<const char*> bustsOf(BustCategory category)
{
    switch (category) {
    case BustCategory::Male: return {"StoneSenatorAdvisor", "StoneRomanLegate", "StoneBuilderAdvisor"};
    case BustCategory::Female: return {"StoneWomanAdvisor", "StoneMatron"};
    case BustCategory::Animal: return {"StoneBull", "StoneWolf"};
    case BustCategory::Legendary: return {"StoneGermanChief", "StonePirateChief"};
    case BustCategory::Godlike: return {"StoneJupiter", "StoneVenus", "StoneMars"};
    }
    return {};
}

/// Returns the entry of a table. For an unknown one it logs a warning and returns nullptr; the rest of the avatar can
/// still be drawn.
template <class Table> auto* entryOf(const Table& table, int index, const char* kind)
{
    const bool exists = size_t(index) < std::size(table);
    if (!exists) logOnce(LogLevel::Warning, std::string("No ") + kind + " " + std::to_string(index));
    return exists ? &table[index] : nullptr;
}

/// Draws the background, blurred as if far away.
QImage drawBackground(const Backdrop& backdrop, int resolution)
{
    QImageReader file(engine::assetFile(backdrop.picture));
    file.setScaledSize(file.size() / 8);  // loads faster, and is enough for a blurred picture
    const QImage picture = file.read();
    const int sideLength = int(backdrop.width * picture.width());
    // A few pixels, enlarged smoothly in two steps, look blurred.
    QImage view =
        picture.copy(int(backdrop.x * picture.width()), int(backdrop.y * picture.height()), sideLength, sideLength)
            .scaled(14, 14, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .scaled(56, 56, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .scaled(resolution, resolution, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
            .convertToFormat(QImage::Format_ARGB32_Premultiplied);
    QColor haze(backdrop.haze);
    haze.setAlphaF(0.45f);
    QPainter(&view).fillRect(view.rect(), haze);
    return view;
}

/// Colours the grey picture of a bust with its material and light.
QImage applyFinish(QImage bust, const Finish& finish, const Light& light, QPointF lightDirection)
{
    bust = bust.convertToFormat(QImage::Format_ARGB32);
    constexpr double kSurfaceGrey = 0.52;  // of the open surface in the grey pictures, from 0 to 1
    constexpr double kContrast = 1.5;      // of a material whose shine is 1
    for (int y = 0; y < bust.height(); ++y) {
        auto* row = reinterpret_cast<QRgb*>(bust.scanLine(y));
        for (int x = 0; x < bust.width(); ++x) {
            if (!qAlpha(row[x])) continue;
            const double grain = finish.grain * (engine::randomAt(x, y) - 0.5);
            const double contrast = (qGray(row[x]) / 255.0 - kSurfaceGrey) * kContrast * finish.shine;
            // 0 in shade, 0.5 on the open surface, 1 in the light
            const double tone = std::clamp(0.5 + contrast + grain, 0.0, 1.0);
            const QRgb stone = tone < 0.5 ? ui::mixed(finish.shade, finish.surface, tone * 2)
                                          : ui::mixed(finish.surface, finish.light, tone * 2 - 1);
            // Position from the picture's middle, -1 … 1
            const double across = 2.0 * x / bust.width() - 1;
            const double down = 2.0 * y / bust.height() - 1;
            // 0 on the side in shade, 1 on the lit side
            const double brightness = std::clamp(
                0.55 + 0.6 * (across * lightDirection.x() + down * lightDirection.y()) + (tone - 0.5), 0.0, 1.0);
            const QRgb lightColour = ui::mixed(light.dusk, light.sun, brightness);
            row[x] = qRgba(qRed(stone) * qRed(lightColour) / 255, qGreen(stone) * qGreen(lightColour) / 255,
                           qBlue(stone) * qBlue(lightColour) / 255, qAlpha(row[x]));
        }
    }
    return bust;
}

}

QString AvatarManager::picture(const AvatarData& avatar, FieldOfView view, bool DisplayBustOnly)
{
    return "image://avatar/" + ui::hexDigits(encodeAvatar(avatar)) + "/" + QString::number(toInt(view)) +
           (DisplayBustOnly ? "/bust" : "");
}

int AvatarManager::GetBustCount(BustCategory category) { return int(bustsOf(category).size()); }
int AvatarManager::GetLightCount(LightingPack /*all have the same*/) { return int(std::size(kLightDirections)); }

QImage AvatarManager::draw(const AvatarData& avatar, FieldOfView view, bool isBustOnly, int resolution)
{
    QImage picture = ui::emptyPicture({resolution, resolution});
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    if (const Backdrop* backdrop = isBustOnly ? nullptr : entryOf(kBackdrops, toInt(avatar.background), "background"))
        painter.drawImage(0, 0, drawBackground(*backdrop, resolution));

    const std::vector<const char*> busts = bustsOf(avatar.bustType);
    const auto* bust = entryOf(busts, avatar.bustIndex, "bust");
    const Finish* finish = entryOf(kFinishes, toInt(avatar.bustMaterial), "finish");
    const Light* light = entryOf(kLights, toInt(avatar.lightingPack), "light");
    const QPointF* lightDirection = entryOf(kLightDirections, avatar.lightingSelectionIndex, "direction of light");
    if (!bust) return picture;
    const char* side = "";  // to which the bust looks, as in the names of the pictures
    if (avatar.GetCamRotation() > 0) side = "-left";
    else if (avatar.GetCamRotation() < 0) side = "-right";
    if (!finish) finish = &kFinishes[0];
    if (!light) light = &kLights[0];
    if (!lightDirection) lightDirection = &kLightDirections[0];
    const QImage greyBust(engine::assetFile(std::string("icons/Busts/") + *bust + side + ".png"));
    const QImage stone = applyFinish(greyBust, *finish, *light, *lightDirection);
    // The wider the view, the smaller the bust. It stands on the picture's lower edge, or is cut off there.
    constexpr double kFittingView = 15;  // the FieldOfView in which a bust is as high as the picture
    const double height = std::min(1.2, kFittingView / std::max(1, toInt(view))) * resolution;
    painter.drawImage(QRectF((resolution - height) / 2, std::max(0.0, resolution - height), height, height), stone);
    return picture;
}

QImage AvatarManager::requestImage(const QString& id, QSize* size, const QSize& wanted)
{
    const QStringList parts = id.split('/');
    const auto avatar = decodeAvatar(ui::readHexDigits(parts.value(0)));
    const int resolution = std::min(ui::sideFor(wanted, kDefaultResolution), 2 * kDefaultResolution);
    const bool isBustOnly = parts.size() > 2;
    const QImage picture =
        avatar ? draw(*avatar, FieldOfView(parts.value(1).toInt()), isBustOnly, resolution) : ui::emptyPicture({1, 1});
    *size = picture.size();
    return picture;
}
