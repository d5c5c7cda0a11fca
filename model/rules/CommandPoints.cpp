#include "model/rules/CommandPoints.h"

#include "model/rules/GameSettings.h"
#include "model/rules/Player.h"
#include "model/rules/RuleTables.h"

namespace {

const RuleList cargoesToCP("cargoesToCP");
const RuleList fireCPCosts("fireCPCosts");
const RuleList fireRankUpCosts("fireRankUpCosts");
const RuleList freeCardSlotCosts("GetVevovoCostForFreeCardSlot");

}

double getCommandPointCap(const Player& player)
{
    using namespace GameSettings;
    return CommandPointsDefaultCap + CommandPointsCapIncreasePerRank * (std::max(player.rank, 1) - 1);
}

int getCommandPointsFromCollectionCargoes(int cargoes) { return int(cargoesToCP[cargoes]); }
int getFireCPCosts(int fireLevel, int percentReduction)
{
    return percentReduction * int(fireCPCosts[std::max(fireLevel, 1)]) / 100;
}
int64_t getFireRankUpTime(int fireLevel) { return int64_t(fireRankUpCosts[std::max(fireLevel, 1)]) * 3'600'000; }
int GetVevovoCostForFreeCardSlot(int freeCardSlotTargeted) { return int(freeCardSlotCosts[freeCardSlotTargeted]); }
