#include "world/war/Battles.h"

#include "base/Find.h"
#include "battle/Battle.h"
#include "battle/forts/FortArmy.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/empire/SacredSpaces.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Quests.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"
#include "model/rules/TutorialStages.h"
#include "world/accounts/Secrets.h"
#include "world/empire/Territory.h"
#include "world/politics/Merits.h"
#include "world/politics/Rankings.h"
#include "world/war/CityAttacks.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

#include <algorithm>

using enum ErrorCodes;

namespace {

/// One function for each kind of defender in a city. A new kind has to be added here.
constexpr FindDefender kFindersInCity[] = {findBarbarianCamp, findGuidesBarbarians, findLegionInCity, findFortInCity};

constexpr DateTime kUnlocked;  // the end of a lock in the past

/// Adds the watch of the city in which the player lives.
ErrorCodes prepareWatch(const Attack& attack, Attackers& attackers)
{
    const City* city = attack.world.cities.read(attack.shardID);
    if (!city) return ERROR_CODE_GENERIC_INVALID_SHARD;
    const auto slot = city->shard.getUserShardResources(attack.attacker.userID);
    if (!slot) return ERROR_CODE_GENERIC_USER_NOT_IN_SHARD;
    const ErrorCodes refusal = checkCityWatch(city->shard, *slot, city->shard.gameTick());
    if (refusal != kAccepted) return refusal;
    // This also sets `attackers.research` to the levels of the watch's troops.
    attackers.watch = generateCityWatchLegion(attack.shardID, getCityWatchLevels(city->shard), attackers.research);
    attackers.legion = &*attackers.watch;
    return kAccepted;
}

ErrorCodes prepareLegion(const Attack& attack, Attackers& attackers)
{
    attackers.legion = findLegion(attack.attacker, attack.legionID);
    if (!attackers.legion) return ERROR_CODE_PRE_BATTLE__NO_LEGION;
    if (!hasTroops(*attackers.legion)) return ERROR_CODE_PRE_BATTLE__NO_ARMY;
    return isAlive(*attackers.legion) ? kAccepted : ERROR_CODE_PRE_BATTLE__NO_ATTACKING_CAPTAIN;
}

/// Returns kAccepted if the attackers may attack this tile of the city's map, otherwise the reason why not.
ErrorCodes checkTarget(const Attack& attack, const Attackers& attackers)
{
    const City* city = attack.world.cities.read(attack.shardID);
    if (!city) return ERROR_CODE_GENERIC_INVALID_SHARD;
    if (attackers.watch) return kAccepted;
    const Legion& legion = *attackers.legion;
    // A legion is led out when its city loses the place, or when the time for its attack on a player is over.
    const bool wasLedOut = Places::standsAt(legion, attack.shardID, attack.world.now());  // on the empire map
    if (wasLedOut) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    const auto marker = findMarker(city->shard, legion);
    if (!marker) return ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD;
    if (isCityAttackOver(city->shard, legion)) return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
    return canPlayerAttackLocationWithRangeCheck(city->shard, *marker, {attack.x, attack.y});
}

ErrorCodes findInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    if (const ErrorCodes refusal = checkTarget(attack, attackers); refusal != kAccepted) return refusal;
    for (const FindDefender find : kFindersInCity) {
        const ErrorCodes result = find(attack, attackers, defender);
        const bool isOfThisKind = result != ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
        if (isOfThisKind) return result;
    }
    return ERROR_CODE_PRE_BATTLE__INVALID_TARGET;
}

