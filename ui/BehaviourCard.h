#pragma once

#include "ui/CardRow.h"
#include "ui/Controls.h"

namespace ui {

/// A game card: `BehaviourCard { objectName: "card" }`. In lists, StoreCard.qml fills it from a CardRow.
struct BehaviourCard : Kind<"turnTime"> {
    using Kind::Kind;
    void show(const CardRow& card) const
    {
        set("sprite", card.sprite);
        set("name", card.name);
        set("tier", card.tier);
        set("effect", card.effect);
        set("time", card.time);
        set("commodity", card.commodity);
    }
    /// Shows how many of this card the player has; 0 fades the card. Values below 0, such as kNoCount, hide the
    /// number.
    void SetAmount(int count) const { set("count", count); }
    /// Shows a text below the name: a sentence, or the time left.
    void SetDescription(const Text& text) const { set("note", text); }
    /// Shows a text on a ribbon at the foot; an empty text hides the ribbon.
    void SetBottomMessage(const Text& text) const { set("message", text); }
    /// Shows a band with the reason why the card can't be used; an empty text removes it.
    void lock(const Text& reason) const { set("reason", reason); }

    // Unused part of the agreed interface:
    /// Shows the price in card points; an empty text hides it.
    void ShowCardPointCost(const Text& cost) const { set("cost", cost); }
    void FlipCardUp(Seconds duration = 0.5s) const
    {
        set("turnTime", int(duration / 1ms));
        set("faceDown", false);
    }
};

}
