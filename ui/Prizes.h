#pragma once

#include "model/records/AccountReplies.h"
#include "model/records/Research.h"
#include "ui/ways/Store.h"

#include <QVariantList>

// What is given, as Prize.qml shows it.
namespace ui {

/// Points and currencies have names, too.
std::string nameOfGood(Commodities commodity);

/// `researches`: what a card brings depends on his stores. In the popup's order: goods, packs, cards, toppers, then
/// aurei and card points.
QVariantList prizesOf(const Reward& reward, ResearchList researches);
/// In the order of an epoch's bundle: cards, packs, card points, toppers, aurei; each with a hint what it is for.
QVariantList contentsOf(const Reward& reward, ResearchList researches);

/// What the account server gives. Things that the game doesn't know are left out, and logged.
Reward rewardOf(const ZelcorEpochRewardBundle& bundle);
Reward rewardOf(const CodeRedemptionRewards& rewards);

}
