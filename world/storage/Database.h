#pragma once

#include "base/Bytes.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>

struct sqlite3;
struct sqlite3_stmt;

/// The file that a world lives in. What was committed survives the end of the process, however sudden.
class Database {
public:
    /// Without a file it lives in memory and ends with this object. An empty one is a new world, unless somebody has
    /// played here: his `login.txt` lies beside it.
    explicit Database(const std::filesystem::path& file = {});
    Database(const Database&) = delete;
    ~Database();

    /// Why it can't be used, in a sentence; empty while all is well.
    const std::string& failure() const { return m_failure; }
    /// What it holds is of no use. Nothing more is written.
    void refuse(std::string why);

    /// The rows that a question brings, one after the other. Columns count from 0.
    class Rows {
    public:
        Rows(Database& database, sqlite3_stmt* statement) : m_database(database), m_statement(statement) {}
        Rows(const Rows&) = delete;
        ~Rows();

        bool next();
        int64_t number(int column) const;
        std::string text(int column) const;
        Bytes bytes(int column) const;

    private:
        Database& m_database;
        sqlite3_stmt* m_statement;
    };

    /// Values take the places of the question marks; they are never part of the text.
    template <class... Values> Rows rows(const char* sql, const Values&... values)
    {
        sqlite3_stmt* statement = prepare(sql);
        int place = 0;
        (bind(statement, ++place, values), ...);
        return Rows(*this, statement);
    }

    template <class... Values> void run(const char* sql, const Values&... values) { rows(sql, values...).next(); }

    /// The number that the last new row was given.
    int64_t lastID() const;

    /// What is written until commit() is kept together or not at all.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        Transaction(const Transaction&) = delete;
        ~Transaction();

        /// False when anything since the beginning could not be written; nothing of it is kept then.
        [[nodiscard]] bool commit();

    private:
        Database& m_database;
        bool m_isOpen = true;
    };

    /// Part of a transaction that can be taken back alone.
    class Attempt {
    public:
        explicit Attempt(Database& database) : m_database(database) { m_database.run("SAVEPOINT attempt"); }
        Attempt(const Attempt&) = delete;
        ~Attempt() { m_database.run("RELEASE attempt"); }

        void takeBack() { m_database.run("ROLLBACK TO attempt"); }

    private:
        Database& m_database;
    };

    /// Moves what was written from the log into the file itself. The log empties by itself only when the file is
    /// closed.
    void emptyLog() { run("PRAGMA wal_checkpoint(TRUNCATE)"); }

    /// How many rows have been written since the beginning: tells whether something did.
    int64_t countChanges() const;

    /// Something couldn't be written since the transaction began: all of it will be taken back. Until then nothing else
    /// is written, and whoever waits for a change waits in vain.
    bool isLost() const { return m_isInTransaction && m_hasFailed; }

private:
    sqlite3_stmt* prepare(const char* sql);
    void bind(sqlite3_stmt* statement, int place, int64_t value);
    void bind(sqlite3_stmt* statement, int place, std::string_view text);
    void bind(sqlite3_stmt* statement, int place, const Bytes& bytes);
    void fail(const char* operation);

    sqlite3* m_connection = nullptr;
    std::map<std::string, sqlite3_stmt*, std::less<>> m_statements;  // by their text
    std::string m_failure;
    bool m_isInTransaction = false;
    bool m_hasFailed = false;  // since the transaction began
};
