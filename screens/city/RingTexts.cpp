#include "screens/city/RingTexts.h"

#include "base/Texts.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "ui/IconTags.h"

#include <tuple>

using namespace Loc::Tooltips;
using enum BuildingPanelFunctions;

ui::TitledText ringTipOf(BuildingPanelFunctions function)
{
    switch (function) {
    case info: return {key_SuburbBuildingUIInfoButtonTitle(), key_SuburbBuildingUIInfoButtonBody()};
    case upgrade: return {key_SuburbBuildingUIUpgradeButtonTitle(), key_SuburbBuildingUIUpgradeButtonBody()};
    case resourceSelect: return {key_ForumUIStorageButtonTitle(), key_ForumUIStorageButtonBody()};
    case trade: return {key_CCWharfWharfButtonTitle(), key_CCWharfWharfButtonBody()};
    case cityLeaderVoting:
    case otherCityViewLeaders:
        return {key_CCCityForumAdministrationButtonTitle(), key_CCCityForumAdministrationButtonBody()};
    case explorer: return {key_ForagerUIForagerButtonTitle(), key_ForagerUIForagerButtonBody()};
    case deliverGloryToHouse: return {key_CCCityForumGloryButtonTitle(), key_CCCityForumGloryButtonBody()};
    case dock: return {key_CCDocksDocksButtonTitle(), key_CCDocksDocksButtonBody()};
    case fort: return {key_FortsUIFortButtonTitle(), key_FortsUIFortButtonBody()};
    case userinfo: return {key_ForumUIPlayerInfoTitle(), key_ForumUIPlayerInfoBody()};
    case delete_:  // moves the building to the vault
        return {key_SuburbBuildingUIVaultButtonTitle(), key_SuburbBuildingUIVaultButtonBody()};
    default: return {};
    }
}

std::string describeClearing(const ClearableTile& clearable, const ClearableTile& stored)
{
    using namespace Loc::General;
    std::string details;
    if (clearable.ruinOf != buildingTypes::Empty) details = getBuildingName(clearable.ruinOf);
    if (clearable.ruinLevel > 0) details += ", " + levelText(clearable.ruinLevel);
    if (!clearable.destroyer.empty()) details += "\n" + fill(Key_DestroyedBy(), {clearable.destroyer});
    addPart(details, "\n", "-" + ui::amountWithIcon(Commodities::fakeCommandPoints, clearable.commandPoints));
    for (const auto& [goods, found, kept] : {std::tuple(Commodities::Wood, clearable.wood, stored.wood),
                                             std::tuple(Commodities::Stone, clearable.stone, stored.stone)})
        if (found > 0)
            details += "  +" + ui::amountWithIcon(goods, kept) + (kept < found ? " (" + key_Full() + ")" : "");
    return details;
}
