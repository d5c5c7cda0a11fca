/*
 * Derives a player's point limits and growth from rank, epoch, research, cards and the state of
 * the tutorial. updatePointLimits() stores the results in the player, and the functions for room
 * and prizes read those stored values instead of calculating them again, so they depend on an
 * earlier update. The remaining functions look up prices and rewards in rule lists.
 */
#include "model/rules/CommandPoints.h"

#include "model/rules/Cards.h"
#include "model/rules/Epochs.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Player.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TutorialStages.h"

namespace {

const RuleList cargoesToCP("cargoesToCP");
const RuleList kFreeCardSlotCosts("GetVevovoCostForFreeCardSlot");

}

double getCommandPointCap(const Player& player)
{
    using namespace GameSettings;
    const CardDefinitionData* card = findCardInPlay(player.accountCards, CardEffectType::Command_Point_Capacity_Boost);
    // Rank 1 gets the default, and lower ranks count as 1. The card's bonus is added after the
    // epoch's factor and therefore isn't multiplied by it.
    const double byRank = CommandPointsDefaultCap + CommandPointsCapIncreasePerRank * (std::max(1, player.rank) - 1);
    return byRank * epochRules(player.currentEpoch).commandPointCapFactor + (card ? card->iEffectValue : 0);
}

double getTacticalPointCap(const Player& player)
{
    // The limit is low until the player has taken the prize of the guide's first battle.
    constexpr double kForFirstBattle = 8;
    // Returns before the cards are looked up, so a capacity card doesn't raise this low limit.
    if (!hasBegun(player.tutorialSectionsActivated, TutorialSections::Fight) ||
        player.tutorialState == TutorialStates::Fight_Battle ||
        player.tutorialState == TutorialStates::Fight_Battle_Prize)
        return kForFirstBattle;
    const CardDefinitionData* card =
        findCardInPlay(player.accountCards, CardEffectType::Tactical_Points_Capacity_Boost);
    return GameSettings::TacticalPointsDefaultCap + (card ? card->iEffectValue : 0);
}

double roomForCommandPoints(const Player& player)
{
    return std::max(0.0, player.commandPointCap - player.commandPoints());
}

double roomForTacticalPoints(const Player& player)
{
    return std::max(0.0, player.tacticalPointCap - player.tacticalPoints());
}

double roomForTacticalPrize(const Player& player)
{
    // Adds up two separate stores. With a limit of 20, a base of 15, an overfill limit of 10 and
    // an overflow of 4, there is room for 5 + 6 = 11 points.
    return std::max(0.0, player.tacticalPointCap - player.tacticalPointBase) +
           std::max(0.0, GameSettings::TacticalPointsOverfillCap - player.tacticalPointOverflow);
}

void addTacticalPrize(Player& player, double points)
{
    // Fills the base first: with a limit of 20, a base of 15 and a prize of 8, the base takes 5
    // and the overflow 3. What exceeds the overfill limit is lost. `points` must not be negative,
    // because std::clamp() requires ordered bounds.
    const double belowCap = std::clamp(player.tacticalPointCap - player.tacticalPointBase, 0.0, points);
    player.tacticalPointBase += belowCap;
    if (points > belowCap)
        player.tacticalPointOverflow =
            std::min(GameSettings::TacticalPointsOverfillCap, player.tacticalPointOverflow + points - belowCap);
}

double getImperialPointCap(const Player& player)
{
    return getImperialPointsCapBaseLevel(getResearchLevel(player.researches, Researches::Imperial_Points_Cap));
}

double getTacticalPointRate(const Player& player)
{
    const CardDefinitionData* card =
        findCardInPlay(player.accountCards, CardEffectType::Tactical_Points_Faster_Refresh);
    // The default rate is per second, hence the division by 1000. The card's value is a factor,
    // not an addition.
    return GameSettings::TacticalPointsDefaultRate / double(1s / 1ms) * (card ? double(card->fEffectValue) : 1);
}

// Rank, epoch, research and the tutorial also enter into these values, so a change to one of them
// calls for an update, too.
void updatePointLimits(Player& player)
{
    player.commandPointCap = getCommandPointCap(player);
    player.tacticalPointCap = getTacticalPointCap(player);
    player.tacticalPointRate = getTacticalPointRate(player);
    player.imperialPointsCap = getImperialPointCap(player);
}

int getCommandPointsFromCollectionCargoes(int cargoes) { return int(cargoesToCP[cargoes]); }
int GetVevovoCostForFreeCardSlot(int freeCardSlotTargeted) { return int(kFreeCardSlotCosts[freeCardSlotTargeted]); }

// Unused part of the agreed interface:

static const RuleList fireCPCosts("fireCPCosts");
static const RuleList fireRankUpCosts("fireRankUpCosts");  // hours

int getFireCPCosts(int fireLevel, int percentPaid)
{
    const int fullPrice = int(fireCPCosts[std::max(1, fireLevel)]);
    // Multiplies before dividing, since `percentPaid / 100` would be 0 below 100 %. Fractions are
    // dropped: 50 % of 15 is 7.
    return fullPrice * percentPaid / 100;
}
// Needs 64 bits: from 597 hours on, the milliseconds exceed a 32-bit integer.
int64_t getFireRankUpTime(int fireLevel) { return int64_t(fireRankUpCosts[std::max(1, fireLevel)]) * (1h / 1ms); }
