#pragma once

#include "base/Record.h"
#include "world/storage/Database.h"

/// What a world has only one of: its alliances, its senate, its markets … Each is a record that is read when the world
/// starts, and written when something has changed it.
class StoredThings {
public:
    StoredThings(Database& database, int worldID);

    /// From now on the record is kept, under this name. It must outlive this object.
    template <class Thing> void keep(const char* name, Thing& thing)
    {
        keep({name, &recordInfo<Thing>, &thing, [](void* its) { *static_cast<Thing*>(its) = Thing(); }});
    }

    void saveChanges();
    /// What was refused has changed nothing.
    void undoChanges();
    /// After a failure to write: all is read again, as it was.
    void forget();

private:
    struct Entry {
        const char* name;
        const RecordInfo* info;
        void* thing;
        void (*clear)(void* thing);
        std::string stored{};       // the text that the database holds
        bool isUnreadable = false;  // it stays as it is
    };
    void keep(Entry entry);
    void read(Entry& entry);

    Database& m_database;
    const int m_worldID;
    std::vector<Entry> m_entries;
};
