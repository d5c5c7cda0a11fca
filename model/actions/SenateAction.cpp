#include "model/actions/SenateAction.h"

#include "model/actions/Warehouse.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/rules/Gods.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using enum ErrorCodes;
using enum SenateActions;

namespace {

// Players activate gods to gain power with them. `Senate::activeGod` is something else: the god who rules today.

/// Returns whether the action starts the waiting time before the next one.
bool startsWait(SenateActions action) { return action == Move || action == Attack || action == Donate; }

ErrorCodes checkEntry(const Senate& senate, const Player& player, const Moment& moment)
{
    if (senate.seatOf(player.userID) != Senate::kNotInSenate) return ERROR_CODE_SENATE__ALREADY_IN_SENATE;
    if (DisplaySenatePointValue(player.senatePointLevel) < SenateStructure::getEnterAntechamberSenatePointMinLimit())
        return ERROR_CODE_SENATE__NOT_ENOUGH_SENATE_POINTS;
    return CanViewSenate(player, moment);
}

/// Returns whether the seat is still held by the player that the request names. If it names none (0), the seat can have
/// any holder or be free.
bool hasExpectedHolder(const Senate& senate, const SenateActionParams& request)
{
    return request.targetUserID == 0 || senate.holderOf(request.targetNodeID) == request.targetUserID;
}

ErrorCodes checkMove(const Senate& senate, const Player& player, const SenateActionParams& request)
{
    const int target = request.targetNodeID;
    const int seat = senate.seatOf(player.userID);
    if (seat == Senate::kNotInSenate) return ERROR_CODE_SENATE__NOT_IN_SENATE;
    if (!SenateStructure::canMoveToNode(seat, target)) return ERROR_CODE_SENATE__ILLEGAL_MOVE;
    const int price = GetSenatePointsPerDayForSeat(senate, player, target);
    // A seat that costs no more per day than the present one is always affordable.
    if (price > GetSenatePointsPerDay(senate, player) && price > DisplaySenatePointValue(player.senatePointLevel))
        return ERROR_CODE_SENATE__NOT_ENOUGH_SENATE_POINTS;
    if (getActivePower(player, senate.activeGod) < SenateAction::powerNeeded(senate, *SenateStructure::getNode(target)))
        return ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_MOVE;
    return hasExpectedHolder(senate, request) ? kAccepted : ERROR_CODE_SENATE__TARGET_EMPTY;
}

/// Returns whether the god that the request names still rules the senate. Another god rules from midnight on, and the
/// player's screen may still show the previous one.
bool hasExpectedGod(const Senate& senate, const SenateActionParams& request)
{
    return request.rulingGod.value_or(senate.activeGod) == senate.activeGod;
}

/// Returns nullptr if the seat is free, or if its holder isn't the one that the request names.
const SenateEmpireData* findTarget(const Senate& senate, const SenateActionParams& request)
{
    return hasExpectedHolder(senate, request) ? senate.find(request.targetNodeID) : nullptr;
}

/// Attacks and donations reach the same seats.
ErrorCodes checkReach(const Senate& senate, const Player& player, const SenateActionParams& request)
{
    const int seat = senate.seatOf(player.userID);
    if (seat == Senate::kNotInSenate) return ERROR_CODE_SENATE__NOT_IN_SENATE;
    if (!SenateStructure::canAttackNode(seat, request.targetNodeID)) return ERROR_CODE_SENATE__ILLEGAL_ATTACK_TARGET;
    return hasExpectedGod(senate, request) ? kAccepted : ERROR_CODE_GENERIC_MISMATCHED_VALUES;
}

ErrorCodes checkAttack(const Senate& senate, const Player& player, const SenateActionParams& request)
{
    if (const ErrorCodes refusal = checkReach(senate, player, request); refusal != kAccepted) return refusal;
    if (getActivePower(player, senate.activeGod) < 1) return ERROR_CODE_SENATE__NO_POWER;
    const SenateEmpireData* targetSeat = findTarget(senate, request);
    if (!targetSeat) return ERROR_CODE_SENATE__TARGET_EMPTY;
    return targetSeat->power < 1 ? ERROR_CODE_SENATE__DEFENDER_NO_POWER : kAccepted;
}

ErrorCodes checkDonation(const Senate& senate, const Player& player, const SenateActionParams& request)
{
    if (const ErrorCodes refusal = checkReach(senate, player, request); refusal != kAccepted) return refusal;
    if (request.data < 1 || request.data > getActivePower(player, senate.activeGod))
        return ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_DONATE;
    const SenateEmpireData* targetSeat = findTarget(senate, request);
    if (!targetSeat) return ERROR_CODE_SENATE__TARGET_EMPTY;
    return roomForPower(*targetSeat) < 1 ? ERROR_CODE_SENATE__NOT_ROOM_FOR_POWER : kAccepted;
}

ErrorCodes checkActivation(const Senate& senate, const Player& player, SenateGods god)
{
    if (senate.seatOf(player.userID) == Senate::kNotInSenate) return ERROR_CODE_SENATE__NOT_IN_SENATE;
    if (isGodActive(player, god)) return ERROR_CODE_SENATE__GOD_ALREADY_ACTIVE;
    return isOpenedBy(player.researches, god) ? kAccepted : ERROR_CODE_SENATE__GOD_NOT_RESEARCHED;
}

ErrorCodes checkBribe(const Senate& senate, const Player& player, const Alliances& alliances, const Moment& moment)
{
    if (!senate.isSeated(player.userID)) return ERROR_CODE_SENATE__NOT_IN_SENATE;
    if (getResearchLevel(player.researches, Researches::Senate_Bribery) < 1) return ERROR_CODE_SENATE__ILLEGAL_ACTION;
    if (nextBribe(player) > moment.now) return ERROR_CODE_SENATE__BRIBERY_ACTION_NOT_READY;
    if (numActiveGods(player) == 0) return ERROR_CODE_SENATE__NO_ACTIVE_GODS;
    if (bribeBenefit(senate, player, alliances) < 1) return ERROR_CODE_SENATE__NOT_ROOM_FOR_POWER;
    return player.coinBase < bribePrice(player) ? ERROR_CODE_SENATE__NOT_ENOUGH_DENARII : kAccepted;
}

ErrorCodes checkCollection(const Senate& senate, const Player& player)
{
    if (!senate.isSeated(player.userID)) return ERROR_CODE_SENATE__NOT_IN_SENATE;
    if (!isGodActive(player, senate.activeGod)) return ERROR_CODE_SENATE__NO_ACTIVE_GODS;
    if (player.senateImperialPointsBase < 1) return ERROR_CODE_SENATE__NO_IP_TO_COLLECT;
    return roomForImperialPoints(player) > 0 ? kAccepted : ERROR_CODE_SENATE__NO_ROOM_FOR_IP;
}

void move(Senate& senate, const Player& player, int target)
{
    const bool wasInAntechamber = senate.seatOf(player.userID) == Senate::kInAntechamber;
    const int64_t formerHolder = senate.holderOf(target);
    senate.takeSeat(player.userID, target);
    if (wasInAntechamber) senate.news.push_back({ReportTypes::Senate_Entered_Senate, player.userID});
    // The former holder gets the player's seat, or has to leave the senate if the player had none.
    if (formerHolder > 0)
        senate.news.push_back({wasInAntechamber ? ReportTypes::Senate_Removed_Moved : ReportTypes::Senate_Moved,
                               formerHolder, player.userID});
}

/// Both sides lose as much power as the weaker one has.
void attack(Senate& senate, Player& player, SenateEmpireData& target, SenateAction::ReturnData& reply)
{
    const int power = getActivePower(player, senate.activeGod);
    const int lost = std::min(power, target.power);
    senate.news.push_back({ReportTypes::Senate_Attacked, target.userID, player.userID, target.power, power});
    setGodPower(player, senate.activeGod, power - lost);
    target.power -= lost;
    reply.attackerPower = power - lost;
    reply.defenderPower = target.power;
}

void donate(Senate& senate, Player& player, SenateEmpireData& target, int amount, SenateAction::ReturnData& reply)
{
    const int donation = std::min(amount, roomForPower(target));
    senate.news.push_back({ReportTypes::Senate_Received_Donation, target.userID, player.userID, donation});
    target.power += donation;
    reply.attackerPower = getActivePower(player, senate.activeGod) - donation;
    reply.defenderPower = target.power;
    setGodPower(player, senate.activeGod, reply.attackerPower);
}

void collect(Player& player)
{
    const double points = std::min(player.senateImperialPointsBase, roomForImperialPoints(player));
    player.senateImperialPointsBase -= points;
    player.imperialPointsBase += points;
}

}

