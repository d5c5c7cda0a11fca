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

constexpr int secondsToSpreadPlayers = 120;
constexpr int secondsOfGrace = 12;
constexpr int64_t betweenQuestions = 10'000;

/// The same every day, and another one for each player.
int spreadOf(DateTime nextChange, int64_t userID)
{
    const int64_t day = nextChange.plusSeconds(secondsToSpreadPlayers).ticks / (86'400 * DateTime::ticksPerSecond);
    return int(int32_t(day) ^ int32_t(userID)) % secondsToSpreadPlayers;
}

int64_t patienceAfter(int failures) { return failures < 5 ? 30'000 : failures < 10 ? 90'000 : 300'000; }

/// Who sits where, and who waits, after an answer.
void follow(Senate& senate, const SenateAction_ReturnData& reply)
{
    const SenateUserData& own = *reply.senateData->userData;
    if (senate.activeGod == SenateGods::none) senate.activeGod = reply.senateData->activeGod;
    if (reply.antechamber) {
        senate.antechamber = *reply.antechamber;
        senate.numUsersInAntechamber = reply.numInAntechamber;
    }
    const int known = senate.seatOf(own.userID);
    if (own.nodeID > 0 && own.nodeID != known) senate.sit(own.userID, own.nodeID);
    else if (own.inAntechamber && known != Senate::waits) senate.wait(own.userID, own.now);
    else if (own.nodeID <= 0 && !own.inAntechamber) senate.leave(own.userID);

    const int64_t follower = reply.originalNodeNewUserID;
    if (reply.originalNodeID > 0 && senate.holderOf(reply.originalNodeID) != follower) {
        if (const int64_t wrong = senate.holderOf(reply.originalNodeID); wrong > 0) senate.leave(wrong);
        if (follower > 0) senate.sit(follower, reply.originalNodeID);
    }
    if (SenateEmpireData* target = senate.find(reply.targetNodeID); target && reply.defenderPower >= 0)
        target->power = reply.defenderPower;
    if (SenateEmpireData* seat = senate.find(own.nodeID)) seat->daysInCircle = own.daysInCircle;
}

}

PlayerSenate::PlayerSenate(Client& client) : m_client(client)
{
    client.notices.listen(Topic::Empire, m_lifetime, [this] { worldIsTold(); });
}

const Senate& PlayerSenate::senate() const { return m_client.things.senate; }

// ---- What he does

bool PlayerSenate::DoSenateAction(SenateActions action, const Lifetime& owner, std::function<void()> then,
                                  SenateGods god, int targetNodeID, int data)
{
    SenateActionParams request{.senateAction = action, .senateGod = god, .targetNodeID = targetNodeID, .data = data};
    using enum SenateActions;
    if (action == Move || action == Attack || action == Donate) request.targetUserID = senate().holderOf(targetNodeID);
    return m_client.act<SenateAction>(
        request, m_lifetime,
        [this, watch = owner.watch(), then = std::move(then)](const SenateAction_ReturnData& reply) {
            take(reply);
            if (reply.Success && then && !watch.isOver()) then();
        });
}

/// A refusal tells how things stand, too.
void PlayerSenate::take(const SenateAction_ReturnData& reply)
{
    if (!reply.senateData) return;
    setSenateData(*reply.senateData);
    if (!reply.senateData->userData) return;
    m_client.things.write([this, reply](Things& things) {
        follow(things.senate, reply);
        showInSenate(things.senate, m_client.user, things.alliances);
    });
}

void PlayerSenate::setSenateData(const SenateClientData& data)
{
    senateData = data;
    if (!senateData->userData) senateData->userData.emplace();
    SenateUserData& own = *senateData->userData;
    const int spread = spreadOf(data.nextChange, m_client.user.userID);
    senateData->nextChange = data.nextChange.plusSeconds(spread);
    if (own.nextProcessTime != DateTime::minimum()) own.nextProcessTime = own.nextProcessTime.plusSeconds(spread);

    SenatorMeans& means = m_client.user.senate;
    if (own.godData && own.godData->size() == means.godData.size()) means.godData = *own.godData;
    means.lastActionTime = own.lastActionTime;
    means.lastBribeDateTime = own.lastBribeDateTime;
    m_client.user.takeOver(data);

    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    const bool isOld =
        senateData->nextChange < now || (own.nextProcessTime != DateTime::minimum() && own.nextProcessTime < now);
    m_failureCount = isOld ? m_failureCount + 1 : 0;
    m_client.notices.changed(Topic::Senate);
}

// ---- What everybody is told

void PlayerSenate::worldIsTold()
{
    if (!senateData) return;
    const SenateUserData& own = *senateData->userData;
    const int64_t userID = m_client.user.userID;
    if (own.inAntechamber && int(senate().antechamber.size()) < senate().numUsersInAntechamber)
        m_client.things.write([this, userID, since = own.enteredAntechamber](Things& things) {
            if (things.senate.seatOf(userID) != Senate::hasNoPlace) return;
            things.senate.wait(userID, since);  // the file names the strongest alone
            showInSenate(things.senate, m_client.user, things.alliances);
        });
    // Others may have moved him, or taken power from him.
    const SenateEmpireData* seat = senate().find(own.nodeID);
    const bool isSeatOthers = own.nodeID > 0 && (!seat || seat->userID != userID);
    const bool hasOtherPower = seat && !isSeatOthers && seat->power != GetActiveGodPower();
    const bool isMoved = senate().isSeated(userID) != (own.nodeID > 0);
    if (senate().activeGod != senateData->activeGod || isSeatOthers || hasOtherPower || isMoved) rateLimitedGetInfo();
    m_client.notices.changed(Topic::Senate);
}

bool PlayerSenate::rateLimitedGetInfo()
{
    if (m_client.game.isOnFeedInWorld()) return false;  // it sits in the main world
    if (m_client.user.isWorldEnded) return false;       // nothing changes there any more, and nobody answers
    if (!m_pause.isOver(m_client.clock, betweenQuestions)) return false;
    SenateActionParams question{.senateAction = SenateActions::GetInfo};
    m_client.ask(question, m_lifetime, [this](const SenateAction_ReturnData& reply) {
        if (!m_client.deeds.lock(Topic::Senate).IsInCooldown()) take(reply);  // else the deed's answer knows better
    });
    return true;
}

/// Every hour, and when another god rules.
void PlayerSenate::update()
{
    if (!senateData || m_client.deeds.lock(Topic::Senate).IsInCooldown()) return;
    const DateTime late = m_client.serverClock.getCurrentSystemTime().plusSeconds(-secondsOfGrace);
    const DateTime nextBill = senateData->userData->nextProcessTime;
    if (senateData->nextChange >= late && (nextBill == DateTime::minimum() || nextBill >= late)) return;
    const int64_t now = m_client.clock.milliseconds();
    if ((m_failureCount > 0 && now < m_nextRefresh) || !rateLimitedGetInfo()) return;
    m_nextRefresh = now + patienceAfter(m_failureCount);
}

// ---- Where he is

int PlayerSenate::GetMyNodeID() const { return std::max(-1, senate().seatOf(m_client.user.userID)); }
bool PlayerSenate::IsUserInAntechamber() const { return senate().seatOf(m_client.user.userID) == Senate::waits; }
SenateGods PlayerSenate::GetActiveGod() const { return senate().activeGod; }
bool PlayerSenate::DoesPlayerHaveCurrentGodSetAsActive() const { return isGodActive(m_client.user, GetActiveGod()); }
int PlayerSenate::GetActiveGodPower() const { return getActivePower(m_client.user, GetActiveGod()); }

int64_t PlayerSenate::getSecondsUntilDailyProcessing() const
{
    if (!senateData) return 0;
    const SenateUserData& own = *senateData->userData;
    const DateTime then = own.nextProcessTime.plusSeconds(int64_t{std::max(0, 23 - own.hourCount)} * 3600);
    return (then.ticks - m_client.serverClock.getCurrentSystemTime().ticks) / DateTime::ticksPerSecond;
}

void PlayerSenate::enter(const LoginUserAccountToken_ReturnData& reply)
{
    take(SenateAction_ReturnData{.senateData = reply.senateData});
}

void PlayerSenate::forget()
{
    senateData.reset();
    m_pause.end();
    m_nextRefresh = m_failureCount = 0;
}

ClientSenateLocation getSenateLocation(int place)
{
    using enum ClientSenateLocation;
    if (place == Senate::waits) return antechamber;
    const SenateNode* node = SenateStructure::getNode(place);
    if (!node) return none;
    if (node->isInCircle()) return ClientSenateLocation(toInt(emperor) - node->y);
    return node->sectionInSenate == SenateSection::upperChamber ? upperChamber : lowerChamber;
}
