/*
 * Runs the column of advisors: its buttons and bubbles, the list or page that opens from it, and
 * the single quest offered beside it. m_chosen holds the state, with none for closed, and
 * refresh() derives the display from it and from the client's data, on a timer as well as after
 * changes. Taps either change m_chosen or lead to claim(), which goes through up to two questions
 * to CompleteQuest() and, after the reply, to the window with the prizes. Advisors map to quest
 * branches by an offset of one, so the priestess has to be sorted out before branchOf() is called.
 */
#include "screens/tutorial/PnlQuests.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "loc/CardTexts.h"
#include "loc/QuestTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/Quests.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/CollectDailyCP.h"
#include "model/actions/PlayCard.h"
#include "model/rules/Cards.h"
#include "ui/Advisor.h"
#include "ui/Dialogs.h"
#include "ui/Losses.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/ways/Store.h"

#include <QQuickWindow>

#include <array>
#include <span>
#include <utility>

using namespace Loc::General;
using enum ui::AdvisorMenuButtonType;

namespace {

// refresh() describes the advisors in this order, and advisorTapped sends back an index into it.
// The priestess has to stay first because kAdvisorsWithQuests drops the first entry.
constexpr ui::AdvisorMenuButtonType kAdvisors[] = {priestessAdvisor, buildQuests, combatQuests, miscQuests};
constexpr auto kAdvisorsWithQuests = std::span(kAdvisors).subspan<1>();
constexpr const char* kPanelsAtSamePlace[] = {"PnlBuild", "PnlReports"};
// Time between two requests for the quests' progress
constexpr auto kRefreshWhileOpen = 1min;
constexpr auto kRefreshWhileClosed = 5min;

/// The buttons start with the priestess, who has no quests.
Quest_Branches branchOf(ui::AdvisorMenuButtonType type) { return Quest_Branches(toInt(type) - 1); }
ui::AdvisorMenuButtonType buttonOf(Quest_Branches branch) { return ui::AdvisorMenuButtonType(toInt(branch) + 1); }
std::string titleOf(ui::AdvisorMenuButtonType type)
{
    return type == priestessAdvisor ? key_CollectedCommodities() : getQuestBranchLocalized(branchOf(type));
}

}

void PnlQuests::Init()
{
    root.onTapped("columnTapped()", [this] { OpenCloseAdvisorsPanel(); });
    root.onTapped("advisorTapped(int)", [this](int index) { PressAdvisorMenuButton(kAdvisors[index]); });
    root.onTapped("nextQuestTapped()", [this] { tapNextQuest(); });
    Button(m_list, "headingParent/btnExit").onClick([this] { OpenCloseAdvisorsPanel(); });
    m_lines.setEmptyText(key_AllQuestsCompleted());
    m_lines.onTap([this](const QuestLineRow& row) { claim(*getQuestItemData(Quest_Stage_Name(row.id))); });
    m_lines.onAct([this](const QuestLineRow& row, const QString& option) {
        const QuestItem& quest = *getQuestItemData(Quest_Stage_Name(row.id));
        if (option == "prizes")
            return canvas.to<ui::ways::Store>().OpenRewardPanel(rewardOf(quest, /*justShowRewards=*/true));
        client.quests.setQuestHiddenState(quest, !row.isFolded);  // the option "fold"
        showLines();
    });
    onChange({Topic::Quests, Topic::City, Topic::CityShown, Topic::Research, Topic::Balances, Topic::Tutorial,
              Topic::Empire},
             [this] { refresh(); });
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] {
        if (isPanelClosing()) return;
        const bool isCovered =
            std::ranges::any_of(kPanelsAtSamePlace, [this](const char* name) { return canvas.findOpen(name); });
        // Only the change from uncovered to covered closes the list. Otherwise, opening the list
        // while one of these panels is there could close it again at once, on a notice that
        // arrives before that panel has gone.
        const bool wasCovered = std::exchange(m_isCovered, isCovered);
        if (isCovered && !wasCovered) TryToCloseAdvisorsPanel();  // another panel has opened over the list
        root.set("isCovered", isCovered);
        showNextQuest();
    });
    every(2s, [this] { refresh(); });
    refresh();
}

