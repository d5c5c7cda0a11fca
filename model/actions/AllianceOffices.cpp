#include "model/actions/AllianceOffices.h"

#include "base/Find.h"
#include "model/politics/Election.h"
#include "model/politics/Refusals.h"

using enum ErrorCodes;
using enum AllianceHouseActions;

namespace {

const AllianceMember* findMember(const Alliances& alliances, int32_t allianceID, int64_t userID)
{
    const Alliance* alliance = alliances.find(allianceID);
    return alliance ? getMemberData(*alliance, userID) : nullptr;
}

/// `target` is nullptr for a decision that doesn't concern a member.
ErrorCodes checkDecision(const Alliance& alliance, const AllianceMember& ownMembership, const AllianceMember* target,
                         const Moment& moment, const AllianceMemberStatusChangeParams& request)
{
    switch (request.status) {
    case PromoteToDeputy:
        if (IsPrincepsOrDeputy(*target)) return ERROR_CODE_HOUSE_ALLIANCE__CANT_PROMOTE_USER;
        return deputiesOf(alliance).size() >= kMaxDeputies ? ERROR_CODE_HOUSE_ALLIANCE__CANT_PROMOTE_TOO_MANY_DEPUTIES
                                                           : kAccepted;
    case DemoteToMember: return IsDeputy(*target) ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__CANT_DEMOTE_USER;
    case Evicted: {
        const bool isOwnMembership = target->UserID == ownMembership.UserID;
        const bool areBothDeputies = IsDeputy(*target) && IsDeputy(ownMembership);
        return isOwnMembership || IsPrincep(*target) || areBothDeputies ? ERROR_CODE_HOUSE_ALLIANCE__CANT_KICK_USER
                                                                        : kAccepted;
    }
    case SetAllianceApplicationReject:
    case SetAllianceApplicationAccept: {
        if (!IsUserIdInApplicants(alliance, request.targetUserID)) return ERROR_CODE_HOUSE_ALLIANCE__NOT_APPLIED;
        if (request.status == SetAllianceApplicationReject) return kAccepted;
        return isFull(alliance, moment.settings) ? ERROR_CODE_HOUSE_ALLIANCE__TOOMANYMEMBERS : kAccepted;
    }
    case StandDownAsPrinceps: {
        const bool hasSuccessor = membersOf(alliance).size() > 1;
        return hasSuccessor ? kAccepted : ERROR_CODE_HOUSE_ALLIANCE__CANT_DO_THIS_ACTION;
    }
    default: return kAccepted;  // the entry rules can always be changed
    }
}

}

ErrorCodes CastPrincepsVote::check(const Alliances& alliances, const Player& player, const Moment& moment,
                                   const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!findMember(alliances, request.allianceID, player.userID)) return ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE;
    return findMember(alliances, request.allianceID, request.targetUserID)
               ? kAccepted
               : ERROR_CODE_HOUSE_ALLIANCE__INVALIDTARGETPRINCEPS_NOT_IN_ALLIANCE;
}

void CastPrincepsVote::grant(Alliances& alliances, Player& player, const Params& request)
{
    Election election = princepsElection(*alliances.find(request.allianceID));
    election.vote(player.userID, request.targetUserID);
    alliances.applyPrincepsElection(request.allianceID, election);
}

ErrorCodes AllianceMemberStatusChange::check(const Alliances& alliances, const Player& player, const Moment& moment,
                                             const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const AllianceMember* ownMembership = findMember(alliances, request.allianceID, player.userID);
    if (!ownMembership) return ERROR_CODE_HOUSE_ALLIANCE__NOTINANALLIANCE;
    const bool isAnswer =
        request.status == SetAllianceApplicationReject || request.status == SetAllianceApplicationAccept;
    const bool isEntryRule = isBetween(request.status, SetAllianceOpen, SetAllianceApplyOnly);
    const bool isValid =
        concernsMember(request.status) || isAnswer || isEntryRule || request.status == StandDownAsPrinceps;
    if (!isValid) return ERROR_CODE_HOUSE_ALLIANCE__INVALID_ACTION;
    const bool deputiesMayDecide = isAnswer || request.status == Evicted;
    const bool mayDecide = IsPrincep(*ownMembership) || (deputiesMayDecide && IsDeputy(*ownMembership));
    if (!mayDecide) return ERROR_CODE_HOUSE_ALLIANCE__NOTPRINCEPS;
    const AllianceMember* target = findMember(alliances, request.allianceID, request.targetUserID);
    if (!target && concernsMember(request.status)) return ERROR_CODE_HOUSE_ALLIANCE__NOT_IN_THIS_ALLIANCE;
    return checkDecision(*alliances.find(request.allianceID), *ownMembership, target, moment, request);
}

void AllianceMemberStatusChange::grant(Alliances& alliances, Player& player, const Moment& moment,
                                       const Params& request)
{
    Alliance& alliance = *alliances.find(request.allianceID);
    const auto setPosition = [&](AlliancePositions position, ReportTypes news) {
        findIn(*alliance.members, request.targetUserID, &AllianceMember::UserID)->positionWithinAlliance = position;
        alliances.addNews(news, request.targetUserID);
    };
    switch (request.status) {
    case PromoteToDeputy: setPosition(AlliancePositions::Deputy, ReportTypes::Alliance_PromotedToDeputy); break;
    case DemoteToMember: setPosition(AlliancePositions::Member, ReportTypes::Alliance_DemotedToMember); break;
    case Evicted: alliances.leave(request.targetUserID, moment.now, /*isKicked=*/true); break;
    case SetAllianceOpen: alliance.entryRules = AllianceEntryRules::Open; break;
    case SetAllianceClosed: alliance.entryRules = AllianceEntryRules::Closed; break;
    case SetAllianceApplyOnly: alliance.entryRules = AllianceEntryRules::ApplyOnly; break;
    case SetAllianceApplicationReject: refusePlayer(alliances, alliance, request.targetUserID); break;
    case SetAllianceApplicationAccept: {
        const auto& applications = *alliance.userApplications;
        const int rank = findIn(applications, request.targetUserID, &AllianceUserApplication::UserID)->rank;
        alliances.join(request.allianceID, request.targetUserID, rank, moment.now);
        break;
    }
    case StandDownAsPrinceps: {
        Election election = princepsElection(alliance);
        election.removeFromOffice(player.userID);
        alliances.applyPrincepsElection(request.allianceID, election);
        break;
    }
    default: break;
    }
}
