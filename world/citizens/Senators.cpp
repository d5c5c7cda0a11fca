#include "world/citizens/Senators.h"

#include "base/Find.h"
#include "model/actions/SenateAction.h"
#include "model/actions/TributeHall.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Gods.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ResearchRules.h"
#include "world/citizens/Turn.h"
#include "world/politics/Senate.h"

#include <algorithm>
#include <climits>

using SenateStructure::countSeats;

namespace {

constexpr size_t kNumWaiting = 8;  // in the antechamber

/// Returns the simulated senators, the lowest rank first.
std::vector<int64_t> listByRank(World& world)
{
    std::vector<int64_t> senators = listSenators(world);
    std::ranges::stable_sort(senators, {}, [&](int64_t userID) { return world.citizens.read(userID)->rank; });
    return senators;
}

/// Returns the gods that the citizen worships: as many as the rank allows, up to three. The first one differs, so that
/// every god has followers. Nobody has power on every day, so players can choose the day to pass a strong senator.
std::vector<SenateGods> godsOf(const Citizen& citizen)
{
    constexpr int kMaxGods = 3;
    const int count = std::clamp(getResearchRankAtRank(Researches::Senate_Politics, citizen.rank), 1, kMaxGods);
    std::vector<SenateGods> gods;
    for (int i = 0; i < count; ++i) gods.push_back(SenateGods((citizen.userID + i) % kNumGods));
    return gods;
}

/// Completes the researches for the citizen's gods that the rank allows.
void learnOfGods(Citizen& citizen)
{
    for (const SenateGods god : godsOf(citizen)) {
        grantResearch(citizen, Researches::Senate_Politics, toInt(god) + 1);  // each level adds the next god
        for (const auto type : {SenateResearchType::Worship, SenateResearchType::Devotion}) {
            const Researches research = getGodResearch(god, type);
            grantResearch(citizen, research, getResearchRankAtRank(research, citizen.rank));
        }
    }
}

/// The lower chamber ends in rows of few seats, where every player has to pass.
bool isNarrow(int row) { return row >= SenateStructure::kFirstRowOfLowerChamber && countSeats(row) <= 4; }

/// Returns the rows that simulated senators strive for, the strongest first: two seats in each row of the upper
/// chamber, all in the narrow rows, and one in the others. The circle and the last rows are left to players.
const std::vector<int>& listAims()
{
    static const std::vector<int> kAims = [] {
        constexpr int kNumRowsForNewcomers = 2;
        std::vector<int> rows;
        for (int row = SenateStructure::kFirstRowOfUpperChamber;
             row < SenateStructure::SENATE_MAX_HEIGHT - kNumRowsForNewcomers; ++row) {
            const int numSeats = row < SenateStructure::kFirstRowOfLowerChamber ? 2
                                 : isNarrow(row)                                ? countSeats(row)
                                                                                : 1;
            rows.insert(rows.end(), size_t(numSeats), row);
        }
        return rows;
    }();
    return kAims;
}

/// Returns the row that the citizen strives for; -1 = none, as the weakest always wait in the antechamber.
int aimOf(const std::vector<int64_t>& senators, int64_t userID)
{
    const size_t position = senators.size() - 1 - size_t(indexIn(senators, userID));  // 0 = the strongest
    const bool waits = position + kNumWaiting >= senators.size();
    return waits ? -1 : listAims()[std::min(position, listAims().size() - 1)];
}

/// Returns whether a simulated senator may take a free seat. Half of each row is left to players, except where it is
/// narrow.
bool mayTakeFreeSeat(const Senate& senate, const SenateNode& node)
{
    if (senate.find(node.nodeID)) return false;
    const auto isInRow = [&](int seat) { return SenateStructure::rowOfNodeID(seat) == node.y; };
    return isNarrow(node.y) ||
           2 * (std::ranges::count_if(senate.seats, isInRow, &SenateEmpireData::nodeID) + 1) <= countSeats(node.y);
}

/// Returns a free seat in the row. Seats of neighbouring rows are in different columns.
int chooseSeat(const Senate& senate, int row)
{
    std::vector<int> free;
    for (const SenateNode& node : SenateStructure::getAllUseableNodes())
        if (node.y == row && !senate.find(node.nodeID)) free.push_back(node.nodeID);
    return free.empty() ? Senate::kInAntechamber : free[size_t(row) * 7 % free.size()];
}

/// Returns whether the citizen may enter the circle. Only the strongest citizens may, and only when a player who is the
/// only one in the senate has reached the top: without these citizens the player would have no opponents there.
bool mayEnterCircle(const Turn& turn, const std::vector<int64_t>& senators)
{
    constexpr ptrdiff_t kNumOpponents = 16;
    int persons = 0;
    bool isOneAtTop = false;
    for (const SenateEmpireData& seat : turn.world.senate.seats) {
        if (!turn.world.citizens.isPerson(seat.userID)) continue;
        ++persons;
        isOneAtTop |= SenateStructure::isNodeIDInUpperOrCircle(seat.nodeID);
    }
    return persons == 1 && isOneAtTop && indexIn(senators, turn.citizen.userID) >= int(senators.size()) - kNumOpponents;
}

/// Returns whether the citizen may attack or displace another senator. Players meet one such rival a day.
bool mayChallenge(const Turn& turn, int64_t otherID)
{
    constexpr auto kTimeBetweenChallenges = 20h;
    const Citizen* other = turn.world.citizens.read(otherID);
    return other && turn.mayHarm(otherID) && other->challengedAt + kTimeBetweenChallenges <= turn.world.now();
}

/// Attacks or displaces another senator. Returns false when this is refused.
bool challenge(Turn& turn, SenateActions kind, int seat)
{
    const int64_t otherID = turn.world.senate.holderOf(seat);
    if (!turn.call(SenateAction::orderTo(kind, seat)).Success) return false;
    if (Citizen& other = *turn.world.citizens.find(otherID); isPerson(other)) other.challengedAt = turn.world.now();
    return true;
}

bool isFriendOf(const Turn& turn, int64_t otherID)
{
    const SenateGods house = turn.world.alliances.houseOfPlayer(turn.citizen.userID);
    return house != SenateGods::none && turn.world.alliances.houseOfPlayer(otherID) == house;
}

/// Moves one row towards the emperor: to a free seat, or to that of a weaker senator. Above the row that the citizen
/// strives for, only the seats of players are taken.
bool moveUp(Turn& turn, const SenateNode* seat, int aim)
{
    const Senate& senate = turn.world.senate;
    auto above = SenateStructure::getAllMoveableNodes(seat, /*includeAllDirections=*/false);
    std::erase_if(above, [&](const SenateNode* node) { return seat && node->y >= seat->y; });
    const bool hasAimBefore = !seat || seat->y > aim;
    const auto powerOf = [&](const SenateNode* node) {
        const SenateEmpireData* holder = senate.find(node->nodeID);
        return holder ? holder->power : -1;  // free seats first
    };
    // Equal ones in a different order for each citizen.
    if (!above.empty()) std::ranges::rotate(above, above.begin() + turn.citizen.userID % std::ssize(above));
    std::ranges::stable_sort(above, {}, powerOf);
    return std::ranges::any_of(above, [&](const SenateNode* node) {
        const int64_t holderID = senate.holderOf(node->nodeID);
        if (holderID < 0)
            return hasAimBefore && mayTakeFreeSeat(senate, *node) &&
                   turn.call(SenateAction::orderTo(SenateActions::Move, node->nodeID)).Success;
        const bool isRival = hasAimBefore || turn.world.citizens.isPerson(holderID);
        // A citizen without a seat to give in exchange would put the other out of the senate.
        return seat && isRival && !isFriendOf(turn, holderID) && mayChallenge(turn, holderID) &&
               challenge(turn, SenateActions::Move, node->nodeID);
    });
}

/// Attacks a player on a neighbouring seat, or donates half of the citizen's power to one of the same house. Below the
/// row that the citizen strives for, also attacks those who sit in the way. Returns whether there was somebody to deal
/// with.
bool dealWithNeighbour(Turn& turn, const SenateNode* seat, int aim)
{
    const Senate& senate = turn.world.senate;
    std::vector<std::pair<bool, int>> neighbours;  // players first
    for (const SenateNode* node : SenateStructure::getAllMoveableNodes(seat)) {
        const Citizen* holder = turn.world.citizens.read(senate.holderOf(node->nodeID));
        const bool isInWay = seat->y > aim && node->y < seat->y;
        if (holder && (isPerson(*holder) || isInWay)) neighbours.emplace_back(!isPerson(*holder), node->nodeID);
    }
    std::ranges::stable_sort(neighbours, {}, &std::pair<bool, int>::first);
    for (const auto& [isSimulated, node] : neighbours) {
        const int64_t neighbourID = senate.holderOf(node);
        const int half = std::max(1, getActivePower(turn.citizen, senate.activeGod) / 2);
        const bool hasActed = isFriendOf(turn, neighbourID)
                                  ? turn.call(SenateAction::orderTo(SenateActions::Donate, node, half)).Success
                                  : mayChallenge(turn, neighbourID) && challenge(turn, SenateActions::Attack, node);
        if (hasActed) return true;
    }
    return false;
}

/// Moves to the next seat of the row if it is free: towards the nearest player in this row or one beside it, otherwise
/// by chance. So the hall changes every day, and players meet rivals in all rows.
void moveSideways(Turn& turn, const SenateNode& seat)
{
    const Senate& senate = turn.world.senate;
    const SenateEmpireData* rival = findNearest(senate.seats, INT_MAX, [&](const SenateEmpireData& other) {
        const SenateNode* node = SenateStructure::getNode(other.nodeID);
        const bool isNear = node && std::abs(node->y - seat.y) <= 1;
        const bool isRival = isNear && turn.world.citizens.isPerson(other.userID) && turn.mayHarm(other.userID);
        return isRival ? std::abs(node->x - seat.x) : INT_MAX;
    });
    const bool goesRight =
        rival ? SenateStructure::getNode(rival->nodeID)->x > seat.x : nextGenerator(turn.world.chance)() % 2 == 0;
    const int next = goesRight ? seat.rightNode : seat.leftNode;
    if (next >= 0 && !senate.find(next)) turn.call(SenateAction::orderTo(SenateActions::Move, next));
}

/// Lets about five senators take tribute. It is only counted, as senators have no city to bring it to.
void takeTribute(Turn& turn)
{
    constexpr int kSenatorsPerCollector = 11;
    const int64_t number = turn.citizen.userID;
    if (number % kSenatorsPerCollector != 0 || !CanCollectFromTributeHall(turn.citizen, turn.world.now())) return;
    CollectTribute::apply(turn.citizen, {});
    const int slot = 1 + int(number % 2);
    recordTributeCollection(turn.world, slot);
}

}

