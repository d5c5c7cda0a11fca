#pragma once

#include "model/actions/Deed.h"
#include "model/actions/Loss.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/QuestScript.h"
#include "model/shard/Shard.h"

#include <vector>

/// The player takes the prize of a quest, folds one up, or has looked into a screen for the first time. Cards among the
/// prizes belong to his account; the server adds those.
struct QuestAction : DeedOf<QuestActionParams, Topic::Quests> {
    static ErrorCodes check(const Shard& city, const Player& player, const Moment& moment, const Params& request);
    static void grant(Shard& city, Player& player, const Params& request, ReturnData& reply);
    /// Points among the prizes; the reply doesn't tell them.
    static void apply(Player& player, const ReturnData& reply);
    static Undo foretell(Player& player, const Params& request);

    /// How far he has come.
    struct Goal {
        bool isReached = false;
        int value = 0;
    };
    static Goal goalOf(const Shard& city, const Player& player, const Moment& moment, const QuestItem& quest,
                       const QuestProgress& open);

    /// What his purse and his stores can't hold of the prizes.
    static std::vector<Loss> findLosses(const Shard& city, const Player& player, const QuestItem& quest);
    /// Goods lie in a city's store; everything else goes along with the player.
    static bool isStored(const QuestPrizeItem& prize) { return prize.prizeItem > 0 && prize.prizeItem <= 49; }
};

/// The deed that takes a quest's prize.
Quest_Actions advanceActionOf(Quest_Branches branch);
/// None for a quest that he hasn't open.
const QuestProgress* findOpenQuest(const QTD& quests, Quest_Stage_Name stageName);
QuestProgress* findOpenQuest(QTD& quests, Quest_Stage_Name stageName);
