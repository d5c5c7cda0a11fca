#pragma once

#include <QLocalServer>

#include <functional>
#include <string>

class QWindow;

/// Start-up problems: the game can't open, or is open already.

/// Shows an error, in a window if the game wasn't started from a terminal. Returns the program's exit code.
int failAtStart(const std::string& sentence);

/// Allows one game for each world's folder. A second start shows the window of the first one.
class OneGame {
public:
    explicit OneGame(const QString& folder);

    /// Returns false if another game is open, after telling it to show its window.
    bool open();
    /// Shows the window whenever the game is started again, including starts before this call.
    void watch(QWindow& window);
    /// Stops answering other starts.
    void close() { m_door.close(); }

private:
    QString m_name;
    QLocalServer m_door;
};
