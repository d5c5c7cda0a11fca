/*
 * Compares the rewarded houses of players before and after a change of membership, and stores a
 * database row for those who lost theirs. The row holds the lost house and the time of the loss.
 * The listing later reads the rows younger than kMinMembership, so a claim expires by age without
 * being deleted.
 */
#include "world/politics/LostHouses.h"

#include "base/Find.h"
#include "model/politics/GloryRounds.h"
#include "world/World.h"

namespace {

Database& openTable(World& world)
{
    world.database().run("CREATE TABLE IF NOT EXISTS lostHouses (userID INTEGER PRIMARY KEY, worldID INTEGER,"
                         " house INTEGER, time INTEGER)");
    return world.database();
}

}

void changeHouse(World& world, const std::vector<Alliance>& alliances, int64_t deciderID,
                 const std::function<void()>& change)
{
    // Must be gathered before change() runs: `alliances` may be the world's own list, which the
    // change alters.
    std::map<int64_t, SenateGods> rewarded;
    for (const Alliance& alliance : alliances)
        for (const AllianceMember& member : membersOf(alliance))
            if (const SenateGods house = rewardedHouseOf(alliance, member, world.now());
                house != SenateGods::none && member.UserID != deciderID)
                rewarded[member.UserID] = house;
    change();
    if (rewarded.empty()) return;
    // Whoever is still in the same house, even through another alliance, has lost nothing. Members
    // without a noted house are unaffected, as erasing a missing key does nothing.
    for (const Alliance& alliance : world.alliances.alliances)
        for (const AllianceMember& member : membersOf(alliance))
            if (valueFor(rewarded, member.UserID, SenateGods::none) == HouseIDForClient(alliance))
                rewarded.erase(member.UserID);
    // userID is the primary key, so a newer loss replaces an older one.
    for (const auto& [userID, house] : rewarded)
        openTable(world).run("INSERT OR REPLACE INTO lostHouses (userID, worldID, house, time) VALUES (?, ?, ?, ?)",
                             userID, world.plan.worldID, toInt(house), world.now().ticks);
}

std::map<int64_t, SenateGods> listLostHouses(World& world)
{
    std::map<int64_t, SenateGods> houses;
    Database::Rows rows = openTable(world).rows("SELECT userID, house FROM lostHouses WHERE worldID = ? AND time > ?",
                                                world.plan.worldID, (world.now() - kMinMembership).ticks);
    while (rows.next()) houses[rows.number(0)] = SenateGods(rows.number(1));
    return houses;
}
