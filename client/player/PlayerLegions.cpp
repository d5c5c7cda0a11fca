#include "client/player/PlayerLegions.h"

#include "battle/forts/FortRepair.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/records/LegionCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/ShardIdentifier.h"
#include "net/Networking.h"

#include <algorithm>

namespace {

constexpr int64_t betweenPanelRefreshes = 60'000;
constexpr int64_t betweenForcedRefreshes = 18'000;
constexpr int filesToSkip = 2;  // the next files of the empire may be older than what a reply has just told

}

PlayerLegions::PlayerLegions(ClientUserData& user) : m_user(user) {}

// ---- Looking up

std::vector<Legion>& PlayerLegions::own() const { return m_user.Player::legions; }

Legion* PlayerLegions::find(int32_t legionID)
{
    if (const auto mine = std::ranges::find(own(), legionID, &Legion::legionID); mine != own().end()) return &*mine;
    const auto other = m_others.find(legionID);
    return other != m_others.end() ? &other->second : nullptr;
}

Legion& PlayerLegions::add(Legion legion)
{
    if (isPlayerLegion(legion)) return own().emplace_back(std::move(legion));
    const int32_t legionID = legion.legionID;
    return m_others[legionID] = std::move(legion);
}

std::vector<Legion> PlayerLegions::AllCurrentLegions() const
{
    std::vector<Legion> all = own();
    for (const auto& [id, legion] : m_others) all.push_back(legion);
    return all;
}

const Legion* PlayerLegions::getLegion(int32_t legionID) const
{
    return const_cast<PlayerLegions*>(this)->find(legionID);
}

bool PlayerLegions::isPlayerLegion(const Legion& legion) const { return legion.UserID == m_user.userID; }

const Legion* PlayerLegions::getThisPlayersLegionInShard(int64_t shardID) const
{
    for (const Legion& legion : own())
        if (legion.currentShard == shardID && legion.currentShardEntityID >= 1) return &legion;
    return nullptr;
}

const Legion* PlayerLegions::getThisPlayersLegionFromShardID(int64_t homeShardID) const
{
    for (const Legion& legion : own())
        if (legion.homeShard == homeShardID) return &legion;
    return nullptr;
}

template <class Test> static std::vector<Legion> select(const std::vector<Legion>& legions, Test test)
{
    std::vector<Legion> selected;
    std::ranges::copy_if(legions, std::back_inserter(selected), test);
    return selected;
}

std::vector<Legion> PlayerLegions::GetAllMyLegions() const { return own(); }

std::vector<Legion> PlayerLegions::LegionsFromShard(int64_t homeShardID) const
{
    return select(AllCurrentLegions(), [&](const Legion& legion) { return legion.homeShard == homeShardID; });
}

std::vector<Legion> PlayerLegions::CurrentLegionsInShard(int64_t shardID) const
{
    return select(AllCurrentLegions(), [&](const Legion& legion) { return legion.currentShard == shardID; });
}

int PlayerLegions::getLocalLegionDisplayID(const Legion& legion) const
{
    int position = 0;
    for (const Legion& other : AllCurrentLegions()) {
        if (other.legionID == legion.legionID) return position;
        position += other.homeShard == legion.homeShard;
    }
    return -1;
}

// ---- News from the server

void PlayerLegions::setLegions(const std::optional<std::vector<Legion>>& legions, bool initial, int32_t answer)
{
    if (!legions || answer < m_newestList) return;
    if (answer != kNewest) m_newestList = answer;
    m_lastSetLegions = m_user.context.clock.milliseconds();
    m_skipNextEmpireLegionUpdate = filesToSkip;

    if (initial) own().clear(), m_others.clear();
    std::erase_if(own(), [&](const Legion& known) {
        return m_toldBy[known.legionID] <= answer &&
               std::ranges::find(*legions, known.legionID, &Legion::legionID) == legions->end();
    });
    const int32_t allianceID = m_user.allianceID;
    for (Legion legion : *legions) {
        if (answer < m_toldBy[legion.legionID]) continue;
        if (!initial) legion.AllianceID = allianceID;
        settle(legion);
        settleFort(legion);
        if (Legion* known = find(legion.legionID)) {
            *known = std::move(legion);
            continue;
        }
        const Legion& added = add(std::move(legion));
        if (!initial) changedHere(added);
    }
    changed();
}

/// What follows from a legion's own record.
void PlayerLegions::settle(Legion& legion)
{
    if (!isPlayerLegion(legion)) return;
    if (legion.formations && !legion.formations->empty()) legion.maxCohorts = int32_t(legion.formations->size());
}

/// How whole a legion's fort is follows from its plan and the damage. A repair may have ended since the server told.
void PlayerLegions::settleFort(Legion& legion)
{
    if (!legion.legionFortPlans || !isPlayerLegion(legion)) return;
    auto& fort = *legion.legionFortPlans;
    const bool hasEnded = fort.repairing && fort.repairEndTime <= m_user.context.serverClock.getCurrentSystemTime();
    if (fort.repairing && !hasEnded) return;
    if (hasEnded) {
        fort.repairing = false;
        battle::partialRepairFort(fort);
    }
    const int health = battle::calcFortHealth(fort, fort.damageData.value_or(Bytes()), !hasEnded);
    if (!hasEnded && health == legion.fortHealthPercent) return;
    legion.fortHealthPercent = health;
    changedHere(legion);
}

