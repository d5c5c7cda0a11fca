#include "screens/empire/CapitalTrade.h"

#include "client/Act.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/CapitalStateChange.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Trade.h"

#include <utility>

using namespace Loc::General;

namespace {

/// All goods are opened and closed together, so one of them stands for all.
TradeNodeAccessStates stateOf(const Market& market) { return market.stateOf(Commodities::Wood); }

/// Returns the request that locks the trade for other houses, or unlocks it if it is locked.
CapitalStateChangeParams requestToToggleLock(const Market& market, int64_t capitalShardID)
{
    CapitalStateChangeParams change;
    change.capitalShardID = capitalShardID;
    change.commodity = Commodities::fakeAllCommodities;
    change.state =
        stateOf(market) == TradeNodeAccessStates::House ? TradeNodeAccessStates::Public : TradeNodeAccessStates::House;
    return change;
}

}

CapitalTrade::CapitalTrade(ui::UICanvasManager& canvas, const ui::Item& root, const ui::Item& content, ui::Action leave)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_root(root),
      m_table(content, "cargoTable"),
      m_cargoTable(content, "BottomButtonsSection/btnCargoTable"),
      m_lock(content, "BottomButtonsSection/btnLockTrade"),
      m_import(content, "BottomButtonsSection/btnImport")
{
    const auto& ways = canvas.to<ui::ways::Trade>();
    m_cargoTable.setHint(Loc::Tooltips::key_CapitalUICargoTableTitle(), Loc::Tooltips::key_CapitalUICargoTableBody());
    m_cargoTable.show(bool(ways.InstantiateSubSubPnlCargoTable));
    m_cargoTable.onClick([this] {
        if (closeCargoTable()) return;
        m_root.set("showsCargoes", true);
        m_canvas.to<ui::ways::Trade>().InstantiateSubSubPnlCargoTable(m_table, m_shardID);
    });
    m_lock.show(false);  // until the market's state is known
    m_lock.onPay([this] { changeState(); });
    m_import.setText(key_Import());
    m_import.show(bool(ways.OpenImportExportPanel));
    m_import.onPay([this, leave = std::move(leave)] {
        const int64_t capital = m_shardID;  // a copy, as leave() closes the panel
        ui::UICanvasManager& canvas = m_canvas;
        leave();
        canvas.to<ui::ways::Trade>().OpenImportExportPanel(capital);
    });
}

bool CapitalTrade::closeCargoTable() const
{
    if (!m_root.value("showsCargoes").toBool()) return false;
    m_canvas.closeIn(m_table);
    m_root.set("showsCargoes", false);
    return true;
}

void CapitalTrade::show(int64_t capitalShardID)
{
    if (std::exchange(m_shardID, capitalShardID) != capitalShardID) closeCargoTable();
    const Market* market = m_client.things.markets.find(capitalShardID);
    if (!market) return;
    const bool isLocked = stateOf(*market) == TradeNodeAccessStates::House;
    const SenateGods house = m_client.things.alliances.houseOfPlayer(m_client.user.userID);
    const bool mayImport = market->canImportCommodityBasedOnNodeState(Commodities::Wood, house);
    m_import.setReason(mayImport ? std::string() : key_LockedByControllingHouse());

    const CapitalStateChangeParams change = requestToToggleLock(*market, capitalShardID);
    m_lock.setText(isLocked ? key_UnlockTrade() : key_LockTrade());
    const ErrorCodes refusal = m_client.check<CapitalStateChange>(change);
    const bool isHomeland = refusal == ErrorCodes::ERROR_CODE_CAPITAL_STATE_CHANGE__INCORRECT_SHARDS;
    m_lock.setReason(isHomeland ? key_HomelandTradeStateLockMessage() : m_client.explain<CapitalStateChange>(change));
    m_lock.show(mayImport);
}

void CapitalTrade::changeState()
{
    const Market* market = m_client.things.markets.find(m_shardID);
    if (!market) return;
    const CapitalStateChangeParams change = requestToToggleLock(*market, m_shardID);
    m_lock.setSent(m_client.act<CapitalStateChange>(change, m_lifetime, [this](const auto& reply) {
        m_lock.setSent(false);
        if (!reply.Success) return;
        std::string news = key_CapitalTradeUnlockedToAllPlayers();
        if (reply.state == TradeNodeAccessStates::House) news = key_CapitalTradeLimitedToHouseMembers();
        if (reply.state == TradeNodeAccessStates::Blocked) news = key_CapitalTradeBlockedEntirely();
        ui::ShowNote(m_canvas, news, ui::NotePlace::MiddleOfScreen);
        show(m_shardID);
    }));
}
