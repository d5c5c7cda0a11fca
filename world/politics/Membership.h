#pragma once

#include "model/records/Alliances.h"

class World;
struct Citizen;

/// A player belongs to an alliance from now on; -1 = to none. His cities, his legions, his seat and the city that he
/// leads show it, and applications of his that are still open end.
void setAlliance(World& world, Citizen& citizen, int32_t allianceID);

/// Worlds of earlier programs kept people whose accounts had ended: nobody answers for them.
void dropStrangers(World& world);

/// After alliances have changed: whoever has come or gone is shown so wherever he is seen, and those whom it concerns
/// are told.
void spreadAllianceNews(World& world);

/// As this player may see it, with the present names: applications are for officers, and for who has applied.
Alliance describeAlliance(World& world, const Citizen& reader, const Alliance& alliance);
/// His own; none when he is in none.
std::optional<Alliance> describeOwnAlliance(World& world, const Citizen& citizen);
/// Where he waits for an answer; -1 = nowhere.
int32_t findAllianceAppliedTo(const World& world, const Citizen& citizen);

/// Applications that nobody has answered in time bring the alliance into its house.
DateTime nextHouseAnswer(const World& world);
void answerForHouses(World& world);
/// Alliances that have become too small leave their house.
void releaseSmallAlliances(World& world);

/// Tells the map who leads a city now, and by whose alliance it stands. After each change of leader: whoever has become
/// one or is none any more reads it, unless it was his own deed.
void showCityLeader(World& world, int64_t cityShardID, int64_t actorID = -1);
/// A person reads that he has come to an office of his city, or has lost it: he leads it, or is a deputy.
void tellOfOffice(World& world, int64_t cityShardID, int64_t userID, bool isLeader, bool isGained);
