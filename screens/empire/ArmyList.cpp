/*
 * Words the armies at a place for its list, opens battles from it, and tells in advance why an
 * attack, a march or a claim would fail. listArmies() picks the movers and rowOf() describes each.
 * findAttackers() decides who can face a target; whyNoAttack() and attack() both branch on how
 * many it finds, so the reason shown and the battle opened rest on the same legions. Reasons are
 * strings in which empty means that nothing stands in the way. Nothing is stored here: results
 * hold for the moment of the call, as locks, cooldowns and positions depend on the server's clock.
 */
#include "screens/empire/ArmyList.h"

#include "base/Share.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/battle/CityAttackChoice.h"
#include "client/battle/ClientBattles.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/MovementRules.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/ArmyTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/empire/Places.h"
#include "model/empire/Reach.h"
#include "model/empire/SacredSpaces.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/Troops.h"
#include "ui/IconNames.h"
#include "ui/UserSealAndSurround.h"

#include <algorithm>

using namespace Loc::General;

namespace {

ArmyRow rowOf(const Client& client, const MoveableSpriteData& army)
{
    ArmyRow row;
    row.id = army.ID;
    // An end that has already passed is dropped, so a row with a lock was still held in battle
    // when the list was made.
    row.lockedUntil =
        army.battleTimerEnd > client.serverClock.getCurrentSystemTime() ? army.battleTimerEnd : DateTime();
    // Barbarians have no owner, so this branch returns early and leaves rank, god and health at
    // ArmyRow's defaults.
    if (army.isBarbarian()) {
        row.isBarbarian = true;
        row.numArmies = army.dataValue;
        row.name = nameOfAttack(EmpireEnemyTypes(army.objectSubType), army.isRaidNotInvasion);
        const int strength = army.sizeValue;
        row.about = levelText(strength) + " · " + withColon(key_Glory(), getGloryForInvasion(strength));
        return row;
    }
    row.isOwn = army.userID == client.user.userID;
    row.rank = client.user.names.getUserRank(army.userID);
    row.seal = ui::sealOf(client, army.userID);
    const std::string owner = client.user.names.getUserName(army.userID);
    // An own legion goes by its legion name, another player's by the owner's name. An owner whose
    // name comes back empty gets a general text, so that the row is never blank.
    if (row.isOwn) row.name = key_YourLegion() + " – " + GetLegionName(army.legionNameID);
    else if (owner.empty()) row.name = key_OtherPlayersLegion();
    else row.name = escaped(owner);
    row.god = toInt(client.things.alliances.houseOfPlayer(army.userID));
    // The percentage becomes the share that ArmyRow::health expects, for example 75 becomes 0.75.
    row.health = shareOf(army.fortHealthPercent, 100);
    // Missing troops take precedence over the owner's rank. If findLegion() finds nothing, the
    // rank is shown, and a rank of 0 leaves the text empty.
    const Legion* legion = findLegion(client.user, army.objectID);
    if (legion && !hasTroops(*legion)) row.about = explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    else if (row.rank > 0) row.about = rankText(row.rank);
    return row;
}

}

std::vector<ArmyRow> listArmies(const Client& client, int64_t shardID, bool hostile)
{
    std::vector<ArmyRow> rows;
    // One time for the whole loop, so that all armies are judged at the same moment.
    const DateTime now = client.serverClock.getCurrentSystemTime();
    for (const auto& [id, army] : client.empire.movers.all())
        if (army.isArmy() && army.hostile == hostile && army.standsAt(shardID, now))
            rows.push_back(rowOf(client, army));
    // false sorts before true: own legions have the key (false, false), other players' (true,
    // false) and barbarians (true, true). The stable sort keeps the order of the movers within
    // each group.
    std::ranges::stable_sort(rows, {}, [](const ArmyRow& row) { return std::pair(!row.isOwn, row.isBarbarian); });
    return rows;
}

const Legion* legionOfSelectedCity(const Client& client)
{
    return client.game.isOnFeedInWorld()
               ? nullptr
               : client.user.legions.getThisPlayersLegionFromShardID(client.game.PlayingShardID);
}

