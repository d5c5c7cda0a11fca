#pragma once

#include "base/Find.h"
#include "client/ClientEnums.h"
#include "model/rules/CityEnums.h"
#include "ui/Advisor.h"

#include <array>

namespace ui {

/// The tutorial's guide in a corner of the screen: `FTUEAdvisor { objectName: "FTUEAdvisor" }`.
struct FTUEAdvisor : Kind<"finished()"> {
    using Kind::Kind;

    struct Message {
        AdvType advisor = AdvType::none;  // none: only a text
        Mood mood = Mood::Calm;
        Dircs corner = Dircs::None;  // South, NE, SE, SW or NW; others keep the last place
        Text text;
        Text buttonText;
        Action button;                  // if empty, there is no button
        Action afterText;               // doesn't run if another message replaces this one before it is complete
        bool shouldAnimateText = true;  // letter by letter, then the button; false: at once, and no button
    };
    void UpdateAndShowAdvisor(const Message& message) const
    {
        set("sprite", GetAdvisorSprite(message.advisor, message.mood));
        using enum Dircs;
        if (contains(std::array{South, NE, SE, SW, NW}, message.corner)) set("corner", toInt(message.corner));
        set("buttonText", message.button ? message.buttonText : Text());
        onTapped("buttonTapped()", message.button);
        on("finished()", message.afterText);
        set("reveals", message.shouldAnimateText);
        set("text", message.text);
        ShouldShowAdvisor(true);
        call("restart");
    }
    void ShouldShowAdvisor(bool isShown) const { show(isShown); }
};

}
