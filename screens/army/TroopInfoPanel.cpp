/*
 * Shows one troop page at a time, with two arrows to move through the list. Init keeps a copy of
 * the pages and turnPages does all the moving: it changes the index, has Setup fill in the page
 * and hides the arrow that leads nowhere.
 */
#include "screens/army/TroopInfoPanel.h"

#include "base/Share.h"
#include "loc/ArmyTexts.h"
#include "loc/Labels.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "model/rules/Troops.h"
#include "screens/army/TroopInfo.h"
#include "ui/IconNames.h"

#include <algorithm>

void TroopInfoPanel::Init(const std::vector<Page>& pages, int firstShown)
{
    m_pages = pages;
    // `pages` needs at least one entry, or the upper limit would be -1, below the lower one. An
    // index of -1 opens the first page.
    m_pageIndex = std::clamp(firstShown, 0, int(pages.size()) - 1);
    m_previous.onClick([this] { turnPages(-1); });
    m_next.onClick([this] { turnPages(1); });
    // Turning by 0 draws the first page and sets both arrows.
    turnPages(0);
}

void TroopInfoPanel::turnPages(int number)
{
    m_pageIndex = std::clamp(m_pageIndex + number, 0, int(m_pages.size()) - 1);
    Setup(m_pages[m_pageIndex]);
    m_previous.show(m_pageIndex > 0);
    m_next.show(m_pageIndex + 1 < int(m_pages.size()));
}

void TroopInfoPanel::Setup(const Page& page)
{
    const TroopInfo info = troopInfo(page.troop, page.level);
    m_name.setText(GetTroopNameLocalized(page.troop));
    m_description.setText(GetTroopDescriptionLocalized(page.troop));
    m_picture.setSprite(ui::GetTroopPicture(page.troop));
    m_category.setText(withColon(Loc::Battles::key_Type(), GetTroopTypeLocalized(info.category)));
    m_categoryIcon.setSprite(ui::GetTroopEntTypeSprite(info.category));
    m_progress.setFill(shareOf(page.level, info.maxLevel));
    // Level 0 means not researched, so the bar carries no text.
    m_progress.setText(page.level > 0 ? levelText(page.level) : Text());
    QVariantList stats;
    for (const TroopInfo::Stat& stat : info.stats)
        stats << QVariantMap{{"sprite", Text(ui::GetTroopStatTypeSprite(stat.type))},
                             {"label", Text(stat.label)},
                             {"value", Text(stat.value)}};
    root.set("stats", stats);
}
