#pragma once

#include "client/ClientEnums.h"
#include "ui/Controls.h"
#include "ui/IconNames.h"

namespace ui {

/// An advisor's expression.
enum class Mood { Calm, Pleased, Worried };

inline std::string GetAdvisorSprite(AdvType advisor, Mood mood)
{
    const std::string sprite = GetAdvisorSprite(advisor);
    if (sprite.empty() || mood == Mood::Calm) return sprite;
    return sprite + (mood == Mood::Pleased ? "-pleased" : "-worried");
}

/// An advisor with a text: `Advisor { objectName: "advisor" }`.
struct Advisor : Kind<"buttonTapped()"> {
    using Kind::Kind;
    void setAdvisor(AdvType advisor, Mood mood) const { set("sprite", GetAdvisorSprite(advisor, mood)); }
    void say(const Text& text) const { set("text", text); }
};

}
