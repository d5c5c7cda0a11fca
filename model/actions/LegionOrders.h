#pragma once

#include "model/actions/Deed.h"
#include "model/empire/Places.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/shard/Shard.h"

// Orders that concern the empire map. On a city's map a legion is sent by SetEntityUnitTarget.

/// Out of the city in which the legion stands, to the place outside its walls (`atX` -2, or -1 on its way home).
struct LeaveCity : DeedOf<SetEntityUnitTargetParams, Topic::Legions> {
    static Params orderTo(int entityID);
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Shard& shard, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};

/// The way of a legion that stands outside a place.
struct March {
    int seconds = 0;
    bool canBeHostile = true;  // it may come as an enemy, too
};
March planMarch(const Places& places, const Player& player, const Legion& legion, int64_t targetShardID);

/// From one place of the empire to another, or into the one outside which the legion stands.
struct MoveLegion : DeedOf<MoveLegionParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    /// Whoever goes in is given his place there by the server.
    static void grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
    /// Then the target says by which way: a StrongholdEntryPoint, in a town a TownEntryPoint.
    static bool goesIn(const Params& request) { return request.targetShardID < 0; }
};

/// Home to its barracks, wherever it is. The server lets it leave the city first, and march; it goes in by itself.
struct ReturnLegionToBarracks : DeedOf<SetEntityUnitTargetParams, Topic::Legions> {
    static Params orderTo(const Legion& legion);
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void apply(Shard& shard, const ReturnData& granted);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};

/// It has that order and is still outside, due in its barracks at `CounterAttackReturnHomeTime`. Who marches to his own
/// city to guard it halts before the gate.
bool isComingHome(const Legion& legion);

/// Turns a legion round on its way.
struct CancelMoveLegion : DeedOf<CancelMoveLegionParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(const Places& places, Player& player, const Moment& moment, const Params& request,
                      ReturnData& reply);
};