/// Finds both sides of an attack, or returns why it isn't possible.
ErrorCodes findSides(const Attack& attack, Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    if (hasToLeave(attack.attacker, attack.shardID, attack.world.now() + kTimeToFinish))
        return ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE;
    attackers.research = getAttackerResearchesFromResearchList(attack.attacker.researches);
    const bool isWatch = attack.legionID == kCityWatchLegionID;
    if (const ErrorCodes refusal = isWatch ? prepareWatch(attack, attackers) : prepareLegion(attack, attackers);
        refusal != kAccepted)
        return refusal;
    // On the empire map, `x` tells the kind of target instead of a tile.
    FindDefender find = findInCity;
    if (!isWatch && attack.x == kInvasionTargetX) find = findInvadingArmy;
    if (!isWatch && attack.x == kLegionTargetX) find = findLegionBeforePlace;
    if (const ErrorCodes refusal = find(attack, attackers, defender); refusal != kAccepted) return refusal;
    const DateTime now = attack.world.now();
    const Legion* enemyLegion = defender->legion;  // nullptr for all other enemies: only the attacker is checked
    if (!canDoAnythingAgainstLegion(*attackers.legion, now, enemyLegion))
        return isLockedInBattle(*attackers.legion, now) ? ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE
                                                        : ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK;
    if (enemyLegion && attackers.legion->battleAttackCooldown > now) return ERROR_CODE_PRE_BATTLE__IN_ATTACK_COOLDOWN;
    if (isWatch) defender->attackIPCost = 0;  // the watch costs nothing
    return kAccepted;
}

/// Finds both sides of a battle that has begun, wherever they are now. Returns false when one of them no longer exists.
bool findSidesAgain(const Attack& attack, Attackers& attackers, std::unique_ptr<Defender>& defender)
{
    const BattleLock& lock = *attack.lock;
    if (lock.legionID == kCityWatchLegionID) {
        attackers.watch.emplace().legionID = lock.legionID;  // its troops are in `lock.setup`
        attackers.legion = &*attackers.watch;
    } else {
        attackers.legion = findLegion(attack.attacker, lock.legionID);
    }
    switch (lock.enemyType) {
    case BattleCostTypes::BarbHut: defender = findBarbarianCampAgain(attack); break;
    case BattleCostTypes::BarbArmy: defender = findGuidesBarbariansAgain(attack); break;
    case BattleCostTypes::EmpireArmy: defender = findInvadingArmyAgain(attack); break;
    default: defender = findPlayersArmyAgain(attack);
    }
    return attackers.legion && defender;
}

Attack attackOf(World& world, Citizen& citizen, const BattleLock& lock)
{
    return {world, citizen, lock.shardID, lock.legionID, lock.targetX, lock.targetY, lock.targetType, &lock};
}

/// Unlocks both sides, unless this battle no longer locks them.
void release(const Attack& attack, const Attackers& attackers, Defender& defender)
{
    const BattleLock& lock = *attack.lock;
    if (lock.isShared) return;  // neither side was locked
    // A lesson has no time limit. It can outlast its lock, and another player's battle may lock the enemy by now.
    const bool hasTimeLimit = lock.ends != DateTime::maximum();
    const bool hasLostLock = !hasTimeLimit && lock.heldUntil <= attack.world.now();
    if (!hasLostLock) defender.lockUntil(attack, attackers, kUnlocked);
}

/// Unlocks the attacking legion, and the fort if one was attacked, when a battle against a player can't be fought any
/// more: the target or the attacker has left the city.
void releaseWithoutTarget(const Attack& attack, const Attackers& attackers)
{
    const BattleLock& lock = *attack.lock;
    const bool isLocked = lock.ownerID != 0 && lock.heldUntil > attack.world.now();
    if (!isLocked) return;
    if (attackers.legion) lockLegion(attack.world, *attackers.legion, kUnlocked);
    City* city = lock.enemyType == BattleCostTypes::PlayerLegion ? nullptr : attack.world.city(lock.shardID);
    auto fort = city ? city->shard.findBuilding(int(lock.defenderID)) : std::nullopt;
    if (fort && hasFort(fort->Type())) fort->set_B1_BattleLockedClock(0);
}

/// Returns whether `held` is the enemy of this battle. Buildings of different cities may have the same ID, armies of
/// invasions have unique ones.
bool isEnemyOf(const BattleLock& lock, const HeldEnemy& held)
{
    const bool isThere = held.shardID == lock.shardID || held.type == BattleCostTypes::EmpireArmy;
    return isThere && held.type == lock.enemyType && held.id == lock.defenderID;
}

