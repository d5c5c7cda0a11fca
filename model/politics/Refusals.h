#pragma once

#include "model/politics/Alliances.h"

/// Rejects the player's application to the alliance, and reports it to the player.
void refusePlayer(Alliances& alliances, const Alliance& alliance, int64_t userID);
/// Rejects the alliance's application to a house, and reports it to the alliance's princeps. `isTooSmall`: the alliance
/// no longer has enough members.
void refuseAlliance(Alliances& alliances, Alliance& applicant, bool isTooSmall = false);
