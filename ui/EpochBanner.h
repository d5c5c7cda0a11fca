#pragma once

#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"

struct EpochNow;

namespace ui {

/// The world's epoch on the cloth of the house that leads in glory: `EpochBanner { objectName: "EpochBanner" }`. A
/// handle: copy it freely.
struct EpochBanner : Kind<"epoch"> {
    using Kind::Kind;

    /// Without one it is a picture only.
    void SetListener(Action listener) const;
    void SetEpochNumber(int epoch) const { set("epoch", epoch); }
    void SetBannerColorToGod(SenateGods god) const;
    /// A line below the number; `secondsLeft` below 1 aren't told.
    void SetRoundNumber(int round, int64_t secondsLeft = 0) const;
    void UpdateToCurrentData(const EpochNow& now) const;
    /// In the world's last round its foot leads to what that means.
    void ShouldShowBtnWorldEnd(bool isShown) const { set("ends", isShown); }
};

}
