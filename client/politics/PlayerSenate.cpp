#include "client/politics/PlayerSenate.h"

#include "client/Act.h"
#include "client/ClientEnums.h"
#include "client/Notices.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/actions/SenateAction.h"
#include "model/politics/SenateStructure.h"
#include "model/politics/Senator.h"
#include "model/records/SessionCalls.h"

#include <algorithm>

namespace {

constexpr auto kTimeToSpreadPlayers = 2min;
constexpr auto kGrace = 12s;  // so that the server first completes its hourly and daily changes
constexpr auto kBetweenQuestions = 10s;

/// Returns a time that differs between players, but stays the same for a day.
std::chrono::seconds delayOf(DateTime nextChange, int64_t userID)
{
    constexpr auto kInaccuracy = 2min;  // `nextChange` is a midnight, but may be slightly too early
    const int64_t day = (nextChange + kInaccuracy).day();
    return (int32_t(day) ^ int32_t(userID)) * 1s % kTimeToSpreadPlayers;
}

/// Returns the time until the next question, which grows while the server's answers stay outdated.
std::chrono::seconds delayAfter(int numFailures)
{
    if (numFailures < 5) return 30s;
    return numFailures < 10 ? 90s : 5min;
}

/// Updates seats and antechamber after an answer.
void applyReply(Senate& senate, const SenateAction_ReturnData& reply)
{
    const SenateUserData& ownData = *reply.senateData->userData;
    if (senate.activeGod == SenateGods::none) senate.activeGod = reply.senateData->activeGod;
    if (reply.antechamber) {
        senate.antechamber = *reply.antechamber;
        senate.numUsersInAntechamber = reply.numInAntechamber;
    }
    const int knownSeat = senate.seatOf(ownData.userID);
    if (ownData.nodeID > 0 && ownData.nodeID != knownSeat) senate.takeSeat(ownData.userID, ownData.nodeID);
    else if (ownData.inAntechamber && knownSeat != Senate::kInAntechamber)
        senate.enterAntechamber(ownData.userID, ownData.enteredAntechamber);
    else if (ownData.nodeID < 1 && !ownData.inAntechamber) senate.leave(ownData.userID);

    // The seat that the player held before the action may have a new holder; -1 = nobody.
    const int64_t newHolder = reply.originalNodeNewUserID;
    if (reply.originalNodeID > 0 && senate.holderOf(reply.originalNodeID) != newHolder) {
        const int64_t outdatedHolder = senate.holderOf(reply.originalNodeID);
        if (outdatedHolder > 0) senate.leave(outdatedHolder);
        if (newHolder > 0) senate.takeSeat(newHolder, reply.originalNodeID);
    }
    if (SenateEmpireData* target = senate.find(reply.targetNodeID); target && reply.defenderPower >= 0)
        target->power = reply.defenderPower;
    if (SenateEmpireData* seat = senate.find(ownData.nodeID)) seat->daysInCircle = ownData.daysInCircle;
}

}

PlayerSenate::PlayerSenate(Client& client) : m_client(client)
{
    client.notices.listen(Topic::Empire, m_lifetime, [this] { onEmpireChanged(); });
}

const Senate& PlayerSenate::senate() const { return m_client.things.senate; }

// ---- Actions

bool PlayerSenate::DoSenateAction(SenateActions action, const Lifetime& owner, std::function<void()> then,
                                  SenateGods god)
{
    return DoSenateAction(SenateAction::orderTo(action, god), owner, std::move(then));
}

bool PlayerSenate::DoSenateAction(const SenateActionParams& request, const Lifetime& owner, std::function<void()> then)
{
    return m_client.act<SenateAction>(request, m_lifetime,
                                      [this, then = owner.guard(std::move(then))](const auto& reply) {
                                          takeOver(reply);
                                          if (reply.Success) then();
                                      });
}

/// Refusals contain the current state, too.
void PlayerSenate::takeOver(const SenateAction_ReturnData& reply)
{
    if (!reply.senateData) return;
    setSenateData(*reply.senateData);
    if (!reply.senateData->userData) return;
    m_client.things.write([this, reply](Things& things) {
        applyReply(things.senate, reply);
        copyToSenate(things.senate, m_client.user, things.alliances);
    });
}

void PlayerSenate::setSenateData(const SenateClientData& data)
{
    senateData = data;
    const SenateUserData& ownData = ensured(senateData->userData);
    m_delay = delayOf(data.nextChange, m_client.user.userID);

    SenatorState& state = m_client.user.senate;
    if (ownData.godData && ownData.godData->size() == state.godData.size()) state.godData = *ownData.godData;
    state.lastActionTime = ownData.lastActionTime;
    state.lastBribeDateTime = ownData.lastBribeDateTime;
    m_client.user.takeBalances(data);

    m_failureCount = isOutdated(m_client.serverClock.getCurrentSystemTime()) ? m_failureCount + 1 : 0;
    m_client.notices.changed(Topic::Senate);
}

