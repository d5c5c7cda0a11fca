#include "client/account/PlayersMessage.h"

#include "base/Settings.h"

namespace {

constexpr const char* kLastMessage = "cachedProfileSiteMessageDateTime";
constexpr const char* kTimesShown = "NumTimesShownAfterLoginMessage";
constexpr int64_t kMostTimesShown = 3;

}

bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now)
{
    if (writtenAt >= now) return false;
    const bool isNew = settings.number(kLastMessage) != writtenAt;
    settings.write(kLastMessage, std::to_string(writtenAt));
    const int64_t timesShown = isNew ? 0 : settings.number(kTimesShown);
    if (timesShown >= kMostTimesShown) return false;
    settings.write(kTimesShown, std::to_string(timesShown + 1));
    return true;
}
