#pragma once

#include "model/rules/EconomyEnums.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

class ClientUserData;
class PlayerResearch;
class Shard;

// The texts of the counters over the map. Points and coins are identified by their pseudo-commodity: fakeCoin,
// fakeCommandPoints …

struct TopBarCount {
    int64_t theNum = 0;
    std::string theString;  // for example "12.34K"
    double fill = -1;       // part of the cap, 0 to 1; below 0 = there is no cap

    bool operator==(const TopBarCount&) const = default;
};
TopBarCount GetShortTopBarCount(const ClientUserData& user, Commodities points);

/// Free teams and their total: "1/2". Empty where the player can't build.
TopBarCount countBuildTeams(const ClientUserData& user, const Shard* shard);

/// The details of a counter.
struct CounterInfo {
    std::string title;
    std::vector<std::pair<std::string, std::string>> rows;  // label and value
    std::vector<std::string> advice;                        // hints on how to get more

    bool operator==(const CounterInfo&) const = default;
};
/// Coins, prestige and senate points are earned in cities: their rates are those of the displayed city, and are left
/// out without one.
CounterInfo describePoints(const ClientUserData& user, const Shard* shard, Commodities points);
CounterInfo describeBuildTeams(const ClientUserData& user, const Shard* shard);
/// The details of a commodity in the player's forum, and the buildings that use it.
CounterInfo describeGoods(const ClientUserData& user, const Shard& shard, Commodities commodity);

/// How much of the prestige for the next rank the player has, 0 to 1.
double rankUpProgress(const ClientUserData& user);
/// The progress of the current research, 0 to 1; 0 without one.
double researchProgress(const ClientUserData& user, const PlayerResearch& research);
