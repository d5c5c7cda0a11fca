#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/shard/Shard.h"

// Orders on the empire map. The deed SetEntityUnitTarget moves legions on a city's map; orders to leave the city or to
// go home use its request, too.

/// Moves a legion out of the city where it stands, to the place outside of the walls.
struct LeaveCity : DeedOf<SetEntityUnitTargetParams, Topic::Legions> {
    static Params orderTo(int entityID);
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};

/// The march of a legion to another place, as planned before it starts.
struct March {
    std::chrono::seconds time{};
    bool canBeHostile = true;  // whether it can arrive as an enemy
};
March planMarch(const Places& places, const Player& player, const Legion& legion, int64_t targetShardID);
/// Returns what keeps the legion from leaving for the target: barbarians before its place, or that it comes from Rome.
ErrorCodes checkDeparture(const Legion& legion, const Places& places, const Moment& moment, int64_t target,
                          bool asFriend);

/// Sends a legion to another place of the empire, or into the place outside of which it stands.
struct MoveLegion : DeedOf<MoveLegionParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    /// Returns the numbers in the refusal's text.
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    /// Starts a march. A legion that enters a place isn't changed here: the server then puts it on the place's map.
    static void grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
    /// Returns whether the legion enters the place outside of which it stands. The target then is the side where it
    /// enters, a negative number: a StrongholdEntryPoint, or a TownEntryPoint in a town.
    static bool entersPlace(const Params& request) { return request.targetShardID < 0; }
    /// The target for entering a place when the side doesn't matter.
    static constexpr int kEnterHere = toInt(StrongholdEntryPoint::North);
};

/// Sends a legion home to its barracks from anywhere. The server makes it leave the city and march; it enters its own
/// city automatically.
struct ReturnLegionToBarracks : DeedOf<SetEntityUnitTargetParams, Topic::Legions> {
    static Params orderTo(const Legion& legion);
    /// The march of a legion that is on the empire map already. It enters its city if it stands outside of the walls.
    static MoveLegionParams marchOf(const Legion& legion);
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void apply(Shard& shard, const ReturnData& granted);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};

/// Returns whether the legion has been ordered or called back home and is still outside. It arrives in its barracks at
/// `CounterAttackReturnHomeTime`. A legion sent to guard its own city stops outside instead.
bool isComingHome(const Legion& legion);

/// Returns whether this is the place that the legion left last, where it can return to its former tile.
bool hasStoodIn(const Legion& legion, int64_t shardID);

/// Makes a marching legion turn back.
struct CancelMoveLegion : DeedOf<CancelMoveLegionParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
};
