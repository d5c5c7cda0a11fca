#include "world/players/Citizens.h"

#include "base/Log.h"
#include "base/Texts.h"
#include "model/rules/Relocation.h"
#include "model/rules/TextFilter.h"
#include "model/shard/Shard.h"
#include "world/accounts/Accounts.h"
#include "world/storage/StoredForm.h"

#include <utility>

namespace {

constexpr size_t kMaxBytesOfAName = 200;  // longer texts can't be names, so they aren't searched for

}

Citizens::Citizens(Database& database, const WorldPlan& plan) : m_database(database), m_plan(plan)
{
    m_database.run(
        "CREATE TABLE IF NOT EXISTS citizens (number INTEGER PRIMARY KEY, userID INTEGER UNIQUE, accountID INTEGER,"
        " name TEXT COLLATE NOCASE, citizen TEXT)");
    m_database.run("CREATE INDEX IF NOT EXISTS citizensByAccount ON citizens (accountID, userID)");
    m_database.run("DROP INDEX IF EXISTS citizensByName");  // of earlier versions
    m_database.run("CREATE INDEX IF NOT EXISTS citizensBySmallName ON citizens (smallLetters(name), userID)");
    m_database.run("CREATE INDEX IF NOT EXISTS citizensByPlainName ON citizens (plainLetters(name), userID)");
}

const Citizen* Citizens::read(int64_t userID)
{
    if (const auto [first, end] = m_plan.playerIDs(); userID < first || userID >= end) return nullptr;
    auto found = m_entries.find(userID);
    if (found == m_entries.end()) {
        if (m_unreadable.contains(userID)) return nullptr;
        Database::Rows rows = m_database.rows("SELECT citizen FROM citizens WHERE userID = ?", userID);
        if (!rows.next()) return nullptr;
        auto entry = std::make_unique<Entry>();
        entry->stored = rows.text(0);
        if (!readStored(entry->stored, entry->citizen)) {
            logError("The record of player " + std::to_string(userID) + " can't be read. It stays as it is.");
            m_unreadable.insert(userID);
            return nullptr;
        }
        found = m_entries.emplace(userID, std::move(entry)).first;
    }
    return &found->second->citizen;
}

const Citizen* Citizens::readSimulated(int64_t userID)
{
    const Citizen* citizen = read(userID);
    return citizen && !::isPerson(*citizen) && !hasLeft(*citizen) ? citizen : nullptr;
}

bool Citizens::isPerson(int64_t userID)
{
    const Citizen* citizen = read(userID);
    return citizen && ::isPerson(*citizen);
}

Citizen* Citizens::find(int64_t userID)
{
    if (!read(userID)) return nullptr;
    Entry* entry = m_entries[userID].get();
    m_touched[userID] = entry;
    return &entry->citizen;
}

Citizen* Citizens::findByAccount(int64_t accountID)
{
    const auto found = select("AND accountID = ?", accountID);
    return found.empty() ? nullptr : find(found.front());
}

bool Citizens::hasAccount(int64_t accountID) { return !select("AND accountID = ?", accountID).empty(); }

Citizen* Citizens::findResident(const Shard& city, PlayerID numberInCity)
{
    const auto slot = city.getPlayerSlot(numberInCity);
    return slot && slot->isUsed() ? find(slot->SR8_UserID()) : nullptr;
}

Citizen* Citizens::findByName(const std::string& name)
{
    if (name.size() > kMaxBytesOfAName) return nullptr;
    // Worlds of earlier versions may have a simulated citizen with a player's name, and names that differ only in
    // capital letters. The player comes first, then the exact match.
    const auto found = select("AND smallLetters(name) = smallLetters(?)"
                              " ORDER BY accountID = 0, name != ? COLLATE BINARY, number",
                              name, name);
    if (!found.empty()) return find(found.front());
    // Other players' screens may still show the name that a registered player had as a guest. It ends with the
    // account's ID.
    const auto accountID = numberIn<int64_t>(std::string_view(name).substr(name.rfind(' ') + 1));
    const bool isGuestsName = accountID && Account{.id = *accountID}.shownName() == name;
    return isGuestsName ? findByAccount(*accountID) : nullptr;
}

bool Citizens::exists(const std::string& name)
{
    if (name.size() > kMaxBytesOfAName) return false;
    return !select("AND smallLetters(name) = smallLetters(?)", name).empty();
}

bool Citizens::hasSimilarName(const std::string& name)
{
    if (name.size() > kMaxBytesOfAName) return false;
    const auto [first, end] = m_plan.playerIDs();
    Database::Rows rows = m_database.rows("SELECT name FROM citizens WHERE userID >= ? AND userID < ?"
                                          " AND plainLetters(name) = plainLetters(?)",
                                          first, end, name);
    while (rows.next())
        if (areAlike(rows.text(0), name)) return true;
    return false;
}