/// Decides whether the battle locks both sides, or leaves them free for other players (`isShared`). A player can lock
/// the same barbarians once an hour, and again after a victory. Without this limit, a player could keep all others away
/// for ever, by beginning battles and never fighting them.
void decideWhetherShared(Citizen& attacker, BattleLock& lock, DateTime now)
{
    if (lock.ownerID != 0 || lock.setup.ftueBattle) return;
    std::erase_if(attacker.heldEnemies, [&](const HeldEnemy& held) { return held.time + 1h <= now; });
    lock.isShared =
        std::ranges::any_of(attacker.heldEnemies, [&](const HeldEnemy& held) { return isEnemyOf(lock, held); });
    if (!lock.isShared)
        attacker.heldEnemies.push_back(
            {.type = lock.enemyType, .shardID = lock.shardID, .id = lock.defenderID, .time = now});
}

/// Returns a number that tells whether the enemy has changed since the player last looked.
int32_t checksumOf(const Bytes& army)
{
    uint32_t sum = 17;
    for (const uint8_t byte : army) sum = sum * 31 + byte;
    return int32_t(sum & INT32_MAX);  // never negative
}

/// Returns whether the guide teaches this battle. It has no time limit and can be begun anew, so the enemy has to be
/// one that nobody else needs: the barbarians beside the forum, or the hut, in the player's home.
bool isLesson(const Attack& attack, const Defender& defender)
{
    const Citizen& citizen = attack.attacker;
    const bool isGuidesKind = defender.type == BattleCostTypes::BarbArmy || defender.type == BattleCostTypes::BarbHut;
    return isBattleLesson(citizen.tutorialState) && isGuidesKind && attack.shardID == homeOf(citizen);
}

template <class Reply>
void describeSides(const Attack& attack, const Attackers& attackers, const Defender& defender, Reply& reply)
{
    reply.targetShardID = attack.shardID;
    reply.setupID = defender.setupID;
    reply.armySetupData = defender.army;
    reply.legionID = attack.legionID;
    reply.mapX = attack.x;
    reply.mapY = attack.y;
    reply.enemyType = toInt(defender.type);
    reply.defeatCount = defender.defeatCount;
    reply.attackIPCost = defender.attackIPCost;
    // The client may not know yet of losses by another player's attack.
    reply.legion = *attackers.legion;
    reply.attackTroopResearch = attackers.research;
    reply.ftueBattle = isLesson(attack, defender);
}

/// Adds to the reply what the client shows besides the refusal, and returns the refusal. If another player fights the
/// invasion, the empire map shows until when.
ErrorCodes refuseWithDetails(const Attack& attack, ErrorCodes refusal, CommonPreBattle_ReturnData& reply)
{
    const bool isOnInvasion = attack.x == kInvasionTargetX;
    if (!isOnInvasion || refusal != ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK) return refusal;
    const int32_t invasionID = attack.y;
    const auto* invasion = findInvasion(attack.world.places, invasionID);
    if (!invasion) return refusal;
    reply.mapX = attack.x;
    reply.mapY = attack.y;
    reply.invasionID = invasionID;
    reply.lockedEndTime = invasion->battleLock;
    return refusal;
}

template <class Request> Attack attackOf(World& world, Citizen& citizen, const Request& request)
{
    return {world,           citizen,         request.thisShardID, request.legionID,
            request.targetX, request.targetY, request.targetType};
}

/// Returns the price in coins. The watch is free.
int costOf(const BattleLock& lock, const std::vector<TroopTypes>& placed)
{
    if (lock.legionID == kCityWatchLegionID) return 0;
    return reduceBattleCost(GetBattleCost(lock.rank, placed, lock.enemyType, lock.defeatCount), lock.cards);
}

