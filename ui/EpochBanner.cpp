#include "ui/EpochBanner.h"

#include "client/epochs/EpochNow.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "ui/Colours.h"

namespace ui {

void EpochBanner::SetListener(Action listener) const
{
    enable(bool(listener));
    onTapped("clicked()", std::move(listener));
}

void EpochBanner::SetBannerColorToGod(SenateGods god) const
{
    const QColor colour = god == SenateGods::none ? QColor(Qt::white) : GetGodColor(god);
    set("colour", colour);
    set("textColour", QColor(colour.lightnessF() > 0.6 ? Qt::black : Qt::white));
}

void EpochBanner::SetRoundNumber(int round) const
{
    set("roundText", fill(Loc::General::key_Round(), {std::to_string(round)}));
}

void EpochBanner::UpdateToCurrentData(const EpochNow& now) const
{
    SetEpochNumber(now.epoch);
    SetBannerColorToGod(now.leader);
}

}
