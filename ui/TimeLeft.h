#pragma once

#include "base/DateTime.h"
#include "loc/Times.h"
#include "ui/Controls.h"

namespace ui {

/// A countdown: `TimeLeft { objectName: "time" }`.
struct TimeLeft : Kind<"until"> {
    using Kind::Kind;
    void setUntil(DateTime moment) const;
    void setSeconds(double secondsLeft) const { set("seconds", secondsLeft); }
    /// Sets the text around the time: "Ready in %1".
    void setSentence(const Text& sentence) const { set("sentence", sentence); }
    void setForm(const TimeStyle& style) const;
    /// Runs once at the end, even if the control was hidden then.
    void onEnd(Action action) const { on("ended()", std::move(action)); }
};

}
