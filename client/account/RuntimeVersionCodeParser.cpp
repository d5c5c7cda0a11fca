/*
 * Downloads a text of `key=number` lines that names the newest version, and decides whether this
 * client may log in. CheckIfClientCanLogin() asks at once and reports either result;
 * CheckIfOutdated() runs the same check only after a pause and reports only the bad one. The last
 * file that was read stays in force when a later download fails.
 */
#include "client/account/RuntimeVersionCodeParser.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "client/ClientContext.h"
#include "model/records/AccountCommands.h"
#include "net/AccountLine.h"
#include "net/Http.h"

#include <charconv>

namespace {

constexpr auto kBetweenChecks = 3min;

/// Unlike numberIn() this ignores what follows the number, such as the "\r" of a line's end.
int32_t number(std::string_view text)
{
    text = trimmed(text);
    int32_t value = 0;
    // Without leading digits, or with a number too large for int32_t, `value` stays 0; "7b" gives
    // 7.
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

}

std::array<int32_t, 3> RuntimeVersionCodeParser::GetVersionParts(std::string_view version)
{
    const auto numbers = split(version, '.');
    return {number(valueAt(numbers, 0)), number(valueAt(numbers, 1)), number(valueAt(numbers, 2))};
}

std::map<std::string, int32_t, std::less<>> RuntimeVersionCodeParser::ParseFile(std::string_view text)
{
    std::map<std::string, int32_t, std::less<>> values;
    for (const std::string_view line : split(text, '\n')) {
        const size_t equals = line.find('=');
        if (equals == line.npos) continue;
        // If a key occurs twice, the last line wins. The key isn't trimmed, so a space before the
        // "=" would become part of it.
        values[std::string(line.substr(0, equals))] = number(line.substr(equals + 1));
    }
    return values;
}

bool RuntimeVersionCodeParser::IsOutOfDate() const
{
    std::array<int32_t, 3> newest{};
    for (size_t i = 0; i < newest.size(); ++i) {
        const auto* value = findIn(m_parsedS3File, kVersionKeys[i]);
        if (!value) return true;  // no login while the newest version is unknown
        newest[i] = *value;
    }
    // Parts are compared as numbers from the left: 1.10.0 isn't older than 1.9.5, although it
    // would be as text.
    const auto ownVersion = GetVersionParts(m_context.accounts.clientVersion);
    // A client without a version is a development build.
    return ownVersion != std::array<int32_t, 3>{} && ownVersion < newest;
}

void RuntimeVersionCodeParser::CheckIfClientCanLogin(const Lifetime& owner, std::function<void()> success,
                                                     std::function<void()> failure)
{
    // The pause starts with the request, not with its answer, so a slow answer doesn't let
    // CheckIfOutdated() send another one at every call.
    m_pause.begin(m_context.clock);
    const std::string url = m_context.accounts.generalProfilePublicAddress + kVersionFile;
    const auto use = m_lifetime.guard([this, success = owner.guard(std::move(success)),
                                       failure = owner.guard(std::move(failure))](const HttpAnswer& answer) {
        // Set before the callbacks run, so that it already describes this answer when they do.
        m_connectionError = !answer.isGood();
        if (answer.isGood()) m_parsedS3File = ParseFile(answer.body);
        // After a failed download the earlier file decides. If none has been read yet, its keys
        // are missing and the login is refused, unless the comparison is skipped.
        const bool canLogIn = skipsComparison || !IsOutOfDate();
        if (canLogIn) success();
        else failure();
    });
    // The player waits, and the first answer may have been lost.
    m_context.http.send({.url = url, .longestSilence = kFirstSilence},
                        m_lifetime.guard([this, url, use](const HttpAnswer& answer) {
                            // An answer with a status is used at once, even an error page. Status
                            // 0 leads to a single further request, whose result is final.
                            if (answer.status != 0) use(answer);
                            else m_context.http.get(url, use);
                        }));
}

void RuntimeVersionCodeParser::CheckIfOutdated(const Lifetime& owner, std::function<void()> outdated)
{
    // Only asks whether the pause is over; the check itself restarts it, so frequent calls are
    // cheap.
    if (m_pause.isOver(m_context.clock, kBetweenChecks)) CheckIfClientCanLogin(owner, {}, std::move(outdated));
}

// Makes CheckIfOutdated() wait the full three minutes again, without sending a request.
void RuntimeVersionCodeParser::ResetLastOutOfDateCheck() { m_pause.begin(m_context.clock); }
