#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

struct EpochNow;

namespace ui {

/// The world's epoch on the banner of the god's house that leads in glory: `EpochBanner { objectName: "EpochBanner" }`.
struct EpochBanner : Kind<"epoch"> {
    using Kind::Kind;

    /// Sets the action of a tap; without one the banner is only a picture.
    void SetListener(Action listener) const;
    void SetEpochNumber(int epoch) const { set("epoch", epoch); }
    void SetBannerColorToGod(SenateGods god) const;
    /// Shows the round below the epoch's number.
    void SetRoundNumber(int round) const;
    void UpdateToCurrentData(const EpochNow& now) const;
    /// Shows a button that explains the consequences of the world's last round.
    void ShouldShowBtnWorldEnd(bool isShown) const { set("isLastRound", isShown); }
};

}
