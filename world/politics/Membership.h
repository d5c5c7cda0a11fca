#pragma once

#include "model/records/Alliances.h"

class World;
struct Absence;
struct Citizen;
struct Place;

/// Returns the ID of the resident with the highest rank (the first of equal ones), or -1.
int64_t highestResident(const Place& city);

constexpr int32_t kNoAlliance = -1;  // as in records
/// Moves a player into an alliance, or out of it with kNoAlliance. The player's open applications end, and cities,
/// legions and the senate show the change.
void setAlliance(World& world, Citizen& citizen, int32_t allianceID);

/// Removes members whose accounts were deleted. Earlier versions left them in their alliances.
void removeDeletedMembers(World& world);

/// Called after changes of alliances: updates everything that shows the alliances of the players concerned, and sends
/// them reports.
void spreadAllianceNews(World& world);

/// Returns an alliance as `reader` may see it, with present names. Only officers and the applicant see an application.
Alliance describeAlliance(World& world, const Citizen& reader, const Alliance& alliance);
/// Returns nothing for a player without an alliance.
std::optional<Alliance> describeOwnAlliance(World& world, const Citizen& citizen);

/// Returns when the next unanswered application to a house will be accepted.
DateTime nextHouseAnswer(const World& world);
void acceptUnansweredApplications(World& world);
/// Postpones these answers by the time in which the server didn't run.
void postponeHouseAnswers(World& world, const Absence& absence);
/// Makes alliances leave their house when they have become too small.
void releaseSmallAlliances(World& world);

/// After this time without a call a player counts as absent for all offices.
constexpr auto kLongestAbsence = 10 * 24h;
/// Until then, a player is at the game.
constexpr auto kInGame = 10min;
/// Returns false for simulated citizens.
bool isPersonPresent(World& world, int64_t userID, DateTime::Duration longestAbsence = kLongestAbsence);
/// Takes absent princepes, and the duces among them, out of office if other persons are present, whom they would hold
/// up. Simulated citizens elect their leaders themselves.
void replaceAbsentLeaders(World& world);

/// Updates a city's leader, and the leader's alliance, on the empire map. Called after each change of either. The
/// former and the new leader get a report, except `actorID`, the player who made the change.
void updateCityLeader(World& world, int64_t cityShardID, int64_t actorID = -1);
/// Reports to a player that an office in a city was gained or lost: that of the leader, or of a deputy.
void reportOffice(World& world, int64_t cityShardID, int64_t userID, bool isLeader, bool isGained);
