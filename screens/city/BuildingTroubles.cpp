/*
 * Collects texts about what is wrong with a building, ready to be shown with their icons. The
 * order is fixed: the reason it stands idle, a full store, empty places in its legion, then
 * missing services. An empty list means that none of these was found.
 */
#include "screens/city/BuildingTroubles.h"

#include "client/city/TileSpriteData.h"
#include "client/city/pages/BuildingPage.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "model/city/PlayerInSlot.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/shard/Shard.h"
#include "ui/IconTags.h"

namespace {

/// Returns why the player's building stands idle; empty while it works.
std::string explainIdleness(const TileSpriteData& tile)
{
    using namespace Loc::Tooltips;
    using enum BuildingOverlayType;
    if (!tile.isCurrentPlayersBuilding) return {};
    // The tile has one overlay status, so at most one reason for idleness is given, even if
    // several apply.
    switch (tile.overlayStatus) {
    case Worker: return key_SuburbBuildingUIPermitNotificationBody();
    case Disabled: return key_SuburbBuildingUISleepNotificationBody();
    case NeedsRoad: return key_SuburbBuildingUIRoadNotificationBody();
    // Both signs lead to the same text, since `missingCommodity` says which goods are meant.
    case commodity1Needed:
    case commodity2Needed:
        return ui::GetRichTextCommodityString(tile.missingCommodity) + " " +
               fill(Loc::General::key_MissingGoods(), {getCommodityNameLocalized(tile.missingCommodity)});
    default: return {};
    }
}

}

std::vector<std::string> troublesOf(const Building& building, const TileSpriteData& tile, const Shard& shard,
                                    const Player& player)
{
    std::vector<std::string> troubles;
    if (std::string reason = explainIdleness(tile); !reason.empty()) troubles.push_back(std::move(reason));
    // Independent of the reason above, so a building can be reported as idle and full at once.
    if (tile.isFull() && tile.isCurrentPlayersBuilding)
        troubles.push_back(ui::GetRichTextCommodityString(tile.commodityType) + " " +
                           Loc::SuburbPanel::key_FullUntilCollected());
    const Legion* legion = findLegion(player, legionIn(building));
    // No legion counts as 0 empty places, and 0 adds no line.
    if (const int places = legion ? countEmptyPlaces(*legion) : 0)
        troubles.push_back(fill(Loc::Battles::key_EmptyPlacesForCohorts(), {std::to_string(places)}));
    // Must stay below the legion check: that line depends on the player's legion and not on who
    // owns the building, while the others are for the owner alone.
    if (!tile.isCurrentPlayersBuilding) return troubles;
    for (const HouseService& service : readHouseServices(building, shard))
        if (service.isMissing())
            troubles.push_back(ui::GetRichTextCommodityString(service.service) + " " + service.text());
    return troubles;
}
