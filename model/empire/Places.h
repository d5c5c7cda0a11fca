#pragma once

#include "model/records/Armies.h"
#include "model/records/Cities.h"
#include "model/records/Empire.h"
#include "model/records/Legions.h"
#include "model/rules/EmpireMapEnums.h"

#include <functional>

// clang-format off

/// A plot that somebody is about to settle.
RECORD(HeldPlot, Record, (int64_t, userID), (int32_t, forumSlot), (DateTime, until))

/// What is known of a place on the empire map. Who stands there follows from `PlaceLists`.
RECORD(Place, Record,
    (int64_t, shardID, -1),
    (int64_t, ownerShardID, -1),                 // the city that owns it; below 1 = nobody's
    (int32_t, captureIPs),                       // what stands against whoever wants it
    (DateTime, captureProtectionExpiry),
    (int32_t, IPDecayCount),                     // how often it has lost points to besiegers
    (DateTime, nextIPDecay),
    (std::vector<ShardClaim>, claims),
    (int32_t, cargoes, 100),                     // for collectors
    (DateTime, nextRestock),
    (int32_t, numProducers),                     // buildings of its owners in a town, and the cargoes that
    (int32_t, colonyCargoes),                    // they have made: these come on top
    (strongholdState, state),
    (int32_t, numHutsDestroyed),
    (DateTime, strongholdNextInvasion),          // when a sacred space opens again
    (DateTime, circlesWake, DateTime::maximum()), // its stone circles, that have fallen silent
    (std::vector<int32_t>, lanes),               // of a sacred space, by number: see SacredSpaces.h

    // Cities
    (int64_t, leaderUserID, -1),                  // -1 = nobody leads it
    (int32_t, allianceID, -1),                   // that of its leader
    (int32_t, cityLevel),
    (int32_t, glory),
    (int32_t, gloryCap),                         // as much as its column has room for; 0 = nobody has looked yet
    (DateTime, gloryEvent),                      // a delivery of it arrives, or the next one may leave; the minimum = none
    (std::vector<ShardOccupancyData>, residents), // by forum slot
    (std::vector<HeldPlot>, heldPlots))

/// The places that anybody has ever touched, and who is on the map between them.
RECORD(PlaceLists, Record,
    (std::vector<Place>, places),  // by the low half of their ids
    (std::vector<ClientInvasionData>, invasions))

// clang-format on

/// The empire map as deeds work on it. World, kind and system of an id don't matter, only its place.
struct Places : PlaceLists {
    /// Of all players, as they own them.
    std::vector<Legion> legions;
    /// Collectors of all players on their way there. Only the server knows them: what it tells of a place leaves out
    /// what they have been promised.
    std::vector<Explorer> explorers;

    /// None for a place that nobody has touched.
    const Place* find(int64_t shardID) const;
    /// The same to change; a new one where none was. Good until the next new one.
    Place& at(int64_t shardID);

    /// The city that owns it; a city owns itself. -1 = nobody.
    int64_t ownerOf(int64_t shardID) const;
    std::vector<int64_t> ownedBy(int64_t cityShardID) const;
    /// -1 = none.
    int32_t allianceOf(int64_t shardID) const;
    bool livesIn(int64_t userID, int64_t cityShardID) const;
    /// Whose plots he can't take: those who live there, and those who are about to.
    std::vector<ShardOccupancyData> occupantsFor(int64_t userID, int64_t cityShardID, DateTime now) const;
    /// The highest claim on a place of a city that has a living hostile legion there; none when nobody has.
    const ShardClaim* highestClaim(const Place& place, DateTime now) const;
    /// All that anybody has claimed, as replies carry it.
    std::vector<ShardClaim> listClaims() const;
    void setClaims(const std::vector<ShardClaim>& claims);

    /// Outside it, not inside and not on its way.
    static bool standsAt(const Legion& legion, int64_t shardID, DateTime now);
    std::vector<const Legion*> legionsAt(int64_t shardID, DateTime now) const;
    bool areBarbariansAt(int64_t shardID, DateTime now) const;
    /// Nothing gets past an enemy's legion before the walls, as long as its fort stands.
    bool isHostileLegionBlockingGloryCollection(int64_t shardID, DateTime now) const;
};
