#pragma once

#include "model/records/Alliances.h"

#include <cstdint>
#include <functional>
#include <span>
#include <tuple>
#include <utility>
#include <vector>

/// A voter and candidate: a member of an alliance, or an alliance of a house.
struct Elector {
    int64_t id = 0;
    int rank = 0;
    int64_t vote = -1;  // preferred leader; -1 = the present one
    AlliancePositions position = AlliancePositions::Member;
};

/// The candidate with the greatest precedence becomes leader, in a city as in an alliance or a house: the one with the
/// most votes. A tie goes to a deputy, then to the higher rank, then to the lower ID.
constexpr auto precedence(int numVotes, bool isDeputy, int rank, int64_t id)
{
    return std::tuple(numVotes, isDeputy, rank, -id);
}

/// The leader of an alliance or a house, and how votes change it.
class Election {
public:
    /// The positions are Princeps and Deputy, or HouseDux and HouseDuxDeputy.
    Election(std::vector<Elector> electors, AlliancePositions leaderPosition, AlliancePositions deputyPosition)
        : m_electors(std::move(electors)),
          m_leaderPosition(leaderPosition),
          m_deputyPosition(deputyPosition)
    {
    }

    const std::vector<Elector>& electors() const { return m_electors; }
    const Elector& elector(int64_t id) const;  // `id` must exist
    /// Returns a negative number if there is no leader.
    int64_t leader() const;

    /// Casts a vote. A candidate with more votes than the leader takes over immediately; the former leader becomes a
    /// plain member.
    void vote(int64_t voter, int64_t target);
    /// Removes an elector who leaves. If the leader then has fewer votes than another candidate, this candidate takes
    /// over. A leader who leaves is succeeded as in removeFromOffice().
    void leave(int64_t id);
    /// Returns the former leader whom another candidate has replaced; -1 = nobody.
    int64_t outvotedLeader() const { return m_outvotedLeader; }
    /// Makes a leader or deputy a plain member, and deletes all votes for this elector: otherwise the next vote would
    /// restore the office. A leader is succeeded by the candidate with the greatest precedence.
    void removeFromOffice(int64_t id);
    /// Replaces an absent leader by the best of the candidates who are present, if there are any. Votes for electors
    /// who are absent are deleted. The members who have stopped playing would otherwise count for the leader forever.
    void replaceAbsentLeader(const std::function<bool(int64_t id)>& isPresent);

    /// Returns whom an elector votes for. Those without a preference count for the leader.
    int64_t choiceOf(int64_t voter) const;
    int countVotes(int64_t id) const;

private:
    void makeLeader(int64_t id);
    /// Returns the candidate with the greatest precedence among those for whom `canLead` returns true; nullptr if there
    /// is none.
    const Elector* findBestCandidate(const std::function<bool(int64_t id)>& canLead) const;
    const Elector* findBestCandidateExcept(int64_t id) const;
    void replaceOutvotedLeader();

    std::vector<Elector> m_electors;
    AlliancePositions m_leaderPosition;
    AlliancePositions m_deputyPosition;
    int64_t m_outvotedLeader = -1;
};

/// The election of an alliance's princeps, as it stands.
Election princepsElection(const Alliance& alliance);
/// The election of a house's dux, as it stands. `house` contains all alliances of the house.
Election duxElection(std::span<const Alliance> house);
