/*
 * Keeps accounts, login tokens and known devices in three database tables. Lookups of an account
 * go through select() to read(), which unpacks the goods from their stored text into an Account.
 * That value is a copy: changes of its goods or address reach the database only through save(),
 * while names, passwords, tokens and devices are written directly by their own methods. Guest IDs,
 * tokens and device IDs are stored only as hashes. A new account has to pass check() before add(),
 * which doesn't repeat the tests.
 */
#include "world/accounts/Accounts.h"

#include "base/Find.h"
#include "base/Log.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TextFilter.h"
#include "world/accounts/Secrets.h"
#include "world/storage/StoredForm.h"

#include <QList>
#include <QString>

#include <algorithm>
#include <ranges>

namespace {

constexpr auto kTokenLifetime = 24h;
// At one token every ten minutes, 50 tokens cover 500 minutes. A client that stays online
// therefore loses its oldest tokens by this count before kTokenLifetime is over.
constexpr int64_t kMaxTokensOfAccount = 50;  // a client takes a new one every ten minutes
constexpr int64_t kMaxDevicesOfAccount = 10;
constexpr size_t kMaxLoginBytes = GameSettings::MAX_EMAIL_LENGTH;  // names are shorter

/// Returns whether a name with the signs that isGoodName() allows has only visible letters and digits in their normal
/// form, so that no player can imitate another's name.
bool isPlainName(const std::string& name)
{
    const QString text = QString::fromStdString(name);
    // Whole code points, as a sign beyond the 16-bit range would otherwise be two halves, neither
    // of which is a letter.
    const QList<uint> signs = text.toUcs4();
    // Other forms of the same letters would make a different name that looks alike.
    if (text.normalized(QString::NormalizationForm_KC).toStdString() != name) return false;
    // Signs below 0x80 pass here because check() has already called isGoodName(). Above that, this
    // turns down invisible signs such as the zero-width space.
    return std::ranges::all_of(signs, [](uint sign) { return sign < 0x80 || QChar::isLetterOrNumber(sign); });
}

/// Guests are called "Guest 7", so names like that can't be chosen.
bool isReserved(const std::string& name)
{
    if (areAlike(name, kOfficialsName)) return true;
    const QString text = QString::fromStdString(inPlainLetters(name));  // with 1 as i and 0 as o
    constexpr QLatin1StringView kGuest("guest");
    // The letters i and o count as digits because inPlainLetters() has replaced 1 and 0. "Guest"
    // with nothing after it is reserved too, as all_of() is true for an empty rest.
    return text.startsWith(kGuest) && std::ranges::all_of(text | std::views::drop(kGuest.size()), [](QChar sign) {
               return sign.isNumber() || sign == 'i' || sign == 'o';
           });
}

}

Accounts::Accounts(Database& database) : m_database(database)
{
    // Guests have no name and named accounts have no guest hash. Both columns can still be UNIQUE,
    // since SQLite lets any number of rows have NULL there.
    m_database.run(
        "CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY, name TEXT UNIQUE COLLATE NOCASE, email TEXT,"
        " salt BLOB, password BLOB, guest BLOB UNIQUE, goods TEXT)");
    m_database.run("CREATE TABLE IF NOT EXISTS tokens (hash BLOB PRIMARY KEY, accountID INTEGER, worldID INTEGER,"
                   " expires INTEGER)");
    // NOCASE ignores case only for ASCII letters, hence the program's own function. SQLite uses
    // such an index only if the query has the same expression, so lookups must also write
    // smallLetters(name). The database has to know these functions before this constructor runs.
    m_database.run("CREATE INDEX IF NOT EXISTS accountsBySmallName ON accounts (smallLetters(name))");
    m_database.run("CREATE INDEX IF NOT EXISTS accountsByPlainName ON accounts (plainLetters(name))");
    m_database.run("CREATE INDEX IF NOT EXISTS accountsBySmallEmail ON accounts (smallLetters(email))");
    m_database.run("CREATE TABLE IF NOT EXISTS devices (accountID INTEGER, device BLOB, lastLogin INTEGER,"
                   " PRIMARY KEY (accountID, device))");
    // Serves issueToken(), which deletes expired tokens of all accounts each time.
    m_database.run("CREATE INDEX IF NOT EXISTS tokensByEnd ON tokens (expires)");
    m_database.run("CREATE INDEX IF NOT EXISTS tokensByAccount ON tokens (accountID, expires)");
}

