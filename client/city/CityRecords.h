#pragma once

#include "model/city/CityHistory.h"
#include "model/city/Glory.h"

class Client;

// The history of the displayed city. Without a city the lists are empty.

/// Gifts, upgrades and openings, newest first: of the whole city, or of one building.
std::vector<ShardHistory> GetShardCentreHistory(const Client& client);
std::vector<ShardHistory> GetShardCentreHistoryForBuildingID(const Client& client, int buildingID);
std::vector<ShardHistory> GetCentreHistoryByType(const Client& client, ShardHistoryTypes type);

/// A change of the city's glory.
struct GloryAuditEntry : CityGloryInfo {
    int64_t shardID = -1;  // for raids: the raiders' place, if the player knows it
    std::string userName;
};
std::vector<GloryAuditEntry> getCityGloryAuditInfo(const Client& client);

/// Replays the battle of a report. The report must have been read; otherwise the player gets a message.
/// `cameFromShard`: the player returns to the city afterwards, not to the empire map.
void openBattleReport(Client& client, int64_t reportID, bool cameFromShard = true);

// Unused part of the agreed interface:

std::vector<ShardHistory> GetCentreHistoryForBuildingIDByType(const Client& client, int buildingID,
                                                              ShardHistoryTypes type);
