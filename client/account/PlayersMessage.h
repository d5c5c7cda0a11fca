#pragma once

#include <cstdint>

class Settings;

/// Returns whether to show the makers' message to all players after this login. Each message is shown at the first
/// three logins after its date `writtenAt`. Each call counts as a login. Both times are Unix seconds.
bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now);
