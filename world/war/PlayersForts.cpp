/*
 * Lets a player attack another player's legion or fort building, in a city or before a place on
 * the empire map. The find functions check a target and refuse it with an error code, or hand back
 * a PlayersFort mustered with its army, cards and price. Once a battle is under way,
 * findPlayersArmyAgain rebuilds the defender from the attack's lock, without mustering. Through
 * the Defender interface the battle then starts the owner's cards, locks both sides and finally
 * writes losses, reports and the attacker's list of recent battles. That list feeds the price of
 * the next attack.
 */
#include "base/Find.h"
#include "battle/forts/FortArmy.h"
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/shard/Tiles.h"
#include "world/news/CardReports.h"
#include "world/war/CityAttacks.h"
#include "world/war/Defender.h"
#include "world/war/Forts.h"
#include "world/war/Legions.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr auto kTimeUntilRepair = 5min;  // after a battle
constexpr auto kPauseAfterDefeat = 1h;   // for a legion that has lost an attack on the empire map
constexpr int32_t kNoBuilding = -1;      // when the enemy is a legion

/// A player's legion or building as the enemy. Its owner may be absent.
class PlayersFort : public Defender {
public:
    // A null legion means that the building is the target; this choice sets type and ID here and
    // steers the other methods. The building is looked up just in that case, as a legion comes
    // with kNoBuilding and there would be nothing to find.
    PlayersFort(World& world, Citizen& owner, Legion* targetLegion, int64_t shardID, int32_t buildingID)
        : m_owner(owner),
          m_shardID(shardID),
          m_buildingID(buildingID)
    {
        ownerID = owner.userID;
        legion = targetLegion;
        type = legion ? BattleCostTypes::PlayerLegion : BattleCostTypes::PlayerFort;
        id = legion ? legion->legionID : buildingID;
        // Legions on the empire map have no marker in a city, so for them, as for buildings,
        // entityID keeps its default.
        if (legion && isInCity(*legion)) entityID = legion->currentShardEntityID;
        if (!legion && isForum(world.cities.read(shardID)->shard.getBuildingPtr(buildingID)->Type()))
            type = BattleCostTypes::PlayerForum;
    }

    /// Prepares the army and the price of an attack.
    void muster(const Attack& attack)
    {
        // Without a fort plan the army stays unset. A building passes no cohorts, so its army
        // comes from the plan and the owner's researches.
        if (const CityDefenseSetups_Forts* plan = fort())
            army = ToArray(battle::armyOfFort(*plan, m_owner.researches, cohorts()));
        cards = partOfEach(getDefenderCardsFromCardsList(m_owner.accountCards), toInt<Cards>);
        const RecentBattles recent = countRecentBattles(attack.attacker, m_owner.userID, attack.world.now());
        defeatCount = recent.numDefeats;
        // The price depends on both ranks and on the number of recent battles against this owner,
        // won or lost. The defeats are handed on separately in defeatCount.
        attackIPCost = CalculatePvPIPCost(attack.attacker.rank, m_owner.rank, recent.numBattles);
    }

    void begin(const Attack& attack) override
    {
        World& world = attack.world;
        // The repair stops for the time of the battle; end() sets its next start.
        battle::stopRepair(*fort(), world.now());
        beginCards(world);
        showForts(world, m_owner, m_shardID);
    }

    // Also serves to unlock: a time that isn't in the future ends this battle's lock. It may be
    // called repeatedly during a battle, so it overwrites earlier locks instead of adding to them.
    void lockUntil(const Attack& attack, const Attackers& attackers, DateTime until) override
    {
        World& world = attack.world;
        // An attacked player may attack in return. Both sides stay locked until the later of the two battles ends.
        const auto& ownersBattle = m_owner.battleLock;
        // In a lock, ownerID names the defending player. The enemy type must be checked too, since
        // defenderID can also hold a building's ID, which could equal the legion's.
        const bool isCounterattack = ownersBattle && ownersBattle->ownerID == attack.attacker.userID &&
                                     ownersBattle->enemyType == BattleCostTypes::PlayerLegion &&
                                     ownersBattle->defenderID == attackers.legion->legionID;
        // If this battle ends at 12:05 and the owner's at 12:08, both legions stay locked until
        // 12:08. Unlocking this battle at 12:03 gives 12:08 as well, because the later time wins.
        const DateTime lockEnd = isCounterattack ? std::max(until, ownersBattle->ends) : until;
        const bool isUnlocking = until <= world.now();  // the owner's battle can still keep both sides locked
        for (Legion* fighter : {attackers.legion, legion})
            if (fighter) lockLegion(world, *fighter, lockEnd);
        // The value -1 stands for no enemy legion. It is written on unlocking, and also when the
        // target is a building.
        attackers.legion->empireEnemyLegionID = legion && !isUnlocking ? legion->legionID : -1;
        City* city = isOnPlacesMap(attack.x) ? world.city(m_shardID) : nullptr;
        if (!city) return;
        if (!legion)
            return city->shard.getBuildingPtr(m_buildingID)->set_B1_BattleLockedClock(clockUntil(world, lockEnd));
        // The battle may be recorded already, as locks are renewed.
        clearPvPBattle(city->shard, attackers.legion->legionID, legion->legionID);
        // The attacking legion goes first. findLegionInCity asks with the target first, and so
        // learns whether the target is already attacking this legion.
        if (!isUnlocking) addPvPBattle(city->shard, attackers.legion->legionID, legion->legionID);
    }

