#pragma once

#include "client/account/ChangeLog.h"
#include "client/account/RuntimeVersionCodeParser.h"

#include <QObject>

#include <functional>
#include <string>

namespace ui {
class UICanvasManager;
}

/// What outlives the login screen: the watch over the client's version, the change log, the last password, and what is
/// shown after a login.
class FrontDoor : public QObject {
    Q_OBJECT

public:
    explicit FrontDoor(ui::UICanvasManager& canvas);
    static FrontDoor& of(const ui::UICanvasManager& canvas);

    /// The player is in his city now: what happened while he was away, rewards, news.
    void QueueAfterLoginPanels();

    /// Back to the login screen, logged out or with another world to choose.
    void KickToLoginScene();
    void KickToLoginSceneToSwitchWorlds();

    RuntimeVersionCodeParser version;
    ChangeLogDownloader changeLog;
    std::string password;  // only as long as the program runs
    bool hasShownNews = false;

private:
    void showMessageEvents(size_t from);
    void showPlayersMessage();
    void remindOfErasure();

    ui::UICanvasManager& m_canvas;
    Lifetime m_lifetime;
};
