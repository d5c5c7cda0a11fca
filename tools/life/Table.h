#pragma once

#include <map>
#include <string>
#include <vector>

/// A table of texts. Rows and columns appear in the order in which they were first written to.
class Table {
public:
    explicit Table(std::string title) : m_title(std::move(title)) {}

    void set(const std::string& row, const std::string& column, const std::string& text);
    /// Appends to a list in the cell. An entry that is there already is counted: "Wood ×3, Wine".
    void list(const std::string& row, const std::string& column, const std::string& entry);
    void add(const std::string& row, const std::string& column, int number);
    void print() const;

private:
    struct Cell {
        std::vector<std::pair<std::string, int>> entries;  // with the number of times that they were listed
    };
    Cell& cell(const std::string& row, const std::string& column);
    static std::string textOf(const Cell& cell);

    std::string m_title;
    std::vector<std::string> m_rows;
    std::vector<std::string> m_columns;
    std::map<std::pair<std::string, std::string>, Cell> m_cells;  // by row and column
};
