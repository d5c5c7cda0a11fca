/*
 * Converts a defending army to and from its byte form and derives figures from it: damage, living
 * troops, health and an attacking legion. ToArray and FromArray must walk the same fields in the
 * same order, since the bytes carry no names. Code that works with the damage of single troops
 * reads it through damageOf, which limits it to kFullDamage, while isDamaged looks at the raw
 * bytes. An army from emptyArmy can take cohorts through addCohort at once.
 */
#include "model/records/ArmyBytes.h"

#include "base/ByteStream.h"
#include "base/ValueAt.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <array>
#include <ranges>

namespace {

constexpr size_t kCohortSize = 5 + kTroopsWithDamage;  // bytes: five fields and the damage

constexpr size_t kBuildingSize = std::size(kBuildingLists);  // bytes: one in each list

/// Troops without a damage value are unhurt.
int damageOf(const ShardArmy_Cohorts& cohort, size_t troop)
{
    // A value above kFullDamage counts as dead, so callers can subtract the result from
    // kFullDamage without going below zero.
    return std::min(valueAt(elementsOf(cohort.damage), troop), kFullDamage);
}

}

Bytes ToArray(const ShardArmy_Army& army)
{
    // buildings_Type sets the number of buildings. The other lists are written to the same length,
    // so the reader needs just one count.
    const size_t numBuildings = elementsOf(army.buildings_Type).size();
    ByteWriter bytes;
    bytes.int64(army.shardID).int32(army.armyID).int16(army.armyMapID).int16(int16_t(numBuildings));
    for (const auto list : kBuildingLists) {
        const auto values = elementsOf(army.*list);
        for (size_t i = 0; i < numBuildings; ++i) bytes.uint8(valueAt(values, i));
    }
    bytes.uint8(uint8_t(elementsOf(army.cohorts).size()));
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts)) {
        bytes.uint8(cohort.cohortID).uint8(cohort.type).uint8(cohort.level).uint8(cohort.x).uint8(cohort.y);
        for (size_t troop = 0; troop < kTroopsWithDamage; ++troop) bytes.uint8(uint8_t(damageOf(cohort, troop)));
    }
    // A plain return would copy the member of a local object, so it is moved explicitly.
    return std::move(bytes.bytes);
}

std::optional<ShardArmy_Army> FromArray(std::span<const uint8_t> bytes)
{
    ByteReader reader(bytes);
    ShardArmy_Army army;
    army.shardID = reader.int64();
    army.armyID = reader.int32();
    army.armyMapID = reader.int16();
    const size_t numBuildings = reader.count(/*width=*/sizeof(int16_t), /*smallestItem=*/kBuildingSize);
    for (const auto list : kBuildingLists) {
        Bytes& values = (army.*list).emplace(numBuildings);
        for (uint8_t& value : values) value = reader.uint8();
    }
    army.cohorts.emplace(reader.count(/*width=*/sizeof(uint8_t), /*smallestItem=*/kCohortSize));
    for (ShardArmy_Cohorts& cohort : *army.cohorts) {
        for (uint8_t* value : {&cohort.cohortID, &cohort.type, &cohort.level, &cohort.x, &cohort.y})
            *value = reader.uint8();
        // The byte form has a fixed number of damage values, so a cohort written without a damage
        // list comes back with one full of zeros.
        cohort.damage.emplace(kTroopsWithDamage);
        for (uint8_t& value : *cohort.damage) value = reader.uint8();
    }
    // The reads above aren't checked one by one: the reader remembers a failure, and the partly
    // filled army is then dropped.
    return reader.failed() ? std::nullopt : std::optional(std::move(army));
}

// Creates the lists themselves, since addCohort dereferences `cohorts` without a check.
ShardArmy_Army emptyArmy()
{
    ShardArmy_Army army;
    army.cohorts.emplace();
    for (const auto list : kBuildingLists) (army.*list).emplace();
    return army;
}

ShardArmy_Cohorts& addCohort(ShardArmy_Army& army, uint8_t type, uint8_t x, uint8_t y, uint8_t level)
{
    // The ID is the cohort's position in the list, so the third cohort gets 2. `damage` stays
    // unset, which damageOf treats as unhurt.
    const auto cohortID = uint8_t(army.cohorts->size());
    return army.cohorts->emplace_back(
        ShardArmy_Cohorts{.cohortID = cohortID, .type = type, .level = level, .x = x, .y = y});
}

bool isDamaged(const ShardArmy_Army& army)
{
    const auto isHurt = [](uint8_t damage) { return damage != 0; };
    return std::ranges::any_of(elementsOf(army.buildings_Damage), isHurt) ||
           std::ranges::any_of(elementsOf(army.cohorts), [&](const ShardArmy_Cohorts& cohort) {
               return std::ranges::any_of(elementsOf(cohort.damage), isHurt);
           });
}

int countLiving(const ShardArmy_Cohorts& cohort)
{
    int living = 0;
    // The loop runs over the formation's troops, not over the damage list. With 4 troops and the
    // damage {100, 40}, the last two have no value and count as unhurt, so 3 are living.
    for (int troop = 0; troop < getFormationNumTroops(eTroopType(cohort.type)); ++troop)
        if (damageOf(cohort, size_t(troop)) < kFullDamage) ++living;
    return living;
}

// Unused part of the agreed interface:

