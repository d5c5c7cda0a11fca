#pragma once

#include "ui/Controls.h"

namespace ui {

/// What a card tells of itself.
struct CardLook {
    Text picture;  // of the sheet of cards
    Text name;
    int tier = 1;
    Text effect{};     // "+25 %"
    Text time{};       // "8 h"
    Text commodity{};  // what it is about
};

/// A game card: `BehaviourCard { objectName: "card" }`, in Tiles by its record.
struct BehaviourCard : Kind<"turnTime"> {
    using Kind::Kind;
    void show(const CardLook& look) const
    {
        set("picture", look.picture);
        set("name", look.name);
        set("tier", look.tier);
        set("effect", look.effect);
        set("time", look.time);
        set("commodity", look.commodity);
    }
    /// How many he has; 0 fades it. Below 0 no number is shown: -1 to compare cards, -2 to look at one, -3 for one that
    /// he hasn't and may buy.
    void SetAmount(int count) const { set("count", count); }
    /// Below the name: a sentence, or the time that is left.
    void SetDescription(const Text& text) const { set("note", text); }
    /// On a ribbon at its foot; an empty text hides it.
    void SetBottomMessage(const Text& text) const { set("message", text); }
    /// A band with the reason; an empty text opens it.
    void lock(const Text& reason) const { set("reason", reason); }
    void onClick(Action action) const { onTapped("clicked()", std::move(action)); }

    // The game doesn't use these yet.
    /// In card points; an empty text hides it.
    void ShowCardPointCost(const Text& cost) const { set("cost", cost); }
    void FlipCardUp(double seconds = 0.5) const
    {
        set("turnTime", int(seconds * 1000));
        set("faceDown", false);
    }
};

}