// Expects barbarians, since it reads dataType as the number of armies at the start and dataValue
// as the number that remain.
std::string describeArmies(const MoveableSpriteData& barbarians)
{
    using namespace battle;
    const int startingArmies = barbarians.dataType;
    const int remainingArmies = barbarians.dataValue;
    const auto army = SBattleMapDefinitions::createInvadingArmy(barbarians.sizeValue, barbarians.objectID);
    // Adds up the men of one army, so cohorts of 40 and 60 men give 100. It stays 0 if no army
    // could be created for this level and ID, and the text then gives only the number of armies.
    int numTroops = 0;
    if (army)
        for (const ShardArmy_Cohorts& cohort : elementsOf(army->cohorts))
            numTroops += getFormationNumTroops(eTroopType(cohort.type));
    const std::string armies = withColon(key_Armies(), remainingArmies);
    if (numTroops < 1) return armies;
    const int beaten = countArmiesBeatenByVictory(startingArmies, remainingArmies);
    return armies + ", " +
           fill(Loc::EmpireMap::key_MenInEachArmy(), {std::to_string(numTroops), std::to_string(beaten)});
}

// The pointers lead into the player's own list of legions, so use them at once and don't keep them
// while that list can change. `hostile` tells the side at the place: a legion with false faces a
// target with true, and the reverse.
std::vector<const Legion*> findAttackers(const Client& client, const MoveableSpriteData& target)
{
    std::vector<const Legion*> attackers;
    const DateTime now = client.serverClock.getCurrentSystemTime();
    for (const Legion& legion : client.user.Player::legions)
        if (Places::standsAt(legion, target.endShardID, now) &&
            (target.isBarbarian() || legion.hostile != target.hostile))
            attackers.push_back(&legion);
    return attackers;
}

/// Explains why findAttackers() found none: the player's legion is on the same side, or elsewhere.
static std::string whyNoAttackers(const Client& client, const MoveableSpriteData& target)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // The same test of place as in findAttackers(), without the test of sides. As this runs only
    // after that search came back empty, a legion found here must have failed on its side.
    const bool hasLegionThere = std::ranges::any_of(client.user.Player::legions, [&](const Legion& legion) {
        return Places::standsAt(legion, target.endShardID, now);
    });
    return hasLegionThere ? Loc::EmpireMap::key_OnTheSameSide() : Loc::EmpireMap::key_NoLegionToAttackWith();
}

/// Explains why this legion can't attack now; empty = it can.
static std::string whyNoAttack(const Client& client, const Legion& attacker, const MoveableSpriteData& target)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    // nullptr for barbarians. getLegion() also finds other players' legions.
    const Legion* enemy = target.isLegion() ? client.user.legions.getLegion(target.objectID) : nullptr;
    // Battle locks come first, because they hold whatever the state of forts and troops. The last
    // argument of the error text tells whether the enemy is the one locked, which is so only when
    // the attacker is free.
    if (!canDoAnythingAgainstLegion(attacker, now, enemy)) {
        const bool isAttackerInBattle = isLockedInBattle(attacker, now);
        // If the attacker isn't in a battle, there is an enemy who is.
        const Legion& legionInBattle = isAttackerInBattle ? attacker : *enemy;
        return GetLegionBattleLockTimeErrorString(legionInBattle.battleLockTimeout, now, !isAttackerInBattle);
    }
    // The attacker's own lacks are reported before the target's state. A legion with a ruined fort
    // and no men is thus told about the fort first, and about the men once the fort stands.
    if (!isAlive(attacker)) return key_RepairFortToAttack();
    if (!hasTroops(attacker)) return explainRefusal(ErrorCodes::ERROR_CODE_PRE_BATTLE__NO_ARMY);
    if (!enemy)  // barbarians, whom another player may be fighting
        return target.battleTimerEnd > now
                   ? GetLegionBattleLockTimeErrorString(target.battleTimerEnd, now, /*enemyLegion=*/true)
                   : "";
    if (!isAlive(*enemy)) return key_TargetLegionIsDestroyedYouCannotAttackIt();
    // Reached only for a legion as the target, so this cooldown doesn't hold up attacks on
    // barbarians. An end in the past gives the empty string.
    const DateTime end = attacker.battleAttackCooldown;
    return end > now ? fill(key_CooldownFromBattle(), {timeUntil(end, now)}) : "";
}

std::string whyNoAttack(const Client& client, const MoveableSpriteData& target)
{
    const auto attackers = findAttackers(client, target);
    if (attackers.empty()) return whyNoAttackers(client, target);
    // With several attackers the answer is empty even if each of them is refused, because attack()
    // then shows every legion's own reason beside its option.
    return attackers.size() == 1 ? whyNoAttack(client, *attackers.front(), target) : "";
}

