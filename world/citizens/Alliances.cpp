#include "world/citizens/Alliances.h"

#include "base/Find.h"
#include "model/actions/HouseMembership.h"
#include "model/politics/Election.h"
#include "world/citizens/Turn.h"
#include "world/politics/Membership.h"

#include <algorithm>

namespace {

/// How long a leader who is a player may be away. Then simulated citizens answer the applicants.
constexpr auto kTimeToAnswer = 24h;

/// The first alliances of a world. The last four have no senators, so that a newcomer can become their leader. The last
/// two have no house.
constexpr const char* kNames[] = {
    "Sons of the Wolf",   "Granaries of Ostia", "Seven Hills",          "Fleet of Misenum",     "Roses of Paestum",
    "Via Appia",          "Vestal Friends",     "Masons of Carrara",    "The Long Aqueduct",    "Eagles of Capua",
    "Amphora and Anchor", "Friends of Saturn",  "Lampbearers of Cumae", "The Golden Milestone", "Oak and Laurel",
    "Capitoline Company", "Bakers of Pompeii",  "The Quiet Neighbours", "Fishermen of Baiae"};
constexpr int kNumWithSenators = 15;
constexpr int kNumInJupitersHouse = 2;
constexpr int kSenatorsPerAlliance = 3;

/// Returns how many members the alliance with this index in kNames has: 5, or 5 to 8 in alliances with senators.
int sizeOf(int index) { return index < kNumWithSenators ? 5 + index % 4 : 5; }

/// Returns the house of the alliance with this index in kNames. Those with senators are spread over the houses of the
/// six gods before Jupiter.
SenateGods houseOf(int index)
{
    if (index < kNumWithSenators) return SenateGods(index % toInt(SenateGods::Jupiter));
    return index < kNumWithSenators + kNumInJupitersHouse ? SenateGods::Jupiter : SenateGods::none;
}

/// Returns whether a player can be elected: not one who is absent or has resigned from an office recently.
bool canLead(const Turn& turn, const Citizen& person)
{
    return isPersonPresent(turn.world, person.userID) &&
           person.lastResignation + kPauseAfterResignation <= turn.world.now();
}

/// Returns whether the member counts as the alliance's founder: a player who has belonged to it for the longest time,
/// and hasn't resigned from an office since joining.
bool isFounder(const Alliance& alliance, const AllianceMember& member, const Citizen& citizen)
{
    const bool isFirst = &member == &*std::ranges::min_element(membersOf(alliance), {}, &AllianceMember::joinDate);
    return isFirst && isPerson(citizen) && citizen.lastResignation < member.joinDate;
}

/// Returns the member to vote for: the one of the highest rank who joined at least a week ago, isn't absent and hasn't
/// resigned recently. A player who has founded the alliance comes first, and so gets the office back after an absence.
int64_t chooseLeader(const Turn& turn, const Alliance& alliance)
{
    const AllianceMember* best = nullptr;
    for (const AllianceMember& member : membersOf(alliance)) {
        const Citizen* citizen = turn.world.citizens.read(member.UserID);
        if (!citizen || member.joinDate + 7 * 24h > turn.world.now()) continue;
        if (hasLeft(*citizen) || (isPerson(*citizen) && !canLead(turn, *citizen))) continue;
        if (isFounder(alliance, member, *citizen)) return member.UserID;
        if (!best || member.rank > best->rank) best = &member;
    }
    return best ? best->UserID : -1;
}

bool isLedByPerson(const Turn& turn, const Alliance& alliance)
{
    return turn.world.citizens.isPerson(princepsOf(alliance));
}

/// Returns whether the princeps is a player who has been away for less than `longestAbsence`.
bool isLedByPresentPerson(const Turn& turn, const Alliance& alliance,
                          DateTime::Duration longestAbsence = kLongestAbsence)
{
    return isPersonPresent(turn.world, princepsOf(alliance), longestAbsence);
}

/// Returns whether players other than the princeps belong to the alliance, or want to. They need a leader who is
/// present. While there are none, an absent player keeps the office.
bool isLeaderNeeded(const Turn& turn, const Alliance& alliance, const AllianceMember& princeps)
{
    const auto isOtherPerson = [&](const auto& person) {
        return person.UserID != princeps.UserID && turn.world.citizens.isPerson(person.UserID);
    };
    return std::ranges::any_of(membersOf(alliance), isOtherPerson) ||
           std::ranges::any_of(elementsOf(alliance.userApplications), isOtherPerson);
}

/// Returns whether the alliance keeps its leader: the best candidate, or a player who is present or isn't needed.
bool hasGoodLeader(const Turn& turn, const Alliance& alliance, int64_t bestCandidate)
{
    const AllianceMember* princeps = GetPrincep(alliance);
    if (!princeps) return false;
    if (princeps->UserID == bestCandidate || isPersonPresent(turn.world, princeps->UserID)) return true;
    const bool isAbsentPlayer = isLedByPerson(turn, alliance);
    return isAbsentPlayer && !isLeaderNeeded(turn, alliance, *princeps);
}

/// Returns whether players have founded the alliance, and none of them has played within a month.
bool isDeserted(const Turn& turn, const Alliance& alliance)
{
    const bool isFoundedByPlayer = alliance.AllianceID > int(std::size(kNames));
    return isFoundedByPlayer && std::ranges::none_of(membersOf(alliance), [&](const AllianceMember& member) {
               return isPersonPresent(turn.world, member.UserID, /*longestAbsence=*/30 * 24h);
           });
}

/// Returns whether a simulated citizen has no alliance and hasn't applied to one.
bool hasFreeCitizen(World& world)
{
    return std::ranges::any_of(world.citizens.simulatedIDs(), [&](int64_t userID) {
        return world.citizens.readSimulated(userID) && !world.alliances.allianceOf(userID) &&
               !world.alliances.appliedTo(userID);
    });
}

/// `alliance` has to be a copy, as the calls change the original.
void answerApplicants(Turn& turn, const Alliance& alliance)
{
    AllianceMemberStatusChangeParams answer{.allianceID = alliance.AllianceID,
                                            .status = AllianceHouseActions::SetAllianceApplicationAccept};
    for (const AllianceUserApplication& application : elementsOf(alliance.userApplications)) {
        answer.targetUserID = application.UserID;
        turn.call(answer);
    }
}

/// Accepts players' alliances, which would otherwise wait five days until the house accepts them by itself.
void answerPlayersAlliances(Turn& turn, const Alliance& ownAlliance)
{
    HouseMemberStatusChangeParams answer{.status = AllianceHouseActions::SetHouseApplicationAccept};
    // Loops over a copy, as the calls change the alliances.
    for (const Alliance& applicant : std::vector(turn.world.alliances.alliances)) {
        if (applicant.houseAppliedToID != ownAlliance.HouseID || !isLedByPerson(turn, applicant)) continue;
        answer.targetAllianceID = applicant.AllianceID;
        turn.call(answer);  // refused while the applicant has too few members
    }
}

/// Returns the alliance that should lead the house: the one with the highest total rank, unless a player's alliance
/// leads already. Players who are absent or have resigned aren't elected. Absent ones keep the office while no other
/// player's alliance is in the house. `house` has the highest total rank first.
const Alliance& chooseDux(const Turn& turn, const std::vector<Alliance>& house)
{
    const auto isOfPerson = [&turn](const Alliance& alliance) { return isLedByPerson(turn, alliance); };
    const Alliance* dux = findWhere(house, isDux);
    const bool keepsOffice =
        dux && isOfPerson(*dux) && (isLedByPresentPerson(turn, *dux) || std::ranges::count_if(house, isOfPerson) == 1);
    if (keepsOffice) return *dux;
    return *findWhere(house, [&](const Alliance& alliance) {  // finds at least the voter's own alliance
        return !isOfPerson(alliance) || canLead(turn, *turn.world.citizens.read(princepsOf(alliance)));
    });
}

/// Appoints as many deputies as a house may have, in the order of `house`.
void appointDeputies(Turn& turn, const std::vector<Alliance>& house)
{
    HouseMemberStatusChangeParams promotion{.status = AllianceHouseActions::PromoteToDeputy};
    for (const Alliance& alliance : house) {
        if (isDuxOrDeputy(alliance)) continue;
        promotion.targetAllianceID = alliance.AllianceID;
        if (!turn.call(promotion).Success) return;  // there are enough
    }
}

/// Acts for the alliance in its house: votes for the house's leader, accepts players' alliances and, as the leader,
/// appoints deputies.
void takePartInHouse(Turn& turn, const Alliance& ownAlliance)
{
    std::vector<Alliance> house = turn.world.alliances.allInHouse(HouseIDForClient(ownAlliance));
    std::ranges::stable_sort(house, std::greater(), &Alliance::Points_TotalRank);
    const int32_t candidate = chooseDux(turn, house).AllianceID;
    if (ownAlliance.houseDuxVoteID != candidate)
        turn.call(CastDuxVoteParams{.allianceID = ownAlliance.AllianceID, .targetAllianceID = candidate});
    const Alliance* dux = findWhere(house, isDux);
    const bool playerAnswers = dux && isLedByPresentPerson(turn, *dux, kTimeToAnswer);
    if (isDuxOrDeputy(ownAlliance) && !playerAnswers) answerPlayersAlliances(turn, ownAlliance);
    if (isDux(ownAlliance)) appointDeputies(turn, house);
}

/// Applies to a house that is led by the alliance of a present player, who then has an application to answer.
void applyToHouse(Turn& turn, const Alliance& ownAlliance)
{
    if (ownAlliance.houseAppliedToID >= 0) return;
    turn.everyDays(7, "house", [&] {
        for (const Alliance& leadingAlliance : turn.world.alliances.alliances) {
            if (!isDuxOrDeputy(leadingAlliance) || !isLedByPresentPerson(turn, leadingAlliance)) continue;
            return turn.call(JoinHouseParams{.houseID = leadingAlliance.HouseID}).Success;
        }
        return false;
    });
}

}