std::vector<int64_t> Citizens::ids() { return select("ORDER BY userID"); }

std::vector<int64_t> Citizens::select(const char* condition, const auto&... values)
{
    const auto [first, end] = m_plan.playerIDs();
    const std::string query = "SELECT userID FROM citizens WHERE userID >= ? AND userID < ? " + std::string(condition);
    return m_database.numbers(query.c_str(), first, end, values...);
}

void Citizens::forEach(const std::function<void(const Citizen&)>& visit)
{
    if (!m_hasReadAll)
        for (const int64_t userID : ids()) read(userID);
    m_hasReadAll = true;
    for (const auto& [userID, entry] : m_entries) visit(entry->citizen);
}

std::vector<Citizen*> Citizens::findAll(const std::function<bool(const Citizen&)>& isConcerned)
{
    std::vector<Citizen*> found;
    forEach([&](const Citizen& citizen) {
        if (isConcerned(citizen)) found.push_back(find(citizen.userID));
    });
    return found;
}

std::vector<int64_t> Citizens::simulatedIDs()
{
    std::vector<int64_t> simulated;
    for (const int64_t userID : select("AND accountID = 0 ORDER BY userID"))
        if (const Citizen* citizen = read(userID); citizen && !::isPerson(*citizen)) simulated.push_back(userID);
    return simulated;
}

std::set<int64_t> Citizens::takeChanged()
{
    // The touched records may change again or be restored after this call, so the next call returns them, too.
    std::set<int64_t> changed = std::exchange(m_changed, {});
    for (const auto& [userID, entry] : m_touched) {
        changed.insert(userID);
        m_changed.insert(userID);
    }
    return changed;
}

Citizen& Citizens::add(const std::string& wishedName, int64_t accountID)
{
    std::string name = wishedName;
    for (int suffix = 2; exists(name); ++suffix) name = wishedName + " " + std::to_string(suffix);
    int64_t number = m_database.number("SELECT MAX(number) FROM citizens") + 1;
    // A player whose row couldn't be written has a number that only m_entries knows.
    while (m_entries.contains(m_plan.playerIDs().first + number)) ++number;
    const int64_t userID = m_plan.playerIDs().first + number;
    m_database.run("INSERT INTO citizens (number, userID, accountID, name) VALUES (?, ?, ?, ?)", number, userID,
                   accountID, name);

    auto entry = std::make_unique<Entry>();
    entry->citizen.userID = userID;
    entry->citizen.accountID = accountID;
    entry->citizen.userName = name;
    constexpr int kNotAllowed = -1;  // further cities have to be earned
    for (size_t index = 0; index < entry->citizen.cityData.size(); ++index) {
        PlayerCityData& suburb = entry->citizen.cityData[index];
        suburb.ID = int(index);
        suburb.allowedProvinceLevel = index == 0 ? kHomeland : kNotAllowed;
    }
    m_touched[userID] = entry.get();
    m_entries[userID] = std::move(entry);
    return m_entries[userID]->citizen;
}

void Citizens::remove(int64_t userID)
{
    m_touched.erase(userID);
    m_entries.erase(userID);
    m_changed.insert(userID);
    m_hasReadAll = false;  // if the removal is undone, the record has to be read again
    // The row stays, as other records may still contain the number, which must not be given again.
    m_database.run("UPDATE citizens SET userID = NULL, accountID = NULL, name = NULL, citizen = NULL WHERE userID = ?",
                   userID);
}

void Citizens::rename(Citizen& citizen, const std::string& name)
{
    citizen.userName = name;
    m_database.run("UPDATE citizens SET name = ? WHERE userID = ?", name, citizen.userID);
}

void Citizens::saveChanges()
{
    for (const auto& [userID, entry] : m_touched) {
        std::string text = storedText(entry->citizen);
        if (text == entry->stored) continue;
        m_changed.insert(userID);
        m_database.run("UPDATE citizens SET citizen = ? WHERE userID = ?", text, userID);
        entry->stored = std::move(text);
        onChange(entry->citizen);
    }
    m_touched.clear();
}

void Citizens::undoChanges()
{
    for (const auto& [userID, entry] : m_touched) {
        m_changed.insert(userID);
        entry->citizen = Citizen();
        // A player without a stored record was added by the refused call.
        if (!readStored(entry->stored, entry->citizen)) m_entries.erase(userID);
    }
    m_touched.clear();
}

void Citizens::dropCache()
{
    m_touched.clear();
    m_unreadable.clear();
    for (const auto& [userID, entry] : m_entries) m_changed.insert(userID);
    m_entries.clear();
    m_hasReadAll = false;
}
