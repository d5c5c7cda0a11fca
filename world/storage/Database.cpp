#include "world/storage/Database.h"

#include "base/Check.h"
#include "base/LocalWorldLines.h"
#include "base/Log.h"
#include "model/rules/TextFilter.h"
#include "world/storage/Checkpointer.h"
#include "world/storage/Migrations.h"

#include <sqlite3.h>

namespace fs = std::filesystem;

/// Lets SQL statements call a function that converts a text. Indexes store its results, so a change of the function
/// needs a step in Migrations.cpp that makes them anew.
template <std::string (*convert)(std::string_view)> static void addFunction(sqlite3* connection, const char* name)
{
    const auto callConvert = [](sqlite3_context* context, int, sqlite3_value** values) {
        const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(values[0]));
        if (!text) return sqlite3_result_null(context);
        const std::string converted = convert({text, size_t(sqlite3_value_bytes(values[0]))});
        sqlite3_result_text(context, converted.data(), int(converted.size()), SQLITE_TRANSIENT);
    };
    sqlite3_create_function(connection, name, 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC | SQLITE_INNOCUOUS, nullptr,
                            callConvert, nullptr, nullptr);
}

Database::Database(const fs::path& file)
{
    const std::string name = file.empty() ? ":memory:" : file.string();
    std::error_code error;
    // login.txt holds the login of a world's first player, so the world's file beside it can't be a new, empty one.
    const bool mustContainWorld =
        !file.empty() && fs::exists(file, error) && fs::exists(file.parent_path() / kLoginFile, error);
    constexpr int kMode = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE;
    if (sqlite3_open_v2(name.c_str(), &m_connection, kMode, /*vfs=*/kLockForThisProcess) != SQLITE_OK) {
        m_unusableReason = "The world's file " + name + " can't be opened: " + sqlite3_errmsg(m_connection) + ".";
        return;
    }
    addFunction<inSmallLetters>(m_connection, "smallLetters");  // SQLite's lower() knows only the letters a to z
    addFunction<inPlainLetters>(m_connection, "plainLetters");
    // The log is handed to the operating system at every commit, so that a killed process loses nothing; only a power
    // cut may lose the last moments. A long transaction's log is cut back to 16 MB afterwards.
    // The empty transaction tests whether the file can be locked and written.
    sqlite3_exec(m_connection,
                 "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL; PRAGMA journal_size_limit=16777216;"
                 " BEGIN IMMEDIATE; COMMIT;",
                 nullptr, nullptr, nullptr);
    const int code = sqlite3_errcode(m_connection);
    const std::string damage = "The world's file " + name +
                               " is damaged. Restore a backup of its folder, or move the file away to begin anew.";
    if (code == SQLITE_BUSY)
        m_unusableReason =
            "The world in " + file.parent_path().string() +
            " is running already. Close it first, or join it: start the game with --server and its address.";
    else if (code == SQLITE_NOTADB || code == SQLITE_CORRUPT) m_unusableReason = damage;
    else if (code != SQLITE_OK)
        m_unusableReason = "The world's file " + name + " can't be written: " + sqlite3_errmsg(m_connection) + ".";
    if (!m_unusableReason.empty()) return;

    if (Rows check = rows("PRAGMA quick_check(1)"); !check.next() || check.text(0) != "ok") m_unusableReason = damage;
    // An empty file in place of a world is a damaged copy, made on a full disk for example.
    if (m_unusableReason.empty() && mustContainWorld && !rows("SELECT 1 FROM sqlite_master").next())
        m_unusableReason = "The world's file " + name + " is empty. Delete it to begin anew.";
    if (m_unusableReason.empty()) m_unusableReason = migrate(*this);
    if (!m_unusableReason.empty() || file.empty()) return;
    constexpr auto kPatience = 10s;  // the checkpointer may lock the log for a moment
    sqlite3_busy_timeout(m_connection, kPatience / 1ms);
    m_checkpointer = std::make_unique<Checkpointer>(m_connection, name);
}

