#pragma once

#include "model/records/Alliances.h"

#include <cstdint>
#include <span>
#include <utility>
#include <vector>

/// Somebody who votes for who leads, and may lead himself: a member of an alliance, or an alliance of a house.
struct Elector {
    int64_t id = 0;
    int rank = 0;
    int64_t vote = -1;  // whom he wants to lead; -1 = whoever does
    AlliancePositions position = AlliancePositions::Member;
};

/// Who leads an alliance or a house, and how that changes.
class Election {
public:
    /// The names of leader and deputy differ: Princeps and Deputy, HouseDux and HouseDuxDeputy.
    Election(std::vector<Elector> electors, AlliancePositions leader, AlliancePositions deputy)
        : m_electors(std::move(electors)),
          m_leader(leader),
          m_deputy(deputy)
    {
    }

    const std::vector<Elector>& electors() const { return m_electors; }
    const Elector& elector(int64_t id) const;  // who must be one of them
    /// Below 0 when nobody leads.
    int64_t leader() const;

    /// Who gets more votes than the leader takes his office at once; the old leader is a plain member.
    void vote(int64_t voter, int64_t target);
    /// He gives up his office and loses all votes for him, so that the next vote doesn't bring him back. After a leader
    /// comes who has the most votes: of equal ones a deputy, then the higher rank, then the lower id.
    void giveUpOffice(int64_t id);

    /// Who names nobody is for the leader.
    int countVotes(int64_t id) const;

private:
    void lead(int64_t id);

    std::vector<Elector> m_electors;
    AlliancePositions m_leader, m_deputy;
};

Election electPrinceps(const Alliance& alliance);
/// All alliances of one house.
Election electDux(std::span<const Alliance> house);
