#include "model/actions/HouseMembership.h"

#include "model/politics/Election.h"
#include "model/politics/Refusals.h"

using enum ErrorCodes;
using enum AllianceHouseActions;

namespace {

/// Checks whether the player can decide for an alliance.
ErrorCodes checkPrinceps(const Alliances& alliances, const Player& player, const Moment& moment)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const AllianceMember* membership = alliances.memberOf(player.userID);
    if (!membership) return ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE;
    return IsPrincep(*membership) ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__NOTPRINCEPS;
}

bool isAnswer(AllianceHouseActions action)
{
    return action == SetHouseApplicationReject || action == SetHouseApplicationAccept;
}

/// `target` can be nullptr for an answer to an application, and for a decision about the player's own alliance.
ErrorCodes checkDecision(const Alliances& alliances, const Alliance& ownAlliance, const Alliance* target,
                         const Moment& moment, AllianceHouseActions action)
{
    const SenateGods house = HouseIDForClient(ownAlliance);
    switch (action) {
    case PromoteToDeputy:
        if (isDuxOrDeputy(*target)) return ERROR_CODE_HOUSE_ALLIANCE__CANT_PROMOTE_USER;
        return alliances.leadersOf(house).size() >= kMaxOfficers
                   ? ERROR_CODE_HOUSE_ALLIANCE__CANT_PROMOTE_TOO_MANY_DEPUTIES
                   : kAccepted;
    case DemoteToMember: return isDuxDeputy(*target) ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__CANT_DEMOTE_USER;
    case Evicted:
        return target->AllianceID == ownAlliance.AllianceID ? ERROR_CODE_HOUSE_ALLIANCE__CANT_DO_THIS_ACTION
                                                            : kAccepted;
    case SetHouseApplicationReject:
    case SetHouseApplicationAccept:
        if (!target || target->houseAppliedToID != ownAlliance.HouseID) return ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED;
        if (action == SetHouseApplicationReject) return kAccepted;
        // An alliance that has become too small would lose the house at midnight, and couldn't join another for a week.
        if (isTooSmallForHouse(*target, moment.settings)) return ERROR_CODE_GENERIC_MISMATCHED_VALUES;
        return isHouseFull(alliances, house, moment) ? ERROR_CODE_HOUSE_ALLIANCE__HOUSEFULL : kAccepted;
    case CancelApplicationToHouse:
        return ownAlliance.houseAppliedToID < 0 ? ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED : kAccepted;
    default: {  // StandDownAsDux
        const bool hasSuccessor = alliances.countInHouse(house) > 1;
        return hasSuccessor ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__CANT_DO_THIS_ACTION;
    }
    }
}

}

ErrorCodes checkJoiningHouse(const Alliances& alliances, const Alliance& alliance, SenateGods house,
                             const Moment& moment)
{
    if (!alliances.find(house)) return ERROR_CODE_HOUSE_ALLIANCE__INVALIDHOUSEID;
    if (HouseIDForClient(alliance) != SenateGods::none) return ERROR_CODE_HOUSE_ALLIANCE__ALLIANCE_ALREADY_IN_HOUSE;
    if (isTooSmallForHouse(alliance, moment.settings)) return ERROR_CODE_HOUSE_ALLIANCE__NOT_ENOUGH_MEMBERS;
    if (alliance.lastHouseMove + kTimeBetweenHouses > moment.now)
        return ERROR_CODE_HOUSE_ALLIANCE__HOUSE_MOVE_IN_COOLDOWN;
    return isHouseFull(alliances, house, moment) ? ERROR_CODE_HOUSE_ALLIANCE__HOUSEFULL : kAccepted;
}

bool isHouseFull(const Alliances& alliances, SenateGods house, const Moment& moment)
{
    return alliances.countInHouse(house) >= moment.settings.MaxAlliancesInHouse;
}

bool acceptsAtOnce(const Alliances& alliances, SenateGods house, const Moment& moment)
{
    return alliances.countInHouse(house) < moment.settings.MaxAutoJoinAlliancesInHouse;
}

ErrorCodes JoinHouse::check(const Alliances& alliances, const Player& player, const Moment& moment,
                            const Params& request)
{
    if (const ErrorCodes refusal = checkPrinceps(alliances, player, moment); refusal != kAccepted) return refusal;
    const Alliance& ownAlliance = *alliances.allianceOf(player.userID);
    const bool hasHouse = HouseIDForClient(ownAlliance) != SenateGods::none;
    if (request.houseID == kLeaveHouse) return hasHouse ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENOTINHOUSE;
    const SenateGods house = HouseIDForClient(request.houseID);
    // If the alliance has a house already, or the requested house doesn't exist, checkJoiningHouse() says so instead.
    const bool hasApplied = ownAlliance.houseAppliedToID >= 0;
    if (hasApplied && !hasHouse && alliances.find(house)) return ERROR_CODE_HOUSE_ALLIANCE__ALREADY_APPLYING_TO_HOUSE;
    return checkJoiningHouse(alliances, ownAlliance, house, moment);
}