    // The order matters: losses come first, then the map, then the reports that read the map. The
    // legion's health and marker follow, so that the reply carries the final state, and the attack
    // on the city is settled last.
    void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army& defenders, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        World& world = attack.world;
        // The losses go into the owner's own plan and cohorts, as fort() and cohorts() refer to
        // the stored data.
        if (CityDefenseSetups_Forts* plan = fort()) {
            battle::takeLosses(defenders, *plan, attack.lock->defendingCohorts, cohorts());
            // The repair starts later than the battle's end: after a battle that ends at 12:00, it
            // starts at 12:05.
            plan->repairStartTime = world.now() + kTimeUntilRepair;
        }
        reply.clearLocks = true;
        if (isOnPlacesMap(attack.x)) showForts(world, m_owner, m_shardID);  // the report reads the damage from the map
        sendReports(attack, attackers, report, reply);
        // Old battles are dropped here, so the list doesn't grow without limit. countRecentBattles
        // still checks the time, as entries can age between two battles.
        std::erase_if(attack.attacker.playerBattles,
                      [&](const PlayerBattle& battle) { return !isRecent(battle.time, world.now()); });
        // The city watch costs nothing, so its defeats don't raise the legion's next price.
        const bool isLost = !reply.attackerWins && !attackers.watch;
        attack.attacker.playerBattles.push_back({.userID = m_owner.userID, .time = world.now(), .isLost = isLost});

        if (legion) {
            battle::updateFortHealth(*legion);
            updateHealth(*legion);
            updateMarker(world, m_owner, legion->legionID);
            // Copied after the health has been updated. The formations and fort plans are then
            // removed from the reply, while the owner's legion keeps them.
            reply.targetLegion = *legion;
            reply.targetLegion->formations.reset();
            reply.targetLegion->legionFortPlans.reset();
        }
        if (!isOnPlacesMap(attack.x)) {
            // Just the losing attacker has to pause. The return skips the end of a city attack,
            // which has no meaning on the empire map.
            if (!reply.attackerWins) attackers.legion->battleAttackCooldown = world.now() + kPauseAfterDefeat;
            return;
        }
        endBattleOfCityAttack(world, attack.attacker, *attackers.legion, m_owner, m_buildingID, report, reply);
    }

