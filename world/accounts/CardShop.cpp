/*
 * Handles the cards and packs of an account: claiming daily cards, opening their slots, and
 * buying, opening and cashing in. The add...Routes() methods register handlers, which get the
 * account by reference and change its goods in memory; saving is left to the code that calls them.
 * Each handler makes its checks before it touches the account, so a refusal leaves the goods as
 * they were. Daily cards and opened packs both get their cards from giveCards(), which draws them
 * and adds them to the account.
 */
#include "world/accounts/CardShop.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"
#include "world/accounts/AccountServer.h"

using enum ProfileCommands;

// Cards and packs of an account: daily, bought and sold ones.

namespace {

// As plain numbers, these select the overload of refuse() that takes an int. The refusals from
// AccountRefusals go to the other one.
constexpr int kSlotNotReady = toInt(ErrorCodes::ERROR_CODE__FREE_CARD__SLOT_NOT_READY);
constexpr int kInvalidCard = toInt(ErrorCodes::ERROR_CODE__CASHINCARD__INVALID_CARD);
constexpr int kNotEnoughPoints = toInt(ErrorCodes::ERROR_CODE__BUYCARDS__NOT_ENOUGH_POINTS);
constexpr int kNotEnoughAurei = toInt(ErrorCodes::ERROR_CODE__BUYCARDPACK__NOT_ENOUGH_VAVUROD);
constexpr int kInvalidPack = toInt(ErrorCodes::ERROR_CODE__OPENCARDPACK__ERROR);

// ID, name, price in aurei, kind
constexpr ShopPack kPacks[] = {
    {1, "RANDOM PACK", 10, CardPacksEnum::Random},       {2, "PREMIUM PACK", 50, CardPacksEnum::Premium},
    {3, "SUPER RANDOM", 20, CardPacksEnum::SuperRandom}, {4, "ULTIMATE RANDOM PACK", 40, CardPacksEnum::UltimateRandom},
    {5, "MILITARY PACK", 20, CardPacksEnum::Military},   {6, "SUPER PREMIUM PACK", 100, CardPacksEnum::SuperPremium},
};

WebAnswer answerWithBalance(int32_t newBalance)
{
    return answerWith(ZelcorCardPointResponse{.new_cp_balance = newBalance});
}

}

std::span<const ShopPack> packsOnSale() { return kPacks; }

// The ID may come straight from a request, so callers have to expect nullptr for an unknown one.
const ShopPack* findPack(int id) { return findIn(kPacks, id, &ShopPack::id); }

const ShopPack* findPack(CardPacksEnum kind) { return findIn(kPacks, kind, &ShopPack::kind); }

// For daily cards, `numPacks` is the number of single cards: 3 means three draws of one card each.
// There must be at least one world, as its random numbers are used.
std::vector<Cards> AccountServer::giveCards(Account& account, CardPacksEnum pack, int numPacks)
{
    const bool isDailyCard = pack == CardPacksEnum::None;
    // The best rank in all worlds counts, since the cards belong to the account and not to one
    // world. It is looked up once for all packs.
    const int rank = bestRank(account.id);
    std::vector<Cards> cards;
    for (int i = 0; i < numPacks; ++i) {
        // Accounts have no random numbers of their own, so those of the first world are used.
        std::mt19937 random = nextGenerator(m_worlds.all().front()->chance);
        append(cards, isDailyCard ? getRandomCards(kSingleCard, rank, random) : openPack(pack, rank, random));
    }
    // A card drawn twice is added twice, so its count rises by 2.
    for (const Cards card : cards) addTo(account.goods.cards, toInt(card), 1);
    return cards;
}

