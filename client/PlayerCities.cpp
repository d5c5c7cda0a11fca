#include "client/PlayerCities.h"

#include "client/ClientContext.h"
#include "client/ClientUserData.h"

#include <algorithm>

void PlayerCities::importUserShardEntries(const std::vector<UserShardEntry>& entries)
{
    m_userShardEntries.clear();
    for (const UserShardEntry& entry : entries) {
        std::erase_if(m_userShardEntries, [&](const UserShardEntry& known) { return known.ShardID == entry.ShardID; });
        m_userShardEntries.push_back(entry);
    }
    m_user.context.notices.changed(Topic::Cities);
}

std::vector<int64_t> PlayerCities::getUserShardIDs() const
{
    std::vector<int64_t> ids;
    for (const UserShardEntry& entry : m_userShardEntries) ids.push_back(entry.ShardID);
    return ids;
}

int32_t PlayerCities::getUserShardPlayerID(int64_t shardID) const
{
    const auto entry = std::ranges::find(m_userShardEntries, shardID, &UserShardEntry::ShardID);
    return entry != m_userShardEntries.end() ? entry->thisPlayerID : -1;
}

void PlayerCities::setCityData(const std::optional<std::vector<PlayerCityData>>& cities)
{
    if (!cities) return;
    cityData = *cities;
    m_user.context.notices.changed(Topic::Cities);
}

const PlayerCityData* PlayerCities::GetCityDataFromShardID(int64_t shardID) const
{
    const auto city = std::ranges::find(cityData, shardID, &PlayerCityData::thisShardID);
    return city != cityData.end() ? &*city : nullptr;
}

int32_t PlayerCities::GetCityID(int64_t shardID) const
{
    const PlayerCityData* city = GetCityDataFromShardID(shardID);
    return city ? city->ID : -1;
}

int PlayerCities::NumPlayerCities() const { return int(std::ranges::count_if(cityData, isFounded)); }

std::vector<PlayerCityData> PlayerCities::getLostCityInfo() const
{
    std::vector<PlayerCityData> lost;
    std::ranges::copy_if(cityData, std::back_inserter(lost), [](const PlayerCityData& city) {
        return !isFounded(city) && city.lostShardID > 0 && toInt(city.lostReason) != 0;
    });
    return lost;
}

void PlayerCities::setExileInfo(const std::optional<std::vector<ExileInfo>>& exiles)
{
    if (exiles) m_exiles = *exiles;
}

void PlayerCities::setEvictionBlockInfo(const std::optional<std::vector<EvictionBlockInfo>>& blocks)
{
    if (blocks) m_evictionBlocks = *blocks;
}

/// The end that the first entry with a value names, unless it has passed.
template <class Entry, class Value>
static std::optional<DateTime> endOf(const std::vector<Entry>& entries, Value Entry::*member, Value value, DateTime now)
{
    const auto entry = std::ranges::find(entries, value, member);
    return entry != entries.end() && entry->expiry > now ? std::optional(entry->expiry) : std::nullopt;
}

std::optional<DateTime> PlayerCities::exileEnd(int32_t provinceID) const
{
    return endOf(m_exiles, &ExileInfo::provinceID, provinceID, m_user.context.serverClock.getCurrentSystemTime());
}

std::optional<DateTime> PlayerCities::evictionBlockEnd(int64_t shardID) const
{
    return endOf(m_evictionBlocks, &EvictionBlockInfo::shardID, shardID, m_user.context.serverClock.getCurrentSystemTime());
}

void PlayerCities::forget()
{
    cityData.clear();
    m_userShardEntries.clear();
    m_exiles.clear();
    m_evictionBlocks.clear();
    freeMigrateUsed = movedFromProtectedZone = false;
}
