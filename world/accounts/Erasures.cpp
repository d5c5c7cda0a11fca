#include "world/accounts/Erasures.h"

#include "world/World.h"
#include "world/accounts/Secrets.h"
#include "world/homes/LostCity.h"
#include "world/politics/Membership.h"

#include <vector>

namespace {

constexpr int64_t secondsToChangeHisMind = 7 * 86'400;

std::string letterTo(const Account& account, const std::string& link)
{
    return "<!DOCTYPE html><meta charset=\"utf-8\"><title>Your account</title><p>Salve, " + account.shownName() +
           ",</p><p>somebody asks us to delete your account, with all that it has in every world. If it was you, "
           "follow this link; the account then ends in a week:</p><p><a href=\"" +
           link + "\">Delete my account</a></p><p>If it wasn't you, there is nothing to do.</p>";
}

}

void leaveWorld(World& world, int64_t accountID)
{
    Citizen* citizen = world.citizens.findByAccount(accountID);
    if (!citizen) return;
    world.senate.leave(citizen->userID);
    setAlliance(world, *citizen, -1);
    for (size_t slot = 0; slot < citizen->cityData.size(); ++slot) leaveCity(world, *citizen, int(slot));
    world.letters.removeAll(citizen->userID);
    world.reports.removeAll(citizen->userID);
    world.database().run("DELETE FROM fallen WHERE userID = ?", citizen->userID);  // his place in the rankings
    world.citizens.remove(citizen->userID);
}

Erasures::Erasures(Worlds& worlds) : m_worlds(worlds), m_database(*worlds.database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS erasures (accountID INTEGER PRIMARY KEY, key BLOB UNIQUE,"
                   " requestedAt INTEGER, executionAt INTEGER)");
}

std::optional<Erasures::Request> Erasures::find(int64_t accountID)
{
    Database::Rows rows =
        m_database.rows("SELECT requestedAt, executionAt FROM erasures WHERE accountID = ?", accountID);
    if (!rows.next()) return {};
    const DateTime::Kind kind = m_worlds.now().kind;
    return Request{{rows.number(0), kind}, {rows.number(1), kind}};
}

void Erasures::request(const Account& account)
{
    const std::string key = Secrets::randomToken();
    m_database.run("INSERT OR REPLACE INTO erasures (accountID, key, requestedAt, executionAt) VALUES (?, ?, ?, ?)",
                   account.id, Secrets::hashToken(key), m_worlds.now().ticks, DateTime::maximum().ticks);
    const auto& [protocol, host, port] = m_worlds.address;
    sendLetter(account,
               letterTo(account, protocol + "://" + host + ":" + std::to_string(port) + "/account/erase/" + key));
}

void Erasures::cancel(int64_t accountID) { m_database.run("DELETE FROM erasures WHERE accountID = ?", accountID); }

bool Erasures::confirm(std::string_view key)
{
    const Bytes hash = Secrets::hashToken(key);
    if (!m_database.rows("SELECT 1 FROM erasures WHERE key = ?", hash).next()) return false;
    m_database.run("UPDATE erasures SET executionAt = min(executionAt, ?) WHERE key = ?",
                   m_worlds.now().plusSeconds(secondsToChangeHisMind).ticks, hash);
    return true;
}

bool Erasures::areDue()
{
    return m_database.rows("SELECT 1 FROM erasures WHERE executionAt <= ?", m_worlds.now().ticks).next();
}

void Erasures::carryOut()
{
    std::vector<int64_t> due;
    for (Database::Rows rows =
             m_database.rows("SELECT accountID FROM erasures WHERE executionAt <= ?", m_worlds.now().ticks);
         rows.next();)
        due.push_back(rows.number(0));
    for (const int64_t accountID : due) {
        for (World* world : m_worlds.all()) leaveWorld(*world, accountID);
        ended(m_worlds.accounts.remove(accountID));
        cancel(accountID);
    }
}
