#pragma once

#include "client/account/ChangeLog.h"
#include "client/account/RuntimeVersionCodeParser.h"

#include <QObject>

#include <functional>
#include <string>

namespace ui {
class UICanvasManager;
}

/// What the login needs for longer than its panel is open: the check of the client's version, the change log, the last
/// password, and the messages after a login.
class LoginServices : public QObject {
    Q_OBJECT

public:
    explicit LoginServices(ui::UICanvasManager& canvas);
    static LoginServices& of(const ui::UICanvasManager& canvas);

    /// Shows all messages after a login: what has happened in the player's absence, rewards, news.
    void QueueAfterLoginPanels();

    /// Logs the player out and returns to the login panel.
    void KickToLoginScene();
    /// Returns to the login panel's list of worlds. The account stays logged in.
    void KickToLoginSceneToSwitchWorlds();

    RuntimeVersionCodeParser version;
    ChangeLogDownloader changeLog;
    std::string password;       // of the last login; kept in memory only
    bool hasShownNews = false;  // the news of the web server, on the login panel

private:
    /// Shows what has happened in the player's absence, one message after the other. `first`: index of the first one.
    void showMessageEvents(size_t first);
    void showMakersMessage();
    void showErasureReminder();

    ui::UICanvasManager& m_canvas;
    Lifetime m_lifetime;
};
