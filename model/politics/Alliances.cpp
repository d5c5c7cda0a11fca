/*
 * Keeps track of which alliance a player belongs to and which house an alliance belongs to, along
 * with applications, votes and glory. join() begins with leave(), which withdraws applications,
 * settles the election of the princeps and dissolves the alliance once it is empty. Houses hold
 * their elections among alliances with the same Election type, whose results are written back by
 * the two apply functions. Changes are reported in `news`, and joining or leaving an alliance also
 * in `movedUserIDs`. Many steps depend on their order, because records are read before they are
 * overwritten or erased.
 */
#include "model/politics/Alliances.h"

#include "base/Find.h"
#include "model/politics/Election.h"
#include "model/politics/Refusals.h"

#include <algorithm>
#include <utility>

void Alliances::createHouses()
{
    // Begins at the present size, so a repeated call adds nothing. A new house's ID is its
    // position in the list.
    for (int god = int(houses.size()); god < kNumGods; ++god) houses.emplace_back().HouseID = god;
}

const Alliance* Alliances::find(int32_t allianceID) const
{
    return findIn(alliances, allianceID, &Alliance::AllianceID);
}

// std::as_const selects the const overload; without it, this function would call itself endlessly.
Alliance* Alliances::find(int32_t allianceID) { return const_cast<Alliance*>(std::as_const(*this).find(allianceID)); }

const House* Alliances::find(SenateGods house) const { return findIn(houses, toInt(house), &House::HouseID); }

House* Alliances::find(SenateGods house) { return const_cast<House*>(std::as_const(*this).find(house)); }

const Alliance* Alliances::allianceOf(int64_t userID) const
{
    return findWhere(alliances, [=](const Alliance& alliance) { return getMemberData(alliance, userID); });
}

Alliance* Alliances::allianceOf(int64_t userID)
{
    return const_cast<Alliance*>(std::as_const(*this).allianceOf(userID));
}

const AllianceMember* Alliances::memberOf(int64_t userID) const
{
    const Alliance* alliance = allianceOf(userID);
    return alliance ? getMemberData(*alliance, userID) : nullptr;
}

SenateGods Alliances::houseOf(int32_t allianceID) const
{
    const Alliance* alliance = find(allianceID);
    return alliance ? HouseIDForClient(*alliance) : SenateGods::none;
}

SenateGods Alliances::houseOfPlayer(int64_t userID) const { return houseOf(idOf(allianceOf(userID))); }

SenateGods Alliances::bannerOf(int32_t allianceID) const
{
    // An ID that isn't positive gives -1 without a lookup. A positive but unknown one gives
    // `none`, from houseOf().
    return allianceID > 0 ? houseOf(allianceID) : SenateGods{-1};
}

const Alliance* Alliances::appliedTo(int64_t userID) const
{
    return findWhere(alliances, [=](const Alliance& alliance) { return IsUserIdInApplicants(alliance, userID); });
}

std::vector<Alliance> Alliances::allInHouse(SenateGods house) const
{
    // These are copies: they keep the state of this moment, and changes to them don't reach the
    // real alliances.
    return allWhere(alliances, [=](const Alliance& alliance) { return HouseIDForClient(alliance) == house; });
}

int Alliances::countInHouse(SenateGods house) const
{
    return int(
        std::ranges::count(alliances, house, [](const Alliance& alliance) { return HouseIDForClient(alliance); }));
}

std::vector<const Alliance*> Alliances::leadersOf(SenateGods house) const
{
    std::vector<const Alliance*> leaders;
    // The outer loop goes over the positions, so that the dux comes before the deputies, whatever
    // the order of the alliances.
    for (const AlliancePositions position : {AlliancePositions::HouseDux, AlliancePositions::HouseDuxDeputy})
        for (const Alliance& alliance : alliances)
            if (HouseIDForClient(alliance) == house && alliance.alliancePositionWithinHouse == position)
                leaders.push_back(&alliance);
    return leaders;
}

