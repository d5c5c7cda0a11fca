/*
 * Finds the picture, the title and the description of a fort's item by its type. Troops and
 * buildings share one range of type numbers, so a single table serves both, and
 * battle::isFortBuilding() decides where the picture comes from.
 */
#include "screens/battle/fort/FortTexts.h"

#include "base/Find.h"
#include "battle/forts/FortCosts.h"
#include "battle/forts/FortItems.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Troops.h"
#include "ui/IconNames.h"

using namespace Loc::Tooltips;

namespace {

// Holds functions instead of finished strings, so a text is made when it is asked for. A type must
// occur only once, whether it is a troop or a building.
struct ItemTexts {
    uint8_t type;
    TextFunction title;
    TextFunction body;
};
constexpr ItemTexts kItemTexts[] = {
    {toInt(eTroopType::romanRabble), key_FortsConscriptsTitle, key_FortsConscriptsBody},
    {toInt(eTroopType::romanLightInf), key_FortsAuxilariesTitle, key_FortsAuxilariesBody},
    {toInt(eTroopType::romanlegionary), key_FortsLegionairesTitle, key_FortsLegionairesBody},
    {toInt(eTroopType::romanArcher), key_FortsArchersTitle, key_FortsArchersBody},
    {battle::kLegateItem, Loc::Battles::key_Legate, Loc::Battles::key_LegateDesc},
    {toInt(eTroopType::romanVelite), key_FortsVelitesTitle, key_FortsVelitesBody},
    {toInt(eTroopType::romanPreatorian), key_FortsPraetoriansTitle, key_FortsPraetoriansBody},
    {toInt(eBuildings::tower), key_FortsTowerTitle, key_FortsTowerBody},
    {toInt(eBuildings::firetower), key_FortsFiretowerTitle, key_FortsFiretowerBody},
    {toInt(eBuildings::wall1), key_FortsWallsTitle, key_FortsWallsBody},
    {toInt(eBuildings::firepot), key_FortsFirepotsTitle, key_FortsFirepotsBody},
    {toInt(eBuildings::caltrops), key_FortsCaltropsTitle, key_FortsCaltropsBody},
    {toInt(eBuildings::scorpio), key_FortsScorpionTitle, key_FortsScorpionBody},
    {toInt(eBuildings::onager), key_FortsOnagerTitle, key_FortsOnagerBody},
    {toInt(eBuildings::ballista), key_FortsBallistaeTitle, key_FortsBallistaeBody}};

}

std::string pictureOfFortItem(uint8_t type)
{
    // Buildings are shown with the picture of the research they belong to, troops with their own.
    return battle::isFortBuilding(type) ? ui::GetResearchImage(battle::getFortItemResearch(type))
                                        : ui::GetTroopPicture(eTroopType(type));
}

ui::TitledText textsOfFortItem(uint8_t type)
{
    // A type without a row gets empty texts and no error, so a new item needs a row in the table
    // to have a title.
    const ItemTexts* texts = findIn(kItemTexts, type, &ItemTexts::type);
    return texts ? ui::TitledText{texts->title(), texts->body()} : ui::TitledText();
}