std::vector<TroopTypes> placedTroops(const BattleLock& lock, const std::vector<TacticalSetup>& tacticals)
{
    std::vector<TroopTypes> placed;
    const auto& cohorts = lock.setup.formations;
    for (const TacticalSetup& input : tacticals) {
        const int cohort = getPlacedCohort(input.powerType).value_or(-1);
        if (size_t(cohort) < cohorts.size()) placed.push_back(cohorts[cohort].troopType);
    }
    return placed;
}

/// Returns the coins that are reserved when the battle is locked, so that they can't be spent meanwhile: the price of
/// all troops that can be placed. What the battle doesn't cost is returned. A lesson is paid at its end, with what is
/// left then, as no taxes can be collected while the guide teaches fighting.
int reservedCoins(const BattleLock& lock)
{
    const bool isLesson = lock.setup.ftueBattle;
    // Battles that an earlier version has stored have no cohorts, and nothing was reserved for them.
    const bool hasCohorts = !lock.setup.formations.empty();
    return hasCohorts && !isLesson ? costOf(lock, getTroopTypes(lock.setup.formations)) : 0;
}

/// Records everything that decides the battle's outcome.
BattleLock createLock(const Attack& attack, const Attackers& attackers, const Defender& defender)
{
    const Citizen& attacker = attack.attacker;
    BattleLock lock{.number = Secrets::randomNumber(),
                    .shardID = attack.shardID,
                    .legionID = attack.legionID,
                    .targetX = attack.x,
                    .targetY = attack.y,
                    .targetType = attack.targetType,
                    .enemyType = defender.type,
                    .defenderID = defender.id,
                    .ownerID = defender.ownerID};
    if (defender.legion) lock.defendingCohorts = vectorOf(defender.legion->formations);
    lock.defeatCount = defender.defeatCount;
    lock.points = defender.attackIPCost;
    lock.rank = attacker.rank;
    lock.cards = attacker.accountCards;

    battle::BattleSetup& setup = lock.setup;
    setup.defenders = FromArray(defender.army).value_or(ShardArmy_Army());
    setup.defenderCards = defender.cards;
    setup.formations = *attackers.legion->formations;
    setup.hasLegate = hasLegate(*attackers.legion);
    setup.attackersResearch = attackers.research;
    setup.ftueBattle = isLesson(attack, defender);
    setup.countdownTicks = 0;  // troops placed in the countdown are there from the first tick
    battle::applyWorldSettings(setup, attack.world.settings());
    return lock;
}

std::vector<ReportTroopData> countTroops(const std::vector<battle::BattleResults>& results,
                                         int battle::BattleResults::*count)
{
    return partOfEach(results, [=](const battle::BattleResults& row) {
        return ReportTroopData{.troopType = row.troopType, .count = row.*count};
    });
}

/// Returns the battle's report, with all that is needed to replay it.
Report_Battle describeBattle(const battle::BattleSetup& setup, const battle::SBattles& battle)
{
    Report_Battle report{.attackerDefs = setup.formations,
                         .tacticals = *setup.tacticals,
                         .armySetupData = ToArray(setup.defenders),
                         .attackTroopResearch = setup.attackersResearch,
                         .defenderCards = setup.defenderCards,
                         .slowmodeCount = setup.slowmodeCount,
                         .ftueBattle = setup.ftueBattle};
    const auto attackers = battle.getAttackerResults();
    const auto defenders = battle.getDefenderResults();
    report.startingAttackers = countTroops(attackers, &battle::BattleResults::starting);
    report.endingAttackers = countTroops(attackers, &battle::BattleResults::ending);
    report.startingDefenders = countTroops(defenders, &battle::BattleResults::starting);
    report.endingDefenders = countTroops(defenders, &battle::BattleResults::ending);
    report.attackingRace = eRace::Roman;
    report.defendingRace = defenders.empty() ? eRace::Germanic : getRace(defenders.front().troopType);
    return report;
}

}

