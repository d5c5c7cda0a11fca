/*
 * Describes a legion with its research, rank and opponent, and turns it into formations for the
 * attacker and an army for the defender. exportData() and importData() carry the same fields
 * through a text in a fixed order, so a change to one needs the same change to the other and to
 * the ready armies, which are stored in that form. The map type selects a row of a table, which
 * decides the opponent and the highest level.
 */
#include "battle/TestArmy.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr int kDebugMap = 5;
// Applies to the debug map in place of mapLevel, and lies above the 50 that highestMapLevel()
// allows there.
constexpr int kDebugLevel = 60;

// The columns: `mapType` (a number for exportData()), name, kind, variant, race
constexpr TestArmy::Map kMaps[] = {{0, "Hut A", MapSetupTypes::Hut, 0, eRace::Germanic},
                                   {1, "Hut B", MapSetupTypes::Hut, 1, eRace::Germanic},
                                   {2, "Army A", MapSetupTypes::Army, 0, eRace::Germanic},
                                   {3, "Army B", MapSetupTypes::Army, 1, eRace::Germanic},
                                   {4, "Circles", MapSetupTypes::StoneCircle, 0, eRace::Germanic},
                                   {kDebugMap, "Debug", MapSetupTypes::Hut, 0, eRace::Germanic},
                                   {6, "Hut C", MapSetupTypes::Hut, 2, eRace::Germanic},
                                   {7, "Army C", MapSetupTypes::Army, 2, eRace::Germanic},
                                   {8, "Hut D", MapSetupTypes::Hut, 3, eRace::Germanic},
                                   {9, "Army D", MapSetupTypes::Army, 3, eRace::Germanic},
                                   {20, "Army A", MapSetupTypes::Army, 0, eRace::ItalianPirates},
                                   {21, "Army B", MapSetupTypes::Army, 1, eRace::ItalianPirates},
                                   {22, "Hut A", MapSetupTypes::Hut, 0, eRace::ItalianPirates},
                                   {23, "Hut B", MapSetupTypes::Hut, 1, eRace::ItalianPirates}};

// In the form of exportData()
constexpr const char* kReadyArmies[] = {
    ":1,1,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,2,0,0,0,0,1,0,4,0,0,0,0,0,3,2,0,0,0,1,8,2,5,",
    ":1,6,6,0,0,0,0,0,0,0,0,0,0,0,0,0,0,3,0,0,0,0,1,0,5,0,0,0,0,0,4,3,0,0,1,1,10,0,6,",
    ":2,2,2,0,0,0,0,0,0,0,0,0,0,0,0,0,0,4,1,0,0,0,3,0,6,0,0,0,0,0,5,4,0,0,1,2,15,0,7,",
    ":2,2,2,13,0,0,0,0,0,0,0,0,0,0,0,0,0,7,3,0,0,0,5,0,8,0,0,0,0,1,9,7,1,0,3,4,25,0,13,",
    ":2,2,2,2,4,4,0,0,0,0,0,0,0,0,0,0,0,13,9,0,2,0,11,0,14,0,0,0,0,5,17,13,5,1,7,9,50,0,19,",
    ":2,2,2,4,4,3,13,0,0,0,0,0,0,0,0,0,0,25,22,4,11,0,24,0,18,6,0,0,0,13,34,25,12,7,16,19,100,0,32,",
    ":3,3,3,3,3,13,13,5,5,0,0,0,0,0,0,0,0,38,34,12,19,1,36,0,21,12,0,0,0,21,50,38,19,13,24,29,150,0,38,",
    ":5,5,13,3,3,12,12,9,9,13,0,0,0,0,0,0,0,50,50,50,50,36,50,0,35,50,0,0,17,50,50,50,50,50,50,50,250,0,41,",
    ":5,5,13,3,3,12,12,9,9,13,3,3,0,0,0,0,0,50,50,50,50,36,50,0,35,50,0,0,17,50,50,50,50,50,50,50,500,0,46,",
    ":12,12,12,12,12,12,9,9,13,13,13,13,5,5,5,5,0,50,50,50,50,50,50,0,48,50,0,0,50,50,50,50,50,50,50,50,1000,0,50,",
    ":9,9,9,9,9,9,9,9,9,9,9,9,9,9,9,9,0,2,0,0,0,0,1,0,4,30,0,0,0,0,30,30,30,30,30,30,8,2,5,"};

/// Returns the numbers between the commas; unreadable ones are 0.
std::vector<int> numbersIn(std::string_view text)
{
    if (const size_t begin = text.find(':'); begin != text.npos) text.remove_prefix(begin + 1);
    auto numbers = partOfEach(split(text, ','), [](std::string_view part) { return numberIn<int>(part).value_or(0); });
    numbers.pop_back();  // a comma follows each number, even the last one
    return numbers;
}

}

