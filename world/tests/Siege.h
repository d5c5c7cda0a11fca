/*
 * Plays battles the way two clients and a server would: an enemy is locked, the battle is run to
 * its end with the battle engine, and the result goes back to the server. The reply to the lock
 * carries the data from step to step, since it supplies the armies, formations and research for
 * the battle as well as the IDs and coordinates that the result repeats. For camps and forums, the
 * legion is first moved from tile to tile until a lock succeeds. A suburb has to be weakened
 * before the attack on it begins. Failed expectations don't stop these functions, so callers check
 * Success themselves.
 */
#pragma once

#include "battle/Rows.h"
#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Tiles.h"
#include "world/tests/TwoPlayers.h"

/// Two players who fight. The functions do what their clients would.
struct Siege : TwoPlayers {
    /// Looks at the enemy and locks it.
    LockBattle_ReturnData lock(Visitor& attacker, int64_t place, int x, int y, int targetType = -1)
    {
        // The look comes first because the lock has to carry the checksum from its reply. If the
        // look is refused, no lock is sent, and its error code is returned in the form of a
        // refused lock, so that callers have a single reply to check.
        PreBattleParams look;
        look.thisShardID = place;
        look.legionID = legionOf(attacker).legionID;
        look.targetX = x;
        look.targetY = y;
        look.targetType = targetType;
        const auto seen = attacker.call(look);
        LockBattleParams wish;
        wish.thisShardID = place;
        wish.legionID = look.legionID;
        wish.targetX = x;
        wish.targetY = y;
        wish.targetType = targetType;
        wish.checksum = seen.checksum;
        if (seen.Success) return attacker.call(wish);
        LockBattle_ReturnData refused;
        refused.Success = false;
        refused.ErrorCode = seen.ErrorCode;
        return refused;
    }

    /// The result of a battle fought in the attacker's client.
    struct Played {
        DoBattleParams result;
        bool wins = false;
        uint64_t hash = 0;
    };
    Played play(const LockBattle_ReturnData& locked)
    {
        // The lock must have succeeded, because its army, formations and research are dereferenced
        // here. Missing cards just mean an empty list.
        battle::BattleSetup setup;
        setup.defenders = *FromArray(*locked.armySetupData);
        for (const Cards card : locked.defenderBattleCardsInPlay.value_or(std::vector<Cards>()))
            setup.defenderCards.push_back(toInt(card));
        setup.formations = *locked.legion->formations;
        setup.attackersResearch = *locked.attackTroopResearch;
        setup.ftueBattle = locked.ftueBattle;
        battle::applyWorldSettings(setup, world.settings());
        auto [battle, fault] = battle::setUpBattle(setup);
        EXPECT_TRUE(battle) << fault;
        // The troops are placed before the loop, which then steps the battle until gameOver() is
        // no longer 0. A final value of 1 counts as the attacker's win.
        battle::placeAll(*battle, int(setup.formations.size()), 10, false);
        while (!battle->gameOver()) battle->update();
        DoBattleParams result;
        result.thisShardID = locked.targetShardID;
        result.legionID = locked.legionID;
        result.targetX = locked.mapX;
        result.targetY = locked.mapY;
        result.tacticals = battle->tacticals();
        result.attackerID = locked.attackerUID;
        result.defendedID = locked.defenderUID;
        return {result, battle->gameOver() == 1, battle->stateHash()};
    }
    DoBattle_ReturnData fight(Visitor& attacker, const LockBattle_ReturnData& locked)
    {
        return attacker.call(play(locked).result);
    }
    /// Returns the player's latest report if it is about a battle.
    std::optional<Report_Battle> lastReport(const Visitor& reader)
    {
        // No headers, a report that can't be found and a report without battle data all end in
        // nullopt.
        const auto headers = world.reports.listAfter(reader.userID, 0);
        const auto report =
            headers.empty() ? std::nullopt : world.reports.find(reader.userID, headers.front().reportID);
        return report ? ReportsCommonFunctions::DecodeBattleData(*report) : std::nullopt;
    }

