#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Research.h"
#include "ui/ways/Store.h"

#include <QVariantList>

// Prizes as Prize.qml shows them.
namespace ui {

/// Returns the name of goods, points and currencies.
std::string nameOfGood(Commodities commodity);
/// Returns goods, points or a currency as a prize: { sprite, name, count }.
QVariantMap prizeOf(const Reward::Good& good);

/// Returns the prizes in the order of pnlReward: goods, packs, cards, toppers, then aurei (fakeVavurod) and card
/// points. `researches` decide the size of the player's stores, on which the effect of some cards depends.
QVariantList prizesOf(const Reward& reward, ResearchList researches);
/// Returns the prizes in the order of an epoch's bundle: cards, packs, card points, toppers, aurei. Each has a hint
/// about its use.
QVariantList bundlePrizesOf(const Reward& reward, ResearchList researches);

/// Convert a reward of the account server. Unknown things are left out and logged.
Reward rewardOf(const ZelcorEpochRewardBundle& bundle);  // with the heading for an epoch's prize
Reward rewardOf(const CodeRedemptionRewards& rewards);

}
