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

    /// False when another game is open there; it has been told. Else this one is the game from now on.
    bool open();
    /// Whoever comes brings it forward, also if he has come before it was there.
    void watch(QWindow& window);
    /// Nobody waits for it any longer.
    void close() { m_door.close(); }

private:
    QString m_name;
    QLocalServer m_door;
};
