#include "screens/battle/map/Battlefield.h"

#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "engine/map/Ground.h"
#include "engine/map/MapCamera.h"
#include "model/records/Armies.h"

#include <algorithm>
#include <cmath>
#include <random>

using engine::randomAt;
using engine::smoothNoise;

namespace {

constexpr int kMargin = 34;  // cells of ground drawn outside the map
// Columns of the enemy's camp
constexpr int kCampLeft = 7;
constexpr int kCampRight = 57;
constexpr int kCampMiddle = (kCampLeft + kCampRight) / 2;

/// Writes a mesh of squares over the map and `margin` cells around it. `paint` returns the tint of each corner.
template <class Paint> void writeMesh(engine::MapLayer& layer, int margin, double squareSize, Paint paint)
{
    constexpr double kTextureSize = 16;  // in cells
    layer.clear();
    const int cornersPerSide = int((battle::kMapSize + 2 * margin) / squareSize) + 1;
    for (int k = 0; k < cornersPerSide * cornersPerSide; ++k) {
        const double x = k % cornersPerSide * squareSize - margin;
        const double y = k / cornersPerSide * squareSize - margin;
        layer.corners.push_back(
            {float(x), float(y), 0, 0, 0, float(x / kTextureSize), float(-y / kTextureSize), paint(x, y), 0});
    }
    engine::joinSquares(layer, cornersPerSide);
}

/// Returns the distance to the field's edge in cells, negative on the field.
double distanceOutside(double x, double y) { return std::max({-x, x - battle::kMapSize, -y, y - battle::kMapSize}); }

constexpr int kFirstSmallRock = 4;  // the pictures rock_4 and rock_5 show small rocks

// Obstacles of several cells get one of the first four pictures, obstacles of one cell one of the next three.
constexpr const char* kTrees[] = {"tree_0", "tree_1", "oak_2", "oak_3", "cypress_4", "pine_5", "olive_6", "bush_7"};

}

Battlefield::Battlefield(BattleSprites& sprites, const ShardArmy_Army& army)
    : m_sprites(sprites),
      m_seed(army.armyMapID)
{
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts))
        if (!battle::isUnplaced(cohort))
            m_posts.emplace_back(cohort.x + 1, cohort.y + 1);  // the middle of two by two men
    addObstacles(army.armyMapID);
    addCamp();
    addEdge();
    addWoods();
}

void Battlefield::add(const std::string& name, double x, double y, double scale, double facing)
{
    m_things.push_back({&m_sprites.sides(name), {float(x), float(y), 0}, float(facing), float(scale)});
}

bool Battlefield::isFree(double x, double y, double distance) const
{
    const auto isNear = [&](QPointF other) { return engine::lengthOf(other - QPointF(x, y)) < distance; };
    return std::ranges::none_of(m_things, [&](const Thing& thing) { return isNear(thing.position.toPointF()); }) &&
           std::ranges::none_of(m_posts, isNear);
}

void Battlefield::addObstacles(int mapID)
{
    using namespace battle::SBattleMapDefinitions;
    for (const auto& [left, top, size, isTree] : readObstacles(getRockDefinitions(mapID))) {
        const int variant = int(randomAt(left, top + mapID) * 4) % 4;  // 0 to 3, even if randomAt() returns 1
        const double x = left + size / 2.0;
        const double y = top + size / 2.0;
        if (isTree) {
            constexpr double kScales[] = {0.8, 1, 1.25};  // by size
            add(kTrees[size == 1 ? 4 + variant % 3 : variant], x, y, kScales[size - 1]);
        } else {
            constexpr double kScales[] = {0.8, 1.15, 1.5, 1.9};
            const int picture = size == 1 ? kFirstSmallRock + variant % 2 : variant;
            add("rock_" + std::to_string(picture), x, y, kScales[size - 1]);
        }
    }
}

/// Places the enemy's camp behind row 0, outside the field.
void Battlefield::addCamp()
{
    for (int k = 0; k < 12; ++k) {
        const double x = 11 + k % 6 * 8.4 + 2 * randomAt(k, m_seed);
        const double y = -4.2 - k / 6 * 5.4 - randomAt(k, 5);
        add("tent", x, y, 1, 180 + 24 * (randomAt(k, 7) - 0.5));
    }
    for (int k = 0; k < 3; ++k) {
        const QVector3D position(QPointF(17 + k * 15 + 3 * randomAt(k, m_seed), -2 - randomAt(k, 3)));
        add("campfire", position.x(), position.y());
        m_fires.push_back(position);
    }
}

