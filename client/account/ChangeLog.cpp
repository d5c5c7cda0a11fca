#include "client/account/ChangeLog.h"

#include "base/Clock.h"
#include "client/ClientContext.h"
#include "client/account/Release.h"
#include "loc/LocalizationManager.h"
#include "net/AccountLine.h"
#include "net/Http.h"

#include <algorithm>

std::optional<ClientDataText> ChangeLog::ImportChangeLogJson(std::string_view text, std::string_view language)
{
    ClientData data{.currentLang = std::string(language)};
    if (!fromJson(text, data)) return {};
    const auto isIn = [](const std::string& code) {
        return [&code](const ClientDataText& language) { return language.ISOCode == code; };
    };
    auto shown = std::ranges::find_if(data.langs, isIn(data.currentLang));
    if (shown == data.langs.end()) {
        const auto last = std::find_if(data.langs.rbegin(), data.langs.rend(), isIn("en"));
        if (last == data.langs.rend()) return {};
        shown = last.base() - 1;
    }
    const auto lay = [](std::string& text, const std::optional<std::string>& over) { text = over.value_or(text); };
    lay(shown->Version, data.Version);
    lay(shown->Additions, data.Additions);
    lay(shown->Changes, data.Changes);
    lay(shown->Fixes, data.Fixes);
    lay(shown->Extra, data.Extra);
    lay(shown->NewsFeed, data.NewsFeed);
    return *shown;
}

std::string ChangeLog::releaseFolder(const std::string& downloadServer)
{
    const std::string published = releaseServer();
    return published.empty() ? downloadServer + "/ZelcorQXJ/" : published;
}

void ChangeLogDownloader::update(std::function<void()> done)
{
    constexpr int64_t kMinute = 60'000;
    const int64_t now = m_context.clock.milliseconds();
    const int64_t interval = m_count < 60 ? kMinute : 5 * kMinute;
    if (m_isRunning || (m_lastStart && now - *m_lastStart < interval)) return;
    m_isRunning = true;
    m_lastStart = now;
    ++m_count;
    m_context.http.get(ChangeLog::releaseFolder(m_context.accounts.generalProfilePublicAddress) + "changelog.json",
                       [this, watch = m_lifetime.watch(), done = std::move(done)](const HttpAnswer& answer) {
                           if (watch.isOver()) return;
                           m_isRunning = false;
                           // A failed download or an error page doesn't replace the last change log.
                           if (auto log = answer.isGood() ? ChangeLog::ImportChangeLogJson(
                                                                answer.body, LocalizationManager::CurrentLanguageCode())
                                                          : std::nullopt)
                               m_latest = std::move(log);
                           if (done) done();
                       });
}
