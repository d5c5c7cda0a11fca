#include "client/empire/EmpireAlliances.h"

#include "model/politics/Members.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

namespace {

constexpr int64_t localChangeLasts = 20'000;

SenateGods houseOf(const Alliance& alliance)
{
    return alliance.HouseID >= 0 && alliance.HouseID < toInt(SenateGods::none) ? SenateGods(alliance.HouseID)
                                                                               : SenateGods::none;
}

bool isStill(const std::map<int32_t, int64_t>& until, int32_t allianceID, int64_t now)
{
    const auto end = until.find(allianceID);
    return end != until.end() && end->second > now;
}

}

void EmpireAlliances::importHousesAndAlliances(const EmpireChanges& changes,
                                               const std::function<std::string(int64_t userID)>& nameOf)
{
    m_houses = changes.houses;
    m_latestGloryRound = changes.latestGloryRoundInfo;

    const int64_t now = m_clock.milliseconds();
    std::map<int32_t, Alliance> alliances;
    for (const Alliance& told : changes.alliances) {
        const auto known = m_alliances.find(told.AllianceID);
        const bool isLocked = known != m_alliances.end() && isStill(m_lockedUntil, told.AllianceID, now);
        Alliance& alliance = alliances[told.AllianceID] = isLocked ? known->second : told;
        const bool isSameName = known != m_alliances.end() && known->second.name == alliance.name;
        alliance.censoredName = isSameName ? known->second.censoredName : CensorString(alliance.name);
        if (alliance.members && isStill(m_leftUntil, told.AllianceID, now))
            std::erase_if(*alliance.members,
                          [this](const AllianceMember& member) { return member.UserID == m_leaver; });
        if (!alliance.members) continue;
        for (AllianceMember& member : *alliance.members)
            if (member.UserName.empty()) member.UserName = nameOf(member.UserID);
    }
    m_alliances = std::move(alliances);
    index();
}

void EmpireAlliances::index()
{
    m_allianceOf.clear();
    for (const auto& [id, alliance] : m_alliances)
        if (alliance.members)
            for (const AllianceMember& member : *alliance.members) m_allianceOf[member.UserID] = id;
}

const House* EmpireAlliances::GetHouseDataFromGod(SenateGods god) const
{
    return toInt(god) >= 0 && size_t(toInt(god)) < m_houses.size() && god != SenateGods::none
               ? &m_houses[size_t(toInt(god))]
               : nullptr;
}

std::vector<const Alliance*> EmpireAlliances::getHouseAlliances(SenateGods god) const
{
    std::vector<const Alliance*> alliances;
    for (const auto& [id, alliance] : m_alliances)
        if (houseOf(alliance) == god) alliances.push_back(&alliance);
    return alliances;
}

int EmpireAlliances::countAlliancesInHouse(SenateGods god) const { return int(getHouseAlliances(god).size()); }

int EmpireAlliances::countCitizensInHouse(SenateGods god) const
{
    int citizens = 0;
    for (const Alliance* alliance : getHouseAlliances(god)) citizens += alliance->NumMembers;
    return citizens;
}

std::vector<const Alliance*> EmpireAlliances::GetHouseLeaderAlliances(SenateGods god) const
{
    if (god == SenateGods::none) return {};
    std::vector<const Alliance*> leaders = getHouseAlliances(god);
    std::erase_if(leaders, [](const Alliance* alliance) {
        return alliance->alliancePositionWithinHouse != AlliancePositions::HouseDux &&
               alliance->alliancePositionWithinHouse != AlliancePositions::HouseDuxDeputy;
    });
    std::ranges::stable_partition(leaders, [](const Alliance* alliance) {
        return alliance->alliancePositionWithinHouse == AlliancePositions::HouseDux;
    });
    return leaders;
}

int EmpireAlliances::currentRound() const
{
    int rounds = 1;
    for (const House& house : m_houses) rounds += house.RoundsWon;
    return rounds;
}

int32_t EmpireAlliances::mostRoundsWon() const
{
    int32_t most = 0;
    for (const House& house : m_houses) most = std::max(most, house.RoundsWon);
    return most;
}

const Alliance* EmpireAlliances::getAlliance(int32_t allianceID) const
{
    const auto alliance = m_alliances.find(allianceID);
    return alliance != m_alliances.end() ? &alliance->second : nullptr;
}

const Alliance* EmpireAlliances::getAllianceForUserID(int64_t userID) const
{
    const auto allianceID = m_allianceOf.find(userID);
    return allianceID != m_allianceOf.end() ? getAlliance(allianceID->second) : nullptr;
}

SenateGods EmpireAlliances::getAllianceGod(int32_t allianceID) const
{
    const Alliance* alliance = getAlliance(allianceID);
    return alliance && !m_houses.empty() ? houseOf(*alliance) : SenateGods::none;
}

std::vector<const Alliance*> EmpireAlliances::GetAllAlliancesSortedByTotalRank(std::string nameFilter) const
{
    nameFilter = inSmallLetters(nameFilter);
    std::vector<const Alliance*> alliances;
    for (const auto& [id, alliance] : m_alliances)
        if (nameFilter.empty() || inSmallLetters(alliance.name).find(nameFilter) != std::string::npos)
            alliances.push_back(&alliance);
    std::ranges::stable_sort(alliances, std::ranges::greater(), &Alliance::Points_TotalRank);
    return alliances;
}

void EmpireAlliances::addUserAlliance(const Alliance& alliance)
{
    m_alliances[alliance.AllianceID] = alliance;
    m_leftUntil.erase(alliance.AllianceID);  // he may be back
    index();
}

void EmpireAlliances::replaceAlliance(const Alliance& alliance)
{
    addUserAlliance(alliance);
    m_lockedUntil[alliance.AllianceID] = m_clock.milliseconds() + localChangeLasts;
}

void EmpireAlliances::removeSelfFromAlliance(int32_t allianceID, int64_t userID)
{
    m_leaver = userID;
    m_leftUntil[allianceID] = m_clock.milliseconds() + localChangeLasts;
    const auto known = m_alliances.find(allianceID);
    const AllianceMember* his = known != m_alliances.end() ? getMemberData(known->second, userID) : nullptr;
    if (!his) return;
    Alliance& alliance = known->second;
    alliance.Points_TotalRank -= std::max(0, his->rank);
    --alliance.NumMembers;
    std::erase_if(*alliance.members, [&](const AllianceMember& member) { return member.UserID == userID; });
    index();
}

void EmpireAlliances::clearData()
{
    m_houses.clear();
    m_alliances.clear();
    m_allianceOf.clear();
    m_lockedUntil.clear();
    m_leftUntil.clear();
    m_latestGloryRound.reset();
}
