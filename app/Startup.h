#pragma once

#include <QLocalServer>

#include <functional>
#include <string>

class QWindow;

// Problems at the start: the game can't open, or is open already.

/// Shows an error, in a window if the game wasn't started from a terminal. Returns the program's exit code.
int failAtStart(const std::string& sentence);

/// Allows one game for each world's folder. A second start shows the window of the first one.
class SingleInstance {
public:
    explicit SingleInstance(const QString& folder);

    /// Returns false if another game is open, after telling it to show its window.
    bool acquire();
    /// Shows the window whenever the game is started again, including starts before this call.
    void showOnRestart(QWindow& window);
    /// Stops answering other starts.
    void release() { m_server.close(); }

private:
    QString m_name;
    QLocalServer m_server;
};