std::vector<int64_t> listSenators(World& world)
{
    return allWhere(world.citizens.simulatedIDs(), [&world](int64_t userID) {
        const Citizen* citizen = world.citizens.readSimulated(userID);
        return citizen && homeOf(*citizen) < 1;
    });
}

void openSenate(World& world)
{
    if (world.senate.activeGod != SenateGods::none) return;
    world.senate.activeGod = rulingGodOn(world.now());
    const std::vector<int64_t> senators = listByRank(world);
    for (size_t i = 0; i < senators.size(); ++i) {
        Citizen& citizen = *world.citizens.find(senators[i]);
        citizen.movedFromProtected = true;  // the senate requires it
        citizen.senatePointLevel = 1e9;     // more than enough, as simulated senators pay no bills
        learnOfGods(citizen);
        for (const SenateGods god : godsOf(citizen)) {
            setGodActive(citizen, god, true);
            setGodPower(citizen, god,
                        getPowerCap(citizen, god, /*house=*/SenateGods::none, /*rulingGod=*/SenateGods::none));
        }
        const int aim = aimOf(senators, citizen.userID);
        const int seat = aim < 0 ? Senate::kInAntechamber : chooseSeat(world.senate, aim);
        if (seat == Senate::kInAntechamber) world.senate.enterAntechamber(citizen.userID, world.now());
        else world.senate.takeSeat(citizen.userID, seat);
        copyToSenate(world.senate, citizen, world.alliances);
        copyFromSenate(world.senate, citizen, world.settings().currentEpoch);
    }
}

