#pragma once

#include "screens/profile/MainResearch.h"
#include "screens/profile/ResearchChoice.h"
#include "ui/BehaviourPanel.h"

/// The research panel: the current research with its queue, and a list of all researches.
class BehaviourPnlResearch : public ui::Panel<"profile/BehaviourPnlResearch"> {
public:
    using Panel::Panel;
    void Init();

    void ViewAllResearches() { showList(ui::researchListViewMode::normal); }
    void ViewCompletedResearches() { showList(ui::researchListViewMode::completedResearches); }
    /// Opens the list and scrolls to this research.
    void showResearch(Researches research);

private:
    void showMain();
    void showList(ui::researchListViewMode mode, ResearchCategoryType category = ResearchCategoryType::None);
    void openCards();
    void refresh();

    Item m_mainPage{content, "pnlMainResearch"};
    Item m_listPage{content, "pnlResearchList"};
    Button btnClickToResearch{m_mainPage, "btnClickToResearch"};
    Button m_completed{m_mainPage, "btnCompletedResearches"};
    Button btnCards{m_mainPage, "btnCards"};
    MainResearch m_main{m_mainPage, *this, [this] { ViewAllResearches(); }};
    ResearchChoice m_list{m_listPage, client, heading, [this] { showMain(); }};
};
