#include "base/Find.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TacticalPowers.h"
#include "model/shard/Tiles.h"
#include "world/maker/CityMaker.h"
#include "world/war/Battles.h"
#include "world/war/Defender.h"
#include "world/war/Loot.h"
#include "world/war/StoneCircles.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

constexpr auto kTimeUntilReturn = 5min;
constexpr auto kTimeUntilReturnToSuburb = 10min;  // longer, as the player needs time for the other camps
constexpr auto kPeace = 1h;                       // after the last camp of a suburb, or any in a town
constexpr int kLootLevelsPerProvince = 8;         // for the loot of a stone circle's guards

/// Returns how long a beaten camp stays away from the land of `player`; PlayerID::Nobody = common land.
std::chrono::seconds timeAway(const Shard& shard, PlayerID player)
{
    if (player != PlayerID::Nobody) return kTimeUntilReturnToSuburb;
    return ShardIdentifier::isResourceShard(shard.ShardID) ? kPeace : kTimeUntilReturn;
}

/// Returns whether a player's record belongs to this camp.
bool isAt(const auto& record, int64_t shardID, const Building& camp)
{
    return record.shardID == shardID && record.buildingID == camp.buildingID;
}

/// Returns the army that the attacker has fought in this camp before, or nullptr. New occupants have a new army ID.
const CampArmy* findKnownArmy(const Attack& attack, const Building& camp, int armyMapID)
{
    return findWhere(attack.attacker.campArmies, [&](const CampArmy& record) {
        const auto army = isAt(record, attack.shardID, camp) ? FromArray(record.army) : std::nullopt;
        return army && army->armyMapID == armyMapID;
    });
}

/// Returns the loot of a camp. The treasures of a sacred space bring more than a hut, and the greater treasure
/// brings the most.
Loot lootOf(const Building& camp)
{
    if (!isTreasureHut(camp.Type())) return {.level = camp.getLevel()};
    return {.level = camp.getLevel(), .kindsOfGoods = 4, .factor = camp.Type() == buildingTypes::BarbTreasure1 ? 2 : 4};
}

/// Barbarians in a city or on the land around it. They keep their losses from earlier battles against the same player.
class BarbarianCamp : public Defender {
public:
    explicit BarbarianCamp(Building camp) : m_camp(camp) { id = camp.buildingID; }

    void lockUntil(const Attack& attack, const Attackers&, DateTime until) override
    {
        m_camp.set_B1_BattleLockedClock(clockUntil(attack.world, until));
    }

    void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army& defenders, Report_Battle& report,
             DoBattle_ReturnData& reply) override
    {
        Citizen& attacker = attack.attacker;
        const bool isDestroyed = battle::countsAsWon(attack.lock->setup, reply.attackerWins);
        describe(isDestroyed, report);
        if (isDestroyed) {
            forgetCampArmies(attack.world, attack.shardID, m_camp.buildingID);
            return destroy(attack, *attackers.legion, reply);
        }
        const DateTime now = attack.world.now();
        const bool hasFoughtOccupants = findKnownArmy(attack, m_camp, defenders.armyMapID);
        // Defeats by earlier occupants of the camp don't raise the price of fighting the new ones.
        std::erase_if(attacker.lostAttacks, [&](const LostAttack& lost) {
            return !isRecent(lost.time, now) || (!hasFoughtOccupants && isAt(lost, attack.shardID, m_camp));
        });
        // An attack without placed troops was only a look, and doesn't raise the next price.
        if (std::ranges::any_of(report.tacticals, isPlacement, &TacticalSetup::powerType))
            attacker.lostAttacks.push_back({.shardID = attack.shardID, .buildingID = m_camp.buildingID, .time = now});
        std::erase_if(attacker.campArmies,
                      [&](const CampArmy& record) { return isAt(record, attack.shardID, m_camp); });
        attacker.campArmies.push_back(
            {.shardID = attack.shardID, .buildingID = m_camp.buildingID, .army = ToArray(defenders)});
    }

