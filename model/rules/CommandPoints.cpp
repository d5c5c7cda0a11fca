#include "model/rules/CommandPoints.h"

#include "model/rules/Cards.h"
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
    const CardDefinitionData* card =
        findCardInPlay(player.accountCards, CardEffectType::Command_Point_Capacity_Boost);
    return CommandPointsDefaultCap + CommandPointsCapIncreasePerRank * (std::max(player.rank, 1) - 1) +
           (card ? card->iEffectValue : 0);
}

void settlePointRates(Player& player)
{
    using namespace GameSettings;
    player.commandPointCap = getCommandPointCap(player);
    const CardDefinitionData* room =
        findCardInPlay(player.accountCards, CardEffectType::Tactical_Points_Capacity_Boost);
    player.tacticalPointCap = TacticalPointsDefaultCap + (room ? room->iEffectValue : 0);
    const CardDefinitionData* haste =
        findCardInPlay(player.accountCards, CardEffectType::Tactical_Points_Faster_Refresh);
    player.tacticalPointRate = TacticalPointsDefaultRate / 1000 * (haste ? haste->fEffectValue : 1);
}

int getCommandPointsFromCollectionCargoes(int cargoes) { return int(cargoesToCP[cargoes]); }
int getFireCPCosts(int fireLevel, int percentReduction)
{
    return percentReduction * int(fireCPCosts[std::max(fireLevel, 1)]) / 100;
}
int64_t getFireRankUpTime(int fireLevel) { return int64_t(fireRankUpCosts[std::max(fireLevel, 1)]) * 3'600'000; }
int GetVevovoCostForFreeCardSlot(int freeCardSlotTargeted) { return int(freeCardSlotCosts[freeCardSlotTargeted]); }