// ---- The column

/// Returns whether the player can claim command points from the priestess.
bool PnlQuests::canClaimFromPriestess() const { return client.check<CollectDailyCP>({}) == kAccepted; }

int PnlQuests::countNotifications(ui::AdvisorMenuButtonType type) const
{
    return type == priestessAdvisor ? canClaimFromPriestess()
                                    : client.quests.GetNumQuestsCollectableForBranch(branchOf(type));
}

bool PnlQuests::isShown(ui::AdvisorMenuButtonType type) const
{
    return type == priestessAdvisor || !client.quests.getQuestDisplayData(branchOf(type)).empty();
}

QVariantMap PnlQuests::describe(ui::AdvisorMenuButtonType type) const
{
    const int numNotifications = countNotifications(type);
    const bool isOpen = m_chosen != none;
    const Text hintOfColumn =
        ui::hint(Loc::Tooltips::key_MainUIAdvisorsButtonTitle(), Loc::Tooltips::key_MainUIAdvisorsButtonBody());
    const AdvType advisor = type == priestessAdvisor ? AdvType::prsts : ui::advisorOf(branchOf(type));
    const bool hasPrize = numNotifications > 0;
    // The priestess's count is only 0 or 1, so she gets an exclamation mark in place of a number.
    return {{"sprite", Text(ui::GetAdvisorSprite(advisor, hasPrize ? ui::Mood::Pleased : ui::Mood::Calm))},
            {"hint", isOpen ? Text(titleOf(type)) : hintOfColumn},
            {"shown", isShown(type)},
            {"bubble", hasPrize && type == priestessAdvisor ? Text("!") : ui::bubbleText(numNotifications)}};
}

// Topics, the timer and taps all call this, so it has to be repeatable at any moment. The larger
// values go through setIfDifferent() to leave an unchanged display alone.
void PnlQuests::refresh()
{
    if (isPanelClosing()) return;
    root.show(!client.guide().isPresent() && !client.user.isWorldEnded);
    if (m_chosen == priestessAdvisor) m_priestess.Update();
    QVariantList advisors;
    for (const auto type : kAdvisors) advisors << describe(type);
    root.setIfDifferent("advisors", advisors);
    const int numCompleted = client.quests.GetTotalNumQuestsCollectable();
    root.set("news", ui::bubbleText(numCompleted));
    // The fourth advisor is the priestess.
    root.set("priestessNews", client.quests.ShouldShow4thAdvisorCollectionPip() ? "!" : "");
    // Each refresh gets here, but the interval limits the requests: with the list open, about 30
    // timed refreshes pass for one request.
    client.quests.refreshCounts(m_chosen != none ? kRefreshWhileOpen : kRefreshWhileClosed);
    showLines();
    showNextQuest();
}

// Prizes come before mere presence. If only combatQuests has a completed quest, it opens although
// buildQuests comes before it; without any prize, the first advisor with quests opens. The
// priestess is the fallback because her button is always shown.
ui::AdvisorMenuButtonType PnlQuests::GetFirstClickableAdvisor() const
{
    if (countNotifications(priestessAdvisor) > 0) return priestessAdvisor;
    for (const auto type : kAdvisorsWithQuests)
        if (countNotifications(type) > 0) return type;
    for (const auto type : kAdvisorsWithQuests)
        if (isShown(type)) return type;
    return priestessAdvisor;
}

// Closing only resets m_chosen. The next opening therefore counts as a change in
// PressAdvisorMenuButton(), even if it picks the same advisor, and the list is filled anew.
void PnlQuests::OpenCloseAdvisorsPanel()
{
    const bool opens = m_chosen == none;
    if (opens) {
        PressAdvisorMenuButton(GetFirstClickableAdvisor());
        for (const char* name : kPanelsAtSamePlace)
            if (auto* panel = canvas.findOpen(name)) panel->FadeAwayAndDestroyPanel();
    } else {
        m_chosen = none;
    }
    root.set("isOpen", opens);
    refresh();
}