// Ignores case only. Unlike isTaken(), it finds neither reserved names nor names that merely look
// alike.
bool Accounts::exists(const std::string& name)
{
    return name.size() <= kMaxLoginBytes &&
           m_database.rows("SELECT 1 FROM accounts WHERE smallLetters(name) = smallLetters(?)", name).next();
}

bool Accounts::isTaken(const std::string& name)
{
    // False only means that no account has the name, not that it is allowed. check() tests the
    // form before it asks here.
    if (name.size() > kMaxLoginBytes) return false;
    if (isReserved(name)) return true;
    Database::Rows rows = m_database.rows("SELECT name FROM accounts WHERE plainLetters(name) = plainLetters(?)", name);
    while (rows.next())  // the database also finds names that only look a little alike
        if (areAlike(rows.text(0), name)) return true;
    return false;
}

Accounts::Refusal Accounts::check(const std::string& name, const std::string& password, const std::string& email)
{
    // The order decides which refusal the player sees if several things are wrong. isGoodName()
    // must come first, because isPlainName() relies on it for the ASCII signs.
    if (!isGoodName(name) || !isPlainName(name)) return Refusal::BadName;
    if (isTaken(name)) return Refusal::NameTaken;
    if (!isGoodPassword(password)) return Refusal::BadPassword;
    const bool isValidAddress = email.empty() || isGoodAddress(email);  // an account needs no address
    // An empty address passes both tests, as isAddressTaken() is false for it.
    return !isValidAddress || isAddressTaken(email) ? Refusal::BadAddress : Refusal::None;
}

// Without `guestID` this inserts a row with the goods of a new account. With it, the guest's row
// is updated, so the account keeps its ID and all it owns.
int64_t Accounts::add(const std::string& name, const Secrets::PasswordHash& password, const std::string& email,
                      std::string_view guestID)
{
    if (guestID.empty()) {
        m_database.run("INSERT INTO accounts (name, email, salt, password, goods) VALUES (?, ?, ?, ?, ?)", name, email,
                       password.salt, password.hash, storedText(AccountGoods()));
        // After a lost transaction, lastID() wouldn't belong to this account.
        return m_database.isTransactionLost() ? 0 : m_database.lastID();
    }
    const auto guest = logInGuest(std::string(guestID));
    // An unknown ID ends here, and so does one used before, since naming the guest sets its hash
    // to NULL.
    if (!guest) return 0;
    // The guest's ID is no longer valid: from now on the account has a password.
    m_database.run("UPDATE accounts SET name = ?, email = ?, salt = ?, password = ?, guest = NULL WHERE id = ?", name,
                   email, password.salt, password.hash, guest->id);
    return guest->id;
}

Accounts::Refusal Accounts::create(const std::string& name, const std::string& password, const std::string& email,
                                   std::string_view guestID)
{
    const Refusal refusal = check(name, password, email);
    // The hash is only computed once check() has passed, so refused data doesn't cost that time.
    if (refusal == Refusal::None) add(name, Secrets::hashPassword(password), email, guestID);
    return refusal;
}

bool Accounts::isGoodPassword(const std::string& password)
{
    // Counts UTF-16 units, not bytes or visible signs: "é" as a single code point counts 1, an
    // emoji beyond the 16-bit range 2. Both limits are inclusive.
    const int length = countUtf16Units(password);
    return length >= GameSettings::MIN_USERNAMEEMAILPASSWORD_LENGTH && length <= GameSettings::MAX_PASSWORD_LENGTH;
}

void Accounts::setPassword(int64_t accountID, const Secrets::PasswordHash& password)
{
    // Salt and hash change in one statement, as a hash can only be compared with its own salt.
    // Tokens issued earlier stay valid until they expire or removeTokens() is called.
    m_database.run("UPDATE accounts SET salt = ?, password = ? WHERE id = ?", password.salt, password.hash, accountID);
}

