#pragma once

#include "base/Find.h"

#include <cstddef>
#include <map>
#include <utility>

/// A table with few entries for many possible keys. Missing entries read as the default value, and reading doesn't add
/// any. Entries are sorted by key, which keeps results reproducible.
template <class Key, class Value> class SparseArray {
public:
    const Value& operator[](const Key& key) const
    {
        static const Value kDefaultValue{};
        const Value* found = find(key);
        return found ? *found : kDefaultValue;
    }
    const Value* find(const Key& key) const { return findIn(m_entries, key); }
    Value* find(const Key& key) { return findIn(m_entries, key); }

    Value& set(const Key& key, Value value) { return m_entries.insert_or_assign(key, std::move(value)).first->second; }
    bool remove(const Key& key) { return m_entries.erase(key) != 0; }
    void clear() { m_entries.clear(); }

    bool contains(const Key& key) const { return m_entries.contains(key); }
    size_t size() const { return m_entries.size(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }

private:
    std::map<Key, Value> m_entries;
};