static void openBattle(Client& client, int32_t attackingLegion, const MoveableSpriteData& target)
{
    if (target.isBarbarian())
        client.battles.PreBattle_Empire_Invasion(target.endShardID, attackingLegion, target.objectID);
    else client.battles.PreBattle_Empire(target.endShardID, attackingLegion, target.objectID);
}

void attack(Client& client, const MoveableSpriteData& target, const ui::SmallOptionsPanel& choice,
            const ui::Item& beside)
{
    const auto attackers = findAttackers(client, target);
    // A single attacker goes straight to battle without a check here, so whyNoAttack() is the
    // place to learn of a refusal beforehand.
    if (attackers.size() == 1) return openBattle(client, attackers.front()->legionID, target);
    std::vector<ui::SmallOptionsPanel::Option> options;
    for (const Legion* legion : attackers)
        options.push_back({.text = GetLegionName(legion->legionNameID),
                           .action = [&client, id = legion->legionID, target] { openBattle(client, id, target); },
                           .sprite = ui::GetLegionIcon(legion->legionNameID),
                           .reason = whyNoAttack(client, *legion, target)});
    choice.SetupPanel(key_SelectALegionToAttackWith(), options);
    choice.open(beside);
}

std::string whyNoClaim(const Client& client, int64_t targetShardID)
{
    if (client.empire.StrongholdLocked(targetShardID))
        return Loc::EmpireMap::key_DominateStrongholdBeforeLocationCapturable();
    // The connection is judged from the selected city, and the empire's map must be loaded, as it
    // is dereferenced here.
    if (!canClaimFrom(client.things.places, *client.empire.map(), client.game.PlayingShardID, targetShardID))
        return key_SelectedCityNotConnected();
    // Empty unless the player still lacks the research that allows imperial points
    return adviseToRaiseLimit(ErrorCodes::ERROR_CODE_SPEND_IP_ON_TOWN_CLAIM__NOT_ENOUGH_IP, client.user);
}

std::string explainEnemyOptions(const Client& client, int64_t targetShardID)
{
    if (ShardIdentifier::isSacredSpaceShard(targetShardID)) return {};
    return canBeBesieged(client.things.places.stateOf(targetShardID)) ? Loc::EmpireMap::key_OnlyEnemyArmiesAndPoints()
                                                                      : Loc::EmpireMap::key_OnlyEnemyArmies();
}

/// Returns why the player's legion will find no way into a sacred space when it arrives.
static std::string whySacredSpaceStaysShut(const Client& client, int64_t shardID, DateTime::Duration timeOfMarch)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    const Places& places = client.things.places;
    // The state on arrival counts, not the state now. If the space opens in 3 hours, a march of 2
    // hours is refused and one of 4 hours passes. The text still counts the 3 hours from now,
    // because that is how long the player has to wait.
    const DateTime arrival = now + timeOfMarch;
    const DateTime opening = places.stateOf(shardID).strongholdNextInvasion;  // of a closed sacred space
    if (opening > arrival) return Loc::EmpireMap::key_SacredSpaceAvailableIn() + " " + timeUntil(opening, now);
    if (std::string reason = explainEarlierVisit(client.user, arrival); !reason.empty()) return reason;
    // A sacred space that opens during the march has all lanes free.
    const bool isFull = opening <= now && findFreeLane(places, shardID) < 0;
    return isFull ? Loc::Error::key_SacredSpaceEntryFail_NoSpace() : "";
}

std::string whyMarchIsUseless(const Client& client, Legion legion, int64_t targetShardID,
                              DateTime::Duration timeOfMarch)
{
    // `legion` is a copy, so it can be given the new goal for whyNoPrize() without changing the
    // client's own record.
    legion.destShard = targetShardID;
    if (ShardIdentifier::isPlayerShard(targetShardID))
        return client.things.places.isInhabited(targetShardID) ? whyNoPrize(client, legion)
                                                               : Loc::EmpireMap::key_NobodyToAttack();
    if (ShardIdentifier::isClaimableShard(targetShardID)) {
        const DateTime arrival = client.serverClock.getCurrentSystemTime() + timeOfMarch;
        // Barbarians who will be there on arrival are reason enough to march, so the rules for
        // claims matter only without them.
        const bool canFightBarbarians = client.things.places.areBarbariansAt(targetShardID, arrival);
        return canFightBarbarians ? "" : whyNoClaim(client, targetShardID);
    }
    return ShardIdentifier::isSacredSpaceShard(targetShardID)
               ? whySacredSpaceStaysShut(client, targetShardID, timeOfMarch)
               : "";
}
