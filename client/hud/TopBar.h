#pragma once

#include "model/rules/EconomyEnums.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

class ClientUserData;
class PlayerResearch;
class Shard;

// What the counters over the map say. Points and coins are named by their pseudo-commodity: fakeCoin, fakeCommandPoints
// …

struct TopBarCount {
    int64_t theNum = 0;
    std::string theString;  // "12.3K"
    double fill = -1;       // of what the player can hold; below 0: he can hold any amount

    bool operator==(const TopBarCount&) const = default;
};
TopBarCount GetShortTopBarCount(const ClientUserData& user, Commodities points);

/// Free teams and all: "1/2". No text where the player builds nothing.
TopBarCount countBuildTeams(const ClientUserData& user, const Shard* shard);

/// The figures behind a counter.
struct CounterInfo {
    std::string title;
    std::vector<std::pair<std::string, std::string>> rows;  // what it is, how much
    std::vector<std::string> advice;                        // cards that are in play, and how to get more

    bool operator==(const CounterInfo&) const = default;
};
/// Rates of a city are those of the one that is shown; none without it.
CounterInfo tellPoints(const ClientUserData& user, const Shard* shard, Commodities points);
CounterInfo tellBuildTeams(const ClientUserData& user, const Shard* shard);
/// Goods in the player's forum, and who uses them.
CounterInfo tellGoods(const ClientUserData& user, const Shard& shard, Commodities commodity);

/// 0 … 1 of the prestige that the next rank takes.
double rankUpProgress(const ClientUserData& user);
/// 0 … 1 of the research that runs; 0 without one.
double researchProgress(const ClientUserData& user, const PlayerResearch& research);
