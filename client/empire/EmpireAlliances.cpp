/*
 * Answers questions about alliances and houses from the lists in Things, without a store of its
 * own. importHousesAndAlliances() refills those lists from the empire's file: it works on a copy
 * of the received alliances, carries over from the known ones what the file lacks, and then
 * replaces the old list. Pointers obtained before an import are invalid after it.
 */
#include "client/empire/EmpireAlliances.h"

#include "client/Things.h"
#include "model/empire/EmpireFile.h"
#include "model/politics/Members.h"
#include "model/rules/TextFilter.h"

#include <algorithm>

int EmpireAlliances::countCitizensInHouse(SenateGods god) const
{
    int citizens = 0;
    for (const Alliance& alliance : m_things.alliances.allInHouse(god)) citizens += alliance.NumMembers;
    return citizens;
}

int EmpireAlliances::currentRound() const
{
    // Counts the round in progress: if the houses have won 2, 0 and 1 rounds, this is round 4.
    int rounds = 1;
    for (const House& house : m_things.alliances.houses) rounds += house.RoundsWon;
    return rounds;
}

int EmpireAlliances::mostRoundsWon() const
{
    int mostRounds = 0;
    for (const House& house : m_things.alliances.houses) mostRounds = std::max(mostRounds, house.RoundsWon);
    return mostRounds;
}

const std::optional<GloryRoundEndInfo>& EmpireAlliances::getLatestGloryRoundInfo() const { return m_things.lastRound; }

std::vector<const Alliance*> EmpireAlliances::GetAllAlliancesSortedByTotalRank(const std::string& nameFilter) const
{
    std::vector<const Alliance*> alliances;
    for (const Alliance& alliance : m_things.alliances.alliances)
        if (containsText(alliance.name, nameFilter)) alliances.push_back(&alliance);
    // Stable, so that alliances with equal points keep the order of the stored list and don't swap
    // places between calls.
    std::ranges::stable_sort(alliances, std::greater(), &Alliance::Points_TotalRank);
    return alliances;
}

// Completes `received` from `known`. What depends on a name or a house is copied only while that
// name or house is the same; after a move the old dates and applications would describe the wrong
// house.
static void keepMissingFields(const Alliance& known, Alliance& received)
{
    if (received.name == known.name) received.censoredName = known.censoredName;
    if (received.HouseID == known.HouseID) {
        received.lastHouseMove = known.lastHouseMove;
        received.houseAppliedToID = known.houseAppliedToID;
        received.houseApplicationDate = known.houseApplicationDate;
        received.houseApplications = known.houseApplications;
    }
    if (!received.members) return;
    // A member who wasn't known before has nothing to carry over and keeps the received values.
    for (AllianceMember& member : *received.members)
        if (const AllianceMember* before = getMemberData(known, member.UserID)) {
            member.joinDate = before->joinDate;
            member.princepsVote = before->princepsVote;
        }
    received.userApplications = known.userApplications;
    // If players 7 and 9 had applied and 9 is now among the received members, only the application
    // of 7 remains.
    if (received.userApplications)  // without players who have become members
        std::erase_if(*received.userApplications, [&](const AllianceUserApplication& application) {
            return getMemberData(received, application.UserID) != nullptr;
        });
}

void importHousesAndAlliances(const EmpireChanges& changes, Things& things)
{
    things.alliances.houses = changes.houses;
    things.lastRound = changes.latestGloryRoundInfo;
    // A copy, because `changes` is constant and the old list must stay whole until the loop has
    // looked up its alliances there. Alliances that the file no longer contains disappear with the
    // old list.
    std::vector<Alliance> alliances = changes.alliances;
    for (Alliance& received : alliances) {
        received.censoredName.clear();  // only the client censors names: kept from before, or set below
        if (const Alliance* known = things.alliances.find(received.AllianceID)) keepMissingFields(*known, received);
        // Reached with an empty name by alliances that are new or renamed; the others reuse the
        // censored name they had.
        if (received.censoredName.empty()) received.censoredName = CensorString(received.name);
    }
    things.alliances.alliances = std::move(alliances);
}

// Unused part of the agreed interface:

const std::vector<House>& EmpireAlliances::getHouseData() const { return m_things.alliances.houses; }

const House* EmpireAlliances::GetHouseDataFromGod(SenateGods god) const { return m_things.alliances.find(god); }

std::vector<const Alliance*> EmpireAlliances::GetHouseLeaderAlliances(SenateGods god) const
{
    return m_things.alliances.leadersOf(god);
}

std::vector<const Alliance*> EmpireAlliances::getHouseAlliances(SenateGods god) const
{
    std::vector<const Alliance*> alliances;
    // Compares the house that HouseIDForClient() gives, not the HouseID field itself.
    for (const Alliance& alliance : m_things.alliances.alliances)
        if (HouseIDForClient(alliance) == god) alliances.push_back(&alliance);
    return alliances;
}

const Alliance* EmpireAlliances::getAlliance(int32_t allianceID) const { return m_things.alliances.find(allianceID); }

const Alliance* EmpireAlliances::getAllianceForUserID(int64_t userID) const
{
    return m_things.alliances.allianceOf(userID);
}

SenateGods EmpireAlliances::getAllianceGod(int32_t allianceID) const { return m_things.alliances.houseOf(allianceID); }
