#pragma once

#include "model/city/CityHistory.h"
#include "model/city/Glory.h"

class Client;

// What the books of the city tell that is played. Without a city they are empty.

/// Gifts, upgrades and openings, the newest first: of the whole city, or of one building.
std::vector<ShardHistory> GetShardCentreHistory(const Client& client);
std::vector<ShardHistory> GetShardCentreHistoryForBuildingID(const Client& client, int buildingID);
std::vector<ShardHistory> GetCentreHistoryByType(const Client& client, ShardHistoryTypes type);

/// What became of the city's glory.
struct GloryAuditEntry : CityGloryInfo {
    int64_t shardID = -1;  // raids: where the raiders came from, if the player knows the place
    std::string userName;
};
std::vector<GloryAuditEntry> getCityGloryAuditInfo(const Client& client);

/// Shows the battle of a report once more. The report must have been read; whoever asks is told when it hasn't.
void openBattleReport(Client& client, int64_t reportID, bool cameFromShard = true);

// The game doesn't use this yet.

std::vector<ShardHistory> GetCentreHistoryForBuildingIDByType(const Client& client, int buildingID,
                                                              ShardHistoryTypes type);
