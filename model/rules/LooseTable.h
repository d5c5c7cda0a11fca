#pragma once

#include "base/Enum.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// A table of `assets/rules`: fields between tabs, the first line names the columns, the first column is the key.
class LooseTable {
public:
    explicit LooseTable(std::string text);
    LooseTable(const LooseTable&) = delete;

    size_t size() const { return m_rows.size(); }
    /// Empty for a row or a column that the table lacks; the latter is logged.
    std::string_view text(size_t row, std::string_view column) const;
    /// 0 for an empty field.
    double number(size_t row, std::string_view column) const;
    int whole(size_t row, std::string_view column) const { return static_cast<int>(number(row, column)); }
    bool flag(size_t row, std::string_view column) const { return number(row, column) != 0; }
    /// `empty` for an empty field; a name that the enumeration lacks is logged and counts as empty.
    template <class Enum> Enum member(size_t row, std::string_view column, Enum empty = {}) const
    {
        const std::string_view name = text(row, column);
        const auto value = valueOf<Enum>(name);
        if (!value && !name.empty()) complain(column, name);
        return value.value_or(empty);
    }

private:
    void complain(std::string_view column, std::string_view field) const;

    std::string m_text;
    std::map<std::string_view, size_t> m_columns;
    std::vector<std::vector<std::string_view>> m_rows;
};

/// The table of that path below `assets/rules`, such as "power/troops". Read once; empty when the file is missing.
/// Whoever asks often turns the rows into a table of his own at the first question.
const LooseTable& looseTable(std::string_view name);
