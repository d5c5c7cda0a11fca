#include "world/accounts/Accounts.h"

#include "base/Log.h"
#include "model/actions/SendMail.h"
#include "model/rules/GameSettings.h"
#include "model/rules/TextFilter.h"
#include "world/accounts/Secrets.h"
#include "world/storage/StoredForm.h"

#include <QList>
#include <QString>

#include <algorithm>

namespace {

constexpr auto kLifeOfAToken = 24h;
constexpr size_t kMostBytesOfPassword = 200;  // who guesses with more keeps this machine busy

// Each guess at a password takes this machine some 30 ms, in which nobody else is served.
constexpr int kMostWrongGuesses = 5;
constexpr std::chrono::seconds kPauseAfterGuesses{10};
constexpr std::chrono::minutes kGuessesAreForgotten{5};

/// Names stand in lists, letters and chat: nobody shall pass for somebody else. A good one has no sign that can't be
/// seen, and is written as everybody would write it.
bool isPlainName(const std::string& name)
{
    const QString text = QString::fromStdString(name);
    const QList<uint> signs = text.toUcs4();
    // Written in another way, the same letters would be another name.
    if (text.normalized(QString::NormalizationForm_KC).toStdString() != name) return false;
    return std::ranges::all_of(signs, [](uint sign) {
        return QChar::isLetterOrNumber(sign) || sign == ' ' || sign == '_' || sign == '-' || sign == '.';
    });
}

/// "Guest 7" is what the world calls its seventh guest.
bool isGuestName(const std::string& name)
{
    const QString text = QString::fromStdString(name);
    return text.startsWith("guest", Qt::CaseInsensitive) &&
           std::all_of(text.begin() + 5, text.end(), [](QChar sign) { return sign == ' ' || sign.isNumber(); });
}

}

Accounts::Accounts(Database& database) : m_database(database)
{
    m_database.run(
        "CREATE TABLE IF NOT EXISTS accounts (id INTEGER PRIMARY KEY, name TEXT UNIQUE COLLATE NOCASE, email TEXT,"
        " salt BLOB, password BLOB, guest BLOB UNIQUE, goods TEXT)");
    m_database.run("CREATE TABLE IF NOT EXISTS tokens (hash BLOB PRIMARY KEY, accountID INTEGER, worldID INTEGER, "
                   "expires INTEGER)");
}

bool Accounts::exists(const std::string& name)
{
    return m_database.rows("SELECT 1 FROM accounts WHERE name = ?", name).next();
}

Accounts::Refusal Accounts::create(const std::string& name, const std::string& password, const std::string& email,
                                   std::string_view guestID)
{
    if (!isGoodName(name) || !isPlainName(name)) return Refusal::BadName;
    if (isGuestName(name)) return Refusal::NameTaken;
    if (!isGoodPassword(password)) return Refusal::BadPassword;
    if (exists(name)) return Refusal::NameTaken;
    if (email.size() > GameSettings::MAX_EMAIL_LENGTH || isAddressTaken(email)) return Refusal::BadAddress;

    const Bytes salt = Secrets::randomSalt();
    const Bytes hash = Secrets::hashPassword(password, salt);
    if (guestID.empty())
        m_database.run("INSERT INTO accounts (name, email, salt, password, goods) VALUES (?, ?, ?, ?, ?)", name, email,
                       salt, hash, storedText(AccountGoods()));
    else  // from now on he logs in by name
        m_database.run("UPDATE accounts SET name = ?, email = ?, salt = ?, password = ?, guest = NULL WHERE guest = ?",
                       name, email, salt, hash, Secrets::hashToken(guestID));
    return Refusal::None;
}

bool Accounts::isGoodPassword(const std::string& password)
{
    const int length = countCharacters(password);
    return length >= GameSettings::MIN_USERNAMEEMAILPASSWORD_LENGTH && length <= GameSettings::MAX_PASSWORD_LENGTH;
}

void Accounts::setPassword(const std::string& name, const std::string& password)
{
    const Bytes salt = Secrets::randomSalt();
    m_database.run("UPDATE accounts SET salt = ?, password = ? WHERE name = ?", salt,
                   Secrets::hashPassword(password, salt), name);
}

std::string Accounts::createGuest()
{
    std::string guestID = Secrets::randomToken();
    m_database.run("INSERT INTO accounts (guest, goods) VALUES (?, ?)", Secrets::hashToken(guestID),
                   storedText(AccountGoods()));
    return guestID;
}

void Accounts::makeGuest(const std::string& name, const std::string& guestID)
{
    m_database.run("UPDATE accounts SET name = NULL, salt = NULL, password = NULL, guest = ? WHERE name = ?",
                   Secrets::hashToken(guestID), name);
}

