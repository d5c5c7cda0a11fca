#pragma once

#include "ui/Text.h"

#include <QObject>
#include <QStringList>

#include <deque>
#include <map>
#include <utility>

namespace ui {

class UICanvasManager;

/// Messages about events that the player hasn't caused. They wait while a page covers the map, where the player could
/// miss them or close them unread, and while a message about the player's own action is shown.
class News : public QObject {
public:
    explicit News(UICanvasManager& canvas);

    /// Shows a short message, which disappears by itself. A line that is waiting already isn't repeated.
    void tell(const Text& note);
    /// Does the same with one line about the city on the screen. If the player leaves the city first, it isn't shown.
    void tellOfCity(const Text& note);
    /// Shows a message that the player has to close. Several are shown one after the other.
    void announce(const Text& heading, const Text& message);
    /// Called when the reason for waiting may have ended.
    void showNext();
    /// Removes all waiting messages; called when the player leaves the game.
    void forget();

private:
    /// Leaves out the notes about a city that the player has left.
    Text withoutOtherCities(QStringList notes) const;

    UICanvasManager& m_canvas;
    std::deque<std::pair<Text, Text>> m_announcements;  // heading and message
    QStringList m_notes;                                // single lines
    // The city that each note is about. Kept after the note was shown, since the tooltip returns notes that weren't
    // read.
    std::map<Text, int64_t> m_citiesOfNotes;
};

}
