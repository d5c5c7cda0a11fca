/*
 * Lets the player choose goods and a number of cargoes for one berth, and orders the import from
 * the capital. The shared `m_trade` controls call back into this panel: `UpdateDisplayData` offers
 * the goods, `RefreshStats` sets stores and slider limit, and `showQuote` shows the price or the
 * reason against the trade. Each of these steps ends by running the next. Quote and order both use
 * `request()`, so the player is shown the price of what `DoTrade` sends.
 */
#include "screens/trade/BehaviourSubPnlImportExportTrade.h"

#include "client/Act.h"
#include "client/empire/EmpireVillages.h"
#include "client/empire/Imports.h"
#include "client/hud/TopBar.h"
#include "client/politics/PlayerAlliance.h"
#include "engine/AudioManager.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/ImportExport.h"
#include "model/city/Wharves.h"
#include "model/rules/TradeRules.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

void BehaviourSubPnlImportExportTrade::Init(int64_t capitalShardID, int dockTarget, int subDock, Action onSailed)
{
    m_capital = capitalShardID;
    m_dockTarget = dockTarget;
    m_subDock = subDock;
    m_onSailed = std::move(onSailed);
    m_trade.tradeTrackBar.SetOneWayMode(true);
    m_trade.tradeTrackBar.SetLeftRightHeaderText({}, key_Import());
    // Capital, berth and `m_onSailed` are stored before this because the callbacks use them.
    m_trade.start(*this, {.refresh = [this] { UpdateDisplayData(); },
                          .showStores = [this] { RefreshStats(); },
                          .showQuote = [this] { showQuote(); },
                          .trade = [this] { DoTrade(); }});
}

const Market* BehaviourSubPnlImportExportTrade::market() const { return client.things.markets.find(m_capital); }

void BehaviourSubPnlImportExportTrade::UpdateDisplayData()
{
    const Shard* shard = client.shards.playingShard();
    const Market* market = this->market();
    if (!shard || !market) return;
    const SenateGods house = client.alliance.getUserHouse();
    // Goods must pass two tests: the city has a wharf for them, and the market allows their import
    // for the player's house.
    auto goods = allWhere(getWharfCommodityScrollOrder(*shard, Commodities::nothing),
                          [&](Commodities good) { return market->canImportCommodityBasedOnNodeState(good, house); });
    // The controls count in cargoes, the market in units: a stock of 3000 with cargoes of 1000 is
    // offered as 3.
    const auto cargoesOf = [market](Commodities good) { return market->stockOf(good) / getCargoSizes(good); };
    const bool sellsAnything = m_trade.offer(std::move(goods), cargoesOf);
    m_trade.SetResourceNotSetText(sellsAnything ? "" : Loc::Trade::key_CapitalSellsYouNothing());
    // With nothing on offer there is no commodity for which stores, limit and price could be
    // worked out.
    if (!sellsAnything) return;
    m_points.setText(GetShortTopBarCount(client.user, Commodities::fakeImperialPoints).theString);
    RefreshStats();
}

void BehaviourSubPnlImportExportTrade::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    const Market* market = this->market();
    if (!shard || !market) return;
    const Commodities good = m_trade.commodity();
    ui::TradeStore wharves = GoodsTrade::wharfStore(*shard, good);
    wharves.name = nameOfWharves(client, shard->ShardID);
    m_trade.setStores(GoodsTrade::capitalStore(market, good), wharves, getCargoSizes(good));
    // The berth is read anew each time, because its state can change while the page is open.
    const ImportExport::Berth berth =
        ImportExport::berthAt(*shard, client.user, client.deeds.moment(), m_capital, m_dockTarget, m_subDock);
    // A slider for one direction always uses the limit for sales, even though these goods are imported.
    m_trade.tradeTrackBar.SetMaxBuyAndSell(/*maxBuy=*/0, ImportExport::maxCargoes(*shard, *market, berth, good));
    showQuote();
}

