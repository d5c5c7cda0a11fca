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

/// An army of the test program, its research, and its enemy.
struct TestArmy {
    static constexpr int kHighestLevel = 30;

    std::array<int, 16> troops{};  // one cohort each, as eTroopType; 0 = none
    /// Research levels in the order of BattleSetup::attackersResearch
    using Levels = std::array<int32_t, 21>;
    /// At first all troops and the first two powers have level 1; the other powers aren't researched.
    Levels researches{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1};
    int rank = 1;
    int mapType = 0;  // Map::mapType of one of maps()
    int mapLevel = 1;

    /// Returns full cohorts for all entries with troops.
    std::vector<Cohort_FormationSetup> createFormations() const;
    /// The price of an attack with the whole army, in coins.
    int attackCost() const;

    /// Convert to and from a text such as ":1,1,0, … 8,2,5,": the troops, the researches, the rank, the type and level
    /// of the map. importData() returns false and changes nothing if numbers are missing. Without `withMap` the map
    /// stays.
    std::string exportData() const;
    [[nodiscard]] bool importData(std::string_view text, bool withMap);

    /// Returns the highest levels that a player of this rank can have.
    static Levels getResearchRanks(int rank);
    /// Lowers levels that are too high for the rank.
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
    /// Stone circles have ten levels.
    int highestMapLevel() const;
    /// Returns nothing if the map has no army.
    std::optional<ShardArmy_Army> enemy() const;
};

/// Predefined armies: typical legions from the beginning to the end of the game, and one that consists of velites.
std::span<const TestArmy> readyArmies();

}
