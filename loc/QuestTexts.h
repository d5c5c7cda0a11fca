#pragma once

#include "model/rules/QuestEnums.h"

#include <string>

std::string getQuestTitleLocalized(Quest_Stage_Name questStage);
/// The task, followed by a humorous remark.
std::string getQuestDescriptionLocalized(Quest_Stage_Name questStage);

/// The heading of a quest branch.
std::string getQuestBranchLocalized(Quest_Branches qBranch);

/// Tags in the section "Quests", like "key_Rank_Up_3_descr". Some quests share a text.
std::string getQuestTitleKey(Quest_Stage_Name questStage);
std::string getQuestDescriptionKey(Quest_Stage_Name questStage);

// Unused part of the agreed interface:

/// A label for the type of task. Only the first 26 types have one.
std::string getQuestTypeLocalized(Quest_Type qType);