void Accounts::setPassword(const std::string& name, const std::string& password)
{
    // An unknown name changes nothing and isn't reported. An e-mail address works as well, as in
    // findByName().
    if (const auto account = findByName(name)) setPassword(account->id, Secrets::hashPassword(password));
}

std::string Accounts::createGuest()
{
    std::string guestID = Secrets::randomToken();
    m_database.run("INSERT INTO accounts (guest, goods) VALUES (?, ?)", Secrets::hashToken(guestID),
                   storedText(AccountGoods()));
    // The caller has to pass the ID on now: only its hash is stored, from which it can't be
    // recovered.
    return guestID;
}

void Accounts::turnIntoGuest(const std::string& name, const std::string& guestID)
{
    // ID, goods and address stay. The column's NOCASE also applies to this comparison, so capital
    // ASCII letters make no difference.
    m_database.run("UPDATE accounts SET name = NULL, salt = NULL, password = NULL, guest = ? WHERE name = ?",
                   Secrets::hashToken(guestID), name);
}

// Reads just the first row. The column numbers follow the list in select(), so the two must change
// together.
std::optional<Account> Accounts::read(Database::Rows rows)
{
    if (!rows.next()) return {};
    Account account{rows.number(0), rows.text(1), rows.text(2)};
    // The mark makes save() skip this account. Otherwise the next save would replace the stored
    // text with whatever could be read of it.
    account.isUnreadable = !readStored(rows.text(3), account.goods);
    constexpr int kSlotsOpenFromStart = 2;  // for daily cards; new accounts are stored with 1
    // A stored 1 becomes 2, while a stored 4 stays 4. The raised number is written with the next
    // save().
    account.goods.unlockedFreeCards = std::max(kSlotsOpenFromStart, account.goods.unlockedFreeCards);
    if (account.isUnreadable)
        logError("What account " + std::to_string(account.id) + " owns can't be read. It stays as it is.");
    return account;
}

Bytes Accounts::saltOf(int64_t accountID)
{
    Database::Rows rows = m_database.rows("SELECT salt FROM accounts WHERE id = ?", accountID);
    return rows.next() ? rows.bytes(0) : Bytes();
}

bool Accounts::isPassword(int64_t accountID, const Secrets::PasswordHash& guess)
{
    Database::Rows rows = m_database.rows("SELECT salt, password FROM accounts WHERE id = ?", accountID);
    // The guess was hashed earlier with the salt from saltOf(). Comparing the salts rejects it if
    // the password has been given another salt since. An empty salt is refused first, because a
    // guest's missing password must not match anything.
    return rows.next() && !guess.salt.empty() && rows.bytes(0) == guess.salt &&
           Secrets::areEqual(guess.hash, rows.bytes(1));
}

void Accounts::rememberDevice(int64_t accountID, const std::string& device, DateTime now)
{
    if (device.empty()) return;
    // Account and device form the key, so another login from the same device replaces its row and
    // takes up no further place among the ten.
    m_database.run("INSERT OR REPLACE INTO devices (accountID, device, lastLogin) VALUES (?, ?, ?)", accountID,
                   Secrets::hashToken(device), now.ticks);
    m_database.keepLast(kMaxDevicesOfAccount, "devices WHERE accountID = ?1", accountID);
}

bool Accounts::isKnownDevice(int64_t accountID, const std::string& device)
{
    // A client that sends no device ID is never known, in line with rememberDevice(), which stores
    // none.
    return !device.empty() &&
           m_database
               .rows("SELECT 1 FROM devices WHERE accountID = ? AND device = ?", accountID, Secrets::hashToken(device))
               .next();
}

std::optional<Account> Accounts::logIn(const std::string& name, const std::string& password)
{
    auto account = findByName(name);
    // Hashes the guess with the account's own salt, then compares. An account without a password
    // always fails in isPassword().
    if (account && !isPassword(account->id, Secrets::hashPassword(password, saltOf(account->id)))) account.reset();
    return account;
}

