/*
 * Keeps players' letters and the cities' chat in two SQLite tables, each record as text in one
 * column beside the columns used for searching. A record contains its own ID, so add() and
 * addChatLine() insert a row first, then store the text with the ID that the row got. Both then
 * trim old rows. Reading skips records that can't be parsed.
 */
#include "world/news/Letters.h"

#include "world/players/Citizen.h"
#include "world/storage/StoredForm.h"

#include <algorithm>

namespace {

constexpr int64_t kKeptLetters = 500;        // per player
constexpr int64_t kKeptLines = 200;          // of chat, per city; clients ask for the latest 53
constexpr int64_t kKeptLinesPerPlayer = 25;  // so that the others' lines remain visible

/// Reads the records in the first column, without unreadable ones.
template <class T> std::vector<T> readAll(Database::Rows rows)
{
    std::vector<T> records;
    while (rows.next())
        if (!readStored(rows.text(0), records.emplace_back())) records.pop_back();
    return records;
}

}

Letters::Letters(Database& database) : m_database(database)
{
    // AUTOINCREMENT never gives a deleted letter's ID to a new one, so an ID passed to listAfter()
    // stays a valid starting point.
    m_database.run(
        "CREATE TABLE IF NOT EXISTS mail (id INTEGER PRIMARY KEY AUTOINCREMENT, owner INTEGER, letter TEXT)");
    m_database.run("CREATE INDEX IF NOT EXISTS mailByOwner ON mail (owner, id)");
    // Covers valid JSON only, since json_extract() fails on malformed text. A row that add() has
    // just inserted has no text yet and isn't in the index.
    m_database.run("CREATE INDEX IF NOT EXISTS mailBySender ON mail (owner, json_extract(letter, '$.senderUserID'), id)"
                   " WHERE json_valid(letter)");
    m_database.run("CREATE TABLE IF NOT EXISTS chat (id INTEGER PRIMARY KEY AUTOINCREMENT, shardID INTEGER, line TEXT,"
                   " userID INTEGER)");
    m_database.run("CREATE INDEX IF NOT EXISTS chatByCity ON chat (shardID, id)");
    m_database.run("CREATE INDEX IF NOT EXISTS chatByUser ON chat (userID)");
}

void Letters::add(int64_t ownerID, MailItem& letter)
{
    m_database.run("INSERT INTO mail (owner) VALUES (?)", ownerID);
    letter.mailID = m_database.lastID();
    m_database.run("UPDATE mail SET letter = ? WHERE id = ?", storedText(letter), letter.mailID);
    // Above the limit, removes the sender's oldest letter, so that one player can't displace everybody else's letters.
    // If the sender has no older one, removes the oldest of all. Without json_valid() SQLite couldn't use the index.
    m_database.run("DELETE FROM mail WHERE (SELECT COUNT(*) FROM mail WHERE owner = ?1) > ?2 AND id = COALESCE("
                   " (SELECT MIN(id) FROM mail WHERE owner = ?1 AND json_valid(letter)"
                   " AND json_extract(letter, '$.senderUserID') = ?3 AND id < ?4),"
                   " (SELECT MIN(id) FROM mail WHERE owner = ?1))",
                   ownerID, kKeptLetters, letter.senderUserID, letter.mailID);
}

void Letters::deliver(Citizen& reader, MailItem letter)
{
    // From here on, a list of IDs implies a list of names, which the erasures below rely on.
    if (!letter.ccUserNames) letter.ccUserIDs.reset();
    letter.flags = toInt(MailFlags::Default);
    letter.recipientUserID = reader.userID;
    if (letter.ccUserIDs) {
        // The reader's copy doesn't list the reader: for reader 9, {4, 9} becomes {4}, and {9}
        // becomes no list at all.
        std::erase(*letter.ccUserIDs, reader.userID);
        std::erase(*letter.ccUserNames, reader.userName);
        if (letter.ccUserIDs->empty()) {
            letter.ccUserIDs.reset();
            letter.ccUserNames.reset();
        }
    }
    add(reader.userID, letter);
    reader.hasNewMail = true;
}

