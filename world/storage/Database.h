#pragma once

#include "base/Bytes.h"
#include "base/DateTime.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Checkpointer;
struct sqlite3;
struct sqlite3_stmt;

/// The file in which worlds are stored. Committed changes survive a sudden end of the process.
class Database {
public:
    /// Without a file the database is kept in memory. An empty file is a new world, unless a `login.txt` beside it
    /// shows that there was one before.
    explicit Database(const std::filesystem::path& file = {});
    Database(const Database&) = delete;
    ~Database();

    /// The SQLite VFS that locks the file for this process. All connections of this process can use the file. Other
    /// processes can't open it until this one has ended.
    static constexpr const char* kLockForThisProcess = "unix-excl";

    /// An error message when the database can't be used, otherwise empty.
    const std::string& failure() const { return m_unusableReason; }
    /// Marks the database as unusable. Nothing more is written.
    void markUnusable(std::string reason);

    /// The rows of a query, read one after the other. Columns count from 0.
    class Rows {
    public:
        Rows(Database& database, sqlite3_stmt* statement) : m_database(database), m_statement(statement) {}
        Rows(const Rows&) = delete;
        ~Rows();

        bool next();
        int64_t number(int column) const;
        DateTime time(int column) const { return {number(column), DateTime::Kind::Universal}; }  // stored as its ticks
        std::string text(int column) const;
        Bytes bytes(int column) const;

    private:
        Database& m_database;
        sqlite3_stmt* m_statement;
    };

    /// Runs a query. The values are bound to its question marks and never become part of its text.
    template <class... Values> Rows rows(const char* sql, const Values&... values)
    {
        sqlite3_stmt* statement = prepare(sql);
        int parameter = 0;  // SQLite counts from 1
        (bind(statement, ++parameter, values), ...);
        return Rows(*this, statement);
    }

    template <class... Values> void run(const char* sql, const Values&... values) { rows(sql, values...).next(); }

    /// Deletes all but the last `count` of some rows, such as "chat WHERE shardID = ?1".
    template <class... Values> void keepLast(int64_t count, const std::string& which, const Values&... values)
    {
        run(("DELETE FROM " + which + " AND rowid <= (SELECT rowid FROM " + which +
             " ORDER BY rowid DESC LIMIT 1 OFFSET " + std::to_string(count) + ")")
                .c_str(),
            values...);
    }

    /// Returns the numbers in the first column.
    template <class... Values> std::vector<int64_t> numbers(const char* sql, const Values&... values)
    {
        std::vector<int64_t> numbers;
        for (Rows found = rows(sql, values...); found.next();) numbers.push_back(found.number(0));
        return numbers;
    }
    /// Returns the number in the first row, or 0 if there is none.
    template <class... Values> int64_t number(const char* sql, const Values&... values)
    {
        Rows found = rows(sql, values...);
        return found.next() ? found.number(0) : 0;
    }

    /// The ID of the last inserted row.
    int64_t lastID() const;

    /// Changes until commit() are saved together or not at all.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        Transaction(const Transaction&) = delete;
        ~Transaction();

        /// Returns false when a write has failed since the beginning. Then nothing is saved.
        [[nodiscard]] bool commit();

    private:
        Database& m_database;
        bool m_isOpen = true;
    };

    /// A part of a transaction that can be undone alone.
    class Attempt {
    public:
        explicit Attempt(Database& database) : m_database(database) { m_database.run("SAVEPOINT attempt"); }
        Attempt(const Attempt&) = delete;
        ~Attempt() { m_database.run("RELEASE attempt"); }

        void undo() { m_database.run("ROLLBACK TO attempt"); }

    private:
        Database& m_database;
    };

    /// The number of rows written since the start. Comparing two values tells whether something was written.
    int64_t countChanges() const;

    /// Returns whether a write has failed in the running transaction, which will be undone. Further writes do nothing
    /// until then, so loops that wait for a change have to check this.
    bool isTransactionLost() const { return m_isInTransaction && m_hasTransactionFailed; }

private:
    sqlite3_stmt* prepare(const char* sql);
    void bind(sqlite3_stmt* statement, int parameter, int64_t value);
    void bind(sqlite3_stmt* statement, int parameter, std::string_view text);
    void bind(sqlite3_stmt* statement, int parameter, const Bytes& bytes);
    void fail(const char* operation);

    sqlite3* m_connection = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> m_statements;  // by their text
    std::unique_ptr<Checkpointer> m_checkpointer;
    std::string m_unusableReason;
    bool m_isInTransaction = false;
    bool m_hasTransactionFailed = false;  // since the last transaction began
};
