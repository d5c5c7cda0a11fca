#pragma once

#include "base/Lifetime.h"
#include "base/Record.h"
#include "client/Pause.h"

#include <functional>

class ClientContext;

// clang-format off

/// The notes of a release in one language. Texts may contain line breaks and the game's text tags.
RECORD(ClientDataText, Record,
    (std::string, ISOCode, "en"),
    (std::string, Version),
    (std::string, Additions),
    (std::string, Changes),
    (std::string, Fixes),
    (std::string, Extra),
    (std::string, NewsFeed))

/// Texts beside `langs` replace those of the language that is shown.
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
    /// Returns the notes in the language that `text` names as `currentLang`, or in `language` if it names none. If that
    /// language is missing, returns the English notes. Returns none if these are missing, too, or `text` can't be read.
    static std::optional<ClientDataText> ImportChangeLogJson(std::string_view text, std::string_view language = "en");
    /// The address of the released files: releaseServer(), or a folder of the download server if there is none.
    static std::string releaseFolder(const std::string& downloadServer);
};

/// Fetches the change log for the login screen and keeps it up to date there.
class ChangeLogDownloader {
public:
    explicit ChangeLogDownloader(ClientContext& context) : m_context(context) {}

    /// Call it as often as you like: it downloads once a minute, and every five minutes after the first sixty
    /// downloads. `then` runs after each download.
    void update(const Lifetime& owner, std::function<void()> then);

    /// Returns the last change log that could be read, in the present language; none before the first one.
    std::optional<ClientDataText> latest() const;

private:
    ClientContext& m_context;
    std::string m_text;  // the file; empty before the first download
    Pause m_pause;       // between two downloads
    int m_numDownloads = 0;
    bool m_isAsking = false;
    Lifetime m_lifetime;
};
