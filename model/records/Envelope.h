#pragma once

#include "base/Record.h"

// clang-format off

/// The envelope of a request to the game server: the name of the call, the number of the request, and its JSON,
/// percent-encoded.
RECORD(PostParams, Record,
    (std::string, functionName),
    (int32_t, unique),
    (std::string, json))
