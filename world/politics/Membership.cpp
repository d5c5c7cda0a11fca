/*
 * Applies changes of alliances, houses and city leaders to the records that depend on them. The
 * alliance records collect the moved players and the news while they change; spreadAllianceNews()
 * then empties both lists, updates legions, ranks and cities, and writes the reports. Functions
 * that change alliances therefore call it last, once their loops are done. Other parts describe an
 * alliance for a reader, answer applications to houses when their time is up, and replace leaders
 * who have been absent too long.
 */
#include "world/politics/Membership.h"

#include "model/actions/HouseMembership.h"
#include "model/city/Council.h"
#include "model/politics/Election.h"
#include "model/politics/Members.h"
#include "model/politics/Refusals.h"
#include "model/rules/Belongings.h"
#include "model/rules/Reports.h"
#include "world/ScheduledEvents.h"
#include "world/World.h"
#include "world/empire/Territory.h"
#include "world/players/Progress.h"
#include "world/politics/LostHouses.h"

#include <algorithm>
#include <utility>

namespace {

/// Returns the city's leader. A city that isn't founded yet has none, so the resident with the highest rank is shown.
int64_t leaderOf(World& world, const Place& place)
{
    // A city that is awake knows its leader itself, and the place on the map is a copy of that.
    // Without a leader the result is -1.
    if (const City* city = world.cities.findAwake(place.shardID)) {
        const auto leader = getCityLeader(city->shard);
        return leader ? leader->SR8_UserID() : -1;
    }
    const bool isResting = world.cities.isFounded(place.shardID);  // its leader can't have changed
    // The highest resident counts just for an unfounded city with residents. In the other cases
    // the recorded leader stays.
    return isResting || place.residents.empty() ? place.leaderUserID : highestResident(place);
}

}

int64_t highestResident(const Place& city)
{
    // For an empty list max_element() returns end(), which gives -1.
    const auto highest = std::ranges::max_element(city.residents, {}, &ShardOccupancyData::rank);
    return highest != city.residents.end() ? highest->userID : -1;
}

void reportOffice(World& world, int64_t cityShardID, int64_t userID, bool isLeader, bool isGained)
{
    Citizen* citizen = world.citizens.find(userID);
    if (!citizen || world.plan.isIsland()) return;
    Report facts{.reportData3 = isLeader};
    // The successor is read from the place, so updateCityLeader() must store the new leader before
    // it calls this. A former leader's report then names the successor.
    const Citizen* successor = world.citizens.read(world.places.at(cityShardID).leaderUserID);
    if (isLeader && !isGained && successor) setOther(facts, *successor);
    const auto type = isGained ? MoreReportTypes::City_OfficeGained : MoreReportTypes::City_OfficeLost;
    reportToResident(world, *citizen, typeOf(type), cityShardID, facts);
}

void updateCityLeader(World& world, int64_t cityShardID, int64_t actorID)
{
    Place& place = world.places.at(cityShardID);
    const int64_t formerLeader = place.leaderUserID;
    const int64_t newLeader = leaderOf(world, place);
    // Stored before the reports are written, because reportOffice() looks up the successor here.
    place.leaderUserID = newLeader;
    if (formerLeader != newLeader) {
        // A leader who has moved away gets no report about the lost office.
        const bool isStillResident = world.places.livesIn(formerLeader, cityShardID);
        if (isStillResident && formerLeader != actorID)
            reportOffice(world, cityShardID, formerLeader, /*isLeader=*/true, /*isGained=*/false);
        if (newLeader != actorID) reportOffice(world, cityShardID, newLeader, /*isLeader=*/true, /*isGained=*/true);
    }
    // Also done when the leader is the same, since the leader may have changed alliance. This is
    // how showAlliance() brings a new alliance to the map.
    place.allianceID = idOf(world.alliances.allianceOf(place.leaderUserID));
}

/// Updates the player's legions, slots and cities after a change of the alliance.
static void showAlliance(World& world, Citizen& citizen)
{
    // Read from the alliances after the change, so the same code serves joining, leaving and
    // moving.
    const int32_t allianceID = idOf(world.alliances.allianceOf(citizen.userID));
    for (Legion& legion : citizen.legions) legion.AllianceID = allianceID;
    copyRankAndAbilities(world, citizen);
    for (const int64_t city : foundedCities(citizen)) updateCityLeader(world, city);
}

