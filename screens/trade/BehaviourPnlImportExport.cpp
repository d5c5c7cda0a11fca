/*
 * Lists the berths of the city's docks and lets the player open one to load its ship. The rows are
 * built anew from the city's state on every relevant change and once a second. A tap turns the
 * row's id back into dock and berth and puts the loading page into `m_trade`. Sailing and the back
 * button both lead to the list again through `OpenChoosePanel`.
 */
#include "screens/trade/BehaviourPnlImportExport.h"

#include "client/Act.h"
#include "client/world/GameTick.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/GameSettings.h"
#include "screens/trade/BehaviourSubPnlImportExportTrade.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void BehaviourPnlImportExport::Init(int64_t capitalShardID)
{
    // Must be set before `OpenChoosePanel` below, which already asks for the berths' state with
    // regard to this capital.
    m_capital = capitalShardID;
    heading.setText(key_ImportFromCapital());
    // Reverses the id from `UpdateDockInfo`. With two berths per dock, id 5 is dock 2 (5 / 2),
    // berth 1 (5 % 2).
    m_berths.onTap([this](const BerthRow& berth) {
        OpenTradePanel(berth.id / ImportExport::kBerths, berth.id % ImportExport::kBerths);
    });
    onChange({Topic::City, Topic::CityShown, Topic::Cards}, [this] { SetupDockButtons(); });
    OpenChoosePanel();
    every(1s, [this] { SetupDockButtons(); });  // for the countdowns of ships
}

void BehaviourPnlImportExport::OpenChoosePanel()
{
    canvas.closeIn(m_trade);
    root.set("isLoadingShip", false);
    ShouldShowBackButton(false);
    SetupDockButtons();
}

void BehaviourPnlImportExport::SetupDockButtons()
{
    const Shard* shard = client.shards.playingShard();
    root.set("isCityLoading", !shard);
    // Without a city the old rows stay, hidden or not; the timer from `Init` tries again within a
    // second.
    if (!shard) return;
    std::vector<BerthRow> berths;
    for (int dockTarget = 1; dockTarget <= kNumDocks; ++dockTarget)
        for (int subDock = 0; subDock < ImportExport::kBerths; ++subDock)
            berths.push_back(UpdateDockInfo(*shard, dockTarget, subDock));
    const bool hasWharves = !getWharfCommodityScrollOrder(*shard, Commodities::nothing).empty();
    // If no berth is open, that is the reason shown, even if wharves are missing as well.
    if (std::ranges::none_of(berths, &BerthRow::isOpen)) root.set("refusal", key_NoUpgradedDocks());
    else if (hasWharves) root.set("refusal", "");
    else root.set("refusal", key_NoWharvesWithCommoditesSet());
    m_berths.show(std::move(berths));
}

BerthRow BehaviourPnlImportExport::UpdateDockInfo(const Shard& shard, int dockTarget, int subDock) const
{
    const ImportExport::Berth berth =
        ImportExport::berthAt(shard, client.user, client.deeds.moment(), m_capital, dockTarget, subDock);
    BerthRow row;
    row.id = dockTarget * ImportExport::kBerths + subDock;
    if (subDock == 0) {
        // `GetDockNameString` counts docks from 0, this panel from 1.
        row.dock = GetDockNameString(dockTarget - 1);
        if (berth.rank > 0) row.level = levelText(berth.rank);
    }
    row.isOpen = berth.isOpen;
    // At most one of `isLocked`, `isAway` and `isReady` is true. None is true for a dock of rank 0
    // whose berth isn't open, and the last status text below is for that case.
    row.isLocked = berth.rank > 0 && !berth.isOpen;
    row.isAway = berth.isOpen && client.gameTick.secondsUntil(berth.freeAt) > 0;
    row.isReady = berth.isOpen && !row.isAway;
    if (row.isReady) row.status = key_ImportAvailable();
    else if (row.isAway) row.status = Loc::Trade::key_ShipStillAtSea();
    else if (row.isLocked)
        row.status = fill(Key_DockUnlockedAt(), {std::to_string(GameSettings::DOUBLE_DOCK_UPGRADE_RANK)});
    else row.status = Key_DockNotUpgraded();
    // The journey and cargo fields of a closed berth keep their defaults.
    if (!berth.isOpen) return row;
    if (row.isAway) row.until = client.gameTick.timeOf(berth.freeAt);
    row.travel = FormatTimeFromSeconds(berth.travelTime / 1s, kInSentence);
    row.travelHint = Loc::Trade::key_Voyage();
    row.cargoes = FormatNumberToStringWithCommas(berth.cargoes);
    row.cargoesHint = Key_CargoesAtOnce();
    return row;
}

void BehaviourPnlImportExport::OpenTradePanel(int dockTarget, int subDock)
{
    root.set("isLoadingShip", true);
    canvas.openIn<BehaviourSubPnlImportExportTrade>(m_trade, m_capital, dockTarget, subDock,
                                                    [this] { OpenChoosePanel(); });
    SetBackButtonListener([this] {
        // Looks the page up on each press, since it may be gone by then. If `CloseCargoTable`
        // returns true, this press is used up and the page stays.
        auto* trade = canvas.find<BehaviourSubPnlImportExportTrade>();
        if (!trade || !trade->CloseCargoTable()) OpenChoosePanel();
    });
}