void foundAlliances(World& world)
{
    if (world.alliances.lastAllianceID > 0 || world.simulatedCitizens.number == 0) return;
    std::vector<const Citizen*> residents;
    std::vector<const Citizen*> senators;  // they live in no city
    for (const int64_t userID : world.citizens.simulatedIDs())
        if (const Citizen* citizen = world.citizens.read(userID))
            (homeOf(*citizen) > 0 ? residents : senators).push_back(citizen);
    const auto byRank = [](std::vector<const Citizen*>& citizens) {
        std::ranges::stable_sort(citizens, std::greater(), &Citizen::rank);
    };
    byRank(residents);
    byRank(senators);

    Alliances& alliances = world.alliances;
    for (int number = 0; number < int(std::size(kNames)); ++number) {
        Alliance& alliance = alliances.create(kNames[number]);
        constexpr int kNumEntryRules = 3;
        alliance.entryRules = AllianceEntryRules((number + 1) % kNumEntryRules);
        std::vector<const Citizen*> members;
        // Takes citizens who follow each other in the pool, from `start` on.
        const auto addMembers = [&](std::vector<const Citizen*>& pool, int count, int start) {
            for (; count > 0 && !pool.empty(); --count) {
                const size_t index = size_t(start) % pool.size();
                members.push_back(pool[index]);
                pool.erase(pool.begin() + ptrdiff_t(index));
            }
        };
        const int numSenators = number < kNumWithSenators ? kSenatorsPerAlliance : 0;
        addMembers(senators, numSenators, /*start=*/number * 7);  // a mixture of high and low ranks
        // Residents of high ranks first: they lead the cities, and a city belongs to its leader's alliance.
        addMembers(residents, sizeOf(number) - numSenators, /*start=*/number);
        byRank(members);
        for (const Citizen* citizen : members)
            alliances.join(alliance.AllianceID, citizen->userID, citizen->rank, world.now());
        if (alliance.members->size() > 1) (*alliance.members)[1].positionWithinAlliance = AlliancePositions::Deputy;
        if (houseOf(number) == SenateGods::none) continue;
        alliances.joinHouse(alliance, houseOf(number), world.now());
        // The first alliance in a house leads it. The others become its deputies.
        if (!isDuxOrDeputy(alliance)) alliance.alliancePositionWithinHouse = AlliancePositions::HouseDuxDeputy;
    }
    for (Alliance& alliance : alliances.alliances)
        alliance.lastHouseMove = {};  // so that it may change its house at any time
    alliances.news.clear();           // the first members are no news
    spreadAllianceNews(world);        // updates all that shows a citizen's alliance
}

