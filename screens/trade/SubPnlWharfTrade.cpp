/*
 * Lets the player buy goods from the city's wharves or sell goods to them. Init gives m_trade the
 * callbacks that drive the page. UpdateInfo offers the goods and goes on to RefreshStats, which
 * sets the stores and limits and ends in showQuote, so the price is worked out last. No order is
 * kept as a member: request() builds one from the chosen goods and the track bar, both for the
 * quote and for the trade. A trade runs through askAndTrade and DoTrade, and a successful answer
 * leads back to UpdateInfo while the page is open.
 */
#include "screens/trade/SubPnlWharfTrade.h"

#include "client/Act.h"
#include "client/hud/TopBar.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/Warehouse.h"
#include "model/actions/WharfTrade.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/Losses.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"

#include <algorithm>

using namespace Loc::General;

void SubPnlWharfTrade::Init(IPoint tile)
{
    // The goods are chosen before start() receives the callbacks, so a refresh already finds those
    // of this wharf. A tile without a building leaves the choice as it was.
    if (const auto wharf = client.shards.buildingAt(tile))
        m_trade.choose(getCommodityTypeFromBuildingType(wharf->Type()));
    m_trade.tradeTrackBar.SetOneWayMode(false);  // shows both sides, even when there is nothing to buy
    m_trade.tradeTrackBar.SetLeftRightHeaderText(key_Buy(), key_Sell());
    m_trade.start(*this, {.refresh = [this] { UpdateInfo(); },
                          .showStores =
                              [this] {
                                  RefreshStats();
                                  showWharf();
                              },
                          .showQuote = [this] { showQuote(); },
                          .trade = [this] { askAndTrade(); }});
}

void SubPnlWharfTrade::UpdateInfo()
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return;
    const auto amountOf = [shard](Commodities good) { return getWharfStock(*shard, good); };
    const bool hasGoods = m_trade.offer(getWharfCommodityScrollOrder(*shard, Commodities::nothing), amountOf);
    m_trade.SetResourceNotSetText(hasGoods ? "" : key_WharfResourceNotSet());
    // Without goods there is nothing to price, so the coins, stores and quote stay as they are.
    if (!hasGoods) return;
    m_coins.setText(GetShortTopBarCount(client.user, Commodities::fakeCoin).theString);
    RefreshStats();
}

void SubPnlWharfTrade::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    const auto slot = client.shards.citizen(client.user.userID);
    if (!slot) return;
    // A player without a forum here still gets a picture, that of Forum_1.
    const auto forum = shard->getUserForum(client.user.userID);
    const Commodities good = m_trade.commodity();
    m_trade.setStores({.name = getBuildingName(buildingTypes::Forum),
                       .sprite = ui::pictureOfBuilding(forum ? forum->Type() : buildingTypes::Forum_1),
                       .stored = slot->getCommodity(good),
                       .capacity = GetCommodityStorageCap(*shard, client.user, good)},
                      GoodsTrade::wharfStore(*shard, good));
    // The limits must be set before showQuote() runs, as the quote reads its amount from this bar.
    m_trade.tradeTrackBar.SetMaxBuyAndSell(WharfTrade::maxAmount(*shard, client.user, good, /*buy=*/true),
                                           WharfTrade::maxAmount(*shard, client.user, good, /*buy=*/false));
    showQuote();
}

/// Switches the panel to the wharf of the chosen goods.
void SubPnlWharfTrade::showWharf()
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return;
    const std::vector<Building> wharves = getWharfBuildings(*shard, m_trade.commodity());
    // If several wharves hold the goods, the first one is taken. If none does, the panel stays
    // with its present building.
    if (!wharves.empty()) canvas.to<ui::ways::City>().SetCurrentBuildingInfoPanelToNewBuilding(tileOf(wharves.front()));
}

WharfTradeParams SubPnlWharfTrade::request() const
{
    WharfTradeParams order{.commodity = m_trade.commodity(),
                           .amount = m_trade.tradeTrackBar.TradeValue(),
                           .buy = !m_trade.tradeTrackBar.IsSelling()};
    // A market is found only if there is a shard, so playingShard() can be dereferenced here. At
    // amount 0, or without a market, the price stays unset, and showQuote() then explains why
    // there is no trade.
    if (const Market* market = this->market(); market && order.amount > 0)
        order.price = WharfTrade::priceOf(*client.shards.playingShard(), *market, order);
    return order;
}

const Market* SubPnlWharfTrade::market() const
{
    const Shard* shard = client.shards.playingShard();
    return shard ? client.things.markets.find(WharfTrade::marketOf(*shard, client.deeds.moment())) : nullptr;
}

