#pragma once

#include <cstdint>

class Settings;

/// Whether the makers' message to all players, written at `writtenAt`, is due with this login: each one is shown with
/// three of them, once its time has come. Asked once a login. Both times are Unix seconds.
bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now);
