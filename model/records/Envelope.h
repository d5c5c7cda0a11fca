#pragma once

#include "base/Record.h"

// clang-format off

/// What travels to the game server: the call's name, the request's number, and the request's own JSON percent-encoded.
RECORD(PostParams, Record,
    (std::string, functionName),
    (int32_t, unique),
    (std::string, json))
