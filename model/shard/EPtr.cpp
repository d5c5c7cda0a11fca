#include "model/shard/EPtr.h"

// Unused part of the agreed interface:

EPtr::BarbState EPtr::getBarbState(int64_t gameTick) const
{
    if (E1_Type() != entityType::Barbarian) return {};

    BarbState state;
    switch (E1_State()) {
    case eStates::goingToTask:
    case eStates::waitingForTaskAtHome:
    case eStates::workingAtJob:
        if (E2_carryingAmount() != 0) return {};  // a barbarian with a load has no progress to show
        state.activity = BarbActivity::Working;
        break;
    case eStates::fighting: state.activity = BarbActivity::Fighting; break;
    default: return {};
    }

    const int duration = E4_ActionDuration();
    if (duration > 0) {
        const int64_t remaining = std::max<int64_t>(0, E5_ActionStartTick() + duration - gameTick);
        state.secondsRemaining = int(remaining * 1ms / 1s);
        state.progress = float(remaining) / float(duration);  // runs from 1 to 0
    }
    return state;
}
