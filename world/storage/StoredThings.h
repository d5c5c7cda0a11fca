#pragma once

#include "base/Record.h"
#include "world/storage/Database.h"

#include <memory>

/// What a world has only one of: its alliances, its senate, its markets … Each is a record that is read when the world
/// starts, and written when something has changed it. Without one of them the world can't start: it would go on as if
/// nothing had ever happened.
class StoredThings {
public:
    StoredThings(Database& database, int worldID);

    /// From now on the record is kept, under this name. It must outlive this object.
    template <class Thing> void keep(const char* name, Thing& thing)
    {
        keep({name, &recordInfo<Thing>, &thing, std::make_shared<Thing>(),
              [](void* to, const void* from) { *static_cast<Thing*>(to) = *static_cast<const Thing*>(from); },
              [](void* its) { *static_cast<Thing*>(its) = Thing(); }});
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
        std::shared_ptr<void> stored;  // as the database holds it: far quicker to compare than its text
        void (*copy)(void* to, const void* from);
        void (*clear)(void* thing);
    };
    void keep(Entry entry);
    void read(Entry& entry);

    Database& m_database;
    const int m_worldID;
    std::vector<Entry> m_entries;
};
