#include "model/politics/Election.h"

#include <algorithm>
#include <tuple>

const Elector& Election::elector(int64_t id) const { return *std::ranges::find(m_electors, id, &Elector::id); }

int64_t Election::leader() const
{
    const auto leader = std::ranges::find(m_electors, m_leader, &Elector::position);
    return leader != m_electors.end() ? leader->id : -1;
}

int Election::countVotes(int64_t id) const
{
    const bool leads = id == leader();
    return int(std::ranges::count_if(m_electors,
                                     [=](const Elector& one) { return one.vote == id || (leads && one.vote == -1); }));
}

void Election::lead(int64_t id)
{
    for (Elector& one : m_electors)
        if (one.id == id) one.position = m_leader;
        else if (one.position == m_leader) one.position = AlliancePositions::Member;
}

void Election::vote(int64_t voter, int64_t target)
{
    const auto he = std::ranges::find(m_electors, voter, &Elector::id);
    if (he == m_electors.end()) return;
    he->vote = target;
    if (const int64_t former = leader(); target != former && countVotes(target) > countVotes(former)) lead(target);
}

void Election::giveUpOffice(int64_t id)
{
    const bool hasLed = id == leader();
    for (Elector& one : m_electors) {
        if (one.vote == id) one.vote = -1;
        if (one.id == id) one.position = AlliancePositions::Member;
    }
    if (!hasLed) return;
    const Elector* next = nullptr;
    const auto claim = [this](const Elector& one) {
        return std::tuple(countVotes(one.id), one.position == m_deputy, one.rank, -one.id);
    };
    for (const Elector& one : m_electors)
        if (one.id != id && (!next || claim(one) > claim(*next))) next = &one;
    if (next) lead(next->id);
}

Election electPrinceps(const Alliance& alliance)
{
    std::vector<Elector> electors;
    if (alliance.members)
        for (const AllianceMember& its : *alliance.members)
            electors.push_back({its.UserID, its.rank, its.princepsVote, its.positionWithinAlliance});
    return {std::move(electors), AlliancePositions::Princeps, AlliancePositions::Deputy};
}

Election electDux(std::span<const Alliance> house)
{
    std::vector<Elector> electors;
    for (const Alliance& its : house)
        electors.push_back({its.AllianceID, its.Points_TotalRank, its.houseDuxVoteID, its.alliancePositionWithinHouse});
    return {std::move(electors), AlliancePositions::HouseDux, AlliancePositions::HouseDuxDeputy};
}
