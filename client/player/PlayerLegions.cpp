#include "client/player/PlayerLegions.h"

#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Reports.h"
#include "model/actions/LegionOrders.h"
#include "model/city/PlayerInSlot.h"
#include "model/layer/Combat.h"
#include "model/records/LegionCalls.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "net/Networking.h"

#include <utility>

namespace {

constexpr auto kBetweenPanelRefreshes = 1min;
constexpr auto kBetweenForcedRefreshes = 18s;
constexpr auto kBetweenHomeLegionQuestions = 3s;

}

PlayerLegions::PlayerLegions(ClientUserData& user) : m_user(user) {}

// ---- Looking up

std::vector<Legion>& PlayerLegions::ownLegions() const { return m_user.Player::legions; }

const Legion* PlayerLegions::getLegion(int32_t legionID) const
{
    if (const Legion* legion = findLegion(m_user, legionID)) return legion;
    const std::vector<Legion>& legionsOnMap = m_user.things.places.legions;
    const Legion* legion = findIn(legionsOnMap, legionID, &Legion::legionID);
    return legion && !isPlayerLegion(*legion) ? legion : nullptr;
}

std::vector<Legion> PlayerLegions::AllCurrentLegions() const
{
    std::vector<Legion> legions = ownLegions();
    append(legions,
           allWhere(m_user.things.places.legions, [this](const Legion& legion) { return !isPlayerLegion(legion); }));
    return legions;
}

bool PlayerLegions::isPlayerLegion(const Legion& legion) const { return legion.UserID == m_user.userID; }

const Legion* PlayerLegions::getThisPlayersLegionInShard(int64_t shardID) const
{
    return findWhere(ownLegions(), [shardID](const Legion& legion) {
        return legion.currentShard == shardID && legion.currentShardEntityID > 0;
    });
}

std::optional<EPtr> PlayerLegions::markerIn(const Shard& city) const
{
    const Legion* legion = getThisPlayersLegionInShard(city.ShardID);
    return legion ? findMarker(city, *legion) : std::nullopt;
}

const Legion* PlayerLegions::getThisPlayersLegionFromShardID(int64_t homeShardID) const
{
    return findIn(ownLegions(), homeShardID, &Legion::homeShard);
}

// ---- News from the server

void PlayerLegions::setLegions(const List<Legion>& legions, bool initial, int32_t answer)
{
    if (!legions) return;
    m_pause.begin(m_user.context.clock);
    m_isRefreshWaiting = false;
    if (initial) ownLegions().clear();
    std::erase_if(ownLegions(), [&](const Legion& known) {
        return !contains(*legions, known.legionID, &Legion::legionID) &&
               Player::acceptNumber(m_newestAnswer[known.legionID], answer);
    });
    for (Legion legion : *legions) {
        if (!Player::acceptNumber(m_newestAnswer[legion.legionID], answer)) continue;
        if (!initial) legion.AllianceID = m_user.allianceID;  // not known yet during the login
        setMaxCohorts(legion);
        updateFortHealth(legion);
        put(ownLegions(), std::move(legion), &Legion::legionID);
    }
    showOnMap();
}

void PlayerLegions::setMaxCohorts(Legion& legion) const
{
    if (!isPlayerLegion(legion)) return;
    if (!elementsOf(legion.formations).empty()) legion.maxCohorts = int32_t(legion.formations->size());
}

/// Derives the health of a legion's fort from its plan and damage. A repair may have ended since the last answer.
void PlayerLegions::updateFortHealth(Legion& legion) const
{
    if (!legion.legionFortPlans || !isPlayerLegion(legion)) return;
    battle::finishRepair(*legion.legionFortPlans, m_user.context.serverClock.getCurrentSystemTime());
    if (!legion.legionFortPlans->repairing) battle::updateFortHealth(legion);
}

void PlayerLegions::setLocalUserLegion(Legion legion, int32_t answer)
{
    if (!Player::acceptNumber(m_newestAnswer[legion.legionID], answer)) return;
    setMaxCohorts(legion);
    if (m_user.allianceID >= 0) legion.AllianceID = m_user.allianceID;
    if (const Legion* known = findLegion(m_user, legion.legionID); known && !legion.legionFortPlans)
        legion.legionFortPlans = known->legionFortPlans;
    put(ownLegions(), std::move(legion), &Legion::legionID);
    showOnMap();
}

/// Replaces the player's legions on the empire map by those known here, which are more recent than the empire's files.
void PlayerLegions::showOnMap()
{
    // The change is repeated on each of the empire's next files. If a file names a new owner of a legion's destination,
    // the legion may have become hostile or friendly there.
    std::vector<std::pair<Legion, int64_t>> legionsWithOwners;  // the present owner of each legion's destination
    for (const Legion& legion : ownLegions())
        legionsWithOwners.emplace_back(legion, m_user.things.places.ownerOf(legion.destShard));
    const bool areOwnersKnown = !m_user.things.places.places.empty();  // not before the first file after the login
    m_user.things.write([legionsWithOwners, areOwnersKnown, userID = m_user.userID](Things& things) {
        Places& places = things.places;
        eraseFrom(places.legions, userID, &Legion::UserID);
        for (const auto& [legion, formerOwner] : legionsWithOwners) {
            const int64_t owner = places.ownerOf(legion.destShard);
            places.legions.push_back(legion);
            if (areOwnersKnown && owner != formerOwner)
                places.legions.back().hostile = !places.isFriendOf(owner, legion);
        }
    });
    changed();
}

