#pragma once

#include "client/ClientPart.h"

#include <functional>
#include <string>

class ClientUserData;

/// Warns the player before the servers close, a day, four hours, an hour and ten minutes ahead.
class Downtime : public ClientPart {
public:
    Downtime(ClientUserData& user, std::function<void(const std::string&)> warn) : m_user(user), m_warn(std::move(warn))
    {
    }

    void update() override;
    void forget() override { m_levelsTold = 0; }

private:
    ClientUserData& m_user;
    const std::function<void(const std::string&)> m_warn;
    int m_levelsTold = 0;  // 1 a day … 4 ten minutes
};
