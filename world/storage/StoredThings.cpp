/*
 * Keeps records of different types as JSON texts, each in one row of `things` under its name. An
 * entry points to the living record and owns a copy of it as the database holds it. Saving and
 * undoing compare the two and copy in opposite directions. What depends on the type goes through
 * the function pointers that the template in the header supplies.
 */
#include "world/storage/StoredThings.h"

#include "base/SameRecord.h"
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
    // Without a row, as in a new world, the record stays at these defaults.
    entry.clear(entry.thing);
    {
        Database::Rows rows =
            m_database.rows("SELECT thing FROM things WHERE worldID = ? AND name = ?", m_worldID, entry.name);
        if (rows.next() && !readStored(rows.text(0), *entry.info, entry.thing)) {
            m_database.refuse("What the world knows of its " + std::string(entry.name) +
                              " can't be read. Nothing of it has been changed.");
            // Drops whatever the failed attempt may have filled in.
            entry.clear(entry.thing);
        }
    }
    entry.copy(entry.stored.get(), entry.thing);
}

void StoredThings::saveChanges()
{
    for (const Entry& entry : m_entries) {
        if (isSameRecord(*entry.info, entry.thing, entry.stored.get())) continue;
        m_database.run("INSERT OR REPLACE INTO things (worldID, name, thing) VALUES (?, ?, ?)", m_worldID, entry.name,
                       storedText(*entry.info, entry.thing));
        entry.copy(entry.stored.get(), entry.thing);
    }
}

void StoredThings::undoChanges()
{
    for (const Entry& entry : m_entries)
        if (!isSameRecord(*entry.info, entry.thing, entry.stored.get())) entry.copy(entry.thing, entry.stored.get());
}

void StoredThings::forget()
{
    for (Entry& entry : m_entries) read(entry);
}
