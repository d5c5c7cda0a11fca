#pragma once

#include "world/WorldPlan.h"
#include "world/players/Citizen.h"
#include "world/storage/Database.h"

#include <functional>
#include <memory>
#include <set>

/// All players of a world.
class Citizens {
public:
    Citizens(Database& database, const WorldPlan& plan);

    /// None for a number that nobody has. Whoever asks may change him: see saveChanges().
    Citizen* find(int64_t userID);
    const Citizen* read(int64_t userID);
    Citizen* findByAccount(int64_t accountID);
    /// Also when his record can't be read.
    bool hasAccount(int64_t accountID);
    Citizen* findByName(const std::string& name);
    bool isTaken(const std::string& name);
    std::vector<int64_t> ids();
    /// Whoever can be read, in the order in which they came.
    void forEach(const std::function<void(const Citizen&)>& use);
    /// Those of them who are to be changed.
    std::vector<Citizen*> findAll(const std::function<bool(const Citizen&)>& isConcerned);
    /// Whose records may differ from what they were when this was last asked.
    std::set<int64_t> takeChanged();
    /// Those whom nobody plays.
    std::vector<int64_t> others();

    /// A new player without a city. Names are unique: where his is taken, he gets a number behind it.
    Citizen& add(const std::string& wishedName, int64_t accountID);

    void rename(Citizen& citizen, const std::string& name);
    /// What others hold of him must be gone already.
    void remove(int64_t userID);
    /// Hears of everybody whose record has changed, when it is saved.
    std::function<void(const Citizen&)> changed = [](const Citizen&) {};

    void saveChanges();
    /// Takes back what has changed since it was last saved: the call was refused.
    void undoChanges();
    /// After a failure to write: the players are read again, as they were.
    void forget();

private:
    struct Entry {
        Citizen citizen;
        std::string stored;  // the text that the database holds
    };

    /// Whom a question finds; its first two values are the numbers that this world's players have.
    std::vector<int64_t> select(const char* question, const auto&... values);

    Database& m_database;
    const WorldPlan& m_plan;
    std::map<int64_t, std::unique_ptr<Entry>> m_entries;
    std::map<int64_t, Entry*> m_touched;
    std::set<int64_t> m_changed;  // and saved since, or taken back
    bool m_hasRead = false;       // all
    std::set<int64_t> m_unreadable;
};
