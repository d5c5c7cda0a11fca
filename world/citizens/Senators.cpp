#include "world/citizens/Senators.h"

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

namespace {

constexpr size_t kNumWaiting = 8;  // in the antechamber
constexpr size_t kNumInUpperChamber = 6;
constexpr int kNumRowsForNewcomers = 2;  // the last ones
constexpr int kEntryRow = SenateStructure::SENATE_MAX_HEIGHT - 1;

/// Each citizen worships one god, so that every god has followers.
SenateGods godOf(int64_t userID) { return SenateGods(userID % toInt(SenateGods::NUM_GODS)); }

void learnOfGod(Citizen& citizen)
{
    const SenateGods god = godOf(citizen.userID);
    grantResearch(citizen, Researches::Senate_Politics, toInt(god) + 1);  // each level adds the next god
    for (const auto type : {SenateResearchType::Worship, SenateResearchType::Devotion}) {
        const Researches research = getGodResearch(god, type);
        grantResearch(citizen, research, getResearchRankAtRank(research, citizen.rank));
    }
    setGodActive(citizen, god, /*isActive=*/true);
    setGodPower(citizen, god, getPowerCap(citizen, god, /*house=*/SenateGods::none, /*rulingGod=*/SenateGods::none));
}

/// Returns whether a simulated senator may take the seat. Half of each row is left to players, and so is the
/// circle unless `mayEnterCircle`.
bool mayTakeSeat(const Senate& senate, const SenateNode& node, bool mayEnterCircle)
{
    if ((node.isInCircle() && !mayEnterCircle) || senate.find(node.nodeID)) return false;
    const auto isInRow = [&](int seat) { return SenateStructure::rowOfNodeID(seat) == node.y; };
    const auto seats = std::ranges::count_if(SenateStructure::getAllUseableNodes(), isInRow, &SenateNode::nodeID);
    return 2 * (std::ranges::count_if(senate.seats, isInRow, &SenateEmpireData::nodeID) + 1) <= seats;
}

/// Returns `count` seats of a chamber, spread over its rows from above.
std::vector<int> chooseSeats(SenateSection chamber, size_t count)
{
    std::vector<const SenateNode*> seats;
    for (const SenateNode& node : SenateStructure::getAllUseableNodes())
        if (node.sectionInSenate == chamber && node.y <= kEntryRow - kNumRowsForNewcomers) seats.push_back(&node);
    // By rows, and within each in a mixed order that is always the same.
    std::ranges::stable_sort(seats, {}, [](const SenateNode* node) { return std::pair(node->y, node->x * 7 % 24); });
    std::vector<int> chosen;
    for (size_t i = 0; i < count; ++i) chosen.push_back(seats[i * seats.size() / count]->nodeID);
    return chosen;
}

SenateActionParams senateAction(SenateActions kind, int seat = -1, int data = 0)
{
    return SenateActionParams{.senateAction = kind, .senateGod = SenateGods::none, .targetNodeID = seat, .data = data};
}

/// Returns whether the citizen may enter the circle. Only the strongest citizens may, and only when a player who is the
/// only one in the senate has reached the top: without these citizens the player would have no opponents there.
bool mayEnterCircle(const Turn& turn, const std::vector<int64_t>& senators)
{
    constexpr ptrdiff_t kNumOpponents = 16;
    int persons = 0;
    bool isOneAtTop = false;
    for (const SenateEmpireData& seat : turn.world.senate.seats) {
        const Citizen* citizen = turn.world.citizens.read(seat.userID);
        if (!citizen || !isPerson(*citizen)) continue;
        ++persons;
        isOneAtTop |= SenateStructure::isNodeIDInUpperOrCircle(seat.nodeID);
    }
    const auto strongest = senators.end() - std::min(kNumOpponents, std::ssize(senators));
    return persons == 1 && isOneAtTop && std::find(strongest, senators.end(), turn.citizen.userID) != senators.end();
}

bool takeFreeSeat(Turn& turn, const std::vector<const SenateNode*>& reachable, bool mayEnterCircle)
{
    return std::ranges::any_of(reachable, [&](const SenateNode* node) {
        return mayTakeSeat(turn.world.senate, *node, mayEnterCircle) &&
               turn.call(senateAction(SenateActions::Move, node->nodeID)).Success;
    });
}

/// Donates half of the citizen's power to a neighbour of the same house, or attacks another neighbour with it.
bool dealWithNeighbour(Turn& turn, const std::vector<const SenateNode*>& reachable)
{
    const int power = getActivePower(turn.citizen, turn.world.senate.activeGod);
    const SenateGods house = turn.world.alliances.houseOfPlayer(turn.citizen.userID);
    return std::ranges::any_of(reachable, [&](const SenateNode* node) {
        const int64_t neighbourID = turn.world.senate.holderOf(node->nodeID);
        if (neighbourID <= 0) return false;
        const bool isFriend = house != SenateGods::none && turn.world.alliances.houseOfPlayer(neighbourID) == house;
        if (!isFriend && !turn.mayHarm(neighbourID)) return false;
        return turn
            .call(senateAction(isFriend ? SenateActions::Donate : SenateActions::Attack, node->nodeID,
                               std::max(1, power / 2)))
            .Success;
    });
}

/// Lets about eight senators vote for the hall's next goods, and five take tribute. The tribute is only counted, as
/// senators have no city to bring it to.
void useTributeHall(Turn& turn)
{
    const int seat = turn.world.senate.seatOf(turn.citizen.userID);
    const int64_t number = turn.citizen.userID;
    const bool isInUpperChamber = SenateStructure::isNodeIDInUpperOrCircle(seat);
    const int senatorsPerVoter = isInUpperChamber ? 3 : 8;
    const bool isVoter = number % senatorsPerVoter == 0;
    const auto choice = size_t(number / 8 % 3 * 7);  // 0, 7 or 14, so that the votes are spread over three goods
    // Senators choose the goods of slot 3, and those in the upper chamber also of slot 4.
    const int lastSlot = isInUpperChamber ? 4 : 3;
    if (isVoter)
        for (int slot = 3; slot <= lastSlot; ++slot) {
            TributeHall_CastVoteParams vote{.slot = slot, .commodity = getTributeHallVoteCommodities(slot)[choice]};
            turn.call(vote);  // refused after the citizen's first vote
        }
    constexpr int kSenatorsPerCollector = 11;
    if (number % kSenatorsPerCollector != 0 || !CanCollectFromTributeHall(turn.citizen, turn.world.now())) return;
    constexpr DateTime kAfterRestocking = DateTime::minimum();  // the value for "not before the hall is restocked"
    turn.citizen.tribute.nextCollectionTime = kAfterRestocking;
    const int slot = 1 + int(number % 2);
    recordTributeCollection(turn.world, slot);
}

}

