/*
 * Answers questions about the members, applicants and size of an alliance without changing its
 * record. Members are looked up through membersOf(), and the returned pointers lead into the
 * record, so they are valid only until its list of members changes.
 */
#include "model/politics/Members.h"

#include "base/Find.h"
#include "model/politics/Election.h"
#include "model/records/GameSettingsDataCore.h"

std::span<const AllianceMember> membersOf(const Alliance& alliance) { return elementsOf(alliance.members); }

const AllianceMember* getMemberData(const Alliance& alliance, int64_t userID)
{
    const auto members = membersOf(alliance);
    return findIn(members, userID, &AllianceMember::UserID);
}

const AllianceMember* GetPrincep(const Alliance& alliance)
{
    const auto members = membersOf(alliance);
    return findWhere(members, IsPrincep);
}

int64_t princepsOf(const Alliance& alliance)
{
    const AllianceMember* princeps = GetPrincep(alliance);
    return princeps ? princeps->UserID : -1;
}

bool isFull(const Alliance& alliance, const GameSettingsDataCore& settings)
{
    // Relies on the stored NumMembers, not on the length of the list, so both have to be kept in
    // step.
    return alliance.NumMembers >= settings.MaxAllianceMembers;
}

bool isTooSmallForHouse(const Alliance& alliance, const GameSettingsDataCore& settings)
{
    return alliance.NumMembers < settings.AllianceMembersNeededToJoinHouse;
}

std::vector<const AllianceMember*> deputiesOf(const Alliance& alliance)
{
    std::vector<const AllianceMember*> deputies;
    // Deputies beyond the third are ignored.
    for (const AllianceMember& member : membersOf(alliance))
        if (IsDeputy(member) && deputies.size() < kMaxDeputies) deputies.push_back(&member);
    return deputies;
}

int AverageRank(const Alliance& alliance)
{
    // An empty alliance gives 0 instead of a division by zero. The fraction is dropped: 1000
    // points among 3 members give 333.
    return alliance.NumMembers < 1 ? 0 : alliance.Points_TotalRank / alliance.NumMembers;
}

bool IsUserIdInApplicants(const Alliance& alliance, int64_t userID)
{
    return contains(elementsOf(alliance.userApplications), userID, &AllianceUserApplication::UserID);
}

// Unused part of the agreed interface:

int GetNumVotesForMember(const Alliance& alliance, int64_t userID)
{
    // An ID outside the alliance gives 0, even if a vote still names it.
    return getMemberData(alliance, userID) ? princepsElection(alliance).countVotes(userID) : 0;
}
