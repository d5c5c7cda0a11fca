/*
 * Finds an opponent for a citizen's legion, before a place of the empire map or inside a city, and
 * fights the battle to its end within one call. Both paths choose the enemy first, express it as a
 * target point and finish in fightBattle(), which looks, locks, sets up and reports the result in
 * that order. The citizen's battleLock links these steps, so a citizen who already holds one
 * doesn't strike in a city.
 */
#include "base/Find.h"
#include "battle/Rows.h"
#include "model/actions/LegionOrders.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Legions.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Forces.h"
#include "world/citizens/Turn.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"

#include <QScopeGuard>

bool moveWithinReach(Shard& city, const Legion& legion, IPoint target)
{
    constexpr int kReach = 9;  // tiles; a forum measures up to five
    // The legion needs a marker in this city beforehand, as there is no branch for one without.
    const EPtr marker = *findMarker(city, legion);
    const auto canAttack = [&] { return canPlayerAttackLocationWithRangeCheck(city, marker, target) == kAccepted; };
    if (canAttack()) return true;
    for (int distance = 1; distance <= kReach; ++distance)
        for (const IPoint tile : squareAround(target, distance)) {
            if (!isMapLocationValidForLegionPlacement(city, tile)) continue;
            // The check takes the marker and not a tile, so each candidate needs a real move. If
            // none serves, the legion isn't put back but stays where the last attempt left it.
            moveLegionTo(city, marker, tile);
            if (canAttack()) return true;
        }
    return false;
}

Encounter fightBattle(World& world, Citizen& citizen, const Legion& legion, int64_t shardID, IPoint target)
{
    constexpr double kPlenty = 1'000'000;
    // Has to be copied before the next line overwrites the points.
    const Player former = citizen;
    citizen.coinBase = citizen.imperialPointsBase = citizen.tacticalPointBase = kPlenty;
    // Runs on every return below. A citizen with 12 coins has 1,000,000 during the battle and 12
    // again afterwards, so whatever the battle takes from or adds to these three fields is undone,
    // while other changes stay.
    const auto payNothing = qScopeGuard([&] {
        citizen.coinBase = former.coinBase;
        citizen.imperialPointsBase = former.imperialPointsBase;
        citizen.tacticalPointBase = former.tacticalPointBase;
    });

    const PreBattleParams look{
        .thisShardID = shardID, .legionID = legion.legionID, .targetX = target.x, .targetY = target.y};
    PreBattle_ReturnData enemy;
    LockBattle_ReturnData locked;
    if (preBattle(world, citizen, look, enemy) != kAccepted) return Encounter::NoEnemy;
    // The order to lock needs the checksum from the reply to preBattle(), so the two calls can't
    // be swapped.
    if (lockBattle(world, citizen, orderToLock(look, enemy.checksum), locked) != kAccepted) return Encounter::NoEnemy;

    const auto battle = battle::setUpBattle(citizen.battleLock->setup).battle;
    if (battle) battle::placeAll(*battle, kPlenty, /*isCaptainInFront=*/false);
    DoBattle_ReturnData battleReply;
    const bool isFought = battle && doBattle(world, citizen, resultOf(locked, *battle), battleReply) == kAccepted;
    // The lock is already taken here, so unlike the two returns above this one has to end the
    // battle first. A battleLock left behind would keep strikeInCity() from fighting.
    if (!isFought) {
        endUnfoughtBattle(world, citizen);
        return Encounter::NoEnemy;
    }
    return battleReply.attackerWins ? Encounter::Victory : Encounter::Defeat;
}

const Legion* findEnemyBeforePlace(const Turn& turn, const Legion& legion)
{
    const std::vector<const Legion*> legions =
        turn.world.placesAndLegions().legionsAt(legion.destShard, turn.world.now());
    // Sides are told by comparing the flags, so hostile legions are barred by the others and the
    // other way round.
    const auto* enemy = findWhere(legions, [&](const Legion* other) {
        return other->hostile != legion.hostile && isAlive(*other) && turn.mayHarm(other->UserID);
    });
    return enemy ? *enemy : nullptr;
}

Encounter fightEnemyBeforePlace(const Turn& turn, const Legion& legion)
{
    const Legion* enemy = findEnemyBeforePlace(turn, legion);
    if (!enemy) return Encounter::NoEnemy;
    const IPoint target{kLegionTargetX, enemy->legionID};
    // An enemy who can't be fought now bars the way, too.
    const Encounter encounter = fightBattle(turn.world, turn.citizen, legion, legion.destShard, target);
    // NoEnemy is returned only if no enemy was found, so callers can tell a free way from a
    // blocked one.
    return encounter == Encounter::NoEnemy ? Encounter::Defeat : encounter;
}

void enterHomeCity(Turn& turn, Legion& legion)
{
    // Comes before the branch, so the ranks are filled whichever way the legion enters. The result
    // of the move isn't looked at.
    fillRanks(turn.citizen, legion);
    if (turn.world.cities.isFounded(legion.homeShard)) {
        turn.call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = MoveLegion::kEnterHere});
    } else {
        standIn(legion, legion.homeShard);
    }
}

const Legion* findReadyLegion(const Turn& turn, int64_t cityShardID)
{
    // The result points into the citizen's own list and is valid only until that list changes.
    return findWhere(turn.citizen.legions, [&](const Legion& legion) {
        return legion.currentShard == cityShardID && isAlive(legion) && !isLockedInBattle(legion, turn.world.now());
    });
}

Encounter strikeInCity(const Turn& turn, City& city, const Legion& attacker)
{
    Shard& shard = city.shard;
    const Legion* defender = findReadyLegion(turn, shard.ShardID);
    const auto marker = findMarker(shard, attacker);
    // moveWithinReach() comes last because it moves the legion: nothing on the map changes unless
    // all other conditions hold.
    const bool canStrike = defender && marker && !turn.citizen.battleLock &&
                           !isOtherSidesTurn(shard, *defender, &attacker) &&
                           moveWithinReach(shard, *defender, tileOf(*marker));
    if (!canStrike) return Encounter::NoEnemy;
    return fightBattle(turn.world, turn.citizen, *defender, shard.ShardID, tileOf(*marker));
}

/// Lets the citizen's legion strike an attacker of the suburb whose turn is over. The attack lasts for an hour, and in
/// this time each citizen gets at least one turn.
void strikeBack(Turn& turn)
{
    World& world = turn.world;
    const int64_t homeID = homeOf(turn.citizen);
    City* home = world.cities.findAwake(homeID);
    const auto suburb = slotIn(home, turn.citizen.userID);
    if (!suburb || !suburb->isUnderAttack()) return;
    const PlayerID player = home->shard.findPlayer(turn.citizen.userID);
    // Loops over a copy, as a battle may change the world's list while the attacker is still in
    // use.
    for (const Legion& copy : std::vector(world.placesAndLegions().legions)) {
        if (!isAttackingResident(copy, home->shard, player) || !turn.mayHarm(copy.UserID)) continue;
        strikeInCity(turn, *home, copy);
        // At most one attacker is answered in a turn, even if the strike wasn't possible.
        return;
    }
}
