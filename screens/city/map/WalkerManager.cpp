/*
 * Lets people walk the roads of a city in timed steps. readCity() has to come first, since it
 * fills the grid of ways and the spawners that the rest relies on. advance() then adds walkers
 * when their spawner is due, slides each sprite from one point to the next, and calls step() when
 * a stretch is over to choose the following one. All times are compared with m_time, which only
 * advance() moves.
 */
#include "screens/city/map/WalkerManager.h"

#include "base/Find.h"
#include "base/Resources.h"
#include "base/Share.h"
#include "model/layer/Directions.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"
#include "ui/Text.h"

#include <algorithm>

namespace {

constexpr double kFade = 0.2;  // seconds
constexpr int kThresholdForBackTurns = 2;

// Where on a tile a step ends. Rows: by direction (North, East, South, West). Columns: by the next Turn.
constexpr QPointF kBesideRoad[][4] = {{{-12, 16}, {0, 24}, {0, 12}, {-12, 16}},
                                      {{0, 24}, {12, 16}, {-12, 16}, {0, 24}},
                                      {{12, 16}, {0, 12}, {0, 24}, {12, 16}},
                                      {{0, 12}, {-12, 16}, {12, 16}, {0, 12}}};

/// The main directions are numbered clockwise.
constexpr Dircs turned(Dircs direction, int quarters) { return Dircs((toInt(direction) + quarters) % 4); }

}

WalkerManager::WalkerManager() : m_table(Resources::ofProgram().text("sprites/Walkers/Walkers.csv").value_or("")) {}

WalkerManager::Way WalkerManager::wayAt(IPoint tile) const
{
    // Tiles off the map count as no way, so callers may ask about neighbours at the edge without a
    // check.
    return Shard::isOnMap(tile) ? m_ways[tileIndexOf(tile)] : NoWay;
}

void WalkerManager::RemoveAllWalkers()
{
    m_spawners.clear();
    m_walkers.clear();
}

std::vector<IPoint> WalkerManager::tilesOfWalkers() const { return partOfEach(m_walkers, &Walker::tile); }

void WalkerManager::readCity(const Shard& shard, engine::MapScene& things)
{
    m_things = &things;
    m_ways.assign(ShardLayout::kNumTiles, NoWay);
    for (const IPoint at : allTiles())
        if (const Tile tile = shard.tile(at); tile.isRoad())
            m_ways[tileIndexOf(at)] = tile.type() == logicType::BridgeRoad ? Bridge : Road;

    // The old spawners are kept until the end of this method for their times. Otherwise each
    // change of the city would restart every wait.
    const auto formerSpawners = std::exchange(m_spawners, {});
    for (const Building building : shard.buildings()) {
        const SpawnerKind kind = spawnerOf(building);
        if (kind == SpawnerKind::None) continue;
        const buildingTypes type = building.Type();
        Spawner spawner{type, kind, {}, 0, 0};
        for (const IPoint start : getBuildingRoadStartsForWalkers(shard, tileOf(building), getBuildingSize(type)))
            if (isWalkable(start)) spawner.starts.push_back(start);
        // Without a road there is no spawner, so a building that is connected later counts as new.
        if (spawner.starts.empty()) continue;
        const auto randomDelay = [this](int fewestSteps, int mostSteps) {
            constexpr int kStep = 2;  // seconds
            return kStep * std::uniform_int_distribution(fewestSteps, mostSteps)(m_random);
        };
        // The delay is in seconds: at least 1 for houses, 20 to 58 for services and 50 to 118 for
        // the others, the last two in even numbers.
        if (kind == SpawnerKind::House) spawner.delay = std::max(1, m_table.GetSpawnDelay(getHouseLevel(type)));
        else if (kind == SpawnerKind::Service) spawner.delay = randomDelay(10, 29);
        else spawner.delay = randomDelay(25, 59);
        const auto* former = findIn(formerSpawners, building.buildingID);
        // A building whose type has changed counts as new, even though it keeps its ID.
        const bool isUnchanged = former && former->type == type;
        // The first walker of a new building comes within three seconds.
        spawner.next = isUnchanged ? former->next : m_time + 3 * chance();
        m_spawners.emplace(building.buildingID, std::move(spawner));
    }
    // A walker's tile is the one where its current step ends, so it also vanishes if the road just
    // ahead of it is removed.
    std::erase_if(m_walkers, [this](const Walker& walker) { return !isWalkable(walker.tile); });
}

