/*
 * Moves each account's request through its stages by one column, executionAt: kUnconfirmed once
 * the letter is sent, a real time once the link is confirmed, kCancelled after a cancellation.
 * request() creates or revives the row, confirm() sets the time, and carryOut() looks for times
 * that have passed. It empties the account's place in each world through leaveWorld() before it
 * removes the account itself. The table holds only a hash of the link's key.
 */
#include "world/accounts/Erasures.h"

#include "model/rules/AccountRefusals.h"
#include "world/World.h"
#include "world/accounts/Secrets.h"
#include "world/homes/LostCity.h"
#include "world/news/Readers.h"
#include "world/politics/Membership.h"

#include <vector>

namespace {

constexpr auto kTimeToReconsider = 7 * 24h;

/// Stored as executionAt of requests that aren't due at any time.
constexpr int64_t kUnconfirmed = DateTime::maximum().ticks;
// Both marks lie beyond real times, so that "<= now" and "< kUnconfirmed" pass over them without a
// further condition.
constexpr int64_t kCancelled = kUnconfirmed + 1;

}

void leaveWorld(World& world, int64_t accountID)
{
    Citizen* citizen = world.citizens.findByAccount(accountID);
    if (!citizen) return;
    if (citizen->rank >= Friends::kSettledAtRank) world.worlds.friends.recordSettled(accountID);
    world.senate.leave(citizen->userID);
    setAlliance(world, *citizen, kNoAlliance);
    for (const PlayerCityData& suburb : citizen->cityData) leaveCity(world, *citizen, suburb.ID);
    const auto removeContact = [](UserConnectionInfo&) { return false; };
    changeContactsWith(world, citizen->userID, removeContact);
    world.letters.removeAll(citizen->userID);
    world.letters.removeChatOf(citizen->userID);
    world.reports.removeAll(citizen->userID);
    world.database().run("DELETE FROM fallen WHERE userID = ?", citizen->userID);  // the entry in the rankings
    world.database().run("DELETE FROM answers WHERE asker = ?", citizen->userID);  // see LastAnswers
    // Comes last, because the steps above read the rank, cities and userID from this record.
    world.citizens.remove(citizen->userID);
}

Erasures::Erasures(Worlds& worlds) : m_worlds(worlds), m_database(*worlds.database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS erasures (accountID INTEGER PRIMARY KEY, key BLOB UNIQUE,"
                   " requestedAt INTEGER, executionAt INTEGER)");
}

// A cancelled request counts as none. An unconfirmed one is returned with the maximum time, by
// which isConfirmed() recognises it.
std::optional<Erasures::Request> Erasures::find(int64_t accountID)
{
    Database::Rows rows =
        m_database.rows("SELECT requestedAt, executionAt FROM erasures WHERE accountID = ? AND executionAt != ?",
                        accountID, kCancelled);
    if (!rows.next()) return {};
    return Request{rows.time(0), rows.time(1)};
}

void Erasures::request(const Account& account, const std::string& language)
{
    // A request that was cancelled shortly after its letter is valid again, with the same letter.
    const int64_t changes = m_database.countChanges();
    // requestedAt stays as it was, so a revived request doesn't lengthen the wait for the next
    // letter.
    m_database.run("UPDATE erasures SET executionAt = ? WHERE accountID = ? AND executionAt = ? AND requestedAt > ?",
                   kUnconfirmed, account.id, kCancelled, (m_worlds.now() - kTimeBetweenErasureLetters).ticks);
    // The count has grown only if the update found a row. Its key is then still the one in the
    // earlier letter, which couldn't be sent again, as only the hash is known.
    if (m_database.countChanges() != changes) return;
    const std::string key = Secrets::randomToken();
    // accountID is the primary key, so this replaces the account's earlier row, and its link with
    // it. A deletion that was already confirmed becomes unconfirmed again.
    m_database.run("INSERT OR REPLACE INTO erasures (accountID, key, requestedAt, executionAt) VALUES (?, ?, ?, ?)",
                   account.id, Secrets::hashToken(key), m_worlds.now().ticks, kUnconfirmed);
    m_worlds.sendLetter(account,
                        m_worlds.pages.show(language, "letter-erase",
                                            {account.shownName(), m_worlds.addressOf("/account/erase/" + key)}));
}

void Erasures::cancel(int64_t accountID)
{
    // Deleting the row instead would lose requestedAt and the key, which request() needs to revive
    // it.
    m_database.run("UPDATE erasures SET executionAt = ? WHERE accountID = ?", kCancelled, accountID);
}

bool Erasures::isValid(std::string_view key)
{
    return m_database
        .rows("SELECT 1 FROM erasures WHERE key = ? AND executionAt != ?", Secrets::hashToken(key), kCancelled)
        .next();
}

bool Erasures::confirm(std::string_view key)
{
    // Needed before the update: min() would turn kCancelled into a real time and so bring a
    // cancelled request back. For a valid one, confirming on day 0 stores day 7, and again on day
    // 3 gives min(7, 10), still day 7.
    if (!isValid(key)) return false;
    // A second confirmation doesn't postpone the deletion.
    m_database.run("UPDATE erasures SET executionAt = min(executionAt, ?) WHERE key = ?",
                   (m_worlds.now() + kTimeToReconsider).ticks, Secrets::hashToken(key));
    return true;
}

void Erasures::postpone(const Absence& absence)
{
    // Collected first, so that the updates don't change the table while the query is still reading
    // it.
    std::vector<std::pair<int64_t, DateTime>> confirmed;
    for (Database::Rows rows =
             m_database.rows("SELECT accountID, executionAt FROM erasures WHERE executionAt < ?", kUnconfirmed);
         rows.next();)
        confirmed.emplace_back(rows.number(0), rows.time(1));
    for (const auto& [accountID, execution] : confirmed)
        m_database.run("UPDATE erasures SET executionAt = ? WHERE accountID = ?", absence.postpone(execution).ticks,
                       accountID);
}

bool Erasures::areDue()
{
    return m_database.rows("SELECT 1 FROM erasures WHERE executionAt <= ?", m_worlds.now().ticks).next();
}

void Erasures::carryOut()
{
    for (const int64_t accountID :
         m_database.numbers("SELECT accountID FROM erasures WHERE executionAt <= ?", m_worlds.now().ticks)) {
        for (World* world : m_worlds.all()) leaveWorld(*world, accountID);
        // After the worlds, as leaveWorld() may still record this account with the friends.
        m_worlds.friends.forget(accountID);
        onErased(m_worlds.accounts.remove(accountID));
        // Comes last: if the work breaks off before, the row is still due and the next call takes
        // it up again.
        m_database.run("DELETE FROM erasures WHERE accountID = ?", accountID);
    }
}
