/*
 * Lets a legion fight an army of an invasion or raid on the empire map. findInvadingArmy() checks
 * that the armies have arrived, that the legion stands at the same place and that no other battle
 * is going on there. The defender keeps just the invasion's ID and looks the invasion up at each
 * step, since it may have ended during the battle. At the end come the loot, then the glory, and
 * last the loss of armies.
 */
#include "base/Find.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Invasions.h"
#include "world/war/Defender.h"
#include "world/war/Invasions.h"
#include "world/war/Loot.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// Barbarians before a place of the empire map.
class InvadingArmy : public Defender {
public:
    explicit InvadingArmy(int64_t invasionID)
    {
        type = BattleCostTypes::EmpireArmy;
        id = invasionID;
    }

    void lockUntil(const Attack& attack, const Attackers& attackers, DateTime until) override
    {
        // If the invasion is gone, the legion is still locked.
        if (ClientInvasionData* invasion = find(attack.world)) invasion->battleLock = until;
        lockLegion(attack.world, *attackers.legion, until);
    }

    void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army&, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        World& world = attack.world;
        reply.clearLocks = true;
        const ClientInvasionData* invasion = find(world);
        using enum ReportTypes;
        // Without the invasion a raid can't be told apart, so the report then speaks of an
        // invasion.
        if (invasion && isRaid(*invasion))
            report.reportType =
                reply.attackerWins ? Battle_Win_Attack_Vs_Empire_Raid : Battle_Lose_Attack_Vs_Empire_Raid;
        else
            report.reportType =
                reply.attackerWins ? Battle_Win_Attack_Vs_Empire_Invasion : Battle_Lose_Attack_Vs_Empire_Invasion;
        // Taken from the locked setup, so it is known even if the invasion is gone. It is at least
        // 1.
        const int strength =  // as it was at the start of the battle
            std::max(1, battle::SBattleMapDefinitions::getLevelFromMapID(attack.lock->setup.defenders.armyMapID));
        // Loot comes before the check below: a victor gets it even if the invasion has ended
        // meanwhile.
        if (reply.attackerWins) takeLoot(attack, *attackers.legion, strength, reply);
        report.barbLevel = strength;
        if (!invasion) return;  // the army has gone home meanwhile, or others have beaten it
        const int beaten =
            reply.attackerWins ? countArmiesBeatenByVictory(invasion->StartingNumberArmies, invasion->NumberArmies) : 0;
        // Glory is for the victory that beats the last armies: with 3 left, beating 3 earns it,
        // beating 2 doesn't. It has to be given before weakenInvasion(), which may erase the
        // invasion that this pointer refers to.
        if (invasion->NumberArmies <= beaten)
            giveGlory(world, *attackers.legion, getGloryForInvasion(invasion->Strength), report, reply);
        // After a defeat, too: all who have fought get a report when the invasion is beaten.
        weakenInvasion(world, attack.attacker, invasion->InvasionID, beaten);
    }

private:
    static void takeLoot(const Attack& attack, const Legion& victor, int strength, DoBattle_ReturnData& reply)
    {
        takeCoinsAndPrestige(attack, {.level = strength}, reply);
        // Goods need a home city to go to. Without one, the victor gets coins and prestige only.
        if (City* home = attack.world.city(victor.homeShard))
            takeGoods(attack, home->shard, {.level = strength, .isArmy = true}, reply);
    }

    ClientInvasionData* find(World& world) const { return findInvasion(world.places, int32_t(id)); }
};

}

ErrorCodes findInvadingArmy(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const DateTime now = attack.world.now();
    const int32_t invasionID = attack.y;  // not a position, as x is kInvasionTargetX
    const auto* target = findInvasion(attack.world.places, invasionID);
    if (!target) return ERROR_CODE_PRE_BATTLE__NO_TARGET;
    // EndDate is the time of arrival. From that very moment on, the armies can be attacked.
    if (target->EndDate > now) return ERROR_CODE_PRE_BATTLE__LEGION_STILL_MOVING;
    if (!Places::standsAt(*attackers.legion, target->DestShard, now))
        return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
    if (target->battleLock > now) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    // The opponent is one army, made from the invasion's strength and ID. The number of armies
    // left plays no part.
    const auto army = battle::SBattleMapDefinitions::createInvadingArmy(target->Strength, target->InvasionID);
    if (!army) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    defender = std::make_unique<InvadingArmy>(target->InvasionID);
    defender->setupID = army->armyMapID;
    defender->army = ToArray(*army);
    return kAccepted;
}

std::unique_ptr<Defender> findInvadingArmyAgain(const Attack& attack)
{
    // Army and setup ID stay unset: end() takes the level from the setup in the lock.
    return std::make_unique<InvadingArmy>(attack.lock->defenderID);
}
