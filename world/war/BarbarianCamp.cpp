#include "battle/maps/SBattleMapDefinitions.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Buildings.h"
#include "model/rules/Quests.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TacticalPowers.h"
#include "model/shard/Tiles.h"
#include "world/maker/CityMaker.h"
#include "world/war/Battles.h"
#include "world/war/Defender.h"
#include "world/war/Spoils.h"
#include "world/war/StoneCircles.h"

#include <algorithm>
#include <cmath>

using enum ErrorCodes;

namespace {

constexpr auto kTimeUntilReturn = 5min;
constexpr auto kTimeUntilReturnHome = 10min;  // in a suburb: long enough to beat the others before
constexpr auto kPeace = 1h;                   // once all in a suburb have fallen: time for its legion to march out;
                                              // in a town: time to build there
constexpr int kLevelsOfAProvince = 8;         // by which the strongholds' camps grow, the further out they stand

/// Camps grow with the player, so that a legion which keeps up with his rank can beat them.
int strongestCamp(int playerRank) { return 1 + playerRank / 8; }

/// How long a beaten camp stays away from the land of `player`, or from what is nobody's.
std::chrono::seconds timeAway(const Shard& shard, PlayerID player)
{
    if (player != PlayerID::Nobody) return kTimeUntilReturnHome;
    return ShardIdentifier::isResourceShard(shard.ShardID) ? kPeace : kTimeUntilReturn;
}

bool isOf(const CampArmy& army, int64_t shardID, const Building& hut)
{
    return army.shardID == shardID && army.buildingID == hut.buildingID;
}

int levelOf(const Building& camp)
{
    return isTreasureHut(camp.Type()) ? camp.buildingUpgradeRank()
                                      : toInt(camp.Type()) - toInt(buildingTypes::BarbHall1) + 1;
}

/// Both treasures of a sacred space outdo a hut, the great one by far.
Spoils spoilsOf(const Building& camp)
{
    if (!isTreasureHut(camp.Type())) return {.level = levelOf(camp)};
    return {.level = levelOf(camp), .kinds = 4, .times = camp.Type() == buildingTypes::BarbTreasure1 ? 2 : 4};
}

/// Barbarians in a city or on the land around it. Whoever has fought them once meets those whom he left.
class BarbarianCamp : public Defender {
public:
    explicit BarbarianCamp(Building hut) : m_hut(hut) { id = hut.buildingID; }

    void hold(const Attack& attack, const Attackers&, DateTime until) override
    {
        m_hut.set_B1_BattleLockedClock(clockUntil(attack.world, until));
    }

    void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army& survivors, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        Citizen& attacker = attack.attacker;
        describe(reply.attackerWins, report);
        std::erase_if(attacker.campArmies, [&](const CampArmy& army) { return isOf(army, attack.shardID, m_hut); });
        if (reply.attackerWins) {
            forgetCamps(attack.world, attack.shardID, m_hut.buildingID);
            return fall(attack, *attackers.legion, reply);
        }
        CampArmy& known = attacker.campArmies.emplace_back(
            CampArmy{.shardID = attack.shardID, .buildingID = m_hut.buildingID, .army = ToArray(survivors)});
        // Whoever only came to look pays no more next time.
        known.defeatCount =
            attack.lock->defeatCount + std::ranges::any_of(report.tacticals, isPlacement, &TacticalSetup::powerType);
    }

protected:
    virtual void describe(bool isWon, Report_Battle& report) const
    {
        using enum ReportTypes;
        const bool isRich = isTreasureHut(m_hut.Type());
        report.reportType = isWon    ? isRich ? Battle_Win_Attack_Vs_TreasureCamp : Battle_Win_Attack_Vs_BarbarianHut
                            : isRich ? Battle_Lose_Attack_Vs_TreasureCamp
                                     : Battle_Lose_Attack_Vs_BarbarianHut;
        report.barbLevel = levelOf(m_hut) - !isRich;  // reports count huts from 0
    }

    virtual void fall(const Attack& attack, const Legion& victor, DoBattle_ReturnData& reply)
    {
        Citizen& attacker = attack.attacker;
        Shard& shard = attack.world.city(attack.shardID)->shard;
        const int level = levelOf(m_hut);
        const PlayerID player = shard.findPlayer(attacker.userID);
        const Spoils spoils = spoilsOf(m_hut);
        takeCoinsAndPrestige(attack, spoils, reply);
        // Beyond his cities his legion carries it home.
        City* home = player == PlayerID::Nobody ? attack.world.city(victor.homeShard) : nullptr;
        takeGoods(attack, home ? home->shard : shard, spoils, reply);
        reply.defeatedBuildingID = m_hut.buildingID;
        reply.barbHutStatTrackingItem = barbHutStatTrackingItem(attacker, level);
        const bool isSacred = ShardIdentifier::isSacredSpaceShard(shard.ShardID);  // there all come back at once
        if (!isSacred && shard.getOwnerDataXY(m_hut.X(), m_hut.Y()) == player)
            attacker.beatenCamps.push_back({.shardID = shard.ShardID,
                                            .x = m_hut.X(),
                                            .y = m_hut.Y(),
                                            .level = std::min(level + 1, strongestCamp(attacker.rank)),
                                            .comesBack = attack.world.now() + timeAway(shard, player)});
        deleteBuildingLogic(shard, m_hut.X(), m_hut.Y(), getBuildingSize(m_hut.Type()), m_hut.Type(), true, player);
        m_hut.Clear();
        if (player != PlayerID::Nobody) makePeace(attack, shard, player);
        ShardVariables variables = shard.variables();
        variables.set_VAR2_NumDestroyedBarbHuts(int16_t(variables.VAR2_NumDestroyedBarbHuts() + 1));
    }

