#pragma once

#include "battle/BattleVocabulary.h"
#include "model/records/Armies.h"
#include "model/records/Legions.h"

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace battle {

/// An army to try out, how far it is researched, and whom it meets.
struct TestArmy {
    static constexpr int kHighestLevel = 30;

    std::array<int, 16> troops{};  // a cohort each, by eTroopType; 0 = none
    std::array<int32_t, 21> researches{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};  // by troop, then by power
    int rank = 1;
    int mapType = 0;  // of maps()
    int mapLevel = 1;

    /// Full cohorts for all places that have troops.
    std::vector<Cohort_FormationSetup> createFormations() const;
    /// What attacking with all of them costs, in denarii.
    int attackCost() const;

    /// ":1,1,0, … 8,2,5," to copy, and back. False when the text lacks figures; nothing is changed then.
    std::string exportData() const;
    [[nodiscard]] bool importData(std::string_view text, bool withMap);

    /// The highest levels that a player of this rank can have.
    static std::array<int32_t, 21> getResearchRanks(int rank);
    void capToRank();
    void setToRank() { researches = getResearchRanks(rank); }

    struct Map {
        int mapType;
        const char* name;
        MapSetupTypes setup;
        int variant;
        eRace race;
    };
    static std::span<const Map> maps();
    const Map& map() const;
    /// Stone circles have ten levels; the army for debugging has but one.
    int highestMapLevel() const;
    /// None where nobody waits.
    std::optional<ShardArmy_Army> enemy() const;
};

/// Ready armies: each a step in the life of a legion, from its first camp to its last, and one of velites alone.
std::span<const TestArmy> readyArmies();

}