ZelcorFreeCardsBase AccountServer::freeCards(const Account& account) const
{
    ZelcorFreeCardsBase reply{.now = m_worlds.now().toUnixSeconds()};
    ZelcorFreeCards& slots = reply.slots.emplace();
    int slot = 0;
    // Goes through the slots in order, with `slot` counting from 0. `freeCardsClaimed` needs an
    // entry for each of these five, open or not.
    for (auto* card : {&slots.card1, &slots.card2, &slots.card3, &slots.card4, &slots.card5}) {
        // With 2 open slots, `slot` 0 and 1 are unlocked and 2 to 4 aren't.
        card->emplace().unlocked = slot < account.goods.unlockedFreeCards;
        // A stored 0 means never, so `last_claimed` is left unset instead of giving the client a
        // time in 1970.
        if (const int64_t claimed = account.goods.freeCardsClaimed[slot]) (*card)->last_claimed = claimed;
        ++slot;
    }
    return reply;
}

void AccountServer::addDailyCardRoutes()
{
    addAccountRoute(GetFreeCardsStatus, [this](Account& account) { return answerWith(freeCards(account)); });

    addAccountRoute(ClaimFreeCard, [this](Account& account, const Parts& parts) {
        // A part that isn't a number becomes 0, which the next line refuses, as slots count from 1
        // in requests.
        const int slot = numberIn<int>(parts[0]).value_or(0);
        if (slot < 1 || slot > account.goods.unlockedFreeCards)
            return refuse(400, kSlotNotReady, "This slot is closed.");
        // A reference into the account's goods: setting it below records the claim.
        int64_t& claimed = account.goods.freeCardsClaimed[slot - 1];
        const DateTime lastClaimed = claimed ? DateTime::fromUnixSeconds(claimed) : kNoDailyCardYet;
        // The rule returns the waiting times of all slots up to this one. Only the last one is used, so the times for
        // the other slots needn't be right.
        if (getTimeLeftForFreeCardsInSeconds(std::vector(size_t(slot), lastClaimed), m_worlds.now()).back() > 0)
            return refuse(400, kSlotNotReady, "The next card isn't ready yet.");
        // The waiting time starts anew from the moment of the claim, not from when the card became
        // ready.
        claimed = m_worlds.now().toUnixSeconds();
        // A request for slot 3 asks the rule for 2.
        const int numCards = getNumDailyCards(slot - 1);  // the rule counts from 0
        return answerWith(ZelcorFreeCardsOpened{.cards = giveCards(account, CardPacksEnum::None, numCards)});
    });
    addAccountRoute(UnlockFreeCardSlot, [this](Account& account, const Parts& parts) {
        const int slot = numberIn<int>(parts[0]).value_or(0);
        if (slot >= 1 && slot <= account.goods.unlockedFreeCards)
            return refuse(400, AccountRefusals::SlotOpenAlready, "This slot is open already.");
        // Only the next slot can be opened: with 2 open, just slot 3. With all five open, 6 would
        // be next, which the second test refuses. An unreadable number, taken as 0, ends here too.
        if (slot != account.goods.unlockedFreeCards + 1 || slot > kNumDailySlots)
            return refuse(400, AccountRefusals::SlotOutOfOrder, "Slots are opened in their order.");
        const int cost = GetVevovoCostForFreeCardSlot(slot - 1);  // the rule counts slots from 0
        if (account.goods.vavurod < cost)
            return refuse(400, AccountRefusals::NotEnoughAurei, "You don't have enough aurei.");
        account.goods.vavurod -= cost;
        ++account.goods.unlockedFreeCards;
        // Returns the state of all slots, so the client sees the newly opened one without another
        // request.
        return answerWith(freeCards(account));
    });
}

