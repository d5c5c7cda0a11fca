/*
 * Keeps the client's copy of the player's cards, packs, daily cards and balances in step with the
 * account server. Most orders change the copy at once and undo the change if they fail; opened
 * packs and daily cards add their cards only with the answer. `refresh` requests all data, and
 * `update` repeats that when `m_isOutdated` is set, but not while orders are pending. The two
 * order counters let `ask` reject data that may have been written before an order, so whatever
 * sends an order must count it.
 */
#include "client/store/CardCollection.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/store/CardCategories.h"
#include "loc/CardTexts.h"
#include "loc/texts/Error.h"
#include "model/actions/PlayCard.h"
#include "model/records/AccountRequests.h"
#include "model/rules/Cards.h"
#include "model/rules/CommandPoints.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

#include <algorithm>

using enum ProfileCommands;

namespace {

constexpr auto kBetweenQuestions = 10s;  // between two attempts to refresh uncertain data

}

// The account server's time gets a clock of its own, which `takeDailyCards` sets.
CardCollection::CardCollection(ClientUserData& user, AccountSession& session, Deeds& deeds)
    : m_user(user),
      m_session(session),
      m_deeds(deeds),
      m_accountClock(user.context.clock)
{
}

void CardCollection::changed()
{
    // Orders can change cards and balances together, so listeners of both topics are told.
    m_user.context.notices.changed(Topic::Cards);
    m_user.context.notices.changed(Topic::Account);
}

void CardCollection::forget()
{
    // The dropped answers can no longer count down the pending orders, so the counter is set to 0
    // below. `m_numSentOrders` may stay, since it is only compared with an earlier value of
    // itself.
    m_lifetime.end();  // drops the account server's answers
    m_cards.clear();
    m_packs.clear();
    m_catalogue.clear();
    // An empty time stands for a locked slot.
    m_dailyCardTimes.assign(kNumDailySlots, {});
    m_orderedSlots.clear();
    m_numPendingOrders = 0;
    m_isOutdated = m_knowsAurei = m_knowsCardPoints = false;
}

/// Without an account there are no cards.
void CardCollection::enter(const LoginUserAccountToken_ReturnData&)
{
    if (m_session.isLoggedIn()) refresh();
}

/// Quests and the tutorial give cards. A lost answer may have told of some.
void CardCollection::onReply(const CommonReturnData& reply)
{
    if ((reply.cardChanges || isAnswerLost(reply)) && m_session.isLoggedIn()) {
        // Only marks the data, so several replies before the next `update` lead to one refresh.
        // Ending the pause lets that refresh start without the wait of 10 seconds.
        m_isOutdated = true;
        m_pause.end();
    }
}

void CardCollection::update()
{
    if (m_isOutdated && m_numPendingOrders == 0 && m_pause.isOver(m_user.context.clock, kBetweenQuestions)) refresh();
}

// ---- The account server

void CardCollection::ask(ProfileCommands command)
{
    m_user.context.accounts.profileCall(
        command, m_lifetime, [this, numOrdersBefore = m_numSentOrders](const AccountAnswer& answer) {
            const bool isLost = !answer.success && answer.error_code == toInt(AccountError::Unreachable);
            // The answer may have been written before an order that was sent at the same time.
            const bool mayLackOrder = m_numPendingOrders > 0 || m_numSentOrders != numOrdersBefore;
            // The pending orders alone don't tell enough. If the request leaves at 3 sent orders,
            // and a fourth is sent and answered before the data arrives, none is pending, but 4
            // differs from 3 and the data is dropped. A refused request is neither taken over nor
            // repeated, since asking again would bring the same refusal.
            if (isLost || (answer.success && mayLackOrder)) m_isOutdated = true;  // so the data is requested again
            else if (answer.success) takeOver(answer);
            changed();
        });
}

