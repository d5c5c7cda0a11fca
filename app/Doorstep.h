#pragma once

#include <QLocalServer>

#include <functional>
#include <string>

class QWindow;

/// What happens before there is a game: it won't open, or it is open already.

/// Tells why, also to whoever has started the game from his desktop's menu and sees no terminal. Returns the program's
/// answer.
int failAtStart(const std::string& sentence);

/// One game for each world's folder: a second start brings the first one forward.
class OneGame {
public:
    explicit OneGame(const QString& folder);

    /// True when the game that is open there has been told.
    bool hasComeForward() const;
    /// This one is the game from now on.
    void watch(QWindow& window);

private:
    QString m_name;
    QLocalServer m_door;
};
