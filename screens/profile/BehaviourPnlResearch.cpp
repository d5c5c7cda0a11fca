/*
 * Switches one panel between a main page and a list of researches, and can open the store's cards
 * over it. showMain() and showList() each set "showsList" and the back button together and then
 * call refresh(), so the two must stay in step. refresh() updates the points on both pages but
 * only the content of the page on show. It also runs when research, balances or cards change.
 */
#include "screens/profile/BehaviourPnlResearch.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/ResearchRules.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

using namespace Loc::General;
using namespace Loc::Tooltips;
using ui::researchListViewMode;

void BehaviourPnlResearch::Init()
{
    btnClickToResearch.setText(key_ViewResearches());
    btnClickToResearch.onClick([this] { ViewAllResearches(); });
    m_completed.setText(key_ResearchPanelCompletedResearchesTitle());
    m_completed.setHint(key_ResearchPanelCompletedResearchesBody());
    m_completed.onClick([this] { ViewCompletedResearches(); });
    // The way to the cards may be empty. Then the button is hidden, so openCards() isn't called
    // without a target.
    btnCards.show(bool(canvas.to<ui::ways::Store>().OpenCardsPanel));
    btnCards.setText(key_ResearchPanelResearchRelatedCardsTitle());
    btnCards.setHint(key_ResearchPanelResearchRelatedCardsBody());
    btnCards.onClick([this] { openCards(); });
    for (const Item& page : {m_mainPage, m_listPage})
        Button(page, "imgResearchPointsContainer")
            .setHint(key_ResearchPanelResearchPointsTitle(), key_ResearchPanelResearchPointsBody());
    SetBackButtonListener([this] { showMain(); });
    onChange({Topic::Research, Topic::Balances, Topic::Cards}, [this] { refresh(); });
    showMain();
}

void BehaviourPnlResearch::showMain()
{
    heading.setText(key_Research());
    root.set("showsList", false);
    ShouldShowBackButton(false);
    refresh();
}

void BehaviourPnlResearch::showList(researchListViewMode mode, ResearchCategoryType category)
{
    m_list.SetViewMode(mode);
    root.set("showsList", true);
    ShouldShowBackButton(true);
    m_list.show(category);
    refresh();
}

void BehaviourPnlResearch::showResearch(Researches research)
{
    if (research == Researches::NONE) return ViewAllResearches();
    // Some researches can't be started by themselves, as they start together with another one. Until then, the list has
    // only that one.
    if (getResearchLevel(client.user.researches, research) < 1) {
        research = getResearchThatOpens(research);
        if (client.research.ResearchIsInProgress(research)) return showMain();  // it isn't in the list any more
    }
    // The category is taken after the replacement above, so the list opens on the category that
    // holds the research it scrolls to.
    showList(researchListViewMode::normal, GetResearchCategory(research));
    m_list.CenterToResearch(research);
}

void BehaviourPnlResearch::refresh()
{
    for (const Item& page : {m_mainPage, m_listPage})
        Label(page, "imgResearchPointsContainer/txtResearchPoints")
            .setText(QString::number(client.user.researchPoints));
    // The branch depends on the page that is shown, so showMain() and showList() set "showsList"
    // before they call refresh().
    if (m_listPage.isShown()) m_list.refresh();
    else m_main.UpdateDisplay();
}

void BehaviourPnlResearch::openCards()
{
    // The panel is only hidden, so goBack can show the same one again. It then refreshes. Both
    // callbacks use this panel and are therefore bound to its lifetime.
    HidePanel();
    const auto goBack = [this] {
        UnHidePanel();
        refresh();
    };
    const auto closeBoth = [this] { FadeAwayAndDestroyPanel(); };
    canvas.to<ui::ways::Store>().OpenCardsPanel(CardCategories::Research, lifetime.guard(goBack),
                                                lifetime.guard(closeBoth));
}
