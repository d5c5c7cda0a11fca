/*
 * Keeps a world's single records in the table `things`, with one row for a record and one for each
 * entry of its list. Saving, undoing and reading again run the closures that keep() has put
 * together in the header. The functions for rows serve those closures, and a row that can't be
 * read makes the database unusable.
 */
#include "world/storage/StoredRecords.h"

StoredRecords::StoredRecords(Database& database, int worldID) : m_database(database), m_worldID(worldID)
{
    // `number` is 0 for the record itself and counts from 1 for the entries of its list.
    m_database.run("CREATE TABLE IF NOT EXISTS things (worldID INTEGER, name TEXT, number INTEGER, thing TEXT,"
                   " PRIMARY KEY (worldID, name, number))");
}

void StoredRecords::readRows(const char* name, const std::function<bool(std::string_view text, bool isEntry)>& readRow)
{
    // By this order the record's own row comes first, and its entries are then appended to the
    // list in their old sequence.
    Database::Rows rows = m_database.rows(
        "SELECT thing, number FROM things WHERE worldID = ? AND name = ? ORDER BY number", m_worldID, name);
    while (rows.next()) {
        const bool isEntry = rows.number(1) > 0;
        if (!readRow(rows.text(0), isEntry))
            return m_database.markUnusable("What the world knows of its " + std::string(name) +
                                           " can't be read. Nothing of it has been changed.");
    }
}

void StoredRecords::write(const char* name, size_t number, const std::string& text)
{
    m_database.run("INSERT OR REPLACE INTO things (worldID, name, number, thing) VALUES (?, ?, ?, ?)", m_worldID, name,
                   number, text);
}

void StoredRecords::removeEntriesFrom(const char* name, size_t firstNumber)
{
    // A list that has shrunk from five entries to three is saved with `firstNumber` 4, which
    // deletes rows 4 and 5.
    m_database.run("DELETE FROM things WHERE worldID = ? AND name = ? AND number >= ?", m_worldID, name, firstNumber);
}

void StoredRecords::saveChanges()
{
    for (const KeptRecord& record : m_kept) record.save();
}

void StoredRecords::undoChanges()
{
    for (const KeptRecord& record : m_kept) record.undo();
}

void StoredRecords::readAgain()
{
    for (const KeptRecord& record : m_kept) record.read();
}
