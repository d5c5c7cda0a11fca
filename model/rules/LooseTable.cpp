/*
 * Splits tab-separated text into fields and answers lookups by row number and column name. Fields
 * and column names are views into m_text, so that text must neither change nor move while the
 * table exists. looseTable() loads a table at its first request and keeps it until the program
 * ends, so the references it returns stay valid.
 */
#include "model/rules/LooseTable.h"

#include "base/Log.h"
#include "base/Resources.h"

#include <charconv>
#include <memory>
#include <mutex>

namespace {

std::vector<std::string_view> split(std::string_view text, char separator)
{
    // A separator at the end yields an empty last part: "a\t" gives "a" and "". Trailing empty
    // fields thus keep their columns.
    std::vector<std::string_view> parts;
    for (size_t start = 0; start <= text.size();) {
        const size_t end = std::min(text.find(separator, start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

}

LooseTable::LooseTable(std::string text) : m_text(std::move(text))
{
    for (std::string_view line : split(m_text, '\n')) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (line.empty()) continue;
        auto fields = split(line, '\t');
        // The first line that isn't empty becomes the header. If a column name occurs twice,
        // emplace() keeps the first position.
        if (!m_columns.empty()) m_rows.push_back(std::move(fields));
        else
            for (size_t i = 0; i < fields.size(); ++i) m_columns.emplace(fields[i], i);
    }
}

std::string_view LooseTable::text(size_t row, std::string_view column) const
{
    const auto found = m_columns.find(column);
    if (found == m_columns.end()) {
        complain(column, "no such column");
        return {};
    }
    // A row may have fewer fields than the header; what it lacks reads as empty and isn't logged.
    return row < m_rows.size() && found->second < m_rows[row].size() ? m_rows[row][found->second] : std::string_view{};
}

double LooseTable::number(size_t row, std::string_view column) const
{
    const std::string_view field = text(row, column);
    double value = 0;
    // On failure from_chars() leaves the value at 0. "12x" is logged, but still yields 12.
    const auto [end, error] = std::from_chars(field.begin(), field.end(), value);
    if (!field.empty() && (error != std::errc{} || end != field.end())) complain(column, field);
    return value;
}

void LooseTable::complain(std::string_view column, std::string_view field) const
{
    logOnce(LogLevel::Error, "Rule table with the key " + std::string(m_text.substr(0, m_text.find_first_of("\t\n"))) +
                                 ", column " + std::string(column) + ": " + std::string(field));
}

const LooseTable& looseTable(std::string_view name)
{
    static const Resources files(Resources::defaultFolder() / "rules");
    static std::mutex mutex;
    static std::map<std::string, std::unique_ptr<const LooseTable>, std::less<>> tables;

    // Held while loading, too, so that two threads can't read the same table twice.
    const std::lock_guard lock(mutex);
    auto found = tables.find(name);
    if (found == tables.end()) {
        auto table = std::make_unique<const LooseTable>(files.text(name).value_or(""));
        found = tables.emplace(name, std::move(table)).first;
    }
    return *found->second;
}
