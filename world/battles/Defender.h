#pragma once

#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

/// Who attacks, and where.
struct Attack {
    World& world;
    Citizen& attacker;
    int64_t shardID = -1;
    int legionID = 0;
    int x = 0, y = 0;
};

/// Somebody who can be attacked. Each kind finds its own on the map, and knows what a battle leaves of it.
class Defender {
public:
    virtual ~Defender() = default;

    BattleCostTypes type = BattleCostTypes::BarbHut;  // what an attack on him costs
    int64_t id = 0;                                   // his building or marker
    Bytes army;                                       // as calls carry it
    int32_t setupID = -1;                             // the ground that he stands on
    int32_t defeatCount = 0;                          // how often the attacker has lost against him

    /// The battle is over. `reply` tells who has won; what follows from that goes into it and into the report.
    virtual void end(const Attack& attack, const ShardArmy_Army& survivors, Report_Battle& report,
                     DoBattle_ReturnData& reply) = 0;
};

/// What each kind looks for. ERROR_CODE_PRE_BATTLE__INVALID_TARGET = none of this kind is there.
using FindDefender = ErrorCodes (*)(const Attack& attack, std::unique_ptr<Defender>& defender);

ErrorCodes findBarbarianCamp(const Attack& attack, std::unique_ptr<Defender>& defender);
ErrorCodes findGuidesBand(const Attack& attack, std::unique_ptr<Defender>& defender);
