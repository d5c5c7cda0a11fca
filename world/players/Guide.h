#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

// The newcomers' guide. Progress depends on what the player has achieved, not on the order: a stage that is completed
// already is skipped.

/// Carries out a request to start, continue or quit the guide.
ErrorCodes answerGuideAction(World& world, Citizen& citizen, const TutorialActionParams& request,
                             TutorialAction_ReturnData& reply);
/// Ends the guide for good, also in the middle of a lesson.
void endGuide(World& world, Citizen& citizen);
/// Ends the lessons that settlers have brought along from the island, as earlier versions allowed. The main world has
/// no guide that could continue them, and they would block deeds.
void endGuidesOfSettlers(World& mainWorld);
/// Returns whether the guide blocks this call in the current lesson.
bool isBlockedByGuide(const Citizen& citizen, std::string_view call);
/// Advances the guide after a successful call.
void advanceGuide(World& world, Citizen& citizen, std::string_view call);
