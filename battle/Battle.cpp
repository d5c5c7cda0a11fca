#include "battle/Battle.h"

namespace battle {

struct Simulation {};

SBattles::~SBattles() = default;

BattleOrError setUpBattle(const BattleSetup&) { return {nullptr, "The battle rules are still being written."}; }

}