void WalkerManager::spawn(Spawner& spawner)
{
    // Any start would do. This chooses the first or one with an odd index, but never the last of several.
    size_t start = spawner.starts.size() < 3 ? 0 : m_random() % (spawner.starts.size() - 1);
    // With 5 starts the remainder is 0 to 3, and 2 becomes 1. Index 1 is then twice as likely as 0
    // or 3, and 4 is never used.
    if (start > 0 && start % 2 == 0) --start;
    std::string walkerKind;
    std::string clips;
    if (spawner.kind == SpawnerKind::House) {
        const WalkerTable::Resident resident = m_table.pickResident(getHouseLevel(spawner.type), chance());
        walkerKind = resident.kind;
        clips = resident.clips;
    } else if (spawner.kind == SpawnerKind::Service) {
        walkerKind = clips = GetServiceWalkerTypeSpriteString(spawner.type, m_random);
    } else {
        walkerKind = clips = "CarryWalker_" + wordOf(getCommodityTypeFromBuildingType(spawner.type));
    }
    // Without pictures nobody appears. The spawner's next time is already set, so it waits a full
    // delay before it tries again.
    if (!clips.empty() && !clipsOf(clips).up.empty()) addWalker(walkerKind, clips, spawner.starts[start]);
}

const WalkerManager::Clips& WalkerManager::clipsOf(const std::string& name)
{
    // Walkers keep pointers to these entries. That works because a std::map doesn't move its
    // elements when others are added. Names without pictures are stored too, so they are looked up
    // only once.
    const auto [found, isNew] = m_clips.try_emplace(name);
    const ui::Text start = name;
    if (isNew)
        found->second = {m_things->sheets.frames("Walkers", start + "_TR_"),
                         m_things->sheets.frames("Walkers", start + "_BR_")};
    return found->second;
}

void WalkerManager::addWalker(const std::string& kind, const std::string& clips, IPoint start)
{
    Walker walker;
    // The sprite has no picture until face() plays a clip, and stays invisible until advance()
    // fades it in.
    walker.sprite = m_things->add(nullptr, {}, 0);
    walker.sprite.setScale(0.95);
    walker.sprite.setAlpha(0);
    walker.kind = kind;
    walker.clips = &clipsOf(clips);
    walker.tile = start;
    walker.direction = Dircs(int(m_random() % 4));
    walker.moveSpeed = secondsPerTile(kind, chance());
    walker.born = m_time;
    walker.lifetime = std::uniform_int_distribution(45, 59)(m_random);
    // The turn only decides on which side of the road the walker appears.
    chooseTurn(walker, /*canGoForwards=*/true);
    walker.from = walker.to = worldOf(start) + besideRoad(walker);
    // The turn has served its purpose. If it stayed, the first step() would carry it out. As
    // secondsLeft is 0, that step comes in the same advance() that spawned the walker.
    walker.turn = Forward;
    face(walker);
    m_walkers.push_back(std::move(walker));
}

QPointF WalkerManager::besideRoad(const Walker& walker) const
{
    const bool isWide = walker.kind == "Litter" || walker.kind == "ServiceWalker_Giraffe";
    if (isWide) {  // has no room at the roadside in two directions
        if (walker.direction == Dircs::North) return {0, 8};
        if (walker.direction == Dircs::East) return {0, 12};
    }
    return kBesideRoad[size_t(walker.direction)][walker.turn];
}

void WalkerManager::chooseTurn(Walker& walker, bool canGoForwards)
{
    // Left is the opposite of right, so one step serves for both sides: it is added for right and
    // subtracted for left.
    const IPoint right = stepOf(turned(walker.direction, Right));
    const bool hasLeft = isWalkable(walker.tile - right);
    const bool hasRight = isWalkable(walker.tile + right);
    const float random = chance();
    if (canGoForwards) {
        // Where both side roads exist, 30% go left, 40% go right and the rest straight on. Whether
        // the way ahead is free isn't checked here; step() finds out when the walker gets there.
        if (hasLeft && random <= 0.3f) walker.turn = Left;
        else if (hasRight && random >= 0.6f) walker.turn = Right;
        else walker.turn = Forward;
    } else {
        // At a fork without a way ahead, both sides are equally likely. The walker goes back only
        // if neither side is open.
        if (hasLeft && (!hasRight || random < 0.5f)) walker.turn = Left;
        else walker.turn = hasRight ? Right : Back;
    }
    // At a dead end the walker turns back once, and its next free step sets the count to 0 again.
    // On a single tile of road, the second turn follows at once and reaches
    // kThresholdForBackTurns, so advance() removes the walker.
    walker.backTurns = walker.turn == Back ? walker.backTurns + 1 : 0;
}