void PlayerLegions::setLocalUserLegion(Legion legion, int32_t answer)
{
    int32_t& newest = m_toldBy[legion.legionID];
    if (answer < newest) return;
    if (answer != kNewest) newest = answer;
    m_skipNextEmpireLegionUpdate = filesToSkip;
    settle(legion);
    if (m_user.allianceID >= 0) legion.AllianceID = m_user.allianceID;
    Legion* known = find(legion.legionID);
    if (known && !legion.legionFortPlans) legion.legionFortPlans = std::move(known->legionFortPlans);
    if (known) *known = std::move(legion);
    else known = &add(std::move(legion));
    changedHere(*known);
    changed();
}

void PlayerLegions::setOtherUserLegion(const Legion& legion)
{
    const bool isInShard = legion.currentShard != -1;
    Legion shown = legion;
    if (isInShard) shown.destShard = -1;  // off the empire map
    if (Legion* known = find(legion.legionID)) {
        // His cohorts and plans are known from elsewhere, if at all.
        shown.formations = std::move(known->formations);
        shown.legionFortPlans = std::move(known->legionFortPlans);
        shown.homeShard = known->homeShard;
        shown.legionNameID = known->legionNameID;
        *known = shown;
    } else {
        add(shown);
    }
    changedHere(shown);
    changed();
}

void PlayerLegions::importLegionMarchingForts(const CityDefenseSetups_Forts& marchingFort, int32_t legionID)
{
    if (Legion* legion = find(legionID)) legion->legionFortPlans = marchingFort;
    changed();
}

void PlayerLegions::updateLegionFromEmpire(const Legion& legion)
{
    if (m_skipNextEmpireLegionUpdate > 0) return;
    Legion* known = find(legion.legionID);
    if (!known) {
        add(legion);
        return;
    }
    if (m_user.game.FakeRazuzivShardID > 0 && !isPlayerLegion(*known)) return;
    known->battleLockTimeout = legion.battleLockTimeout;
    known->empireEnemyLegionID = legion.empireEnemyLegionID;
    known->healthPercent = legion.healthPercent;
    known->fortHealthPercent = legion.fortHealthPercent;
    if (isPlayerLegion(*known) && known->destShard == -1) return;  // at home or in a city: replies know better

    static_cast<MapMovementObject&>(*known) = legion;
    known->hostile = legion.hostile;
    known->AllianceID = legion.AllianceID;
    known->maxCohorts = legion.maxCohorts;
    known->currentShard = known->currentShardEntityID = -1;  // the file tells of the map alone
}

void PlayerLegions::finishedEmpireLegionUpdate()
{
    if (m_skipNextEmpireLegionUpdate > 0) --m_skipNextEmpireLegionUpdate;
    changed();
}

// ---- Asking the server

bool PlayerLegions::canRefreshLegions() const
{
    return !m_lastSetLegions || m_user.context.clock.milliseconds() - *m_lastSetLegions > betweenPanelRefreshes;
}

void PlayerLegions::forceLegionRefillRefresh()
{
    const int64_t now = m_user.context.clock.milliseconds();
    if (isBeingEdited || (m_lastForcedRefresh && now - *m_lastForcedRefresh <= betweenForcedRefreshes)) {
        m_lastSetLegions.reset();
        return;
    }
    m_lastForcedRefresh = m_lastSetLegions = now;
    m_user.context.calls.send(GetUserLegionsParams{}, m_lifetime, [this](const GetUserLegions_ReturnData& reply) {
        if (reply.Success) m_user.takeOwn(reply);
    });
}

void PlayerLegions::update()
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    bool isRefreshDue = false;
    const auto arrive = [&](Legion& legion) {
        if (legion.currentShardEntityID >= 0 || legion.startShard == legion.destShard || legion.arrivalTime > now)
            return;
        legion.startShard = legion.destShard;
        changed();
    };
    std::ranges::for_each(own(), arrive);
    for (auto& [id, legion] : m_others) arrive(legion);
    for (Legion& legion : own()) {
        if (legion.currentShardEntityID > 0 && ShardIdentifier::isSacredSpaceShard(legion.currentShard))
            m_user.lastSacredSpaceExit = now;
        if (!legion.legionFortPlans) continue;

        auto& fort = *legion.legionFortPlans;
        const auto tracked = std::ranges::find(m_repairing, legion.legionID);
        if (fort.repairing && fort.repairEndTime.plusSeconds(1) > now) {
            if (tracked == m_repairing.end()) m_repairing.push_back(legion.legionID);
            continue;
        }
        fort.repairing = false;
        if (tracked == m_repairing.end()) continue;
        m_repairing.erase(tracked);
        isRefreshDue = true;  // how whole the fort is now, the server knows
    }
    if (isRefreshDue) forceLegionRefillRefresh();
}

void PlayerLegions::enter(const LoginUserAccountToken_ReturnData& reply)
{
    setLegions(reply.legions.value_or(std::vector<Legion>()), true);
}

void PlayerLegions::forget()
{
    isBeingEdited = false;
    own().clear();
    m_others.clear();
    m_repairing.clear();
    m_toldBy.clear();
    m_newestList = 0;
    m_skipNextEmpireLegionUpdate = filesToSkip;
    m_lastSetLegions.reset();
    m_lastForcedRefresh.reset();
}

void PlayerLegions::changed() { m_user.context.notices.changed(Topic::Legions); }