// Entries without troops leave no gap: the entries 2, 0, 4 yield two formations, so a formation's
// index can differ from that of its entry.
std::vector<Cohort_FormationSetup> TestArmy::createFormations() const
{
    std::vector<Cohort_FormationSetup> formations;
    for (const int troop : troops)
        if (troop > 0) fillCohort(formations.emplace_back(), TroopTypes(troop));
    return formations;
}

// The legate costs nothing. The sum is rounded once at the end, so fractions add up: two cohorts
// of 10.4 coins cost 21, not 20.
int TestArmy::attackCost() const
{
    float cost = 0;
    for (const int troop : troops)
        if (troop > 0 && eTroopType(troop) != eTroopType::romanLegate)
            cost += float(getFormationNumTroops(eTroopType(troop))) * getTroopCoinCost(eTroopType(troop), researches);
    return int(std::lround(cost));
}

std::string TestArmy::exportData() const
{
    std::string text = ":";
    const auto add = [&text](int number) { text += std::to_string(number) + ","; };
    std::ranges::for_each(troops, add);
    std::for_each_n(researches.begin(), kAttackerResearches, add);
    for (const int number : {rank, mapType, mapLevel}) add(number);
    return text;
}

bool TestArmy::importData(std::string_view text, bool withMap)
{
    const std::vector<int> numbers = numbersIn(text);
    const size_t numRemaining = withMap ? 3 : 1;  // the rank, and the type and level of the map
    // Checked before the first assignment, so a text that is too short leaves the army as it was.
    // Surplus numbers are accepted, which lets a text with a map be read without it.
    if (numbers.size() < troops.size() + kAttackerResearches + numRemaining) return false;
    auto next = numbers.begin();
    for (int& troop : troops) {
        const auto type = eTroopType(*next++);
        // A legate, or a type that players can't attack with, becomes an empty entry instead of
        // making the import fail.
        const bool isCohort =
            isValidPlayerAttackTroopType(type, /*barbsAttacking=*/false) && type != eTroopType::romanLegate;
        troop = isCohort ? toInt(type) : 0;
    }
    // Level 50, which occurs in the ready armies, becomes 30 here.
    for (size_t i = 0; i < kAttackerResearches; ++i) researches[i] = std::clamp(*next++, 0, kHighestLevel);
    rank = std::max(0, *next++);
    if (!withMap) return true;
    const int readMapType = *next++;
    const bool isKnown = contains(kMaps, readMapType, &Map::mapType);
    mapType = isKnown ? readMapType : 0;
    // Must follow the assignment of mapType, on which highestMapLevel() depends: a level of 50
    // stays 50 for a hut but becomes 10 for a stone circle.
    mapLevel = std::clamp(*next, 1, highestMapLevel());
    return true;
}

// A research without a slot in battles has a negative index and is skipped; a slot that no
// research fills stays 0.
TestArmy::Levels TestArmy::getResearchRanks(int rank)
{
    Levels levels{};
    for (const Researches research : allResearches())
        if (const int slot = GetBattleResearchIndexFromResearch(research); slot >= 0)
            levels[slot] = std::clamp(getResearchRankAtRank(research, rank), 0, kHighestLevel);
    return levels;
}

void TestArmy::capToRank()
{
    const auto caps = getResearchRanks(rank);
    // With a cap of 3, level 5 drops to 3 and level 2 stays, whereas setToRank() would raise it to
    // 3.
    for (size_t i = 0; i < caps.size(); ++i) researches[i] = std::min(researches[i], caps[i]);
}

std::span<const TestArmy::Map> TestArmy::maps() { return kMaps; }

const TestArmy::Map& TestArmy::map() const
{
    const auto* found = findIn(kMaps, mapType, &Map::mapType);
    // The type isn't an index, as the numbers jump from 9 to 20; an unknown one falls back to the
    // first map.
    return found ? *found : kMaps[0];
}

int TestArmy::highestMapLevel() const
{
    constexpr int kHighestCircle = 10;
    constexpr int kHighestArmyOrHut = 50;
    return map().setup == MapSetupTypes::StoneCircle ? kHighestCircle : kHighestArmyOrHut;
}

std::optional<ShardArmy_Army> TestArmy::enemy() const
{
    using namespace SBattleMapDefinitions;
    const int level = mapType == kDebugMap ? kDebugLevel : mapLevel;
    // The levels passed on begin at 0, so level 1 becomes 0 and the debug map gets 59.
    return createShardArmy(getMapSetupID(level - 1, map().setup, map().variant, map().race));
}

std::span<const TestArmy> readyArmies()
{
    // Built on the first call and kept until the program ends, so the returned span stays valid.
    // An army whose text can't be imported is left out.
    static const std::vector<TestArmy> kArmies = [] {
        std::vector<TestArmy> armies;
        for (const char* text : kReadyArmies)
            if (!armies.emplace_back().importData(text, /*withMap=*/true)) armies.pop_back();
        return armies;
    }();
    return kArmies;
}

}