void voteForTribute(World& world)
{
    const auto today = size_t(world.now().day());
    for (const int64_t userID : listSenators(world)) {
        const int seat = world.senate.seatOf(userID);
        const bool isInUpperChamber = SenateStructure::isNodeIDInUpperOrCircle(seat);
        const int senatorsPerVoter = isInUpperChamber ? 3 : 8;
        if (seat < 0 || userID % senatorsPerVoter != 0) continue;
        const int lastSlot = isInUpperChamber ? kFourthShelf : kThirdShelf;
        for (int slot = kThirdShelf; slot <= lastSlot; ++slot) {
            constexpr unsigned kNumChoices = 3;
            const size_t choice = nextGenerator(world.chance)() % kNumChoices;
            const auto goods = getTributeHallVoteCommodities(slot);
            world.citizens.find(userID)->tribute.*voteOf(slot) = goods[(today * 5 + choice * 7) % goods.size()];
        }
    }
}

/// Takes tribute. Once a day, if the ruling god is one of the citizen's, the citizen takes a better seat, or donates to
/// or attacks a neighbour. Senators who were put out apply again.
void actInSenate(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const Senate& senate = turn.world.senate;
    if (homeOf(citizen) > 0 || senate.activeGod == SenateGods::none) return;
    const int seat = senate.seatOf(citizen.userID);
    if (seat == Senate::kNotInSenate && !turn.call(SenateAction::orderTo(SenateActions::EnterAntechamber)).Success)
        return;
    if (seat >= 0) takeTribute(turn);
    turn.everyDays(1, "senate", [&] {
        learnOfGods(citizen);
        for (const SenateGods god : godsOf(citizen))
            if (!isGodActive(citizen, god)) turn.call(SenateAction::orderTo(SenateActions::ActivateGod, god));
        const std::vector<int64_t> senators = listByRank(turn.world);
        const int aim = mayEnterCircle(turn, senators) ? 0 : aimOf(senators, citizen.userID);
        if (aim < 0 || getActivePower(citizen, senate.activeGod) < 1) return true;
        // nullptr in the antechamber
        const SenateNode* node = SenateStructure::getNode(senate.seatOf(citizen.userID));
        if (!moveUp(turn, node, aim) && node && !dealWithNeighbour(turn, node, aim)) moveSideways(turn, *node);
        return true;
    });
}
