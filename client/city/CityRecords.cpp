/*
 * Collects records of the shard being played, namely the history of its buildings and its glory
 * events, and starts battles from reports. The history functions build on one another: one fetches
 * the entries for a building ID and fills in names, and the rest widen it to all buildings or
 * filter its result by type. The lists are returned by value, and they are empty while no shard is
 * being played.
 */
#include "client/city/CityRecords.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/battle/ClientBattles.h"
#include "client/city/ShardHandling.h"
#include "client/comms/ReportsManager.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/texts/Comms.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"

namespace {

std::vector<ShardHistory> keepOnly(const std::vector<ShardHistory>& entries, ShardHistoryTypes type)
{
    return allWhere(entries, [type](const ShardHistory& entry) { return entry.type == type; });
}

}

std::vector<ShardHistory> GetShardCentreHistoryForBuildingID(const Client& client, int buildingID)
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return {};
    // The names are filled in on this local list, so the shard's own history stays as it is.
    // Entries whose user ID is 0 or negative keep the name they came with.
    std::vector<ShardHistory> entries = getShardHistory(*shard, buildingID);
    // Players have no forum in a town, so its history holds no names.
    if (ShardIdentifier::isResourceShard(shard->ShardID))
        for (ShardHistory& entry : entries)
            if (entry.userID > 0) entry.userName = client.user.names.getUserName(entry.userID);
    return entries;
}

std::vector<ShardHistory> GetShardCentreHistory(const Client& client)
{
    return GetShardCentreHistoryForBuildingID(client, kAllBuildings);
}

std::vector<ShardHistory> GetCentreHistoryByType(const Client& client, ShardHistoryTypes type)
{
    return keepOnly(GetShardCentreHistory(client), type);
}

std::vector<GloryAuditEntry> getCityGloryAuditInfo(const Client& client)
{
    std::vector<GloryAuditEntry> entries;
    const Shard* shard = client.shards.playingShard();
    if (!shard) return entries;
    for (const CityGloryInfo& event : getGloryDonationEvents(*shard)) {
        GloryAuditEntry& entry = entries.emplace_back();
        // Copies only the part that both types share. The fields that GloryAuditEntry adds are set
        // separately below.
        static_cast<CityGloryInfo&>(entry) = event;
        entry.userName = client.user.names.getUserName(event.userID);
        // Only thefts refer to another place worth looking up. If the empire's map doesn't know
        // the coordinates, the entry stays in the list and its shardID isn't set.
        if (event.eventType != GloryCityInfoEventTypes::steal) continue;
        if (const VillageMapData* place = client.empire.GetVillageMapDataFromXYID(event.shardXY))
            entry.shardID = place->shardID;
    }
    return entries;
}

void openBattleReport(Client& client, int64_t reportID, bool cameFromShard)
{
    // The full report is requested only if it is already here, so the function can go on with the
    // result at once. Otherwise the player gets an error with the report's number.
    const bool isRead = client.reports.isFullReportAvailable(reportID);
    const Report* report = isRead ? client.reports.getFullReport(reportID, Lifetime::forever(), {}) : nullptr;
    if (!report)
        return client.showError(ErrorCodes::ERROR_CODE_GENERIC_MISMATCHED_VALUES,
                                fill(Loc::Comms::key_ReportNotYetHere(), {std::to_string(reportID)}));
    if (!isBattleReport(report->reportType)) return;
    // A report that can't be decoded starts no battle and shows no message, just like a report of
    // another type above.
    if (const auto battle = ReportsCommonFunctions::DecodeBattleData(*report))
        client.battles.startFromReport(*battle, cameFromShard);
}

// Unused part of the agreed interface:

std::vector<ShardHistory> GetCentreHistoryForBuildingIDByType(const Client& client, int buildingID,
                                                              ShardHistoryTypes type)
{
    return keepOnly(GetShardCentreHistoryForBuildingID(client, buildingID), type);
}
