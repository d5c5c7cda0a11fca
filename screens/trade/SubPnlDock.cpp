#include "screens/trade/SubPnlDock.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/Trade.h"
#include "model/actions/DockExport.h"
#include "model/city/Docks.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"
#include "screens/trade/SubSubPnlCargoTable.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void SubPnlDock::Init(int x, int y)
{
    if (const Shard* shard = client.shards.playingShard())
        if (const auto dock = shard->getBuildingPtr(shard->tile(x, y).building())) m_dockTarget = getDockTarget(*dock);
    m_heading.setText(key_DockExportQueue());
    m_send.setText(key_SendNewShipment());
    m_send.onClick([this] { SendNewShipment(); });
    m_back.onClick([this] {
        if (root.value("reads").toBool()) return CloseCargoTable();
        GoBackToDockUI();
    });
    m_cargoTable.setHint(Loc::Tooltips::key_CCDocksCargoTableTitle());
    m_cargoTable.onClick([this] { OpenCargoTable(); });
    m_trade.tradeTrackBar.SetOneWayMode(true);
    m_trade.tradeTrackBar.SetLeftRightHeaderText({}, key_Export());
    m_trade.tradeTrackBar.AddSliderEvent([this] { showQuote(); });
    m_trade.onChoose([this](int index) {
        m_commodity = m_goods.at(size_t(index));
        RefreshStats();
    });
    m_trade.btnDoTrade.onPay([this] { DoTrade(); });
    for (const Topic topic : {Topic::City, Topic::Balances, Topic::Empire})
        client.notices.listen(topic, lifetime, [this] { UpdateDockExportSlots(); });
    UpdateDockExportSlots();
}

void SubPnlDock::UpdateDockExportSlots()
{
    const Shard* shard = client.shards.playingShard();
    const auto dock = shard ? getDockOfTarget(*shard, m_dockTarget) : std::nullopt;
    if (!dock) return;
    const int rank = dock->getEffectiveBuildingUpgradeRank(shard->gameTick());
    const int64_t next = getDockExportNextTime(*shard, m_dockTarget);
    const int64_t frequency = getDockFrequencyFromDockRankInMinutes(rank) * int64_t{60};
    const int64_t wait = next > 0 ? std::max<int64_t>(1, (next - client.gameTick.getCurrentGameTick()) / 1000) : 0;
    const DateTime free = client.serverClock.getCurrentSystemTime().plusSeconds(wait);
    root.set("isReady", next == 0);
    m_time.setUntil(free);
    m_next.setText(next == 0 ? key_ShipmentAvailableNow() : key_NextShipmentTime());
    m_figures.setItems({{.value = FormatTimeFromSeconds(frequency, {.showColons = false, .ignoreAnyZero = true, .spaceAroundColons = true}),
                         .name = key_DockFrequency()},
                        {.value = std::to_string(getDockNumSendCargosFromDockRank(rank)), .name = key_CargosAtOnce()}});

    std::vector<QueueRow> rows;
    bool hasFree = false;
    for (const WaitingGoods& goods : getUIDockExportSlots(*shard, *dock)) {
        QueueRow& row = rows.emplace_back();
        row.id = int(rows.size());
        if (goods.commodity == Commodities::nothing) {
            hasFree = true;
            row.sprite = "IcnAccept", row.name = key_AvailableForExport();
            continue;
        }
        row.sprite = ui::GetComIcon(goods.commodity), row.name = getCommodityNameLocalized(goods.commodity);
        row.who = goods.userName;
        row.isOwn = goods.playerID == shard->findPlayer(client.user.userID);
        row.cargoes = std::to_string(goods.numCargos);
        row.waits = true;
        row.until = free.plusSeconds(frequency * (row.id - 1));
    }
    m_queue.show(std::move(rows));
    m_goods = getWharfCommodityScrollOrder(*shard, Commodities::nothing);
    m_send.setText(m_goods.empty() ? key_NoWharvesToShipFrom() : key_SendNewShipment());
    m_send.enable(hasFree && !m_goods.empty());
    if (root.value("sending").toBool()) RefreshStats();
}

void SubPnlDock::SendNewShipment()
{
    root.set("sending", true);
    m_trade.tradeTrackBar.ResetPoint();
    RefreshStats();
}

void SubPnlDock::GoBackToDockUI() { root.set("sending", false); }

void SubPnlDock::OpenCargoTable()
{
    root.set("reads", true);
    canvas.openIn<SubSubPnlCargoTable>(m_table);
}

void SubPnlDock::CloseCargoTable()
{
    root.set("reads", false);
    canvas.closeIn(m_table);
}

void SubPnlDock::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    if (!shard || m_goods.empty()) return;
    auto chosen = std::ranges::find(m_goods, m_commodity);
    if (chosen == m_goods.end()) chosen = m_goods.begin();
    m_commodity = *chosen;
    std::vector<ui::SubSubPnlResourceTrade::Goods> shown;
    for (const Commodities good : m_goods)
        shown.push_back({ui::GetComIcon(good), ShortenValString(getWharfLevel(*shard, good), true),
                         getCommodityNameLocalized(good)});
    m_trade.setGoods(shown, int(chosen - m_goods.begin()));
    const Market* market = client.things.markets.find(DockExport::marketOf(*shard, client.deeds.moment()));
    m_trade.setStores(
        {.name = key_Wharves(),
         .picture = "building/" + std::to_string(toInt(getWharfFromCommodityType(m_commodity))) + "/5",
         .holds = getWharfLevel(*shard, m_commodity),
         .room = double(getWharfCapacity(*shard, m_commodity))},
        {.name = key_Capital(), .picture = "places/capital_4", .holds = market ? double(market->stockOf(m_commodity)) : 0},
        getCargoSizes(m_commodity));
    m_trade.tradeTrackBar.SetMaxBuyAndSell(0, DockExport::mostOf(*shard, m_dockTarget, m_commodity));
    m_points.set("amount", Text(ShortenValString(client.user.ImperialPoints(), true)));
    showQuote();
}

DockExportParams SubPnlDock::request() const
{
    DockExportParams request;
    request.dockTarget = m_dockTarget;
    request.commodity = m_commodity;
    request.amount = m_trade.tradeTrackBar.TradeValue();
    return request;
}

void SubPnlDock::showQuote()
{
    const DockExportParams trade = request();
    const ui::PriceButton& button = m_trade.btnDoTrade;
    m_trade.setNote({});
    if (trade.amount == 0) {
        button.setText(key_NoTrade()), button.setPrice({}), button.setReason(key_NoTrade());
        return;
    }
    const int price = getImperialPointCostForDockExport(trade.amount);
    button.setText(key_Export() + " " + std::to_string(trade.amount));
    button.setPrice(std::to_string(price), ui::GetComIcon(Commodities::fakeImperialPoints),
                    client.user.ImperialPoints() < price);
    button.setReason(client.explain<DockExport>(trade));
    const int share = DockExport::commissionOf(client.user, trade.commodity, trade.amount);
    if (share > 0) m_trade.setNote(fill(Loc::Trade::key_YourCommission(), {std::to_string(share)}));
}

void SubPnlDock::DoTrade()
{
    const ui::PriceButton button = m_trade.btnDoTrade;
    button.setSent(client.act<DockExport>(request(), lifetime, [this, button](const DockExport_ReturnData& reply) {
        button.setSent(false);
        if (!reply.Success) return;
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
        GoBackToDockUI();
        UpdateDockExportSlots();
    }));
}
