/*
 * Shows researches by category and sends the one that the player taps to the server. show()
 * settles the category, rebuilds the tabs and fills the list, and a tap on a tab leads back to it.
 * `lastCategory` and `viewMode` decide what offers() returns. A tap on an offer leaves its
 * research in `m_lastStarted`, where the next show() picks it up to scroll to it. SetViewMode()
 * changes nothing on the screen by itself and needs a show() after it.
 */
#include "screens/profile/ResearchChoice.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerResearch.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/StartResearch.h"
#include "model/rules/ResearchRules.h"
#include "ui/IconNames.h"

using namespace Loc::General;
using namespace Loc::Tooltips;
using ui::researchListViewMode;
using enum ResearchCategoryType;

namespace {

struct Category {
    ResearchCategoryType type;
    const char* sprite;
    TextFunction name;
    TextFunction completed;  // heading of the completed researches
    TextFunction hint;
};
// The order is that of the tabs: SetupUpdateCategories() adds them in this order, and show() uses
// the index found here as the tab's number. A category passed to show() must have an entry, as the
// index is used without a test.
constexpr Category categoriesToShow[] = {
    {Resources, "IcnResourceSelect", key_ForumStorage, key_completedResearch_ForumStorage,
     key_ResearchPanelForumStorageResearchesBody},
    {Services, "IcnServices", key_Services, key_completedResearch_Services, key_ResearchPanelServicesResearchesBody},
    {Production, "IcnExtractors", key_Production, key_completedResearch_Production,
     key_ResearchPanelProductionResearchesBody},
    {Army, "IcnBarracks", key_Army, key_completedResearch_Army, key_ResearchPanelArmyResearchesBody},
    {Defence, "IcnFort", key_Forts, key_completedResearch_Forts, key_ResearchPanelFortResearchesBody},
    {City, "IcnCity", key_City, key_completedResearch_City, key_ResearchPanelCityResearchesBody},
    {Gods, "IcnGods", key_Gods, key_completedResearch_Gods, key_ResearchPanelSenateResearchesBody},
};

}

ResearchChoice::ResearchChoice(const ui::Item& page, Client& client, const ui::Label& heading, ui::Action onStarted)
    : m_client(client),
      m_onStarted(std::move(onStarted)),
      m_page(page),
      m_heading(heading)
{
    m_list.setEmptyText(key_AllResearchesComplete());
    m_list.onTap([this](const ResearchOffer& offer) {
        if (offer.isDone) return;
        const StartResearchParams request{.researchType = Researches(offer.id)};
        // The research is noted only if the request went out, and before `m_onStarted` runs,
        // because that action may call show(), which reads it.
        if (!m_client.act<StartResearch>(request)) return;
        m_lastStarted = request.researchType;
        m_onStarted();
    });
}

void ResearchChoice::SetViewMode(researchListViewMode mode)
{
    // `None` also makes refresh() do nothing until show() has filled the list for the new mode.
    if (setIfDifferent(viewMode, mode)) lastCategory = None;  // the other list begins with its first category
}

void ResearchChoice::show(ResearchCategoryType category)
{
    // The first call without a category gives `Resources`. After `Army` was shown, the same call
    // gives `Army` again.
    if (category == None) category = lastCategory == None ? Resources : lastCategory;
    // This has to come before offers(), which reads `lastCategory`. After a change of mode
    // `lastCategory` is `None`, so the category counts as another one and the new list isn't
    // sorted by the rows of the old one.
    const bool isOtherCategory = setIfDifferent(lastCategory, category);
    SetupUpdateCategories();
    const int tab = indexIn(categoriesToShow, category, &Category::type);
    m_tabs.SetTabPressed(tab);
    const Category& shown = categoriesToShow[tab];
    m_heading.setText(viewMode == researchListViewMode::normal ? shown.name() : shown.completed());
    if (isOtherCategory) m_list.showAnew(offers());
    else m_list.show(inShownOrder(offers()));
    // The next level of the research that was just begun may stand at another place of the list. Scroll there, unless
    // the player's rank is too low for that level.
    const Researches started = std::exchange(m_lastStarted, Researches::NONE);
    if (started == Researches::NONE) return;
    // The queue is counted in, so that the level just begun is taken as done and the rank is that
    // of the level after it.
    const int rankOfNextLevel = getResearchRankRequired(m_client.research.ResearchListPlusQueue(), started);
    if (rankOfNextLevel <= m_client.user.rank) CenterToResearch(started);
}

