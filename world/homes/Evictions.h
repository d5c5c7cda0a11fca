#pragma once

#include "base/DateTime.h"
#include "model/records/PoliticsCalls.h"

class Shard;
class World;
struct Absence;
struct Citizen;
struct PlayerCityData;

// Carries out the evictions that a city's council has decided. The evicted player's record holds the time.

/// Records that an action of the city's leader or deputy has begun or cancelled an eviction. Reports this to the player
/// concerned and to the council.
void announceEviction(World& world, const Citizen& actor, const CityLeaderActionParams& request,
                      const CityLeaderAction_ReturnData& reply);

/// Removes the notice of an eviction from the player's record of that city.
void clearEvictionNotice(PlayerCityData& suburb);

DateTime nextEviction(const Citizen& citizen);
void carryOutEvictions(World& world, Citizen& citizen);

/// Postpones the evictions of persons by an absence of the server.
void postponeEvictions(World& world, const Absence& absence);
/// Writes the time of the resident's eviction into a city that awakes.
void showEviction(const World& world, Shard& city, const Citizen& resident);

/// Writes the time of the resident's last activity into a city that awakes.
void recordActivityInWokenCity(const World& world, Shard& city, const Citizen& resident);
/// Writes the player's activity into the cities and cancels evictions for absence.
void recordActivity(World& world, Citizen& citizen);

/// Absent players keep their plots for a month, even if others need them.
constexpr auto kLongestIdleness = 30 * 24h;
/// Guests who have never done anything keep theirs for three days.
constexpr auto kLongestIdlenessOfGuests = 3 * 24h;

/// Frees plots on the newcomers' island, which has no evictions. Once every city there is inhabited, players absent for
/// a month lose their plots. They get another one when they return.
void clearAbsentNewcomers(World& island);

/// When a guest of the main world who has never done anything may lose the plot.
DateTime idleGuestDeadline(const Citizen& citizen);
/// Removes the guest, unless there are enough free plots. A guest who returns begins as on the first day.
void removeIdleGuest(World& world, Citizen& citizen);
void postponeIdleGuests(World& world, const Absence& absence);
