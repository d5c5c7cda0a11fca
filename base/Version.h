#pragma once

/// The version of game and world, such as "0.1".
extern const char* const kVersion;

/// With the value 1, this hidden option lets the client run although it isn't the newest version.
inline constexpr const char* kAnyVersionOption = "hdrySzgpffWoHhp";
