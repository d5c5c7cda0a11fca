#pragma once

#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
#include "client/world/ServerClock.h"
#include "model/records/AccountReplies.h"
#include "model/rules/AccountEnums.h"
#include "model/rules/CardCounts.h"
#include "model/rules/Cards.h"

#include <functional>
#include <set>
#include <string>
#include <vector>

class AccountSession;
class ClientUserData;
class Deeds;
struct AccountAnswer;

/// The cards and packs of the player's account, which are the same in every world. Orders take effect at once and are
/// undone if the account server refuses them.
class CardCollection : public ClientPart {
public:
    CardCollection(ClientUserData& user, AccountSession& session, Deeds& deeds);

    void enter(const LoginUserAccountToken_ReturnData&) override;
    void onReply(const CommonReturnData& reply) override;
    /// Refreshes data that a lost answer has made uncertain.
    void update() override;
    void forget() override;
    /// Requests all data again.
    void refresh();
    /// Takes the cards, packs, daily cards or balances of an answer.
    void takeOver(const AccountAnswer& answer);
    /// Returns whether the account server has told the player's aurei and card points since the login.
    bool areBalancesKnown() const { return m_knowsAurei && m_knowsCardPoints; }

    // ---- Cards
    int GetCardCount(Cards card) const;
    int totalCards(CardCategories category = CardCategories::All) const;
    /// Plays a card that the player has. If the rules refuse it, the card is kept. `mode` is `replace` only if the
    /// player has agreed to lose the card in play.
    bool PlayCard(Cards card, CardPlayModes mode, const Lifetime& owner, std::function<void(bool isPlayed)> then);
    /// Buys cards for card points, or sells them. `refused` runs if the order is refused.
    void BuyCards(const std::vector<Cards>& cards, const Lifetime& owner = Lifetime::forever(),
                  std::function<void()> refused = {});
    void SellCards(const std::vector<Cards>& cards, const Lifetime& owner = Lifetime::forever(),
                   std::function<void()> refused = {});
    static int costOf(const std::vector<Cards>& cards);

    // ---- Packs
    /// The packs on sale, in the order shown.
    const std::vector<ZelcorCardPackCatalogueEntry>& cardPackCatalogue() const { return m_catalogue; }
    int getNumCardPacks(int32_t packID) const;
    int numUnopenedPacks() const;
    bool CheckIfCanAfford(int32_t packID, int32_t count) const;
    void BuyCardPack(int32_t packID, int32_t count, const Lifetime& owner, std::function<void(bool isBought)> then);
    bool OpenCardPack(int32_t packID, int32_t count);
    /// Called with the cards of an opened pack.
    std::function<void(const std::vector<Cards>& cards, int32_t packID)> opened = [](const std::vector<Cards>&,
                                                                                     int32_t) {};

    // ---- Daily cards, in slots 0 to 4; the account server calls them free cards
    /// Seconds until each card can be taken: 0 = now, -1 = the slot is locked.
    std::vector<int> secondsUntilDailyCards() const;
    int numOpenDailySlots() const;         // the slot with this number is the next one for sale
    int GetNumFinishedDailyCards() const;  // those that can be taken now
    /// Returns whether an order for the slot or its card has no answer yet. Another one has no effect then.
    bool isSlotOrdered(int slot) const { return m_orderedSlots.contains(slot); }
    void OpenDailyCard(int slot, const Lifetime& owner, std::function<void(const std::vector<Cards>& cards)> then);
    /// Unlocks the first locked slot.
    void UnlockNextDailyCardSlot(const Lifetime& owner, std::function<void(bool isOpen)> then);

private:
    using Then = std::function<void(const AccountAnswer&)>;
    void ask(ProfileCommands command);
    /// Sends an order that has taken effect already; `undo` runs if the server refuses it.
    void sendOrder(ProfileCommands command, std::string argument, std::string body, std::function<void()> undo,
                   Then then);
    void refreshBalances();
    void trade(ProfileCommands command, const std::vector<Cards>& cards, int32_t count, int32_t points,
               const Lifetime& owner, std::function<void()> refused);
    void add(const std::vector<Cards>& cards, int32_t count);
    void takeCatalogue(std::vector<ZelcorCardPackCatalogueEntry> entries);
    void takeDailyCards(const AccountAnswer& answer);
    void changed();

    ClientUserData& m_user;
    AccountSession& m_session;
    Deeds& m_deeds;
    std::vector<int32_t> m_cards;  // by card type
    std::vector<CardCount> m_packs;
    std::vector<ZelcorCardPackCatalogueEntry> m_catalogue;
    // When the card of each slot was last taken; empty for a locked slot.
    std::vector<DateTime> m_dailyCardTimes = std::vector<DateTime>(kNumDailySlots);
    ServerClock m_accountClock;    // the account server's
    std::set<int> m_orderedSlots;  // of daily cards; their orders have no answer yet
    int m_numPendingOrders = 0;    // without an answer yet
    int m_numSentOrders = 0;       // in total
    Pause m_pause;                 // since the last refresh
    bool m_isOutdated = false;     // the data may differ from the account's, for example after a lost answer
    bool m_knowsAurei = false;
    bool m_knowsCardPoints = false;
    Lifetime m_lifetime;
};
