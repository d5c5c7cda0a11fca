#include "screens/senate/map/HallGround.h"

#include "engine/AssetFile.h"
#include "screens/senate/map/HallPlan.h"
#include "ui/Colours.h"
#include "ui/Pictures.h"

#include <QFontMetricsF>
#include <QPainter>

#include <cmath>

using engine::MapLayer;
using engine::Shape;
using engine::tint;
using HallPlan::pointAt;

namespace {

constexpr double kFullCircle = 2 * M_PI;  // radians
constexpr double kPieceAngle = 0.05;      // of the straight pieces that an arc consists of, in radians

// Edges of the building, in steps from the emperor
constexpr double kOutlineRadius = 30.6;
constexpr double kWallRadius = 30.3;
constexpr double kFloorRadius = 29.5;
constexpr double kWallTop = 12.3;
constexpr double kOutlineTop = 12.6;

/// Divides an arc into straight pieces, and calls `draw` with the two angles of each.
template <class Draw> void forEachPiece(double firstAngle, double lastAngle, Draw draw)
{
    const int pieces = std::max(1, int(std::ceil((lastAngle - firstAngle) / kPieceAngle)));
    const auto angleOf = [&](int piece) { return firstAngle + (lastAngle - firstAngle) * piece / pieces; };
    for (int piece = 0; piece < pieces; ++piece) draw(angleOf(piece), angleOf(piece + 1));
}

engine::Corner corner(QPointF point, QColor colour)
{
    return {.x = float(point.x()), .y = float(point.y()), .tint = tint(colour)};
}

/// Fills the hall's ground plan: a half-round with a rectangle north of it.
void fillHall(MapLayer& layer, double radius, double top, QColor colour, QPointF shift = {})
{
    Round::band(layer, 0, radius, -M_PI / 2, M_PI / 2, colour, colour, shift);
    box(layer, QRectF(QPointF(-radius, 0) + shift, QSizeF(2 * radius, top)), colour);
}

void layMeadow(engine::MapCanvas& canvas)
{
    MapLayer& meadow =
        canvas.addLayer(engine::loadRepeatingTexture(engine::assetFile("sprites/Ground/meadow_city.png")));
    constexpr float kFar = 200;  // enough for a phone's wide window
    constexpr float kPictureWidth = 24;
    constexpr float kPictureHeight = 12;
    for (const auto& [x, y] : {std::pair(-kFar, kFar), {kFar, kFar}, {-kFar, -kFar}, {kFar, -kFar}})
        meadow.corners.push_back({.x = x, .y = y, .u = x / kPictureWidth, .v = -y / kPictureHeight});
}

void layFloor(engine::MapCanvas& canvas, const QImage& marble)
{
    MapLayer& walls = canvas.addLayer();
    const QPointF shadowShift(0.7, -0.9);
    fillHall(walls, kOutlineRadius, kOutlineTop, QColor(16, 48, 16, 80), shadowShift);
    fillHall(walls, kOutlineRadius, kOutlineTop, "#cdbb98");
    fillHall(walls, kWallRadius, kWallTop, "#f7efdf");

    constexpr float kMarbleSize = 16;  // the picture repeats after this many steps
    const auto stone =
        std::make_shared<engine::Texture>(engine::Texture{.load = [marble] { return marble; }, .repeats = true});
    MapLayer& floor = canvas.addLayer(listOf(stone));
    fillHall(floor, kFloorRadius, kBackWall, "#ffffff");
    for (engine::Corner& corner : floor.corners) {
        corner.u = corner.x / kMarbleSize;
        corner.v = -corner.y / kMarbleSize;
    }

    MapLayer& light = canvas.addLayer();
    constexpr double kMiddle = 17;  // distance at which the light has its middle colour
    const QColor inner(255, 246, 223, 128);
    const QColor middle(243, 227, 194, 48);
    const QColor outer(184, 154, 108, 96);
    Round::band(light, 0, kMiddle, -M_PI / 2, M_PI / 2, inner, middle);
    Round::band(light, kMiddle, kFloorRadius, -M_PI / 2, M_PI / 2, middle, outer);
    // Behind the emperor the light is straight, like the walls.
    box(light, {-kFloorRadius, 0, kFloorRadius - kMiddle, kBackWall}, outer, middle);
    box(light, {-kMiddle, 0, kMiddle, kBackWall}, middle, inner);
    box(light, {0, 0, kMiddle, kBackWall}, inner, middle);
    box(light, {kMiddle, 0, kFloorRadius - kMiddle, kBackWall}, middle, outer);
    // Joints spread like rays and divide the half-round floor into sectors.
    constexpr int kSectors = 36;
    for (int joint = 1 - kSectors / 2; joint < kSectors / 2; ++joint) {
        const double angle = joint * M_PI / kSectors;
        light.line(QVector3D(pointAt(7, angle)), QVector3D(pointAt(29.4, angle)), 0.06, tint(QColor(138, 109, 69, 40)));
    }
}

/// Draws the tiers of the chambers, each a little higher than the one before it. The two seats of the gate, between the
/// chambers, stand on the floor.
void layTiers(MapLayer& layer)
{
    const auto drawTier = [&](int row, double depth) {
        const double radius = HallPlan::radiusOfRow(row);
        const double halfAngle = HallPlan::halfAngleOfTier(row);
        const double from = radius - depth / 2;
        const double middle = from + 0.7 * depth;
        const double to = from + depth;
        // A shadow on the lower tier, the marble of this one, and its edge
        const QColor marble(250, 244, 232, 200);
        Round::band(layer, from - 0.2, from, -halfAngle, halfAngle, QColor(120, 80, 40, 0), QColor(120, 80, 40, 80));
        Round::band(layer, from, middle, -halfAngle, halfAngle, QColor(255, 254, 249, 224), marble);
        Round::band(layer, middle, to, -halfAngle, halfAngle, marble, QColor(239, 228, 205, 200));
        Round::arc(layer, from + 0.06, -halfAngle, halfAngle, 0.12, "#c4a677");
        Round::arc(layer, from + 0.145, -halfAngle, halfAngle, 0.05, "#fffdf4");
        for (const double end : {-halfAngle, halfAngle})
            layer.line(QVector3D(pointAt(from, end)), QVector3D(pointAt(to, end)), 0.1,
                       tint(QColor(196, 166, 119, 160)));
    };
    using namespace HallPlan;
    for (int row = kFirstUpper; row < kGate; row += kRowsPerTier) drawTier(row, kUpperDepth);
    for (int row = kFirstLower; row < SenateStructure::SENATE_MAX_HEIGHT; row += kRowsPerTier)
        drawTier(row, kLowerDepth);
}

/// Draws the carpet of the circle, and the two medallions beside it.
void layCircle(MapLayer& layer)
{
    constexpr double kMiddle = 4.1;  // distance at which the carpet has its middle colour
    constexpr double kRim = 6.95;
    Round::band(layer, 0, kMiddle, 0, kFullCircle, "#9c3a74", ui::kTyrian);
    Round::band(layer, kMiddle, kRim, 0, kFullCircle, ui::kTyrian, "#4a1233");
    Round::arc(layer, kRim, 0, kFullCircle, 0.34, ui::kBronze);
    Round::arc(layer, kRim + 0.13, 0, kFullCircle, 0.08, ui::kBronzeLight);
    Round::arc(layer, kRim - 0.21, 0, kFullCircle, 0.06, ui::kBronzeLight);
    for (const QPointF medallion : kMedallions) {
        const QVector3D position(medallion);
        constexpr float kRadius = 5.7f;
        constexpr float kInnerRadius = 4.95f;
        layer.addOnGround(position, kRadius, Shape::Disc, tint(ui::kTyrian, 0.094));
        layer.addOnGround(position, kRadius, engine::ring(0.06), tint(QColor(201, 166, 106, 176)));
        layer.addOnGround(position, kInnerRadius, engine::ring(0.016), tint(QColor(176, 138, 76, 192)));
    }
}

void layBackWall(MapLayer& layer)
{
    // The wall, its shadow on the floor, the beam above the columns, and the beam's lower edge
    box(layer, {-kFloorRadius, kBackWall, 2 * kFloorRadius, kWallTop - kBackWall}, "#e6d8bd");
    box(layer, {-kFloorRadius, kBackWall - 0.5, 2 * kFloorRadius, 0.5}, QColor(112, 80, 48, 64));
    box(layer, {-kWallRadius, 11.5, 2 * kWallRadius, 0.8}, "#fbf6ea");
    box(layer, {-kWallRadius, 11.43, 2 * kWallRadius, 0.12}, "#c8a873");
    for (int column = -7; column <= 7; ++column) {
        const double x = column * kBetweenColumns;
        if (column == 0) continue;  // here is the ruling god's niche
        box(layer, {x - 0.42, kBackWall, 0.42, 3.9}, "#fffdf6", "#f6edda");
        box(layer, {x, kBackWall, 0.42, 3.9}, "#f6edda", "#cbb791");
        for (const double y : {kBackWall - 0.05, 11.18})  // the column's base and capital
            box(layer, {x - 0.6, y, 1.2, 0.32}, "#fffaf0");
    }
}

/// A chamber's name, written along an arc. Letters above the emperor go clockwise, those below counterclockwise, so
/// that all stand upright.
struct Carving {
    QString name;
    double radius;
    double firstAngle;  // in radians, clockwise from the east
    double size;        // of the letters, in steps
    bool isAbove;       // above the emperor
};

/// Draws the name as seen from above. `area` is measured in steps from the emperor, and its y axis points down.
QImage carve(const Carving& carving, QRectF area)
{
    constexpr double kPixelsPerStep = 56;
    constexpr double kBetweenLetters = 0.16;  // steps
    QImage picture = ui::emptyPicture((area.size() * kPixelsPerStep).toSize());
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    QFont font(QStringList{ui::kCarvedFont, ui::kWrittenFont});  // the first lacks Polish and Russian letters
    font.setPixelSize(int(carving.size * kPixelsPerStep));
    painter.setFont(font);
    const QFontMetricsF metrics(font);
    const int direction = carving.isAbove ? 1 : -1;
    double angle = carving.firstAngle;
    for (const QChar letter : carving.name) {
        const double halfAngle =
            (metrics.horizontalAdvance(letter) / kPixelsPerStep + kBetweenLetters) / carving.radius / 2;
        angle += direction * halfAngle;
        painter.save();
        painter.translate((carving.radius * std::cos(angle) - area.left()) * kPixelsPerStep,
                          (carving.radius * std::sin(angle) - area.top()) * kPixelsPerStep);
        painter.rotate((angle + direction * M_PI / 2) * 180 / M_PI);
        const QPointF foot(-metrics.horizontalAdvance(letter) / 2, metrics.capHeight() / 2);
        // First a light copy a little lower, which makes the letter look carved
        painter.setPen(QColor("#fffdf4"));
        painter.drawText(foot + QPointF(0, 0.05 * kPixelsPerStep), QString(letter));
        painter.setPen(kLetterColour);
        painter.drawText(foot, QString(letter));
        painter.restore();
        angle += direction * halfAngle;
    }
    return picture;
}

void layNames(engine::MapCanvas& canvas, const QStringList& chambers)
{
    const std::pair<Carving, QRectF> names[] = {
        {{.name = chambers.value(0), .radius = 7.95, .firstAngle = -1.02, .size = 0.95, .isAbove = true},
         {2, -9, 8, 9}},
        {{.name = chambers.value(1), .radius = 15.55, .firstAngle = 2.78, .size = 1.15, .isAbove = false},
         {-17, 1, 17, 16}},
        {{.name = chambers.value(2), .radius = 18.4, .firstAngle = 1.02, .size = 1.15, .isAbove = false},
         {2, 1, 18, 19}}};
    auto textures = std::make_shared<engine::Textures>();
    for (const auto& [name, area] : names)
        textures->push_back(
            std::make_shared<engine::Texture>(engine::Texture{[name, area] { return carve(name, area); }}));
    MapLayer& layer = canvas.addLayer(textures);
    for (quint32 texture = 0; texture < std::size(names); ++texture) {
        const QRectF& area = names[texture].second;  // with y down, as in the picture
        layPicture(layer, {{area.left(), -area.bottom()}, area.size()}, texture);
    }
}

/// Plants trees around the hall.
void layTrees(engine::MapCanvas& canvas)
{
    constexpr const char* kFiles[] = {"Terrain/environment_trees_2x2_0001", "Terrain/environment_trees_2x2_0002",
                                      "Terrain/environment_trees_2x2_0003", "Terrain/environment_trees_2x2_0005",
                                      "Buildings/Garden_1x1_Cypress_tree_05"};
    constexpr struct {
        quint32 file;  // index in kFiles
        float x;
        float y;
        float height;
    } kTrees[] = {{2, -29.5, -18, 5}, {3, -28.5, -23, 5}, {4, -25, -24.5, 4}, {1, -23.5, -28.5, 4.2},
                  {0, -30.5, -29, 5}, {4, -19, -29.5, 4}, {4, 30.6, -12, 4},  {1, 31.5, -18.5, 4.2},
                  {3, 28, -23, 5},    {4, 25, -24.5, 4},  {0, 24, -29, 4.5},  {2, 30, -29.6, 5},
                  {1, -34, -14, 4.5}, {4, -35, -21, 4},   {2, -36, -27, 5},   {3, 35, -15, 5},
                  {0, 36, -24, 4.5},  {4, 34.5, -29, 4},  {3, -35, -5, 5},    {2, 35.5, -4, 5},
                  {4, -34.5, 4, 4},   {4, 34.5, 5, 4}};
    auto textures = std::make_shared<engine::Textures>();
    std::vector<float> aspectRatios;  // width of each picture, as a part of its height
    for (const char* file : kFiles) {
        const QImage picture(engine::assetFile("sprites/" + std::string(file) + ".png"));
        aspectRatios.push_back(picture.isNull() ? 1 : float(picture.width()) / float(picture.height()));
        textures->push_back(std::make_shared<engine::Texture>(engine::Texture{[picture] { return picture; }}));
    }
    MapLayer& layer = canvas.addLayer(textures);
    for (const auto& [file, x, y, height] : kTrees) {
        const float width = aspectRatios[file] * height;
        layPicture(layer, QRectF(x - width / 2, y, width, height), file);
    }
}

}