void CardCollection::refresh()
{
    // Cleared before the requests, because their answers may set it again.
    m_isOutdated = false;
    // If the answers get lost, `update` waits from this moment before it tries again.
    m_pause.begin(m_user.context.clock);
    for (const ProfileCommands command :
         {GetCards, GetFreeCardsStatus, GetCardPackCatalogue, GetCardPacks, GetVavurod, GetCardPoints})
        ask(command);
}

void CardCollection::takeOver(const AccountAnswer& answer)
{
    // Also called with the answer to an unlocked slot, which carries the same data as the status
    // of the daily cards.
    switch (answer.command) {
    case GetCards: m_cards = answer.cardCounts; break;
    case GetFreeCardsStatus:
    case UnlockFreeCardSlot: takeDailyCards(answer); break;
    case GetCardPackCatalogue: takeCatalogue(answer.cardPackCatalogue); break;
    case GetCardPacks: m_packs = answer.cardPacks; break;
    case GetVavurod:
        m_user.setVavurod(answer.vavurod);
        // Tells a known balance of 0 from one that hasn't arrived since `forget`.
        m_knowsAurei = true;
        break;
    case GetCardPoints:
        m_user.cardPoints = answer.cardPointsBalance->new_cp_balance;
        m_knowsCardPoints = true;
        break;
    default: break;
    }
}

void CardCollection::sendOrder(ProfileCommands command, std::string argument, std::string body,
                               std::function<void()> undo, Then then)
{
    // The first counter falls again with the answer, the second only rises. Callers change their
    // data before they call this method, so that `changed` shows the new state at once.
    ++m_numPendingOrders;
    ++m_numSentOrders;
    changed();
    m_user.context.accounts.profileCall(
        command, m_lifetime,
        [this, command, undo = std::move(undo), then = std::move(then)](const AccountAnswer& answer) {
            // Must come first, because `refreshBalances` below does nothing while an order is
            // pending.
            --m_numPendingOrders;
            if (!answer.success) {
                // If the server was unreachable, the order may have been carried out all the same.
                // The undo is then only a guess, which the refresh corrects.
                if (undo) undo();
                m_isOutdated = true;
                const bool isRefused = answer.error_code != toInt(AccountError::Unreachable);
                if (isRefused) m_pause.end();  // the account has changed on another machine: ask at once
                const bool isRefusedPurchase = command == ProfileCommands::BuyCardPack && isRefused;
                if (isRefusedPurchase)
                    m_user.context.showError(ErrorCodes::ERROR_CODE__BUYCARDPACK__NOT_ENOUGH_VAVUROD,
                                             Loc::Error::key_PurchaseFailed());
                else m_user.context.showIfFailed(answer);
            }
            // Runs before `changed`, so that listeners find the cards that it adds.
            then(answer);
            changed();
            // After a failure this does nothing, since the full refresh covers the balances.
            refreshBalances();
        },
        argument, std::move(body));
}

void CardCollection::refreshBalances()
{
    // Answers can arrive in another order than the account server gave them, so the balances are requested again.
    if (m_numPendingOrders > 0) return;  // the last order's answer will request them
    if (m_isOutdated) return;            // update() requests all data
    m_session.askForAurei();
    ask(GetCardPoints);
}

// ---- Cards

int CardCollection::GetCardCount(Cards card) const { return valueAt(m_cards, card); }

int CardCollection::totalCards(CardCategories category) const
{
    int total = 0;
    for (const CardDefinitionData* card : GetCardDefinitionsForCategory(category))
        total += GetCardCount(card->cardType);
    return total;
}

void CardCollection::add(const std::vector<Cards>& cards, int32_t count)
{
    // A card that is listed twice is counted twice. Numbers outside the list are ignored, so
    // nothing is added before the first card counts have arrived. A count never falls below 0.
    for (const Cards card : cards)
        if (card > Cards::None && size_t(card) < m_cards.size())
            m_cards[size_t(card)] = std::max(0, m_cards[size_t(card)] + count);
}

