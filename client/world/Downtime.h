#pragma once

#include "base/DateTime.h"
#include "client/ClientPart.h"

#include <functional>
#include <string>

class ClientUserData;

/// Warns the player before the servers close: a day, four hours, an hour and ten minutes in advance.
class Downtime : public ClientPart {
public:
    explicit Downtime(ClientUserData& user) : m_user(user) {}

    /// Shows a warning; set by the display.
    std::function<void(const std::string& text)> warn = [](const std::string&) {};

    void update() override;
    void forget() override { m_lastWarning = 0; }

private:
    ClientUserData& m_user;
    int m_lastWarning = 0;      // 1 = a day ahead … 4 = ten minutes; 0 = none yet
    DateTime m_announcedStart;  // of the next downtime, to notice when it is postponed
};
