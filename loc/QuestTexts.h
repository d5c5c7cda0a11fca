#pragma once

#include "model/rules/QuestEnums.h"

#include <string>

std::string getQuestTitleLocalized(Quest_Stage_Name questStage);
/// What to do, then a light remark.
std::string getQuestDescriptionLocalized(Quest_Stage_Name questStage);

/// The heading over a branch's quests.
std::string getQuestBranchLocalized(Quest_Branches qBranch);

/// The tags of a quest's texts in the section "Quests". Quests that say the same share one text.
std::string getQuestTitleKey(Quest_Stage_Name questStage);
std::string getQuestDescriptionKey(Quest_Stage_Name questStage);

// The game doesn't use this yet.

/// A label for what a quest asks for; the first 26 types have one.
std::string getQuestTypeLocalized(Quest_Type qType);
