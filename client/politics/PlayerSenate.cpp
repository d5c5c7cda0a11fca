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
constexpr int64_t betweenQuestions = 10'000, antechamberIsKept = 12'000;

/// The same every day, and another one for each player.
int spreadOf(DateTime nextChange, int64_t userID)
{
    const int64_t day = nextChange.plusSeconds(secondsToSpreadPlayers).ticks / (86'400 * DateTime::ticksPerSecond);
    return int(int32_t(day) ^ int32_t(userID)) % secondsToSpreadPlayers;
}

int64_t patienceAfter(int failures) { return failures < 5 ? 30'000 : failures < 10 ? 90'000 : 300'000; }

}

PlayerSenate::PlayerSenate(Client& client) : m_client(client)
{
    client.notices.listen(Topic::Empire, m_lifetime, [this] { worldIsTold(); });
}

Senate& PlayerSenate::senate() const { return m_client.things.senate; }

// ---- What he does

bool PlayerSenate::DoSenateAction(SenateActions action, const Lifetime& owner, std::function<void()> then,
                                  SenateGods god, int targetNodeID, int data)
{
    SenateActionParams request;
    request.senateAction = action;
    request.senateGod = god;
    request.targetNodeID = targetNodeID;
    request.data = data;
    if (action == SenateActions::Attack || action == SenateActions::Donate)
        request.targetUserID = std::max(int64_t{0}, senate().holderOf(targetNodeID));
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
    if (!reply.senateData || !reply.senateData->userData) return;
    const SenateUserData& own = *reply.senateData->userData;
    if (reply.antechamber) {
        m_antechamber = senate().antechamber = *reply.antechamber;
        m_numInAntechamber = senate().numUsersInAntechamber = reply.numInAntechamber;
        m_antechamberKeptUntil = m_client.clock.milliseconds() + antechamberIsKept;
    }
    takePlace(own);
    const int64_t follower = reply.originalNodeNewUserID;
    if (reply.originalNodeID > 0 && senate().holderOf(reply.originalNodeID) != follower) {
        if (const int64_t wrong = senate().holderOf(reply.originalNodeID); wrong > 0) senate().leave(wrong);
        if (follower > 0) senate().sit(follower, reply.originalNodeID);
    }
    if (SenateEmpireData* target = senate().find(reply.targetNodeID); target && reply.defenderPower >= 0)
        target->power = reply.defenderPower;
    setSenateData(*reply.senateData);
    if (reply.Success)
        for (const int seat : {reply.originalNodeID, reply.targetNodeID, own.nodeID}) keep(seat);
}

void PlayerSenate::takePlace(const SenateUserData& own)
{
    const int known = senate().seatOf(own.userID);
    if (own.nodeID > 0 && own.nodeID != known) senate().sit(own.userID, own.nodeID);
    else if (own.inAntechamber && known != Senate::waits) senate().wait(own.userID, own.now);
    else if (own.nodeID <= 0 && !own.inAntechamber) senate().leave(own.userID);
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
    senate().activeGod = data.activeGod;
    if (SenateEmpireData* seat = senate().find(own.nodeID)) seat->daysInCircle = own.daysInCircle;
    showInSenate(senate(), m_client.user, m_client.things.alliances);

    const DateTime now = m_client.serverClock.getCurrentSystemTime();
    const bool isOld =
        senateData->nextChange < now || (own.nextProcessTime != DateTime::minimum() && own.nextProcessTime < now);
    m_failureCount = isOld ? m_failureCount + 1 : 0;
    m_client.notices.changed(Topic::Senate);
}

// ---- What everybody is told

void PlayerSenate::keep(int seat)
{
    if (!SenateStructure::getNode(seat)) return;
    const SenateEmpireData* held = senate().find(seat);
    m_kept[seat] = {held ? std::optional(*held) : std::nullopt};
}

void PlayerSenate::worldIsTold()
{
    if (!senateData) return;
    Senate& told = senate();
    const bool hasNewGod = told.activeGod != senateData->activeGod;
    for (const auto& [seat, kept] : m_kept) {
        std::erase_if(told.seats, [&](const SenateEmpireData& its) {
            return its.nodeID == seat || (kept.seat && its.userID == kept.seat->userID);
        });
        if (kept.seat) told.seats.push_back(*kept.seat);
    }
    if (m_client.clock.milliseconds() < m_antechamberKeptUntil) {
        told.antechamber = m_antechamber;
        told.numUsersInAntechamber = m_numInAntechamber;
    }
    // Others may have moved him, or taken power from him.
    const SenateUserData& own = *senateData->userData;
    const SenateEmpireData* seat = told.find(own.nodeID);
    const bool isSeatOthers = own.nodeID > 0 && (!seat || seat->userID != m_client.user.userID);
    const bool hasOtherPower = seat && !isSeatOthers && seat->power != GetActiveGodPower();
    const bool isMoved = told.isSeated(m_client.user.userID) != (own.nodeID > 0);
    if (hasNewGod || (m_kept.empty() && (isSeatOthers || hasOtherPower || isMoved))) rateLimitedGetInfo();
    for (auto its = m_kept.begin(); its != m_kept.end();)
        if (--its->second.imports <= 0) its = m_kept.erase(its);
        else ++its;
    m_client.notices.changed(Topic::Senate);
}

bool PlayerSenate::rateLimitedGetInfo()
{
    if (m_client.game.isOnFeedInWorld()) return false;  // it sits in the main world
    const int64_t now = m_client.clock.milliseconds();
    if (m_lastGetInfo > 0 && now - m_lastGetInfo < betweenQuestions) return false;
    m_lastGetInfo = now;
    return DoSenateAction(SenateActions::GetInfo, m_lifetime);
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
    if (!reply.senateData) return;
    if (reply.senateData->userData) takePlace(*reply.senateData->userData);
    setSenateData(*reply.senateData);
}

void PlayerSenate::forget()
{
    senateData.reset();
    m_kept.clear();
    m_antechamber.clear();
    m_antechamberKeptUntil = m_lastGetInfo = m_nextRefresh = 0;
    m_numInAntechamber = m_failureCount = 0;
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
