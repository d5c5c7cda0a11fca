#include "screens/battle/fort/FortTexts.h"

#include "battle/forts/FortItems.h"
#include "client/battle/FortPlans.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Troops.h"
#include "ui/IconNames.h"

namespace {

using namespace Loc::Tooltips;

struct Words {
    uint8_t type;
    std::string (*title)();
    std::string (*body)();
};
constexpr Words kWords[] = {{1, key_FortsConscriptsTitle, key_FortsConscriptsBody},
                            {2, key_FortsAuxilariesTitle, key_FortsAuxilariesBody},
                            {3, key_FortsLegionairesTitle, key_FortsLegionairesBody},
                            {6, key_FortsArchersTitle, key_FortsArchersBody},
                            {battle::kLegateItem, Loc::Battles::key_Legate, Loc::Battles::key_LegateDesc},
                            {9, key_FortsVelitesTitle, key_FortsVelitesBody},
                            {12, key_FortsPraetoriansTitle, key_FortsPraetoriansBody},
                            {200, key_FortsTowerTitle, key_FortsTowerBody},
                            {201, key_FortsFiretowerTitle, key_FortsFiretowerBody},
                            {203, key_FortsWallsTitle, key_FortsWallsBody},
                            {204, key_FortsFirepotsTitle, key_FortsFirepotsBody},
                            {205, key_FortsCaltropsTitle, key_FortsCaltropsBody},
                            {206, key_FortsScorpionTitle, key_FortsScorpionBody},
                            {207, key_FortsOnagerTitle, key_FortsOnagerBody},
                            {208, key_FortsBallistaeTitle, key_FortsBallistaeBody}};

std::string say(uint8_t type, std::string (*Words::*text)())
{
    for (const Words& words : kWords)
        if (words.type == type) return (words.*text)();
    return {};
}

}

std::string pictureOfFortItem(uint8_t type)
{
    return battle::isFortBuilding(type) ? ui::GetResearchImage(FortPlans::researchOf(type))
                                        : "BarracksTroopSheet/" + std::string(getTroopName(eTroopType(type)));
}

std::string titleOfFortItem(uint8_t type) { return say(type, &Words::title); }
std::string bodyOfFortItem(uint8_t type) { return say(type, &Words::body); }
