#include "ui/Stacking.h"

#include "base/Find.h"

#include <iterator>

namespace ui {
namespace {

// Panels in their order, the topmost last. Panels that aren't listed lie below them, in the order in which they were
// opened. So a battle's display, which opens first, lies below all panels that are opened during the battle.
constexpr std::string_view kOrder[] = {
    "PnlEmpireCity",
    "PnlInvasionMarker",
    "PnlBuildingRadialUI",
    "PnlBuildingSelectOptions",
    "TroopInfoPanel",
    "PnlGloryPerDay",
    "PnlDeliverGloryToHouses",
    "PnlShardMap",
    "EpochTutorialPanel",
    "PnlEpochsScreen",
    "PnlEpochRewards",
    "PnlGloryRoundWinners",
    "PnlSuburbMenu",
    "PnlRegister",
    "PnlQuests",
    "PnlReports",
    "BehaviourPnlEmpireLegend",
    "PnlEmpireSearchbar",
    "PnlEmpireCitySelector",
    "PnlSelectValidPositionToSendLegion",
    "BehaviourCardInformationPanel",
    "pnlReward",
    "PnlJoinCity",
    "pnlFTUE",
    "PnlLogin",
    "LoginScreenWorldInfo",
    "SenateAccessPanel",
    "SenatePanel",
    "SenatePlayerUI",
    "SenateGodsPanel",
    "SenateAntechamberPanel",
    "SenateTutorialPanel",
    "PnlTributeHallSimplified",
    "PnlCityLeaderVoting",
    "PnlAlliance",
    "PnlLeaderboards",
    "BehaviourPnlResearch",
    "PnlPlayerInfoAndRankUp",
    "RankUpRewardsPanel",
    "OtherPlayerInfoPanel",
    "PnlRankUpUnlocks",
    "BehaviourPnlCommunications",
    "PnlCards",
    "PnlStorefront",
    "PnlOpenedCards",
    "SubPnlHallOfConquests",
    "PnlShieldEditor",
    "BehaviourPnlPatchNotes",
    "BehaviourLoadingScreen",  // messages and questions can still be read above it
    "BehaviourMessageQueuePanel",
    "PnlAfterLoginAdminMessage",
    "BehaviourQuestionPanel",
    "BehaviourInformationPanel",
    "BehaviourPnlMoveToCity",
    "PnlManageInvites",
    "PnlInvitePopup",
    "PreEndOfWorldPanel",
    "PnlSelectEntryPoint",
    "CornerLoadingImage",
    "PnlEpochInfo",
    "PnlSettings",
    "PnlGDPR",
    "BlackBackgroundLoadingScreen",
    "PnlBottomMessage",
    "BehaviourTooltipFloat",
};

// Panels on Canvas::Surround, which lies above Canvas::Main. Their order here has no meaning: kOrder sorts them, too.
constexpr std::string_view kSurround[] = {
    "PnlShardMap",
    "PnlLogin",
    "LoginScreenWorldInfo",
    "BehaviourPnlEmpireLegend",
    "PnlEmpireSearchbar",
    "PnlSettings",
    "PnlGDPR",
    "BehaviourPnlPatchNotes",
    "PnlShieldEditor",
    "PnlReports",
    "PnlQuests",
    "BehaviourCardInformationPanel",
    "pnlReward",
    "BehaviourInformationPanel",
    "BehaviourQuestionPanel",
    "pnlFTUE",
    "PnlEmpireCitySelector",
    "PnlAfterLoginAdminMessage",
    "BehaviourMessageQueuePanel",
    "BehaviourPnlMoveToCity",
    "SenateAccessPanel",
    "PnlSelectValidPositionToSendLegion",
    "PnlSelectEntryPoint",
    "EpochTutorialPanel",
    "SubPnlVoteForTributeCommodity",
    "SubPnlSelectTargetShardForTributeDelivery",
    "PnlEpochRewards",
    "PnlRegister",
    "PnlManageInvites",
    "PnlInvitePopup",
    "PreEndOfWorldPanel",
    "PnlBottomMessage",
    "BlackBackgroundLoadingScreen",
    "BehaviourLoadingScreen",
};

}

std::vector<std::string_view> listedPanels()
{
    std::vector<std::string_view> names(std::begin(kOrder), std::end(kOrder));
    append(names, kSurround);
    return names;
}

PanelLayer layerOf(std::string_view name)
{
    const bool isInSurround = contains(kSurround, name);
    // Short messages also explain the tutorial's refusals. The emblem shows that an order from any panel is on its way.
    const bool liesAboveAll = name == "BehaviourTooltipFloat" || name == "CornerLoadingImage";
    PanelLayer::Canvas canvas = isInSurround ? PanelLayer::Canvas::Surround : PanelLayer::Canvas::Main;
    if (liesAboveAll) canvas = PanelLayer::Canvas::Overlay;
    return {canvas, indexIn(kOrder, name) + 1};
}

}
