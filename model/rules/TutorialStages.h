#pragma once

#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/CardEnums.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/QuestEnums.h"
#include "model/rules/RuleTables.h"
#include "model/rules/TutorialEnums.h"

struct Player;

// The stages of the tutorial, section by section. The tables are assets/rules/tutorial-*.tsv.

RULE_ROW(TutorialStage, (TutorialStates, stage, TutorialStates::NotActive), (TutorialSections, section),
         (bool, givesPrize), (std::string, endedBy),  // a deed, or one of TutorialActions, such as AdvanceStage
         (std::string, endedByItem),                  // the building type or research that the deed is about
         (int, endedByTarget))                        // the required number of buildings, or the required level

RULE_ROW(TutorialPrize, (TutorialStates, stage), (std::string, advisor), (std::string, title), (std::string, text),
         (Quest_Prize_Type, prize), (std::string, item), (int, amount))
inline Cards cardOf(const TutorialPrize& prize) { return valueOf<Cards>(prize.item).value_or(Cards::None); }
inline Commodities goodsOf(const TutorialPrize& prize)
{
    return valueOf<Commodities>(prize.item).value_or(Commodities::nothing);
}

constexpr bool isGuideActive(TutorialStates state) { return state > TutorialStates::NotActive; }
constexpr bool hasBegun(int startedSections, TutorialSections section) { return startedSections & toInt(section); }
constexpr bool hasFinishedGuide(TutorialStates state, int startedSections)
{
    return !isGuideActive(state) && (startedSections & kSectionsWithLessons) == kSectionsWithLessons;
}

/// Returns whether the guide teaches a battle now, for which the server fills the legion.
constexpr bool isBattleLesson(TutorialStates state)
{
    return state == TutorialStates::Fight_Battle || state == TutorialStates::Fight_Battle_Hut;
}

/// Returns nullptr for a state outside of all sections.
const TutorialStage* findTutorialStage(TutorialStates state);
const TutorialPrize* findTutorialPrize(TutorialStates state);

TutorialSections getCurrentSection(TutorialStates state);
/// Returns `Completed` after the last stage of a section.
TutorialStates getNextStage(TutorialStates state);

/// Counts the prizes of all started sections up to the present stage. During a section, its next prize is counted as
/// well, although the player hasn't claimed it yet. `startedSections` has the bits of TutorialSections.
int calcNumRewardStagesClaimed(TutorialStates state, int startedSections);
int getTotalTutorialNumPrizes();
/// Counts the prizes that the player hasn't claimed yet.
int countPrizesLeft(TutorialStates state, int startedSections);

/// Returns whether the stage asks the player for this deed with a building of this type.
bool isAskedFor(TutorialStates state, TutorialCalls deed, buildingTypes type);

/// Completes researches that earlier stages of the section asked for, in case the player had no research point for
/// them: later stages depend on them.
void grantSkippedResearches(Player& player, TutorialStates state);

/// Returns the tutorial's answer to a deed in this state. Call it only while a section is in progress.
TutorialResponses filterTutorialEvents(TutorialCalls call, TutorialStates state);
/// Returns the deed of a remote call, or nothing if the tutorial doesn't restrict it. `callName` has small letters
/// only.
std::optional<TutorialCalls> tutorialCallOf(std::string_view callName);

/// The position that a stage points to: steps from the forum, or a cell of the battlefield.
IPoint getTutorialPlace(std::string_view name);
