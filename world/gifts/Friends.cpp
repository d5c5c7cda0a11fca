/*
 * Keeps the invitations in three tables: the code of each account, a row for each invited account,
 * and the events that were recorded. enter() finds the owner of a code and adds the row, which the
 * other methods then read or mark. A removed invitation is flagged and not deleted, so inviterOf()
 * still finds it and the account can't enter another code.
 */
#include "world/gifts/Friends.h"

#include "world/accounts/Secrets.h"

namespace {

constexpr int kLettersOfACode = 12;
constexpr const char* kSettled = "settled";  // recorded when a player of rank kSettledAtRank or higher leaves a world

}

Friends::Friends(Database& database) : m_database(database)
{
    m_database.run("CREATE TABLE IF NOT EXISTS inviteCodes (accountID INTEGER PRIMARY KEY, code TEXT UNIQUE)");
    // AUTOINCREMENT keeps an ID from being given twice, which matters because toldOfFriends refers
    // to invitations by their ID.
    m_database.run(
        "CREATE TABLE IF NOT EXISTS friends (id INTEGER PRIMARY KEY AUTOINCREMENT, inviter INTEGER,"
        " accountID INTEGER UNIQUE, since INTEGER, isRewarded INTEGER DEFAULT 0, isRemoved INTEGER DEFAULT 0)");
    // What recordOnce() has recorded, mostly that a player was told something: an event (`what`), and the invitation or
    // account that it is about.
    m_database.run("CREATE TABLE IF NOT EXISTS toldOfFriends (what TEXT, about INTEGER, PRIMARY KEY (what, about))");
}

std::string Friends::codeOf(int64_t accountID)
{
    if (Database::Rows rows = m_database.rows("SELECT code FROM inviteCodes WHERE accountID = ?", accountID);
        rows.next())
        return rows.text(0);
    constexpr int kLetters = 'Z' - 'A' + 1;
    std::string code;
    while (int(code.size()) < kLettersOfACode) code += char('A' + Secrets::randomNumber() % kLetters);
    // The code is stored before anyone sees it, so that the next call finds the same one above.
    m_database.run("INSERT INTO inviteCodes (accountID, code) VALUES (?, ?)", accountID, code);
    return code;
}

int64_t Friends::ownerOf(const std::string& code)
{
    // Codes consist of capital letters, so upper() also accepts one typed in small letters.
    return m_database.number("SELECT accountID FROM inviteCodes WHERE code = upper(?)", code);
}

bool Friends::isCode(const std::string& code) { return ownerOf(code) != 0; }

bool Friends::enter(const std::string& code, int64_t accountID, DateTime now)
{
    const int64_t inviter = ownerOf(code);
    if (inviter == 0 || inviter == accountID || inviterOf(accountID) != 0) return false;
    // invitedBy() leaves out removed invitations, so removing a friend makes room for another.
    if (invitedBy(inviter).size() >= size_t(kMaxInvitations)) return false;
    m_database.run("INSERT INTO friends (inviter, accountID, since) VALUES (?, ?, ?)", inviter, accountID, now.ticks);
    return true;
}

std::vector<Friends::Friend> Friends::invitedBy(int64_t accountID)
{
    std::vector<Friend> friends;
    // IDs rise with each invitation, so the highest ID is the latest one.
    Database::Rows rows = m_database.rows("SELECT id, accountID, since, isRewarded FROM friends"
                                          " WHERE inviter = ? AND isRemoved = 0 ORDER BY id DESC",
                                          accountID);
    while (rows.next()) friends.push_back({rows.number(0), rows.number(1), rows.time(2), rows.number(3) != 0});
    return friends;
}

void Friends::remove(int64_t invitation)
{
    m_database.run("UPDATE friends SET isRemoved = 1 WHERE id = ?", invitation);
}

void Friends::setRewarded(int64_t invitation)
{
    m_database.run("UPDATE friends SET isRewarded = 1 WHERE id = ?", invitation);
}

// This event is about an account, while others may be about an invitation with the same number.
// The event's name in the key keeps them apart.
void Friends::recordSettled(int64_t accountID) { recordOnce(kSettled, accountID); }

bool Friends::wasSettled(int64_t accountID)
{
    return m_database.rows("SELECT 1 FROM toldOfFriends WHERE what = ? AND about = ?", kSettled, accountID).next();
}

void Friends::forget(int64_t accountID)
{
    // For a friend who had settled in, the inviter can still claim the reward.
    if (!wasSettled(accountID)) m_database.run("UPDATE friends SET isRemoved = 1 WHERE accountID = ?", accountID);
}

int64_t Friends::inviterOf(int64_t accountID)
{
    return m_database.number("SELECT inviter FROM friends WHERE accountID = ?", accountID);
}

bool Friends::recordOnce(const char* event, int64_t id)
{
    // The count has to be read before the insertion. INSERT OR IGNORE skips a known pair without
    // an error and leaves the count as it was. The first call for "settled" and 7 thus returns
    // true, the second false.
    const int64_t formerChanges = m_database.countChanges();
    m_database.run("INSERT OR IGNORE INTO toldOfFriends (what, about) VALUES (?, ?)", event, id);
    return m_database.countChanges() != formerChanges;
}