std::optional<Account> Accounts::read(Database::Rows& rows)
{
    if (!rows.next()) return {};
    Account account{rows.number(0), rows.text(1), rows.text(2), {}};
    account.isUnreadable = !readStored(rows.text(3), account.goods);
    account.goods.unlockedFreeCards = std::max(2, account.goods.unlockedFreeCards);  // once it was one
    if (account.isUnreadable)
        logError("What account " + std::to_string(account.id) + " owns can't be read. It stays as it is.");
    return account;
}

std::optional<Account> Accounts::logIn(const std::string& name, const std::string& password)
{
    // No name holds an @.
    Database::Rows rows = m_database.rows("SELECT id, name, email, goods, salt, password FROM accounts"
                                          " WHERE name = ? OR (email <> '' AND email = ? COLLATE NOCASE)",
                                          name, name);
    auto account = read(rows);
    if (!account || password.size() > kMostBytesOfPassword) return {};
    if (Secrets::areEqual(Secrets::hashPassword(password, rows.bytes(4)), rows.bytes(5))) {
        m_wrongGuesses.erase(account->id);
        return account;
    }
    Guesses& guesses = m_wrongGuesses[account->id];
    const auto now = std::chrono::steady_clock::now();
    guesses = {now - guesses.last < kGuessesAreForgotten ? guesses.count + 1 : 1, now};
    return {};
}

bool Accounts::mustWait(const std::string& name) const
{
    Database::Rows rows = m_database.rows(
        "SELECT id FROM accounts WHERE name = ? OR (email <> '' AND email = ? COLLATE NOCASE)", name, name);
    const auto guesses = rows.next() ? m_wrongGuesses.find(rows.number(0)) : m_wrongGuesses.end();
    return guesses != m_wrongGuesses.end() && guesses->second.count >= kMostWrongGuesses &&
           std::chrono::steady_clock::now() - guesses->second.last < kPauseAfterGuesses;
}

std::optional<Account> Accounts::logInGuest(const std::string& guestID)
{
    Database::Rows rows =
        m_database.rows("SELECT id, name, email, goods FROM accounts WHERE guest = ?", Secrets::hashToken(guestID));
    return read(rows);
}

std::string Accounts::issueToken(int64_t accountID, int worldID, DateTime now)
{
    std::string token = Secrets::randomToken();
    m_database.run("DELETE FROM tokens WHERE expires < ?", now.ticks);
    m_database.run("INSERT INTO tokens (hash, accountID, worldID, expires) VALUES (?, ?, ?, ?)",
                   Secrets::hashToken(token), accountID, int64_t{worldID}, (now + kLifeOfAToken).ticks);
    return token;
}

std::optional<Account> Accounts::findByToken(std::string_view token, int worldID, DateTime now)
{
    Database::Rows rows =
        m_database.rows("SELECT id, name, email, goods FROM accounts WHERE id ="
                        " (SELECT accountID FROM tokens WHERE hash = ? AND worldID = ? AND expires > ?)",
                        Secrets::hashToken(token), int64_t{worldID}, now.ticks);
    return read(rows);
}

std::optional<Account> Accounts::find(int64_t accountID)
{
    Database::Rows rows =
        m_database.rows("SELECT id, name, email, goods FROM accounts WHERE id = ? AND goods IS NOT NULL", accountID);
    return read(rows);
}

std::optional<Account> Accounts::findByName(const std::string& name)
{
    Database::Rows rows = m_database.rows("SELECT id, name, email, goods FROM accounts"
                                          " WHERE name = ? OR (email <> '' AND email = ? COLLATE NOCASE)",
                                          name, name);
    return read(rows);
}

std::string Accounts::remove(int64_t accountID)
{
    Database::Rows rows = m_database.rows("SELECT name FROM accounts WHERE id = ?", accountID);
    const std::string name = rows.next() ? rows.text(0) : std::string();
    // The number isn't given again: friends and used codes still keep it.
    m_database.run("UPDATE accounts SET name = NULL, email = NULL, salt = NULL, password = NULL, guest = NULL,"
                   " goods = NULL WHERE id = ?",
                   accountID);
    m_database.run("DELETE FROM tokens WHERE accountID = ?", accountID);
    return name;
}

bool Accounts::isAddressTaken(const std::string& email)
{
    return !email.empty() && m_database.rows("SELECT 1 FROM accounts WHERE email = ? COLLATE NOCASE", email).next();
}

std::vector<std::string> Accounts::skinsOf(int64_t accountID)
{
    const auto account = find(accountID);
    std::vector<std::string> names;
    if (account && !account->isUnreadable)
        for (const OwnedSkin& skin : account->goods.skins) names.push_back(skin.name);
    return names;
}

void Accounts::save(const Account& account)
{
    if (account.isUnreadable) return;
    m_database.run("UPDATE accounts SET email = ?, goods = ? WHERE id = ?", account.email, storedText(account.goods),
                   account.id);
}
