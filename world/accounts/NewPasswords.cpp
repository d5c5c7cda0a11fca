#include "world/accounts/NewPasswords.h"

#include "world/Worlds.h"
#include "world/accounts/Secrets.h"

namespace {

constexpr auto kLifeOfALink = 1h;
constexpr auto kTimeBetweenLetters = 1min;

}

NewPasswords::NewPasswords(Worlds& worlds) : m_worlds(worlds), m_database(*worlds.database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS newPasswords (accountID INTEGER PRIMARY KEY, key BLOB UNIQUE,"
                   " expires INTEGER)");
}

void NewPasswords::request(const std::string& name, std::string_view language)
{
    const auto account = m_worlds.accounts.findByName(name);
    if (!account || account->isUnreadable) return;
    const DateTime now = m_worlds.machineNow();
    const bool isSoon = m_database
                            .rows("SELECT 1 FROM newPasswords WHERE accountID = ? AND expires > ?", account->id,
                                  (now + kLifeOfALink - kTimeBetweenLetters).ticks)
                            .next();
    if (isSoon) return;
    const std::string key = Secrets::randomToken();
    m_database.run("INSERT OR REPLACE INTO newPasswords (accountID, key, expires) VALUES (?, ?, ?)", account->id,
                   Secrets::hashToken(key), (now + kLifeOfALink).ticks);
    m_worlds.sendLetter(
        *account, m_worlds.pages.show(
                      language, "letter-password",
                      {account->name, m_worlds.addressOf("/pages/" + std::string(language) + "/new-password/" + key)}));
}

int64_t NewPasswords::ownerOf(std::string_view key)
{
    Database::Rows rows = m_database.rows("SELECT accountID FROM newPasswords WHERE key = ? AND expires > ?",
                                          Secrets::hashToken(key), m_worlds.machineNow().ticks);
    return rows.next() ? rows.number(0) : 0;
}

bool NewPasswords::isGood(std::string_view key) { return ownerOf(key) > 0; }

bool NewPasswords::choose(std::string_view key, const std::string& password)
{
    const auto account = m_worlds.accounts.find(ownerOf(key));
    if (!account || !Accounts::isGoodPassword(password)) return false;
    m_worlds.accounts.setPassword(account->name, password);
    // Whoever knew the old one is out.
    m_database.run("DELETE FROM tokens WHERE accountID = ?", account->id);
    m_database.run("DELETE FROM newPasswords WHERE accountID = ?", account->id);
    return true;
}