void setAlliance(World& world, Citizen& citizen, int32_t allianceID)
{
    // Any ID that isn't positive means leaving, so kNoAlliance needs no case of its own.
    if (allianceID > 0) world.alliances.join(allianceID, citizen.userID, citizen.rank, world.now());
    else world.alliances.leave(citizen.userID, world.now());
    spreadAllianceNews(world);
}

void removeDeletedMembers(World& world)
{
    // The binary search below needs these IDs in ascending order. Unreadable records must be among
    // them, or their owners would be taken for deleted players and lose their alliance.
    const std::vector<int64_t> existingIDs = world.citizens.ids();  // including unreadable records
    std::vector<int64_t> deletedIDs;
    const auto collectDeleted = [&](const auto& people) {
        for (const auto& member : people)
            if (!std::ranges::binary_search(existingIDs, member.UserID)) deletedIDs.push_back(member.UserID);
    };
    for (const Alliance& alliance : world.alliances.alliances) {
        collectDeleted(membersOf(alliance));
        collectDeleted(elementsOf(alliance.userApplications));
    }
    // A separate loop, because leave() changes the member and application lists that the loop
    // above walks through.
    for (const int64_t userID : deletedIDs) world.alliances.leave(userID, world.now());
    spreadAllianceNews(world);
}

void spreadAllianceNews(World& world)
{
    // exchange() empties the list before the loop, so a player is handled once and entries added
    // meanwhile wait for the next call. Moves come before news, so that players' records are up to
    // date when their reports are written.
    for (const int64_t userID : std::exchange(world.alliances.movedUserIDs, {}))
        if (Citizen* citizen = world.citizens.find(userID)) showAlliance(world, *citizen);
    for (const AllianceNews& news : std::exchange(world.alliances.news, {})) {
        Citizen* reader = world.citizens.find(news.readerID);
        if (!reader) continue;
        Report report;
        report.reportType = news.type;
        report.dataString = news.alliance;
        report.reportData2 = news.house;
        report.reportData3 = news.reason;
        // If the player concerned no longer exists, the report is still sent, without a name.
        if (const Citizen* about = world.citizens.read(news.aboutID)) setOther(report, *about);
        world.reports.writeNews(*reader, report, world.now());
    }
}

// ---- Replies

Alliance describeAlliance(World& world, const Citizen& reader, const Alliance& alliance)
{
    // A copy, as names are replaced and applications removed below for this reader alone.
    Alliance description = alliance;
    const auto updateName = [&world](auto& person) {
        if (const Citizen* citizen = world.citizens.read(person.UserID)) person.UserName = citizen->userName;
    };
    if (description.members) std::ranges::for_each(*description.members, updateName);
    // Looked up in the alliance itself. Readers who aren't members get nullptr, and are treated
    // below like members without office.
    const AllianceMember* membership = getMemberData(alliance, reader.userID);
    if (description.userApplications) {
        // Others keep just their own application, so that an applicant can still see it.
        if (!membership || !IsPrincepsOrDeputy(*membership))
            std::erase_if(*description.userApplications, [&](const AllianceUserApplication& application) {
                return application.UserID != reader.userID;
            });
        std::ranges::for_each(*description.userApplications, updateName);
    }
    // Applications to the house are shown to the princeps of an alliance that holds the office of
    // dux or deputy there. Other readers get the description without them.
    if (!membership || !IsPrincep(*membership) || !isDuxOrDeputy(alliance)) return description;
    description.houseApplications.emplace();
    for (const Alliance& applicant : world.alliances.alliances) {
        if (applicant.houseAppliedToID != alliance.HouseID) continue;
        description.houseApplications->push_back({.AllianceID = applicant.AllianceID,
                                                  .Name = applicant.name,
                                                  .numMembers = applicant.NumMembers,
                                                  .totalRank = applicant.Points_TotalRank,
                                                  .ApplicationDate = applicant.houseApplicationDate});
    }
    return description;
}

std::optional<Alliance> describeOwnAlliance(World& world, const Citizen& citizen)
{
    const Alliance* ownAlliance = world.alliances.allianceOf(citizen.userID);
    return ownAlliance ? std::optional(describeAlliance(world, citizen, *ownAlliance)) : std::nullopt;
}

// ---- Scheduled events

/// Returns when the alliance's application to a house is accepted, unless it is answered before.
static DateTime answerTimeOf(const Alliance& alliance)
{
    // A negative house ID means that there is no application. The maximum keeps such alliances
    // from ever being the earliest, and from being due.
    return alliance.houseAppliedToID >= 0 ? alliance.houseApplicationDate + kTimeToAnswerApplication
                                          : DateTime::maximum();
}

