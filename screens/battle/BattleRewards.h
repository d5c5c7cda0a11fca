#pragma once

#include "battle/Battle.h"

#include <string>
#include <vector>

struct DoBattle_ReturnData;

/// An entry of the result screen.
struct BattleEndEntry {
    std::string sprite;
    std::string amount;
    std::string description;
    std::string banner;  // for glory: picture of the god whose house gets it
    std::string hint;    // explains `sprite`
    bool operator==(const BattleEndEntry&) const = default;
};

struct BattleRewards {
    std::vector<BattleEndEntry> items;
    bool wasForumFull = false;  // a part of the goods was lost
};
BattleRewards rewardsOf(const DoBattle_ReturnData& result);
/// Returns the losses by type of troops.
std::vector<BattleEndEntry> lossesOf(const std::vector<battle::BattleResults>& results);
