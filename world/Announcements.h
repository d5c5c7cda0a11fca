#pragma once

#include <filesystem>

class Worlds;

/// Reads the operator's files in the worlds' folder: a planned downtime, web pages for all players and addresses of own
/// pages. world/README.md describes them. All are optional and can change at any time, so this is called every minute.
/// Unreadable lines are logged.
void readAnnouncements(Worlds& worlds, const std::filesystem::path& folder);
