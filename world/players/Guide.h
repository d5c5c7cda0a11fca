#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// The newcomers' guide, as the world leads him. What a player has done decides how far he is, not in which order he did
// it: a stage that he has left behind already is passed over.

/// What he asks for or confirms himself.
ErrorCodes guide(World& world, Citizen& citizen, const TutorialActionParams& request, TutorialAction_ReturnData& reply);
/// Whether he shall first do something else.
bool isKeptByGuide(const Citizen& citizen, std::string_view call);
/// Each call that was granted may end a stage.
void followGuide(World& world, Citizen& citizen, std::string_view call);
