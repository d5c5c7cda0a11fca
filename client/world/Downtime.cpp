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
constexpr std::chrono::minutes kAhead[kNumWarnings] = {24h, 4h, 1h, 10min};  // when each warning is due
// If a warning is shown with less time left than this, the next warning is skipped: it would follow too soon.
constexpr std::chrono::minutes kSkipsNextBelow[kNumWarnings] = {270min, 80min, 14min, 0min};

}

void Downtime::update()
{
    ClientContext& context = m_user.context;
    const DateTime now = context.serverClock.getCurrentSystemTime();
    const bool isAnnounced = m_user.downtimeEnd != DateTime();
    if (!isAnnounced || m_user.downtimeEnd < now) return forget();
    const auto timeLeft = m_user.downtimeStart - now;
    if (timeLeft <= kLogoutBefore) {
        if (context.isFightingBattle()) return;  // a battle needs no server; the session ends after it
        const bool areClosed = timeLeft <= 0s;   // for players who log in all the same
        return context.endSession(Loc::General::key_Information(),
                                  areClosed ? Loc::Error::key_DowntimeMessage_ScheduledMaintenance()
                                            : Loc::Error::key_ServerIsDown());
    }

    const DateTime formerStart = std::exchange(m_announcedStart, m_user.downtimeStart);
    const bool isPostponed = m_announcedStart > formerStart + kShortestPostponement;
    if (isPostponed) m_lastWarning = 0;
    const bool isTooEarly = timeLeft > kAhead[0];
    if (isTooEarly) return;
    // Rounded down, so later warnings come up to a minute early.
    const auto minutes = std::chrono::floor<std::chrono::minutes>(timeLeft);
    int warning = 0;
    while (warning < kNumWarnings && minutes <= kAhead[warning]) ++warning;
    if (warning <= m_lastWarning) return;
    m_lastWarning = minutes < kSkipsNextBelow[warning - 1] ? warning + 1 : warning;
    if (minutes < 1min) return warn(Loc::Error::key_ServerIsDown());
    const TimeStyle timeInWords{
        .humanReadable = true, .numSignificantvalues = 3, .ignoreAnyZero = true, .spaceAroundColons = true};
    warn(fill(Loc::Error::key_ServerIsGoingDownInX(), {FormatTimeFromSeconds(minutes / 1s, timeInWords)}));
}
