/*
 * Shows a dock's export queue and the form that sends a new ship to the capital.
 * UpdateDockExportSlots() is the refresh of the page: it draws the queue, offers the goods of the
 * wharves and, while the form is open, goes on to RefreshStats(), which sets the stores and the
 * slider's limit and ends in showQuote(). DoTrade() sends the order, and its reply leads back to
 * UpdateDockExportSlots(). The root item's flag isSending tells whether the form or the queue is
 * on show.
 */
#include "screens/trade/SubPnlDock.h"

#include "base/Find.h"
#include "client/Act.h"
#include "client/hud/TopBar.h"
#include "client/world/GameTick.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/DockExport.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void SubPnlDock::Init(IPoint tile)
{
    // The dock has to be known before m_trade.start(), which ends with a first refresh that looks
    // the dock up by this number.
    if (const auto dock = client.shards.buildingAt(tile)) m_dockTarget = getDockTarget(*dock);
    Label(root, "overall/txtQueueHeading").setText(key_DockExportQueue());
    m_send.onPay([this] { SendNewShipment(); });
    m_back.onClick([this] {
        // Goes back one step at a time: an open cargo table is closed first, and the next press
        // leaves the form.
        if (!m_cargoTable.close()) GoBackToDockUI();
    });
    m_trade.tradeTrackBar.SetOneWayMode(true);
    m_trade.tradeTrackBar.SetLeftRightHeaderText({}, key_Export());
    m_trade.start(*this, {.refresh = [this] { UpdateDockExportSlots(); },
                          .showStores = [this] { RefreshStats(); },
                          .showQuote = [this] { showQuote(); },
                          .trade = [this] { DoTrade(); }});
}

void SubPnlDock::UpdateDockExportSlots()
{
    const Shard* shard = client.shards.playingShard();
    const auto dock = shard ? getDockOfTarget(*shard, m_dockTarget) : std::nullopt;
    if (!dock) return;
    const int rank = getDockRank(*shard, m_dockTarget);
    // The empty text also removes a refusal from an earlier refresh, once the dock has been
    // upgraded.
    root.set("refusal", rank < 1 ? key_DockNotUpgradedForExporting() : "");
    if (rank < 1) return;
    const int64_t nextTick = getDockExportNextTime(*shard, m_dockTarget);
    // A time of 0 means that no wait is left and a ship can sail now.
    const bool isReady = nextTick == 0;
    const std::chrono::seconds interval = getDockFrequencyFromDockRankInMinutes(rank) * 1min;  // between two ships
    const DateTime nextSailing = client.gameTick.timeOf(nextTick);
    root.set("isReady", isReady);
    m_time.setUntil(nextSailing);
    m_next.setText(isReady ? key_ShipmentAvailableNow() : key_NextShipmentTime());
    m_figures.setItems({{.value = FormatTimeFromSeconds(interval / 1s, kShortTime), .name = key_DockFrequency()},
                        {.value = std::to_string(getDockNumSendCargosFromDockRank(rank)), .name = key_CargosAtOnce()}});

    const std::vector<WaitingGoods> slots = getUIDockExportSlots(*shard, *dock);
    showQueue(slots, *shard, nextSailing, interval);
    const auto cargoesOf = [shard](Commodities good) { return countWharfCargoes(*shard, good); };
    // Has to come before RefreshStats(), as offer() may replace goods that the wharves no longer
    // have, and the stores and the price must fit the new choice.
    const bool hasGoods = m_trade.offer(getWharfCommodityScrollOrder(*shard, Commodities::nothing), cargoesOf);
    const bool hasFreePlace = DockExport::hasFreePlace(*shard, m_dockTarget);
    m_send.setText(hasGoods ? key_SendNewShipment() : key_NoWharvesToShipFrom());
    m_send.enable(hasGoods);
    // A full queue leaves the button enabled and gives it a reason, whereas a lack of goods
    // disables it above.
    m_send.setReason(hasFreePlace ? "" : explainRefusal(ErrorCodes::ERROR_CODE_IMPORT_EXPORT__NO_AVAILABLE_SLOTS));
    if (root.value("isSending").toBool()) RefreshStats();
}

