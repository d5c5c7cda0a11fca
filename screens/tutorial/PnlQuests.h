#pragma once

#include "screens/tutorial/QuestRows.h"
#include "screens/tutorial/WomanAdvisorPanel.h"
#include "ui/BehaviourPanel.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/Rows.h"

/// The advisors at the left edge of the player's city. Three of them have lists of quests; the priestess has command
/// points for goods that other citizens have collected.
class PnlQuests : public ui::Panel<"tutorial/PnlQuests"> {
public:
    using Panel::Panel;
    void Init();

    void OpenCloseAdvisorsPanel();
    void TryToCloseAdvisorsPanel();
    void PressAdvisorMenuButton(ui::AdvisorMenuButtonType type);

private:
    void refresh();
    std::vector<QuestLineRow> lines() const;
    void scrollToCompleted();
    void showLines();
    void showNextQuest();
    void tapNextQuest();
    QVariantMap describe(ui::AdvisorMenuButtonType type) const;
    bool canClaimFromPriestess() const;
    int countNotifications(ui::AdvisorMenuButtonType type) const;
    bool isShown(ui::AdvisorMenuButtonType type) const;
    /// Returns the advisor whose page opens first, if possible one with a prize.
    ui::AdvisorMenuButtonType GetFirstClickableAdvisor() const;
    /// Returns whether the list of an advisor with quests is open. In the enumeration, these follow the priestess.
    bool isListOpen() const { return m_chosen > ui::AdvisorMenuButtonType::priestessAdvisor; }

    void claim(const QuestItem& quest);
    void CompleteQuest(const QuestItem& quest);
    void ShowRewardScreenFromCompletedQuest(const QuestItem& quest, const std::vector<Loss>& losses,
                                            bool hasPlayedCards) const;
    void animatePrizes(const std::vector<ui::Reward::Good>& goods) const;

    Item m_list{root, "QuestsList"};
    ui::Rows<QuestLineRow> m_lines{m_list, "ViewportAndScrollbar"};
    WomanAdvisorPanel m_priestess{*this, Item(m_list, "WomanAdvisorPanel")};

    const QuestItem* m_nextQuest = nullptr;  // the quest beside the closed column
    bool m_isCovered = false;                // another panel lies at the same place
    ui::AdvisorMenuButtonType m_chosen = ui::AdvisorMenuButtonType::none;
};
