#pragma once

#include "base/Lifetime.h"

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

class ClientContext;

/// Asks the download server which client is the newest. Who has an older one can't log in, and is sent back to the
/// login screen when the new one comes out while he plays.
class RuntimeVersionCodeParser {
public:
    explicit RuntimeVersionCodeParser(ClientContext& context) : m_context(context) {}

    /// One of them runs when the server has answered. While it can't be reached, what it said last counts; before its
    /// first word nobody gets in.
    void CheckIfClientCanLogin(std::function<void()> success, std::function<void()> failure);

    /// While playing, as often as you like: it asks every three minutes. `outdated` runs when the player has to leave.
    void CheckIfOutdated(const std::function<void()>& outdated);
    void ResetLastOutOfDateCheck() { m_lastOutOfDateCheck.reset(); }

    /// The last download failed.
    bool connectionError() const { return m_connectionError; }
    bool hasNeverHeard() const { return m_parsedS3File.empty(); }
    bool IsOutOfDate() const;

    /// For builds that are tried out before the server announces them.
    bool skipsComparison = false;

    /// "1.4.12"; what isn't there is 0.
    static std::array<int32_t, 3> GetVersionParts(std::string_view version);
    static std::map<std::string, int32_t, std::less<>> ParseFile(std::string_view text);

private:
    ClientContext& m_context;
    std::map<std::string, int32_t, std::less<>> m_parsedS3File;
    std::optional<int64_t> m_lastOutOfDateCheck;  // by the steady clock, in milliseconds
    bool m_connectionError = false;
    Lifetime m_lifetime;
};
