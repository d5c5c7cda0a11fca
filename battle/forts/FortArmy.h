#pragma once

#include "model/records/Armies.h"
#include "model/records/Legions.h"
#include "model/records/Research.h"

namespace battle {

/// Returns the garrison of a fort as a defending army: positions from the plan, levels from the owner's research, and
/// damage from earlier battles. Cohorts of a legion are added without a position.
ShardArmy_Army armyOfFort(const CityDefenseSetups_Forts& fort, ResearchList ownersResearches,
                          std::span<const Cohort_FormationSetup> legion = {});

/// Applies the losses of a battle to a fort and a legion. `before` contains the legion's cohorts at the start of the
/// battle. If there was another battle since then, the higher loss counts.
void takeLosses(const ShardArmy_Army& defenders, CityDefenseSetups_Forts& fort,
                std::span<const Cohort_FormationSetup> before = {}, std::span<Cohort_FormationSetup> legion = {});
/// Applies the losses of a battle to a legion. `before` and `after` contain its cohorts at the start and at the end of
/// the battle. Cohorts without losses in this battle are left unchanged.
void takeLosses(std::span<const Cohort_FormationSetup> before, std::span<const Cohort_FormationSetup> after,
                std::span<Cohort_FormationSetup> legion);

}
