/*
 * Turns the client's quests into what the screen displays. questLineRows() builds a row per quest
 * from its state and definition, with the local helpers choosing the picture, the description, the
 * obstacle and the cells for the prizes, while rewardOf() builds the popup for the same prizes.
 * PnlQuests also ranks its next quest by obstacleOf(), so the row and the ranking go by the same
 * obstacle.
 */
#include "screens/tutorial/QuestRows.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "client/world/Game.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/QuestTexts.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/Quests.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/Quests.h"
#include "ui/CardLooks.h"
#include "ui/IconNames.h"

namespace {

PrizeCell cellOf(const QuestPrizeItem& prize)
{
    PrizeCell cell;
    cell.count = ShortenValString(prize.prizeAmount);
    // Goods and cards share the field prizeItem, so the type decides how to read it. Without a
    // card definition the cell falls back to the icon of a commodity, and the tier isn't set.
    const CardDefinitionData* card =
        prize.prizeType == Quest_Prize_Type::Commodity ? nullptr : getCardDefinition(Cards(prize.prizeItem));
    cell.sprite = card ? ui::GetCardFace(*card) : ui::GetComIcon(Commodities(prize.prizeItem));
    cell.playsItself = prize.prizeType == Quest_Prize_Type::InstantPlayCard;
    if (card) cell.tier = card->tier;
    return cell;
}

/// Returns the picture of the quest's building, or the icon of its kind if it has none.
std::string pictureOf(const QuestItem& quest)
{
    const bool isPlaced = quest.questType == Quest_Type::Building_Placement;
    // itemType is read as a building only in these two cases; without the test, the number of a
    // card or a research would be taken for one.
    const bool hasBuilding = quest.itemType > 0 && (isPlaced || quest.numNeededBuildings() > 0);
    if (!hasBuilding) return ui::GetQuestImage(quest.questType);
    const auto type = buildingTypes(quest.itemType);
    // A quest to place a building shows it at level 1; for the others itemData is the level. Level
    // 3 is two upgrades above the base type, hence the 2 passed on as level - 1.
    const int level = isPlaced ? 1 : quest.itemData;
    return ui::pictureOfBuilding(getUpgradedType(type, level - 1), level);
}

/// Returns whether the quest requires a kind of card of which the player has none.
bool lacksCard(const Client& client, const QuestItem& quest)
{
    if (quest.questType != Quest_Type::Play_Card_Category && quest.questType != Quest_Type::Play_Num_Cards)
        return false;
    return std::ranges::none_of(getAllCards(), [&](const CardDefinitionData& card) {
        return kindsForQuests(card).contains(CardEffectType(quest.itemType)) &&
               client.cardCollection.GetCardCount(card.cardType) > 0;
    });
}

/// Returns whether the quest asks for several actions and doesn't count those from before its start.
bool countsFromNow(const QuestItem& quest)
{
    // A quest's counter begins at 0 with the quest. Cities are counted as the player owns them at present.
    const bool hasCounter = quest.getRequiredStat() >= 0;
    const bool needsSeveral = quest.itemData > 1;
    return hasCounter && needsSeveral && !quest.countsCities();
}

/// Some descriptions only repeat the title. The text of the research replaces them, if there is one.
std::string descriptionOf(const QuestItem& quest)
{
    std::string description = getQuestDescriptionLocalized(quest.stageName);
    if (description != getQuestTitleLocalized(quest.stageName)) return description;
    // A quest that isn't about research and whose description equals its title gets an empty
    // description, so the title isn't shown twice.
    return quest.questType == Quest_Type::Research ? getResearchDescription(Researches(quest.itemType), 1) : "";
}

/// Tells what the player has to do before the quest can be completed.
std::string explain(const QuestObstacle& obstacle)
{
    // Only the first obstacle found is told, in the order island, highest rank, rank, research.
    // With both a rank and a research missing, the player reads about the rank. If none of them
    // applies, the text is empty.
    if (obstacle.isBeyondIsland) return Loc::SuburbPanel::key_MoveToItalyFirst();
    if (obstacle.highestRank > 0)
        return fill(Loc::General::key_ProvinceLevelLimitedInnerEmpire(), {std::to_string(obstacle.highestRank)});
    if (obstacle.rank > 0) return fill(Loc::Quests::key_NeedsRank(), {std::to_string(obstacle.rank)});
    if (obstacle.research == Researches::NONE) return {};
    return fill(Loc::General::key_PageResearchFirst(), {HighlightText(getResearchName(obstacle.research))});
}

}

QuestObstacle obstacleOf(const Client& client, const QuestItem& quest)
{
    return findObstacle(client.user, quest, client.game.PlayingShardID);
}

std::vector<QuestLineRow> questLineRows(const Client& client, const std::vector<ClientQuestState>& quests)
{
    std::vector<QuestLineRow> rows;
    for (const ClientQuestState& state : quests) {
        const QuestItem& quest = *state.questItem;
        QuestLineRow& row = rows.emplace_back();
        row.id = toInt(quest.stageName);
        row.sprite = pictureOf(quest);
        row.title = getQuestTitleLocalized(quest.stageName);
        row.description = descriptionOf(quest);
        // The note goes away with the first counted action: it stands at 0 of 5 and is gone at 1
        // of 5.
        if (state.currentValue == 0 && countsFromNow(quest))
            addPart(row.description, " ", Loc::Quests::key_CountsFromNow());
        // A missing card is named before any other obstacle. A quest that can be completed skips
        // both tests and keeps the text empty.
        if (!state.canAdvance)
            row.obstacle = lacksCard(client, quest) ? Loc::Quests::key_NeedsCard() : explain(obstacleOf(client, quest));
        row.progress = ShortenValString(state.currentValue) + "/" + ShortenValString(state.targetValue);
        row.fill = state.progress();
        row.isDone = state.canAdvance;
        row.isSent = client.quests.isBeingClaimed(quest);
        row.isFolded = state.hidden;
        row.buttonText = Loc::General::key_ClaimPrize();
        row.hint = Loc::Tooltips::key_ViewPrizesBody();
        row.prizes = partOfEach(quest.prizes, cellOf);
    }
    return rows;
}

// Lists the full prize, regardless of the room in the stores; PnlQuests takes off the losses after
// a claim. Prizes of type None are left out. The mark for instant play tells only what the quest
// intends, until the reply to the claim settles it.
ui::Reward rewardOf(const QuestItem& quest, bool justShowRewards)
{
    ui::Reward reward{.advisor = ui::advisorOf(quest.branch), .heading = getQuestTitleLocalized(quest.stageName)};
    if (justShowRewards) reward.text = descriptionOf(quest);
    for (const QuestPrizeItem& prize : quest.prizes)
        if (prize.prizeType == Quest_Prize_Type::Commodity)
            reward.goods.push_back({Commodities(prize.prizeItem), prize.prizeAmount});
        else if (prize.prizeType != Quest_Prize_Type::None)
            reward.cards.push_back(
                {Cards(prize.prizeItem), prize.prizeAmount, prize.prizeType == Quest_Prize_Type::InstantPlayCard});
    return reward;
}
