#include "world/accounts/CardShop.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "world/World.h"
#include "world/accounts/AccountServer.h"

#include <algorithm>

// Cards and packs of an account: daily, bought and sold ones.

namespace {

constexpr int kFirstCardKinds = 1690;  // IDs of cards are lower

constexpr int kDailySlots = 5;  // the last one gives two cards

constexpr ShopPack kPacks[] = {
    {1, "RANDOM PACK", 10, CardPacksEnum::Random},       {2, "PREMIUM PACK", 50, CardPacksEnum::Premium},
    {3, "SUPER RANDOM", 20, CardPacksEnum::SuperRandom}, {4, "ULTIMATE RANDOM PACK", 40, CardPacksEnum::UltimateRandom},
    {5, "MILITARY PACK", 20, CardPacksEnum::Military},   {6, "SUPER PREMIUM PACK", 100, CardPacksEnum::SuperPremium},
};

WebAnswer tellBalance(int32_t newBalance)
{
    return {200, toJson(ZelcorCardPointResponse{.new_cp_balance = newBalance})};
}

}

std::span<const ShopPack> packsOnSale() { return kPacks; }

const ShopPack* findPack(int id) { return findIn(kPacks, id, &ShopPack::id); }

const ShopPack* findPack(CardPacksEnum kind) { return findIn(kPacks, kind, &ShopPack::kind); }

int countOf(const std::vector<CardCount>& counts, int id)
{
    const auto found = std::ranges::find(counts, id, &CardCount::id);
    return found != counts.end() ? found->count : 0;
}

void addTo(std::vector<CardCount>& counts, int id, int count)
{
    auto found = std::ranges::find(counts, id, &CardCount::id);
    if (found == counts.end()) {
        counts.emplace_back();
        found = counts.end() - 1;
        found->id = id;
    }
    found->count += count;
    std::erase_if(counts, [](const CardCount& entry) { return entry.count <= 0; });
}

std::vector<int32_t> AccountServer::drawCards(int rank, CardPacksEnum pack)
{
    std::mt19937 random = draw(m_worlds.all().front()->chance);
    std::vector<int32_t> drawn;
    for (const Cards card :
         pack == CardPacksEnum::None ? getRandomCards(-1, rank, random) : openPack(pack, rank, random))
        drawn.push_back(toInt(card));
    return drawn;
}

ZelcorFreeCardsBase AccountServer::freeCards(const Account& account) const
{
    ZelcorFreeCardsBase reply{.now = m_worlds.now().toUnixSeconds()};
    ZelcorFreeCards& slots = reply.slots.emplace();
    int slot = 0;
    for (auto* card : {&slots.card1, &slots.card2, &slots.card3, &slots.card4, &slots.card5}) {
        card->emplace().unlocked = slot < account.goods.unlockedFreeCards;
        if (const int64_t claimed = account.goods.freeCardsClaimed[size_t(slot++)]) (*card)->last_claimed = claimed;
    }
    return reply;
}

void AccountServer::addDailyCards()
{
    forAccount("GET", "/free-card", [this](Account& account) { return WebAnswer{200, toJson(freeCards(account))}; });

    forAccount("POST", "/free-card/*/claim", [this](Account& account, const Parts& parts) {
        const int slot = numberIn<int>(parts[0]).value_or(0);
        if (slot < 1 || slot > account.goods.unlockedFreeCards) return refuse(400, 9951, "This slot is closed.");
        int64_t& claimed = account.goods.freeCardsClaimed[size_t(slot - 1)];
        const std::vector<DateTime> times(size_t(slot), claimed ? DateTime::fromUnixSeconds(claimed)
                                                                : DateTime::fromUnixSeconds(0) + 400 * 24h);
        if (getTimeLeftForFreeCardsInSeconds(times, m_worlds.now()).back() > 0)
            return refuse(400, 9951, "The next card isn't ready yet.");
        claimed = m_worlds.now().toUnixSeconds();
        ZelcorFreeCardsOpened reply;
        reply.cards.emplace();
        const int rank = bestRank(account.id);
        for (int i = 0; i < (slot == kDailySlots ? 2 : 1); ++i)
            for (const int32_t card : drawCards(rank, CardPacksEnum::None)) reply.cards->push_back(card);
        for (const int32_t card : *reply.cards) addTo(account.goods.cards, card, 1);
        return WebAnswer{200, toJson(reply)};
    });
    forAccount("POST", "/free-card/*/unlock", [this](Account& account, const Parts& parts) {
        const int slot = numberIn<int>(parts[0]).value_or(0);
        if (slot >= 1 && slot <= account.goods.unlockedFreeCards)
            return refuse(400, AccountRefusals::SlotOpenAlready, "This slot is open already.");
        if (slot != account.goods.unlockedFreeCards + 1 || slot > kDailySlots)
            return refuse(400, AccountRefusals::SlotOutOfOrder, "Slots are opened in their order.");
        const int cost = GetVevovoCostForFreeCardSlot(slot - 1);
        if (account.goods.vavurod < cost)
            return refuse(400, AccountRefusals::NotEnoughAurei, "You don't have enough aurei.");
        account.goods.vavurod -= cost;
        ++account.goods.unlockedFreeCards;
        return WebAnswer{200, toJson(freeCards(account))};
    });
}

