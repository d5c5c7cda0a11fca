#include "screens/trade/BehaviourSubPnlImportExportTrade.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/empire/EmpireReader.h"
#include "client/empire/EmpireVillages.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/Trade.h"
#include "model/actions/DockExport.h"
#include "model/actions/ImportExport.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/TradeRules.h"
#include "screens/trade/SubSubPnlCargoTable.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void BehaviourSubPnlImportExportTrade::Init(int64_t capitalShardID, int dockTarget, int subDock, Action done)
{
    m_capital = capitalShardID, m_dockTarget = dockTarget, m_subDock = subDock;
    m_done = std::move(done);
    m_cargoTable.setHint(Loc::Tooltips::key_CCDocksCargoTableTitle());
    m_cargoTable.onClick([this] { OpenCargoTable(); });
    m_trade.tradeTrackBar.SetOneWayMode(true);
    m_trade.tradeTrackBar.SetLeftRightHeaderText({}, key_Import());
    m_trade.tradeTrackBar.AddSliderEvent([this] { showQuote(); });
    m_trade.onChoose([this](int index) {
        m_commodity = m_goods.at(size_t(index));
        RefreshStats();
    });
    m_trade.btnDoTrade.onPay([this] { DoTrade(); });
    for (const Topic topic : {Topic::City, Topic::Balances, Topic::Empire})
        client.notices.listen(topic, lifetime, [this] { UpdateDisplayData(); });
    UpdateDisplayData();
}

void BehaviourSubPnlImportExportTrade::OpenCargoTable()
{
    root.set("reads", true);
    canvas.openIn<SubSubPnlCargoTable>(m_table);
}

bool BehaviourSubPnlImportExportTrade::CloseCargoTable()
{
    if (!root.value("reads").toBool()) return false;
    root.set("reads", false);
    canvas.closeIn(m_table);
    return true;
}

const Market* BehaviourSubPnlImportExportTrade::market() const { return client.things.markets.find(m_capital); }

void BehaviourSubPnlImportExportTrade::UpdateDisplayData()
{
    const Shard* shard = client.shards.playingShard();
    const Market* market = this->market();
    if (!shard || !market) return;
    const SenateGods house = client.things.alliances.houseOfPlayer(client.user.userID);
    m_goods = getWharfCommodityScrollOrder(*shard, Commodities::nothing);
    std::erase_if(m_goods,
                  [&](Commodities good) { return !market->canImportCommodityBasedOnNodeState(good, house); });
    m_trade.SetResourceNotSetText(m_goods.empty() ? Loc::Trade::key_CapitalSellsYouNothing() : std::string());
    if (m_goods.empty()) return;
    auto chosen = std::ranges::find(m_goods, m_commodity);
    if (chosen == m_goods.end()) chosen = m_goods.begin();
    m_commodity = *chosen;
    std::vector<ui::SubSubPnlResourceTrade::Goods> shown;
    for (const Commodities good : m_goods)
        shown.push_back({ui::GetComIcon(good), ShortenValString(market->stockOf(good) / getCargoSizes(good), true),
                         getCommodityNameLocalized(good)});
    m_trade.setGoods(shown, int(chosen - m_goods.begin()));
    m_points.set("amount", Text(ShortenValString(client.user.ImperialPoints(), true)));
    RefreshStats();
}

void BehaviourSubPnlImportExportTrade::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    const Market* market = this->market();
    if (!shard || !market) return;
    m_trade.setStores(
        {.name = key_Capital(), .picture = "places/capital_4", .holds = double(market->stockOf(m_commodity))},
        {.name = key_Wharves(),
         .picture = "building/" + std::to_string(toInt(getWharfFromCommodityType(m_commodity))) + "/5",
         .holds = getWharfLevel(*shard, m_commodity),
         .room = double(getWharfCapacity(*shard, m_commodity))},
        getCargoSizes(m_commodity));
    const ImportExport::Berth berth =
        ImportExport::berthAt(*shard, client.user, client.deeds.moment(), m_capital, m_dockTarget, m_subDock);
    m_trade.tradeTrackBar.SetMaxBuyAndSell(0, ImportExport::mostOf(*shard, *market, berth, m_commodity));
    showQuote();
}

ImportExportParams BehaviourSubPnlImportExportTrade::request() const
{
    ImportExportParams request;
    request.capitalShardID = m_capital;
    request.dockID = m_dockTarget, request.subDock = m_subDock;
    request.commodity = m_commodity;
    request.amount = m_trade.tradeTrackBar.TradeValue() * getCargoSizes(m_commodity);
    request.import = true;
    return request;
}

void BehaviourSubPnlImportExportTrade::showQuote()
{
    const Shard* shard = client.shards.playingShard();
    const ImportExportParams trade = request();
    const ui::PriceButton& button = m_trade.btnDoTrade;
    m_trade.setNote({});
    if (trade.amount == 0 || !shard) {
        button.setText(key_NoTrade()), button.setPrice({}), button.setReason(key_NoTrade());
        return;
    }
    const int price = ImportExport::priceOf(*shard, client.deeds.moment(), trade);
    button.setText(key_Import() + " " + FormatNumberToStringWithCommas(trade.amount));
    button.setPrice(std::to_string(price), ui::GetComIcon(Commodities::fakeImperialPoints),
                    client.user.ImperialPoints() < price);
    button.setReason(client.explain<ImportExport>(trade));
    const int share = DockExport::commissionOf(client.user, m_commodity, m_trade.tradeTrackBar.TradeValue());
    if (share > 0) m_trade.setNote(fill(Loc::Trade::key_YourCommission(), {std::to_string(share)}));
}

void BehaviourSubPnlImportExportTrade::DoTrade()
{
    const ui::PriceButton button = m_trade.btnDoTrade;
    button.setSent(client.act<ImportExport>(request(), lifetime, [this, button](const ImportExport_ReturnData& reply) {
        button.setSent(false);
        if (reply.Success) ImportExportCallback(reply);
    }));
}

/// The world's next file would tell it all, ten seconds later.
void BehaviourSubPnlImportExportTrade::ImportExportCallback(const ImportExport_ReturnData& reply)
{
    if (Market* market = client.things.markets.find(reply.capitalShardID)) {
        market->change(reply.commodity, -reply.amount, reply.startTime);
        client.empireFiles.overrides.addTradeNodeCommoditiesOverride(reply.capitalShardID, reply.commodity,
                                                                    market->stockOf(reply.commodity));
    }
    TradeShipment ship;
    ship.ShipmentID = reply.shipmentID;
    ship.SourceShardID = reply.capitalShardID, ship.DestShardID = reply.thisShardID;
    ship.TradeType = EmpireTradeTypes::FromNodeToCity;
    ship.CommodityType = reply.commodity, ship.Amount = reply.amount;
    ship.DockTarget = reply.dockID;
    ship.StartDate = reply.startTime, ship.ArrivalDate = reply.arrivalTime;
    client.empire.movers.importSingleTradeShipment(ship);
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
    client.notices.changed(Topic::Empire);
    m_done();
}
