#pragma once

#include "base/Lifetime.h"
#include "base/Record.h"

#include <functional>

class ClientContext;

// clang-format off

/// A release in one language. The texts may hold line breaks and the game's text tags.
RECORD(ClientDataText, Record,
    (std::string, ISOCode, "en"),
    (std::string, Version),
    (std::string, Additions),
    (std::string, Changes),
    (std::string, Fixes),
    (std::string, Extra),
    (std::string, NewsFeed))

/// Texts beside `langs` hold for the language that is shown.
RECORD(ClientData, Record,
    (DateTime, date),
    (std::vector<ClientDataText>, langs),
    (std::string, currentLang, "en"),
    (std::optional<std::string>, Version),
    (std::optional<std::string>, Additions),
    (std::optional<std::string>, Changes),
    (std::optional<std::string>, Fixes),
    (std::optional<std::string>, Extra),
    (std::optional<std::string>, NewsFeed))

// clang-format on

/// What is new in a release: "changelog.json" of the download server.
class ChangeLog {
public:
    /// In the language that the text itself names, else in the given one. None when it is no change log, or has nothing
    /// for that language and nothing in English.
    static std::optional<ClientDataText> ImportChangeLogJson(std::string_view text, std::string_view language = "en");
    /// Where a release's files lie: where they are published, or in the download server's own folder.
    static std::string releaseFolder(const std::string& downloadServer);
};

/// Fetches the change log for the login screen, and again while that is open.
class ChangeLogDownloader {
public:
    explicit ChangeLogDownloader(ClientContext& context) : m_context(context) {}

    /// Only the first time, or when a minute has passed; after an hour on the login screen, five minutes. `done` hears
    /// of each download that ends.
    void update(std::function<void()> done);

    /// The last one that could be read; none before.
    const std::optional<ClientDataText>& latest() const { return m_latest; }

private:
    ClientContext& m_context;
    std::optional<ClientDataText> m_latest;
    std::optional<int64_t> m_lastStart;  // by the steady clock, in milliseconds
    int m_count = 0;
    bool m_isRunning = false;
    Lifetime m_lifetime;
};