ErrorCodes preBattle(World& world, Citizen& citizen, const PreBattleParams& request, PreBattle_ReturnData& reply)
{
    endUnfoughtBattle(world, citizen);  // the player has left it
    const Attack attack = attackOf(world, citizen, request);
    Attackers attackers;
    std::unique_ptr<Defender> defender;
    if (const ErrorCodes refusal = findSides(attack, attackers, defender); refusal != kAccepted)
        return refuseWithDetails(attack, refusal, reply);
    extendTurnOfCityAttack(world, *attackers.legion);
    describeSides(attack, attackers, *defender, reply);
    reply.checksum = checksumOf(defender->army);
    return kAccepted;
}

ErrorCodes lockBattle(World& world, Citizen& citizen, const LockBattleParams& request, LockBattle_ReturnData& reply)
{
    endUnfoughtBattle(world, citizen);
    const Attack attack = attackOf(world, citizen, request);
    Attackers attackers;
    std::unique_ptr<Defender> defender;
    if (const ErrorCodes refusal = findSides(attack, attackers, defender); refusal != kAccepted)
        return refuseWithDetails(attack, refusal, reply);
    if (checksumOf(defender->army) != request.checksum) return ERROR_CODE_LOCK_BATTLE__ARMY_CHANGED;
    BattleLock lock = createLock(attack, attackers, *defender);
    if (citizen.coinBase < reservedCoins(lock)) return ERROR_CODE_LOCK_BATTLE__NOT_ENOUGH_COIN;
    if (citizen.imperialPoints() < lock.points) return ERROR_CODE_DO_BATTLE__NOT_ENOUGH_IMPERIAL_POINTS;

    extendTurnOfCityAttack(world, *attackers.legion);
    defender->begin(attack);
    const DateTime until = endOfLock(world);
    decideWhetherShared(citizen, lock, world.now());
    if (!lock.isShared) defender->lockUntil(attack, attackers, until);
    lock.heldUntil = until;
    if (!lock.setup.ftueBattle) lock.ends = until;  // a lesson has no time limit
    citizen.coinBase -= reservedCoins(lock);
    if (attackers.watch) {
        City* city = world.city(request.thisShardID);
        slotIn(city, citizen.userID)->set_SR5_LastCityWatchUsage(city->shard.gameTick());
    }

    describeSides(attack, attackers, *defender, reply);
    reply.attackerUID = lock.number;
    reply.defenderUID = lock.defenderID;
    reply.defenderEntityID = defender->entityID;
    const bool isAgainstPlayer = defender->ownerID != 0;
    reply.lockedEndTime = isAgainstPlayer ? until : DateTime();
    reply.defenderBattleCardsInPlay = partOfEach(defender->cards, [](int32_t card) { return Cards(card); });
    citizen.battleLock = std::move(lock);
    return kAccepted;
}

void confirmBattle(Citizen& citizen, const ConfirmBattleParams& request)
{
    if (citizen.battleLock && citizen.battleLock->number == request.attackerUID) citizen.battleLock->isConfirmed = true;
}

static int64_t countFallen(const std::vector<battle::BattleResults>& troops)
{
    int64_t fallen = 0;
    for (const battle::BattleResults& row : troops) fallen += row.starting - row.ending;
    return fallen;
}

static void addPrizes(Report_Battle& report, const DoBattle_ReturnData& reply)
{
    report.prestigeReward = reply.prestigeReward;
    report.coinReward = reply.coinReward;
    report.randomRewardTypes = reply.randomRewardTypes;
    report.randomRewardAmounts = reply.randomRewardAmounts;
    report.randomRewardFullAmounts = reply.randomRewardFullAmounts;
}

/// Applies the losses to the attacking legion. Returns the defending army after the battle.
static ShardArmy_Army takeLosses(World& world, Citizen& citizen, const battle::BattleSetup& setup,
                                 const battle::SBattles& battle, const Attackers& attackers)
{
    ShardArmy_Army defenders = setup.defenders;
    std::vector<Cohort_FormationSetup> cohorts = setup.formations;
    bool isCaptainAlive = true;  // not needed here
    battle.getBattleResultsData(defenders, cohorts, isCaptainAlive);
    if (!attackers.watch) {
        battle::takeLosses(setup.formations, cohorts, *attackers.legion->formations);
        updateHealth(*attackers.legion);
        updateMarker(world, citizen, attackers.legion->legionID);
    }
    return defenders;
}

