#pragma once

#include "world/WorldPlan.h"
#include "world/players/Citizen.h"
#include "world/storage/Database.h"

#include <functional>
#include <memory>
#include <set>

class Shard;

/// All players of a world, including the simulated ones.
class Citizens {
public:
    Citizens(Database& database, const WorldPlan& plan);

    /// Returns nullptr for an unknown number. The caller may change the record; saveChanges() writes it.
    Citizen* find(int64_t userID);
    /// As find(), for callers that change nothing: it doesn't mark the record as touched.
    const Citizen* read(int64_t userID);
    /// Returns nullptr for players, and for simulated citizens who have stopped playing.
    const Citizen* readSimulated(int64_t userID);
    /// Returns whether this is a citizen who is played by a person.
    bool isPerson(int64_t userID);
    Citizen* findByAccount(int64_t accountID);
    /// Returns true also for a player whose record can't be read.
    bool hasAccount(int64_t accountID);
    Citizen* findByName(const std::string& name);
    /// Returns the resident with this number in the city, or nullptr.
    Citizen* findResident(const Shard& city, PlayerID numberInCity);
    bool exists(const std::string& name);
    /// Returns whether a player has this name, or one that looks like it.
    bool hasSimilarName(const std::string& name);
    std::vector<int64_t> ids();
    /// Calls `visit` for each readable record, in the order in which the players arrived.
    void forEach(const std::function<void(const Citizen&)>& visit);
    /// Returns the records for which `isConcerned` is true. The caller may change them.
    std::vector<Citizen*> findAll(const std::function<bool(const Citizen&)>& isConcerned);
    /// Returns the players whose records may have changed since the last call.
    std::set<int64_t> takeChanged();
    /// Returns the simulated citizens, also those who have stopped playing: see readSimulated().
    std::vector<int64_t> simulatedIDs();

    /// Adds a player without a city. If the name is taken, a number is appended.
    Citizen& add(const std::string& wishedName, int64_t accountID);

    void rename(Citizen& citizen, const std::string& name);
    /// Removes a player. References in other players' records have to be removed before.
    void remove(int64_t userID);
    /// Called for each changed record when it is saved.
    std::function<void(const Citizen&)> onChange = [](const Citizen&) {};

    void saveChanges();
    /// Restores the records as they were last saved, after a refused call.
    void undoChanges();
    /// Drops all records after a failed write, so that they are read again from the database.
    void dropCache();

private:
    struct Entry {
        Citizen citizen;
        std::string stored;  // the record as it stands in the database
    };

    /// Returns the IDs of this world's players for which a condition holds, such as "AND accountID = ?". An order may
    /// follow it.
    std::vector<int64_t> select(const char* condition, const auto&... values);

    Database& m_database;
    const WorldPlan& m_plan;
    std::map<int64_t, std::unique_ptr<Entry>> m_entries;
    std::map<int64_t, Entry*> m_touched;  // may differ from their stored form
    std::set<int64_t> m_changed;          // since takeChanged()
    bool m_hasReadAll = false;
    std::set<int64_t> m_unreadable;
};
