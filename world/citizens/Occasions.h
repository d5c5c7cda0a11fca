#pragma once

#include "base/DateTime.h"

#include <string>
#include <vector>

class World;
struct Citizen;

// What simulated citizens speak about. An occasion is the name of its texts in assets/texts/*/Neighbours.tsv without
// their number.

/// Returns what has happened to a player within a time, by the player's reports: in all cities, or in one of them.
constexpr int64_t kInAllCities = 0;
std::vector<std::string> listNews(World& world, const Citizen& person, DateTime::Duration time,
                                  int64_t cityShardID = kInAllCities);

/// Returns the name of a city, a village or another place on the empire map; "" for an empty place.
std::string nameOfPlace(const World& world, int64_t shardID);

/// Returns the raider who has robbed the player last within a time, in any city or in this one; nullptr = nobody.
const Citizen* findRaiderOf(World& world, const Citizen& person, DateTime::Duration time,
                            int64_t cityShardID = kInAllCities);

/// Returns the name of one of the texts about an occasion. They take turns for each reader.
std::string nextText(Citizen& reader, const std::string& occasion);