bool CardCollection::PlayCard(Cards card, CardPlayModes mode, const Lifetime& owner,
                              std::function<void(bool isPlayed)> then)
{
    // The result tells whether the order was sent; whether the card was played comes later through
    // `then`.
    if (GetCardCount(card) < 1) return false;
    const PlayCardParams request{.token = m_user.context.calls.accountToken, .cardType = card, .playMode = mode};
    // The order isn't sent through `sendOrder`, so this method keeps the counters itself. The
    // answer is bound to `m_lifetime` and only `then` to the owner: if the panel closes early, the
    // counters and the card are still put right.
    const bool isSent = m_deeds.act<::PlayCard>(
        request, m_lifetime, [this, card, then = owner.guard(std::move(then))](const auto& reply) {
            --m_numPendingOrders;
            // After a lost answer the card may have been played, so it isn't given back here.
            if (!reply.Success && !isAnswerLost(reply)) {  // the player keeps the card
                add({card}, 1);
                const bool isMissing = reply.ErrorCode == toInt(ErrorCodes::ERROR_CODE__PLAY_CARD__NO_MATCHING_CARD);
                if (isMissing) m_isOutdated = true;  // the account has fewer cards than the client shows
            }
            changed();
            then(reply.Success);
        });
    if (!isSent) return false;
    ++m_numPendingOrders;
    ++m_numSentOrders;
    // Taken away only once the order is on its way, so an order that wasn't sent leaves nothing to
    // undo.
    add({card}, -1);
    changed();
    return true;
}

int CardCollection::costOf(const std::vector<Cards>& cards)
{
    int cost = 0;
    // Each copy in the list is paid for. Cards without a definition and negative costs count as 0.
    for (const Cards card : cards)
        if (const auto* definition = getCardDefinition(card)) cost += std::max(0, definition->cardPointCost);
    return cost;
}

/// Changes the number of each card by `count` and the card points by `points`; a refusal undoes both.
void CardCollection::trade(ProfileCommands command, const std::vector<Cards>& cards, int32_t count, int32_t points,
                           const Lifetime& owner, std::function<void()> refused)
{
    // For two cards that cost 50 and 30 points, a purchase comes with `points` -80 and `count` 1;
    // a refusal adds 80 points and takes one of each card away. Both changes must precede
    // `sendOrder`, which announces them.
    m_user.cardPoints += points;
    add(cards, count);
    sendOrder(
        command, /*argument=*/{}, toJson(ZelcorBuySellCards{.cards = cards}),
        [=, this] {
            m_user.cardPoints -= points;
            add(cards, -count);
        },
        [refused = owner.guard(std::move(refused))](const AccountAnswer& answer) {
            if (!answer.success) refused();
        });
}

void CardCollection::BuyCards(const std::vector<Cards>& cards, const Lifetime& owner, std::function<void()> refused)
{
    const int cost = costOf(cards);
    if (cards.empty()) return;
    // Points that are just enough will do. The cost is passed on as a negative change.
    if (cost <= m_user.cardPoints) return trade(ProfileCommands::BuyCards, cards, 1, -cost, owner, std::move(refused));
    // Points were spent on another machine after the player chose the cards.
    m_user.context.showError(ErrorCodes::ERROR_CODE__BUYCARDS__NOT_ENOUGH_POINTS, {});
    if (refused) refused();
}

void CardCollection::SellCards(const std::vector<Cards>& cards, const Lifetime& owner, std::function<void()> refused)
{
    // Every card brings the same number of points, whatever it costs.
    if (!cards.empty())
        trade(CashInCards, cards, -1, kPointsForACard * int32_t(cards.size()), owner, std::move(refused));
}

// ---- Packs

int CardCollection::getNumCardPacks(int32_t packID) const { return countOf(m_packs, packID); }

int CardCollection::numUnopenedPacks() const
{
    int held = 0;  // without packs that have left the catalogue, since the panel doesn't show them
    for (const ZelcorCardPackCatalogueEntry& entry : m_catalogue) held += getNumCardPacks(entry.id);
    return held;
}