void JoinHouse::grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request)
{
    Alliance& ownAlliance = *alliances.allianceOf(player.userID);
    const SenateGods house = HouseIDForClient(request.houseID);
    if (request.houseID == kLeaveHouse) {
        alliances.leaveHouse(ownAlliance, moment.now);
    } else if (acceptsAtOnce(alliances, house, moment)) {
        alliances.joinHouse(ownAlliance, house, moment.now);
    } else {
        ownAlliance.houseAppliedToID = request.houseID;
        ownAlliance.houseApplicationDate = moment.now;
        alliances.addNewsForHouse(ReportTypes::House_AllianceApplied, house, ownAlliance);
    }
}

ErrorCodes CastDuxVote::check(const Alliances& alliances, const Player& player, const Moment& moment,
                              const Params& request)
{
    if (const ErrorCodes refusal = checkPrinceps(alliances, player, moment); refusal != kAccepted) return refusal;
    const SenateGods house = alliances.houseOfPlayer(player.userID);
    if (house == SenateGods::none) return ERROR_CODE_HOUSE_ALLIANCE__ALLIANCENOTINHOUSE;
    return alliances.houseOf(request.targetAllianceID) == house ? kAccepted
                                                                : ERROR_CODE_HOUSE_ALLIANCE__NOT_IN_SAME_HOUSE;
}

void CastDuxVote::grant(Alliances& alliances, Player& player, const Params& request)
{
    const Alliance& ownAlliance = *alliances.allianceOf(player.userID);
    Election election = duxElection(alliances.allInHouse(HouseIDForClient(ownAlliance)));
    election.vote(ownAlliance.AllianceID, request.targetAllianceID);
    alliances.applyDuxElection(election);
}

ErrorCodes HouseMemberStatusChange::check(const Alliances& alliances, const Player& player, const Moment& moment,
                                          const Params& request)
{
    if (const ErrorCodes refusal = checkPrinceps(alliances, player, moment); refusal != kAccepted) return refusal;
    const AllianceHouseActions action = request.status;
    const bool concernsOwnAlliance = action == CancelApplicationToHouse || action == StandDownAsDux;
    if (!concernsMember(action) && !isAnswer(action) && !concernsOwnAlliance)
        return ERROR_CODE_HOUSE_ALLIANCE__INVALID_ACTION;
    const Alliance& ownAlliance = *alliances.allianceOf(player.userID);
    // The Dux of the house decides everything, the deputies only about applications. Every alliance can withdraw its
    // own application.
    const bool mayDecide =
        action == CancelApplicationToHouse || (isAnswer(action) && isDuxOrDeputy(ownAlliance)) || isDux(ownAlliance);
    if (!mayDecide) return ERROR_CODE_HOUSE_ALLIANCE__CANT_DO_THIS_ACTION;
    const Alliance* target = alliances.find(request.targetAllianceID);
    if (concernsMember(action) && (!target || HouseIDForClient(*target) != HouseIDForClient(ownAlliance)))
        return ERROR_CODE_HOUSE_ALLIANCE__NOT_IN_SAME_HOUSE;
    return checkDecision(alliances, ownAlliance, target, moment, action);
}

void HouseMemberStatusChange::grant(Alliances& alliances, Player& player, const Moment& moment, const Params& request)
{
    Alliance& ownAlliance = *alliances.allianceOf(player.userID);
    Alliance* target = alliances.find(request.targetAllianceID);
    const auto setPosition = [&](AlliancePositions position, ReportTypes news) {
        target->alliancePositionWithinHouse = position;
        alliances.addNewsForLeader(news, *target);
    };
    switch (request.status) {
    case PromoteToDeputy: setPosition(AlliancePositions::HouseDuxDeputy, ReportTypes::Alliance_PromotedToDeputy); break;
    case DemoteToMember: setPosition(AlliancePositions::Member, ReportTypes::Alliance_DemotedToMember); break;
    case Evicted: alliances.leaveHouse(*target, moment.now); break;
    case SetHouseApplicationReject: refuseAlliance(alliances, *target); break;
    case SetHouseApplicationAccept: alliances.joinHouse(*target, HouseIDForClient(ownAlliance), moment.now); break;
    case CancelApplicationToHouse:
        ownAlliance.houseAppliedToID = -1;
        ownAlliance.houseApplicationDate = {};  // a date without an ID means that the house refused
        break;
    default: {  // StandDownAsDux
        Election election = duxElection(alliances.allInHouse(HouseIDForClient(ownAlliance)));
        election.removeFromOffice(ownAlliance.AllianceID);
        alliances.applyDuxElection(election);
    }
    }
}