private:
    /// Starts the owner's defensive cards, which wait for the first attack.
    void beginCards(World& world)
    {
        for (const InPlayAccountCard& waiting : getCardsToActivate(m_owner.accountCards, world.now())) {
            const CardDefinitionData* definition = getCardDefinition(waiting.cardType);
            // The effect value counts seconds, so 7200 would give two hours. A card without a
            // definition gets no time and ends at once.
            const DateTime::Duration time =
                definition ? definition->iEffectValue * 1s : 0s;  // the cards differ only in their duration
            m_owner.haveCardsChanged = true;
            // Cards are matched by type and end time, so several equal ones that wait start
            // together and get the same end.
            for (InPlayAccountCard& card : m_owner.accountCards)
                if (card.cardType == waiting.cardType && card.endTime == waiting.endTime)
                    card.endTime = world.now() + time;
            reportCard(world, m_owner, ReportTypes::Cards_Card_Defensive_triggered, waiting.cardType, kWholeAccount,
                       world.now(), time);
        }
    }

    // Finds the plan anew at each call: a legion carries its own, a building's is stored with its
    // owner. Returns nullptr when there is none.
    CityDefenseSetups_Forts* fort()
    {
        if (legion) return legion->legionFortPlans ? &*legion->legionFortPlans : nullptr;
        return battle::findFort(m_owner, m_shardID, m_buildingID);
    }

    // Empty for a building and for a legion without formations. The span refers to the legion's
    // own cohorts, so changes made through it remain.
    std::span<Cohort_FormationSetup> cohorts()
    {
        return legion && legion->formations ? std::span(*legion->formations) : std::span<Cohort_FormationSetup>();
    }

    ReportTypes attackersReport(bool isWatch, bool isWon) const
    {
        using enum ReportTypes;
        // The watch comes first, as its battles have their own reports. It can't meet a building,
        // because findFortInCity refuses it.
        if (isWatch) return isWon ? Battle_Win_Attack_CityWatch_Vs_Legion : Battle_Lose_Attack_CityWatch_Vs_Legion;
        if (legion) return isWon ? Battle_Win_Attack_Vs_Legion : Battle_Lose_Attack_Vs_Legion;
        return isWon ? Battle_Win_Attack_Vs_EnemyBuilding : Battle_Lose_Attack_Vs_EnemyBuilding;
    }

    // The result is seen from the other side: when the attacker wins, the defender gets a report
    // of a lost defense.
    ReportTypes defendersReport(bool attackerWins) const
    {
        using enum ReportTypes;
        if (legion) return attackerWins ? Battle_Lose_Defense_Vs_Legion : Battle_Win_Defense_Vs_Legion;
        return attackerWins ? Battle_Lose_DefenseAsBuilding_Vs_Legion : Battle_Win_DefenseAsBuilding_Vs_Legion;
    }

    /// Completes the attacker's report, which doBattle() sends, and sends the defender's.
    void sendReports(const Attack& attack, const Attackers& attackers, Report_Battle& report,
                     const DoBattle_ReturnData& reply)
    {
        setOther(report, m_owner);
        report.reportType = attackersReport(attackers.watch.has_value(), reply.attackerWins);
        if (!legion)
            report.reportData1 = toInt(attack.world.cities.read(m_shardID)->shard.getBuildingPtr(m_buildingID)->Type());
        // Copied once the attacker's report is complete, so both share the battle's data. What
        // differs for the defender is then replaced: the opponent, the costs, the type and, for a
        // building, the damage.
        Report_Battle defenseReport = report;
        setOther(defenseReport, attack.attacker);
        defenseReport.IPBattleCost = defenseReport.DenariiBattleCost = -1;  // left out
        defenseReport.reportType = defendersReport(reply.attackerWins);
        if (!legion)  // the damage in percent
            defenseReport.reportData2 =
                attack.world.cities.read(m_shardID)->shard.getBuildingPtr(m_buildingID)->B1_FortDamaged();
        attack.world.reports.write(m_owner, ReportsCommonFunctions::EncodeBattleData(defenseReport),
                                   attack.world.now());
    }

    // Refers to the stored citizen, who must outlive this object.
    Citizen& m_owner;
    const int64_t m_shardID;
    const int32_t m_buildingID;
};

// Both pointers are null when the legion has no owner.
struct OwnedLegion {
    Citizen* owner = nullptr;
    Legion* legion = nullptr;
};
/// Finds a legion of any player. A legion without a fort gets one, so that it can be attacked.
OwnedLegion findLegionAndOwner(World& world, int32_t legionID)
{
    Citizen* owner = findOwner(world, legionID);
    if (!owner) return {};
    Legion* legion = findLegion(*owner, legionID);
    battle::makeMissingFort(*legion);
    return {owner, legion};
}

/// Returns the player's legion or building as a defender, ready for the battle.
std::unique_ptr<Defender> prepareFort(const Attack& attack, Citizen& owner, Legion* legion, int32_t buildingID)
{
    // Mustering needs a fort plan, so the callers make missing forts before they come here.
    auto fort = std::make_unique<PlayersFort>(attack.world, owner, legion, attack.shardID, buildingID);
    fort->muster(attack);
    return fort;
}

}

// Counts one opponent's battles within the recent period. Three recent battles with one defeat
// give numBattles 3 and numDefeats 1; defeats of the city watch count as battles but not as
// defeats.
RecentBattles countRecentBattles(const Citizen& attacker, int64_t opponentID, DateTime now)
{
    RecentBattles recent{.userID = opponentID};
    for (const PlayerBattle& battle : attacker.playerBattles) {
        if (battle.userID != opponentID || !isRecent(battle.time, now)) continue;
        ++recent.numBattles;
        if (battle.isLost) ++recent.numDefeats;
    }
    return recent;
}