ErrorCodes CanViewSenate(const Player& player, const Moment& moment)
{
    if (player.rank < moment.settings.SenateEntryRank) return ERROR_CODE_SENATE__RANK_TOO_LOW;
    // Newcomers are protected in the homeland, which the error calls mainland.
    return player.movedFromProtected ? kAccepted : ERROR_CODE_SENATE__MUST_HAVE_LEFT_MAINLAND;
}

int roomForPower(const SenateEmpireData& seat)
{
    // The holder's house could allow more, but it doesn't count for donations.
    const int powerCap = getGodsDevotionLevel(seat.devotionResearchLevel, houseIDOf(SenateGods::none), SenateGods::none,
                                              SenateGods::none);
    return powerCap - seat.power;
}

int bribePrice(const Player& player) { return numActiveGods(player) > 0 ? GetBribeDenariiCost(player.rank) : 0; }

int bribeBenefit(const Senate& senate, const Player& player, const Alliances& alliances)
{
    const SenateGods house = alliances.houseOfPlayer(player.userID);
    int benefit = 0;
    for (const SenateGods god : kAllGods) {
        if (!isGodActive(player, god)) continue;
        const int room = getPowerCap(player, god, house, senate.activeGod) - getActivePower(player, god);
        benefit = std::max(benefit, std::min(room, SENATE_BRIBERY_BENEFIT));
    }
    return benefit;
}

