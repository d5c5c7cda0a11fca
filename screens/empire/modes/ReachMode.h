#pragma once

#include "ui/modes/MapMode.h"

#include <cstdint>
#include <functional>

class EmpireMap;
struct PlaceChoiceTexts;

namespace ui {
class UICanvasManager;
}

/// A mode in which the player looks for a place. Land out of reach is grey.
class ReachMode : public ui::MapMode {
public:
    using IsInReach = std::function<bool(int64_t shardID)>;
    ReachMode(ui::UICanvasManager& canvas, EmpireMap& map, IsInReach isInReach);

    const IsInReach isInReach;

    void stepBack() override;
    void end() override;

protected:
    /// Tells the player what to choose, and greys the land out of reach.
    void ask(const PlaceChoiceTexts& texts);

    ui::UICanvasManager& m_canvas;
    EmpireMap& m_map;
};
