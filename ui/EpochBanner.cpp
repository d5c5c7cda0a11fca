#include "ui/EpochBanner.h"

#include "client/epochs/EpochNow.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "ui/Colours.h"

namespace ui {

void EpochBanner::SetListener(Action listener) const
{
    enable(bool(listener));
    if (listener) Button(*this).onClick(std::move(listener));
}

void EpochBanner::SetBannerColorToGod(SenateGods god) const
{
    using enum SenateGods;
    const bool isDark = god == Ceres || god == Mars || god == Neptune || god == Jupiter;
    set("colour", god == none ? QColor(Qt::white) : GetGodColor(god));
    set("textColour", QColor(isDark ? Qt::white : Qt::black));
}

void EpochBanner::SetRoundNumber(int round, int64_t secondsLeft) const
{
    std::string text = Loc::General::key_Round() + " " + std::to_string(round);
    if (secondsLeft > 0) text += "\n" + FormatTimeFromSeconds(secondsLeft, kClock);
    set("roundText", text);
}

void EpochBanner::UpdateToCurrentData(const EpochNow& now) const
{
    SetEpochNumber(now.epoch);
    SetBannerColorToGod(now.leader);
}

}
