#pragma once

#include "world/storage/Database.h"

/// What each person was answered last. A request that comes twice, because the line broke before its answer arrived, is
/// done once and answered twice, also by a world that was started anew in between.
class LastAnswers {
public:
    explicit LastAnswers(Database& database);

    /// `request` is all that was sent, with its number and what proves who sent it.
    std::optional<std::string> find(std::string_view request);
    void keep(int64_t askerID, std::string_view request, std::string_view answer);

private:
    Database& m_database;
};
