#include "model/rules/Quests.h"

#include "model/records/BattleCalls.h"
#include "model/rules/QuestScript.h"

namespace {

template <class Quests, class Visit> void forEachOpen(Quests& quests, Visit visit)
{
    for (auto* branch : {&quests.branchBuilding, &quests.branchCombat, &quests.branchMisc})
        if (*branch)
            for (auto& open : **branch)
                if (const QuestItem* quest = getQuestItemData(open.stageName)) visit(open, *quest);
}

}

void count(Player& player, Statistics group, int member, int amount)
{
    forEachOpen(player.quests, [&](QuestProgress& progress, const QuestItem& quest) {
        const int counter = quest.getRequiredStat();
        const bool countsWholeGroup = quest.itemType == 0 && counter == toInt(group);
        if (countsWholeGroup || counter == toInt(group) + member) progress.data += amount;
    });
}

/// Returns the level under which quests count a destroyed hut.
int barbHutStatTrackingItem(const Player& player, int hutLevel)
{
    int lowestWanted = 0;  // the lowest level up to `hutLevel` that an unfinished quest asks for; 0 = none
    forEachOpen(player.quests, [&](const QuestProgress& progress, const QuestItem& quest) {
        // A quest stays open until its prize is claimed.
        const bool isFinished = progress.data >= quest.itemData;
        const bool isRelevant = quest.questType == Quest_Type::Destroy_Barb_Huts && !isFinished && quest.itemType > 0 &&
                                quest.itemType <= hutLevel;
        if (isRelevant && (lowestWanted == 0 || quest.itemType < lowestWanted)) lowestWanted = quest.itemType;
    });
    return lowestWanted > 0 ? lowestWanted : hutLevel;
}

void countBattle(Player& player, const DoBattle_ReturnData& battle)
{
    const int hutLevel = battle.barbHutStatTrackingItem;  // -1 = not a hut
    if (battle.attackerWins && hutLevel > 0) count(player, Statistics::STAT_GROUP_BarbHutsDestroyed, hutLevel);
    if (!battle.tacticals) return;
    for (const TacticalSetup& used : *battle.tacticals) {
        switch (used.powerType) {
        case eTacticalPowers::heal: count(player, Statistics::STAT_Tactics_Heal); break;
        case eTacticalPowers::artillaryVolley: count(player, Statistics::STAT_Tactics_Catapult); break;
        case eTacticalPowers::rally: count(player, Statistics::STAT_Tactics_Rally); break;
        case eTacticalPowers::sabotage: count(player, Statistics::STAT_Tactics_Sabotage); break;
        default: break;
        }
    }
}
