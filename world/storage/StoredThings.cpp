#include "world/storage/StoredThings.h"

#include "base/Log.h"
#include "world/storage/StoredForm.h"

StoredThings::StoredThings(Database& database, int worldID) : m_database(database), m_worldID(worldID)
{
    m_database.run(
        "CREATE TABLE IF NOT EXISTS things (worldID INTEGER, name TEXT, thing TEXT, PRIMARY KEY (worldID, name))");
}

void StoredThings::keep(Entry entry)
{
    read(entry);
    m_entries.push_back(std::move(entry));
}

void StoredThings::read(Entry& entry)
{
    entry.clear(entry.thing);
    Database::Rows rows =
        m_database.rows("SELECT thing FROM things WHERE worldID = ? AND name = ?", m_worldID, entry.name);
    entry.stored = rows.next() ? rows.text(0) : storedText(*entry.info, entry.thing);
    entry.isUnreadable = !readStored(entry.stored, *entry.info, entry.thing);
    if (!entry.isUnreadable) return;
    logError("What the world knows of its " + std::string(entry.name) + " can't be read. It stays as it is.");
    entry.clear(entry.thing);
}

void StoredThings::saveChanges()
{
    for (Entry& entry : m_entries) {
        if (entry.isUnreadable) continue;
        std::string text = storedText(*entry.info, entry.thing);
        if (text == entry.stored) continue;
        m_database.run("INSERT OR REPLACE INTO things (worldID, name, thing) VALUES (?, ?, ?)", m_worldID, entry.name,
                       text);
        entry.stored = std::move(text);
    }
}

void StoredThings::undoChanges()
{
    for (Entry& entry : m_entries) {
        if (entry.isUnreadable || storedText(*entry.info, entry.thing) == entry.stored) continue;
        entry.clear(entry.thing);
        if (!readStored(entry.stored, *entry.info, entry.thing)) read(entry);
    }
}

void StoredThings::forget()
{
    for (Entry& entry : m_entries) read(entry);
}