// ---- Members

static void recount(Alliance& alliance)
{
    // Both numbers are derived from the member list, which must exist. They have to be renewed
    // whenever a member comes, goes or changes rank: ranks of 5, 12 and 3 give 3 members and a
    // total of 20.
    alliance.NumMembers = int32_t(alliance.members->size());
    alliance.Points_TotalRank = 0;
    for (const AllianceMember& member : *alliance.members) alliance.Points_TotalRank += member.rank;
}

Alliance& Alliances::create(const std::string& name)
{
    // Considers the IDs in use as well as the last one given, so that the ID of a dissolved
    // alliance isn't given again. If the last was 7 but an alliance has 9, the new one gets 10.
    for (const Alliance& alliance : alliances) lastAllianceID = std::max(lastAllianceID, alliance.AllianceID);
    Alliance& alliance = alliances.emplace_back();
    alliance.AllianceID = ++lastAllianceID;
    alliance.name = alliance.censoredName = name;
    // The list must exist, because other methods access it without a check. It stays empty until
    // join() adds the first member.
    alliance.members.emplace();
    return alliance;
}

void Alliances::join(int32_t allianceID, int64_t userID, int32_t rank, DateTime now)
{
    leave(userID, now);
    // Looked up only after leave(), which may have erased an alliance. If a sole member joins
    // their own alliance again, it is dissolved by then and there is nothing to join.
    Alliance* alliance = find(allianceID);
    if (!alliance) return;
    addNews(ReportTypes::Alliance_Joined, userID).alliance = alliance->name;
    addNewsForOthers(ReportTypes::Alliance_MemberJoined, *alliance, userID);
    AllianceMember& member =
        ensured(alliance->members).emplace_back(AllianceMember{.UserID = userID, .rank = rank, .joinDate = now});
    // The first member leads without an election.
    if (alliance->members->size() == 1) member.positionWithinAlliance = AlliancePositions::Princeps;
    recount(*alliance);
    // A player who changes alliances is listed twice, by leave() and here.
    movedUserIDs.push_back(userID);
}

void Alliances::leave(int64_t userID, DateTime now, bool isKicked)
{
    // Happens even if the player has no alliance, so that join() also clears an application.
    withdraw(userID);
    Alliance* presentAlliance = allianceOf(userID);
    if (!presentAlliance) return;
    Alliance& alliance = *presentAlliance;
    // The election is set up while the player is still a member, so that it knows their vote and
    // position. It is applied after they are erased, when the remaining members match the
    // remaining electors.
    Election election = princepsElection(alliance);
    election.leave(userID);
    eraseFrom(*alliance.members, userID, &AllianceMember::UserID);
    applyPrincepsElection(alliance.AllianceID, election);
    recount(alliance);
    if (isKicked) addNews(ReportTypes::Alliance_Kicked, userID);
    addNewsForOthers(isKicked ? ReportTypes::Alliance_MemberKicked : ReportTypes::Alliance_MemberLeave, alliance,
                     userID);
    movedUserIDs.push_back(userID);
    if (!alliance.members->empty()) return;
    // Leaving the house and refusing the applicants both need the alliance's record, so it is
    // erased last. `alliance` must not be used after that.
    leaveHouse(alliance, now);
    // Goes through a copy, because refusePlayer() removes the application from the alliance.
    for (const AllianceUserApplication& application : vectorOf(alliance.userApplications))
        refusePlayer(*this, alliance, application.UserID);
    eraseFrom(alliances, alliance.AllianceID, &Alliance::AllianceID);
}