void ResearchChoice::refresh()
{
    // Nothing has been shown yet in this mode, so there is no list to bring up to date.
    if (lastCategory == None) return;
    SetupUpdateCategories();
    m_list.show(inShownOrder(offers()));
}

std::vector<ResearchOffer> ResearchChoice::inShownOrder(std::vector<ResearchOffer> offers) const
{
    const ui::RowsModel& shown = ui::RowsModel::of(m_list);
    // If the list shows 7, 3, 9 and the offers are now 3, 5, 7, their places are 1, -1 and 0,
    // which gives 7, 3, 5. The sort is stable, so several new offers keep the order in which
    // offers() returned them.
    std::ranges::stable_sort(offers, {}, [&shown](const ResearchOffer& offer) {
        // New entries have -1, which becomes the largest number: they come last.
        return unsigned(shown.indexOf(QString::number(offer.id)));
    });
    return offers;
}

std::vector<ResearchOffer> ResearchChoice::offers() const
{
    std::vector<ResearchOffer> offers = viewMode == researchListViewMode::normal
                                            ? researchOffers(m_client.user, m_client.research, lastCategory)
                                            : completedResearches(m_client.user, lastCategory);
    for (ResearchOffer& offer : offers) {
        offer.sprite = ui::GetResearchImage(Researches(offer.id), offer.level);
        const std::string goods = ui::GetComIcon(Commodities(offer.commodity));
        // Effects that already have a picture keep it. The others are given the icon of the
        // offer's commodity.
        for (size_t i = 1; i < offer.effects.size(); ++i)  // the first entry is the level, which has no picture
            if (offer.effects[i].sprite.empty()) offer.effects[i].sprite = goods;
    }
    return offers;
}

void ResearchChoice::SetupUpdateCategories()
{
    const bool isNormal = viewMode == researchListViewMode::normal;
    std::vector<ui::TabSystem::Entry> tabs;
    for (const Category& category : categoriesToShow) {
        // No value means an empty list, 0 that the player's rank is too low for all its researches.
        const std::optional<int> count = isNormal ? countOffers(m_client.user, m_client.research, category.type)
                                                  : countCompleted(m_client.user, category.type);
        const std::optional<int> nextRank = rankOfNextResearch(m_client.research, category.type);
        std::string reason;
        // A count of 0 is still a value, so such a tab gets no reason. In the normal mode a
        // missing count has two causes: a later rank opens more, or nothing is left to study.
        if (!count) {
            if (!isNormal) reason = key_NothingResearchedYet();
            else if (nextRank) reason = fill(key_UnlocksAtRank(), {std::to_string(*nextRank)});
            else reason = key_AllResearchesComplete();
        }
        // The category's type is copied into the action, which runs long after this loop. If the
        // list is empty but rank 12 opens another research, the tab names that rank and isn't
        // marked as done.
        tabs.push_back({.text = category.name(),
                        .action = [this, type = category.type] { show(type); },
                        .sprite = category.sprite,
                        .count = ui::bubbleText(count.value_or(0)),
                        .reason = reason,
                        .hint = category.hint(),
                        .isDone = isNormal && !count && !nextRank});
    }
    m_tabs.Setup(tabs);
}

// Unused part of the agreed interface:

ui::Button ResearchChoice::GetResearchCategoryToggle(ResearchCategoryType category) const
{
    // The tabs are set up by SetupUpdateCategories(), so show() has to run before this.
    return m_tabs.tab(indexIn(categoriesToShow, category, &Category::type));
}