    /// The last one of a suburb has fallen: now nobody comes back for a while.
    static void makePeace(const Attack& attack, const Shard& shard, PlayerID player)
    {
        const auto forum = shard.getBuildingPtr(shard.findForum(player));
        if (!forum || isBarbHutPresentInZone(shard, *forum)) return;
        for (BeatenCamp& camp : attack.attacker.beatenCamps)
            if (camp.shardID == shard.ShardID) camp.comesBack = attack.world.now() + kPeace;
    }

    Building m_hut;
};

/// There are no stores to plunder, but it falls silent.
class CircleGuards : public BarbarianCamp {
public:
    using BarbarianCamp::BarbarianCamp;

protected:
    void describe(bool isWon, Report_Battle& report) const override
    {
        report.reportType =
            isWon ? ReportTypes::Battle_Win_Attack_Vs_EnemyBuilding : ReportTypes::Battle_Lose_Attack_Vs_EnemyBuilding;
        report.reportData1 = toInt(m_hut.Type());
    }
    void fall(const Attack& attack, const Legion&, DoBattle_ReturnData& reply) override
    {
        const Shard& land = attack.world.city(attack.shardID)->shard;
        const int level = (std::max(land.provinceLevel, 1) + m_hut.IsGreaterStoneCircle()) * kLevelsOfAProvince;
        takeCoinsAndPrestige(attack, {.level = level}, reply);
        reply.defeatedBuildingID = m_hut.buildingID;
        silenceCircle(attack.world, attack.shardID, m_hut.buildingID);
    }
};

/// The further out, the more of them guard it; most of all the great one.
int armyOfCircle(const Shard& land, const Building& circle)
{
    using namespace ShardIdentifier;
    constexpr int kFirst = 800, kOfALevel = 4, kKinds = 3;
    const int level = isResourceShard(land.ShardID)
                          ? 2 * kKinds + std::clamp(land.provinceLevel, 1, 4) - 1
                          : toInt(getType(land.ShardID)) - toInt(ShardType::BARB_STRONGHOLD_2_INNER) +
                                (circle.IsGreaterStoneCircle() ? kKinds : 0);
    return kFirst + kOfALevel * level;
}

std::unique_ptr<Defender> campIn(const Building& hut)
{
    if (IsStoneCircle(hut.Type())) return std::make_unique<CircleGuards>(hut);
    return std::make_unique<BarbarianCamp>(hut);
}

}

ErrorCodes findBarbarianCamp(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    Shard& shard = attack.world.city(attack.shardID)->shard;
    const auto building = getMapBuildingPtrXY(shard, attack.x, attack.y);
    if (!building || !isOfBarbarians(building->Type()) || attackers.watch) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    // Two players may stand before the same huts: one fights, the other waits.
    if (building->B1_BattleLockedClock() != 0) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    const int armyID = IsStoneCircle(building->Type()) ? armyOfCircle(shard, *building) : building->B4_ArmyID();
    const auto whole = battle::SBattleMapDefinitions::createShardArmy(armyID);
    if (!whole) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    defender = campIn(*shard.getBuildingPtr(building->buildingID));
    defender->setupID = armyID;
    defender->army = ToArray(*whole);
    for (const CampArmy& army : attack.attacker.campArmies) {
        // Another tribe may have come since, and has a number of its own.
        const auto left = isOf(army, attack.shardID, *building) ? FromArray(army.army) : std::nullopt;
        if (!left || left->armyMapID != whole->armyMapID) continue;
        defender->army = army.army;
        defender->defeatCount = army.defeatCount;
    }
    return kAccepted;
}

std::unique_ptr<Defender> recallBarbarianCamp(const Attack& attack)
{
    const City* city = attack.world.city(attack.shardID);
    const auto hut = city ? city->shard.getBuildingPtr(int(attack.lock->defenderID)) : std::nullopt;
    return hut && isOfBarbarians(hut->Type()) ? campIn(*hut) : nullptr;
}

void letBarbariansReturn(World& world, Citizen& citizen)
{
    std::erase_if(citizen.beatenCamps, [&](BeatenCamp& camp) {
        if (camp.comesBack > world.now()) return false;
        City* city = world.city(camp.shardID);
        if (!city) return true;
        if (!isGreatCircleSilent(world, camp.shardID) && settleBarbarians(city->shard, {camp.x, camp.y}, camp.level))
            return true;
        camp.comesBack = world.now() + kTimeUntilReturn;  // there is no room for them now
        return false;
    });
}

void forgetCamps(World& world, int64_t shardID, int32_t buildingID)
{
    const auto isGone = [=](const CampArmy& army) {
        return army.shardID == shardID && (buildingID < 1 || army.buildingID == buildingID);
    };
    const auto hasMetThem = [&](const Citizen& citizen) { return std::ranges::any_of(citizen.campArmies, isGone); };
    for (Citizen* citizen : world.citizens.findAll(hasMetThem)) std::erase_if(citizen->campArmies, isGone);
}
