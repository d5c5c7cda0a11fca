#pragma once

#include "world/storage/Database.h"

/// The last answers to each player. A request that is repeated because its answer was lost gets the same answer and
/// isn't carried out again, even after a restart of the server.
class LastAnswers {
public:
    explicit LastAnswers(Database& database);

    /// `request` is the whole request, including its number and the sender's token or session.
    std::optional<std::string> find(std::string_view request);
    void keep(int64_t askerID, std::string_view request, std::string_view answer);

private:
    Database& m_database;
};