ErrorCodes findLegionInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const Shard& city = attack.world.cities.read(attack.shardID)->shard;
    const auto marker = entityOn(city, {attack.x, attack.y});
    if (attack.targetType == kBuildingOnTile || !marker || !isLegion(*marker))
        return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    const auto [owner, legion] = findLegionAndOwner(attack.world, markedLegionID(*marker));
    if (!owner) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
    if (!isAlive(*legion)) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
    // An attacked legion may attack in return, even if it is the other side's turn.
    const bool isCounterattack = isPvPBattle(city, legion->legionID, attackers.legion->legionID);
    if (!isCounterattack && isOtherSidesTurn(city, *attackers.legion, legion))
        return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    // The city watch may not attack legions that are marked as friends of the city.
    if (attackers.watch && marker->E1_FriendToCity()) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (isCityAttackOver(city, *legion)) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    defender = prepareFort(attack, *owner, legion, kNoBuilding);
    return kAccepted;
}

ErrorCodes findFortInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const Shard& city = attack.world.cities.read(attack.shardID)->shard;
    const auto building = buildingOn(city, {attack.x, attack.y});
    if (!building || !hasFort(building->Type()) || attackers.watch) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    Citizen* owner = attack.world.citizens.findResident(city, building->Player());
    if (!owner) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
    if (building->B1_FortDestroyed()) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
    // A legion that attacks a certain resident may strike that resident's buildings and no others.
    // With Nobody as the target, this check refuses nothing.
    const PlayerID target = attackedResident(*attackers.legion);
    if (target != PlayerID::Nobody && building->Player() != target) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (isOtherSidesTurn(city, *attackers.legion, nullptr)) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    // Unlike a legion, a building can't attack in return, so a lock on it refuses the attack
    // without exception.
    if (isLockedInBattle(*building)) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    // Must come before prepareFort(), which reads the building's plan to form the army.
    planMissingForts(*owner, city);
    defender = prepareFort(attack, *owner, nullptr, building->buildingID);
    return kAccepted;
}

ErrorCodes findLegionBeforePlace(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const DateTime now = attack.world.now();
    const int32_t legionID = attack.y;  // as x is kLegionTargetX, no tile
    const auto [owner, target] = findLegionAndOwner(attack.world, legionID);
    if (!owner) return ERROR_CODE_PRE_BATTLE__NO_TARGET;
    const Legion& attacker = *attackers.legion;
    if (isMarching(attacker, now)) return ERROR_CODE_PRE_BATTLE__LEGION_STILL_MOVING;
    // Both legions must stand before the same place. The attacker's destination is that place,
    // since the check above has ruled out that it is still marching.
    if (isInCity(attacker) || !Places::standsAt(*target, attacker.destShard, now))
        return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
    if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
    if (!isAlive(*target)) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
    // Two legions with the same hostile flag are on the same side and can't fight each other.
    if (attacker.hostile == target->hostile) return ERROR_CODE_PRE_BATTLE__LEGIONS_ARENT_HOSTILE;
    defender = prepareFort(attack, *owner, target, kNoBuilding);
    return kAccepted;
}

// Returns nothing when the owner or the legion is gone, or when a building has changed hands, lost
// its fort or is no longer attacked by this legion. Army, cards and price are not prepared again.
std::unique_ptr<Defender> findPlayersArmyAgain(const Attack& attack)
{
    const BattleLock& lock = *attack.lock;
    Citizen* owner = attack.world.citizens.find(lock.ownerID);
    if (!owner) return {};
    const bool isLegion = lock.enemyType == BattleCostTypes::PlayerLegion;
    Legion* legion = isLegion ? findLegion(*owner, int32_t(lock.defenderID)) : nullptr;
    const City* city = isLegion ? nullptr : attack.world.cities.read(lock.shardID);
    const auto building = city ? city->shard.findBuilding(int(lock.defenderID)) : std::nullopt;
    const bool isOwnersFort =
        building && hasFort(building->Type()) && city->shard.isUser(building->Player(), owner->userID);
    // The attack on the city may have ended, because the legion has lost its home.
    const Legion* attacker = findLegion(attack.attacker, lock.legionID);
    const bool isStillAttacked =
        isOwnersFort && attacker && isAttackingResident(*attacker, city->shard, building->Player());
    // In a battle against a legion no city is read, so isStillAttacked is false and the legion
    // alone decides.
    if (!legion && !isStillAttacked) return {};
    return std::make_unique<PlayersFort>(attack.world, *owner, legion, lock.shardID,
                                         isLegion ? kNoBuilding : int32_t(lock.defenderID));
}