ErrorCodes SenateAction::check(const Senate& senate, const Player& player, const Alliances& alliances,
                               const Moment& moment, const Params& request)
{
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const SenateActions action = request.senateAction;
    if ((action == EnterAntechamber || startsWait(action)) && nextSenateAction(player) > moment.now)
        return ERROR_CODE_SENATE__ACTION_NOT_READY;
    switch (action) {
    case EnterAntechamber: return checkEntry(senate, player, moment);
    case Move: return checkMove(senate, player, request);
    case Attack: return checkAttack(senate, player, request);
    case Donate: return checkDonation(senate, player, request);
    case Leave:
        return senate.seatOf(player.userID) == Senate::kNotInSenate ? ERROR_CODE_SENATE__NOT_IN_SENATE : kAccepted;
    case ActivateGod: return checkActivation(senate, player, request.senateGod);
    case DeactivateGod:
        return isGodActive(player, request.senateGod) ? kAccepted : ERROR_CODE_SENATE__GOD_ALREADY_INACTIVE;
    case Bribe: return checkBribe(senate, player, alliances, moment);
    case GetInfo: return kAccepted;
    case CollectImperialPoints: return checkCollection(senate, player);
    }
    return ERROR_CODE_SENATE__ILLEGAL_ACTION;
}

Figures SenateAction::figures(ErrorCodes refusal, const Senate& senate, const Player& player, const Moment& moment,
                              const Params& request)
{
    const SenateNode* target = SenateStructure::getNode(request.targetNodeID);
    switch (refusal) {
    case ERROR_CODE_SENATE__ACTION_NOT_READY: return {Figure::until(nextSenateAction(player), moment.now)};
    case ERROR_CODE_SENATE__BRIBERY_ACTION_NOT_READY: return {Figure::until(nextBribe(player), moment.now)};
    case ERROR_CODE_SENATE__NOT_ENOUGH_DENARII: return {Figure::number(bribePrice(player))};
    case ERROR_CODE_SENATE__RANK_TOO_LOW: return {Figure::number(moment.settings.SenateEntryRank)};
    case ERROR_CODE_SENATE__NOT_ENOUGH_SENATE_POINTS:
        return {Figure::number(target ? GetSenatePointsPerDayForSeat(senate, player, target->nodeID)
                                      : SenateStructure::getEnterAntechamberSenatePointMinLimit()),
                Figure::number(DisplaySenatePointValue(player.senatePointLevel))};
    case ERROR_CODE_SENATE__NOT_ENOUGH_POWER_FOR_MOVE:
        if (!target) return {};
        return {Figure::number(powerNeeded(senate, *target)), Figure::number(getActivePower(player, senate.activeGod))};
    default: return {};
    }
}

int SenateAction::powerNeeded(const Senate& senate, const SenateNode& target)
{
    const SenateEmpireData* targetSeat = senate.find(target.nodeID);
    return std::max(target.baseRequiredPower, targetSeat ? targetSeat->power + 1 : 0);
}

void SenateAction::grant(Senate& senate, Player& player, const Alliances& alliances, const Moment& moment,
                         const Params& request, ReturnData& reply)
{
    if (startsWait(request.senateAction)) player.senate.lastActionTime = moment.now;
    switch (request.senateAction) {
    case EnterAntechamber: senate.enterAntechamber(player.userID, moment.now); break;
    case Move: move(senate, player, request.targetNodeID); break;
    case Attack: attack(senate, player, *senate.find(request.targetNodeID), reply); break;
    case Donate: donate(senate, player, *senate.find(request.targetNodeID), request.data, reply); break;
    case Leave: senate.leave(player.userID); break;
    case ActivateGod: setGodActive(player, request.senateGod, true); break;
    case DeactivateGod: setGodActive(player, request.senateGod, false); break;
    case Bribe:
        player.coinBase -= bribePrice(player);
        player.senate.lastBribeDateTime = moment.now;
        addPower(player, senate, alliances, [](const Player&, SenateGods) { return SENATE_BRIBERY_BENEFIT; });
        break;
    case CollectImperialPoints: collect(player); break;
    case GetInfo: break;
    }
    // The seat gets the player's new power. The player gets the yield of a new seat, or loses all power after leaving.
    copyToSenate(senate, player, alliances);
    copyFromSenate(senate, player, moment.settings.currentEpoch);
}