protected:
    virtual void describe(bool isWon, Report_Battle& report) const
    {
        using enum ReportTypes;
        const bool isTreasure = isTreasureHut(m_camp.Type());
        if (isTreasure)
            report.reportType = isWon ? Battle_Win_Attack_Vs_TreasureCamp : Battle_Lose_Attack_Vs_TreasureCamp;
        else report.reportType = isWon ? Battle_Win_Attack_Vs_BarbarianHut : Battle_Lose_Attack_Vs_BarbarianHut;
        report.barbLevel = m_camp.getLevel() - (isTreasure ? 0 : 1);  // reports count huts from 0
    }

    virtual void destroy(const Attack& attack, const Legion& victor, DoBattle_ReturnData& reply)
    {
        Citizen& attacker = attack.attacker;
        Shard& shard = attack.world.city(attack.shardID)->shard;
        const int level = m_camp.getLevel();
        const PlayerID attackingPlayer = shard.findPlayer(attacker.userID);
        if (reply.attackerWins) {
            const Loot loot = lootOf(m_camp);
            takeCoinsAndPrestige(attack, loot, reply);
            // Outside the player's cities the legion carries the goods home.
            City* home = attackingPlayer == PlayerID::Nobody ? attack.world.city(victor.homeShard) : nullptr;
            takeGoods(attack, home ? home->shard : shard, loot, reply);
            reply.barbHutStatTrackingItem = level;
        }
        reply.defeatedBuildingID = m_camp.buildingID;
        const PlayerID landowner = shard.getOwnerDataXY(tileOf(m_camp));
        const bool isSacred = ShardIdentifier::isSacredSpaceShard(shard.ShardID);  // its camps return all at once
        // Beaten barbarians come back. The land's owner has to fight them again, or the attacker outside cities.
        const bool isOwnLand = landowner == attackingPlayer;  // outside cities both are Nobody
        Citizen* nextOpponent = isOwnLand ? &attacker : attack.world.citizens.findResident(shard, landowner);
        if (!isSacred && nextOpponent) {
            const int nextLevel = reply.attackerWins && nextOpponent == &attacker ? level + 1 : level;
            nextOpponent->beatenCamps.push_back({.shardID = shard.ShardID,
                                                 .x = m_camp.X(),
                                                 .y = m_camp.Y(),
                                                 .level = std::min(nextLevel, highestCampLevel(nextOpponent->rank)),
                                                 .comesBack = attack.world.now() + timeAway(shard, landowner)});
        }
        removeBuilding(shard, m_camp, Remains::Ruin, attackingPlayer);
        if (nextOpponent && landowner != PlayerID::Nobody) makePeace(attack.world, shard, landowner, *nextOpponent);
        ShardVariables variables = shard.variables();
        variables.set_VAR2_NumDestroyedBarbHuts(int16_t(variables.VAR2_NumDestroyedBarbHuts() + 1));
    }

    /// After the last camp of a suburb has fallen, all of them stay away for a while.
    static void makePeace(const World& world, const Shard& shard, PlayerID player, Citizen& resident)
    {
        const auto forum = shard.getPlayerForum(player);
        if (!forum || isBarbHutPresentInZone(shard, *forum)) return;
        for (BeatenCamp& camp : resident.beatenCamps)
            if (camp.shardID == shard.ShardID) camp.comesBack = world.now() + kPeace;
    }

    Building m_camp;
};

/// The guards of a stone circle. They have no goods, but their defeat silences the circle.
class CircleGuards : public BarbarianCamp {
public:
    using BarbarianCamp::BarbarianCamp;

protected:
    void describe(bool isWon, Report_Battle& report) const override
    {
        report.reportType =
            isWon ? ReportTypes::Battle_Win_Attack_Vs_EnemyBuilding : ReportTypes::Battle_Lose_Attack_Vs_EnemyBuilding;
        report.reportData1 = toInt(m_camp.Type());
    }
    void destroy(const Attack& attack, const Legion&, DoBattle_ReturnData& reply) override
    {
        const Shard& land = attack.world.cities.read(attack.shardID)->shard;
        // The greater circle counts as if it lay one province further out.
        const int province = land.provinceLevel + (m_camp.IsGreaterStoneCircle() ? 1 : 0);
        takeCoinsAndPrestige(attack, {.level = province * kLootLevelsPerProvince}, reply);
        reply.defeatedBuildingID = m_camp.buildingID;
        silenceCircle(attack.world, attack.shardID, m_camp.buildingID);
    }
};

