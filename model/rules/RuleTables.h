#pragma once

#include "base/Enum.h"
#include "base/ForEach.h"
#include "base/Texts.h"
#include "base/ValueAt.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstddef>
#include <cstring>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

/// The tables of rules are files in `assets/rules/` that client and server share: a line of headings, then one row per
/// line with cells separated by tabs. A table is read and checked on first use and never changes afterwards.
///
///     RULE_ROW(ForumRules, (buildingTypes, type), (int, workerSpaces), (double, taxCapacityCoins))
///     const RuleTable<ForumRules> kForums("forums");
///     kForums[3].workerSpaces, kForums.find(buildingTypes::Forum_4)->workerSpaces
///
/// Tables elsewhere in `assets/` are named with their folder: "empire/rivers".
///
/// Members are named like their columns. Columns without a member are skipped; empty cells leave the default.
#define RULE_ROW(Name, ...)                                                                                            \
    struct Name {                                                                                                      \
        FOR_EACH(RULE_MEMBER, __VA_ARGS__)                                                                             \
        template <class Self> static constexpr auto columns()                                                          \
        {                                                                                                              \
            return std::array{FOR_EACH(RULE_COLUMN, __VA_ARGS__)};                                                     \
        }                                                                                                              \
    };
#define RULE_MEMBER(Type, name, ...) Type name{__VA_ARGS__};
/// `Self` is the row: FOR_EACH passes on the members, but not the row's name.
#define RULE_COLUMN(Type, name, ...)                                                                                   \
    RuleColumn{#name, offsetof(Self, name), &readRuleCell<Type>, std::is_enum_v<Type> || std::is_same_v<Type, int>},

/// Reads all tables of the program. Returns a sentence about the first damaged or missing one, or an empty string.
/// Programs call it at start; otherwise a damaged table is logged and returns zeros.
std::string loadRules();

// ---------------------------------------------------------------------------------------------------------------------

/// Returns false if the cell doesn't hold a value of this type.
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
        const auto number = numberIn<double>(cell);
        if (!number) return false;
        value = static_cast<T>(*number);
        return std::is_floating_point_v<T> || double(int64_t(*number)) == *number;
    }
}

struct RuleColumn {
    std::string_view name;
    size_t offset;  // of the member in its row
    bool (*read)(std::string_view cell, void* member);
    bool canBeKey;  // holds names of an enumeration or whole numbers
};

/// The cells of a file. All rows are as long as the headings.
struct RuleCells {
    std::vector<std::string_view> headings;
    std::vector<std::vector<std::string_view>> rows;

    int findColumn(std::string_view heading) const;
};

/// The part that all tables share: reading a file once, by the first thread that needs it.
class RuleFile {
public:
    RuleFile(const RuleFile&) = delete;

    /// Reads the rows from a text instead of the file. Returns a sentence about its fault, or an empty string.
    std::string read(std::string_view text) const;

protected:
    explicit RuleFile(const char* name);
    ~RuleFile();

    void ensureRead() const
    {
        if (!m_isRead.load(std::memory_order_acquire)) readFile();
    }

    /// Stores the rows. The members are mutable, because reading a file late doesn't change what callers see. Returns
    /// the cell that can't be read or another fault, or an empty string.
    virtual std::string storeRows(const RuleCells& cells) const = 0;

    static std::string cellFault(const RuleCells& cells, size_t row, size_t column);

    const char* const m_name;

private:
    friend std::string loadRules();
    void readFile() const;

    RuleFile* m_next;  // in the list of all tables
    mutable std::string m_fault;
    mutable std::once_flag m_once;
    mutable std::atomic<bool> m_isRead = false;
};

/// Rows that are found by index or by the value of their first member.
template <class Row> class RuleTable : public RuleFile {
public:
    explicit RuleTable(const char* name) : RuleFile(name) {}

    const std::vector<Row>& rows() const
    {
        ensureRead();
        return m_rows;
    }
    int size() const { return int(rows().size()); }

    /// An index outside of the table returns the nearest row.
    const Row& operator[](int index) const
    {
        static const Row kNone{};
        if (rows().empty()) return kNone;
        return m_rows[std::clamp<int>(index, 0, int(m_rows.size()) - 1)];
    }

    /// Returns nullptr for a key without a row.
    template <class Key> const Row* find(Key key) const
    {
        ensureRead();
        const int index = valueAt(m_byKey, int64_t(key) - m_firstKey, -1);
        return index >= 0 ? &m_rows[index] : nullptr;
    }
    /// Returns an empty row, with the defaults of its members, for a key without one.
    template <class Key> const Row& rowOf(Key key) const
    {
        static const Row kNone{};
        const Row* row = find(key);
        return row ? *row : kNone;
    }

private:
    std::string storeRows(const RuleCells& cells) const override
    {
        static constexpr auto kColumns = Row::template columns<Row>();
        m_rows.assign(cells.rows.size(), Row{});
        for (const RuleColumn& column : kColumns) {
            const int cellIndex = cells.findColumn(column.name);
            if (cellIndex < 0) return "the column \"" + std::string(column.name) + "\" is missing";
            for (size_t i = 0; i < m_rows.size(); ++i) {
                const std::string_view cell = cells.rows[i][cellIndex];
                if (!cell.empty() && !column.read(cell, reinterpret_cast<char*>(&m_rows[i]) + column.offset))
                    return cellFault(cells, i, cellIndex);
            }
        }
        if constexpr (kColumns[0].canBeKey) indexKeys(kColumns[0].offset);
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
        m_firstKey = keyOf(m_rows.front());
        int32_t lastKey = m_firstKey;
        for (const Row& row : m_rows) {
            m_firstKey = std::min(m_firstKey, keyOf(row));
            lastKey = std::max(lastKey, keyOf(row));
        }
        m_byKey.assign(size_t(int64_t{lastKey} - m_firstKey + 1), -1);
        // Backwards, so that the first of several rows with the same key remains.
        for (size_t i = m_rows.size(); i-- > 0;) m_byKey[keyOf(m_rows[i]) - m_firstKey] = int16_t(i);
    }

    mutable std::vector<Row> m_rows;
    mutable std::vector<int16_t> m_byKey;  // first row of each key, from m_firstKey on; -1 = none
    mutable int32_t m_firstKey = 0;
};

/// The part of a RuleGrid that doesn't depend on its enumeration.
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
    std::string storeRows(const RuleCells& cells) const override;

    std::optional<int32_t> (*m_columnOf)(std::string_view);
    mutable int m_numRows = 0;
    mutable std::vector<int32_t> m_columns;    // numbers of the headings in the enumeration, from left to right
    mutable std::vector<int> m_indexOfColumn;  // position in m_columns by number in the enumeration; -1 = none
    mutable std::vector<int> m_values;         // row by row
};

/// A table of whole numbers whose headings are names of an enumeration, for example commodities.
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
        for (const int32_t key : columnKeys()) all.push_back(Column(key));
        return all;
    }
};

/// A list of thresholds in `lists.tsv`: returns the value of the highest threshold that a position reaches, or the
/// first value if it reaches none.
class RuleList : public RuleFile {
public:
    explicit RuleList(const char* list) : RuleFile("lists"), m_list(list) {}

    double operator[](double position) const;
    int size() const
    {
        ensureRead();
        return int(m_values.size());
    }

private:
    std::string storeRows(const RuleCells& cells) const override;

    struct Value {
        double from;
        double value;
    };
    const char* const m_list;
    mutable std::vector<Value> m_values;
};
