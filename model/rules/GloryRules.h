#pragma once

#include "base/DateTime.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/GameSettings.h"
#include "model/rules/SenateEnums.h"
#include "model/rules/ShardTypes.h"

#include <cstdint>
#include <span>
#include <vector>

// Glory that places yield and that cities donate to the houses of the gods.

/// Glory per day. For a city it depends on the band of its level (see getCityLevelBand), for other places on the
/// region, and for strongholds also on their state.
int GetGloryPerDayFromShardTypeAndLevel(ShardType type, ProvinceZones region, int cityLevelBand, strongholdState state);
/// The glory that a city can keep, by the rank of the building that keeps it, the column.
int getGloryCapFromCityForumLevel(int columnRank);

/// Multiples of ten percent, from 10 to 100.
constexpr bool IsGloryDonationPercentageValid(int percent)
{
    return percent >= GameSettings::GLORY_MIN_DONATION_PERCENTAGE &&
           percent <= GameSettings::GLORY_MAX_DONATION_PERCENTAGE && percent % 10 == 0;
}
/// Larger shares take longer to deliver.
int getGloryDurationFromPercentInHours(int percent);
inline int64_t getGloryDurationFromPercentInMS(int percent)
{
    return getGloryDurationFromPercentInHours(percent) * 1h / 1ms;
}
constexpr int64_t getGloryDonationCooldownDurationInMS()
{
    return GameSettings::GLORY_DONATION_COOLDOWN_MINUTES * 1min / 1ms;
}
constexpr int GetNumGloryToDeliverBasedOnPercentage(int total, int percent)
{
    return int(int64_t{total} * percent / 100);
}
constexpr int GetNumGloryToGivePerHouseBasedOnPercentage(int total, int percent, int numHouses)
{
    return numHouses > 0 ? GetNumGloryToDeliverBasedOnPercentage(total, percent) / numHouses : 0;
}
constexpr bool HasEnoughGloryToDistributeAcrossAllHouses(int total, int numHouses, int percent)
{
    return GetNumGloryToDeliverBasedOnPercentage(total, percent) >= numHouses;
}

// The houses that receive a donation are stored as one bit for each god.
uint8_t createGloryDonationByte(std::span<const SenateGods> houses);
std::vector<SenateGods> getGloryDonationHousesFromByte(uint8_t houses);
