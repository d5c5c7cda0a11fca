/*
 * Lets a newcomer fight the barbarians beside their own forum. findGuidesBarbarians() accepts an
 * attack only on the tile of that marker and gives the defender its army. After the battle, end()
 * chooses the report and takes the marker off the map. In between, the marker's ID in the attack's
 * lock is enough to build the defender again.
 */
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "world/war/Defender.h"

using enum ErrorCodes;

namespace {

/// The barbarians beside a newcomer's forum: the enemies in the guide's first battle. They disappear after it in any
/// case, as they would block the legion.
class GuidesBarbarians : public Defender {
public:
    explicit GuidesBarbarians(int marker)
    {
        type = BattleCostTypes::BarbArmy;
        // Both IDs name the marker: findGuidesBarbariansAgain() restores them from the lock's
        // defenderID.
        id = entityID = marker;
    }
    void lockUntil(const Attack&, const Attackers&, DateTime) override {}  // no other player can attack them

    void end(const Attack& attack, const Attackers&, const ShardArmy_Army&, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        Shard& shard = attack.world.city(attack.shardID)->shard;
        // The report follows countsAsWon(), which also looks at the setup, so it needn't agree
        // with reply.attackerWins.
        report.reportType = battle::countsAsWon(attack.lock->setup, reply.attackerWins)
                                ? ReportTypes::Battle_Win_Attack_Vs_Barbarian
                                : ReportTypes::Battle_Lose_Attack_Vs_Barbarian;
        // Set after a defeat, too, because the marker goes in either case.
        reply.defeatedEntityID = entityID;
        removeGuidesBarbarians(shard, shard.findForumXYForUserID(attack.attacker.userID));
    }
};

}

ErrorCodes findGuidesBarbarians(const Attack& attack, const Attackers&, std::unique_ptr<Defender>& defender)
{
    const Shard& shard = attack.world.cities.read(attack.shardID)->shard;
    const auto marker = getGuidesBarbarians(shard, shard.findForumXYForUserID(attack.attacker.userID));
    // A missing marker, another tile and a marker without an army all end in the same error.
    const auto army = marker && tileOf(*marker) == IPoint(attack.x, attack.y)
                          ? battle::SBattleMapDefinitions::createShardArmy(marker->E4_LegionOrArmyID())
                          : std::nullopt;
    if (!army) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    defender = std::make_unique<GuidesBarbarians>(marker->entityID());
    defender->army = ToArray(*army);
    defender->setupID = army->armyMapID;
    return kAccepted;
}

std::unique_ptr<Defender> findGuidesBarbariansAgain(const Attack& attack)
{
    // Army and setup ID stay unset here, as end() needs neither.
    return std::make_unique<GuidesBarbarians>(int(attack.lock->defenderID));
}
