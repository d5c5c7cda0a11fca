#pragma once

#include "model/empire/MapDefinition.h"
#include "model/records/GameSettingsDataCore.h"

/// The state of the world that rules depend on besides the objects that a deed changes. Client and server create it for
/// each call.
struct Moment {
    DateTime now;  // by the server's clock
    const MapDefinition& map;
    const GameSettingsDataCore& settings;
    bool isIsland = false;    // whether this world is the newcomers' island
    DateTime gloryRoundEnds;  // DateTime() = unknown
};
