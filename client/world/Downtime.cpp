#include "client/world/Downtime.h"

#include "client/ClientContext.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"

namespace {

constexpr int64_t kSecondsBeforeTheEnd = 15;
constexpr int kLevels = 4;
constexpr int64_t kMinutes[kLevels] = {1440, 240, 60, 10};
// Minutes below which a warning also replaces the next one, which would follow shortly.
constexpr int64_t kNearTheNext[kLevels] = {270, 80, 14, 0};

}

void Downtime::update()
{
    ClientContext& context = m_user.context;
    const DateTime now = context.serverClock.getCurrentSystemTime();
    if (m_user.downtimeEnd == DateTime::minimum() || m_user.downtimeEnd < now) return forget();
    const int64_t seconds = (m_user.downtimeStart - now) / 1s;
    if (m_user.downtimeStart == DateTime::minimum() || seconds <= kSecondsBeforeTheEnd) {
        if (!context.isPlayingOffline())  // the message stays on the login screen for a player who comes back later
            context.endSession([&context] {
                context.showMessage(Loc::General::key_Information(), Loc::Error::key_ServerIsDown(), [] {});
            });
        return;
    }

    const int64_t minutes = seconds / 60;
    int level = 0;
    while (level < kLevels && minutes <= kMinutes[level]) ++level;
    if (seconds > kMinutes[0] * 60 || level <= m_levelsTold) return;
    m_levelsTold = minutes < kNearTheNext[level - 1] ? level + 1 : level;
    if (minutes < 1) return warn(Loc::Error::key_ServerIsDown());
    const TimeStyle words{
        .humanReadable = true, .numSignificantvalues = 3, .ignoreAnyZero = true, .spaceAroundColons = true};
    std::string left = FormatTimeFromSeconds(minutes * 60, words);
    while (left.ends_with(" ")) left.pop_back();  // since the text continues with a full stop
    warn(fill(Loc::Error::key_ServerIsGoingDownInX(), {left}));
}
