#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "base/Record.h"
#include "model/rules/CardCounts.h"
#include "model/rules/Cards.h"
#include "world/accounts/Secrets.h"
#include "world/storage/Database.h"

// clang-format off

/// A skin, such as a forum topper, and when it was acquired in Unix seconds; 0 = from the beginning.
RECORD(OwnedSkin, Record, (std::string, name), (int64_t, since))

/// The result of an epoch's end in one world. The prize is a bundle of aurei, card points and packs.
RECORD(EpochPrize, Record,
    (int32_t, worldID),
    (int32_t, epoch),
    (int32_t, place, -1),  // of the player's house, from 1
    (int32_t, house, -1),
    (bool, isDue))  // the player hasn't chosen a bundle yet

/// A prize that the server has chosen on the player's behalf. The account gets it at the next login, if not earlier.
/// `id` is the bundle's; `topper` is the ID of a forum topper that comes with it, 0 = none.
RECORD(WaitingBundle, Record, (int32_t, id), (int32_t, topper))

/// The gift for choosing a name.
ENUM(WelcomeGift, None = 0, NewAccount, GuestNamed)

/// What an account owns in all worlds.
RECORD(AccountGoods, Record,
    (int32_t, vavurod, 100),  // aurei; a new account has 100
    (int32_t, cardPoints),
    (std::vector<CardCount>, cards),  // by card type, counts above 0
    (std::vector<CardCount>, packs),
    // How many of the five slots for daily cards are open. New accounts are stored with 1, as in earlier versions;
    // read() raises it to 2.
    (int32_t, unlockedFreeCards, 1),
    (std::vector<int64_t>, freeCardsClaimed, std::vector<int64_t>(kNumDailySlots)),  // by slot, in Unix seconds; 0 = never
    (std::vector<std::string>, favouriteSkins),
    (std::vector<OwnedSkin>, skins, {.name = "skin_ft_1004"}, {.name = "skin_ft_1012"}),  // two that every account has
    (std::vector<EpochPrize>, epochPrizes),                                               // the latest of each world
    (std::vector<WaitingBundle>, waitingBundles),
    (int32_t, lastWorld),                       // the last one that the player entered
    (int64_t, registered),                      // when the player chose a name, in Unix seconds
    (int64_t, lastLogin),                       // in Unix seconds
    (WelcomeGift, welcome, WelcomeGift::None),  // until the player has been told of it
    (bool, wantsNews))                          // by e-mail, for the operator

// clang-format on

/// A player's account, with what it owns in all worlds.
struct Account {
    int64_t id = 0;
    std::string name;  // empty for a guest
    std::string email;
    AccountGoods goods;
    bool isUnreadable = false;  // the stored goods can't be read: they stay as they are, and the account can't be used

    std::string shownName() const { return name.empty() ? "Guest " + std::to_string(id) : name; }
};

/// The accounts of all players, and the tokens that replace their passwords after the login. A token is valid for a
/// day.
class Accounts {
public:
    explicit Accounts(Database& database);

    enum class Refusal { None, NameTaken, BadName, BadPassword, BadAddress };
    /// Returns whether a new account may have this name, password and address.
    Refusal check(const std::string& name, const std::string& password, const std::string& email);
    /// Creates an account. With `guestID`, gives that guest's account a name and a password instead. The values must
    /// have passed check(). Returns the account's ID, 0 when it couldn't be written.
    int64_t add(const std::string& name, const Secrets::PasswordHash& password, const std::string& email,
                std::string_view guestID = {});
    /// Calls check() and add(). Hashes the password in this thread, so it is only for tests, tools and the program's
    /// start.
    Refusal create(const std::string& name, const std::string& password, const std::string& email,
                   std::string_view guestID = {});
    static bool isGoodPassword(const std::string& password);
    void setPassword(int64_t accountID, const Secrets::PasswordHash& password);
    /// Hashes the password in this thread, as create().
    void setPassword(const std::string& name, const std::string& password);
    /// Returns the ID that the guest logs in with.
    std::string createGuest();
    /// Removes the account's name and password and lets a guest log in with `guestID` instead.
    void turnIntoGuest(const std::string& name, const std::string& guestID);
    bool exists(const std::string& name);
    /// Returns whether a new account can't have this name, as it is reserved, or another account's looks like it.
    bool isTaken(const std::string& name);

    /// The salt for hashing a password to compare with the account's; empty for a guest.
    Bytes saltOf(int64_t accountID);
    bool isPassword(int64_t accountID, const Secrets::PasswordHash& guess);
    /// A device is known once its player has logged in there. Limits for strangers don't hold for it.
    void rememberDevice(int64_t accountID, const std::string& device, DateTime now);
    bool isKnownDevice(int64_t accountID, const std::string& device);
    /// Takes a name or an e-mail address. Hashes the password in this thread, so it is only for tests and tools.
    std::optional<Account> logIn(const std::string& name, const std::string& password);
    std::optional<Account> logInGuest(const std::string& guestID);

    /// Given in place of a world's ID: the token shows who owns the account, but doesn't open a world.
    static constexpr int kAccountToken = 0;
    /// Returns a token for entering one world, or an account token.
    std::string issueToken(int64_t accountID, int worldID, DateTime now);
    std::optional<Account> findByToken(std::string_view token, int worldID, DateTime now);
    void removeTokens(int64_t accountID);
    std::optional<Account> find(int64_t accountID);
    /// Finds an account by name, ignoring case, or by e-mail address.
    std::optional<Account> findByName(const std::string& name);

    void save(const Account& account);
    /// Returns the removed account's name.
    std::string remove(int64_t accountID);
    bool isAddressTaken(const std::string& email);
    /// Returns the names of an account's skins.
    std::vector<std::string> skinsOf(int64_t accountID);

private:
    /// Returns the first account that a query finds, which begins with "WHERE".
    template <class... Values> std::optional<Account> select(const std::string& condition, const Values&... values)
    {
        return read(m_database.rows(("SELECT id, name, email, goods FROM accounts " + condition).c_str(), values...));
    }
    static std::optional<Account> read(Database::Rows rows);

    Database& m_database;
};