Database::~Database()
{
    m_checkpointer.reset();
    for (const auto& [sql, statement] : m_statements) sqlite3_finalize(statement);
    sqlite3_close(m_connection);
}

int64_t Database::lastID() const { return sqlite3_last_insert_rowid(m_connection); }
int64_t Database::countChanges() const { return sqlite3_total_changes64(m_connection); }

void Database::markUnusable(std::string reason)
{
    logError(reason);
    m_unusableReason = std::move(reason);
}

void Database::fail(const char* operation)
{
    logError(std::string("The world's file: ") + operation + ": " + sqlite3_errmsg(m_connection));
    m_hasTransactionFailed = true;
}

sqlite3_stmt* Database::prepare(const char* sql)
{
    auto entry = m_statements.find(sql);
    if (entry == m_statements.end()) entry = m_statements.emplace(sql, nullptr).first;
    sqlite3_stmt*& statement = entry->second;
    if (!statement &&
        sqlite3_prepare_v3(m_connection, sql, -1, SQLITE_PREPARE_PERSISTENT, &statement, nullptr) != SQLITE_OK) {
        fail(sql);
        if (sqlite3_errcode(m_connection) == SQLITE_ERROR)
            m_unusableReason = "The world's file doesn't have the form that this version of the game knows.";
    }
    CHECK(!statement || !sqlite3_stmt_busy(statement));  // only one Rows may use a statement at a time
    return statement;
}

void Database::bind(sqlite3_stmt* statement, int parameter, int64_t value)
{
    sqlite3_bind_int64(statement, parameter, value);
}

void Database::bind(sqlite3_stmt* statement, int parameter, std::string_view text)
{
    sqlite3_bind_text64(statement, parameter, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
}

void Database::bind(sqlite3_stmt* statement, int parameter, const Bytes& bytes)
{
    // A null pointer would store NULL.
    sqlite3_bind_blob64(statement, parameter, bytes.empty() ? "" : static_cast<const void*>(bytes.data()), bytes.size(),
                        SQLITE_TRANSIENT);
}

Database::Rows::~Rows() { sqlite3_reset(m_statement); }

bool Database::Rows::next()
{
    // A full disk may have ended the transaction. A write would then be saved on its own.
    if (!m_statement || (m_database.isTransactionLost() && !sqlite3_stmt_readonly(m_statement))) return false;
    const int code = sqlite3_step(m_statement);
    if (code != SQLITE_ROW && code != SQLITE_DONE) m_database.fail(sqlite3_sql(m_statement));
    return code == SQLITE_ROW;
}

int64_t Database::Rows::number(int column) const { return sqlite3_column_int64(m_statement, column); }

std::string Database::Rows::text(int column) const
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(m_statement, column));
    return text ? std::string(text, size_t(sqlite3_column_bytes(m_statement, column))) : "";
}

Bytes Database::Rows::bytes(int column) const
{
    const auto* bytes = static_cast<const uint8_t*>(sqlite3_column_blob(m_statement, column));
    return bytes ? Bytes(bytes, bytes + sqlite3_column_bytes(m_statement, column)) : Bytes();
}

Database::Transaction::Transaction(Database& database) : m_database(database)
{
    m_database.m_hasTransactionFailed = false;
    m_database.m_isInTransaction = true;
    m_database.run("BEGIN IMMEDIATE");
}

bool Database::Transaction::commit()
{
    if (m_database.m_hasTransactionFailed || !m_database.m_unusableReason.empty()) return false;
    m_database.run("COMMIT");
    // A failed COMMIT may leave the transaction open. The destructor rolls it back then.
    m_isOpen = m_database.m_hasTransactionFailed;
    return !m_database.m_hasTransactionFailed;
}

Database::Transaction::~Transaction()
{
    if (m_isOpen && !sqlite3_get_autocommit(m_database.m_connection)) m_database.run("ROLLBACK");
    m_database.m_isInTransaction = false;
}
