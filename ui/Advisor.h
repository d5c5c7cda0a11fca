#pragma once

#include "client/ClientEnums.h"
#include "ui/Controls.h"
#include "ui/IconNames.h"

namespace ui {

/// How an adviser looks while he speaks.
enum class Mood { calm, pleased, worried };

inline std::string GetAdvisorSprite(AdvType advisor, Mood mood)
{
    const std::string sprite = GetAdvisorSprite(advisor);
    if (sprite.empty() || mood == Mood::calm) return sprite;
    return sprite + (mood == Mood::pleased ? "-pleased" : "-worried");
}

/// An adviser and what he says: `Advisor { objectName: "advisor" }`.
struct Advisor : Kind<"deedTapped()"> {
    using Kind::Kind;
    void setAdvisor(AdvType advisor, Mood mood = Mood::calm) const { set("sprite", GetAdvisorSprite(advisor, mood)); }
    /// `reveals`: letter by letter.
    void say(const Text& words, bool reveals = false) const
    {
        set("reveals", reveals);
        set("words", words);
    }
};

}