/// Turns the walker and chooses the matching clip.
void WalkerManager::face(Walker& walker)
{
    walker.direction = turned(walker.direction, walker.turn);
    // The faster the walker, the faster its legs: 2 seconds per tile give 8 frames per second, and
    // 9 or more give 1.
    const float framesPerSecond = std::clamp(10.0f - walker.moveSpeed, 1.0f, 10.0f);  // moveSpeed: seconds per tile
    walker.sprite.play(walksUp(walker.direction) ? walker.clips->up : walker.clips->down, framesPerSecond);
    walker.sprite.setMirrored(walksLeft(walker.direction));
}

void WalkerManager::step(Walker& walker)
{
    // This turn was chosen in the step before, so that the step could end on the matching side of
    // the road.
    if (walker.turn != Forward) face(walker);
    const IPoint ahead = stepOf(walker.direction);
    // Starts where the last step ended, so that the sprite doesn't jump. If the way is blocked,
    // both points stay equal and the walker stands still.
    walker.from = walker.to;
    walker.height = 0;
    if (!isWalkable(walker.tile + ahead)) {
        chooseTurn(walker, /*canGoForwards=*/false);
        face(walker);
        // Stops for a moment and then goes straight on.
        walker.secondsLeft = walker.duration = 0.05;
        walker.turn = Forward;
        return;
    }
    // From here on, the tile is the step's destination, although the sprite has yet to get there.
    walker.tile = walker.tile + ahead;
    const bool isBridge = wayAt(walker.tile) == Bridge;
    if (isBridge) {
        // Nobody turns on a bridge. As chooseTurn() is skipped, the count has to be reset here.
        walker.turn = Forward;
        walker.backTurns = 0;
    } else {
        chooseTurn(walker, /*canGoForwards=*/true);
    }
    double length = 1;  // in tiles: a left turn cuts the corner, a right one goes around it
    // A walker at x = 4 heading for larger x enters the bridge at 5 and lands on 7, which makes 3
    // tiles in one step. If 7 isn't walkable, the step ends on 5.
    const IPoint beyondBridge = walker.tile + ahead + ahead;
    const bool crossesBridge = isBridge && isWalkable(beyondBridge);
    if (crossesBridge) length = 3;  // in one step
    else if (isBridge) length = 1.5;
    else if (walker.turn != Forward) length = walker.turn == Left ? 0.875 : 1.2;
    walker.duration = walker.moveSpeed * length;
    if (crossesBridge) {
        constexpr double kHeights[] = {2, 10, 20, 2};  // of the arc, in map units; by direction
        walker.tile = beyondBridge;
        walker.height = kHeights[size_t(walker.direction)];
    }
    walker.to = worldOf(walker.tile) + besideRoad(walker);
    // Adds to what is left instead of replacing it, so that time overrun in the last frame isn't
    // lost: -0.01 + 2 gives 1.99.
    walker.secondsLeft += walker.duration;
}

void WalkerManager::advance(double seconds)
{
    m_time += seconds;
    for (auto& [id, spawner] : m_spawners) {
        if (spawner.next > m_time) continue;
        // Counts from now, not from the missed time, so one long frame brings only one walker per
        // building. While the city is full, the turn is skipped rather than saved up.
        spawner.next = m_time + spawner.delay;
        if (m_walkers.size() < maxWalkers) spawn(spawner);
    }
    for (Walker& walker : m_walkers) {
        const double age = m_time - walker.born;
        // The smaller of the time since birth and the time left makes one expression fade the
        // walker both in and out.
        walker.sprite.setAlpha(shareOf(std::min(age, walker.lifetime - age), kFade));
        walker.secondsLeft -= seconds;
        if (walker.secondsLeft <= 0) step(walker);
        const double progress = shareOf(walker.duration - walker.secondsLeft, walker.duration);
        const QPointF feet = walker.from + (walker.to - walker.from) * progress;
        const double arc = 4 * progress * (1 - progress);  // 0 at both ends, 1 in the middle
        // The arc lifts only the picture. The depth comes from the feet on the ground, so a walker
        // high on a bridge isn't sorted as if it were farther back.
        walker.sprite.place(feet + QPointF(0, walker.height * arc), float(feet.y()) - kTileHeight / 2);
    }
    std::erase_if(m_walkers, [this](const Walker& walker) {
        return m_time - walker.born > walker.lifetime || walker.backTurns >= kThresholdForBackTurns;
    });
}
