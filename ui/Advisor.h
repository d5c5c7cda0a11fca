#pragma once

#include "client/ClientEnums.h"
#include "ui/Controls.h"
#include "ui/IconNames.h"

namespace ui {

/// An adviser and what he says: `Advisor { objectName: "advisor" }`.
struct Advisor : Kind<"deedTapped()"> {
    using Kind::Kind;
    void setAdvisor(AdvType advisor, const Text& name = {}) const
    {
        set("sprite", Text(GetAdvisorSprite(advisor)));
        set("name", name);
    }
    /// `reveals`: letter by letter.
    void say(const Text& words, bool reveals = false) const
    {
        set("reveals", reveals);
        set("words", words);
    }
    void setDeed(const Text& text, Action action) const
    {
        set("deed", text);
        on("deedTapped()", [action = std::move(action), advisor = *this] {
            playClick(advisor);
            if (action) action();
        });
    }
};

}
