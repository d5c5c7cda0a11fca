/*
 * Collects straight lines of road tiles until they are ordered as one batch. The line being drawn
 * is rebuilt from its first tile at each move of its end; ending it merges it into the finished
 * tiles and saves their former state for undoing. Markers, count and batch are derived from both
 * together, so an unfinished line counts too.
 */
#include "client/city/RoadLines.h"

#include "base/Find.h"
#include "model/actions/ManageRoad.h"
#include "model/layer/Directions.h"
#include "model/rules/GameSettings.h"
#include "model/shard/Shard.h"

#include <algorithm>
#include <cstdlib>

IPoint straightDirection(IPoint vector)
{
    if (vector.isEmpty()) return {};
    const int width = std::abs(vector.x);
    const int height = std::abs(vector.y);
    // y grows downwards, so (3, -3) becomes (0, -1) and (3, 3) becomes (1, 0).
    const bool isVertical = width == height ? (vector.x > 0) == (vector.y < 0) : height > width;
    if (isVertical) return {0, vector.y > 0 ? 1 : -1};
    return {vector.x > 0 ? 1 : -1, 0};
}

void RoadLines::SetFirstRoadPoint(IPoint tile)
{
    // A line that is still open is kept, not dropped.
    EndCurrentRoadLine();
    m_first = tile;
    m_isOnForeignGround = !isOwnGround(tile);
    SetRoadEndPoint(tile);
}

void RoadLines::SetRoadEndPoint(IPoint tile)
{
    if (!m_first) return;
    const IPoint first = *m_first;
    const IPoint direction = straightDirection(tile - first);
    const int steps = getDistToTarget(first, tile);
    m_line.clear();
    m_isFull = false;
    size_t numTiles = m_finished.size();
    for (int i = 0; i <= steps; ++i) {
        const IPoint next = first + direction * i;
        if (!isOwnGround(next)) break;
        // Tiles with nothing to do or already drawn use up no room in the batch. With room for
        // two, a line can cross an existing road between two new tiles, and stops at the third new
        // one.
        const bool isNew = !m_rules.hasNothingToDo(next) && !contains(m_finished, next);
        m_isFull = isNew && numTiles >= size_t{GameSettings::ROAD_MAX_BATCH};
        if (m_isFull) break;
        if (isNew) ++numTiles;
        m_line.push_back(next);
    }
}

bool RoadLines::isOwnGround(IPoint tile) const { return Shard::isOnMap(tile) && m_rules.isOwnGround(tile); }

void RoadLines::EndCurrentRoadLine()
{
    std::vector<IPoint> tiles = allWhere(drawnTiles(), [this](IPoint tile) { return !m_rules.hasNothingToDo(tile); });
    // A line that changes nothing leaves no entry, or else taking it back would have no visible
    // effect.
    if (!m_line.empty() && tiles != m_finished) m_history.push_back(m_finished);
    m_finished = std::move(tiles);
    m_line.clear();
    m_first.reset();
}

void RoadLines::CancelCurrentRoadLine()
{
    m_line.clear();
    m_first.reset();
}

bool RoadLines::takeBackLine()
{
    m_isFull = m_isOnForeignGround = false;  // both were about the line that is taken back
    if (m_first) {
        CancelCurrentRoadLine();
        return true;
    }
    if (m_history.empty()) return false;
    // The saved state replaces the whole list, since a line may share tiles with earlier ones.
    m_finished = std::move(m_history.back());
    m_history.pop_back();
    return true;
}

std::vector<IPoint> RoadLines::drawnTiles() const
{
    std::vector<IPoint> tiles = m_finished;
    for (const IPoint tile : m_line) addOnce(tiles, tile);
    return tiles;
}

std::vector<RoadLines::Marker> RoadLines::markers() const
{
    std::vector<Marker> markers;
    const int numAffordable = m_rules.affordable();
    int numValid = 0;
    for (const IPoint tile : drawnTiles()) {
        const bool isValid = m_rules.isValid(tile);
        if (isValid) ++numValid;
        // Money is assigned in drawing order and invalid tiles use none: if two are affordable,
        // the tiles valid, invalid, valid, valid become good, bad, good, bad.
        if (!m_rules.hasNothingToDo(tile)) markers.push_back({tile, isValid && numValid <= numAffordable});
    }
    return markers;
}

int RoadLines::GetNumValidRoadTiles() const
{
    const std::vector<IPoint> tiles = drawnTiles();
    return int(std::ranges::count_if(tiles, m_rules.isValid));
}

std::vector<int32_t> RoadLines::GetRoadPositionsAsBatchArray() const
{
    return ManageRoad::batchOf(allWhere(drawnTiles(), m_rules.isValid));
}
