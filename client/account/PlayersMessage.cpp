#include "client/account/PlayersMessage.h"

#include "base/Settings.h"

namespace {

constexpr const char* lastMessage = "cachedProfileSiteMessageDateTime";
constexpr const char* timesShown = "NumTimesShownAfterLoginMessage";
constexpr int64_t logins = 3;

}

bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now)
{
    const bool isNew = settings.number(lastMessage) != writtenAt;
    settings.write(lastMessage, std::to_string(writtenAt));
    if (writtenAt >= now) return false;
    const int64_t shown = isNew ? 0 : settings.number(timesShown);
    if (shown >= logins) return false;
    settings.write(timesShown, std::to_string(shown + 1));
    return true;
}
