#pragma once

#include "world/storage/Database.h"
#include "world/storage/StoredForm.h"

#include <functional>
#include <memory>
#include <utility>

/// Stores the records that exist once in each world: its alliances, its senate, its markets … A record is read when the
/// world starts, and written when it has changed. A world doesn't start if one of them can't be read, as it would
/// continue without its history.
class StoredRecords {
public:
    StoredRecords(Database& database, int worldID);

    /// Reads the record and saves its changes from now on, under this name. The record must outlive this object.
    /// `list` is a long list in the record, of which little changes at a time, so each entry has a row of its own. It
    /// is given as a pointer to the member, or as a function that returns the list.
    template <class Item, class List> void keep(const char* name, Item& record, List list)
    {
        const auto listOf = [list](Item & record) -> auto& { return std::invoke(list, record); };
        const auto stored = std::make_shared<Item>();  // as it stands in the database
        const auto read = [=, this, &record] {
            record = Item();
            readRows(name, [&](std::string_view text, bool isEntry) {
                return isEntry ? readStored(text, listOf(record).emplace_back()) : readStored(text, record);
            });
            *stored = record;
        };
        const auto save = [=, this, &record] {
            if (record == *stored) return;
            // The record itself is compared and written without its list.
            auto entries = std::exchange(listOf(record), {});
            const auto storedEntries = std::exchange(listOf(*stored), {});
            if (record != *stored) write(name, 0, storedText(record));
            for (size_t i = 0; i < entries.size(); ++i)
                if (i >= storedEntries.size() || entries[i] != storedEntries[i])
                    write(name, i + 1, storedText(entries[i]));
            removeEntriesFrom(name, entries.size() + 1);
            listOf(record) = std::move(entries);
            *stored = record;
        };
        const auto undo = [=, &record] {
            if (record != *stored) record = *stored;
        };
        read();
        m_kept.push_back({read, save, undo});
    }
    /// The same for a record that is stored in a single row.
    template <class Item> void keep(const char* name, Item& record)
    {
        const auto withoutEntries = [](Item&) -> std::vector<Record>& {
            static std::vector<Record> alwaysEmpty;
            return alwaysEmpty;
        };
        keep(name, record, withoutEntries);
    }

    void saveChanges();
    /// Restores the records as they were last saved, after a refused call.
    void undoChanges();
    /// Reads all records again after a failed write.
    void readAgain();

private:
    struct KeptRecord {
        std::function<void()> read;
        std::function<void()> save;
        std::function<void()> undo;
    };
    /// Calls `readRow` for the record itself, which has the number 0, and for the entries of its list, from 1. The
    /// database becomes unusable when a call returns false.
    void readRows(const char* name, const std::function<bool(std::string_view text, bool isEntry)>& readRow);
    void write(const char* name, size_t number, const std::string& text);
    void removeEntriesFrom(const char* name, size_t firstNumber);

    Database& m_database;
    const int m_worldID;
    std::vector<KeptRecord> m_kept;
};