void PlayerLegions::setOtherUserLegion(const Legion& legion)
{
    m_user.things.write([legion](Things& things) {
        Legion shown = legion;
        // A legion in a city, after a defeat for example, is no longer on the empire map.
        if (isInCity(legion)) shown.startShard = shown.destShard = -1;
        put(things.places.legions, std::move(shown), &Legion::legionID);
    });
    changed();
}

void PlayerLegions::showStrength(int32_t legionID, int64_t lastUpdateWithoutChange) const
{
    const Legion* legion = findLegion(m_user, legionID);
    if (!legion || !isInCity(*legion)) return;
    m_user.writeUntilPublished(legion->currentShard, lastUpdateWithoutChange,
                               [legion = *legion, researches = m_user.researches](Shard& shard) {
                                   updateLegionMarker(shard, legion, researches);
                               });
}

void PlayerLegions::importLegionMarchingForts(const CityDefenseSetups_Forts& marchingFort, int32_t legionID)
{
    if (Legion* legion = findLegion(m_user, legionID)) legion->legionFortPlans = marchingFort;
    changed();
}

void PlayerLegions::updateFromThings()
{
    for (const Legion& received : m_user.things.places.legions)
        if (isPlayerLegion(received)) updateLegionFromEmpire(received);
    changed();
}

void PlayerLegions::updateLegionFromEmpire(const Legion& received)
{
    Legion* known = findLegion(m_user, received.legionID);
    if (!known) return ownLegions().push_back(received);
    const bool isOnMap = isOnEmpireMap(*known);  // replies tell about it earlier than the file
    const bool isHealthOutdated =
        known->healthPercent != received.healthPercent || known->fortHealthPercent != received.fortHealthPercent;
    const bool mayHaveStoppedRepair = isRepairing(*known) && received.battleLockTimeout > known->battleLockTimeout;
    // The server is asked, since the file doesn't tell which cohorts have lost soldiers, which city a legion has
    // entered, that its visit is over, or that an attack has stopped the repair of its fort.
    if (isOnMap != isOnEmpireMap(received) || isHealthOutdated || mayHaveStoppedRepair) forceLegionRefillRefresh();
    known->battleLockTimeout = received.battleLockTimeout;
    known->empireEnemyLegionID = received.empireEnemyLegionID;
    known->healthPercent = received.healthPercent;
    known->fortHealthPercent = received.fortHealthPercent;
    if (!isOnMap) return;

    static_cast<MapMovementObject&>(*known) = received;
    known->hostile = received.hostile;
    known->AllianceID = received.AllianceID;
    known->maxCohorts = received.maxCohorts;
    known->currentShard = known->currentShardEntityID = -1;  // the file only contains legions on the map
}

// ---- Asking the server

bool PlayerLegions::canRefreshLegions() const
{
    return m_isRefreshWaiting || m_pause.isOver(m_user.context.clock, kBetweenPanelRefreshes);
}

/// Visits and attacks end because of their time limit, a defeat, or because the attacked player has left the city. If
/// the legion has lost its home, the player gets another message instead.
void PlayerLegions::announceEnds(const std::vector<Legion>& before) const
{
    using namespace Loc::EmpireMap;
    const DateTime time = m_user.context.serverClock.getCurrentSystemTime();
    for (const Legion& legion : before) {
        const Legion* now = findLegion(m_user, legion.legionID);
        if (!now) continue;
        // A battle that the player couldn't fight, because the connection was lost, is lost when its time is over.
        const bool wasBrokenOff = isLockedInBattle(legion, time - 1min) && !isLockedInBattle(legion, time);
        const std::string reason = wasBrokenOff ? Loc::Reports::key_BattleBrokenOffEarly() + "\n" : "";
        if (isAttackingCity(legion) && !isAttackingCity(*now) && now->homeShard > 0)
            m_user.context.showMessage(key_AttackEndedTitle(), reason + key_LegionIsOutsideAgain(), {});
        else if (ShardIdentifier::isSacredSpaceShard(legion.currentShard) && !isInCity(*now))
            m_user.context.showMessage(key_SacredSpace(),
                                       fill(key_SacredVisitIsOver(), {GetLegionName(now->legionNameID)}), {});
    }
}

void PlayerLegions::forceLegionRefillRefresh()
{
    const Clock& clock = m_user.context.clock;
    if (!m_pauseOfForcedRefresh.restartIfOver(clock, kBetweenForcedRefreshes)) {
        m_isRefreshWaiting = true;  // until the next panel that shows legions, or update(), calls again
        return;
    }
    m_pause.begin(clock);
    m_isRefreshWaiting = false;
    m_user.context.calls.send(CallKind::refresh(Topic::Legions), GetUserLegionsParams{}, m_lifetime,
                              [this](const GetUserLegions_ReturnData& reply) {
                                  if (reply.Success) m_user.takeNews(reply);
                                  else if (isAnswerLost(reply)) m_isRefreshWaiting = true;
                              });
}

