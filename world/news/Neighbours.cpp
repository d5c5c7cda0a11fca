#include "world/news/Neighbours.h"

#include "base/Texts.h"
#include "model/city/CityHistory.h"
#include "model/rules/Reports.h"
#include "world/World.h"
#include "world/empire/Territory.h"

#include <set>

void reportToNeighbours(World& world, int64_t cityShardID, const Citizen& actor, Report report)
{
    setOther(report, actor);
    reportToResidents(world, cityShardID, report.reportType, cityShardID, report, &actor);
}

void addToChat(World& world, Shard& city, const Citizen& speaker, const std::string& message)
{
    ChatEntry line{.shardID = city.ShardID,
                   .userID = speaker.userID,
                   .userName = speaker.userName,
                   .message = message,
                   .date = world.now()};
    world.letters.addChatLine(line);
    ShardVariables variables = city.variables();
    // Tells the clients that there is a new line.
    variables.set_VAR4_Num_Chat_Messages(variables.VAR4_Num_Chat_Messages() + 1);
}

void reportToDonors(World& world, const Shard& shard, const Citizen& actor, const Building& building)
{
    std::set<int64_t> donors;
    // The history is newest first: this upgrade, the donations for it, then the previous upgrade, whose player may have
    // left the city.
    bool hasSeenUpgrade = false;
    for (const ShardHistory& entry : getShardHistory(shard, building.buildingID, HiddenEntries::Include)) {
        if (entry.type == ShardHistoryTypes::Upgrade) {
            if (hasSeenUpgrade) break;
            hasSeenUpgrade = true;
        }
        if (entry.type != ShardHistoryTypes::Donation) continue;
        // A city's entries name the donor by the slot, a town's by the user ID.
        const auto slot = shard.getShardResourcePtr(entry.forumSlotID);
        donors.insert(slot ? slot->SR8_UserID() : entry.userID);
    }
    Report report;
    report.reportType = typeOf(MoreReportTypes::City_DonationUsed);
    report.shardID = shard.ShardID;
    report.mapX = building.X();
    report.mapY = building.Y();
    report.reportData1 = toInt(building.Type());
    report.reportData2 = building.buildingUpgradeRank();
    for (const int64_t userID : donors)
        if (const Citizen* donor = world.citizens.read(userID)) addPart(report.dataString, ", ", donor->userName);
    setOther(report, actor);
    donors.erase(actor.userID);
    for (const int64_t userID : donors)
        if (Citizen* donor = world.citizens.find(userID)) world.reports.writeNews(*donor, report, world.now());
}
