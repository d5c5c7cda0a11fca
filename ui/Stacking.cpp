#include "ui/Stacking.h"

#include <algorithm>
#include <iterator>

namespace ui {
namespace {

// The last is the topmost. What isn't named lies beneath them in the order in which it was opened: a battle's own
// display, which comes first, beneath the legion's page and whatever else is looked at on the field.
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
    "BehaviourLoadingScreen",  // a message or a question may still be read above it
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

// Above all others: what speaks to the player from outside the game, and what covers it.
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

std::vector<std::string_view> panelsInOrder()
{
    std::vector<std::string_view> names(std::begin(kOrder), std::end(kOrder));
    names.insert(names.end(), std::begin(kSurround), std::end(kSurround));
    return names;
}

Place placeOf(std::string_view name)
{
    const auto* place = std::find(std::begin(kOrder), std::end(kOrder), name);
    const bool isAbove = std::find(std::begin(kSurround), std::end(kSurround), name) != std::end(kSurround);
    const bool isWord = name == "BehaviourTooltipFloat";  // says why a deed was refused, above whatever explains it
    return {isWord    ? Place::Canvas::Overlay
            : isAbove ? Place::Canvas::Surround
                      : Place::Canvas::Main,
            place == std::end(kOrder) ? 0 : int(place - std::begin(kOrder)) + 1};
}

}
