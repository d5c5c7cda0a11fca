#pragma once

#include "base/Find.h"
#include "model/records/Cities.h"
#include "model/records/Users.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <ranges>

// Queries about a player's possessions.

/// Returns whether the card's time is over. It may be used up before: cardsActive() leaves such cards out, too.
inline bool isExpired(const InPlayAccountCard& card, DateTime now) { return card.endTime <= now; }

/// Returns whether the entry holds a city. Other entries are empty or remember a lost city.
inline bool isFounded(const PlayerCityData& suburb) { return suburb.thisShardID > 0; }
int countCities(const auto& player) { return int(std::ranges::count_if(player.cityData, isFounded)); }

/// The IDs of the player's cities, in the order of the list.
auto foundedCities(const auto& player)
{
    return player.cityData | std::views::filter(isFounded) | std::views::transform(&PlayerCityData::thisShardID);
}

/// Returns whether the player has the permission for this city. Further ones are bought.
inline bool isPermitted(const PlayerCityData& suburb) { return suburb.allowedProvinceLevel > 0; }
/// Returns whether the permission reaches as far as the provinces of this level.
inline bool isPermittedIn(int provinceLevel, const PlayerCityData& suburb)
{
    return provinceLevel >= kHomeland && provinceLevel <= suburb.allowedProvinceLevel;
}

constexpr auto kNoEvictionNotice = EvictionReasons(-1);
/// Returns whether the player has to leave this city.
inline bool hasEvictionNotice(const PlayerCityData& suburb)
{
    return isFounded(suburb) && suburb.evictionNoticeReason != kNoEvictionNotice;
}

/// These return an entry of the player's list, or nullptr: the one with this ID, or the suburb in this city.
auto* findSuburb(auto& player, int32_t cityID) { return findIn(player.cityData, cityID, &PlayerCityData::ID); }
auto* findSuburbAt(auto& player, int64_t cityShardID)
{
    return cityShardID > 0 ? findIn(player.cityData, cityShardID, &PlayerCityData::thisShardID) : nullptr;
}
/// Returns the PlayerCityData::ID of the player's suburb in this city; -1 = none.
int cityIDAt(const auto& player, int64_t cityShardID)
{
    const PlayerCityData* suburb = findSuburbAt(player, cityShardID);
    return suburb ? suburb->ID : -1;
}

/// Returns whether one of the player's cities stands at this place.
bool hasCityAt(const auto& player, int64_t shardID)
{
    return std::ranges::any_of(player.cityData, [=](const PlayerCityData& suburb) {
        return ShardIdentifier::isSamePlace(suburb.thisShardID, shardID);
    });
}

/// Returns the first city that the player hasn't lost, or -1 if there is none.
int64_t homeOf(const auto& player)
{
    const auto* city = findWhere(player.cityData, isFounded);
    return city ? city->thisShardID : -1;
}

// Unused part of the agreed interface:

constexpr int maxProvinceLevel = 4;
inline bool isAtMaxAllowedProvince(const PlayerCityData& suburb)
{
    return suburb.allowedProvinceLevel >= maxProvinceLevel;
}
// The `data` of a stored item can name a legion (low half) and a plan of that legion's fort (high half).
inline int32_t encodedLegionID(const TransientUserData& item) { return int32_t(item.data); }
inline int32_t encodedSetupID(const TransientUserData& item) { return int32_t(item.data >> 32 & 0x7FFFFFFF); }