/// Fights the battle again from the player's inputs, which are added to `setup`.
static ErrorCodes repeatBattle(World& world, const Citizen& citizen, const DoBattleParams& request,
                               battle::BattleSetup& setup, Fights::Battle& battle)
{
    setup.tacticals = vectorOf(request.tacticals);
    setup.slowmodeCount = request.slowmodeCount;
    for (const TacticalSetup& input : *setup.tacticals)
        if (getTacticalPowerCost(input.powerType) > 0 &&
            !isTacticalPowerResearchAvailable(setup.attackersResearch, input.powerType))
            return ERROR_CODE_DO_BATTLE__TACTICAL_POWER_NOT_RESEACHED;
    // Another thread fights, so that the server can answer other players. NotReady makes the server carry out this
    // request again a little later, until the battle is over.
    const bool canRepeatRequest = world.worlds.canRepeatRequest();
    const std::optional<Fights::Battle> fought =
        canRepeatRequest ? world.fights.findOrStart(citizen.userID, setup) : fight(setup);
    if (!fought) throw NotReady();  // the battle isn't over yet
    battle = *fought;
    return battle ? kAccepted : ERROR_CODE_DO_BATTLE__MALFORMED_ATTACK;  // nullptr: the setup is invalid
}

ErrorCodes doBattle(World& world, Citizen& citizen, const DoBattleParams& request, DoBattle_ReturnData& reply)
{
    const bool isRepeated = citizen.foughtBattle != 0 && request.attackerID == citizen.foughtBattle;
    if (isRepeated) {  // The first answer was lost. It is empty if the battle was called off.
        if (!fromJson(citizen.battleAnswer, reply)) return ERROR_CODE_DO_BATTLE__NO_TARGET;
        // The player may have logged in since, and then knows newer legions and quests that count this battle.
        reply.legions = citizen.legions;
        reply.quests = citizen.quests;
        return kAccepted;
    }
    const std::optional<BattleLock> lock = citizen.battleLock;
    if (!lock || std::tie(request.attackerID, request.thisShardID, request.defendedID, request.legionID) !=
                     std::tie(lock->number, lock->shardID, lock->defenderID, lock->legionID))
        return ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED;
    const Attack attack = attackOf(world, citizen, *lock);
    Attackers attackers;
    std::unique_ptr<Defender> defender;
    if (!findSidesAgain(attack, attackers, defender)) return ERROR_CODE_DO_BATTLE__NO_TARGET;

    battle::BattleSetup setup = lock->setup;
    Fights::Battle battle;
    if (const ErrorCodes refusal = repeatBattle(world, citizen, request, setup, battle); refusal != kAccepted)
        return refusal;
    const int winner = battle->gameOver();
    reply.attackerWins = winner == battle::kAttacker;

    // Points gained during the battle pay for its tactical powers, but can't be kept.
    int tacticalCost = -battle->bonusTacticalPoints();
    for (const TacticalSetup& input : *setup.tacticals) tacticalCost += getTacticalPowerCost(input.powerType);
    if (tacticalCost > citizen.tacticalPoints()) return ERROR_CODE_DO_BATTLE__NOT_ENOUGH_TACTICAL_POINTS;

    Report_Battle report = describeBattle(setup, *battle);
    report.shardID = lock->shardID;
    report.mapX = lock->targetX;
    report.mapY = lock->targetY;
    citizen.coinBase += reservedCoins(*lock);
    report.DenariiBattleCost =
        int(std::min<double>(citizen.coinBase, costOf(*lock, placedTroops(*lock, *setup.tacticals))));
    if (lock->points > 0) report.IPBattleCost = lock->points;

    reply.attackerCardsInPlay = getAttackerCardsFromCardsList(lock->cards);
    report.attackerCards = partOfEach(*reply.attackerCardsInPlay, toInt<Cards>);

    citizen.foughtBattle = lock->number;
    citizen.battleLock.reset();
    citizen.coinBase = std::max(0.0, citizen.coinBase - report.DenariiBattleCost);
    citizen.spendImperialPoints(lock->points);
    citizen.spendTacticalPoints(std::max(0, tacticalCost));
    const ShardArmy_Army defendersAfterwards = takeLosses(world, citizen, setup, *battle, attackers);
    if (defender->ownerID == 0)  // only barbarians count in the ranking
        addBeatenBarbarians(world, citizen, countFallen(battle->getDefenderResults()));
    extendTurnOfCityAttack(world, *attackers.legion);
    release(attack, attackers, *defender);
    if (reply.attackerWins)
        std::erase_if(citizen.heldEnemies, [&](const HeldEnemy& held) { return isEnemyOf(*lock, held); });
    defender->end(attack, attackers, defendersAfterwards, report, reply);
    leaveLostPlace(world, *attackers.legion);
    if (reply.attackerWins) endBattlesWithoutTarget(world, lock->shardID);  // others may be fighting the same camp
    addPrizes(report, reply);
    if (reply.gloryReward > 0) recordService(world, citizen, attackers.legion->homeShard);
    world.reports.write(citizen, ReportsCommonFunctions::EncodeBattleData(report), world.now());
    reply.legions = citizen.legions;
    reply.tacticals = setup.tacticals;
    countBattle(citizen, reply);
    reply.setupID = setup.defenders.armyMapID;
    reply.updateID = world.updateID();
    citizen.battleAnswer = toJson(reply);
    return kAccepted;
}