void Alliances::apply(int32_t allianceID, int64_t userID, int32_t rank)
{
    // Keeps a player to one application at a time, which appliedTo() relies on.
    withdraw(userID);
    Alliance* alliance = find(allianceID);
    if (!alliance) return;
    ensured(alliance->userApplications).push_back({.UserID = userID, .rank = rank});
    for (const AllianceMember& member : membersOf(*alliance))
        if (IsPrincepsOrDeputy(member)) addNews(ReportTypes::Alliance_NewApplication, member.UserID, userID);
}

void Alliances::withdraw(int64_t userID)
{
    for (Alliance& alliance : alliances)
        if (alliance.userApplications) eraseFrom(*alliance.userApplications, userID, &AllianceUserApplication::UserID);
}

void Alliances::setRank(int64_t userID, int32_t rank)
{
    // A member's rank is part of the alliance's total, an applicant's isn't. The inner searches
    // can't fail, since the alliance was found by this same user.
    if (Alliance* alliance = allianceOf(userID)) {
        findIn(*alliance->members, userID, &AllianceMember::UserID)->rank = rank;
        recount(*alliance);
    } else if (const Alliance* chosenAlliance = appliedTo(userID)) {
        findIn(*find(chosenAlliance->AllianceID)->userApplications, userID, &AllianceUserApplication::UserID)->rank =
            rank;
    }
}

void Alliances::applyPrincepsElection(int32_t allianceID, const Election& election)
{
    // The alliance has to exist, and the election needs an elector for each of its members.
    Alliance& alliance = *find(allianceID);
    // Has to be read before the loop, which overwrites the positions.
    const int64_t formerLeader = princepsOf(alliance);
    for (AllianceMember& member : *alliance.members) {
        const Elector& elector = election.elector(member.UserID);
        member.princepsVote = elector.vote;
        member.positionWithinAlliance = elector.position;
    }
    // There is no news if the leader stays the same or if nobody leads. The former leader is left
    // out of the general announcement and, if outvoted, gets a report of their own below.
    if (const int64_t leader = election.leader(); leader != formerLeader && leader > 0) {
        addNews(ReportTypes::Alliance_VotedLeader, leader);
        for (const AllianceMember& member : *alliance.members)
            if (member.UserID != leader && member.UserID != formerLeader)
                addNews(ReportTypes::Alliance_NewLeader, member.UserID, leader);
    }
    if (election.outvotedLeader() > 0)
        addNews(ReportTypes::Alliance_LostLeadership, election.outvotedLeader(), election.leader());
}

// ---- Houses

void Alliances::joinHouse(Alliance& alliance, SenateGods house, DateTime now)
{
    // Taken before HouseID changes, so it doesn't include a newcomer. If it is empty, the alliance
    // becomes dux at once. A former house isn't updated here: leaveHouse() has to come first to
    // settle its election.
    const std::vector<Alliance> presentAlliances = allInHouse(house);
    alliance.HouseID = houseIDOf(house);
    alliance.houseDuxVoteID = alliance.houseAppliedToID = -1;
    alliance.alliancePositionWithinHouse =
        presentAlliances.empty() ? AlliancePositions::HouseDux : AlliancePositions::Member;
    alliance.lastHouseMove = now;
    for (const AllianceMember& member : membersOf(alliance))
        addNews(ReportTypes::Alliance_ChangedHouse, member.UserID).house = toInt(house);
    if (presentAlliances.empty()) addNewsForLeader(ReportTypes::Alliance_VotedLeader, alliance);
    addNewsForHouse(ReportTypes::House_AllianceJoined, house, alliance);
}

void Alliances::leaveHouse(Alliance& alliance, DateTime now, bool isTooSmall)
{
    // Kept for the last report, because HouseID is cleared before it is sent.
    const SenateGods house = HouseIDForClient(alliance);
    if (house == SenateGods::none) return;
    Election election = duxElection(allInHouse(house));
    election.leave(alliance.AllianceID);
    applyDuxElection(election);
    // applyDuxElection() writes only to the electors, so the vote and position of the alliance
    // that left are reset here.
    alliance.HouseID = alliance.houseDuxVoteID = -1;
    alliance.alliancePositionWithinHouse = AlliancePositions::Member;
    alliance.lastHouseMove = now;
    for (const AllianceMember& member : membersOf(alliance))
        addNews(ReportTypes::Alliance_ChangedHouse, member.UserID).reason = isTooSmall;
    addNewsForHouse(ReportTypes::House_AllianceLeft, house, alliance, isTooSmall);
}

