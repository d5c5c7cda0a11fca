#pragma once

#include "base/Find.h"
#include "model/records/Armies.h"
#include "model/records/Cities.h"
#include "model/records/Empire.h"
#include "model/records/Legions.h"
#include "model/rules/EmpireMapEnums.h"

#include <functional>
#include <optional>

// clang-format off

/// A plot that is reserved for a player.
RECORD(HeldPlot, Record, (int64_t, userID), (int32_t, forumSlot), (DateTime, until))

/// A siege of which the place's owner has been told: who began it, and how many points the place had then.
RECORD(Siege, Record, (int64_t, besiegerID), (int32_t, points))

/// The state of a place on the empire map. `Places` has the legions and armies.
RECORD(Place, Record,
    (int64_t, shardID, -1),
    (int64_t, ownerShardID, -1),                 // the city that owns it; below 1 = unowned
    (int32_t, captureIPs),                       // imperial points that a capture has to exceed
    (DateTime, captureProtectionExpiry),
    (int32_t, IPDecayCount),                     // number of times that besiegers have reduced the points
    (DateTime, nextIPDecay),
    (std::optional<Siege>, siege),               // only the server knows it
    (std::vector<ShardClaim>, claims),
    (int32_t, cargoes, 100),                     // left for collectors until the next restocking
    (DateTime, nextRestock),
    (int32_t, numProducers),                     // towns: the number of buildings that produce goods
    (int32_t, colonyCargoes),                    // towns: what these buildings have produced, besides `cargoes`
    (strongholdState, state),
    (int32_t, numHutsDestroyed),
    (DateTime, strongholdNextInvasion),            // next raid of a stronghold; of a sacred space: when it opens again
    (DateTime, circlesWake, DateTime::maximum()),  // when its silent stone circles wake; maximum() = none is silent
    (std::vector<int32_t>, lanes),                 // of a sacred space, see SacredSpaces.h

    // Cities
    (int64_t, leaderUserID, -1),                 // -1 = none; only the server knows it
    (int32_t, allianceID, -1),                   // of the leader
    (int32_t, cityLevel),
    (int32_t, glory),
    (int32_t, gloryCap),                         // limit set by the glory column, a building; 0 = not known yet
    (DateTime, gloryEvent),                      // end of a delivery or of the pause after it; DateTime() = neither
    (std::vector<ShardOccupancyData>, residents), // by forum slot
    (std::vector<HeldPlot>, heldPlots))

/// All places whose state differs from the initial one, and the barbarian armies.
RECORD(PlaceLists, Record,
    (std::vector<Place>, places),  // sorted by the low half of their IDs
    (std::vector<ClientInvasionData>, invasions))

// clang-format on

/// Returns the state of a stronghold. `state` isn't set while it is lawless.
inline strongholdState stateOfStronghold(const Place& place) { return std::max(place.state, strongholdState::lawless); }
constexpr bool isLawless(strongholdState state) { return state < strongholdState::dominated; }

/// The empire map as deeds use it. Places are compared by the low half of their IDs only.
struct Places : PlaceLists {
    /// The legions of all players.
    std::vector<Legion> legions;
    /// Collectors of all players on their way to a place. Only the server knows them. It reserves cargoes
    /// for them, and tells clients only the number of the other cargoes.
    std::vector<Explorer> explorers;

    /// Returns nullptr for a place in its initial state.
    const Place* find(int64_t shardID) const;
    /// Returns a copy, also for a place in its initial state.
    Place stateOf(int64_t shardID) const;
    /// Returns a place that is known to exist or is about to be changed, and creates it if necessary. The reference is
    /// valid until the next place is created.
    Place& at(int64_t shardID);

    /// Returns the city that owns the place, or -1. A city owns itself.
    int64_t ownerOf(int64_t shardID) const;
    std::vector<int64_t> ownedBy(int64_t cityShardID) const;
    /// Returns the alliance of the city that owns the place, or -1.
    int32_t allianceOf(int64_t shardID) const;
    bool isInhabited(int64_t cityShardID) const;
    bool livesIn(int64_t userID, int64_t cityShardID) const;
    /// Returns whether the legion is a friend at the city's places: its player lives in the city, or belongs to the
    /// alliance of the city or of another resident's legion.
    bool isFriendOf(int64_t cityShardID, const Legion& legion) const;
    /// Returns the occupied plots from a player's view: those of residents, and those reserved for other players.
    std::vector<ShardOccupancyData> occupantsFor(int64_t userID, int64_t cityShardID, DateTime now) const;
    /// Returns the highest claim by a city that has an intact hostile legion at the place; `claimerShardID` -1 = none.
    ShardClaim highestClaim(const Place& place, DateTime now) const;
    /// Returns all claims in the form in which replies carry them.
    std::vector<ShardClaim> listClaims() const;
    void setClaims(const std::vector<ShardClaim>& claims);

    /// Returns whether the legion stands before the place, neither inside nor marching.
    static bool standsAt(const Legion& legion, int64_t shardID, DateTime now);
    /// Returns whether the barbarians have arrived at the place.
    static bool standsAt(const ClientInvasionData& army, int64_t shardID, DateTime now);
    std::vector<const Legion*> legionsAt(int64_t shardID, DateTime now) const;
    bool areBarbariansAt(int64_t shardID, DateTime now) const;
    /// A hostile legion with an intact fort before the city blocks deliveries.
    bool isHostileLegionBlockingGloryCollection(int64_t shardID, DateTime now) const;
};

/// Returns the barbarian army with this ID, or nullptr.
auto* findInvasion(auto& places, int32_t invasionID)
{
    return findIn(places.invasions, invasionID, &ClientInvasionData::InvasionID);
}
