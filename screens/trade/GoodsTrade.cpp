/*
 * Runs the form in which goods are traded between two stores. start() ties the controls to the
 * callbacks of the page, and offer() fills the choice of goods and settles m_commodity, which
 * showShip() and takeAnswer() read. For the amount that is set, the page calls showNoTrade() or
 * showShip(), and it hands the server's reply to takeAnswer(). The player may turn to other goods
 * while an order is under way, so a reply is compared with the current choice.
 */
#include "screens/trade/GoodsTrade.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/ClientPart.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/General.h"
#include "loc/texts/Trade.h"
#include "model/actions/DockExport.h"
#include "model/actions/Warehouse.h"
#include "model/city/Wharves.h"
#include "model/empire/Market.h"
#include "model/records/CommonReturnData.h"
#include "model/rules/TradeRules.h"
#include "ui/BehaviourPanel.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"

#include <algorithm>

using namespace Loc::General;

void GoodsTrade::start(ui::BehaviourPanel& panel, const Page& page)
{
    tradeTrackBar.AddSliderEvent(page.showQuote);
    // The callback is copied, since `page` may be a temporary that is gone after this call. The
    // index fits m_goods because offer() passes the options in the same order.
    onChoose([this, show = page.showStores](int index) {
        m_commodity = m_goods.at(size_t(index));
        show();
    });
    btnDoTrade.onPay(page.trade);
    panel.onChange({Topic::City, Topic::Balances, Topic::Empire}, page.refresh);
    page.refresh();
}

bool GoodsTrade::offer(std::vector<Commodities> goods, const std::function<double(Commodities)>& amountOf)
{
    m_goods = std::move(goods);
    if (m_goods.empty()) return false;
    const int found = indexIn(m_goods, m_commodity);
    // Goods that are no longer offered give an index below 0, and the first entry takes their
    // place.
    const int chosen = std::max(0, found);
    const bool isChoiceGone = found < 0 && m_commodity != Commodities::nothing;
    m_commodity = m_goods[chosen];
    if (isChoiceGone) tradeTrackBar.ResetPoint();  // the amount was meant for the previous goods
    std::vector<ui::Option> shown;
    for (const Commodities good : m_goods)
        shown.push_back({ShortenValString(amountOf(good)), ui::GetComIcon(good), getCommodityNameLocalized(good)});
    setGoods(shown, chosen);
    return true;
}

ui::TradeStore GoodsTrade::wharfStore(const Shard& shard, Commodities commodity)
{
    return {.name = key_Wharves(),
            .sprite = ui::pictureOfBuilding(getWharfFromCommodityType(commodity), /*rank=*/5),
            .stored = getWharfStock(shard, commodity),
            .capacity = double(getWharfCapacity(shard, commodity))};
}

ui::TradeStore GoodsTrade::capitalStore(const Market* market, Commodities commodity)
{
    return {
        .name = key_Capital(), .sprite = "places/capital_4", .stored = market ? double(market->stockOf(commodity)) : 0};
}

void GoodsTrade::showNoTrade(const std::string& reason) const
{
    setNote(tradeTrackBar.hasRange() ? "" : reason);
    btnDoTrade.setText(key_NoTrade());
    btnDoTrade.setPrice({});
    btnDoTrade.setReason(key_NoTrade());
}

void GoodsTrade::showShip(const Client& client, const std::string& order, int cargoes, int price) const
{
    btnDoTrade.setText(fill(order, {std::to_string(cargoes)}));
    btnDoTrade.setPrice(price, Commodities::fakeImperialPoints, client.user.ImperialPoints() < price);
    const int commission = DockExport::commissionOf(client.user, m_commodity, cargoes);
    // The shard is used without a check, so callers need a city on show. With a commission of 300
    // and room for 200, the note names 200 and adds that the store is full.
    const int stored = countFitting(*client.shards.playingShard(), client.user, m_commodity, commission);
    const std::string goods =
        ui::amountWithIcon(m_commodity, stored) + (stored < commission ? " (" + key_Full() + ")" : "");
    setNote(commission > 0 ? fill(Loc::Trade::key_YourCommission(), {goods}) : "");
}

void GoodsTrade::takeAnswer(const CommonReturnData& reply, Commodities traded) const
{
    btnDoTrade.setSent(false);
    // A lost answer or a refusal of other goods doesn't block the goods that are chosen now.
    if (!reply.Success && traded == m_commodity && !ClientPart::isAnswerLost(reply))
        btnDoTrade.setReason(explainRefusal(ErrorCodes(reply.ErrorCode), reply.ErrorString));
}
