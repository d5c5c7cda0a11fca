/*
 * Decides who leads a group of electors, from their votes and a fixed precedence. An election is a
 * working copy: princepsElection() and duxElection() fill it from the records, and changes here
 * stay in it until a caller takes the votes and positions over. Leadership exists only as the
 * position of an elector, so leader() looks it up each time, and votes of -1 follow whoever holds
 * that position at the moment.
 */
#include "model/politics/Election.h"

#include "base/Find.h"
#include "model/politics/Members.h"

#include <algorithm>

const Elector& Election::elector(int64_t id) const { return *findIn(m_electors, id, &Elector::id); }

int64_t Election::leader() const
{
    const auto* leader = findIn(m_electors, m_leaderPosition, &Elector::position);
    return leader ? leader->id : -1;
}

int64_t Election::choiceOf(int64_t voter) const
{
    const int64_t vote = elector(voter).vote;
    return vote >= 0 ? vote : leader();
}

int Election::countVotes(int64_t id) const
{
    // With A as leader and the votes -1, -1 and B, A has 2 votes and B has 1.
    const bool isLeader = id == leader();
    return int(std::ranges::count_if(
        m_electors, [=](const Elector& elector) { return elector.vote == id || (isLeader && elector.vote == -1); }));
}

void Election::makeLeader(int64_t id)
{
    // The former leader is demoted in the same pass, so that two electors never hold the position.
    // Votes stay as they are: those of -1 now count for the new leader.
    for (Elector& elector : m_electors)
        if (elector.id == id) elector.position = m_leaderPosition;
        else if (elector.position == m_leaderPosition) elector.position = AlliancePositions::Member;
}

void Election::vote(int64_t voter, int64_t target)
{
    auto* elector = findIn(m_electors, voter, &Elector::id);
    if (!elector) return;
    // A target of -1 takes the preference back, and the vote counts for the leader again.
    elector->vote = target;
    replaceOutvotedLeader();  // if the leader has lost this vote, any candidate may be ahead now, not only `target`
}

void Election::leave(int64_t id)
{
    // Must be asked before the elector is erased, since leader() can't find the position
    // afterwards.
    const bool wasLeader = id == leader();
    eraseFrom(m_electors, id, &Elector::id);
    for (Elector& elector : m_electors)
        if (elector.vote == id) elector.vote = -1;
    // The leader may have lost the vote of the one who left: at 2 to 2, a supporter's departure
    // makes it 1 to 2, and the other candidate takes over.
    if (!wasLeader) return replaceOutvotedLeader();
    // There is no leader at this point, so votes of -1 count for nobody and only explicit votes
    // decide, then the deputy's position, rank and ID.
    if (const Elector* successor = findBestCandidateExcept(id)) makeLeader(successor->id);
}

const Elector* Election::findBestCandidateExcept(int64_t id) const
{
    return findBestCandidate([id](int64_t candidate) { return candidate != id; });
}

const Elector* Election::findBestCandidate(const std::function<bool(int64_t id)>& canLead) const
{
    const Elector* best = nullptr;
    // Tuples compare from left to right: with 2 votes each, a deputy of rank 100 precedes a member
    // of rank 500.
    const auto precedenceOf = [this](const Elector& elector) {
        return precedence(countVotes(elector.id), elector.position == m_deputyPosition, elector.rank, elector.id);
    };
    for (const Elector& elector : m_electors)
        if (canLead(elector.id) && (!best || precedenceOf(elector) > precedenceOf(*best))) best = &elector;
    return best;
}

void Election::replaceOutvotedLeader()
{
    const int64_t formerLeader = leader();
    const Elector* candidate = findBestCandidateExcept(formerLeader);
    // A tie keeps the leader, even against a deputy. Without a leader, formerLeader is -1 and
    // countVotes() returns the number of undecided electors, which a candidate then has to exceed.
    if (!candidate || countVotes(candidate->id) <= countVotes(formerLeader)) return;
    m_outvotedLeader = formerLeader;
    makeLeader(candidate->id);
}

void Election::removeFromOffice(int64_t id)
{
    const bool wasLeader = id == leader();
    for (Elector& elector : m_electors) {
        if (elector.vote == id) elector.vote = -1;
        if (elector.id == id) elector.position = AlliancePositions::Member;
    }
    // Removing a deputy needs no new count: the deleted votes become -1, which can only strengthen
    // the leader.
    if (!wasLeader) return;
    if (const Elector* successor = findBestCandidateExcept(id)) makeLeader(successor->id);
}

void Election::replaceAbsentLeader(const std::function<bool(int64_t id)>& isPresent)
{
    const int64_t formerLeader = leader();
    // Chosen while the absent leader still holds the position, so that undecided votes don't
    // favour any of the present candidates.
    const Elector* successor = findBestCandidate(isPresent);
    if (formerLeader < 0 || isPresent(formerLeader) || !successor) return;
    m_outvotedLeader = formerLeader;
    makeLeader(successor->id);
    // Runs only after a replacement. An undecided vote passes -1 to isPresent(), and either answer
    // leaves it at -1.
    for (Elector& elector : m_electors)
        if (!isPresent(elector.vote)) elector.vote = -1;
}

Election princepsElection(const Alliance& alliance)
{
    std::vector<Elector> electors;
    for (const AllianceMember& member : membersOf(alliance))
        electors.push_back({member.UserID, member.rank, member.princepsVote, member.positionWithinAlliance});
    return {std::move(electors), AlliancePositions::Princeps, AlliancePositions::Deputy};
}

Election duxElection(std::span<const Alliance> house)
{
    std::vector<Elector> electors;
    // The total rank of an alliance serves as its rank, not the average, so it decides between
    // alliances that are equal in votes and position.
    for (const Alliance& alliance : house)
        electors.push_back({alliance.AllianceID, alliance.Points_TotalRank, alliance.houseDuxVoteID,
                            alliance.alliancePositionWithinHouse});
    return {std::move(electors), AlliancePositions::HouseDux, AlliancePositions::HouseDuxDeputy};
}
