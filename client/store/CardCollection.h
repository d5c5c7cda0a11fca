#pragma once

#include "base/DateTime.h"
#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/AccountReplies.h"
#include "model/rules/Cards.h"
#include "net/AccountEnums.h"

#include <functional>
#include <string>
#include <vector>

class ClientUserData;
class Deeds;
struct AccountAnswer;

/// The cards and packs of the player's account: he takes them along into every world. What he orders is seen at once,
/// and taken back when the account server refuses it.
class CardCollection : public ClientPart {
public:
    CardCollection(ClientUserData& user, Deeds& deeds) : m_user(user), m_deeds(deeds) {}

    void enter(const LoginUserAccountToken_ReturnData&) override;
    void hear(const CommonReturnData& reply) override;
    /// Asks again for what is unsure.
    void update() override;
    void forget() override;
    /// Asks for all of it anew.
    void refresh();
    /// What an account server tells of cards, packs, daily cards and balances.
    void takeOver(const AccountAnswer& answer);

    // ---- Cards
    int32_t GetCardCount(Cards card) const;
    int32_t totalCards() const;
    /// One that he holds. What the rules refuse costs none.
    bool PlayCard(Cards card, const Lifetime& owner, std::function<void(bool isPlayed)> then);
    bool PlayCard(Cards card, Lifetime&& owner,
                  std::function<void(bool isPlayed)> then) = delete;  // it would never hear
    /// For card points, or back into them.
    void BuyCards(const std::vector<int32_t>& cards);
    void SellCards(const std::vector<int32_t>& cards);
    static int32_t costOf(const std::vector<int32_t>& cards);

    // ---- Packs
    /// Those on sale, in the shop's order.
    const std::vector<ZelcorCardPackCatalogueEntry>& cardPackCatalogue() const { return m_catalogue; }
    int32_t getNumCardPacks(int32_t packID) const;
    int32_t numUnopenedPacks() const;
    bool CheckIfCanAfford(int32_t packID, int32_t count) const;
    void BuyCardPack(int32_t packID, int32_t count, const Lifetime& owner, std::function<void(bool isBought)> then);
    bool OpenCardPack(int32_t packID, int32_t count);
    /// What was in them, from common to rare.
    std::function<void(const std::vector<int32_t>& cards, int32_t packID)> opened = [](const std::vector<int32_t>&,
                                                                                       int32_t) {};

    // ---- Daily cards, in slots 0 to 4
    static constexpr int kNumDailySlots = 5;
    /// Seconds until each can be taken: 0 = now, -1 = the slot is closed.
    std::vector<int> dailyCardsLeft() const;
    int GetNumFinishedDailyCards() const;
    void OpenDailyCard(int slot, const Lifetime& owner, std::function<void(const std::vector<int32_t>& cards)> then);
    /// The first that is closed.
    void UnlockNextDailyCardSlot(const Lifetime& owner, std::function<void(bool isOpen)> then);

private:
    using Then = std::function<void(const AccountAnswer&)>;
    void ask(ProfileCommands command);
    void order(ProfileCommands command, std::string argument, std::string body, std::function<void()> undo, Then then);
    void ordered();
    void trade(ProfileCommands command, const std::vector<int32_t>& cards, int32_t count, int32_t points);
    void add(const std::vector<int32_t>& cards, int32_t count);
    void addPacks(int32_t packID, int32_t count);
    void takeCatalogue(std::vector<ZelcorCardPackCatalogueEntry> entries);
    void takeDailyCards(const AccountAnswer& answer);
    DateTime accountNow() const;
    void changed();

    ClientUserData& m_user;
    Deeds& m_deeds;
    std::vector<int32_t> m_cards;                      // by card type
    std::vector<std::pair<int32_t, int32_t>> m_packs;  // kind, how many
    std::vector<ZelcorCardPackCatalogueEntry> m_catalogue;
    std::vector<DateTime> m_dailyCards = std::vector<DateTime>(kNumDailySlots);  // when each was taken
    int64_t m_accountClock = 0;  // how far the account server's is ahead of ours, in milliseconds
    int m_orders = 0;            // on their way
    int64_t m_asked = 0;         // when it was last asked what he has
    bool m_isUnsure = false;     // an order was never answered
    Lifetime m_lifetime;
};
