#include "client/account/ChangeLog.h"

#include "base/Clock.h"
#include "client/ClientContext.h"
#include "net/AccountLine.h"
#include "net/Http.h"

std::optional<ClientDataText> ChangeLog::ImportChangeLogJson(std::string_view text)
{
    ClientData data;
    if (!fromJson(text, data)) return {};
    for (const ClientDataText& language : data.langs)
        if (language.ISOCode == data.currentLang) return language;
    for (auto language = data.langs.rbegin(); language != data.langs.rend(); ++language)
        if (language->ISOCode == "en") return *language;
    return {};
}

void ChangeLogDownloader::update(std::function<void()> done)
{
    constexpr int64_t minute = 60'000;
    const int64_t now = m_context.clock.milliseconds();
    const int64_t interval = m_count < 60 ? minute : 5 * minute;
    if (m_isRunning || (m_lastStart && now - *m_lastStart < interval)) return;
    m_isRunning = true;
    m_lastStart = now;
    ++m_count;
    m_context.http.get(m_context.accounts.generalProfilePublicAddress + "/ZelcorQXJ/changelog.json",
                       [this, watch = m_lifetime.watch(), done = std::move(done)](const HttpAnswer& answer) {
                           if (watch.isOver()) return;
                           m_isRunning = false;
                           // An error page is no change log, and what was read before stays.
                           if (auto log = answer.isGood() ? ChangeLog::ImportChangeLogJson(answer.body) : std::nullopt)
                               m_latest = std::move(log);
                           if (done) done();
                       });
}
