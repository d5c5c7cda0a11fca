#pragma once

#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "world/World.h"

constexpr std::chrono::seconds kTimeOfALock = 5min;  // real time in which no other player can attack the enemy

/// Who attacks, and where.
struct Attack {
    World& world;
    Citizen& attacker;
    int64_t shardID = -1;
    int legionID = 0;
    // The target's tile. On the empire map `x` is kLegionTargetX or kInvasionTargetX, and `y` the target's ID.
    int x = 0;
    int y = 0;
    int targetType = -1;               // kLegionOnTile or kBuildingOnTile; -1 on the empire map
    const BattleLock* lock = nullptr;  // set once the battle has begun
};
/// Returns whether a target is on the map of a city or another place. On the empire map its `x` is negative.
constexpr bool isOnPlacesMap(int x) { return x >= 0; }

/// The attacking troops: a legion, or the watch of the city in which the player lives.
struct Attackers {
    Legion* legion = nullptr;
    std::optional<Legion> watch;    // if set, `legion` points to it
    std::vector<int32_t> research;  // levels of the attacker's researches
};

/// An enemy that can be attacked. Each kind has a class, which applies a battle's result to the map and the owner.
class Defender {
public:
    virtual ~Defender() = default;

    BattleCostTypes type = BattleCostTypes::BarbHut;  // determines the price of an attack
    int64_t id = 0;                                   // of the building, entity, legion or invasion
    int32_t entityID = -1;                            // of the entity that shows the enemy on a city's map; -1 = none

    // The defending side of the battle, which the attacker sees before it begins
    Bytes army;               // a ShardArmy_Army, see ArmyBytes.h
    int32_t setupID = -1;     // of the battle map
    int32_t defeatCount = 0;  // how often this attacker has recently lost to this enemy
    int32_t attackIPCost = 0;
    std::vector<int32_t> cards;  // the owner's battle cards in play
    int64_t ownerID = 0;         // 0 = barbarians
    Legion* legion = nullptr;    // if the enemy is one

    /// Called when the attack begins.
    virtual void begin(const Attack&) {}
    /// Locks both sides until that time: no other player can attack them, and legions can't move. A time in the past
    /// unlocks them.
    virtual void lockUntil(const Attack& attack, const Attackers& attackers, DateTime until) = 0;

    /// Called after the battle. `defenders` is the defending army with its losses, `reply` names the winner. Adds the
    /// consequences to `reply` and `report`.
    virtual void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army& defenders,
                     Report_Battle& report, DoBattle_ReturnData& reply) = 0;
};

/// Returns whether a battle still affects the price of the next attack on the same enemy.
inline bool isRecent(DateTime battle, DateTime now)
{
    return battle + GameSettings::PVP_DEFEAT_RESET_TIME_HOURS * 1h > now;
}

/// Counts the player's recent battles against another player.
RecentBattles countRecentBattles(const Citizen& attacker, int64_t opponentID, DateTime now);

/// Locks a legion until that time, and shows it on the map where the legion stands.
void lockLegion(World& world, Legion& legion, DateTime until);
/// Returns when a lock ends that begins now.
DateTime endOfLock(const World& world);
/// Returns the remaining time as buildings and markers store it, in units of ten seconds.
uint8_t clockUntil(const World& world, DateTime until);

/// Finds a defender of one kind. ERROR_CODE_PRE_BATTLE__INVALID_TARGET means that none of this kind is there.
using FindDefender = ErrorCodes (*)(const Attack& attack, const Attackers& attackers,
                                    std::unique_ptr<Defender>& defender);

ErrorCodes findBarbarianCamp(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// In a city: the barbarians of the guide's first battle.
ErrorCodes findGuidesBarbarians(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// In a city: another player's legion.
ErrorCodes findLegionInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// In a city: another player's barracks, fort or forum.
ErrorCodes findFortInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// Before a place of the empire map: barbarians.
ErrorCodes findInvadingArmy(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// Before a place of the empire map: another player's legion.
ErrorCodes findLegionBeforePlace(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);

/// Return the enemy of a battle that has begun, wherever it is now, or nullptr when it no longer exists.
std::unique_ptr<Defender> findBarbarianCampAgain(const Attack& attack);
std::unique_ptr<Defender> findGuidesBarbariansAgain(const Attack& attack);
std::unique_ptr<Defender> findInvadingArmyAgain(const Attack& attack);
std::unique_ptr<Defender> findPlayersArmyAgain(const Attack& attack);
