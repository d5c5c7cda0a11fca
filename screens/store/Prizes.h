#pragma once

#include "model/records/AccountReplies.h"
#include "ui/ways/Store.h"

#include <QVariantList>

// What is given, as Prize.qml shows it.

/// In the popup's order: goods, packs, cards, toppers, then aurei and card points.
QVariantList prizesOf(const ui::Reward& reward);
/// In the order of an epoch's bundle: cards, packs, card points, toppers, aurei; each with a hint what it is for.
QVariantList contentsOf(const ui::Reward& reward);

/// What the account server gives. Things that the game doesn't know are left out, and logged.
ui::Reward rewardOf(const ZelcorEpochRewardBundle& bundle);
ui::Reward rewardOf(const CodeRedemptionRewards& rewards);
