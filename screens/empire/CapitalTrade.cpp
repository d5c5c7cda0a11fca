#include "screens/empire/CapitalTrade.h"

#include "base/SetIfDifferent.h"
#include "client/Act.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/texts/EmpireMap.h"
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
    using enum TradeNodeAccessStates;
    return {.capitalShardID = capitalShardID,
            .commodity = Commodities::fakeAllCommodities,
            .state = stateOf(market) == House ? Public : House};
}

}

CapitalTrade::CapitalTrade(ui::UICanvasManager& canvas, const ui::Item& root, const ui::Item& content, ui::Action leave)
    : m_canvas(canvas),
      m_client(canvas.client),
      m_cargoTableButton(content, "BottomButtonsSection/btnCargoTable"),
      m_cargoTable(canvas, root, m_cargoTableButton, ui::Item(content, "cargoTable")),
      m_lockButton(content, "BottomButtonsSection/btnLockTrade"),
      m_importButton(content, "BottomButtonsSection/btnImport")
{
    const auto& ways = canvas.to<ui::ways::Trade>();  // a way is empty if this build lacks its panel
    m_cargoTableButton.setHint(Loc::Tooltips::key_CapitalUICargoTableTitle(),
                               Loc::Tooltips::key_CapitalUICargoTableBody());
    m_cargoTableButton.show(bool(ways.InstantiateSubSubPnlCargoTable));
    m_lockButton.hide();  // until the market's state is known
    m_lockButton.onPay([this] { toggleLock(); });
    m_importButton.setText(key_Import());
    m_importButton.show(bool(ways.OpenImportExportPanel));
    m_importButton.onPay([this, leave = std::move(leave)] {
        const int64_t capital = m_shardID;  // a copy, as leave() closes the panel
        ui::UICanvasManager& canvas = m_canvas;
        leave();
        canvas.to<ui::ways::Trade>().OpenImportExportPanel(capital);
    });
}

void CapitalTrade::show(int64_t capitalShardID)
{
    if (setIfDifferent(m_shardID, capitalShardID)) closeCargoTable();
    const Market* market = m_client.things.markets.find(capitalShardID);
    if (!market) return;
    const bool isLocked = stateOf(*market) == TradeNodeAccessStates::House;
    const SenateGods house = m_client.alliance.getUserHouse();
    const bool mayImport = market->canImportCommodityBasedOnNodeState(Commodities::Wood, house);
    m_importButton.setReason(mayImport ? "" : key_LockedByControllingHouse());

    const CapitalStateChangeParams change = requestToToggleLock(*market, capitalShardID);
    m_lockButton.setText(isLocked ? key_UnlockTrade() : key_LockTrade());
    const ErrorCodes refusal = m_client.check<CapitalStateChange>(change);
    // The check gives this reason for capitals in Italy, whose trade can't be locked.
    const bool isHomeland = refusal == ErrorCodes::ERROR_CODE_CAPITAL_STATE_CHANGE__INCORRECT_SHARDS;
    m_lockButton.setReason(isHomeland ? key_HomelandTradeStateLockMessage()
                                      : m_client.explain<CapitalStateChange>(change));
    m_lockButton.show(mayImport);  // hidden from players who are locked out themselves
}

void CapitalTrade::toggleLock()
{
    const Market* market = m_client.things.markets.find(m_shardID);
    if (!market) return;
    const CapitalStateChangeParams change = requestToToggleLock(*market, m_shardID);
    // The player learns the result even if the place's panel has closed meanwhile.
    const auto onAnswer = [this, panel = m_lifetime.watch(),
                           &canvas = m_canvas](const CapitalStateChange_ReturnData& reply) {
        if (!panel.isOver()) m_lockButton.setSent(false);
        if (!reply.Success) return;
        std::string note = key_CapitalTradeUnlockedToAllPlayers();
        if (reply.state == TradeNodeAccessStates::House) {
            const Market* market = canvas.client.things.markets.find(reply.capitalShardID);
            note = market && market->house == SenateGods::none ? Loc::EmpireMap::key_CapitalOfNoHouse()
                                                               : key_CapitalTradeLimitedToHouseMembers();
        }
        if (reply.state == TradeNodeAccessStates::Blocked) note = key_CapitalTradeBlockedEntirely();
        ui::ShowNote(canvas, note, ui::NotePlace::MiddleOfScreen);
        if (!panel.isOver()) show(m_shardID);
    };
    m_lockButton.setSent(m_client.act<CapitalStateChange>(change, Lifetime::forever(), onAnswer));
}