bool PlayerSenate::isOutdated(DateTime time) const
{
    const DateTime nextHour = senateData->userData->nextProcessTime;  // DateTime() = none, outside the senate
    const bool isHourOver = nextHour != DateTime() && nextHour + m_delay < time;
    return isHourOver || senateData->nextChange + m_delay < time;
}

// ---- Updates from the empire's file

void PlayerSenate::onEmpireChanged()
{
    if (!senateData) return;
    const SenateUserData& ownData = *senateData->userData;
    const int64_t userID = m_client.user.userID;
    if (ownData.inAntechamber && int(senate().antechamber.size()) < senate().numUsersInAntechamber)
        m_client.things.write([this, userID, since = ownData.enteredAntechamber](Things& things) {
            if (things.senate.seatOf(userID) != Senate::kNotInSenate) return;
            things.senate.enterAntechamber(userID, since);  // the file only lists the strongest players there
            copyToSenate(things.senate, m_client.user, things.alliances);
        });
    // Other players may have displaced the player or reduced the seat's power.
    const SenateEmpireData* seat = senate().find(ownData.nodeID);
    const bool hadSeat = ownData.nodeID > 0;
    const bool hasSeat = senate().isSeated(userID);
    const bool isSeatLost = hadSeat && (!seat || seat->userID != userID);
    const bool hasOtherPower = seat && !isSeatLost && seat->power != GetActiveGodPower();
    const bool hasOtherGod = senate().activeGod != senateData->activeGod;
    if (hasOtherGod || hadSeat != hasSeat || isSeatLost || hasOtherPower) rateLimitedGetInfo();
    m_client.notices.changed(Topic::Senate);
}

bool PlayerSenate::rateLimitedGetInfo()
{
    if (m_client.game.isOnFeedInWorld()) return false;  // the senate is in the main world
    if (m_client.user.isWorldEnded) return false;       // the server doesn't answer these calls any more
    if (!m_pause.restartIfOver(m_client.clock, kBetweenQuestions)) return false;
    m_client.ask(CallKind::refresh(Topic::Senate), SenateAction::orderTo(SenateActions::GetInfo), m_lifetime,
                 [this](const SenateAction_ReturnData& reply) { takeOver(reply); });
    return true;
}

/// Asks the server for news after each hour, as the seat is paid by the hour, and after each change of the active god.
void PlayerSenate::update()
{
    if (!senateData || m_client.deeds.isOnItsWay(Topic::Senate)) return;
    if (!isOutdated(m_client.serverClock.getCurrentSystemTime() - kGrace)) return;
    const int64_t now = m_client.clock.milliseconds();
    if (m_failureCount > 0 && now < m_nextRequest) return;
    if (rateLimitedGetInfo()) m_nextRequest = now + delayAfter(m_failureCount) / 1ms;
}

// ---- The player's place

int PlayerSenate::GetMyNodeID() const { return senate().seatOf(m_client.user.userID); }
bool PlayerSenate::IsUserInAntechamber() const { return GetMyNodeID() == Senate::kInAntechamber; }
SenateGods PlayerSenate::GetActiveGod() const { return senate().activeGod; }
bool PlayerSenate::DoesPlayerHaveCurrentGodSetAsActive() const { return isGodActive(m_client.user, GetActiveGod()); }
int PlayerSenate::GetActiveGodPower() const { return getActivePower(m_client.user, GetActiveGod()); }

int64_t PlayerSenate::getSecondsUntilDailyProcessing() const
{
    if (!senateData) return 0;
    const SenateUserData& ownData = *senateData->userData;
    // The gods grant power at the end of the day; `nextProcessTime` is the end of the hour `hourCount`.
    constexpr int kLastHour = 23;
    const DateTime endOfDay = ownData.nextProcessTime + std::max(0, kLastHour - ownData.hourCount) * 1h;
    return m_client.serverClock.secondsUntil(endOfDay);
}

void PlayerSenate::enter(const LoginUserAccountToken_ReturnData& reply)
{
    takeOver(SenateAction_ReturnData{.senateData = reply.senateData});
}

void PlayerSenate::forget()
{
    senateData.reset();
    m_pause.end();
    m_nextRequest = m_failureCount = 0;
}

ClientSenateLocation getSenateLocation(int nodeID)
{
    using enum ClientSenateLocation;
    if (nodeID == Senate::kInAntechamber) return antechamber;
    const SenateNode* node = SenateStructure::getNode(nodeID);
    if (!node) return none;
    // `y` is the number of the ring, 0 for the emperor's seat. The enumeration lists the rings from outside to inside.
    if (node->isInCircle()) return ClientSenateLocation(toInt(emperor) - node->y);
    return node->sectionInSenate == SenateSection::upperChamber ? upperChamber : lowerChamber;
}
