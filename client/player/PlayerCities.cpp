/*
 * Holds three things the server tells about the player's cities: the slots, the entries for the
 * cities where the player lives, and the places where settling is barred. Slots, eviction blocks
 * and the flag of the free move are written to ClientUserData, while the entries and exiles stay
 * in this object. enter() fills everything from the login reply and forget() empties it again. New
 * entries also rebuild the homes of the collectors and can end their parties. Changes to entries
 * and slots are announced as Topic::Cities.
 */
#include "client/player/PlayerCities.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/actions/PlanningPermissions.h"
#include "model/empire/MapDefinition.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Belongings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

// `movedFromProtectedZone` is a reference to the user's own field, so enter() and forget() change
// that field when they assign to it.
PlayerCities::PlayerCities(ClientUserData& user) : movedFromProtectedZone(user.movedFromProtected), m_user(user)
{
    user.cityData.clear();  // a Player begins with empty entries; here the login brings the real ones
}

void PlayerCities::importUserShardEntries(const std::vector<UserShardEntry>& entries)
{
    // The entries are taken as the complete list: a city that is missing from them is no longer
    // one where the player lives.
    m_userShardEntries.clear();
    for (const UserShardEntry& entry : entries) put(m_userShardEntries, entry, &UserShardEntry::ShardID);
    // `explorerHomes` has an entry for each collector, also for those whose compound is in the vault.
    m_user.explorerHomes.clear();
    constexpr int kMaxCollectors = 100;  // so that a wrong number in a reply can't fill the memory
    for (const UserShardEntry& entry : m_userShardEntries) {
        // Repeats the city's ID once per collector: 3 collectors in city 7 add 7, 7, 7. The clamp
        // comes before the cast, since a negative number would become a huge size_t; -2 adds
        // nothing and 250 adds 100.
        const auto numCollectors = size_t(std::clamp(entry.numExplorers, 0, kMaxCollectors));
        m_user.explorerHomes.insert(m_user.explorerHomes.end(), numCollectors, entry.ShardID);
    }
    // When the player leaves a city, its parties of collectors are back at once.
    std::vector<Explorer> parties = m_user.Player::explorers;
    const auto hasLeft = [this](const Explorer& party) {
        return !contains(m_userShardEntries, party.ShardID, &UserShardEntry::ShardID);
    };
    // Works on a copy and hands the rest to import(), which also updates the empire map and sends
    // the notices. If no party was removed, none of that is needed.
    if (std::erase_if(parties, hasLeft) > 0) m_user.explorers.import(parties);
    m_user.context.notices.changed(Topic::Cities);
}

std::vector<int64_t> PlayerCities::getUserShardIDs() const
{
    return partOfEach(m_userShardEntries, &UserShardEntry::ShardID);
}

bool PlayerCities::isUserShard(int64_t shardID) const { return hasCityAt(m_user, shardID); }

void PlayerCities::setCityData(const List<PlayerCityData>& cities)
{
    if (!cities) return;
    m_user.cityData = *cities;
    // Must follow the assignment above, since the count is taken from the user's data. With `|=`
    // the flag stays set even if the player later has just one city.
    m_user.freeMigrateUsed |= NumPlayerCities() >= 2;  // a second city ends the right to the free move
    m_user.context.notices.changed(Topic::Cities);
}

const PlayerCityData* PlayerCities::GetCityDataFromShardID(int64_t shardID) const
{
    return findSuburbAt(m_user, shardID);
}

int32_t PlayerCities::GetCityID(int64_t shardID) const { return cityIDAt(m_user, shardID); }

int PlayerCities::NumPlayerCities() const { return countCities(m_user); }

std::vector<PlayerCityData> PlayerCities::getLostCityInfo() const
{
    return allWhere(m_user.cityData, [](const PlayerCityData& suburb) {
        // All three conditions count: a slot whose city was lost but which has a city again isn't
        // reported.
        return !isFounded(suburb) && suburb.lostShardID > 0 && suburb.lostReason != CityLostReasons::NotLost;
    });
}

std::vector<PlayerCityData> PlayerCities::getCityDataForUrbanPanel(bool dontAddNextEmptyCity) const
{
    const std::vector<PlayerCityData>& cities = m_user.cityData;
    std::vector<PlayerCityData> slots;
    bool isNewcomer = false;
    size_t next = 0;
    for (size_t i = 0; i < cities.size(); ++i) {
        // The slots needn't be permitted in one run, so the loop doesn't stop at the first closed
        // one.
        if (!isPermitted(cities[i])) continue;
        slots.push_back(cities[i]);
        isNewcomer |= isFounded(cities[i]) && ShardIdentifier::isFeedInShard(cities[i].thisShardID);
        // Ends up one past the last permitted slot. If slots 0 and 2 of five are permitted, the
        // result is 0, 2 and then 3, while 1 is left out. If none is permitted, slot 0 is added;
        // if the last one is, there is no next slot.
        next = i + 1;
    }
    // Newcomers leave the island before they can settle in a second city.
    if (!dontAddNextEmptyCity && !isNewcomer && next < cities.size()) slots.push_back(cities[next]);
    return slots;
}

void PlayerCities::setExileInfo(const List<ExileInfo>& exiles)
{
    if (exiles) m_exiles = *exiles;
}

void PlayerCities::setEvictionBlockInfo(const List<EvictionBlockInfo>& blocks)
{
    if (blocks) m_user.evictionBlockInfo = *blocks;
}

std::optional<DateTime> PlayerCities::exileEnd(int32_t provinceID) const
{
    const auto* exile = findIn(m_exiles, provinceID, &ExileInfo::provinceID);
    // An exile that expires exactly now is over. The null check comes first, so the next line
    // reads `exile` only if it was found.
    const bool isOver = !exile || exile->expiry <= m_user.context.serverClock.getCurrentSystemTime();
    return isOver ? std::nullopt : std::optional(exile->expiry);
}

void PlayerCities::enter(const LoginUserAccountToken_ReturnData& reply)
{
    importUserShardEntries(vectorOf(reply.userShardEntries));
    // Has to come before setCityData(), which may set the flag because of a second city; assigned
    // afterwards, the reply's value would overwrite that.
    m_user.freeMigrateUsed = reply.freeMigrateUsed;
    setCityData(reply.cityData);
    setExileInfo(reply.exileInfo);
    setEvictionBlockInfo(reply.evictionBlockInfo);
    movedFromProtectedZone = reply.movedFromProtected;
}

void PlayerCities::forget()
{
    m_user.cityData.clear();
    m_userShardEntries.clear();
    m_exiles.clear();
    m_user.evictionBlockInfo.clear();
    m_user.freeMigrateUsed = movedFromProtectedZone = false;
}

// Unused part of the agreed interface:

PlayerID PlayerCities::getUserShardPlayerID(int64_t shardID) const
{
    const UserShardEntry* entry = findIn(m_userShardEntries, shardID, &UserShardEntry::ShardID);
    return entry && entry->thisPlayerID > 0 ? PlayerID(entry->thisPlayerID) : PlayerID::Nobody;
}

int PlayerCities::getUrbanPointsForUpgrade(int32_t cityID) const
{
    const std::vector<PlayerCityData> suburbs = getCityDataForUrbanPanel();
    const PlayerCityData* suburb = findIn(suburbs, cityID, &PlayerCityData::ID);
    // A city that isn't among the panel's slots gets a level above kFrontier, so it takes the same
    // way out, -1, as one that has no further level.
    const int level = suburb ? nextPermission(*suburb) : kFrontier + 1;
    return level > kFrontier ? -1 : getRelocationPointCost(cityID, level);
}
