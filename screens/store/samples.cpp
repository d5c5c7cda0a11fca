#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "screens/store/CardsHeld.h"
#include "client/world/ServerClock.h"
#include "model/rules/SkinEnums.h"
#include "net/AccountAnswer.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlOpenedCards.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/pnlReward.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Cards of every kind, some packs, and two of five daily slots.
void fillCollection(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    CardCollection& held = cardsOf(canvas);
    AccountAnswer cards;
    cards.command = ProfileCommands::GetCards;
    cards.cards.assign(1690, 0);
    int count = 0;
    for (const CardDefinitionData& card : getAllCards())
        if (card.available && ++count % 7 == 0) cards.cards[size_t(toInt(card.cardType))] = 1 + count % 12;
    held.takeOver(cards);

    AccountAnswer packs;
    packs.command = ProfileCommands::GetCardPacks;
    packs.cardPacks = {{1, 4}, {2, 1}, {4, 12}};
    held.takeOver(packs);

    AccountAnswer catalogue;
    catalogue.command = ProfileCommands::GetCardPackCatalogue;
    for (const char* name : {"RANDOM PACK", "PREMIUM PACK", "SUPER RANDOM", "ULTIMATE RANDOM PACK", "MILITARY PACK",
                             "SUPER PREMIUM PACK"}) {
        auto& entry = catalogue.cardPackCatalogue.emplace_back();
        entry.id = int32_t(catalogue.cardPackCatalogue.size());
        entry.price = 20 * entry.id;
        entry.name = name;
    }
    held.takeOver(catalogue);

    AccountAnswer daily;
    daily.command = ProfileCommands::GetFreeCardsStatus;
    daily.freeCardsInfo.emplace().now = 1'893'456'000;
    ZelcorFreeCards& slots = daily.freeCardsInfo->slots.emplace();
    slots.card1.emplace().unlocked = slots.card2.emplace().unlocked = true;
    slots.card2->last_claimed = daily.freeCardsInfo->now - 8'000;
    held.takeOver(daily);
    client.user.rank = std::max(client.user.rank, 40);
    client.user.setVavurod(1'240);
}

void playSome(Client& client)
{
    const DateTime now = client.serverClock.getCurrentSystemTime();
    client.user.accountCards.clear();
    for (const int type : {1262, 1321, 1452, 1480, 1672}) {
        InPlayAccountCard& card = client.user.accountCards.emplace_back();
        card.cardType = Cards(type);
        card.endTime = now.plusSeconds(type == 1480 ? int64_t{100} * 365 * 86'400 : int64_t{1700} * (type % 100));
    }
}

}

void samples_store(ui::Samples& samples)
{
    samples.add("PnlCards", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        canvas.open<PnlCards>(CardCategories::None, ui::Action(), ui::Action());
    });
    samples.add("SubPnlCardsInPlay", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        playSome(canvas.client);
        auto& panel = canvas.open<PnlCards>(CardCategories::None, ui::Action(), ui::Action());
        ui::Button(ui::Item(&panel.fader()), "mainPanel/Content/subPnlViewCards/bottomButtons/btnCardsInPlay").press();
    });
    samples.add("BehaviourCardInformationPanel", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        AccountAnswer cards;
        cards.command = ProfileCommands::GetCards;
        cards.cards.assign(1690, 3);
        cardsOf(canvas).takeOver(cards);
        canvas.open<BehaviourCardInformationPanel>(Cards(601));
    });
    samples.add("PnlOpenedCards", [](ui::UICanvasManager& canvas) {
        fillCollection(canvas);
        canvas.open<PnlOpenedCards>(std::vector{601, 1202, 304, 1451, 1382}, 4);
    });
    for (const auto& [name, page] : {std::pair("PnlStorefront", ui::ShopPanelSubPanels::storefront_DailyCardPacks),
                                     {"PnlStorefront, packs", ui::ShopPanelSubPanels::storefront_CardPacks},
                                     {"PnlStorefront, opening", ui::ShopPanelSubPanels::openCardPacks},
                                     {"PnlStorefront, aurei", ui::ShopPanelSubPanels::storefront_Vavurod}})
        samples.add(name, [page = page](ui::UICanvasManager& canvas) {
            fillCollection(canvas);
            canvas.open<PnlStorefront>(page, ui::Action(), ui::Action());
        });
    samples.add("pnlReward", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::milt;
        reward.heading = "Code redeemed";
        reward.closing = "Well done. Here is your prize.";
        reward.button = "Claim prize";
        reward.packs = {{CardPacksEnum::Premium, 2}};
        reward.cards = {{Cards(1349), 1}, {Cards(641), 3, true}};
        reward.toppers = {toInt(ForumTopperIDs::alphaGold)};
        reward.goods = {{Commodities::fakeCardpoints, 120}, {Commodities::fakeVavurod, 40}};
        canvas.open<pnlReward>(reward);
    });
    samples.add("pnlReward, goods", [](ui::UICanvasManager& canvas) {
        ui::Reward reward;
        reward.advisor = AdvType::bldr;
        reward.heading = "Fresh water quest";
        reward.text = "The wells are full again, governor, and so are the taverns. Take this for your trouble.";
        reward.goods = {{Commodities::Wood, 1250}, {Commodities::Stone, 800}, {Commodities::Prestige, 60}};
        canvas.open<pnlReward>(reward);
    });
}
