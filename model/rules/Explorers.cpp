/*
 * Works out how many collectors of a city are free, how long they walk and what they bring back.
 * Parties turn back lazily: turnBackIfArrived applies an arrival when it is called with a later
 * time, and counting does this to copies, so the player's data stays as it is. For walking times,
 * getCollectorTime gathers distance, research, card and epoch, and CalcExplorerDistanceInSeconds
 * does the arithmetic.
 */
#include "model/rules/Explorers.h"

#include "model/rules/Epochs.h"
#include "model/rules/MapDistance.h"
#include "model/rules/Player.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

namespace {

const RuleList explorerCosts("explorerCosts");
const RuleList explorerSpeeds("explorerSpeeds");

constexpr double EXPLORER_SPEED_MULTIPLIER = 240;  // seconds per map unit

/// Returns whether a party is on its way or came home less than ten seconds ago.
bool isAway(Explorer party, DateTime now)
{
    constexpr auto kUnpacking = 10s;
    // Works on a copy, as `party` is passed by value. Without this step, a party that has reached
    // its target would have an EndDate in the past and count as being home.
    turnBackIfArrived(party, now);
    return party.EndDate + kUnpacking > now;
}

}

double getMakeExplorerCoinCost(int numExplorers) { return explorerCosts[numExplorers]; }
double getExplorerResearchSpeed(int researchLevel) { return explorerSpeeds[researchLevel]; }

int countCollectors(const Player& player, int64_t cityShardID)
{
    return int(std::ranges::count(player.explorerHomes, cityShardID));
}

void turnBackIfArrived(Explorer& party, DateTime now)
{
    // In the state `Collect`, the party is on its way to the target and arrives at `EndDate`.
    if (party.State != ExplorerStates::Collect || party.EndDate >= now) return;
    // The arrival is passed as the time of turning, not `now`, so it doesn't matter how late this
    // is called.
    turnAround(party.StartDate, party.EndDate, party.EndDate);
    party.State = ExplorerStates::Return;
}

int countCollectorsAtHome(const Player& player, int64_t cityShardID, DateTime now)
{
    int count = countCollectors(player, cityShardID);
    for (const Explorer& party : player.explorers)
        if (party.ShardID == cityShardID && isAway(party, now)) count -= party.NumExplorers;
    // explorerHomes has one entry per collector, while a party counts as NumExplorers. These are
    // separate lists, so the difference is kept from falling below 0.
    return std::max(0, count);
}

FeedInSettlements listNewcomersVillages()
{
    FeedInSettlements villages;  // entry 0 of its lists is unused
    for (size_t number = 1; number < villages.village_Amount.size(); ++number) {
        villages.village_Commodity[number] = getCollectedGoods(int64_t(number));
        villages.village_Amount[number] = kCargoesOfNewcomersVillage;
    }
    return villages;
}

Commodities getCollectedGoods(int64_t target)
{
    using namespace ShardIdentifier;
    using enum Commodities;
    constexpr Commodities kOfNewcomers[] = {Fish, Water, Wood};
    // Has to come before the coordinates are read, since 1 to 3 are numbers and not shard IDs.
    // Village 1 gives Fish, village 3 Wood.
    if (isNewcomersVillage(target)) return kOfNewcomers[target - 1];
    constexpr Commodities kMaterials[] = {Wood, Stone, Clay, Iron, Vegetables, Water, Fish};
    // The position alone decides: x = 10 and y = 6 give 16, which leaves 2 when divided by 7, so
    // Clay.
    return isSettlement(target) ? kMaterials[size_t(getXPos(target) + getYPos(target)) % std::size(kMaterials)]
                                : getCommodityFromShardID(target);
}

std::chrono::seconds getCollectorTime(const Player& player, int64_t cityShardID, int64_t target)
{
    // The villages are equally far from every newcomer's city.
    static const double kNewcomersDistance = std::sqrt(577.0);  // 24 map units one way, 1 the other
    const double distance = isNewcomersVillage(target) ? kNewcomersDistance : getExactMapDistance(cityShardID, target);
    const int researchLevel = getResearchLevel(player.researches, Researches::Explorers_Speed);
    const auto* card = findCardInPlay(player.accountCards, CardEffectType::Explorer_Speed_Boost);
    return CalcExplorerDistanceInSeconds(distance, target, researchLevel, card, player.currentEpoch) * 1s;
}

int CalcExplorerDistanceInSeconds(double distance, int64_t targetID, int speedResearchLevel,
                                  const CardDefinitionData* speedCard, int currentEpoch)
{
    constexpr int kSpeedupForNewcomers = 6;
    const int divider = isNewcomersVillage(targetID) ? kSpeedupForNewcomers : 1;
    // With speed 1 and neither card nor epoch bonus, 10 map units take 2400 seconds, or 400 to a
    // newcomers' village.
    double seconds = distance * EXPLORER_SPEED_MULTIPLIER / getExplorerResearchSpeed(speedResearchLevel) / divider;
    if (speedCard) seconds /= speedCard->fEffectValue;
    // Fractions are cut off, but even a distance of 0 takes one second.
    return int(std::max(1.0, seconds / epochRules(currentEpoch).explorerTimeDivisor));
}

int GetAmountOfRawCommoditiesExplorersWillReturn(Commodities commodity, int numExplorers, Cards carryBoostCard,
                                                 int numCargoesInShard)
{
    const CardDefinitionData* card = getCardDefinition(carryBoostCard);
    const int cargoesPerExplorer = card ? card->iEffectValue : 1;
    // The place or the party sets the limit: 5 collectors with a card value of 3 can carry 15
    // cargoes, but bring 8 if there are only 8.
    return std::min(numCargoesInShard, numExplorers * cargoesPerExplorer) * getCargoSizes(commodity);
}