void CardCollection::takeCatalogue(std::vector<ZelcorCardPackCatalogueEntry> entries)
{
    // Known kinds come first, the last entry of each, then all others in the server's order.
    using enum CardPacksEnum;
    static constexpr CardPacksEnum kShelf[] = {Random, SuperRandom, UltimateRandom, Military, Premium, SuperPremium};
    const auto shelfPosition = [](const ZelcorCardPackCatalogueEntry& entry) {
        // An unknown kind gets the position behind the shelf, which is 6.
        return std::ranges::find(kShelf, GetCardPackEnumFromProfileSystemNameIdent(entry.name)) - std::begin(kShelf);
    };
    m_catalogue.clear();
    int32_t lastID = 0;
    for (auto& entry : entries) {
        // IDs must rise from entry to entry: of 1, 3, 2 the last is dropped. A skipped entry
        // doesn't raise `lastID`.
        if (entry.id <= lastID || entry.price < 1) continue;  // entries out of order or without a price aren't for sale
        lastID = entry.id;
        const auto position = shelfPosition(entry);
        const bool isKnownKind = position < int(std::size(kShelf));
        // With Random as 1, Military as 2 and Random again as 5, the first Random is removed and
        // the catalogue ends up as 5, 2.
        if (isKnownKind) eraseFrom(m_catalogue, position, shelfPosition);
        m_catalogue.push_back(std::move(entry));
    }
    // Unknown kinds share one position, so only a stable sort keeps them in the server's order.
    std::ranges::stable_sort(m_catalogue, {}, shelfPosition);
}

bool CardCollection::CheckIfCanAfford(int32_t packID, int32_t count) const
{
    const auto* pack = findIn(m_catalogue, packID, &ZelcorCardPackCatalogueEntry::id);
    // The product is made in 64 bits, since 50,000 times 50,000 wouldn't fit into 32. A pack that
    // isn't in the catalogue can't be afforded.
    return pack && count > 0 && int64_t{pack->price} * count <= m_user.vavurod;
}

void CardCollection::BuyCardPack(int32_t packID, int32_t count, const Lifetime& owner,
                                 std::function<void(bool isBought)> then)
{
    // `then` isn't called in this case.
    if (!CheckIfCanAfford(packID, count)) return;
    // The check above has found the pack, so the search can't fail here, and the cost isn't above
    // the balance.
    const int cost = findIn(m_catalogue, packID, &ZelcorCardPackCatalogueEntry::id)->price * count;
    m_user.useVavurod(cost);
    addTo(m_packs, packID, count);
    const ZelcorPackData request{.card_pack_id = packID, .quantity = count};
    sendOrder(
        ProfileCommands::BuyCardPack, /*argument=*/{}, toJson(request),
        [=, this] {
            // Adds the cost to the balance of that moment instead of restoring the old one, which
            // other orders may have changed meanwhile.
            m_user.setVavurod(m_user.vavurod + cost);
            addTo(m_packs, packID, -count);
        },
        [then = owner.guard(std::move(then))](const AccountAnswer& answer) { then(answer.success); });
}

bool CardCollection::OpenCardPack(int32_t packID, int32_t count)
{
    if (count < 1 || getNumCardPacks(packID) < count) return false;
    // Taken away before the answer, so a second click can't order the same pack again.
    addTo(m_packs, packID, -count);
    const ZelcorPackData request{.card_pack_id = packID, .quantity = count};
    sendOrder(
        ProfileCommands::OpenCardPack, /*argument=*/{}, toJson(request), [=, this] { addTo(m_packs, packID, count); },
        [this, packID](const AccountAnswer& answer) {
            if (!answer.success || answer.cards.empty()) return;
            // Added before `opened` is called, so its receiver already finds the new counts.
            add(answer.cards, 1);
            opened(answer.cards, packID);
        });
    return true;
}

