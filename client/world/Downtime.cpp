#include "client/world/Downtime.h"

#include "client/ClientContext.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"

#include <utility>

namespace {

constexpr auto kLogoutBefore = 15s;           // time until the servers close
constexpr auto kShortestPostponement = 5min;  // smaller changes of the start come from the servers' clocks
constexpr int kNumWarnings = 4;
constexpr int64_t kMinutesAhead[kNumWarnings] = {24 * 60, 4 * 60, 60, 10};  // when each warning is due
// If a warning is shown with fewer minutes left than this, the next warning is skipped: it would follow too soon.
constexpr int64_t kSkipsNextBelow[kNumWarnings] = {270, 80, 14, 0};

}

void Downtime::update()
{
    ClientContext& context = m_user.context;
    const DateTime now = context.serverClock.getCurrentSystemTime();
    const bool isAnnounced = m_user.downtimeEnd != DateTime();
    if (!isAnnounced || m_user.downtimeEnd < now) return forget();
    const int64_t seconds = (m_user.downtimeStart - now) / 1s;
    if (seconds * 1s <= kLogoutBefore) {
        if (context.isFightingBattle()) return;  // a battle needs no server; the session ends after it
        return context.endSession(Loc::General::key_Information(), Loc::Error::key_ServerIsDown());
    }

    const DateTime formerStart = std::exchange(m_announcedStart, m_user.downtimeStart);
    const bool isPostponed = m_announcedStart > formerStart + kShortestPostponement;
    if (isPostponed) m_lastWarning = 0;
    const bool isTooEarly = seconds > kMinutesAhead[0] * 60;
    if (isTooEarly) return;
    const int64_t minutes = seconds / 60;  // rounded down, so later warnings come up to a minute early
    int warning = 0;
    while (warning < kNumWarnings && minutes <= kMinutesAhead[warning]) ++warning;
    if (warning <= m_lastWarning) return;
    m_lastWarning = minutes < kSkipsNextBelow[warning - 1] ? warning + 1 : warning;
    if (minutes < 1) return warn(Loc::Error::key_ServerIsDown());
    const TimeStyle timeInWords{
        .humanReadable = true, .numSignificantvalues = 3, .ignoreAnyZero = true, .spaceAroundColons = true};
    warn(fill(Loc::Error::key_ServerIsGoingDownInX(), {FormatTimeFromSeconds(minutes * 1min / 1s, timeInWords)}));
}
