#pragma once

#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "world/World.h"

constexpr int kSecondsOfALock = 300;  // of the player's own time: nobody can hold another one up for longer

/// Who attacks, and where.
struct Attack {
    World& world;
    Citizen& attacker;
    int64_t shardID = -1;
    int legionID = 0;
    int x = 0, y = 0;
    int targetType = -1;               // 2 who stands on the tile, 3 the building
    const BattleLock* lock = nullptr;  // the battle, once it has begun
};

/// With whom: a legion, or the watch of the city in which he lives.
struct Attackers {
    Legion* legion = nullptr;
    std::optional<Legion> watch;    // then `legion` is this one
    std::vector<int32_t> research;  // their levels
};

/// Somebody who can be attacked. Each kind finds its own on the map, and knows what a battle leaves of it.
class Defender {
public:
    virtual ~Defender() = default;

    BattleCostTypes type = BattleCostTypes::BarbHut;  // what an attack on him costs
    int64_t id = 0;                                   // his building or marker
    int32_t entityID = -1;                            // his marker, where he has one

    // What the attacker sees of him, and the battle is fought against
    Bytes army;               // as calls carry it
    int32_t setupID = -1;     // the ground that he stands on
    int32_t defeatCount = 0;  // how often the attacker has lost against him lately
    int32_t attackIPCost = 0;
    std::vector<int32_t> cards;  // battle cards in play
    int64_t ownerID = 0;         // of a player
    Legion* legion = nullptr;    // his, when it is one

    /// The attack begins.
    virtual void begin(const Attack&) {}
    /// Nobody else attacks him until that moment, and he stays as he is. The past lets him go.
    virtual void hold(const Attack& attack, const Attackers& attackers, DateTime until) = 0;

    /// The battle is over. `reply` tells who has won; what follows from that goes into it and into the report.
    virtual void end(const Attack& attack, const Attackers& attackers, const ShardArmy_Army& survivors,
                     Report_Battle& report, DoBattle_ReturnData& reply) = 0;
};

/// A lost attack makes the next one on the same enemy dearer until then.
inline DateTime forgottenAt(DateTime defeat) { return defeat + GameSettings::PVP_DEFEAT_RESET_TIME_HOURS * 1h; }

/// The fighters of a battle show on the map where they stand that they are held, and until when.
void holdLegion(World& world, Legion& legion, DateTime until);
/// The same for the clock of a building or marker, which counts tens of seconds down.
uint8_t clockUntil(const World& world, DateTime until);

/// What each kind looks for. ERROR_CODE_PRE_BATTLE__INVALID_TARGET = none of this kind is there.
using FindDefender = ErrorCodes (*)(const Attack& attack, const Attackers& attackers,
                                    std::unique_ptr<Defender>& defender);

ErrorCodes findBarbarianCamp(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// The barbarians that the guide leads a newcomer to.
ErrorCodes findGuidesBand(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// In a city: a legion of the other side, or the fort of barracks, a fort or a forum.
ErrorCodes findLegionInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
ErrorCodes findFortInCity(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
/// Before a place of the empire map.
ErrorCodes findInvadingArmy(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);
ErrorCodes findLegionBeforePlace(const Attack& attack, const Attackers& attackers, std::unique_ptr<Defender>& defender);

/// Whom a battle that has begun is fought against, wherever he is by now. None: he is gone.
std::unique_ptr<Defender> recallBarbarianCamp(const Attack& attack);
std::unique_ptr<Defender> recallGuidesBand(const Attack& attack);
std::unique_ptr<Defender> recallInvadingArmy(const Attack& attack);
std::unique_ptr<Defender> recallPlayer(const Attack& attack);
