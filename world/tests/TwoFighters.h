#pragma once

#include "battle/Rows.h"
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Forces.h"
#include "world/homes/Newcomers.h"
#include "world/tests/TwoPlayers.h"
#include "world/war/Defender.h"

/// Two players who fight. The functions do what their clients would.
struct TwoFighters : TwoPlayers {
    /// Asks for the enemy's army and locks the battle. In a city `target` is the enemy's tile. On the empire map it is
    /// kLegionTargetX or kInvasionTargetX with the ID of the legion or invasion. `targetType` only matters in a city:
    /// kBuildingOnTile or kLegionOnTile; -1 = whatever is there.
    LockBattle_ReturnData lock(Visitor& attacker, int64_t place, IPoint target, int targetType = -1)
    {
        return lockWith(legionOf(attacker).legionID, attacker, place, target, targetType);
    }
    LockBattle_ReturnData lockWith(int legionID, Visitor& attacker, int64_t place, IPoint target, int targetType)
    {
        const PreBattleParams preview{.thisShardID = place,
                                      .legionID = legionID,
                                      .targetX = target.x,
                                      .targetY = target.y,
                                      .targetType = targetType};
        const auto previewed = attacker.call(preview);
        if (!previewed.Success) {
            LockBattle_ReturnData refused;
            setError(refused, previewed.ErrorCode);
            return refused;
        }
        return attacker.call(orderToLock(preview, previewed.checksum));
    }
    /// On the empire map
    LockBattle_ReturnData lockLegion(Visitor& attacker, int64_t place, const Visitor& defender)
    {
        return lock(attacker, place, {kLegionTargetX, legionOf(defender).legionID});
    }
    /// Leads the legion to a building and locks the battle for it.
    LockBattle_ReturnData lockBuilding(Visitor& attacker, const Building& target, int targetType = -1)
    {
        const int64_t place = legionOf(attacker).currentShard;
        EXPECT_TRUE(moveWithinReach(world.city(place)->shard, legionOf(attacker), tileOf(target)));
        const auto locked = lock(attacker, place, tileOf(target), targetType);
        EXPECT_TRUE(locked.Success) << locked.ErrorCode;
        return locked;
    }

    int64_t disputedPlace = 0;

    /// Moves both legions to a place of the city: Anna's as an enemy, Bruno's to defend it.
    void standBeforeDisputedPlace()
    {
        disputedPlace = world.places.ownedBy(shardID).front();
        standBefore(anna, disputedPlace, /*hostile=*/true);
        standBefore(bruno, disputedPlace, /*hostile=*/false);
    }

    /// The result of a battle fought in the attacker's client.
    struct Played {
        DoBattleParams result;
        bool attackerWins = false;
        uint64_t stateHash = 0;
    };
    Played play(const LockBattle_ReturnData& locked)
    {
        battle::BattleSetup setup{.defenders = *FromArray(*locked.armySetupData)};
        setup.defenderCards = partOfEach(elementsOf(locked.defenderBattleCardsInPlay), toInt<Cards>);
        setup.formations = *locked.legion->formations;
        setup.hasLegate = hasLegate(*locked.legion);
        setup.attackersResearch = *locked.attackTroopResearch;
        setup.ftueBattle = locked.ftueBattle;
        battle::applyWorldSettings(setup, world.settings());
        auto [battle, fault] = battle::setUpBattle(setup);
        EXPECT_TRUE(battle) << fault;
        battle::placeAll(*battle, /*tacticalPoints=*/10, /*isCaptainInFront=*/false);
        while (!battle->gameOver()) battle->update();
        const int winner = battle->gameOver();
        return {resultOf(locked, *battle), winner == battle::kAttacker, battle->stateHash()};
    }
    DoBattle_ReturnData fight(Visitor& attacker, const LockBattle_ReturnData& locked)
    {
        return attacker.call(play(locked).result);
    }
    /// Returns the player's newest report if it is about a battle.
    std::optional<Report_Battle> newestBattleReport(const Visitor& reader)
    {
        return ReportsCommonFunctions::DecodeBattleData(newestReport(world, reader.userID));
    }