std::vector<int64_t> listSenators(World& world)
{
    std::vector<int64_t> senators;
    for (const int64_t userID : world.citizens.simulatedIDs())
        if (const Citizen* citizen = world.citizens.read(userID); citizen && citizen->cityData[0].thisShardID <= 0)
            senators.push_back(userID);
    return senators;
}

void openSenate(World& world)
{
    if (world.senate.activeGod != SenateGods::none) return;
    world.senate.activeGod = rulingGodOn(world.now());
    const std::vector<int64_t> senators = listSenators(world);
    if (senators.size() <= kNumWaiting + kNumInUpperChamber) return;
    std::vector<int> seats = chooseSeats(SenateSection::upperChamber, kNumInUpperChamber);
    std::ranges::copy(chooseSeats(SenateSection::lowerChamber, senators.size() - kNumWaiting - kNumInUpperChamber),
                      std::back_inserter(seats));
    for (size_t i = 0; i < senators.size(); ++i) {
        Citizen& citizen = *world.citizens.find(senators[i]);
        citizen.movedFromProtected = true;  // the senate requires it
        citizen.senatePointLevel = 1e9;     // more than enough, as simulated senators pay no bills
        learnOfGod(citizen);
        if (i < kNumWaiting) world.senate.enterAntechamber(citizen.userID, world.now());
        else world.senate.takeSeat(citizen.userID, seats[senators.size() - 1 - i]);
        copyToSenate(world.senate, citizen, world.alliances);
        copyFromSenate(world.senate, citizen, world.settings().currentEpoch);
    }
}

/// Uses the tribute hall. On the day of the citizen's god the citizen takes a better seat, or donates to or attacks a
/// neighbour. Senators who were put out apply again.
void actInSenate(Turn& turn)
{
    Citizen& citizen = turn.citizen;
    const Senate& senate = turn.world.senate;
    if (citizen.cityData[0].thisShardID > 0 || senate.activeGod == SenateGods::none) return;
    const int seat = senate.seatOf(citizen.userID);
    if (seat == Senate::kNotInSenate) {
        SenateActionParams choiceOfGod = senateAction(SenateActions::ActivateGod);
        choiceOfGod.senateGod = godOf(citizen.userID);
        if (turn.call(senateAction(SenateActions::EnterAntechamber)).Success) turn.call(choiceOfGod);
        return;
    }
    if (seat >= 0) useTributeHall(turn);
    if (senate.activeGod != godOf(citizen.userID)) return;
    turn.everyDays(1, "senate", [&] {
        const std::vector<int64_t> senators = listSenators(turn.world);
        // The weakest always wait in the antechamber, as in openSenate().
        const bool staysOutside =
            std::find(senators.begin(), senators.end(), citizen.userID) - senators.begin() < ptrdiff_t(kNumWaiting);
        if (seat == Senate::kInAntechamber && staysOutside) return true;
        // From the antechamber, for which there is no node, the whole last row can be reached.
        auto reachable = SenateStructure::getAllMoveableNodes(SenateStructure::getNode(seat));
        // Each citizen tries another direction first.
        std::ranges::rotate(reachable, reachable.begin() + citizen.userID % ptrdiff_t(reachable.size()));
        const bool entersCircle = mayEnterCircle(turn, senators);
        if (entersCircle) std::ranges::stable_sort(reachable, {}, &SenateNode::y);  // towards the emperor first
        if (!takeFreeSeat(turn, reachable, entersCircle)) dealWithNeighbour(turn, reachable);
        return true;
    });
}