// ---- Daily cards

/// The account server counts the slots from 1.
static std::string slotNumber(int slot) { return std::to_string(slot + 1); }

void CardCollection::takeDailyCards(const AccountAnswer& answer)
{
    if (!answer.freeCardsInfo || !answer.freeCardsInfo->slots) return;
    // Waiting times are measured by the server's time, not by that of the player's machine.
    m_accountClock.setCurrentSystemTime(DateTime::fromUnixSeconds(answer.freeCardsInfo->now));
    const ZelcorFreeCards& slots = *answer.freeCardsInfo->slots;
    // The five cards fill the slots 0 to 4 in order, so `kNumDailySlots` must not be less than 5.
    auto taken = m_dailyCardTimes.begin();
    for (const auto& info : {slots.card1, slots.card2, slots.card3, slots.card4, slots.card5}) {
        // A slot has three states: an empty time for a locked one, `kNoDailyCardYet` for an open
        // one that hasn't given a card, otherwise the time of the last card.
        if (!info || !info->unlocked) *taken = {};
        else *taken = info->last_claimed ? DateTime::fromUnixSeconds(*info->last_claimed) : kNoDailyCardYet;
        ++taken;
    }
}

std::vector<int> CardCollection::secondsUntilDailyCards() const
{
    return getTimeLeftForFreeCardsInSeconds(m_dailyCardTimes, m_accountClock.getCurrentSystemTime());
}

int CardCollection::numOpenDailySlots() const
{
    // Below 0 means locked, 0 a card that is ready, above 0 a wait. With 0, 3600, -1, -1, -1 two
    // slots are open and one card is ready.
    return int(std::ranges::count_if(secondsUntilDailyCards(), [](int seconds) { return seconds >= 0; }));
}

int CardCollection::GetNumFinishedDailyCards() const { return int(std::ranges::count(secondsUntilDailyCards(), 0)); }

void CardCollection::OpenDailyCard(int slot, const Lifetime& owner,
                                   std::function<void(const std::vector<Cards>& cards)> then)
{
    // The range is checked first, because the slot is then used as an index.
    if (slot < 0 || slot >= kNumDailySlots || secondsUntilDailyCards()[slot] != 0) return;
    // A slot that is already in the set has an order under way, so a second click does nothing
    // until the answer has removed it.
    if (!m_orderedSlots.insert(slot).second) return;
    // There is nothing to undo, since the cards are known only from the answer.
    sendOrder(ClaimFreeCard, slotNumber(slot), /*body=*/{}, /*undo=*/{},
              [this, slot, then = owner.guard(std::move(then))](const AccountAnswer& answer) {
                  m_orderedSlots.erase(slot);
                  if (answer.success) {
                      add(answer.cards, 1);
                      // Starts the next wait at once, without another request for the status.
                      m_dailyCardTimes[slot] = m_accountClock.getCurrentSystemTime();
                  }
                  then(answer.cards);
              });
}

void CardCollection::UnlockNextDailyCardSlot(const Lifetime& owner, std::function<void(bool isOpen)> then)
{
    // Slots open in order, so the number of open ones is the index of the next. With two open
    // slots this is index 2, which the server gets as 3.
    const int slot = numOpenDailySlots();
    if (slot >= kNumDailySlots || m_user.vavurod < GetVevovoCostForFreeCardSlot(slot)) return;
    if (!m_orderedSlots.insert(slot).second) return;
    sendOrder(UnlockFreeCardSlot, slotNumber(slot), /*body=*/{}, /*undo=*/{},
              [this, slot, then = owner.guard(std::move(then))](const AccountAnswer& answer) {
                  m_orderedSlots.erase(slot);
                  // The answer brings the state of all slots. The price isn't deducted here; the
                  // new balance comes with `refreshBalances`.
                  if (answer.success) takeOver(answer);
                  then(answer.success);
              });
}
