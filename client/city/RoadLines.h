#pragma once

#include "model/layer/IPoint.h"

#include <functional>
#include <optional>
#include <vector>

/// Returns the straight direction nearest to `vector`. An exact diagonal is turned counterclockwise.
IPoint straightDirection(IPoint vector);

/// The straight lines of road that the player draws before all of them are laid or removed at once.
class RoadLines {
public:
    struct Rules {
        std::function<bool(IPoint)> isOwnGround;  // a line ends at the first tile that isn't
        std::function<bool(IPoint)> isValid;      // a road can be laid or removed there
        std::function<int()> affordable;          // number of tiles that the player can pay for now
        /// Returns whether nothing is to be done on a tile: it has a road already, or none to remove. The map doesn't
        /// mark these tiles.
        std::function<bool(IPoint)> hasNothingToDo = [](IPoint) { return false; };
    };
    explicit RoadLines(Rules rules) : m_rules(std::move(rules)) {}

    void SetFirstRoadPoint(IPoint tile);
    /// Draws the line from its first tile straight in the direction that comes nearest to `tile`.
    void SetRoadEndPoint(IPoint tile);
    void EndCurrentRoadLine();
    void CancelCurrentRoadLine();
    /// Takes back the line that is being drawn, or else the last one. Returns false if there is none.
    bool takeBackLine();

    struct Marker {
        IPoint tile;
        bool isGood;  // valid and affordable
    };
    /// The tiles that the map marks.
    std::vector<Marker> markers() const;

    /// Returns whether the last line began on foreign ground, which leaves it empty.
    bool isOnForeignGround() const { return m_isOnForeignGround; }
    /// Returns whether the last line ended early, because one order can't contain more than ROAD_MAX_BATCH tiles.
    bool isFull() const { return m_isFull; }

    int GetNumValidRoadTiles() const;
    /// The valid tiles as x, y, x, y …, the form that the call needs.
    std::vector<int32_t> GetRoadPositionsAsBatchArray() const;

private:
    std::vector<IPoint> drawnTiles() const;  // without duplicates
    bool isOwnGround(IPoint tile) const;

    Rules m_rules;
    std::vector<IPoint> m_finished;
    std::vector<std::vector<IPoint>> m_history;  // m_finished as it was before each line, for takeBackLine()
    std::vector<IPoint> m_line;
    std::optional<IPoint> m_first;  // start of the line that is being drawn
    bool m_isOnForeignGround = false;
    bool m_isFull = false;
};
