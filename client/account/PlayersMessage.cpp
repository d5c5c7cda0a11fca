/*
 * Limits a dated message to three showings by keeping its date and a counter in the settings.
 */
#include "client/account/PlayersMessage.h"

#include "base/Settings.h"

namespace {

constexpr int64_t kMaxTimesShown = 3;

}

bool isPlayersMessageDue(Settings& settings, int64_t writtenAt, int64_t now)
{
    if (writtenAt >= now) return false;
    // Compared before the next line overwrites the stored date; the other way round, no message
    // would ever look new.
    const bool isNew = settings.number(kDateOfMessage) != writtenAt;
    settings.writeNumber(kDateOfMessage, writtenAt);
    // A new message ignores its predecessor's counter. Successive calls read 0, 1 and 2 and return
    // true; the fourth reads 3 and returns false.
    const int64_t timesShown = isNew ? 0 : settings.number(kTimesMessageShown);
    if (timesShown >= kMaxTimesShown) return false;
    settings.writeNumber(kTimesMessageShown, timesShown + 1);
    return true;
}
