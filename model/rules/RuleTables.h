#pragma once

#include "base/Enum.h"
#include "base/ForEach.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstddef>
#include <cstring>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

/// The big tables of the rules are files in `assets/rules/`, the same for client and server: a line of headings, then
/// a row a line, cells parted by tabs. A table is read on first use, checked, and never changes afterwards.
///     RULE_ROW(ForumRules, (buildingTypes, type), (int, workerSpaces), (double, taxCapacityCoins))
///     const RuleTable<ForumRules> forums("forums");
///     forums[3].workerSpaces, forums.find(buildingTypes::Forum_4)->workerSpaces
/// Members are named like their columns; columns that no member names are skipped, empty cells leave the default.
#define RULE_ROW(Name, ...)                                                                                            \
    struct Name {                                                                                                      \
        FOR_EACH(RULE_MEMBER, __VA_ARGS__)                                                                             \
        template <class Self> static constexpr auto columns()                                                          \
        {                                                                                                              \
            return std::array{FOR_EACH(RULE_COLUMN, __VA_ARGS__)};                                                     \
        }                                                                                                              \
    };
#define RULE_MEMBER(Type, name, ...) Type name{__VA_ARGS__};
#define RULE_COLUMN(Type, name, ...)                                                                                   \
    RuleColumn{#name, offsetof(Self, name), &readRuleCell<Type>, std::is_enum_v<Type> || std::is_same_v<Type, int>},

/// Reads every table of the program. What is wrong with the first damaged or missing one, in a sentence; empty =
/// nothing. Programs ask at start. Where nobody asked, a damaged table is logged and answers with zeros.
std::string loadRules();

// ---------------------------------------------------------------------------------------------------------------------

bool readNumber(std::string_view cell, double& number);

/// False for a cell that doesn't hold such a value.
template <class T> bool readRuleCell(std::string_view cell, void* member)
{
    T& value = *static_cast<T*>(member);
    if constexpr (std::is_same_v<T, std::string>) {
        value = cell;
        return true;
    } else {
        if constexpr (std::is_enum_v<T>) {
            if (const auto named = valueOf<T>(cell)) {
                value = *named;
                return true;
            }
        }
        double number;
        if (!readNumber(cell, number)) return false;
        value = static_cast<T>(number);
        return std::is_floating_point_v<T> || double(static_cast<int64_t>(number)) == number;
    }
}

struct RuleColumn {
    std::string_view name;
    size_t offset;
    bool (*read)(std::string_view cell, void* member);
    bool isKey;  // a name or a whole number
};

/// A file, cut into cells. All rows are as long as the headings.
struct RuleCells {
    std::vector<std::string_view> headings;
    std::vector<std::vector<std::string_view>> rows;

    int findColumn(std::string_view heading) const;
};

/// What all tables share: they are read once, by whoever comes first.
class RuleFile {
public:
    RuleFile(const RuleFile&) = delete;
    RuleFile& operator=(const RuleFile&) = delete;

    /// Takes its rows from a text instead of its file. What is wrong with it, in a sentence; empty = nothing.
    std::string read(std::string_view text) const;

protected:
    explicit RuleFile(const char* name);
    ~RuleFile();

    void ensureRead() const
    {
        if (!m_isRead.load(std::memory_order_acquire)) readFile();
    }

    /// Fills what the table keeps; its members are mutable, for reading a file late changes nothing that anybody can
    /// see. The answer names the cell that it can't read, or what else is wrong.
    virtual std::string take(const RuleCells& cells) const = 0;

    static std::string cellFault(const RuleCells& cells, size_t row, size_t column);

    const char* const m_name;

private:
    friend std::string loadRules();
    void readFile() const;

    RuleFile* m_next;
    mutable std::string m_fault;
    mutable std::once_flag m_once;
    mutable std::atomic<bool> m_isRead = false;
};

/// Rows of one kind, by their place or by the name in their first member.
template <class Row> class RuleTable : public RuleFile {
public:
    explicit RuleTable(const char* name) : RuleFile(name) {}

    const std::vector<Row>& rows() const
    {
        ensureRead();
        return m_rows;
    }
    int size() const { return int(rows().size()); }

    /// Before the first row the first answers, beyond the last the last.
    const Row& operator[](int index) const
    {
        static const Row kNone{};
        if (rows().empty()) return kNone;
        return m_rows[std::clamp<int>(index, 0, int(m_rows.size()) - 1)];
    }

    /// None for a name or number without a row.
    template <class Key> const Row* find(Key key) const
    {
        ensureRead();
        const int64_t place = static_cast<int64_t>(key) - m_firstKey;
        return place >= 0 && place < int64_t(m_byKey.size()) && m_byKey[place] >= 0 ? &m_rows[m_byKey[place]] : nullptr;
    }

private:
    std::string take(const RuleCells& cells) const override
    {
        static constexpr auto kColumns = Row::template columns<Row>();
        m_rows.assign(cells.rows.size(), Row{});
        for (const RuleColumn& column : kColumns) {
            const int place = cells.findColumn(column.name);
            if (place < 0) return "the column \"" + std::string(column.name) + "\" is missing";
            for (size_t i = 0; i < m_rows.size(); ++i) {
                const std::string_view cell = cells.rows[i][place];
                if (!cell.empty() && !column.read(cell, reinterpret_cast<char*>(&m_rows[i]) + column.offset))
                    return cellFault(cells, i, place);
            }
        }
        if constexpr (kColumns[0].isKey) indexKeys(kColumns[0].offset);
        return {};
    }

    void indexKeys(size_t offset) const
    {
        const auto keyOf = [&](const Row& row) {
            int32_t key;
            std::memcpy(&key, reinterpret_cast<const char*>(&row) + offset, sizeof key);
            return key;
        };
        if (m_rows.empty()) return;
        int32_t lastKey = m_firstKey = keyOf(m_rows.front());
        for (const Row& row : m_rows) {
            m_firstKey = std::min(m_firstKey, keyOf(row));
            lastKey = std::max(lastKey, keyOf(row));
        }
        m_byKey.assign(size_t(int64_t{lastKey} - m_firstKey + 1), -1);
        for (size_t i = m_rows.size(); i-- > 0;) m_byKey[keyOf(m_rows[i]) - m_firstKey] = int16_t(i);
    }

    mutable std::vector<Row> m_rows;
    mutable std::vector<int16_t> m_byKey;  // row of each key, from the smallest on; of two rows the first; -1 = none
    mutable int32_t m_firstKey = 0;
};

/// Whole numbers by row and commodity (or another enumeration); the columns are headed with its names.
class RuleGridBase : public RuleFile {
public:
    int size() const
    {
        ensureRead();
        return m_numRows;
    }

protected:
    RuleGridBase(const char* name, std::optional<int32_t> (*columnOf)(std::string_view))
        : RuleFile(name),
          m_columnOf(columnOf)
    {
    }

    int value(int row, int32_t column) const;
    const std::vector<int32_t>& columnKeys() const
    {
        ensureRead();
        return m_columns;
    }

private:
    std::string take(const RuleCells& cells) const override;

    std::optional<int32_t> (*m_columnOf)(std::string_view);
    mutable int m_numRows = 0;
    mutable std::vector<int32_t> m_columns;
    mutable std::vector<int> m_placeOfColumn;
    mutable std::vector<int> m_values;
};

template <class Column> class RuleGrid : public RuleGridBase {
public:
    explicit RuleGrid(const char* name)
        : RuleGridBase(name, [](std::string_view heading) -> std::optional<int32_t> {
              const auto column = valueOf<Column>(heading);
              return column ? std::optional(toInt(*column)) : std::nullopt;
          })
    {
    }

    /// Rows are clamped to the table; a column that it lacks holds 0.
    int operator()(int row, Column column) const { return value(row, toInt(column)); }

    /// The columns from left to right.
    std::vector<Column> columns() const
    {
        std::vector<Column> all;
        for (int32_t key : columnKeys()) all.push_back(static_cast<Column>(key));
        return all;
    }
};

/// A short list of `lists.tsv`: the last value whose lower end is reached; below the first the first.
class RuleList : public RuleFile {
public:
    explicit RuleList(const char* list) : RuleFile("lists"), m_list(list) {}

    double operator[](double at) const;
    int size() const
    {
        ensureRead();
        return int(m_values.size());
    }

private:
    std::string take(const RuleCells& cells) const override;

    struct Value {
        double from, value;
    };
    const char* const m_list;
    mutable std::vector<Value> m_values;
};
