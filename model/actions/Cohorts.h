#pragma once

#include "base/Find.h"
#include "model/actions/Deed.h"
#include "model/records/LegionCalls.h"

// Changes to the cohorts of a legion. They aren't possible during a battle.

/// The price for filling the cohort with these troops, less the refund for its present troops.
int priceOfTroops(ResearchList researches, const Cohort_FormationSetup& cohort, TroopTypes troop);
/// The price of the troops that the cohort has lost.
int priceOfMissing(const Player& player, const Cohort_FormationSetup& cohort);
/// The price for filling all cohorts of the legion.
int priceOfMissing(const Player& player, const Legion& legion);

/// A template, because the cohort of a const legion is const, too.
template <class SomeLegion> auto findCohort(SomeLegion* legion, int64_t setupID)
{
    return legion && legion->formations ? findIn(*legion->formations, setupID, &Cohort_FormationSetup::setupID)
                                        : nullptr;
}

/// Replaces the troops of a cohort or fills it up. Replaced troops are refunded.
struct SetFormation : DeedOf<SetFormationParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    /// Returns the numbers in the refusal's text.
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

/// Fills all cohorts of a legion.
struct ApplyFormations : DeedOf<ApplyFormationsParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};

/// Swaps the positions of two cohorts in the battle line.
struct SwapCohorts : DeedOf<SwapCohortsParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static Figures figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request);
    static Undo predict(Player& player, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};