void PnlQuests::TryToCloseAdvisorsPanel()
{
    if (m_chosen != none) OpenCloseAdvisorsPanel();
}

void PnlQuests::PressAdvisorMenuButton(ui::AdvisorMenuButtonType type)
{
    // A second press on the same advisor ends here. From this line on m_chosen is the new page,
    // which lines() and refresh() below rely on.
    if (!setIfDifferent(m_chosen, type)) return;
    root.set("selectedIndex", toInt(type));
    root.set("title", titleOf(type));
    if (type != priestessAdvisor) m_lines.showAnew(lines());
    refresh();
    if (type != priestessAdvisor) scrollToCompleted();
}

// Requires an advisor with quests in m_chosen; for none or the priestess, branchOf() would give a
// number that is no branch.
std::vector<QuestLineRow> PnlQuests::lines() const
{
    return questLineRows(client, client.quests.getQuestDisplayData(branchOf(m_chosen)));
}

/// Scrolls to the first completed quest, which may be out of view.
void PnlQuests::scrollToCompleted()
{
    const auto rows = lines();
    if (const auto* completed = findWhere(rows, &QuestLineRow::isDone)) m_lines.pulse(completed->id);
}

void PnlQuests::showLines()
{
    if (isListOpen()) m_lines.show(lines());
}

/// Shows one quest beside the closed column: a completed one, or the one closest to completion that the player's rank
/// allows. A completed quest comes after those in progress if the stores have no room for its prize.
void PnlQuests::showNextQuest()
{
    std::vector<ClientQuestState> candidates;
    for (const auto type : kAdvisorsWithQuests)
        for (const ClientQuestState& state : client.quests.getQuestDisplayData(branchOf(type)))
            if (!state.hidden) candidates.push_back(state);
    // 2 for a completed quest, or 0 if a part of its prize would be lost. For other quests the progress from 0 to 1,
    // less 1 if something else has to be done first.
    const auto nearness = [this](const ClientQuestState& state) {
        // A completed quest whose prize fits gets 2 and ranks above every quest in progress. One
        // that is a quarter done gets 0.25, or -0.75 if the player's rank is too low, and a
        // completed one with losses gets 0, which lies between them.
        if (state.canAdvance) return client.quests.lossesOf(*state.questItem).empty() ? 2.0 : 0.0;
        const QuestObstacle obstacle = obstacleOf(client, *state.questItem);
        const bool isOutOfReach = obstacle.rank > 0 || obstacle.highestRank > 0 || obstacle.isBeyondIsland;
        return state.progress() - (isOutOfReach ? 1 : 0);
    };
    const auto next = std::ranges::max_element(candidates, {}, nearness);
    // The quest would cover the build menu, or the buttons around a building or legion.
    const bool isInTheWay = std::ranges::any_of(std::array{"PnlBuild", "PnlBuildingRadialUI", "EntitySelectedCanvas"},
                                                [this](const char* name) { return canvas.find(name); });
    // Tests for end() before reading the element, and the line below reads it only if a quest was
    // kept. The pointer leads to the quest itself, since the candidates are gone after the return.
    m_nextQuest = next == candidates.end() || isInTheWay ? nullptr : next->questItem;
    const QVariant shown = m_nextQuest ? QVariant(ui::valuesOf(questLineRows(client, {*next}).front())) : QVariant();
    root.setIfDifferent("nextQuest", shown);
}

void PnlQuests::tapNextQuest()
{
    if (!m_nextQuest) return;
    // Taken before the list opens, because opening refreshes the panel and may put another quest
    // into m_nextQuest.
    const QuestItem& quest = *m_nextQuest;
    if (root.value("nextQuest").toMap()["isDone"].toBool()) return claim(quest);
    if (m_chosen == none) OpenCloseAdvisorsPanel();
    // Opening may have picked another advisor, such as one with a prize; this turns to the quest's
    // own page.
    PressAdvisorMenuButton(buttonOf(quest.branch));
}

// ---- Prizes

