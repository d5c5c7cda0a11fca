/*
 * Raises legions and keeps their records, their barracks and their markers on the city maps in
 * step. A legion in a city and its marker hold each other's IDs, and the barracks hold the
 * legion's ID. placeMarker() looks for a tile and setUpMarker() fills an entity there;
 * raiseLegion() and leadIn() then link it to a legion, and leadOut() removes it. Marker ID 0 means
 * that there is no marker, and callers have to expect it when the map has no room.
 */
#include "world/war/Legions.h"

#include "base/Find.h"
#include "model/city/PlayerInSlot.h"
#include "model/layer/Combat.h"
#include "model/layer/Movement.h"
#include "model/rules/Legions.h"
#include "model/shard/Tiles.h"
#include "world/World.h"
#include "world/war/SacredSpaces.h"

#include <algorithm>

namespace {

// Legion IDs are built from the owner's ID and a number, cohort IDs from the legion's ID and a
// number. The third legion of user 7 is 703, and its first cohort is 70301.
constexpr int kLegionIDsPerPlayer = 100;  // IDs that each player has for legions
constexpr int kMarkerHPs = 100;
constexpr int kBlockingRadius = 3;       // of a new marker, until the owner's researches are applied
constexpr int kSetupIDsPerLegion = 100;  // IDs that each legion has for cohorts

}

int setUpMarker(Shard& shard, IPoint tile, PlayerID owner)
{
    // Starts at 1, because 0 is the result for failure.
    for (int id = 1; id < ShardLayout::kNumEntities; ++id) {
        EPtr marker = *shard.getEPtr(id);
        if (marker.exists()) continue;
        // The slot may hold values of a former entity, so it is cleared before the new ones are
        // set.
        marker.clearEntity();
        marker.set_E1_Type(entityType::LegionMarker);
        marker.set_E2_Player(owner);
        marker.set_E1_StrengthBand(1);
        marker.set_E1_level(kBlockingRadius);  // a marker's level is its blocking radius
        marker.set_E3_HPs(kMarkerHPs);
        marker.set_E3_Max_HPs(kMarkerHPs);
        marker.set_E1_FortHealthPercent(100);
        marker.set_E2_UID(int16_t(shard.getNextEntityUID()));
        moveLegionTo(shard, marker, tile);
        marker.set_E1_State(eStates::onMap);
        shard.extendEntityScan(id);
        return marker.entityID();
    }
    return 0;
}

int placeMarker(Shard& shard, IPoint wantedTile, PlayerID owner)
{
    if (isMapLocationValidForLegionPlacement(shard, wantedTile)) return setUpMarker(shard, wantedTile, owner);
    // The wanted tile is taken, so the closest free one is used. The layer is needed for this
    // search only and is released after the statement.
    const auto freeTile = findClosestLegionMarkerLocation(*std::make_unique<LayerData>(), shard, wantedTile);
    return freeTile ? setUpMarker(shard, *freeTile, owner) : 0;
}

void fitCohorts(Legion& legion, int barracksRank)
{
    auto& formations = ensured(legion.formations);
    // A barracks of rank 0 gives one cohort, rank 1 gives two, and so on up to kMaxCohorts.
    const auto wanted = size_t(std::clamp(barracksRank + 1, 1, kMaxCohorts));
    // Cohorts are only added: a lower rank than before removes none. The IDs follow the position
    // in the list, so legion 703 gets 70301, 70302 and so on.
    while (formations.size() < wanted)
        formations.push_back({.setupID = int64_t{legion.legionID} * kSetupIDsPerLegion + int64_t(formations.size()) + 1,
                              .legionID = legion.legionID});
    legion.maxCohorts = int32_t(formations.size());
}

int32_t legionIDOf(const Citizen& citizen, int32_t number)
{
    // The largest result is 16777215 * 100 + 99 = 1677721599, which is below the limit of
    // 2147483647.
    constexpr int64_t kUsedBits = 0xFFFFFF;  // of the user ID, so that the legion's ID fits into 32 bits
    return int32_t(citizen.userID & kUsedBits) * kLegionIDsPerPlayer + number % kLegionIDsPerPlayer;
}

Citizen* findOwner(World& world, int32_t legionID)
{
    const auto owners = world.citizens.findAll([=](const Citizen& citizen) { return findLegion(citizen, legionID); });
    return owners.empty() ? nullptr : owners.front();
}

Legion& enlist(Citizen& citizen, int64_t homeShardID)
{
    // One more than the highest number in use. Gaps aren't filled: after legions 1 and 3 comes 4.
    int32_t number = 1;
    for (const Legion& legion : citizen.legions) number = std::max(number, legion.legionID % kLegionIDsPerPlayer + 1);
    // The new legion joins the alliance of the citizen's first one; -1 if there is no other
    // legion.
    const int32_t allianceID = citizen.legions.empty() ? -1 : citizen.legions.front().AllianceID;
    Legion& legion = citizen.legions.emplace_back(Legion{.UserID = citizen.userID,
                                                         .legionID = legionIDOf(citizen, number),
                                                         .legionNameID = 1 + (number - 1) % kNumLegionNames,
                                                         .AllianceID = allianceID});
    legion.homeShard = legion.currentShard = legion.activeShard = homeShardID;
    legion.fortHealthPercent = 100;

    // Rank 1 makes room for two cohorts, one for each of the first troops below.
    fitCohorts(legion, /*barracksRank=*/1);
    constexpr TroopTypes kFirstTroops[] = {TroopTypes::Rabble, TroopTypes::RangedArcher};
    for (size_t i = 0; i < std::min(std::size(kFirstTroops), legion.formations->size()); ++i)
        fillCohort((*legion.formations)[i], kFirstTroops[i]);
    // Has to follow the filling of the cohorts, so that the new troops count.
    updateHealth(legion);
    return legion;
}