/// Explains why the goods can be neither bought nor sold.
std::string SubPnlWharfTrade::whyNoTrade() const
{
    // One unit is the smallest trade, so the reason found doesn't depend on the bar, which may
    // stand at 0.
    const WharfTradeParams sale{.commodity = m_trade.commodity(), .amount = 1};
    WharfTradeParams purchase = sale;
    purchase.buy = true;
    const auto lacksRoom = [this](const WharfTradeParams& trade) {
        return client.check<WharfTrade>(trade) == ErrorCodes::ERROR_CODE_WHARF_TRADE__NO_SPACE;
    };
    // A sale needs room in the wharves, a purchase in the forum.
    const std::string noteOnWharves = lacksRoom(sale) ? Loc::Trade::key_WharvesAreFull() + " " : "";
    // Both notes can appear together: if wharves and forum are full, the text on the wharves comes
    // first and the one on the player's own store follows.
    if (!lacksRoom(purchase)) return noteOnWharves + client.explain<WharfTrade>(purchase);
    const double capacity = GetCommodityStorageCap(*client.shards.playingShard(), client.user, purchase.commodity);
    return noteOnWharves + explainSmallStore(purchase.commodity, capacity);
}

void SubPnlWharfTrade::showQuote()
{
    const WharfTradeParams order = request();
    const ui::PriceButton& button = m_trade.btnDoTrade;
    // Cleared first, because the cases below set this text only when they apply, and an old
    // warning would otherwise remain.
    m_trade.SetDenariiLimitReachedText({});
    if (!order.price) return m_trade.showNoTrade(whyNoTrade());
    m_trade.setNote({});
    int64_t price = *order.price;
    const bool isTooExpensive = order.buy && double(price) > client.user.coinBase;
    if (isTooExpensive) m_trade.SetDenariiLimitReachedText(key_NotEnoughCoin());
    // A purchase loses no coins, so this can't replace the text about too few coins. If a sale
    // brings 500 and the purse has room for 300, 200 are lost and the button shows +300.
    if (const int64_t lost = lostCoins(order, price); lost > 0) {
        price -= lost;
        m_trade.SetDenariiLimitReachedText(key_DenariiCapacityReached());
    }
    button.setText(fill(order.buy ? Loc::Trade::key_BuyAmount() : Loc::Trade::key_SellAmount(),
                        {FormatNumberToStringWithCommas(order.amount)}));
    button.setPrice((order.buy ? "" : "+") + FormatNumberToStringWithCommas(price),
                    ui::GetComIcon(Commodities::fakeCoin), isTooExpensive);
    // The check gets the order with its full price, since only the local copy was reduced for
    // display.
    button.setReason(client.explain<WharfTrade>(order));
}

int64_t SubPnlWharfTrade::lostCoins(const WharfTradeParams& order, int64_t price) const
{
    // With room for 300 coins, a price of 250 gives -50, which max() turns into a loss of 0.
    return order.buy ? 0 : std::max<int64_t>(0, price - int64_t(roomForCoins(client.user)));
}

void SubPnlWharfTrade::askAndTrade()
{
    // The order is built once and captured by value, so the player confirms exactly the trade that
    // the question was about, even if the bar has moved since.
    const WharfTradeParams order = request();
    // An order without a price counts as 0 coins, so it goes on to DoTrade() without a question.
    const int64_t lost = lostCoins(order, order.price.value_or(0));
    if (lost < 1) return DoTrade(order);
    ui::CreateQuestionPanel(*this, ui::questionAboutLostGoods(Loc::Trade::key_WarningAboutLossOfSale(),
                                                              {{Commodities::fakeCoin, int(lost)}},
                                                              [this, order] { DoTrade(order); }));
}

void SubPnlWharfTrade::DoTrade(const WharfTradeParams& order)
{
    // The player learns of a smaller trade even if this page has closed meanwhile.
    const auto onAnswer = [this, panel = lifetime.watch(), &canvas = canvas,
                           order](const WharfTrade_ReturnData& reply) {
        // Members may be used only while the panel exists, hence the test here and again before
        // the refresh. The canvas is captured separately, so that the message and the sound work
        // without the page.
        if (!panel.isOver()) m_trade.takeAnswer(reply, order.commodity);
        if (!reply.Success) return;  // keeps the chosen amount
        if (reply.actualAmount < order.amount)
            ui::ShowError(canvas,
                          fill(Loc::Trade::key_TradedOnly(), {FormatNumberToStringWithCommas(reply.actualAmount),
                                                              FormatNumberToStringWithCommas(order.amount)}));
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
        if (panel.isOver()) return;
        // The player may have turned to other goods and chosen an amount of them.
        if (m_trade.commodity() == order.commodity) m_trade.tradeTrackBar.ResetPoint();
        UpdateInfo();
    };
    // The answer isn't bound to the page's lifetime, so it also arrives after the page has closed.
    // That is why onAnswer has to watch the panel itself.
    m_trade.btnDoTrade.setSent(client.act<WharfTrade>(order, Lifetime::forever(), onAnswer));
}
