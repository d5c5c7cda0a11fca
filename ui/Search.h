#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// A text field for searching, with a list of hits below.
class Search : public Kind<"asked()"> {
public:
    struct Hit {
        Text text;
        Text note;
        Text sprite;
        Text seal;  // a player's seal, shown instead of the sprite
    };

    using Kind::Kind;

    /// Returns the text to search for, without the blank that phones add to a suggested word.
    QString text() const { return value("text").toString().trimmed(); }
    void setText(const Text& text) const { set("text", text); }
    /// Sets the text that is shown while the field is empty.
    void setHint(const Text& text) const { set("placeholderText", text); }
    /// Sets the text for a search without hits.
    void setNoHitsText(const Text& text) const { set("noHitsText", text); }

    /// `startSearch` is called with texts that are long enough, and answers by setHits, at once or later. `onEmptied`
    /// is called when the text has become empty or too short to search for.
    void onAsk(std::function<void(const QString& text)> startSearch, Action onEmptied = {}) const;
    /// Shows the hits, unless the player has changed the text meanwhile.
    void setHits(const QString& askedText, const std::vector<Hit>& hits) const;
    /// Stops waiting for an answer.
    void stopWaiting() const { set("waiting", false); }
    void onChoose(std::function<void(int hit)> action) const;
};

}
