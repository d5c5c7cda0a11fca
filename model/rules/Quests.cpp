/*
 * Adds events to the progress of a player's open quests. countInGroup() and countBattle() both
 * visit the quests through forEachOpen() and change the records in player.quests directly.
 * Progress isn't compared with the target here and may exceed it.
 */
#include "model/rules/Quests.h"

#include "model/records/BattleCalls.h"
#include "model/rules/Cards.h"
#include "model/rules/QuestScript.h"

namespace {

// Passes the record by reference, so that the visitor can change it. Branches without a list and
// names that are no quest are skipped.
template <class Quests, class Visit> void forEachOpen(Quests& quests, Visit visit)
{
    for (const Quest_Branches branch : kQuestBranches)
        if (auto& list = openQuestsOf(quests, branch))
            for (auto& open : *list)
                if (const QuestItem* quest = getQuestItemData(open.stageName)) visit(open, *quest);
}

}

void countInGroup(Player& player, Statistics group, int member, int amount)
{
    forEachOpen(player.quests, [&](QuestProgress& progress, const QuestItem& quest) {
        const int counter = quest.getRequiredStat();
        const bool countsWholeGroup = quest.itemType == 0 && counter == toInt(group);
        // A quest about the whole group and one about this member both gain the amount; a quest
        // that meets both conditions gains it once.
        if (countsWholeGroup || counter == toInt(getCompositeStatType(group, member))) progress.data += amount;
    });
}

std::set<CardEffectType> kindsForQuests(const CardDefinitionData& card)
{
    // As a set, a card with the same kind in both fields yields it once.
    return {card.effectType, card.questEffectColumn};
}

void countBattle(Player& player, const DoBattle_ReturnData& battle)
{
    const int hutLevel = battle.barbHutStatTrackingItem;  // -1 = not a hut
    if (battle.attackerWins && hutLevel > 0) {
        // Huts grow with the player, so a hut also counts for quests about lower levels.
        forEachOpen(player.quests, [&](QuestProgress& progress, const QuestItem& quest) {
            // A hut of level 7 counts for quests about levels 5 and 7, but not 8.
            if (quest.questType == Quest_Type::Destroy_Barb_Huts && quest.itemType <= hutLevel) ++progress.data;
        });
    }
    // Tactical powers count whether the battle was won or lost, once per entry in the list.
    for (const TacticalSetup& used : elementsOf(battle.tacticals)) {
        switch (used.powerType) {
        case eTacticalPowers::heal: count(player, Statistics::STAT_Tactics_Heal); break;
        case eTacticalPowers::artillaryVolley: count(player, Statistics::STAT_Tactics_Catapult); break;
        case eTacticalPowers::rally: count(player, Statistics::STAT_Tactics_Rally); break;
        case eTacticalPowers::sabotage: count(player, Statistics::STAT_Tactics_Sabotage); break;
        default: break;
        }
    }
}
