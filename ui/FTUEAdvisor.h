#pragma once

#include "client/ClientEnums.h"
#include "model/rules/CityEnums.h"
#include "ui/Advisor.h"

namespace ui {

/// The guide, in a corner of the overlay that holds him: `FTUEAdvisor { objectName: "FTUEAdvisor" }`.
struct FTUEAdvisor : Kind<"told()"> {
    using Kind::Kind;

    struct Message {
        AdvType advisor = AdvType::none;  // none: words only
        Mood mood = Mood::calm;
        Dircs corner = Dircs::None;  // South, NE, SE, SW or NW; any other leaves him where he is
        Text words{};
        Text buttonText{};
        Action button{};                // none: there is no button
        Action afterText{};             // never runs when another message comes before the last letter
        bool shouldAnimateText = true;  // letter by letter, and only then with a button
    };
    void UpdateAndShowAdvisor(const Message& message) const
    {
        set("sprite", GetAdvisorSprite(message.advisor, message.mood));
        using enum Dircs;
        for (const auto corner : {South, NE, SE, SW, NW})
            if (corner == message.corner) set("corner", toInt(corner));
        set("deed", message.button ? message.buttonText : Text());
        onTapped("deedTapped()", message.button);
        on("told()", message.afterText);
        set("reveals", message.shouldAnimateText);
        set("words", message.words);
        ShouldShowAdvisor(true);
        if (get()) QMetaObject::invokeMethod(get(), "say");
    }
    void ShouldShowAdvisor(bool isShown) const { show(isShown); }
};

}