void SubPnlDock::showQueue(const std::vector<WaitingGoods>& slots, const Shard& shard, DateTime nextSailing,
                           std::chrono::seconds interval)
{
    std::vector<QueueRow> rows;
    for (const WaitingGoods& goods : slots) {
        QueueRow& row = rows.emplace_back();
        // The row is already in the list, so places count from 1. The reference is only good until
        // the next row is added.
        row.id = int(rows.size());
        if (goods.commodity == Commodities::nothing) {
            row.sprite = "IcnAccept";
            row.name = key_AvailableForExport();
            continue;
        }
        row.sprite = ui::GetComIcon(goods.commodity);
        row.name = getCommodityNameLocalized(goods.commodity);
        row.sender = escaped(goods.userName);
        row.isOwn = shard.isUser(goods.playerID, client.user.userID);
        row.cargoes = std::to_string(goods.numCargos);
        // The first ship has sailed, but keeps its place until the next one sails.
        const int shipsBefore = row.id - 1;
        row.isWaiting = shipsBefore > 0;
        // The second ship leaves at the next sailing and each later one an interval after the ship
        // before it. With the next sailing at 14:00 and an interval of 2 hours, the second row
        // shows 14:00 and the third 16:00.
        if (row.isWaiting) row.until = nextSailing + interval * (shipsBefore - 1);
        else row.sailedText = Loc::Trade::key_HasSailed();
    }
    m_queue.show(std::move(rows));
}

void SubPnlDock::SendNewShipment()
{
    root.set("isSending", true);
    // An amount from the last visit to the form is dropped. The stores are then drawn here,
    // because UpdateDockExportSlots() leaves them out while the form is closed.
    m_trade.tradeTrackBar.ResetPoint();
    RefreshStats();
}

void SubPnlDock::GoBackToDockUI() { root.set("isSending", false); }

void SubPnlDock::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    const Commodities good = m_trade.commodity();
    // No goods are chosen until offer() has found some in the wharves.
    if (!shard || good == Commodities::nothing) return;
    // The market may not be known yet; capitalStore() then shows a stock of 0.
    const Market* market = client.things.markets.find(DockExport::marketOf(*shard, client.deeds.moment()));
    m_trade.setStores(GoodsTrade::wharfStore(*shard, good), GoodsTrade::capitalStore(market, good),
                      getCargoSizes(good));
    // The limit is set before showQuote(), which reads the amount from the slider. Nothing can be
    // bought here, so that side stays at 0.
    m_trade.tradeTrackBar.SetMaxBuyAndSell(/*maxBuy=*/0, DockExport::maxCargoes(*shard, m_dockTarget, good));
    m_points.setText(GetShortTopBarCount(client.user, Commodities::fakeImperialPoints).theString);
    showQuote();
}

DockExportParams SubPnlDock::request() const
{
    return {.dockTarget = m_dockTarget, .commodity = m_trade.commodity(), .amount = m_trade.tradeTrackBar.TradeValue()};
}

/// Explains why not even one cargo can be sent.
std::string SubPnlDock::whyNoTrade() const
{
    DockExportParams smallest = request();
    // The slider stands at 0 when this is asked, so the check is made for one cargo: whatever
    // stops that stops larger ships too.
    smallest.amount = 1;
    const bool lacksGoods =
        client.check<DockExport>(smallest) == ErrorCodes::ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_COMMODITIES_IN_WHARFS;
    return lacksGoods ? Loc::Trade::key_NotOneCargo() : client.explain<DockExport>(smallest);
}

void SubPnlDock::showQuote()
{
    const DockExportParams order = request();
    // The check for a city also protects showShip(), which uses the city on show without asking.
    if (order.amount == 0 || !client.shards.playingShard()) return m_trade.showNoTrade(whyNoTrade());
    const int price = getImperialPointCostForDockExport(order.amount);
    m_trade.showShip(client, Loc::Trade::key_ExportAmount(), order.amount, price);
    // Replaces the reason that showNoTrade() may have left on the button, which showShip() doesn't
    // touch.
    m_trade.btnDoTrade.setReason(client.explain<DockExport>(order));
}

void SubPnlDock::DoTrade()
{
    // The goods are noted when the order is sent, since the choice may be another one when the
    // reply comes.
    const auto onReply = [this, goods = m_trade.commodity()](const DockExport_ReturnData& reply) {
        m_trade.takeAnswer(reply, goods);
        if (!reply.Success) return;
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
        if (m_trade.commodity() == goods) GoBackToDockUI();  // the player may have turned to other goods
        UpdateDockExportSlots();
    };
    // The store gets the commission even if the player has left the page.
    const auto addCommission = [&client = client, then = lifetime.guard(onReply)](const DockExport_ReturnData& reply) {
        if (reply.Success)
            client.deeds.addToStore(reply.thisShardID, reply.commodity,
                                    DockExport::commissionOf(client.user, reply.commodity, reply.amount),
                                    reply.updateID);
        then(reply);
    };
    // The button stays marked as sent until takeAnswer() releases it.
    m_trade.btnDoTrade.setSent(client.act<DockExport>(request(), Lifetime::forever(), addCommission));
}