/// Votes for a leader, answers applications, and represents the alliance in its house.
void actInAlliance(Turn& turn)
{
    const Alliance* storedAlliance = turn.world.alliances.allianceOf(turn.citizen.userID);
    if (!storedAlliance) return;
    const Alliance ownAlliance = *storedAlliance;  // a copy, as calls may move the original
    const AllianceMember& member = *getMemberData(ownAlliance, turn.citizen.userID);
    const int64_t candidate = chooseLeader(turn, ownAlliance);
    if (candidate > 0 && member.princepsVote != candidate && !hasGoodLeader(turn, ownAlliance, candidate))
        turn.call(CastPrincepsVoteParams{.allianceID = ownAlliance.AllianceID, .targetUserID = candidate});
    const bool playerAnswers = isLedByPresentPerson(turn, ownAlliance, kTimeToAnswer);
    if (IsPrincepsOrDeputy(member) && !playerAnswers) answerApplicants(turn, ownAlliance);
    // Read again, since the vote may have elected another princeps
    if (princepsOf(*turn.world.alliances.allianceOf(turn.citizen.userID)) != turn.citizen.userID) return;
    if (HouseIDForClient(ownAlliance) != SenateGods::none) takePartInHouse(turn, ownAlliance);
    else applyToHouse(turn, ownAlliance);
}