void box(MapLayer& layer, QRectF area, QColor leftColour, QColor rightColour)
{
    layer.quad(corner(area.bottomLeft(), leftColour), corner(area.bottomRight(), rightColour),
               corner(area.topLeft(), leftColour), corner(area.topRight(), rightColour));
}

void layPicture(MapLayer& layer, QRectF area, quint32 texture, QRectF part)
{
    const auto cornerAt = [=](QPointF point, QPointF onPicture) {
        return engine::Corner{.x = float(point.x()),
                              .y = float(point.y()),
                              .u = float(onPicture.x()),
                              .v = float(onPicture.y()),
                              .kind = texture};
    };
    layer.quad(cornerAt(area.bottomLeft(), part.topLeft()), cornerAt(area.bottomRight(), part.topRight()),
               cornerAt(area.topLeft(), part.bottomLeft()), cornerAt(area.topRight(), part.bottomRight()));
}

namespace Round {

void band(MapLayer& layer, double innerRadius, double outerRadius, double firstAngle, double lastAngle, QColor inner,
          QColor outer, QPointF middle)
{
    const auto cornerAt = [=](double radius, double angle, QColor colour) {
        return corner(middle + pointAt(radius, angle), colour);
    };
    forEachPiece(firstAngle, lastAngle, [&](double angle, double nextAngle) {
        layer.quad(cornerAt(innerRadius, angle, inner), cornerAt(innerRadius, nextAngle, inner),
                   cornerAt(outerRadius, angle, outer), cornerAt(outerRadius, nextAngle, outer));
    });
}

void arc(MapLayer& layer, double radius, double firstAngle, double lastAngle, double width, QColor colour)
{
    const auto cornerAt = [&](double angle, double side) {  // side: -1 = the inner edge, 1 = the outer one
        engine::Corner edge = corner(pointAt(radius + side * width / 2, angle), colour);
        edge.v = float(side);
        edge.kind = quint32(Shape::Line);
        return edge;
    };
    forEachPiece(firstAngle, lastAngle, [&](double angle, double nextAngle) {
        layer.quad(cornerAt(angle, -1), cornerAt(nextAngle, -1), cornerAt(angle, 1), cornerAt(nextAngle, 1));
    });
}

void disc(MapLayer& layer, QPointF middle, double radius, QColor above, QColor below)
{
    const auto edge = [&](float u, float v, QColor colour) {
        return engine::Corner{.x = float(middle.x() + u * radius),
                              .y = float(middle.y() - v * radius),
                              .u = u,
                              .v = v,
                              .tint = tint(colour),
                              .kind = quint32(Shape::Disc)};
    };
    layer.quad(edge(-1, -1, above), edge(1, -1, above), edge(-1, 1, below), edge(1, 1, below));
}

}

void layHall(engine::MapCanvas& canvas, const QImage& marble, const QStringList& chambers)
{
    layMeadow(canvas);
    layFloor(canvas, marble);
    layNames(canvas, chambers);
    MapLayer& stones = canvas.addLayer();
    layTiers(stones);
    layCircle(stones);
    layBackWall(stones);
    layTrees(canvas);
}
