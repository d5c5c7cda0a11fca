/*
 * Collects texts by row and column and prints them as an aligned grid. The three writing methods
 * go through cell(), which registers the row and column on first use, and they keep the content as
 * entries with counts. print() turns the entries into text, measures the columns and only then
 * writes the lines.
 */
#include "tools/life/Table.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "model/rules/TextFilter.h"

#include <algorithm>
#include <cstdio>

namespace {

// Pads by hand, because printf counts bytes and a character such as × has more than one in UTF-8.
// "Wine" in a width of 10 gets 10 - 4 + 2 = 8 spaces, two of them as the gap between columns.
void printPadded(const std::string& text, int width)
{
    std::printf("%s%*s", text.c_str(), width - countUtf16Units(text) + 2, "");
}

}

// The vectors keep the order of first use, which the sorted map would lose. The returned reference
// stays valid when more cells are added.
Table::Cell& Table::cell(const std::string& row, const std::string& column)
{
    addOnce(m_rows, row);
    addOnce(m_columns, column);
    return m_cells[{row, column}];
}

void Table::set(const std::string& row, const std::string& column, const std::string& text)
{
    cell(row, column).entries = {{text, 1}};
}

void Table::list(const std::string& row, const std::string& column, const std::string& entry)
{
    auto& entries = cell(row, column).entries;
    if (auto* listed = findIn(entries, entry, &std::pair<std::string, int>::first)) ++listed->second;
    else entries.emplace_back(entry, 1);
}

// The sum is kept as text in the first entry: "5" plus 3 becomes "8". std::stoi throws if that
// entry doesn't begin with a number, so a cell for sums must not hold other texts.
void Table::add(const std::string& row, const std::string& column, int number)
{
    auto& entries = cell(row, column).entries;
    const int sum = (entries.empty() ? 0 : std::stoi(entries.front().first)) + number;
    entries = {{std::to_string(sum), 1}};
}

std::string Table::textOf(const Cell& cell)
{
    std::string text;
    for (const auto& [entry, count] : cell.entries)
        addPart(text, ", ", entry + (count > 1 ? " ×" + std::to_string(count) : ""));
    return text;
}

void Table::print() const
{
    std::printf("\n%s\n", m_title.c_str());
    if (m_rows.empty()) std::printf("  nothing\n");
    const auto textAt = [&](const std::string& row, const std::string& column) {
        // Looks the cell up without cell(), which would create it; a combination never written to
        // prints as blank.
        const auto* cell = findIn(m_cells, std::pair(row, column));
        return cell ? textOf(*cell) : "";
    };
    int widthOfRows = 0;
    for (const std::string& row : m_rows) widthOfRows = std::max(widthOfRows, countUtf16Units(row));
    std::map<std::string, int> widths;  // by column
    for (const std::string& column : m_columns) {
        // Starts from the heading, so a column is never narrower than its own name.
        widths[column] = countUtf16Units(column);
        for (const std::string& row : m_rows)
            widths[column] = std::max(widths[column], countUtf16Units(textAt(row, column)));
    }
    const auto printRow = [&](const std::string& title, const auto& text) {
        std::printf("  ");
        printPadded(title, widthOfRows);
        for (const std::string& column : m_columns) printPadded(text(column), widths[column]);
        std::printf("\n");
    };
    if (!m_rows.empty()) printRow("", [](const std::string& column) { return column; });
    for (const std::string& row : m_rows) printRow(row, [&](const std::string& column) { return textAt(row, column); });
}
