#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"
#include "model/records/Research.h"

namespace battle {

/// Whoever stands in a fort as an army that defends it: where the plan has them, as strong as their owner's research
/// makes them, with what earlier battles left. Cohorts of a legion join without a place of their own.
ShardArmy_Army armyOfFort(const CityDefenseSetups_Forts& fort, ResearchList owners,
                          std::span<const Cohort_FormationSetup> legion = {});

/// What a battle has left of the same army, whose legion had `before` when it began. Where another one was fought
/// meanwhile, each lost what was worse.
void takeLosses(const ShardArmy_Army& survivors, CityDefenseSetups_Forts& fort,
                std::span<const Cohort_FormationSetup> before = {}, std::span<Cohort_FormationSetup> legion = {});
/// The same for cohorts alone. Who has lost nobody stays as he is by now.
void takeLosses(std::span<const Cohort_FormationSetup> before, std::span<const Cohort_FormationSetup> after,
                std::span<Cohort_FormationSetup> legion);

}
