#pragma once

#include "model/actions/Deed.h"
#include "model/records/LegionCalls.h"

// What the player does with the cohorts of a legion. While it fights they stay as they are.

/// Other troops for a cohort, or the missing ones of those it has. The old ones are paid back.
struct SetFormation : DeedOf<SetFormationParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

/// Fills all cohorts of a legion.
struct ApplyFormations : DeedOf<ApplyFormationsParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

/// Two cohorts change their places in the battle line.
struct SwapCohorts : DeedOf<SwapCohortsParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};
