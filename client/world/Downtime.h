#pragma once

#include "client/ClientPart.h"

#include <functional>
#include <string>

class ClientUserData;

/// Warns the player before the servers close, a day, four hours, an hour and ten minutes ahead.
class Downtime : public ClientPart {
public:
    explicit Downtime(ClientUserData& user) : m_user(user) {}

    /// Shows the warning; whoever draws sets it.
    std::function<void(const std::string& text)> warn = [](const std::string&) {};

    void update() override;
    void forget() override { m_levelsTold = 0; }

private:
    ClientUserData& m_user;
    int m_levelsTold = 0;  // 1 a day … 4 ten minutes
};