/// Describes the cards of the prize that are played at once.
static std::string listCardsPlayedAtOnce(Client& client, const QuestItem& quest)
{
    std::string list;
    for (const QuestPrizeItem& prize : quest.prizes) {
        // For goods this number is no card, so the type of the prize is tested before check() gets
        // to use it.
        const auto type = Cards(prize.prizeItem);
        // One that would replace another card in play stays in the player's hand.
        if (prize.prizeType != Quest_Prize_Type::InstantPlayCard ||
            client.check<PlayCard>({.cardType = type}) != kAccepted)
            continue;
        const CardDefinitionData& card = *getCardDefinition(type);
        list += "\n" + headingOf(card) + "\n" + GetCardDescriptionString(card);
    }
    return list;
}

/// Asks first if a part of the prize would be lost for lack of room, then if the time of a card would begin.
void PnlQuests::claim(const QuestItem& quest)
{
    // The questions may be answered long after claim() has returned. The quest is held by
    // reference and must outlive them, while the text about the cards is a copy.
    const Action complete = [this, &quest] { CompleteQuest(quest); };
    const Action askAboutCards = [this, complete, playedCards = listCardsPlayedAtOnce(client, quest)] {
        if (playedCards.empty()) return complete();
        ui::CreateQuestionPanel(*this, {.heading = key_ClaimPrize(),
                                        .message = Loc::Quests::key_PrizePlaysCard() + "\n" + playedCards,
                                        .answers = {{key_ClaimPrize(), complete}, {key_Cancel()}},
                                        .advisor = AdvType::sntr});
    };
    // Each question carries the next step as its answer: a prize with losses and cards asks twice,
    // one with neither is claimed without a question.
    const auto losses = client.quests.lossesOf(quest);
    if (losses.empty()) return askAboutCards();
    ui::CreateQuestionPanel(*this,
                            ui::questionAboutLostGoods(key_WarningAboutLossOfQuestRewards(), losses, askAboutCards));
}

void PnlQuests::CompleteQuest(const QuestItem& quest)
{
    // The losses are worked out here, before the request is made, because the stores may have
    // changed by the time the reply arrives.
    client.quests.advanceQuest(quest, lifetime,
                               [this, &quest, losses = client.quests.lossesOf(quest)](bool hasPlayedCards) {
                                   refresh();
                                   if (isListOpen()) scrollToCompleted();
                                   ShowRewardScreenFromCompletedQuest(quest, losses, hasPlayedCards);
                               });
}

/// Shows what the player has received, without the losses. `hasPlayedCards`: cards that play themselves have taken
/// effect.
void PnlQuests::ShowRewardScreenFromCompletedQuest(const QuestItem& quest, const std::vector<Loss>& losses,
                                                   bool hasPlayedCards) const
{
    // Starts from the full prize. Of 100 wood with 30 lost, 70 remain; with all 100 lost, the
    // entry falls to 0 and is erased.
    ui::Reward reward = rewardOf(quest, /*justShowRewards=*/false);
    for (const Loss& loss : losses)
        for (auto& good : reward.goods)
            if (good.commodity == loss.commodity) good.amount -= loss.amount;
    std::erase_if(reward.goods, [](const auto& good) { return good.amount < 1; });
    if (reward.goods.empty() && reward.cards.empty()) return;
    // Can only clear the mark: a card meant for the hand stays unmarked even if others were
    // played.
    for (auto& card : reward.cards) card.isPlayedAtOnce &= hasPlayedCards;
    reward.onClosed = lifetime.guard([this, goods = reward.goods] { animatePrizes(goods); });
    canvas.to<ui::ways::Store>().OpenRewardPanel(reward);
}

void PnlQuests::animatePrizes(const std::vector<ui::Reward::Good>& goods) const
{
    const QQuickItem* window = root.get()->window()->contentItem();
    constexpr double kDistance = 60;
    QPointF start(window->width() / 2, window->height() * 0.45);
    // In a window 1000 wide, the first good starts at x = 500, the second at 560 and the third at
    // 620.
    for (const auto& [commodity, amount] : goods) {
        canvas.flights().GoToUIAnimation(commodity, amount, start);
        start.rx() += kDistance;
    }
}
