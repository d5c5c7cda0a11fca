#pragma once

#include "battle/Battle.h"

struct Report_Battle;

namespace battle {

/// Returns the battle of a report for a replay in the same world, or nothing if its army can't be read.
std::optional<BattleSetup> setupFromReport(const Report_Battle& report, const GameSettingsDataCore& settings);

}