void PlayerLegions::watchBarracks(const Shard& shard)
{
    // Barracks that were under construction at the last update bring a legion once they are completed.
    if (m_barracksID > 0 && m_barracksShardID == shard.ShardID) {
        const auto barracks = shard.findBuilding(m_barracksID);
        if (barracks && barracks->Type() == buildingTypes::Barracks) {
            if (barracks->isConstructing(shard.gameTick())) return;
            m_citiesWithDueLegion.insert(shard.ShardID);
        }
    }
    // Those barracks are completed or gone, or there were none: look for others.
    m_barracksID = 0;
    if (!shard.isHomeOf(m_user.userID)) return;
    // A legion that waited outside the gate enters when its barracks are placed from the vault. Only the city's data
    // shows it: the legion's own record still says that it is outside.
    const auto hasEntered = [&](const Building& barracks) {
        const Legion* legion = findLegion(m_user, barracks.B4_LegionID());
        if (!legion || isInCity(*legion)) return false;
        return contains(shard.entities(), legion->legionID, markedLegionID);
    };
    for (const Building& building : shard.getUserBuildings(m_user.userID)) {
        if (building.Type() != buildingTypes::Barracks) continue;
        if (!building.isConstructing(shard.gameTick())) {
            if (hasEntered(building)) m_citiesWithDueLegion.insert(shard.ShardID);
            continue;
        }
        m_barracksID = building.buildingID;
        m_barracksShardID = shard.ShardID;
        return;
    }
}

void PlayerLegions::askForDueLegions()
{
    for (const int64_t shardID : std::exchange(m_citiesWithDueLegion, {})) {
        const GetHomeShardLegionParams request{.thisShardID = shardID};
        m_user.context.calls.send(CallKind::refresh(Topic::Legions), request, m_lifetime,
                                  [this, shardID](const GetHomeShardLegion_ReturnData& reply) {
                                      if (!reply.Success) return;
                                      if (reply.legion) m_user.takePossessions(reply);
                                      else m_citiesWithDueLegion.insert(shardID);  // not raised yet
                                  });
    }
}

void PlayerLegions::update()
{
    if (!m_citiesWithDueLegion.empty() &&
        m_pauseForLegion.restartIfOver(m_user.context.clock, kBetweenHomeLegionQuestions))
        askForDueLegions();
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    bool isRefreshDue =
        m_isRefreshWaiting && m_pauseOfForcedRefresh.isOver(m_user.context.clock, kBetweenForcedRefreshes);
    for (Legion& legion : ownLegions()) {
        if (!isInCity(legion) && legion.startShard != legion.destShard && !isMarching(legion, now)) {  // has arrived
            legion.startShard = legion.destShard;
            if (isComingHome(legion)) m_citiesWithDueLegion.insert(legion.homeShard);
            changed();
        }
        if (ShardIdentifier::isSacredSpaceShard(legion.currentShard))
            m_user.lastSacredSpaceExit = now;  // advances until the legion leaves, and then stays
        if (!legion.legionFortPlans) continue;

        auto& fort = *legion.legionFortPlans;
        constexpr auto kGrace = 1s;  // so that the server ends the repair first
        if (fort.repairing && fort.repairEndTime + kGrace > now) {
            addOnce(m_repairing, legion.legionID);
            continue;
        }
        if (battle::finishRepair(fort, now)) battle::updateFortHealth(legion);
        if (std::erase(m_repairing, legion.legionID) > 0) isRefreshDue = true;  // an attack may have stopped the repair
    }
    if (isRefreshDue) forceLegionRefillRefresh();
}

void PlayerLegions::enter(const LoginUserAccountToken_ReturnData& reply)
{
    setLegions(vectorOf(reply.legions), /*initial=*/true);
}

void PlayerLegions::forget()
{
    m_citiesWithDueLegion.clear();
    m_barracksID = 0;
    m_pauseForLegion.end();
    ownLegions().clear();
    m_newestAnswer.clear();
    m_repairing.clear();
    m_pause.end();
    m_pauseOfForcedRefresh.end();
    m_isRefreshWaiting = false;
}

void PlayerLegions::changed() { m_user.context.notices.changed(Topic::Legions); }

// Unused part of the agreed interface:

std::vector<Legion> PlayerLegions::GetAllMyLegions() const { return ownLegions(); }

int PlayerLegions::getLocalLegionDisplayID(const Legion& legion) const
{
    int position = 0;
    for (const Legion& candidate : AllCurrentLegions()) {
        if (candidate.legionID == legion.legionID) return position;
        if (candidate.homeShard == legion.homeShard) ++position;
    }
    return -1;
}

std::vector<Legion> PlayerLegions::LegionsFromShard(int64_t homeShardID) const
{
    return allWhere(AllCurrentLegions(), [&](const Legion& legion) { return legion.homeShard == homeShardID; });
}
