#include "battle/forts/FortArmy.h"
#include "battle/forts/FortPlans.h"
#include "battle/forts/Forts.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/CityAttacks.h"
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

constexpr uint8_t clockOfALock = secondsOfALock / 10;
constexpr int secondsUntilRepair = 300;  // after a battle
constexpr int secondsOfRest = 3600;      // for who has lost an attack before a place

bool isRecent(const PlayerBattle& battle, DateTime now)
{
    return battle.time.plusSeconds(GameSettings::PVP_DEFEAT_RESET_TIME_HOURS * 3600) > now;
}

/// A player with what he has planned: his legion, or a building of his suburb. He may be away.
class PlayersFort : public Defender {
public:
    PlayersFort(const Attack& attack, Citizen& owner, Legion* legion, int32_t buildingID)
        : m_owner(owner),
          m_legion(legion),
          m_shardID(attack.shardID),
          m_buildingID(buildingID)
    {
        isPlayer = true;
        type = legion ? BattleCostTypes::PlayerLegion : BattleCostTypes::PlayerFort;
        id = legion ? legion->legionID : buildingID;
        if (legion && legion->currentShard > 0) entityID = legion->currentShardEntityID;
        if (const City* city = attack.world.city(attack.shardID); city && !legion)
            if (isForum(city->shard.getBuildingPtr(buildingID)->Type())) type = BattleCostTypes::PlayerForum;
        const auto formations =
            legion && legion->formations ? std::span(*legion->formations) : std::span<Cohort_FormationSetup>();
        const std::optional<CityDefenseSetups_Forts> plan = fort() ? std::optional(*fort()) : std::nullopt;
        if (plan) army = ToArray(battle::armyOfFort(*plan, owner.researches, formations));
        for (const Cards card : getDefenderCardsFromCardsList(owner.accountCards)) cards.push_back(toInt(card));

        int count = 0;
        for (const PlayerBattle& its : attack.attacker.playerBattles)
            if (its.userID == owner.userID && isRecent(its, attack.world.now())) ++count, defeatCount += its.isLost;
        attackIPCost = CalculatePvPIPCost(attack.attacker.rank, owner.rank, count);
    }

    CityDefenseSetups_Forts* fort()
    {
        if (m_legion) return m_legion->legionFortPlans ? &*m_legion->legionFortPlans : nullptr;
        for (CityDefenseSetups_Forts& its : m_owner.forts)
            if (its.buildingID == m_buildingID && its.shardID == m_shardID) return &its;
        return nullptr;
    }

    void lock(const Attack& attack, Attackers& attackers, DateTime until) override
    {
        battle::stopRepair(*fort(), attack.world.now());
        begin(m_owner.accountCards, attack.world, m_owner);
        City* city = attack.x == onTheEmpireMap ? nullptr : attack.world.city(attack.shardID);
        if (!city) {
            attackers.legion->battleLockTimeout = m_legion->battleLockTimeout = until;
            attackers.legion->empireEnemyLegionID = m_legion->legionID;
            return;
        }
        setClocks(*city, attackers, clockOfALock);
        if (m_legion) addPvPBattle(city->shard, attackers.legion->legionID, m_legion->legionID);
        showForts(attack.world, m_owner, attack.shardID);
    }

