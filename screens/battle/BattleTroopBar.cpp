/*
 * Keeps a row of cards, one for each cohort that can be placed in the battle, and remembers which
 * is selected. The cards are built once for a set of cohorts, and `update` then brings them up to
 * date from the battle's data. The selection is stored as a cohort's ID and is checked against the
 * current data whenever it is read.
 */
#include "screens/battle/BattleTroopBar.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/battle/ClientBattles.h"
#include "loc/ArmyTexts.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Tooltips.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"

#include <algorithm>
#include <cmath>

// Rebuilds the row and drops the selection. Cards are added in the order of the groups, which
// `update` relies on to match them by index.
void BattleTroopBar::AddCohortCards()
{
    m_row.clear();
    m_cards.clear();
    m_selected.reset();
    for (const CohortPlacementGroup& group : m_battles.cohortPlacementGroups()) {
        const ui::Item item = m_row.add();
        item.set("sprite", ui::GetTroopPicture(group.troopType));
        const int price = m_battles.priceOf(group);
        if (price > 0) item.set("price", ui::amountWithIcon(Commodities::fakeCoin, price));
        item.punch(0.2, 0.5s);
        const ui::Button button(item);
        // Captures the ID rather than the group, as the click comes long after this loop.
        button.onClick([this, cohortID = group.cohortID] {
            select(cohortID);  // a second tap on the selected card keeps it selected
            onSelect();
        });
        m_cards.push_back({button, group.cohortID});
    }
}

bool BattleTroopBar::canPlace(const CohortPlacementGroup& group) const
{
    return !group.placed && m_battles.CanPlaceTroop();
}

std::string BattleTroopBar::explain(const CohortPlacementGroup& group) const
{
    using namespace Loc::Tooltips;
    // The order matters: a cohort that has gone home gets this text even if it also counts as
    // placed.
    if (group.hasGoneHome()) return Loc::Battles::key_CohortHasGoneHome();
    if (group.placed) return key_BattleUICohortFights();
    // Placed cohorts are already dealt with, so this means that the battle accepts no troops at
    // present.
    if (!canPlace(group)) return key_BattleUICohortWaits();
    const bool isLegate = group.cohortID == battle::kCaptain;
    // The legate needs a text only to explain the price.
    return isLegate && m_battles.priceOf(group) > 0 ? key_BattleUILegateBody() : key_BattleUICohortsBody();
}

void BattleTroopBar::update()
{
    const std::vector<CohortPlacementGroup>& groups = m_battles.cohortPlacementGroups();
    // Cards and groups no longer match by index until the cards are built again.
    if (groups.size() != m_cards.size()) return;
    for (size_t i = 0; i < groups.size(); ++i) {
        const CohortPlacementGroup& group = groups[i];
        Card& card = m_cards[i];
        // Rounded up, so a health of 0.004 still gives 1.
        const int percent = int(std::ceil(group.health() * 100));  // 0 only if all are dead
        const Shown values{.troopsAlive = group.troopsAlive,
                           .health = group.placed ? percent : -1,
                           .hasGoneHome = group.hasGoneHome(),
                           .isEnabled = canPlace(group),
                           .isChosen = m_selected == card.cohortID};
        // Skips cards whose values are unchanged. What is set below therefore only reaches the
        // card when one of these values changes.
        if (!setIfDifferent(card.shown, values)) continue;
        card.button.set("count", QString::number(values.troopsAlive));
        card.button.set("hasAllTroops", values.troopsAlive == group.maxTroops);
        card.button.set("health", values.health / 100.0);
        card.button.set("hasGoneHome", values.hasGoneHome);
        card.button.set("hasFallen", group.placed && !group.isAlive());
        card.button.setHint(GetTroopNameLocalized(group.troopType), explain(group));
        card.button.set("chosen", values.isChosen);
        card.button.enable(values.isEnabled);
    }
}

// Returns null without a selection, and also while the selected cohort can't be placed. The
// selection itself is kept, so the card can still look chosen.
const CohortPlacementGroup* BattleTroopBar::TroopCardSelected() const
{
    const auto& groups = m_battles.cohortPlacementGroups();
    const auto* found = m_selected ? findIn(groups, *m_selected, &CohortPlacementGroup::cohortID) : nullptr;
    return found && canPlace(*found) ? found : nullptr;
}

// An empty value deselects. This doesn't call `onSelect`; only a click on a card does.
void BattleTroopBar::select(std::optional<int> cohortID) { m_selected = cohortID; }

// Searches once around the row, beginning with the selected card: with five cohorts and index 3
// selected, the order is 3, 4, 0, 1, 2. A cohort that was just placed is passed over, but one that
// can still be placed stays selected. If none can be placed, nothing is selected.
void BattleTroopBar::SelectNextAvailableTroopCard()
{
    const auto& groups = m_battles.cohortPlacementGroups();
    const int selectedIndex = m_selected ? indexIn(groups, *m_selected, &CohortPlacementGroup::cohortID) : -1;
    // Cleared only after the index was read, as the loop runs until a selection is set.
    m_selected.reset();
    for (size_t i = 0; i < groups.size() && !m_selected; ++i) {
        const CohortPlacementGroup& group = groups[(size_t(std::max(0, selectedIndex)) + i) % groups.size()];
        if (canPlace(group)) m_selected = group.cohortID;
    }
}
