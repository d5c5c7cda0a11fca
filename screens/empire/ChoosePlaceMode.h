#pragma once

#include "ui/modes/MapMode.h"

#include <cstdint>
#include <functional>

class EmpireMap;

namespace ui {
class UICanvasManager;
}

/// The next tap on the empire map chooses a place, for a march. What is out of reach is grey meanwhile.
class ChoosePlaceMode : public ui::MapMode {
public:
    using IsInReach = std::function<bool(int64_t shardID)>;
    /// Hears -1 when he thinks better.
    using Then = std::function<void(int64_t shardID)>;

    ChoosePlaceMode(ui::UICanvasManager& canvas, EmpireMap& map, IsInReach isInReach, Then then);

    const IsInReach isInReach;

    bool begin() override;
    bool tap(QPointF pixel) override;
    void stepBack() override;
    void end() override;

private:
    ui::UICanvasManager& m_canvas;
    EmpireMap& m_map;
    const Then m_then;
    int64_t m_chosen = -1;
};