void AccountServer::addPackRoutes()
{
    addAccountRoute(GetCardPackCatalogue, [](Account&) {
        // The answer is a bare JSON array, put together here from the entries' own JSON.
        std::string list = "[";
        for (const ShopPack& pack : kPacks) {
            ZelcorCardPackCatalogueEntry entry{
                .id = pack.id, .purchaseable = 1, .price = pack.price, .name = pack.name};
            // A size above 1 means that an entry already follows the bracket, so a comma is
            // needed.
            list += (list.size() > 1 ? "," : "") + toJson(entry);
        }
        return WebAnswer{200, list + "]"};
    });
    addAccountRoute(BuyCardPack, [](Account& account, const WebRequest& request) {
        ZelcorPackData data;
        // An unreadable body gives nullptr and so gets the same refusal as an unknown pack.
        const ShopPack* pack = fromJson(request.body, data) ? findPack(data.card_pack_id) : nullptr;
        // A quantity below 1 must not get through: a negative one would add aurei and take packs
        // away. The upper limit also bounds the price computed below.
        if (!pack || data.quantity < 1 || data.quantity > kMaxCardsAtOnce)
            return refuse(400, kInvalidPack, "There is no such pack.");
        if (account.goods.vavurod < pack->price * data.quantity)
            return refuse(400, kNotEnoughAurei, "You don't have enough aurei.");
        // Three premium packs cost 3 * 50 = 150, so an account with 200 aurei keeps 50.
        account.goods.vavurod -= pack->price * data.quantity;
        // Packs are counted by their ID in kPacks, not by their kind. OpenCardPack looks them up
        // in the same way.
        addTo(account.goods.packs, pack->id, data.quantity);
        return answerWith(ZelcorGenericResponse{.success = true});
    });
    addAccountRoute(OpenCardPack, [this](Account& account, const WebRequest& request) {
        ZelcorPackData data;
        const ShopPack* pack = fromJson(request.body, data) ? findPack(data.card_pack_id) : nullptr;
        // The packs held are the upper limit here, so kMaxCardsAtOnce isn't needed.
        if (!pack || data.quantity < 1 || countOf(account.goods.packs, pack->id) < data.quantity)
            return refuse(400, kInvalidPack, "There is no such pack.");
        addTo(account.goods.packs, pack->id, -data.quantity);
        account.goods.welcome = WelcomeGift::None;  // the player has found the gift
        // The kind, not the ID, decides what is drawn. The answer lists the cards of all opened
        // packs together.
        return answerWith(ZelcorOpenPackResponse{.contents = giveCards(account, pack->kind, data.quantity)});
    });
}

void AccountServer::addCardRoutes()
{
    addAccountRoute(BuyCards, [](Account& account, const WebRequest& request) {
        ZelcorBuySellCards data;
        int cost = 0;
        if (!fromJson(request.body, data) || !data.cards || data.cards->size() > size_t(kMaxCardsAtOnce))
            return refuse(400, kInvalidCard, "These cards can't be read.");
        // Adds up the whole price first. One card that can't be bought refuses the entire
        // purchase, before any points are taken.
        for (const Cards card : *data.cards) {
            const CardDefinitionData* definition = getCardDefinition(card);
            // A cost below 1 marks a card that isn't for sale. Without this test it would be free.
            if (!definition || definition->cardPointCost < 1)
                return refuse(400, kInvalidCard, "This card can't be bought.");
            cost += definition->cardPointCost;
        }
        if (cost > account.goods.cardPoints) return refuse(400, kNotEnoughPoints, "There aren't enough card points.");
        account.goods.cardPoints -= cost;
        // A card listed twice was also paid for twice above, and is added twice.
        for (const Cards card : *data.cards) addTo(account.goods.cards, toInt(card), 1);
        return answerWithBalance(account.goods.cardPoints);
    });
    addAccountRoute(CashInCards, [](Account& account, const WebRequest& request) {
        ZelcorBuySellCards data;
        if (!fromJson(request.body, data) || !data.cards || data.cards->size() > size_t(kMaxCardsAtOnce))
            return refuse(400, kInvalidCard, "These cards can't be read.");
        // Works on a copy, so that a refusal halfway through the list leaves the account
        // unchanged.
        AccountGoods remaining = account.goods;
        for (const Cards card : *data.cards) {
            // Counts what is left after the cards before it: if two of a kind are held and the
            // list has three, the third finds 0 and the whole request is refused.
            if (countOf(remaining.cards, toInt(card)) < 1) return refuse(400, kInvalidCard, "This card isn't held.");
            addTo(remaining.cards, toInt(card), -1);
        }
        // Each card brings the same number of points, whatever it costs to buy. The list's size
        // was limited above, so it fits into 32 bits.
        remaining.cardPoints += kPointsForACard * int32_t(data.cards->size());
        account.goods = remaining;
        return answerWithBalance(account.goods.cardPoints);
    });
}