/// Returns the ID of the army that guards a circle. The levels of these armies begin with the smaller circles of
/// strongholds, continue with their greater circles, and end with the circles of towns. Within each kind the level
/// rises from province to province.
int armyOfCircle(const Shard& land, const Building& circle)
{
    using namespace ShardIdentifier;
    constexpr int kStrongholdLevels = 3;
    int level = 0;
    if (isResourceShard(land.ShardID)) {
        level = 2 * kStrongholdLevels + std::clamp(land.provinceLevel, kHomeland, kFrontier) - kHomeland;
    } else {
        level = toInt(getType(land.ShardID)) - toInt(ShardType::BARB_STRONGHOLD_2_INNER);
        if (circle.IsGreaterStoneCircle()) level += kStrongholdLevels;
    }
    return battle::SBattleMapDefinitions::getMapSetupID(level, battle::MapSetupTypes::StoneCircle, /*random=*/0,
                                                        eRace::Germanic);
}

/// Returns how many recent defeats raise the price of an attack. The number is limited, so that the attacker can always
/// save up for one.
int countDefeats(const Attack& attack, const Legion& legion, const Building& camp)
{
    const auto defeats = std::ranges::count_if(attack.attacker.lostAttacks, [&](const LostAttack& lost) {
        return isAt(lost, attack.shardID, camp) && isRecent(lost.time, attack.world.now());
    });
    return numCountedDefeats(attack.attacker.rank, getTroopTypes(*legion.formations), BattleCostTypes::BarbHut,
                             int(defeats), getPurseCap(attack.attacker));
}

/// The defender writes into the city of `camp`, which therefore has to come from World::city().
std::unique_ptr<Defender> defenderOf(const Building& camp)
{
    if (IsStoneCircle(camp.Type())) return std::make_unique<CircleGuards>(camp);
    return std::make_unique<BarbarianCamp>(camp);
}

}

ErrorCodes findBarbarianCamp(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const Shard& shard = attack.world.city(attack.shardID)->shard;
    const auto building = buildingOn(shard, {attack.x, attack.y});
    // The city's watch doesn't attack camps.
    if (!building || !isOfBarbarians(building->Type()) || attackers.watch) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    // Two players may stand before the same camp, but only one can fight at a time.
    if (isLockedInBattle(*building)) return ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    const int armyID = IsStoneCircle(building->Type()) ? armyOfCircle(shard, *building) : building->B4_ArmyID();
    const auto fullArmy = battle::SBattleMapDefinitions::createShardArmy(armyID);
    if (!fullArmy) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    defender = defenderOf(*building);
    defender->setupID = armyID;
    defender->army = ToArray(*fullArmy);
    if (const CampArmy* weakenedArmy = findKnownArmy(attack, *building, fullArmy->armyMapID)) {
        defender->army = weakenedArmy->army;
        defender->defeatCount = countDefeats(attack, *attackers.legion, *building);
    }
    return kAccepted;
}

std::unique_ptr<Defender> findBarbarianCampAgain(const Attack& attack)
{
    const City* city = attack.world.city(attack.shardID);
    const auto camp = city ? city->shard.findBuilding(int(attack.lock->defenderID)) : std::nullopt;
    if (!camp || !isOfBarbarians(camp->Type())) return nullptr;
    return camp->isInactiveCircle() ? nullptr : defenderOf(*camp);  // another player has beaten it
}

void letBarbariansReturn(World& world, Citizen& citizen)
{
    std::erase_if(citizen.beatenCamps, [&](BeatenCamp& camp) {
        if (camp.comesBack > world.now()) return false;
        City* city = world.city(camp.shardID);
        if (!city && !world.cities.isFounded(camp.shardID)) return true;
        if (city && !isGreaterCircleSilent(world, camp.shardID) &&
            settleBarbarians(city->shard, {camp.x, camp.y}, camp.level))
            return true;
        camp.comesBack = world.now() + kTimeUntilReturn;  // no room yet, or the greater circle is silent
        return false;
    });
}

void postponeBarbariansReturn(World& world, const Absence& absence)
{
    for (Citizen* citizen :
         world.citizens.findAll([](const Citizen& candidate) { return !candidate.beatenCamps.empty(); }))
        for (BeatenCamp& camp : citizen->beatenCamps) camp.comesBack = absence.postpone(camp.comesBack);
}

void forgetCampArmies(World& world, int64_t shardID, int32_t buildingID)
{
    const auto isGone = [=](const CampArmy& army) {
        return army.shardID == shardID && (buildingID < 1 || army.buildingID == buildingID);
    };
    const auto hasFoughtThere = [&](const Citizen& citizen) { return std::ranges::any_of(citizen.campArmies, isGone); };
    for (Citizen* citizen : world.citizens.findAll(hasFoughtThere)) std::erase_if(citizen->campArmies, isGone);
}
