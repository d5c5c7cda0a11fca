#pragma once

#include "model/layer/IPoint.h"

#include <functional>
#include <optional>
#include <vector>

/// The roads that the player draws in straight strokes before he lays or removes them all at once.
class RoadLines {
public:
    struct Rules {
        std::function<bool(IPoint)> isOwnGround;  // a stroke ends where it isn't
        std::function<bool(IPoint)> isValid;      // a road can be laid there, or taken away
        int affordable = 0;                       // tiles that the player can pay
        /// Where nothing is left to do: a road already, or none to take away. Such tiles aren't marked.
        std::function<bool(IPoint)> isSettled = [](IPoint) { return false; };
    };
    explicit RoadLines(Rules rules) : m_rules(std::move(rules)) {}

    void SetFirstRoadPoint(IPoint tile);
    /// The stroke runs straight from its first tile: the way that comes nearest to `tile`.
    void SetRoadEndPoint(IPoint tile);
    void EndCurrentRoadLine();

    struct Marker {
        IPoint tile;
        bool isGood;  // and can be paid
    };
    /// What the map shows.
    std::vector<Marker> markers() const;

    /// The last stroke began there, and so there is nothing of it.
    bool isOnForeignGround() const { return m_isOnForeignGround; }
    /// The last stroke ended early: one order takes ROAD_MAX_BATCH tiles.
    bool isFull() const { return m_isFull; }

    int GetNumValidRoadTiles() const;
    /// x, y, x, y … of the valid tiles, as the call wants them.
    std::vector<int32_t> GetRoadPositionsAsBatchArray() const;

private:
    std::vector<IPoint> allTiles() const;  // each once
    bool isOwnGround(IPoint tile) const;

    Rules m_rules;
    std::vector<IPoint> m_finished, m_line;
    std::optional<IPoint> m_first;  // of the stroke that is being drawn
    bool m_isOnForeignGround = false;
    bool m_isFull = false;
};
