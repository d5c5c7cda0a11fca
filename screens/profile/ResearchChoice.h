#pragma once

#include "client/profile/ResearchOffers.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

class Client;

/// The page of the research panel with all researches by category: those that can be studied, or those that are
/// completed.
class ResearchChoice {
public:
    /// `onStarted` is called when a research has been sent to the server.
    ResearchChoice(const ui::Item& page, Client& client, const ui::Label& heading, ui::Action onStarted);

    void SetViewMode(ui::researchListViewMode mode);
    /// Shows a category; `None` is the last one that was shown.
    void show(ResearchCategoryType category = ResearchCategoryType::None);
    void refresh();
    void CenterToResearch(Researches research) const { m_list.pulse(toInt(research)); }

    // Unused part of the agreed interface:
    /// Returns the tab of a category, for hints that point to it.
    ui::Button GetResearchCategoryToggle(ResearchCategoryType category) const;

private:
    void SetupUpdateCategories();
    std::vector<ResearchOffer> offers() const;
    /// Sorts the offers as the list shows them, since the player may be about to tap one.
    std::vector<ResearchOffer> inShownOrder(std::vector<ResearchOffer> offers) const;

    Client& m_client;
    const ui::Action m_onStarted;
    ui::Item m_page;
    ui::Label m_heading;
    ui::TabSystem m_tabs{m_page, "pnlTabs"};
    ui::Rows<ResearchOffer> m_list{m_page, "MaskSubPanel"};
    ui::researchListViewMode viewMode{};
    ResearchCategoryType lastCategory = ResearchCategoryType::None;  // the category that is shown
    Researches m_lastStarted{};                                      // the research begun since the list was shown
};
