#include "screens/trade/SubPnlWharfTrade.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/actions/Warehouse.h"
#include "model/actions/WharfTrade.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "ui/IconNames.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void SubPnlWharfTrade::Init(int x, int y)
{
    if (const Shard* shard = client.shards.playingShard())
        if (const auto wharf = shard->getBuildingPtr(shard->tile(x, y).building()))
            m_commodity = getCommodityTypeFromBuildingType(wharf->Type());
    m_trade.tradeTrackBar.SetLeftRightHeaderText(key_Buy(), key_Sell());
    m_trade.tradeTrackBar.AddSliderEvent([this] { showQuote(); });
    m_trade.onChoose([this](int index) {
        m_commodity = m_goods.at(size_t(index));
        RefreshStats();
    });
    m_trade.btnDoTrade.onPay([this] { DoTrade(); });
    for (const Topic topic : {Topic::City, Topic::Balances, Topic::Empire})
        client.notices.listen(topic, lifetime, [this] { UpdateInfo(); });
    UpdateInfo();
}

void SubPnlWharfTrade::UpdateInfo()
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return;
    m_goods = getWharfCommodityScrollOrder(*shard, Commodities::nothing);
    if (m_goods.empty()) return m_trade.SetResourceNotSetText(key_WharfResourceNotSet());
    auto chosen = std::ranges::find(m_goods, m_commodity);
    if (chosen == m_goods.end()) chosen = m_goods.begin();  // somebody has given the wharf other goods
    m_commodity = *chosen;

    std::vector<ui::SubSubPnlResourceTrade::Goods> shown;
    for (const Commodities good : m_goods)
        shown.push_back({ui::GetComIcon(good), ShortenValString(getWharfLevel(*shard, good), true),
                         getCommodityNameLocalized(good)});
    m_trade.setGoods(shown, int(chosen - m_goods.begin()));
    m_coins.set("amount", Text(ShortenValString(client.user.coinBase, true)));
    RefreshStats();
}

void SubPnlWharfTrade::RefreshStats()
{
    const Shard* shard = client.shards.playingShard();
    const auto own = shard ? shard->getUserShardResources(client.user.userID) : std::nullopt;
    if (!own) return;
    const auto forum = shard->getBuildingPtr(shard->findForum(shard->findPlayer(client.user.userID)));
    const auto picture = [](buildingTypes type, int rank) {
        return "building/" + std::to_string(toInt(type)) + "/" + std::to_string(rank);
    };
    m_trade.setStores({.name = getBuildingName(buildingTypes::Forum),
                       .picture = picture(forum ? forum->Type() : buildingTypes::Forum_1, 1),
                       .holds = own->getCommodity(m_commodity),
                       .room = GetCommodityStorageCap(*shard, client.user, m_commodity)},
                      {.name = key_Wharves(),
                       .picture = picture(getWharfFromCommodityType(m_commodity), 5),
                       .holds = getWharfLevel(*shard, m_commodity),
                       .room = double(getWharfCapacity(*shard, m_commodity))});
    m_trade.tradeTrackBar.SetMaxBuyAndSell(WharfTrade::mostOf(*shard, client.user, m_commodity, true),
                                           WharfTrade::mostOf(*shard, client.user, m_commodity, false));
    showQuote();
}

WharfTradeParams SubPnlWharfTrade::request() const
{
    WharfTradeParams request;
    request.commodity = m_commodity;
    request.amount = m_trade.tradeTrackBar.TradeValue();
    request.buy = !m_trade.tradeTrackBar.IsSelling();
    return request;
}

const Market* SubPnlWharfTrade::market() const
{
    const Shard* shard = client.shards.playingShard();
    return shard ? client.things.markets.find(WharfTrade::marketOf(*shard, client.deeds.moment())) : nullptr;
}

void SubPnlWharfTrade::showQuote()
{
    const WharfTradeParams trade = request();
    const Market* market = this->market();
    const ui::PriceButton& button = m_trade.btnDoTrade;
    m_trade.SetDenariiLimitReachedText({});
    if (trade.amount == 0 || !market) {
        button.setText(key_NoTrade()), button.setPrice({}), button.setReason(key_NoTrade());
        return;
    }
    int64_t price = WharfTrade::priceOf(*client.shards.playingShard(), *market, trade);
    const bool lacks = trade.buy && double(price) > client.user.coinBase;
    if (lacks) m_trade.SetDenariiLimitReachedText(key_DenariiFundLimitReached());
    if (!trade.buy && double(price) > roomForCoins(client.user)) {
        price = int64_t(roomForCoins(client.user));
        m_trade.SetDenariiLimitReachedText(key_DenariiCapacityReached());
    }
    button.setText((trade.buy ? key_Buy() : key_Sell()) + " " + FormatNumberToStringWithCommas(trade.amount));
    button.setPrice((trade.buy ? "" : "+") + FormatNumberToStringWithCommas(price), ui::GetComIcon(Commodities::fakeCoin),
                    lacks);
    button.setReason(client.explain<WharfTrade>(trade));
}

void SubPnlWharfTrade::DoTrade()
{
    const ui::PriceButton button = m_trade.btnDoTrade;
    button.setSent(client.act<WharfTrade>(request(), lifetime, [this, button](const WharfTrade_ReturnData& reply) {
        button.setSent(false);
        if (!reply.Success) return;  // the slider still says what he wanted
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::ImportExport);
        m_trade.tradeTrackBar.ResetPoint();
        UpdateInfo();
    }));
}
