/*
 * Keeps a row for each link that was sent, with the hash of its key and the time it expires.
 * request() clears out expired rows first, then uses the remaining ones to limit letters. Both it
 * and ownerOf() go by machineNow(), so links are made and checked by the same clock.
 */
#include "world/accounts/NewPasswords.h"

#include "world/World.h"

namespace {

constexpr auto kLinkLifetime = 1h;
constexpr auto kTimeBetweenLetters = 1min;
constexpr int64_t kMaxLetters = 5;  // with links that are still valid

}

NewPasswords::NewPasswords(Worlds& worlds) : m_worlds(worlds), m_database(*worlds.database)
{
    m_database.run(
        "CREATE TABLE IF NOT EXISTS newPasswords (key BLOB PRIMARY KEY, accountID INTEGER, expires INTEGER)");
}

void NewPasswords::request(const std::string& name, std::string_view language)
{
    const auto account = m_worlds.accounts.findByName(name);
    // Returns silently, as do the limits below, so the caller can't tell the cases apart.
    if (!account || account->isUnreadable) return;
    const DateTime now = m_worlds.machineNow();
    // A link that expires later than a new one was made before the machine's clock was set back. It would prevent
    // further letters.
    m_database.run("DELETE FROM newPasswords WHERE expires <= ? OR expires > ?", now.ticks,
                   (now + kLinkLifetime).ticks);
    Database::Rows letters =
        m_database.rows("SELECT COUNT(*), MAX(expires) FROM newPasswords WHERE accountID = ?", account->id);
    // Expired rows are gone by now, so with five valid links the next letter has to wait until the
    // oldest expires.
    if (!letters.next() || letters.number(0) >= kMaxLetters) return;
    // A link that expires at 13:00 was sent at 12:00, so the next letter may go out from 12:01.
    const DateTime lastSent = letters.time(1) - kLinkLifetime;  // all links last equally long
    if (lastSent + kTimeBetweenLetters > now) return;
    const std::string key = Secrets::randomToken();
    m_database.run("INSERT INTO newPasswords (accountID, key, expires) VALUES (?, ?, ?)", account->id,
                   Secrets::hashToken(key), (now + kLinkLifetime).ticks);
    m_worlds.sendLetter(
        *account, m_worlds.pages.show(
                      language, "letter-password",
                      {account->name, m_worlds.addressOf("/pages/" + std::string(language) + "/new-password/" + key)}));
}

int64_t NewPasswords::ownerOf(std::string_view key)
{
    return m_database.number("SELECT accountID FROM newPasswords WHERE key = ? AND expires > ?",
                             Secrets::hashToken(key), m_worlds.machineNow().ticks);
}

bool NewPasswords::isValid(std::string_view key) { return ownerOf(key) > 0; }

bool NewPasswords::setPassword(std::string_view key, const Secrets::PasswordHash& password)
{
    const int64_t accountID = ownerOf(key);
    // Fails for the 0 of an invalid link, and also when the account has been deleted since the
    // letter.
    if (!m_worlds.accounts.find(accountID)) return false;
    m_worlds.accounts.setPassword(accountID, password);
    m_worlds.accounts.removeTokens(accountID);
    // Removes all links of the account, not just the one used, so none of the earlier letters can
    // change the new password.
    m_database.run("DELETE FROM newPasswords WHERE accountID = ?", accountID);
    // Sessions are kept by each world's citizen, apart from the account's tokens, so they have to
    // be ended separately.
    for (World* world : m_worlds.all())
        if (Citizen* citizen = world->citizens.findByAccount(accountID)) citizen->session.clear();
    return true;
}
