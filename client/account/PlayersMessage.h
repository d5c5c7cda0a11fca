#pragma once

#include <cstdint>

class Settings;

/// Whether to show the makers' message to all players, written at `writtenAt`, after this login. Each message is shown
/// after three logins, from its date on. Call this once a login. Both times are Unix seconds.
bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now);