std::vector<MailItem> Letters::listAfter(int64_t ownerID, int64_t mailID)
{
    auto letters = readAll<MailItem>(
        m_database.rows("SELECT letter FROM mail WHERE owner = ? AND id > ? ORDER BY id", ownerID, mailID));
    for (MailItem& letter : letters)
        if (letter.read) letter.flags |= toInt(MailFlags::Read);  // the form of earlier versions
    return letters;
}

// The newest letter comes first, the reverse of listAfter().
std::vector<MailItem> Letters::newest(int64_t ownerID, int count)
{
    return readAll<MailItem>(
        m_database.rows("SELECT letter FROM mail WHERE owner = ? ORDER BY id DESC LIMIT ?", ownerID, count));
}

void Letters::markRead(int64_t ownerID, int64_t mailID)
{
    // The flags are inside the stored text, so the letter is read, changed and written back. As
    // the owner must match too, the ID of another player's letter finds nothing and changes
    // nothing.
    auto letters =
        readAll<MailItem>(m_database.rows("SELECT letter FROM mail WHERE owner = ? AND id = ?", ownerID, mailID));
    for (MailItem& letter : letters) {  // one at most
        letter.flags |= toInt(MailFlags::Read);
        m_database.run("UPDATE mail SET letter = ? WHERE id = ?", storedText(letter), mailID);
    }
}

void Letters::remove(int64_t ownerID, int64_t mailID)
{
    m_database.run("DELETE FROM mail WHERE owner = ? AND id = ?", ownerID, mailID);
}

// Checks both limits before it counts anything, so a refused letter uses up neither. An allowed
// letter to 3 readers counts 3 times for the sender, if group letters may have that many, and once
// for each pair.
bool Letters::countLetterIfAllowed(int64_t senderID, const std::vector<int64_t>& readers)
{
    const std::string sender = std::to_string(senderID);
    // The space keeps the keys apart: without it, sender 1 with reader 23 and sender 12 with
    // reader 3 would both be "123".
    const auto pairWith = [&sender](int64_t reader) { return sender + " " + std::to_string(reader); };
    const bool isAllowed = m_letterLimit.isAllowed(sender) && std::ranges::all_of(readers, [&](int64_t reader) {
                               return m_letterLimitOfPair.isAllowed(pairWith(reader));
                           });
    if (!isAllowed) return false;
    // A letter to a whole house counts for no more readers than the largest group letter.
    for (size_t i = 0; i < std::min<size_t>(readers.size(), GameSettings::MAX_GROUP_MAIL_RECIPIENTS); ++i)
        m_letterLimit.count(sender);
    for (const int64_t reader : readers) m_letterLimitOfPair.count(pairWith(reader));
    return true;
}

void Letters::removeAll(int64_t ownerID) { m_database.run("DELETE FROM mail WHERE owner = ?", ownerID); }

// Changes the column only; the recipientUserID inside each letter's text remains the former one.
void Letters::changeOwner(int64_t formerID, int64_t newID)
{
    m_database.run("UPDATE mail SET owner = ? WHERE owner = ?", newID, formerID);
}

void Letters::addChatLine(ChatEntry& entry)
{
    m_database.run("INSERT INTO chat (shardID, userID) VALUES (?, ?)", entry.shardID, entry.userID);
    entry.messageID = m_database.lastID();
    m_database.run("UPDATE chat SET line = ? WHERE id = ?", storedText(entry), entry.messageID);
    m_database.keepLast(kKeptLines, "chat WHERE shardID = ?1", entry.shardID);
    // At 25 lines each, it takes 8 players to fill a city's 200.
    m_database.keepLast(kKeptLinesPerPlayer, "chat WHERE shardID = ?1 AND userID = ?2", entry.shardID, entry.userID);
}

void Letters::removeChatOf(int64_t userID) { m_database.run("DELETE FROM chat WHERE userID = ?", userID); }

std::vector<ChatEntry> Letters::listChat(int64_t shardID, int64_t lastID, int count)
{
    auto lines = readAll<ChatEntry>(m_database.rows(
        "SELECT line FROM chat WHERE shardID = ? AND id > ? ORDER BY id DESC LIMIT ?", shardID, lastID, count));
    std::ranges::reverse(lines);
    return lines;
}
