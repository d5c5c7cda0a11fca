#pragma once

#include "battle/Battle.h"

struct Report_Battle;

namespace battle {

/// The battle of a report, to be fought once more in the world where it was. None when its army can't be read.
std::optional<BattleSetup> setupFromReport(const Report_Battle& report, const GameSettingsDataCore& settings);

}