DateTime nextHouseAnswer(const World& world) { return earliestTime(world.alliances.alliances, answerTimeOf); }

void acceptUnansweredApplications(World& world)
{
    for (Alliance& alliance : world.alliances.alliances) {
        if (answerTimeOf(alliance) > world.now()) continue;
        const SenateGods house = HouseIDForClient(alliance.houseAppliedToID);
        // Checked again now, because the alliance or the house may have changed since the
        // application. An application that can no longer be accepted is refused, with a reason of
        // its own if members are missing.
        const ErrorCodes refusal = checkJoiningHouse(world.alliances, alliance, house, world.moment());
        const bool isTooSmall = refusal == ErrorCodes::ERROR_CODE_HOUSE_ALLIANCE__NOT_ENOUGH_MEMBERS;
        if (refusal == kAccepted) world.alliances.joinHouse(alliance, house, world.now());
        else refuseAlliance(world.alliances, alliance, isTooSmall);
    }
    // After the loop, so that the alliances don't change through updates of players while it runs.
    spreadAllianceNews(world);
}

void postponeHouseAnswers(World& world, const Absence& absence)
{
    // Simulated citizens answer in time.
    const auto isAnsweredByPerson = [&world](int32_t houseID) {
        // One person among the leaders is enough to postpone the answer. A house led entirely by
        // simulated citizens keeps its time.
        return std::ranges::any_of(world.alliances.leadersOf(HouseIDForClient(houseID)), [&](const Alliance* leader) {
            return world.citizens.isPerson(princepsOf(*leader));
        });
    };
    for (Alliance& applicant : world.alliances.alliances)
        if (applicant.houseAppliedToID >= 0 && isAnsweredByPerson(applicant.houseAppliedToID))
            applicant.houseApplicationDate =
                absence.postponeStart(applicant.houseApplicationDate, kTimeToAnswerApplication);
}

bool isPersonPresent(World& world, int64_t userID, DateTime::Duration longestAbsence)
{
    const Citizen* citizen = world.citizens.read(userID);
    return citizen && isPerson(*citizen) && !world.isAway(*citizen, longestAbsence);
}

void replaceAbsentLeaders(World& world)
{
    Alliances& alliances = world.alliances;
    const auto isAbsentPerson = [&world](int64_t userID) {
        // Simulated citizens are not present either, so they must be excluded first; otherwise
        // their offices would be taken from them.
        return world.citizens.isPerson(userID) && !isPersonPresent(world, userID);
    };
    for (const Alliance& alliance : alliances.alliances) {
        if (!isAbsentPerson(princepsOf(alliance))) continue;
        Election election = princepsElection(alliance);
        election.replaceAbsentLeader([&](int64_t userID) { return isPersonPresent(world, userID); });
        alliances.applyPrincepsElection(alliance.AllianceID, election);
    }
    // Houses follow the alliances, so that they are judged by the princepes whom the elections
    // above have left in office.
    for (const House& house : alliances.houses) {
        Election election = duxElection(alliances.allInHouse(HouseIDForClient(house.HouseID)));
        // The electors of a dux are alliances, so the IDs in this election are alliance IDs.
        // Presence is a matter of persons, and is therefore asked of each alliance's princeps.
        const auto princepsOfElector = [&](int64_t id) {
            const Alliance* alliance = alliances.find(int32_t(id));
            return alliance ? princepsOf(*alliance) : -1;
        };
        if (!isAbsentPerson(princepsOfElector(election.leader()))) continue;
        election.replaceAbsentLeader([&](int64_t id) { return isPersonPresent(world, princepsOfElector(id)); });
        alliances.applyDuxElection(election);
    }
    spreadAllianceNews(world);
}

void releaseSmallAlliances(World& world)
{
    constexpr int64_t kNobody = -1;
    // The smallness of an alliance is nobody's decision, so no member is excluded from keeping the
    // claim to the house's reward. changeHouse() has to enclose the whole loop to see who was in
    // which house before it.
    changeHouse(world, world.alliances.alliances, kNobody, [&world] {
        for (Alliance& alliance : world.alliances.alliances)
            if (isTooSmallForHouse(alliance, world.settings()))
                world.alliances.leaveHouse(alliance, world.now(), /*isTooSmall=*/true);
    });
    spreadAllianceNews(world);
}
