#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/QuestEnums.h"
#include "model/rules/RuleTables.h"
#include "model/rules/TutorialEnums.h"

struct Player;

// What newcomers are led through, section by section. The tables are assets/rules/tutorial-*.tsv.

RULE_ROW(TutorialStage, (TutorialStates, stage, TutorialStates::NotActive), (TutorialSections, section),
         (bool, givesPrize), (std::string, endedBy),  // a deed, or the player's word (AdvanceStage)
         (std::string, endedByItem), (int, endedByTarget))

RULE_ROW(TutorialPrize, (TutorialStates, stage), (std::string, advisor), (std::string, title), (std::string, text),
         (Quest_Prize_Type, prize), (std::string, item), (int, amount))

/// None for a state outside of all sections.
const TutorialStage* findTutorialStage(TutorialStates state);
const TutorialPrize* findTutorialPrize(TutorialStates state);

TutorialSections getCurrentSection(TutorialStates state);
/// `Completed` behind the last one of a section.
TutorialStates getNextStage(TutorialStates state);

/// Of all prizes, those that he has reached, the present stage's among them.
int calcNumRewardStagesClaimed(TutorialStates state, int startedSections);
int getTotalTutorialNumPrizes();

/// Whoever had no point for the study that an earlier stage of his path asked for knows it all the same: later ones
/// build upon it.
void teachMissedLessons(Player& player, TutorialStates state);

/// May the player do it in this state? Asked only while a section runs.
TutorialResponses filterTutorialEvents(TutorialCalls call, TutorialStates state);
/// The deed behind a remote call; none for one that the guide doesn't judge.
std::optional<TutorialCalls> tutorialCallOf(std::string_view callName);

/// Where he shows something: steps from the forum, or a cell of the battlefield.
IPoint getTutorialPlace(std::string_view name);