DoBattleParams resultOf(const LockBattle_ReturnData& locked, const battle::SBattles& battle)
{
    return {.thisShardID = locked.targetShardID,
            .legionID = locked.legionID,
            .targetX = locked.mapX,
            .targetY = locked.mapY,
            .tacticals = battle.tacticals(),
            .attackerID = locked.attackerUID,
            .defendedID = locked.defenderUID};
}

bool isInBattle(const Citizen& owner, const Legion& legion, DateTime now)
{
    const bool hasBegunBattle = owner.battleLock && owner.battleLock->legionID == legion.legionID;
    return hasBegunBattle || isLockedInBattle(legion, now);
}

bool hasTimedBattle(const Citizen& citizen) { return nextBattleEnd(citizen) != DateTime::maximum(); }

DateTime nextBattleEnd(const Citizen& citizen)
{
    return citizen.battleLock ? citizen.battleLock->ends : DateTime::maximum();
}

/// Makes the city's watch ready again after a battle that can't be fought.
static void returnWatch(World& world, const Citizen& citizen, int64_t cityShardID)
{
    City* city = world.city(cityShardID);
    if (auto slot = slotIn(city, citizen.userID)) slot->set_SR5_LastCityWatchUsage(0);
}

void endUnfoughtBattle(World& world, Citizen& citizen)
{
    if (!citizen.battleLock) return;
    const BattleLock lock = *citizen.battleLock;
    citizen.haveBalancesChanged = true;
    // Without any troops placed the battle is lost.
    const DoBattleParams request{.thisShardID = lock.shardID,
                                 .legionID = lock.legionID,
                                 .attackerID = lock.number,
                                 .defendedID = lock.defenderID};
    DoBattle_ReturnData reply;
    // A lesson that the player has left can begin again. When the guide ends, the lesson gets a time limit, after which
    // it is lost like any other battle.
    const bool canBeginAgain = lock.setup.ftueBattle && lock.ends > world.now();
    // The player couldn't fight a battle that the client hasn't received. Against another player it is lost all the
    // same: otherwise a client that confirms nothing could lock that player's troops for free, again and again.
    const bool isUnknownToPlayer = !lock.isConfirmed && lock.ownerID == 0;
    const bool isFought = !canBeginAgain && !isUnknownToPlayer && doBattle(world, citizen, request, reply) == kAccepted;
    if (isFought) return;
    // A lesson that was left, or a battle that the player can't fight, costs nothing.
    citizen.coinBase += reservedCoins(lock);
    if (lock.legionID == kCityWatchLegionID) returnWatch(world, citizen, lock.shardID);
    citizen.battleLock.reset();
    if (!canBeginAgain) {  // if the client still sends this battle, doBattle() answers that there is no target
        citizen.foughtBattle = lock.number;
        citizen.battleAnswer.clear();
    }
    const Attack attack = attackOf(world, citizen, lock);
    Attackers attackers;
    std::unique_ptr<Defender> defender;
    if (findSidesAgain(attack, attackers, defender)) release(attack, attackers, *defender);
    else releaseWithoutTarget(attack, attackers);
    if (attackers.legion) leaveLostPlace(world, *attackers.legion);
}

