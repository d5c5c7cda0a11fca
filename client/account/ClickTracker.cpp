/*
 * Keeps a count of taps and a timer of silence, fed by input and by one call per frame. The count
 * and its time come from the settings at construction and go back there in the destructor; a
 * report in between empties only the members. The timer isn't stored, so each start of the program
 * begins with no silence.
 */
#include "client/account/ClickTracker.h"

#include "base/Clock.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "client/ClientContext.h"
#include "client/world/ServerClock.h"
#include "model/records/AccountRequests.h"

#include <algorithm>
#include <utility>

namespace {

// Settings
constexpr const char* numClicksPref = "NumClicks";
constexpr const char* clicksTimePref = "ClicksDateTime";
constexpr auto kLongestSilence = 30min;  // without a tap or key; afterwards the player counts as away
constexpr auto kLongestFrame = 1s;       // more has passed only if the machine has slept; AwakeClock counts 15 s of it

}

ClickTracker::ClickTracker(ClientContext& context)
    : m_context(context),
      m_numClicks(int32_t(context.settings.number(numClicksPref))),
      m_earlierClicksTime(context.settings.text(clicksTimePref))
{
}

ClickTracker::~ClickTracker()
{
    // The time is empty once a report has taken it; taps counted since then are stored with the
    // time of this exit.
    m_context.settings.writeNumber(numClicksPref, m_numClicks);
    m_context.settings.write(clicksTimePref, m_earlierClicksTime.empty() ? currentTimeText() : m_earlierClicksTime);
}

void ClickTracker::click()
{
    ++m_numClicks;
    m_silence = 0;
}

void ClickTracker::pressKey() { m_silence = 0; }

void ClickTracker::update(bool isInGame)
{
    const int64_t now = m_context.clock.machineMilliseconds();
    // m_lastFrame starts at 0, so the first difference can be huge, too. The limit turns it into
    // 1000 ms, just as it does with a 15 s jump after sleep.
    const int64_t elapsed = std::min(now - m_lastFrame, kLongestFrame / 1ms);
    m_lastFrame = now;
    m_silence = isInGame ? m_silence + elapsed : 0;
}

// The callback is asked only after 1,800,000 ms of silence. The silence goes on growing meanwhile,
// so the player counts as away as soon as the work is saved.
bool ClickTracker::isPlayerAway() const { return m_silence >= kLongestSilence / 1ms && !hasUnsavedWork(); }

ZelcorGameStatsData ClickTracker::takeReport()
{
    ZelcorGameStatsData report;
    report.clicks = std::exchange(m_numClicks, 0);
    // Stays empty until the next start, so later reports of this run carry the present time.
    report.clicks_time = std::exchange(m_earlierClicksTime, {});
    if (report.clicks_time.empty()) report.clicks_time = currentTimeText();
    return report;
}

std::string ClickTracker::currentTimeText() const
{
    constexpr size_t kNumCharacters = 19;  // of "2030-01-31T23:59:59"; fractions of a second follow
    std::string digits = m_context.serverClock.getCurrentSystemTime().toText().substr(0, kNumCharacters);
    // "2030-01-31T23:59:59" becomes "20300131235959".
    std::erase_if(digits, [](char c) { return !isDigit(c); });
    return digits;
}
