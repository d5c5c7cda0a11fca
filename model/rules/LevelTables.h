#pragma once

#include "model/rules/LooseTable.h"

#include <algorithm>
#include <array>

/// Troops, buildings of forts and tactical powers are researched up to this level.
constexpr int kMaxBattleLevel = 50;

/// A value for each level from 0; levels beyond the table count as its ends.
template <class T> class LevelTable {
public:
    LevelTable(const LooseTable& table, std::string_view column)
    {
        for (size_t level = 0; level < m_values.size(); ++level)
            m_values[level] = static_cast<T>(table.number(level, column));
    }

    T operator[](int level) const { return m_values[std::clamp(level, 0, kMaxBattleLevel)]; }

private:
    std::array<T, kMaxBattleLevel + 1> m_values;
};
