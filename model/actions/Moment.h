#pragma once

#include "model/empire/MapDefinition.h"
#include "model/records/GameSettingsDataCore.h"

/// What rules ask of the world besides the things a deed works on. Each side fills it from what it has; it lives as
/// long as one call.
struct Moment {
    DateTime now;  // by the server's clock
    const MapDefinition& map;
    const GameSettingsDataCore& settings;
    bool isIsland = false;
    DateTime gloryRoundEnds{};  // the minimum date: nobody knows
};