    /// Moves the player's legion around a building until `there` returns true.
    template <class There> void standAround(const Visitor& owner, const Building& target, There there)
    {
        // The legion must already be in the target's city, because its marker is looked up in the
        // shard where the legion is now.
        Shard& shard = world.city(legionOf(owner).currentShard)->shard;
        const EPtr marker = *shard.getEPtr(legionOf(owner).currentShardEntityID);
        // Near tiles come first. Each square includes the smaller ones, so refused tiles are tried
        // again: 25 tiles at distance 2, 49 at distance 3 and up to 289 at distance 8.
        for (int distance = 2; distance < 9; ++distance)
            for (int x = target.X() - distance; x <= target.X() + distance; ++x)
                for (int y = target.Y() - distance; y <= target.Y() + distance; ++y) {
                    if (!Shard::isOnMap(x, y) || shard.tile(x, y).combat() != 0 ||
                        !isMapLocationValidForLegionPlacement(shard, x, y))
                        continue;
                    moveLegionTo(shard, marker, {x, y});
                    // The legion stays where `there` succeeded. If no tile works, the search ends
                    // without a failure, so callers have to check their own result.
                    if (there()) return;
                }
    }
    /// Returns a barbarian camp in the player's suburb.
    Building campOf(const Visitor& owner)
    {
        // The scan goes on after a match, so the camp with the highest ID is taken. 0 means that
        // none was found.
        int camp = 0;
        for (int id = 17; id < city().buildingScanEnd(); ++id)
            if (const auto building = city().getBuildingPtr(id);
                isBarbBuilding(building->Type()) &&
                city().getOwnerDataXY(building->X(), building->Y()) == city().findPlayer(owner.userID))
                camp = id;
        EXPECT_TRUE(camp);
        Building besieged = *city().getBuildingPtr(camp);
        besieged.set_turnedOn(true);  // active ones bar everyone's way
        return besieged;
    }
    LockBattle_ReturnData lockCamp(Visitor& attacker, const Building& camp)
    {
        // It starts as a refusal, so that the check below also fails if not a single tile could be
        // tried.
        LockBattle_ReturnData locked;
        locked.Success = false;
        standAround(attacker, camp, [&] { return (locked = lock(attacker, shardID, camp.X(), camp.Y(), 3)).Success; });
        EXPECT_TRUE(locked.Success) << locked.ErrorCode;
        return locked;
    }
    /// Prepares a suburb that can be attacked, with only a legate in the forum's fort.
    Building weaken(Citizen& target, int64_t place)
    {
        // A won attack sets safeUntil again, so repeated attacks on the same player need this
        // preparation each time.
        for (PlayerCityData& home : target.cityData) home.LastMove = {};
        target.safeUntil = {};
        Shard& shard = world.city(place)->shard;
        // The missing forts are made first, because the forum's fort is dereferenced below.
        battle::makeMissingForts(target, shard);
        const Building forum = *shard.getBuildingPtr(shard.findForum(shard.findPlayer(target.userID)));
        battle::findFort(target, place, forum.buildingID)->setupData =
            battle::writeFortPlan(std::vector{battle::makeFortItem(battle::kLegateItem, {32, 40})});
        return forum;
    }
    DoBattle_ReturnData storm(Visitor& attacker, int64_t place, const Building& forum)
    {
        // The attack on the city must have begun, so that the legion is inside and can be moved
        // around the forum.
        LockBattle_ReturnData locked;
        locked.Success = false;
        standAround(attacker, forum, [&] { return (locked = lock(attacker, place, forum.X(), forum.Y())).Success; });
        EXPECT_TRUE(locked.Success) << locked.ErrorCode;
        return locked.Success ? fight(attacker, locked) : DoBattle_ReturnData();
    }
};
