#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/SenateEnums.h"

#include <string>

std::string getResearchName(Researches researchType);
/// The same, and whoever taps it is led there: "Research:402", see ui/RichText.h.
std::string linkToResearch(Researches research);
/// What its next step brings: the first one something new, the later ones more of it.
std::string getResearchDescription(Researches researchType, int researchLevel);
/// For goods that the forum can't store at all: what to research first.
std::string explainNoStorage(Commodities commodity);
/// For more goods than the forum has room for: what makes its store larger, and a way there.
std::string explainSmallStore(Commodities commodity, double cap);
/// Which god the senate hears of with this step; empty for none.
std::string GetUnlockSenateGodResearchString(SenateGods god);
/// The name of its picture, never translated.
std::string GetResearchNameForResearchImage(Researches researchType);
