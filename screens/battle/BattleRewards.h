#pragma once

#include "battle/Battle.h"

#include <string>
#include <vector>

struct DoBattle_ReturnData;

/// An item of the result screen.
struct BattleEndEntry {
    std::string sprite;
    std::string amount;
    std::string description;
    std::string banner;  // the house that gets it
    std::string hint;    // what the picture means
    bool operator==(const BattleEndEntry&) const = default;
};

struct BattleRewards {
    std::vector<BattleEndEntry> items;
    bool wasForumFull = false;  // some of it did not fit
};
BattleRewards rewardsOf(const DoBattle_ReturnData& result);
/// Who fell, by kind of troops.
std::vector<BattleEndEntry> lossesOf(const std::vector<battle::BattleResults>& results);