    void end(const Attack& attack, Attackers& attackers, const ShardArmy_Army& survivors, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        World& world = attack.world;
        CityDefenseSetups_Forts& plan = *fort();
        battle::takeLosses(survivors, plan,
                           m_legion ? std::span(*m_legion->formations) : std::span<Cohort_FormationSetup>());
        plan.repairStartTime = world.now().plusSeconds(secondsUntilRepair);
        reply.clearLocks = true;
        tell(attack, attackers, report, reply);
        std::erase_if(attack.attacker.playerBattles,
                      [&](const PlayerBattle& its) { return !isRecent(its, world.now()); });
        PlayerBattle& fought = attack.attacker.playerBattles.emplace_back();
        fought.userID = m_owner.userID;
        fought.time = world.now();
        fought.isLost = !reply.attackerWins;

        if (m_legion) {
            battle::settleHealth(*m_legion);
            m_legion->healthPercent = getHealthPercent(*m_legion);
            updateMarker(world, m_owner, m_legion->legionID);
            reply.targetLegion = *m_legion;
            reply.targetLegion->formations.reset();
            reply.targetLegion->legionFortPlans.reset();
        }
        City* city = attack.x == onTheEmpireMap ? nullptr : world.city(attack.shardID);
        if (!city) {
            for (Legion* fighter : {attackers.legion, m_legion}) fighter->battleLockTimeout = {};
            attackers.legion->empireEnemyLegionID = -1;
            if (!reply.attackerWins) attackers.legion->battleAttackCooldown = world.now().plusSeconds(secondsOfRest);
            return;
        }
        setClocks(*city, attackers, 0);
        if (m_legion) clearPvPBattle(city->shard, attackers.legion->legionID, m_legion->legionID);
        showForts(world, m_owner, attack.shardID);
        battleOfCityAttackIsOver(world, attack.attacker, *attackers.legion, m_owner, m_legion ? 0 : m_buildingID,
                                 report, reply);
    }

private:
    /// His cards for defence wait for the first attack.
    static void begin(std::vector<InPlayAccountCard>& all, World& world, Citizen& owner)
    {
        for (const InPlayAccountCard& waiting : getCardsToActivate(all, world.now())) {
            const CardDefinitionData* definition = getCardDefinition(waiting.cardType);
            for (InPlayAccountCard& card : all)
                if (definition && card.cardType == waiting.cardType && card.endTime == waiting.endTime)
                    card.endTime = world.now().plusSeconds(definition->durationSecs);
            reportCard(world, owner, ReportTypes::Cards_Card_Defensive_triggered, waiting.cardType, -1, world.now());
        }
    }

    void setClocks(City& city, const Attackers& attackers, uint8_t tens) const
    {
        if (m_legion) {
            if (auto marker = city.shard.getEPtr(m_legion->currentShardEntityID))
                marker->set_E1_BattleLockedClock(tens);
        } else {
            city.shard.getBuildingPtr(m_buildingID)->set_B1_BattleLockedClock(tens);
        }
        if (attackers.watch) return;
        if (auto marker = city.shard.getEPtr(attackers.legion->currentShardEntityID))
            marker->set_E1_BattleLockedClock(tens);
    }

    void tell(const Attack& attack, const Attackers& attackers, Report_Battle& report, const DoBattle_ReturnData& reply)
    {
        using enum ReportTypes;
        const bool wins = reply.attackerWins;
        report.otherUserID = m_owner.userID;
        report.otherUsername = m_owner.userName;
        report.reportType = attackers.watch
                                ? wins ? Battle_Win_Attack_CityWatch_Vs_Legion : Battle_Lose_Attack_CityWatch_Vs_Legion
                            : m_legion ? wins ? Battle_Win_Attack_Vs_Legion : Battle_Lose_Attack_Vs_Legion
                            : wins     ? Battle_Win_Attack_Vs_EnemyBuilding
                                       : Battle_Lose_Attack_Vs_EnemyBuilding;
        Report_Battle his = report;
        his.otherUserID = attack.attacker.userID;
        his.otherUsername = attack.attacker.userName;
        his.IPBattleCost = his.DenariiBattleCost = -1;
        his.reportType = m_legion ? wins ? Battle_Lose_Defense_Vs_Legion : Battle_Win_Defense_Vs_Legion
                         : wins   ? Battle_Lose_DefenseAsBuilding_Vs_Legion
                                  : Battle_Win_DefenseAsBuilding_Vs_Legion;
        attack.world.reports.write(m_owner, ReportsCommonFunctions::EncodeBattleData(his), attack.world.now());
    }

    Citizen& m_owner;
    Legion* m_legion;  // none: the building
    const int64_t m_shardID;
    const int32_t m_buildingID;
};

