#pragma once

#include "base/Lifetime.h"
#include "client/Pause.h"

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

class ClientContext;

/// Asks the download server for the newest version of the client. Players with an older one can't log in; if a new one
/// is released while they play, they return to the login screen.
class RuntimeVersionCodeParser {
public:
    explicit RuntimeVersionCodeParser(ClientContext& context) : m_context(context) {}

    /// Asks the server, then calls `success` or `failure`. If the server can't be reached, its last answer counts; if
    /// it has never answered, the login fails.
    void CheckIfClientCanLogin(const Lifetime& owner, std::function<void()> success, std::function<void()> failure);

    /// Call it as often as you like while playing: it asks three minutes after the last question. `outdated` runs when
    /// the player has to leave.
    void CheckIfOutdated(const Lifetime& owner, std::function<void()> outdated);
    /// Makes CheckIfOutdated() wait three minutes before it asks again.
    void ResetLastOutOfDateCheck();

    /// The last download failed.
    bool connectionError() const { return m_connectionError; }
    bool hasNoAnswerYet() const { return m_parsedS3File.empty(); }
    bool IsOutOfDate() const;

    /// For builds that are tested before the server announces their version.
    bool skipsComparison = false;

    /// Splits "1.4.12"; missing parts are 0.
    static std::array<int32_t, 3> GetVersionParts(std::string_view version);
    static std::map<std::string, int32_t, std::less<>> ParseFile(std::string_view text);

private:
    ClientContext& m_context;
    std::map<std::string, int32_t, std::less<>> m_parsedS3File;
    Pause m_pause;  // since the last question
    bool m_connectionError = false;
    Lifetime m_lifetime;
};