// Builds the order from the current state of the controls. The slider counts cargoes but `amount`
// is in units, so 3 cargoes of 1000 become 3000. A slider at 0 gives an amount of 0, which
// `showQuote` treats as no trade.
ImportExportParams BehaviourSubPnlImportExportTrade::request() const
{
    return {.capitalShardID = m_capital,
            .dockID = m_dockTarget,
            .subDock = m_subDock,
            .commodity = m_trade.commodity(),
            .amount = m_trade.tradeTrackBar.TradeValue() * getCargoSizes(m_trade.commodity()),
            .import = true};
}

/// Explains why not even one cargo can be ordered.
std::string BehaviourSubPnlImportExportTrade::whyNoTrade() const
{
    // The slider may stand at 0, so the check is made for a single cargo. Its result tells whether
    // any trade is possible at all.
    ImportExportParams smallest = request();
    smallest.amount = getCargoSizes(smallest.commodity);
    const bool lacksGoods =
        client.check<ImportExport>(smallest) == ErrorCodes::ERROR_CODE_IMPORT_EXPORT__NOT_ENOUGH_COMMODITIES_AVAILABLE;
    return lacksGoods ? Loc::Trade::key_NotOneCargo() : client.explain<ImportExport>(smallest);
}

// Warns if the goods already at sea for this city, together with this order, exceed the room in
// the wharves. With room for 5000, 3000 at sea and cargoes of 1000, an order of 2000 just fits,
// while 3000 gives a warning that names the 3 cargoes at sea. If none of these goods are at sea,
// the result is empty, however large the order.
std::string warnOfLackingRoom(const std::vector<TradeShipment>& ships, const Shard& city,
                              const ImportExportParams& trade)
{
    int atSea = 0;  // units
    for (const TradeShipment& ship : ships)
        if (ImportExport::isBringing(ship, city.ShardID, trade.commodity)) atSea += ship.Amount;
    if (atSea == 0 || atSea + trade.amount <= getWharfRoom(city, trade.commodity)) return {};
    return fill(Loc::Trade::key_MoreIsAtSea(), {std::to_string(atSea / getCargoSizes(trade.commodity))});
}

std::string nameOfWharves(const Client& client, int64_t cityShardID)
{
    // The city's name is only needed to tell several cities apart.
    if (client.user.cities.NumPlayerCities() > 1) return client.empire.nameOf(cityShardID);
    return key_Wharves();
}

void BehaviourSubPnlImportExportTrade::showQuote()
{
    const Shard* shard = client.shards.playingShard();
    const ImportExportParams trade = request();
    // Cleared first, so that no warning from an earlier amount remains when the next line returns.
    m_trade.SetDenariiLimitReachedText({});
    if (trade.amount == 0 || !shard) return m_trade.showNoTrade(whyNoTrade());
    m_trade.SetDenariiLimitReachedText(warnOfLackingRoom(client.things.ships, *shard, trade));
    const int price = ImportExport::priceOf(*shard, client.deeds.moment(), trade);
    m_trade.showShip(client, Loc::Trade::key_ImportAmount(), m_trade.tradeTrackBar.TradeValue(), price);
    // Lacking room is only a warning. What the button gets as its reason comes from the check of
    // the action itself.
    m_trade.btnDoTrade.setReason(client.explain<ImportExport>(trade));
}

void BehaviourSubPnlImportExportTrade::DoTrade()
{
    // The commodity is captured on sending, as the player may have chosen another by the time the
    // reply arrives.
    const auto onReply = [this, goods = m_trade.commodity()](const ImportExport_ReturnData& reply) {
        m_trade.takeAnswer(reply, goods);
        if (!reply.Success) return;
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
        // Must stay last: the callback from `BehaviourPnlImportExport` closes this page. After a
        // refusal it isn't called, so the page stays open.
        m_onSailed();
    };
    m_trade.btnDoTrade.setSent(importGoods(client, request(), lifetime, onReply));
}
