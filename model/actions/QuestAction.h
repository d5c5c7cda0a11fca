#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/QuestScript.h"
#include "model/rules/Services.h"
#include "model/shard/Shard.h"

#include <vector>

/// Claims a quest's prizes, hides or shows a quest, or records the first visit to a screen. Cards among the prizes are
/// added by the server, because they belong to the account.
struct QuestAction : DeedOf<QuestActionParams, Topic::Quests> {
    static ErrorCodes check(const Shard& city, const Player& player, const Moment& moment, const Params& request);
    static void grant(Shard& city, Player& player, const Params& request, ReturnData& reply);
    /// Adds the points and coins among the prizes, which the reply doesn't contain.
    static void apply(Player& player, const ReturnData& granted);
    static Undo predict(Player& player, const Params& request);

    /// The progress of a quest.
    struct Goal {
        bool isReached = false;
        int value = 0;  // what the player has reached so far, to compare with the quest's target
    };
    static Goal goalOf(const Shard& city, const Player& player, const Moment& moment, const QuestItem& quest,
                       const QuestProgress& progress);

    /// The goods and points among the prizes that the player has no room for. Coins are never lost: they can overfill
    /// the purse.
    static std::vector<Loss> findLosses(const Shard& city, const Player& player, const QuestItem& quest);
    /// Returns whether the prize is stored in a city. Other prizes belong to the player.
    static bool isStored(const QuestPrizeItem& prize)
    {
        return prize.prizeType == Quest_Prize_Type::Commodity && isGoods(Commodities(prize.prizeItem));
    }
};

/// The action that claims the prizes of a quest.
Quest_Actions advanceActionOf(Quest_Branches branch);
/// Returns nullptr for a quest that isn't open.
const QuestProgress* findOpenQuest(const QTD& openQuests, Quest_Stage_Name stageName);
QuestProgress* findOpenQuest(QTD& openQuests, Quest_Stage_Name stageName);
