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
    static constexpr const char* kTime = "%1";  // the place of the time in a sentence
    /// Sets the text around the time: "Ready in %1".
    void setSentence(const Text& sentence) const { set("sentence", sentence); }
    void setForm(const TimeStyle& style) const;
    /// Runs once when the time is over. If the control is hidden then, it runs when the control is shown again.
    void onEnd(Action action) const { on("ended()", std::move(action)); }
};

}
