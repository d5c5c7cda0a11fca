#pragma once

#include "client/politics/LeaderboardManager.h"
#include "client/politics/AllianceDeeds.h"
#include "client/politics/PlayerAlliance.h"

#include <memory>

/// What outlives the panels of this family: `canvas.to<PoliticsParts>()`.
struct PoliticsParts {
    std::unique_ptr<AllianceDeeds> alliance;
    std::unique_ptr<LeaderboardManager> leaderboards;
};
