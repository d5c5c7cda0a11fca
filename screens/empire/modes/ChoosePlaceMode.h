#pragma once

#include "screens/empire/modes/ReachMode.h"

/// The next tap on the empire map chooses the goal of a march.
class ChoosePlaceMode : public ReachMode {
public:
    /// Gets -1 when the player cancels or taps open land.
    using OnChosen = std::function<void(int64_t shardID)>;

    ChoosePlaceMode(ui::UICanvasManager& canvas, EmpireMap& map, IsInReach isInReach, OnChosen onChosen);

    bool begin() override;
    bool tap(QPointF pixel) override;
    void end() override;

private:
    const OnChosen m_onChosen;
    int64_t m_chosen = -1;
};
