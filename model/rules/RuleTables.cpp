#include "model/rules/RuleTables.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Resources.h"

#include <algorithm>

namespace {

/// All tables of the program. They register before main() begins; their order doesn't matter.
constinit RuleFile* firstFile = nullptr;

}

int RuleCells::findColumn(std::string_view heading) const { return indexIn(headings, heading); }

RuleFile::RuleFile(const char* name) : m_name(name), m_next(firstFile) { firstFile = this; }

RuleFile::~RuleFile()
{
    // Takes this file out of the linked list.
    RuleFile** link = &firstFile;
    while (*link != this) link = &(*link)->m_next;
    *link = m_next;
}

std::string RuleFile::read(std::string_view text) const
{
    RuleCells cells;
    std::string fault;
    std::vector<std::string_view> lines = split(text, '\n');
    if (lines.back().empty()) lines.pop_back();
    for (size_t i = 0; i < lines.size() && fault.empty(); ++i) {
        std::vector<std::string_view> row = split(lines[i], '\t');
        if (i == 0) cells.headings = std::move(row);
        else if (row.size() == cells.headings.size()) cells.rows.push_back(std::move(row));
        else
            fault = "line " + std::to_string(i + 1) + " has " + std::to_string(row.size()) + " cells instead of " +
                    std::to_string(cells.headings.size());
    }
    if (fault.empty()) fault = cells.rows.empty() ? "it is empty" : storeRows(cells);
    m_isRead.store(true, std::memory_order_release);
    if (fault.empty()) return {};
    return "The table of rules \"" + std::string(m_name) + "\" is damaged: " + fault + ".";
}

std::string RuleFile::cellFault(const RuleCells& cells, size_t row, size_t column)
{
    return "\"" + std::string(cells.rows[row][column]) + "\" is invalid in row \"" + std::string(cells.rows[row][0]) +
           "\" under \"" + std::string(cells.headings[column]) + "\"";
}

void RuleFile::readFile() const
{
    std::call_once(m_once, [this] {
        const Resources& files = Resources::ofProgram();
        const std::string inRules = "rules/" + std::string(m_name);
        const auto text = files.text(files.find(inRules) ? inRules : m_name);
        m_fault = text ? read(*text) : "The table of rules \"" + std::string(m_name) + "\" is missing.";
        if (!m_fault.empty()) logError(m_fault);
        m_isRead.store(true, std::memory_order_release);  // a missing file isn't tried again
    });
}

std::string loadRules()
{
    for (RuleFile* file = firstFile; file; file = file->m_next) {
        file->ensureRead();
        if (!file->m_fault.empty()) return file->m_fault;
    }
    return {};
}

int RuleGridBase::value(int row, int32_t column) const
{
    ensureRead();
    const int index = valueAt(m_indexOfColumn, column, -1);
    if (m_numRows == 0 || index < 0) return 0;
    return m_values[std::clamp(row, 0, m_numRows - 1) * m_columns.size() + index];
}

std::string RuleGridBase::storeRows(const RuleCells& cells) const
{
    std::vector<size_t> cellIndexes;
    for (size_t i = 1; i < cells.headings.size(); ++i) {
        const std::optional<int32_t> key = m_columnOf(cells.headings[i]);  // the heading's value in the enumeration
        if (!key) continue;
        m_columns.push_back(*key);
        cellIndexes.push_back(i);
        if (*key >= int(m_indexOfColumn.size())) m_indexOfColumn.resize(*key + 1, -1);
        m_indexOfColumn[*key] = int(m_columns.size()) - 1;
    }
    for (size_t row = 0; row < cells.rows.size(); ++row) {
        for (const size_t cellIndex : cellIndexes)
            if (!readRuleCell<int>(cells.rows[row][cellIndex], &m_values.emplace_back()))
                return cellFault(cells, row, cellIndex);
    }
    m_numRows = int(cells.rows.size());
    return {};
}

double RuleList::operator[](double position) const
{
    ensureRead();
    if (m_values.empty()) return 0;
    return m_values[size_t(std::max(0, countReached(m_values, position, &Value::from) - 1))].value;
}

std::string RuleList::storeRows(const RuleCells& cells) const
{
    const int list = cells.findColumn("list");
    const int from = cells.findColumn("from");
    const int value = cells.findColumn("value");
    if (list < 0 || from < 0 || value < 0) return "a column is missing";
    for (size_t i = 0; i < cells.rows.size(); ++i) {
        if (cells.rows[i][list] != m_list) continue;
        Value& entry = m_values.emplace_back();
        if (!readRuleCell<double>(cells.rows[i][from], &entry.from)) return cellFault(cells, i, from);
        if (!readRuleCell<double>(cells.rows[i][value], &entry.value)) return cellFault(cells, i, value);
        if (m_values.size() > 1 && entry.from <= m_values[m_values.size() - 2].from)
            return "the list \"" + std::string(m_list) + "\" is out of order";
    }
    return m_values.empty() ? "it lacks the list \"" + std::string(m_list) + "\"" : "";
}
