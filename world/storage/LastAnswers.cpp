#include "world/storage/LastAnswers.h"

#include "world/accounts/Secrets.h"

namespace {

constexpr int64_t kKeptAnswers = 32;  // per player, more than a client has under way at the same time

}

LastAnswers::LastAnswers(Database& database) : m_database(database)
{
    // `request` is a hash, as requests contain tokens.
    m_database.run("CREATE TABLE IF NOT EXISTS answers (id INTEGER PRIMARY KEY AUTOINCREMENT, asker INTEGER,"
                   " request BLOB UNIQUE, answer TEXT)");
    m_database.run("CREATE INDEX IF NOT EXISTS answersByAsker ON answers (asker, id)");
}

std::optional<std::string> LastAnswers::find(std::string_view request)
{
    Database::Rows rows = m_database.rows("SELECT answer FROM answers WHERE request = ?", Secrets::hashToken(request));
    return rows.next() ? std::optional(rows.text(0)) : std::nullopt;
}

void LastAnswers::keep(int64_t askerID, std::string_view request, std::string_view answer)
{
    m_database.run("INSERT OR REPLACE INTO answers (asker, request, answer) VALUES (?, ?, ?)", askerID,
                   Secrets::hashToken(request), answer);
    m_database.keepLast(kKeptAnswers, "answers WHERE asker = ?1", askerID);
}