/// Marks the field's edge with rocks and trees, except in front of the camp.
void Battlefield::addEdge()
{
    enum Side { Top, Bottom, Left, Right };
    for (const Side side : {Top, Bottom, Left, Right})
        for (double along = -2; along < battle::kMapSize + 2;
             along += 1.2 + 1.1 * randomAt(int(along * 7) + side, m_seed)) {
            if (side == Top && along > kCampLeft && along < kCampRight) continue;
            const double random = randomAt(int(along * 9), m_seed + side);
            const double distance = 1.8 + 1.6 * random;
            double x = along;
            if (side == Left) x = -distance;
            else if (side == Right) x = battle::kMapSize + distance;
            double y = along;
            if (side == Top) y = -distance;
            else if (side == Bottom) y = battle::kMapSize + distance;
            if (random < 0.45)
                add("rock_" + std::to_string(kFirstSmallRock + int(random * 40) % 2), x, y, 0.55 + random);
            else add(kTrees[int(random * 80) % 8], x, y, 0.75 + 0.3 * random);
        }
}

/// Adds woods around the field. On the field there are only small bushes, which can't be mistaken for obstacles.
void Battlefield::addWoods()
{
    std::mt19937 random(quint32(m_seed) + 3);
    const auto randomBetween = [&random](double from, double to) {
        return std::lerp(from, to, double(random() & 0xffffff) / 0xffffff);
    };
    for (int attempts = 0; attempts < 5200; ++attempts) {
        const double x = randomBetween(2 - kMargin, battle::kMapSize + kMargin - 2);
        const double y = randomBetween(2 - kMargin, battle::kMapSize + kMargin - 2);
        const double outside = distanceOutside(x, y);
        const bool isCamp = x > kCampLeft && x < kCampRight && y > -13 && y < 2;
        if (outside < 1.5 || isCamp) continue;
        const double density = smoothNoise(x / 9 + 50 + m_seed, y / 9) * 0.75 + smoothNoise(x / 3, y / 3 + 9) * 0.25 +
                               std::min(0.30, outside / 22);
        if (density <= 0.34) continue;
        add(kTrees[int(smoothNoise(x / 7, y / 7 + 30) * 6 + randomBetween(0, 2.4)) % 8], x, y);
    }
    for (int attempts = 0; attempts < 420; ++attempts) {
        const double x = randomBetween(-8, battle::kMapSize + 8);
        const double y = randomBetween(-8, battle::kMapSize + 8);
        if (isFree(x, y, 1.7)) add("bush_7", x, y, randomBetween(0.26, 0.6));
    }
}

/// Returns how much of the grass is worn, 0 to 1: around the defenders' posts, in their camp and on the way to it.
double Battlefield::wear(double x, double y) const
{
    constexpr int kHalfWidth = (kCampRight - kCampLeft) / 2;
    constexpr int kMiddleRow = -5;
    constexpr int kHalfDepth = 6;
    // The distance to the camp, to the way there or to a post, whichever is nearest.
    double distance = std::max(std::abs(x - kCampMiddle) - kHalfWidth, std::abs(y - kMiddleRow) - kHalfDepth);
    const double wayX = kCampMiddle + 4 * std::sin(y / 9 + m_seed);  // the way to the camp winds
    distance = std::min(distance, std::abs(x - wayX) - 1.4);
    for (const QPointF& post : m_posts) distance = std::min(distance, engine::lengthOf(post - QPointF(x, y)) - 2.2);
    const double rough = smoothNoise(x / 2.3, y / 2.3) * 3 + smoothNoise(x / 0.9, y / 0.9) * 1.2;
    return std::clamp((2.1 - distance * 1.1 - rough * 0.8) * 0.55, 0.0, 0.9);
}

void Battlefield::layGround(engine::MapLayer& meadow, engine::MapLayer& earth) const
{
    writeMesh(meadow, kMargin, 2, [](double x, double y) {
        const double outside = std::max(0.0, distanceOutside(x, y));
        const double light = (0.90 + 0.20 * smoothNoise(x / 6, y / 6)) * (1 - std::min(0.38, outside / 60));
        return engine::tint(
            QColor::fromRgbF(std::min(1.0, light), std::min(1.0, light * 0.99), std::min(1.0, light * 0.94)));
    });
    meadow.isOpaque = true;
    writeMesh(earth, 14, 0.5, [this](double x, double y) { return engine::tint(Qt::white, wear(x, y)); });
}

void Battlefield::draw(BattleBrush& brush) const
{
    for (const Thing& thing : m_things) brush.stand(*thing.sides, thing.position, thing.facing, {.scale = thing.scale});
    for (size_t i = 0; i < m_fires.size(); ++i) brush.fire(m_fires[i], /*size=*/0.45, /*seed=*/int(i) * 100);
}
