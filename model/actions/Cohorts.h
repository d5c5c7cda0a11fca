#pragma once

#include "model/Topic.h"
#include "model/actions/Figures.h"
#include "model/actions/Moment.h"
#include "model/records/LegionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"

// What the player does with the cohorts of a legion. While it fights they stay as they are.

/// Other troops for a cohort, or the missing ones of those it has. The old ones are paid back.
struct SetFormation {
    using Params = SetFormationParams;
    using ReturnData = SetFormation_ReturnData;
    static constexpr Topic topic = Topic::Legions;

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Player& player, const Params& request, ReturnData& reply);
};

/// Fills all cohorts of a legion.
struct ApplyFormations {
    using Params = ApplyFormationsParams;
    using ReturnData = ApplyFormations_ReturnData;
    static constexpr Topic topic = Topic::Legions;

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Player& player, const Params& request, ReturnData& reply);
};

/// Two cohorts change their places in the battle line.
struct SwapCohorts {
    using Params = SwapCohortsParams;
    using ReturnData = SwapCohorts_ReturnData;
    static constexpr Topic topic = Topic::Legions;

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static ErrorCodes grant(Player& player, const Params& request, ReturnData& reply);
};
