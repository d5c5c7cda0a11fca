#include "model/actions/AllianceMembership.h"

#include "model/rules/GameSettings.h"
#include "model/rules/Quests.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr int kShortestName = 4;
constexpr int kLongestName = GameSettings::MAX_ALLIANCE_NAME_LENGTH;

/// A request without the field `withdraws` is a withdrawal if the player has applied.
bool isWithdrawal(const JoinAllianceParams& request, bool hasApplied) { return request.withdraws.value_or(hasApplied); }

}

ErrorCodes CreateAlliance::checkName(std::string_view name)
{
    const int length = countUtf16Units(name);
    if (length < kShortestName || length > kLongestName) return ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALIDLENGTH;
    return isUnambiguous(name) && !ProfanityDetectedInString(name) ? kAccepted
                                                                   : ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEINVALID;
}

ErrorCodes CreateAlliance::check(const Alliances& alliances, const Player& player, const Moment& moment,
                                 const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (alliances.allianceOf(player.userID)) return ERROR_CODE_HOUSE_ALLIANCE__ALREADYINALLIANCE;
    if (const ErrorCodes refusal = checkName(request.allianceName); refusal != kAccepted) return refusal;
    const bool isTaken = std::ranges::any_of(
        alliances.alliances, [&](const Alliance& alliance) { return areAlike(alliance.name, request.allianceName); });
    return isTaken ? ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENAMEEXISTS : kAccepted;
}

void CreateAlliance::grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request)
{
    const int32_t id = alliances.create(request.allianceName).AllianceID;
    alliances.join(id, player.userID, player.rank, moment.now);
}

void CreateAlliance::updateStatistics(Player& player, const Params&, const ReturnData&)
{
    count(player, Statistics::STAT_JoinedAllianceCount);
}

ErrorCodes JoinAlliance::check(const Alliances& alliances, const Player& player, const Moment& moment,
                               const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (alliances.allianceOf(player.userID)) return ERROR_CODE_HOUSE_ALLIANCE__ALREADYINALLIANCE;
    const Alliance* alliance = alliances.find(request.allianceID);
    if (!alliance) return ERROR_CODE_HOUSE_ALLIANCE__UNKNOWNALLIANCE;
    const bool hasApplied = IsUserIdInApplicants(*alliance, player.userID);
    if (isWithdrawal(request, hasApplied)) return hasApplied ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED;
    if (alliance->entryRules == AllianceEntryRules::Closed) return ERROR_CODE_HOUSE_ALLIANCE__CLOSED_TO_NEW_MEMBERS;
    return isFull(*alliance, moment.settings) ? ERROR_CODE_HOUSE_ALLIANCE__TOOMANYMEMBERS : kAccepted;
}

void JoinAlliance::grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request)
{
    const Alliance& alliance = *alliances.find(request.allianceID);
    if (isWithdrawal(request, IsUserIdInApplicants(alliance, player.userID))) {
        alliances.withdraw(player.userID);
    } else if (alliance.entryRules == AllianceEntryRules::Open) {
        alliances.join(request.allianceID, player.userID, player.rank, moment.now);
        count(player, Statistics::STAT_JoinedAllianceCount);  // the reply doesn't tell who joined and who applied
    } else {
        alliances.apply(request.allianceID, player.userID, player.rank);
    }
}

ErrorCodes LeaveAlliance::check(const Alliances& alliances, const Player& player, const Moment& moment)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    return alliances.allianceOf(player.userID) ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE;
}

void LeaveAlliance::grant(Alliances& alliances, Player& player, const Moment& moment)
{
    alliances.leave(player.userID, moment.now);
}
