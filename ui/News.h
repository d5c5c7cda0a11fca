#pragma once

#include "ui/Text.h"

#include <QObject>

#include <deque>
#include <utility>

namespace ui {

class UICanvasManager;

/// What happens without the player's doing. It waits while a page lies over the map: busy there, he would miss it or
/// put it away unread. It also waits for a word that answers him, such as why his deed was refused.
class News : public QObject {
public:
    explicit News(UICanvasManager& canvas);

    /// A line that goes by itself.
    void tell(const Text& note);
    /// Something to read and put away; one after another.
    void announce(const Text& heading, const Text& message);
    /// Something that it may have waited for is over.
    void goOn();
    /// He leaves the game: what still waits was his alone.
    void forget();

private:
    UICanvasManager& m_canvas;
    std::deque<std::pair<Text, Text>> m_windows;
    Text m_notes;
};

}