/// Joins a small alliance that is led by a player, or applies to it. About one citizen does so in half an hour. Absent
/// players are passed over, and applications to them withdrawn, so that there are citizens left for others. When none
/// are left, members leave deserted alliances.
void joinPersonsAlliance(Turn& turn)
{
    constexpr size_t kMaxMembers = 6;
    // Each cycle is one citizen's turn, and about half of the citizens have no alliance.
    constexpr int kTurnsPerApplicant = 100;
    const Alliances& alliances = turn.world.alliances;
    const Alliance* ownAlliance = alliances.allianceOf(turn.citizen.userID);
    if (ownAlliance && (!isDeserted(turn, *ownAlliance) || hasFreeCitizen(turn.world))) return;
    if (const Alliance* chosen = alliances.appliedTo(turn.citizen.userID)) {
        if (isLedByPerson(turn, *chosen) && !isLedByPresentPerson(turn, *chosen))
            turn.call(JoinAllianceParams{.allianceID = chosen->AllianceID, .withdraws = true});
        return;
    }
    for (const Alliance& alliance : alliances.alliances) {
        const size_t applicants = elementsOf(alliance.userApplications).size();
        if (alliance.entryRules == AllianceEntryRules::Closed || !isLedByPresentPerson(turn, alliance) ||
            membersOf(alliance).size() + applicants >= kMaxMembers)
            continue;
        const int32_t chosenID = alliance.AllianceID;  // a copy, as calls may move the original
        if (nextGenerator(turn.world.chance)() % kTurnsPerApplicant != 0) return;
        if (ownAlliance) turn.call(LeaveAllianceParams());
        turn.call(JoinAllianceParams{.allianceID = chosenID});
        return;
    }
}