    /// Wakes a barbarian camp in the player's suburb, so that neighbours can attack it, too. Returns the camp.
    Building wakeCamp(const Visitor& owner)
    {
        Building camp = findCamp(city(), owner.userID);
        camp.set_turnedOn(true);  // a sleeping camp only fights the suburb's owner
        return camp;
    }
    LockBattle_ReturnData lockCamp(Visitor& attacker, const Building& camp)
    {
        return lockBuilding(attacker, camp, kBuildingOnTile);
    }
    /// Gives each building of the city watch this rank.
    static void upgradeWatch(Shard& shard, int16_t rank)
    {
        for (Building watch : findByBuildingTypeList(shard, buildingTypes::CityWatch)) {
            watch.set_buildingUpgradeRank(rank);
            cityWatchUpgraded(shard, watch);
        }
    }
    /// Leaves a single soldier in the player's first legion, which then loses every battle.
    static void decimate(Citizen& citizen)
    {
        std::vector<Cohort_FormationSetup>& cohorts = *citizen.legions.front().formations;
        for (Cohort_FormationSetup& cohort : cohorts) cohort.currentOccupancy = 0;
        cohorts.front().currentOccupancy = 1;
    }

    static constexpr auto kPillageWood = CityAttackPrizeTypes::Pillage_Wood;
    /// Begins an attack on a resident of a city. The attacker's legion must stand before this city.
    AttackCity_ReturnData attackCity(Visitor& attacker, int64_t cityShardID, int64_t residentID,
                                     CityAttackPrizeTypes prize)
    {
        const AttackCityParams attack{.thisShardID = cityShardID,
                                      .legionID = legionOf(attacker).legionID,
                                      .targetUserID = residentID,
                                      .prize = prize};
        return attacker.call(attack);
    }
    /// Gives the attacker all that a raid for a resident's wood takes.
    void prepareRaidForWood(Visitor& attacker, int64_t cityShardID, const Citizen& target)
    {
        world.city(cityShardID)->shard.getUserShardResources(target.userID)->setCommodity(Commodities::Wood, 400);
        grantResearch(attacker.citizen(), Researches::CityAttack_Pillaging, 20);
        attacker.citizen().coinBase = 100'000;
        attacker.citizen().rank = target.rank;
        standBefore(attacker, cityShardID, /*hostile=*/true);
    }
    /// Prepares a raid and begins it. Returns the resident's forum.
    Building raidForWood(Visitor& attacker, int64_t cityShardID, Citizen& target)
    {
        const Building forum = weaken(target, cityShardID);
        prepareRaidForWood(attacker, cityShardID, target);
        const auto begun = attackCity(attacker, cityShardID, target.userID, kPillageWood);
        EXPECT_TRUE(begun.Success) << begun.ErrorCode;
        return forum;
    }
    static constexpr int32_t kInvasionID = 7;
    /// Adds an army of barbarians that has just arrived at one of the city's places.
    ClientInvasionData& addInvasion(int strength)
    {
        ClientInvasionData& army = world.places.invasions.emplace_back();
        army.InvasionID = kInvasionID;
        army.DestShard = world.places.ownedBy(shardID).front();
        army.Strength = strength;
        army.StartingNumberArmies = army.NumberArmies = 8;
        army.State = InvasionStates::WaitingAfterVillageIPAttack;
        army.EndDate = world.now();
        return army;
    }
    /// Builds the player's second home, on a plot of another city.
    void addHome(const Visitor& owner, int64_t cityShardID, int plot)
    {
        ASSERT_TRUE(buildHome(world, owner.citizen(), *world.visit(cityShardID), plot));
        registerHome(world, owner.citizen(), cityShardID, plot, kSecondHome);
    }
    /// Ends the protection of the target's suburb and leaves only a legate in the forum's fort. Returns the forum.
    Building weaken(Citizen& target, int64_t place)
    {
        std::ranges::fill(target.suburbsSafeUntil, DateTime());
        target.safeUntil = {};
        Shard& shard = world.city(place)->shard;
        battle::makeMissingForts(target, shard);
        const Building forum = *shard.getUserForum(target.userID);
        constexpr IPoint kMiddle{32, 40};
        battle::findFort(target, place, forum.buildingID)->setupData =
            battle::writeFortPlan(std::vector{battle::makeFortItem(battle::kLegateItem, kMiddle)});
        return forum;
    }
    /// Attacks a forum in the city that the legion has entered.
    DoBattle_ReturnData storm(Visitor& attacker, const Building& forum)
    {
        const LockBattle_ReturnData locked = lockBuilding(attacker, forum);
        return locked.Success ? fight(attacker, locked) : DoBattle_ReturnData();
    }
};