Legion& raiseLegion(Citizen& citizen, Shard& shard, Building barracks, int markerID)
{
    // A legion of this city has no marker if it was enlisted before the city was founded, or if it is outside.
    const auto isWithoutMarker = [&](const Legion& legion) {
        return legion.homeShard == shard.ShardID && legion.currentShardEntityID < 1;
    };
    // A legion that already belongs to this city is preferred; a new one is enlisted only if there
    // is none.
    auto* enlisted = findWhere(citizen.legions, isWithoutMarker);
    const bool isOutsideCity = enlisted && enlisted->currentShard != shard.ShardID;
    Legion& legion = enlisted ? *enlisted : enlist(citizen, shard.ShardID);
    fitCohorts(legion, barracks.buildingUpgradeRank());
    barracks.set_B4_LegionID(legion.legionID);
    auto marker = shard.getEPtr(markerID);
    if (isOutsideCity && marker) {  // the caller's marker isn't needed: the legion gets one when it comes home
        removeArmy(shard, *marker);
        return legion;
    }
    legion.currentShardEntityID = markerID;
    // The marker needs the legion's ID, and the legion the marker's, before updateLegionMarker()
    // brings the two into line.
    if (marker) marker->set_E4_LegionOrArmyID(legion.legionID);
    updateLegionMarker(shard, legion, citizen.researches);
    return legion;
}

bool leadIn(const Citizen& citizen, Legion& legion, Shard& shard, IPoint wantedTile, PlayerID owner)
{
    const int markerID = placeMarker(shard, wantedTile, owner);
    // Nothing has been changed yet, so after a failure the legion stays where it was and the
    // caller can try again.
    if (!markerID) return false;
    shard.getEPtr(markerID)->set_E4_LegionOrArmyID(legion.legionID);
    standIn(legion, shard.ShardID);
    legion.currentShardEntityID = markerID;
    updateLegionMarker(shard, legion, citizen.researches);
    return true;
}

void leadOut(World& world, Legion& legion)
{
    // Without the city there is no marker to remove, but the legion still leaves its lane and the
    // city.
    City* city = world.city(legion.currentShard);
    if (const auto marker = city ? findMarker(city->shard, legion) : std::nullopt) removeArmy(city->shard, *marker);
    leaveLane(world, legion.currentShard, legion);
    // Comes last: the marker and the lane are dealt with while the record still shows the legion
    // inside.
    standBefore(legion, legion.currentShard, world.now());
}

/// Places a legion without a marker beside its barracks.
static void placeBesideBarracks(const Citizen& citizen, Legion& legion, Shard& shard, const Building& barracks)
{
    // The home changes only if the legion found room. Otherwise a homeless legion stays homeless,
    // and the next call of raiseMissingLegions() tries again.
    if (leadIn(citizen, legion, shard, yardOf(barracks), barracks.Player())) legion.homeShard = shard.ShardID;
}

void raiseMissingLegions(Citizen& citizen, Shard& shard)
{
    for (const Building& building : shard.getUserBuildings(citizen.userID)) {
        if (building.Type() != buildingTypes::Barracks) continue;
        Legion* legion = findLegion(citizen, building.B4_LegionID());
        // During an upgrade the legion has the places of the level before.
        if (legion) fitCohorts(*legion, building.getEffectiveBuildingUpgradeRank(shard.gameTick()));
        // Barracks under construction neither raise a legion nor take in a homeless one. A call
        // after the work is finished does so.
        if (building.isConstructing(shard.gameTick())) continue;
        if (legion) {
            const bool isHomeless = legion->homeShard < 1;  // the player has lost the legion's former city
            if (isHomeless) placeBesideBarracks(citizen, *legion, shard, building);
        } else if (const int markerID = placeMarker(shard, yardOf(building), building.Player())) {
            // Reached only with a marker in place. If the map has no room, the barracks stay
            // without a legion until a later call.
            raiseLegion(citizen, shard, building, markerID);
        }
    }
}

void leadInWaitingLegions(const World& world, Citizen& citizen, Shard& shard)
{
    for (const Building& building : shard.getUserBuildings(citizen.userID)) {
        Legion* legion = findLegion(citizen, legionIn(building));
        // Only legions at their own home are led in; guests from other cities keep waiting
        // outside. If there is no room, the legion waits for the next call.
        if (legion && legion->homeShard == shard.ShardID && Places::standsAt(*legion, shard.ShardID, world.now()))
            placeBesideBarracks(citizen, *legion, shard, building);
    }
}

void showLegionsIn(World& world, Shard& shard)
{
    // The empire map's copies tell whose legions to look for, but may be out of date.
    for (const Legion& copy : world.places.legions) {
        // This check on the copy spares looking up the owners of legions elsewhere.
        if (copy.currentShard != shard.ShardID) continue;
        const Citizen* owner = world.citizens.read(copy.UserID);
        const Legion* legion = owner ? findLegion(*owner, copy.legionID) : nullptr;
        // The owner's record decides: a legion that has left since the copy was made is not shown.
        if (legion && legion->currentShard == shard.ShardID) updateLegionMarker(shard, *legion, owner->researches);
    }
}

void updateMarker(World& world, const Citizen& citizen, int legionID)
{
    const Legion* legion = findLegion(citizen, legionID);
    // An unknown legion, or one outside a city, has no marker to update. The legion is tested
    // first, as it may be null.
    if (City* city = legion && isInCity(*legion) ? world.city(legion->currentShard) : nullptr)
        updateLegionMarker(city->shard, *legion, citizen.researches);
}