static std::vector<Citizen*> listPlayersInTimedBattles(World& world) { return world.citizens.findAll(hasTimedBattle); }

void postponeBattles(World& world, const Absence& absence)
{
    for (Citizen* citizen : listPlayersInTimedBattles(world))
        for (DateTime* end : {&citizen->battleLock->ends, &citizen->battleLock->heldUntil})
            *end = absence.postpone(*end);
    for (ClientInvasionData& invasion : world.places.invasions)  // otherwise armies would go home during a battle
        invasion.battleLock = absence.postpone(invasion.battleLock);
}

/// Locks both sides of the player's battle again, until its time limit.
static void lockAgain(World& world, Citizen& citizen)
{
    if (citizen.battleLock->isShared) return;
    const Attack attack = attackOf(world, citizen, *citizen.battleLock);
    Attackers attackers;
    std::unique_ptr<Defender> defender;
    if (findSidesAgain(attack, attackers, defender)) defender->lockUntil(attack, attackers, citizen.battleLock->ends);
}

void renewBattleLocks(World& world)
{
    for (Citizen* citizen : listPlayersInTimedBattles(world)) {
        const BattleLock& lock = *citizen->battleLock;
        // A running server (`worksInSteps`) doesn't wake cities for this. Tests and tools do.
        const bool isInRestingCity =
            world.worlds.worksInSteps && isOnPlacesMap(lock.targetX) && !world.cities.findAwake(lock.shardID);
        if (!isInRestingCity) {
            lockAgain(world, *citizen);
            continue;
        }
        // The city's map follows when the city awakes. Legions in a battle between players are locked now, as only the
        // lock tells that an attacked legion is in a battle.
        const bool isAgainstBarbarians = lock.ownerID == 0;
        if (isAgainstBarbarians) continue;
        Citizen* owner = world.citizens.find(lock.ownerID);
        const bool isLegion = lock.enemyType == BattleCostTypes::PlayerLegion;
        Legion* defender = owner && isLegion ? findLegion(*owner, int32_t(lock.defenderID)) : nullptr;
        for (Legion* legion : {findLegion(*citizen, lock.legionID), defender})
            if (legion) legion->battleLockTimeout = lock.ends;
    }
}

/// Returns the players who have begun a battle with a time limit on the city's map.
static std::vector<Citizen*> listFightersIn(World& world, int64_t cityShardID)
{
    return world.citizens.findAll([=](const Citizen& citizen) {
        return hasTimedBattle(citizen) && citizen.battleLock->shardID == cityShardID &&
               isOnPlacesMap(citizen.battleLock->targetX);
    });
}

void renewBattleLocksIn(World& world, int64_t cityShardID)
{
    for (Citizen* citizen : listFightersIn(world, cityShardID)) lockAgain(world, *citizen);
}

void endBattlesWithoutTarget(World& world, int64_t cityShardID)
{
    for (Citizen* citizen : listFightersIn(world, cityShardID)) {
        const Attack attack = attackOf(world, *citizen, *citizen->battleLock);
        Attackers attackers;
        std::unique_ptr<Defender> defender;
        if (!findSidesAgain(attack, attackers, defender)) endUnfoughtBattle(world, *citizen);
    }
}