void Alliances::applyDuxElection(const Election& election)
{
    for (const Elector& elector : election.electors()) {
        // The electors are alliances here, not players, and their IDs fit into 32 bits. Each must
        // still exist.
        Alliance& alliance = *find(int32_t(elector.id));
        alliance.houseDuxVoteID = int32_t(elector.vote);
        // The former position is kept for comparison, so that a dux who stays in office isn't told
        // again.
        const AlliancePositions formerPosition = std::exchange(alliance.alliancePositionWithinHouse, elector.position);
        if (elector.position == AlliancePositions::HouseDux && formerPosition != elector.position)
            addNewsForLeader(ReportTypes::Alliance_VotedLeader, alliance);
    }
    if (const Alliance* formerDux = find(int32_t(election.outvotedLeader())))
        addNewsForLeader(ReportTypes::Alliance_LostLeadership, *formerDux);
}

// ---- News

AllianceNews& Alliances::addNews(ReportTypes type, int64_t readerID, int64_t aboutID)
{
    // Callers use the reference at once to fill in further fields. Adding another report may
    // invalidate it.
    return news.emplace_back(AllianceNews{.type = type, .readerID = readerID, .aboutID = aboutID});
}

void Alliances::addNewsForOthers(ReportTypes type, const Alliance& alliance, int64_t aboutID)
{
    for (const AllianceMember& member : membersOf(alliance))
        if (member.UserID != aboutID) addNews(type, member.UserID, aboutID);
}

void Alliances::addNewsForHouse(ReportTypes type, SenateGods house, const Alliance& subject, bool isTooSmall)
{
    for (const Alliance& alliance : allInHouse(house)) {
        // Points into the copy that the loop goes through, so it mustn't be kept after the loop.
        const AllianceMember* princeps = GetPrincep(alliance);
        if (!princeps || alliance.AllianceID == subject.AllianceID) continue;
        // An application only concerns those who lead the house; other news goes to the princeps
        // of every other alliance in it.
        if (type == ReportTypes::House_AllianceApplied && !isDuxOrDeputy(alliance)) continue;
        AllianceNews& report = addNews(type, princeps->UserID);
        report.alliance = subject.name;
        report.reason = isTooSmall;
    }
}

void Alliances::addNewsForLeader(ReportTypes type, const Alliance& alliance)
{
    // Reads the present HouseID, so joinHouse() must set it before it calls this. Without a
    // princeps, there is no report.
    if (const AllianceMember* princeps = GetPrincep(alliance)) addNews(type, princeps->UserID).house = alliance.HouseID;
}

// ---- Glory

void addGlory(Alliances& alliances, SenateGods house, int32_t amount)
{
    House* record = alliances.find(house);
    if (!record) return;
    record->Points += amount;
    record->EpochPoints += amount;
    // Makes room on the first use. Amounts that are already there are kept, and new entries start
    // at 0.
    alliances.gloryOfToday.resize(kNumGods);
    alliances.gloryOfToday[size_t(house)] += amount;
}

void endDayOfGlory(Alliances& alliances)
{
    alliances.gloryOfToday.resize(kNumGods);
    // Moves the day's glory over and starts again at 0, so this must run once a day: after 30
    // points, a first call stores 30, and a second one would replace it with 0. A HouseID outside
    // of the list makes at() throw.
    for (House& house : alliances.houses)
        house.YesterdaysGlory = std::exchange(alliances.gloryOfToday.at(size_t(house.HouseID)), 0);
}
