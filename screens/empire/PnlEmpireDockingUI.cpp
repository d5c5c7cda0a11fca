/*
 * Shows the armies docked at one place and the buttons for the chosen one. Init stores the place
 * and side, and later news calls refresh, which reads the list anew, updates the filters, applies
 * the current filter and finds the chosen army again by its ID. Both refresh and a tap on a row
 * end in choose, which keeps a copy of the row in m_chosen and prepares the attack button. The
 * button actions look the mover up again by that ID, since it may have left in the meantime.
 */
#include "screens/empire/PnlEmpireDockingUI.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/battle/CityAttackChoice.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/PlacesInDanger.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PlacePage.h"
#include "screens/empire/PnlEmpireLegion.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Profile.h"

#include <algorithm>

using namespace Loc::General;
using ui::EnemyFilterTypes;

void PnlEmpireDockingUI::Init(int64_t shardID, bool hostile)
{
    m_shardID = shardID;
    m_hostile = hostile;
    heading.setText(hostile ? key_DockedHostileArmies() : key_DockedFriendlyArmies());
    root.set("isHostile", hostile);
    // The options start with "all", so index 0 becomes -1, index 1 becomes 0 and index 2 becomes
    // 1. The order of the options in showFilters must match the enum.
    m_filters.onTap([this](int index) {
        m_filter = EnemyFilterTypes(index - 1);  // the first option shows all
        refresh();
    });
    m_armies.onTap([this](const ArmyRow& army) { choose(army); });
    m_info.setText(key_Info());
    m_info.onClick([this] {
        if (const auto army = client.empire.movers.find(m_chosen.id))
            canvas.to<ui::ways::Profile>().OpenPlayer(army->userID);
    });
    m_orders.setText(Loc::EmpireMap::key_GiveOrders());
    m_orders.onClick([this] {
        // The ID is copied before this panel starts to close, as the next panel needs it.
        const int64_t moverID = m_chosen.id;
        FadeAwayAndDestroyPanel();
        canvas.open<PnlEmpireLegion>(moverID);
    });
    m_attack.setText(key_LaunchAttack());
    m_attack.onPay([this] { launchAttack(); });
    onChange({Topic::Empire, Topic::Legions}, [this] { refresh(); });
    // The list shows which barbarians are locked in a battle. The empire's file tells it, too, but later.
    if (client.things.places.areBarbariansAt(shardID, client.serverClock.getCurrentSystemTime()))
        refreshTargetTimers(client, shardID, lifetime);
    // The choice must be made before refresh, which looks for m_chosen in the list and clears it
    // if it isn't there. Only the first army is considered.
    const std::vector<ArmyRow> armies = listArmies(client, shardID, hostile);
    if (!hostile && !armies.empty() && armies.front().isOwn) m_chosen = armies.front();  // ready for orders
    refresh();
}

/// Disables the filters that no army matches. When a filter is enabled or disabled, all armies are shown again.
void PnlEmpireDockingUI::showFilters(const std::vector<ArmyRow>& armies)
{
    // Whatever isn't barbarian counts as a legion. With 3 armies of which 1 is barbarian, both
    // kinds exist; with 3 of 3, hasLegions is false.
    const auto numBarbarians = size_t(std::ranges::count_if(armies, &ArmyRow::isBarbarian));
    const Kinds kinds{.hasBarbarians = numBarbarians > 0, .hasLegions = numBarbarians < armies.size()};
    // Both flags start as false, but refresh never passes an empty list, so the first call always
    // goes on to set the options.
    if (!setIfDifferent(m_shownKinds, kinds)) return;
    m_filters.setOptions({{.text = Loc::EmpireMap::key_All()},
                          {.text = key_Barbarian(),
                           .sprite = "tokenBarbarians",
                           .reason = kinds.hasBarbarians ? Text() : Text(Loc::Error::key_NoBarbariansToFilterInList())},
                          {.text = Loc::EmpireMap::key_Legions(),
                           .sprite = "IcnBarracks",
                           .reason = kinds.hasLegions ? Text() : Text(Loc::Error::key_NoLegionsToFilterInList())}});
    m_filters.select(0);
    m_filter = EnemyFilterTypes::none;
}

void PnlEmpireDockingUI::refresh()
{
    std::vector<ArmyRow> armies = listArmies(client, m_shardID, m_hostile);
    // This is tested before filtering, so the panel closes only when the place itself has no more
    // armies on this side.
    if (armies.empty()) return FadeAwayAndDestroyPanel();  // all have left
    // This comes before the filter is applied, because it may reset m_filter. Otherwise a filter
    // for a kind that has just left would empty the list.
    showFilters(armies);
    if (m_filter != EnemyFilterTypes::none)
        std::erase_if(armies, [this](const ArmyRow& army) {
            return army.isBarbarian != (m_filter == EnemyFilterTypes::barbarian);
        });
    // The search runs on the filtered list, so a filter that hides the chosen army also ends its
    // selection. `chosen` points into `armies`, so choose must copy it before the list is moved
    // away below.
    const auto* chosen = findIn(armies, m_chosen.id, &ArmyRow::id);
    choose(chosen ? *chosen : ArmyRow());  // none is chosen after the chosen army has left
    m_armies.show(std::move(armies));
}

void PnlEmpireDockingUI::choose(const ArmyRow& army)
{
    m_chosen = army;
    root.set("army", ui::valuesOf(m_chosen));
    updateAttack();
}

/// Prepares the button that attacks the chosen army, or that sends a legion to barbarians if the player has none there.
void PnlEmpireDockingUI::updateAttack()
{
    const auto target = client.empire.movers.find(m_chosen.id);
    if (!target || m_chosen.isOwn) return;
    // Without a legion of the player there, the button offers a march. This needs the map, which
    // sends the legion.
    if (m_chosen.isBarbarian && findAttackers(client, *target).empty() && EmpireMap::of(canvas)) {
        m_attack.setText(Loc::Tooltips::key_LegionUIMarchTitle());
        m_attack.setHint(
            adviseOnBarbarians(client.things.places, m_shardID, client.serverClock.getCurrentSystemTime()));
        return m_attack.setReason(legionOfSelectedCity(client) ? "" : Loc::EmpireMap::key_CityHasNoLegion());
    }
    m_attack.setText(key_LaunchAttack());
    m_attack.setHint(m_chosen.isBarbarian
                         ? describeLoot(client.things.places, m_shardID, client.serverClock.getCurrentSystemTime())
                         : "");
    m_attack.setReason(whyNoAttack(client, *target));
}

/// Attacks, after a choice if the player has several legions there. Without any, the selected city's legion is sent.
void PnlEmpireDockingUI::launchAttack()
{
    // The mover and the attackers are looked up again, as either may have changed since
    // updateAttack prepared the button.
    const auto target = client.empire.movers.find(m_chosen.id);
    if (!target) return;
    EmpireMap* map = EmpireMap::of(canvas);
    if (!map || !findAttackers(client, *target).empty()) return attack(client, *target, m_legionChoice, m_attack);
    FadeAwayAndDestroyPanel();
    map->sendLegion(m_shardID);
}
