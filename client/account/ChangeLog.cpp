/*
 * Picks one language's release notes out of a JSON text, and downloads that text at intervals. The
 * downloader keeps the raw text instead of the parsed notes, so latest() follows a change of
 * language without another download. A new text replaces the stored one only if the same parser
 * can get notes out of it.
 */
#include "client/account/ChangeLog.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/account/Release.h"
#include "loc/LocalizationManager.h"
#include "model/records/AccountCommands.h"
#include "net/AccountLine.h"
#include "net/Http.h"

std::optional<ClientDataText> ChangeLog::ImportChangeLogJson(std::string_view text, std::string_view language)
{
    // Set before parsing, so that a `currentLang` in the text overwrites the caller's language.
    ClientData data{.currentLang = std::string(language)};
    if (!fromJson(text, data)) return {};
    auto* notes = findIn(data.langs, data.currentLang, &ClientDataText::ISOCode);
    // Without notes in this language, the last English ones are shown.
    if (!notes) notes = findIn(data.langs | std::views::reverse, std::string_view("en"), &ClientDataText::ISOCode);
    if (!notes) return {};
    // An empty replacement still counts as given and clears the note; only an absent one keeps it.
    const auto replaceIfGiven = [](std::string& note, const std::optional<std::string>& replacement) {
        note = replacement.value_or(note);
    };
    replaceIfGiven(notes->Version, data.Version);
    replaceIfGiven(notes->Additions, data.Additions);
    replaceIfGiven(notes->Changes, data.Changes);
    replaceIfGiven(notes->Fixes, data.Fixes);
    replaceIfGiven(notes->Extra, data.Extra);
    replaceIfGiven(notes->NewsFeed, data.NewsFeed);
    return *notes;
}

std::string ChangeLog::releaseFolder(const std::string& downloadServer)
{
    // releaseServer() ends a published address with "/", so a file name can be appended directly.
    const std::string published = releaseServer();
    return published.empty() ? downloadServer + kReleaseFolder : published;
}

void ChangeLogDownloader::update(const Lifetime& owner, std::function<void()> then)
{
    constexpr int kFrequentDownloads = 60;
    // Counts the requests begun, failed ones included: the 60th comes a minute after the 59th, the
    // 61st five minutes after the 60th.
    const auto interval = m_numDownloads < kFrequentDownloads ? 1min : 5min;
    // The flag is tested first, so that calls during a download don't restart the pause.
    if (m_isAsking || !m_pause.restartIfOver(m_context.clock, interval)) return;
    m_isAsking = true;
    ++m_numDownloads;
    m_context.http.get(ChangeLog::releaseFolder(m_context.accounts.generalProfilePublicAddress) + kChangeLogFile,
                       m_lifetime.guard([this, then = owner.guard(std::move(then))](const HttpAnswer& answer) {
                           // Cleared after a failure as well; otherwise no further download would
                           // ever start.
                           m_isAsking = false;
                           // A failed download or an error page doesn't replace the last change log.
                           if (answer.isGood() && ChangeLog::ImportChangeLogJson(answer.body)) m_text = answer.body;
                           // Runs after m_text is set, so that it can call latest(), and also when
                           // the old text was kept.
                           then();
                       }));
}

std::optional<ClientDataText> ChangeLogDownloader::latest() const
{
    return ChangeLog::ImportChangeLogJson(m_text, LocalizationManager::CurrentLanguageCode());
}