namespace {

constexpr size_t kNumBasicTypes = 14;  // troop types without their variants

/// `research` begins with the levels of the basic troops. An unknown level (0) becomes 1. All levels behind the basic
/// troops become the average of the known levels.
void fillResearch(std::vector<int32_t>& research)
{
    int sum = 0;
    int numKnown = 0;
    // Levels 4, 0 and 7 with zeros behind them give the sum 11 and numKnown 2, so the average is
    // 11 / 2 = 5 in whole numbers. The 0 becomes 1 without affecting it.
    for (int32_t& level : research) {
        sum += level;
        if (level == 0) level = 1;
        else ++numKnown;
    }
    const int average = numKnown > 0 ? std::max(1, sum / numKnown) : 1;
    std::ranges::fill(research | std::views::drop(kNumBasicTypes), average);
}

}

ArmyHps getHps(const ShardArmy_Army& army)
{
    ArmyHps hps;
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts)) {
        const int troops = getFormationNumTroops(eTroopType(cohort.type));
        const float healthOfOne = getMaxHPS(eTroopType(cohort.type), cohort.level);
        hps.maximum += healthOfOne * float(troops);
        for (int troop = 0; troop < troops; ++troop) {
            const int damage = damageOf(cohort, size_t(troop));
            // Unhurt troops count fully, without rounding.
            hps.current += damage == 0 ? healthOfOne : healthOfOne * float(kFullDamage - damage) / kFullDamage;
        }
    }
    return hps;
}

std::optional<Bytes> getInvasionDamage(const ShardArmy_Army& army)
{
    if (!isDamaged(army)) return {};
    // The buildings come first, then kTroopsWithDamage bytes per cohort. applyInvasionDamage takes
    // the bytes apart in the same order.
    Bytes damage = vectorOf(army.buildings_Damage);
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts))
        for (size_t troop = 0; troop < kTroopsWithDamage; ++troop) damage.push_back(uint8_t(damageOf(cohort, troop)));
    return damage;
}

void applyInvasionDamage(ShardArmy_Army& army, std::span<const uint8_t> damage)
{
    const size_t numBuildings = elementsOf(army.buildings_Damage).size();
    // The length has to fit exactly before anything is changed: 2 buildings and 3 cohorts with 4
    // values each need 2 + 12 = 14 bytes. This also keeps the copies below within the span.
    if (damage.empty() || damage.size() != numBuildings + elementsOf(army.cohorts).size() * kTroopsWithDamage) return;
    // The number is also 0 if the list is unset, and then it must not be dereferenced.
    if (numBuildings > 0) army.buildings_Damage->assign(damage.begin(), damage.begin() + ptrdiff_t(numBuildings));
    damage = damage.subspan(numBuildings);
    if (!army.cohorts) return;
    for (ShardArmy_Cohorts& cohort : *army.cohorts) {
        cohort.damage.emplace(damage.begin(), damage.begin() + kTroopsWithDamage);
        damage = damage.subspan(kTroopsWithDamage);
    }
}

Legion ToLegion(const ShardArmy_Army& army, std::vector<int32_t>& research, int playerRank, std::mt19937& random)
{
    Legion legion{.currentShard = army.shardID};
    research.assign(kAttackerResearches, 0);

    std::array<std::vector<Cohort_FormationSetup>, kNumBasicTypes> groups;  // cohorts by basic type
    int64_t setupID = -1;
    for (const ShardArmy_Cohorts& cohort : elementsOf(army.cohorts)) {
        // Counted before any cohort is skipped, so the ID stays the position in the army's list
        // even behind dead cohorts.
        ++setupID;
        const int alive = countLiving(cohort);
        const eTroopType type{cohort.type};
        const auto basic = size_t(convertSBattleTroopsTypeToBasicTypes(type));
        // Dead cohorts leave no research level either. A negative basic type would become a huge
        // size_t and be skipped here, too.
        if (alive == 0 || basic >= kNumBasicTypes) continue;
        research[basic] = std::max<int32_t>(research[basic], cohort.level);
        if (isChiefType(type)) continue;  // chiefs don't attack, only their level counts
        Cohort_FormationSetup formation{.setupID = setupID, .troopType = TroopTypes(type), .currentOccupancy = alive};
        groups[basic].push_back(formation);
    }

    // Players of low rank are attacked by every second cohort of each type, those of high rank by all. In between, the
    // step from one attacking cohort to the next shrinks as the rank rises.
    constexpr int kRankOfAllCohorts = 200;
    constexpr int kRankAfterBeginners = 10;
    // Rank 100 gives the step 1.5: in a group of five, the indices 0, 1.5, 3 and 4.5 pick the
    // cohorts 0, 1, 3 and 4.
    float step = 2 - float(playerRank) / kRankOfAllCohorts;
    if (playerRank < kRankAfterBeginners) step = 2;
    // Above this rank the formula would fall below 1 and pick cohorts twice; at rank 400 it would
    // reach 0 and the loop below would never end.
    if (playerRank >= kRankOfAllCohorts) step = 1;
    auto& formations = legion.formations.emplace();
    for (const auto& group : groups)
        for (float index = 0; size_t(index) < group.size(); index += step) formations.push_back(group[index]);
    if (formations.size() > 2) std::ranges::shuffle(formations, random);  // two keep their order
    // Has to wait until the highest levels are collected, because until then a 0 stands for an
    // unknown level.
    fillResearch(research);
    return legion;
}
