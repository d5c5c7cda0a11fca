#include "model/rules/Explorers.h"

#include "model/rules/MapDistance.h"
#include "model/rules/Player.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

const RuleList explorerCosts("explorerCosts");
const RuleList explorerSpeeds("explorerSpeeds");

RULE_ROW(Epoch, (int, epoch), (int, explorerTimeDivisor, 1))
const RuleTable<Epoch> epochs("epochs");

constexpr double EXPLORER_SPEED_MULTIPLIER = 240;  // seconds for a map unit

}

double getMakeExplorerCoinCost(int numExplorers) { return explorerCosts[numExplorers]; }
double getExplorerResearchSpeed(int researchLevel) { return explorerSpeeds[researchLevel]; }

int countExplorers(const Player& player, int64_t cityShardID)
{
    return static_cast<int>(std::ranges::count(player.explorerHomes, cityShardID));
}

bool isOnItsWay(const Explorer& party, DateTime now)
{
    constexpr int64_t unpacking = 10;  // seconds
    return party.State != ExplorerStates::Return || party.EndDate.plusSeconds(unpacking) > now;
}

Commodities getCollectedGoods(int64_t shardID)
{
    using namespace ShardIdentifier;
    using enum Commodities;
    constexpr Commodities materials[] = {Wood, Stone, Clay, Iron};
    return isSettlement(shardID) ? materials[size_t(getXPos(shardID) + getYPos(shardID)) % std::size(materials)]
                                 : getCommodityFromShardID(shardID);
}

int getCollectorSeconds(const Player& player, int64_t fromShardID, int64_t toShardID)
{
    std::vector<Cards> cards;
    if (const CardDefinitionData* card = findCardInPlay(player.accountCards, CardEffectType::Explorer_Speed_Boost))
        cards.push_back(card->cardType);
    return CalcExplorerDistanceInSeconds(getMapDistance(fromShardID, toShardID), toShardID,
                                         getResearchLevel(player.researches, Researches::Explorers_Speed), cards,
                                         player.currentEpoch);
}

int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel, CardTypeList cardsInPlay,
                                  int currentEpoch)
{
    const int divider = targetID >= 1 && targetID <= 3 ? 6 : 1;  // places that every newcomer is sent to
    double seconds = distance * EXPLORER_SPEED_MULTIPLIER / getExplorerResearchSpeed(speedResearchLevel) / divider;
    if (const CardDefinitionData* card = cardsInPlay.empty() ? nullptr : getCardDefinition(cardsInPlay.front());
        card && card->fEffectValue > 0)
        seconds /= card->fEffectValue;
    if (const Epoch* epoch = epochs.find(currentEpoch)) seconds /= epoch->explorerTimeDivisor;
    return int(std::max(seconds, 1.0));
}

int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard)
{
    if (const CardDefinitionData* card = getCardDefinition(carryBoostCard)) numExplorers *= card->iEffectValue;
    return std::min(numCargoesInShard, numExplorers) * getCargoSizes(commodity);
}