void AccountServer::addPacks()
{
    forAccount("GET", "/pack/catalogue", [](Account&) {
        std::string list = "[";
        for (const ShopPack& pack : kPacks) {
            ZelcorCardPackCatalogueEntry entry{
                .id = pack.id, .purchaseable = 1, .price = pack.price, .name = pack.name};
            list += (list.size() > 1 ? "," : "") + toJson(entry);
        }
        return WebAnswer{200, list + "]"};
    });
    forAccount("POST", "/pack/buy", [](Account& account, const WebRequest& request) {
        ZelcorPackData wish;
        const ShopPack* pack = fromJson(request.body, wish) ? findPack(wish.card_pack_id) : nullptr;
        if (!pack || wish.quantity < 1 || wish.quantity > kMostCardsAtOnce)
            return refuse(400, 9964, "There is no such pack.");
        if (account.goods.vavurod < pack->price * wish.quantity)
            return refuse(400, 9963, "You don't have enough aurei.");
        account.goods.vavurod -= pack->price * wish.quantity;
        addTo(account.goods.packs, pack->id, wish.quantity);
        return WebAnswer{200, toJson(ZelcorGenericResponse{.success = true})};
    });
    forAccount("POST", "/pack/open", [this](Account& account, const WebRequest& request) {
        ZelcorPackData wish;
        const ShopPack* pack = fromJson(request.body, wish) ? findPack(wish.card_pack_id) : nullptr;
        if (!pack || wish.quantity < 1 || countOf(account.goods.packs, pack->id) < wish.quantity)
            return refuse(400, 9964, "There is no such pack.");
        addTo(account.goods.packs, pack->id, -wish.quantity);
        account.goods.welcome = WelcomeGift::None;  // the player has found the gift
        ZelcorOpenPackResponse reply;
        reply.contents.emplace();
        const int rank = bestRank(account.id);
        for (int i = 0; i < wish.quantity; ++i)
            for (const int32_t card : drawCards(rank, pack->kind)) reply.contents->push_back(card);
        for (const int32_t card : *reply.contents) addTo(account.goods.cards, card, 1);
        return WebAnswer{200, toJson(reply)};
    });
}

void AccountServer::addCards()
{
    forAccount("POST", "/card/buy", [](Account& account, const WebRequest& request) {
        ZelcorBuySellCards wish;
        int cost = 0;
        if (!fromJson(request.body, wish) || !wish.cards || wish.cards->size() > size_t(kMostCardsAtOnce))
            return refuse(400, 9960, "These cards can't be read.");
        for (const int32_t card : *wish.cards) {
            const CardDefinitionData* definition =
                card > 0 && card < kFirstCardKinds ? getCardDefinition(Cards(card)) : nullptr;
            if (!definition || !definition->available || definition->cardPointCost <= 0)
                return refuse(400, 9960, "This card can't be bought.");
            cost += definition->cardPointCost;
        }
        if (cost > account.goods.cardPoints) return refuse(400, 9961, "There aren't enough card points.");
        account.goods.cardPoints -= cost;
        for (const int32_t card : *wish.cards) addTo(account.goods.cards, card, 1);
        return tellBalance(account.goods.cardPoints);
    });
    forAccount("POST", "/card/sell", [](Account& account, const WebRequest& request) {
        ZelcorBuySellCards wish;
        if (!fromJson(request.body, wish) || !wish.cards || wish.cards->size() > size_t(kMostCardsAtOnce))
            return refuse(400, 9960, "These cards can't be read.");
        AccountGoods after = account.goods;
        for (const int32_t card : *wish.cards) {
            if (countOf(after.cards, card) < 1) return refuse(400, 9960, "This card isn't held.");
            addTo(after.cards, card, -1);
        }
        after.cardPoints += kPointsForACard * static_cast<int32_t>(wish.cards->size());
        account.goods = after;
        return tellBalance(account.goods.cardPoints);
    });
}