struct OwnedLegion {
    Citizen* owner = nullptr;
    Legion* legion = nullptr;
};
OwnedLegion findLegionOfAnybody(World& world, int32_t legionID)
{
    int64_t ownerID = 0;
    world.citizens.forEach([&](const Citizen& citizen) {
        if (findLegion(citizen, legionID)) ownerID = citizen.userID;
    });
    Citizen* owner = ownerID ? world.citizens.find(ownerID) : nullptr;
    if (!owner) return {};
    Legion* legion = findLegion(*owner, legionID);
    battle::makeMissingFort(*legion);
    return {owner, legion};
}

bool isAlive(const Legion& legion) { return legion.fortHealthPercent > 0; }

std::unique_ptr<Defender> make(const Attack& attack, Citizen& owner, Legion* legion, int32_t buildingID)
{
    return std::make_unique<PlayersFort>(attack, owner, legion, buildingID);
}

}

ErrorCodes findLegionInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const Shard& city = attack.world.city(attack.shardID)->shard;
    const auto marker = entityOn(city, attack.x, attack.y);
    if (attack.targetType == 3 || !marker || marker->E1_Type() != entityType::LegionMarker)
        return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    const auto [owner, legion] = findLegionOfAnybody(attack.world, marker->E4_LegionOrArmyID());
    if (!owner) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (!attack.lock) {
        if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
        if (!isAlive(*legion)) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
        // Who is attacked strikes back; everybody else waits.
        const bool strikesBack = isPvPBattle(city, legion->legionID, attackers.legion->legionID);
        if (!strikesBack && isProtectedInCityAttack(city, *attackers.legion, legion))
            return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
        if (!strikesBack && marker->E1_BattleLockedClock() != 0)
            return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
        if (attackers.watch && marker->E1_FriendToCity()) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    }
    defender = make(attack, *owner, legion, -1);
    return kAccepted;
}

ErrorCodes findFortInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    City& city = *attack.world.city(attack.shardID);
    const auto building = getMapBuildingPtrXY(city.shard, attack.x, attack.y);
    if (!building || !battle::hasFort(building->Type()) || attackers.watch)
        return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    const int forum = city.shard.findForum(building->Player());
    Citizen* owner = forum ? attack.world.citizens.find(city.shard.getShardResourcePtr(forum)->SR8_UserID()) : nullptr;
    if (!owner) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    if (!attack.lock) {
        if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
        if (building->B1_FortDestroyed()) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
        const PlayerID target{int16_t(attackers.legion->cityPlayerTarget)};
        if (target != PlayerID::Nobody && city.shard.getOwnerDataXY(attack.x, attack.y) != target)
            return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
        if (isProtectedInCityAttack(city.shard, *attackers.legion, nullptr))
            return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
        if (battle::isLocked(*building)) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    }
    battle::makeMissingForts(*owner, city.shard);
    defender = make(attack, *owner, nullptr, building->buildingID);
    return kAccepted;
}

ErrorCodes findLegionBeforePlace(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const DateTime now = attack.world.now();
    const auto [owner, target] = findLegionOfAnybody(attack.world, attack.y);
    if (!owner) return ERROR_CODE_PRE_BATTLE__NO_TARGET;
    const Legion& own = *attackers.legion;
    if (!attack.lock) {
        const auto isMoving = [&](const Legion& its) {
            return its.startShard != its.destShard && its.arrivalTime > now;
        };
        if (isMoving(own)) return ERROR_CODE_PRE_BATTLE__LEGION_STILL_MOVING;
        if (own.currentShard > 0 || target->currentShard > 0 || own.destShard != target->destShard || isMoving(*target))
            return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
        if (owner == &attack.attacker) return ERROR_CODE_PRE_BATTLE__CANT_ATTACK_SELF;
        if (!isAlive(*target)) return ERROR_CODE_PRE_BATTLE__TARGET_FORT_IS_DEAD;
        if (own.hostile == target->hostile) return ERROR_CODE_PRE_BATTLE__LEGIONS_ARENT_HOSTILE;
        if (!canDoAnythingAgainstLegion(own, now, target)) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
        if (own.battleAttackCooldown > now) return ERROR_CODE_PRE_BATTLE__IN_ATTACK_COOLDOWN;
    }
    defender = make(attack, *owner, target, -1);
    return kAccepted;
}
