#pragma once

/// The version of game and world, such as "0.1".
extern const char* const kVersion;
