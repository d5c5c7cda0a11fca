#pragma once

#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/SenateEnums.h"

#include <string>

struct Store;

std::string getResearchName(Researches researchType);
/// The name as a link to the research: "Research:402", see ui/RichText.h.
std::string linkToResearch(Researches research);
/// The effect of the level after `researchLevel`. Often the first level introduces something and the others improve it.
std::string getResearchDescription(Researches researchType, int researchLevel);
/// Names the research that is needed before the forum can store these goods.
std::string whyNoStorage(Commodities commodity);
/// Explains why the store has no room for these goods; empty if it has.
std::string whyNotStored(const Store& store, Commodities commodity);
/// Explains that the forum has too little space for these goods, with a link to the research that increases it.
std::string explainSmallStore(Commodities commodity, double cap);
/// The effect of the research that unlocks a god in the senate: "Lets you call on Mars". Empty for SenateGods::none.
std::string GetUnlockSenateGodResearchString(SenateGods god);
/// The name of the research's image, which is the same in all languages.
std::string GetResearchNameForResearchImage(Researches researchType);