std::optional<Account> Accounts::logInGuest(const std::string& guestID)
{
    // hashToken() gives the same result for the same ID, so the row can be found by its hash.
    // Password hashes have a salt and can't be looked up like this.
    return select("WHERE guest = ?", Secrets::hashToken(guestID));
}

std::string Accounts::issueToken(int64_t accountID, int worldID, DateTime now)
{
    std::string token = Secrets::randomToken();
    m_database.run("DELETE FROM tokens WHERE expires < ?", now.ticks);
    m_database.run("INSERT INTO tokens (hash, accountID, worldID, expires) VALUES (?, ?, ?, ?)",
                   Secrets::hashToken(token), accountID, worldID, (now + kTokenLifetime).ticks);
    // Not by time: the new token would be the oldest if the machine's clock has been set back.
    m_database.keepLast(kMaxTokensOfAccount, "tokens WHERE accountID = ?1", accountID);
    return token;
}

std::optional<Account> Accounts::findByToken(std::string_view token, int worldID, DateTime now)
{
    // The world must match exactly: an account token opens no world, and a world's token doesn't
    // serve as an account token. Without a matching token the subquery is NULL, which equals no
    // ID, so nothing is found.
    return select("WHERE id = (SELECT accountID FROM tokens WHERE hash = ? AND worldID = ? AND expires > ?)",
                  Secrets::hashToken(token), worldID, now.ticks);
}

std::optional<Account> Accounts::find(int64_t accountID)
{
    return select("WHERE id = ? AND goods IS NOT NULL", accountID);  // only erased accounts have no goods
}

// If two names differ only in case, such as "Ömer" and "ömer", `name != ?` is 0 for the exact
// spelling and 1 for the other, and 0 sorts first. BINARY overrides the column's NOCASE there.
std::optional<Account> Accounts::findByName(const std::string& name)
{
    if (name.size() > kMaxLoginBytes) return {};
    if (name.find('@') != name.npos)  // an address, as names can't contain an @
        return select("WHERE smallLetters(email) = smallLetters(?) ORDER BY id", name);
    // Names of earlier versions may differ only in capital letters. The one with exactly this spelling comes first.
    return select("WHERE smallLetters(name) = smallLetters(?) ORDER BY name != ? COLLATE BINARY, id", name, name);
}

void Accounts::removeTokens(int64_t accountID) { m_database.run("DELETE FROM tokens WHERE accountID = ?", accountID); }

std::string Accounts::remove(int64_t accountID)
{
    // The name has to be read before the update clears it.
    Database::Rows rows = m_database.rows("SELECT name FROM accounts WHERE id = ?", accountID);
    const std::string name = rows.next() ? rows.text(0) : "";
    // The row stays, as friends and used codes refer to the ID, which must not be given again.
    m_database.run("UPDATE accounts SET name = NULL, email = NULL, salt = NULL, password = NULL, guest = NULL,"
                   " goods = NULL WHERE id = ?",
                   accountID);
    // findByToken() doesn't test for missing goods as find() does, so a token left behind would
    // still lead to the erased account.
    removeTokens(accountID);
    m_database.run("DELETE FROM devices WHERE accountID = ?", accountID);
    return name;
}

bool Accounts::isAddressTaken(const std::string& email)
{
    return !email.empty() && email.size() <= kMaxLoginBytes &&
           m_database.rows("SELECT 1 FROM accounts WHERE smallLetters(email) = smallLetters(?)", email).next();
}

std::vector<std::string> Accounts::skinsOf(int64_t accountID)
{
    const auto account = find(accountID);
    // Unreadable goods may be incomplete, so no skins are reported rather than wrong ones.
    if (!account || account->isUnreadable) return {};
    return partOfEach(account->goods.skins, &OwnedSkin::name);
}

// Replaces the whole goods text, so saving an older copy undoes what was saved in between. A copy
// must not be saved after remove() either: the erased row would have goods again, and find() would
// return it.
void Accounts::save(const Account& account)
{
    if (account.isUnreadable) return;
    m_database.run("UPDATE accounts SET email = ?, goods = ? WHERE id = ?", account.email, storedText(account.goods),
                   account.id);
}
