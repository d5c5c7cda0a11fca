#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// A field that looks for something, with the hits beneath it.
class Search : public Kind<"asked()"> {
public:
    struct Hit {
        Text text{};
        Text note{};
        Text sprite{};
        Text seal{};  // a player's, in place of the sprite
    };

    using Kind::Kind;

    QString text() const { return value("text").toString(); }
    void setText(const Text& text) const { set("text", text); }
    void setHint(const Text& text) const { set("placeholder", text); }
    /// Said when there is no hit.
    void setNobody(const Text& text) const { set("nobody", text); }

    /// `look` gets a text that is long enough, and answers it by setHits, now or later. `empty` runs when there is too
    /// little left to look for.
    void onAsk(std::function<void(const QString& text)> look, Action empty = {}) const;
    /// Dropped when the player has asked for something else meanwhile.
    void setHits(const QString& askedText, const std::vector<Hit>& hits) const;
    /// There will be no answer.
    void giveUp() const { set("waiting", false); }
    void onPick(std::function<void(int hit)> action) const;
};

}
