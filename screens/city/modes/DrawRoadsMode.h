#pragma once

#include "screens/city/map/RoadPreview.h"
#include "screens/city/modes/PlacementMode.h"

#include <memory>

struct ManageRoadParams;

/// The player draws lines of road to build or remove.
class DrawRoadsMode : public PlacementMode {
public:
    enum class Task { Lay, Remove };
    DrawRoadsMode(CityMap& map, Task task) : PlacementMode(map), m_task(task) {}

    bool isRemoving() const { return m_task == Task::Remove; }

    bool begin() override;
    bool tap(QPointF) override { return true; }  // roads are drawn by dragging
    /// Takes back the last line, or ends the mode if there is none.
    void stepBack() override;
    void refresh() override;
    void end() override;
    const RoadLines* roads() const override { return m_roads ? &m_roads->lines() : nullptr; }
    std::string whyNotPlaced() const override;
    std::string ringText(const std::string& refusal) const override;
    bool confirm(OnDone onDone) override;

private:
    RoadLines::Rules rulesOfLaying() const;
    RoadLines::Rules rulesOfRemoving() const;
    bool isPlayersRoad(IPoint tile) const;
    ManageRoadParams request() const;
    /// Returns why some pieces aren't possible; empty when all are. The player can still confirm the others.
    std::string explainImpossiblePieces() const;

    Task m_task;
    std::unique_ptr<RoadPreview> m_roads;
};
