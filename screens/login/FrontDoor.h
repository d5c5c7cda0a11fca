#pragma once

#include "client/account/ChangeLog.h"
#include "client/account/RuntimeVersionCodeParser.h"

#include <QObject>

#include <functional>
#include <string>

namespace ui {
class UICanvasManager;
}

/// What outlives the login panel: the check of the client's version, the change log, the last password, and the
/// messages after a login.
class FrontDoor : public QObject {
    Q_OBJECT

public:
    explicit FrontDoor(ui::UICanvasManager& canvas);
    static FrontDoor& of(const ui::UICanvasManager& canvas);

    /// Shows all messages after a login: what has happened in the player's absence, rewards, news.
    void QueueAfterLoginPanels();

    /// Returns to the login panel. The first one logs the player out, the second one lets the player choose another
    /// world.
    void KickToLoginScene();
    void KickToLoginSceneToSwitchWorlds();

    RuntimeVersionCodeParser version;
    ChangeLogDownloader changeLog;
    std::string password;  // kept in memory only
    bool hasShownNews = false;

private:
    void showMessageEvents(size_t from);
    void showMessageForPlayer();
    void showErasureReminder();

    ui::UICanvasManager& m_canvas;
    Lifetime m_lifetime;
};
