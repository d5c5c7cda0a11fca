#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "base/Record.h"
#include "world/accounts/Secrets.h"
#include "world/storage/Database.h"

// clang-format off

RECORD(CardCount, Record, (int32_t, id), (int32_t, count))

/// An ornament, and since when he has it: Unix seconds, 0 = from the beginning.
RECORD(OwnedSkin, Record, (std::string, name), (int64_t, since))

/// What the end of an epoch brought him in one world.
RECORD(EpochPrize, Record,
    (int32_t, worldID),
    (int32_t, epoch),
    (int32_t, place, -1),                             // of his house, from 1
    (int32_t, house, -1),
    (bool, isDue))                                    // he hasn't chosen a bundle yet

/// One that was chosen for him, with a topper or 0.
RECORD(WaitingBundle, Record, (int32_t, id), (int32_t, topper))

/// For whoever takes a name.
ENUM(WelcomeGift, None = 0, NewAccount, GuestNamed)

/// What belongs to a person in all worlds.
RECORD(AccountGoods, Record,
    (int32_t, vavurod, 100),                          // a purse to begin with: nobody sells any here
    (int32_t, cardPoints),
    (std::vector<CardCount>, cards),                  // by card type, never 0
    (std::vector<CardCount>, packs),
    (int32_t, unlockedFreeCards, 1),                  // the first so many of five
    (std::vector<int64_t>, freeCardsClaimed, std::vector<int64_t>(5)),  // Unix seconds, 0 = never
    (std::vector<std::string>, favouriteSkins),
    (std::vector<OwnedSkin>, skins, {{}, "skin_ft_1004"}, {{}, "skin_ft_1012"}),
    (std::vector<EpochPrize>, epochPrizes),           // the newest of each world
    (std::vector<WaitingBundle>, waitingBundles),
    (int32_t, lastWorld),                             // that he entered
    (int64_t, registered),                            // when he took his name, in Unix seconds
    (int64_t, lastLogin),                             // the same
    (WelcomeGift, welcome, WelcomeGift::None))        // that he hasn't been told of

// clang-format on

int countOf(const std::vector<CardCount>& counts, int id);
/// Adds or takes away.
void addTo(std::vector<CardCount>& counts, int id, int count);

/// A person who logs in: name, password and what he owns in all worlds.
struct Account {
    int64_t id = 0;
    std::string name;  // empty for a guest
    std::string email;
    AccountGoods goods;
    bool isUnreadable = false;  // his goods: they stay as they are, and he can't come in

    std::string shownName() const { return name.empty() ? "Guest " + std::to_string(id) : name; }
};

/// The people who may log in, and the tokens that stand for their passwords afterwards. A token is good for a day.
class Accounts {
public:
    explicit Accounts(Database& database);

    enum class Refusal { None, NameTaken, BadName, BadPassword, BadAddress };
    /// Whether a new account may have these.
    Refusal check(const std::string& name, const std::string& password, const std::string& email);
    /// Makes an account that has passed the check, or gives a guest's account a name. Returns its number, 0 when it
    /// couldn't be written.
    int64_t add(const std::string& name, const Secrets::PasswordHash& password, const std::string& email,
                std::string_view guestID = {});
    /// Both at once, while everybody waits for the password's hash: for tests, tools and the start.
    Refusal create(const std::string& name, const std::string& password, const std::string& email,
                   std::string_view guestID = {});
    static bool isGoodPassword(const std::string& password);
    void setPassword(int64_t accountID, const Secrets::PasswordHash& password);
    void setPassword(const std::string& name, const std::string& password);
    /// The id is all that lets a guest in again.
    std::string createGuest();
    /// His name is forgotten; the id lets him in.
    void makeGuest(const std::string& name, const std::string& guestID);
    bool exists(const std::string& name);

    /// What has to be hashed with a guess at the account's password; empty for a guest.
    Bytes saltOf(int64_t accountID);
    bool isPassword(int64_t accountID, const Secrets::PasswordHash& guess);
    /// By name or e-mail address, while everybody waits for the password's hash: for tests and tools.
    std::optional<Account> logIn(const std::string& name, const std::string& password);
    std::optional<Account> logInGuest(const std::string& guestID);

    /// A token for the account servers (world 0) or for entering one world.
    std::string issueToken(int64_t accountID, int worldID, DateTime now);
    std::optional<Account> findByToken(std::string_view token, int worldID, DateTime now);
    std::optional<Account> find(int64_t accountID);
    /// By name, whatever the case of its letters, or by e-mail address.
    std::optional<Account> findByName(const std::string& name);

    void save(const Account& account);
    /// Returns his name.
    std::string remove(int64_t accountID);
    bool isAddressTaken(const std::string& email);
    /// The names of an account's ornaments.
    std::vector<std::string> skinsOf(int64_t accountID);

private:
    std::optional<Account> read(Database::Rows& rows);

    Database& m_database;
};
