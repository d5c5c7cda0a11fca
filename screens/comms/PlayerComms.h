#pragma once

#include "client/comms/CityChat.h"
#include "client/comms/LetterBox.h"
#include "client/world/Downtime.h"

#include <QObject>
#include <QTimer>

namespace ui {
class UICanvasManager;
}

/// What reaches the player from others: letters, the talk of his city, warnings of those who run the servers. It lives
/// as long as the canvas.
class PlayerComms : public QObject {
    Q_OBJECT
public:
    explicit PlayerComms(ui::UICanvasManager& canvas);
    static PlayerComms& of(const ui::UICanvasManager& canvas);

    LetterBox mail;
    CityChat chat;
    Downtime downtime;

private:
    QTimer m_clock;
    int64_t m_userID = 0;  // whose words these are
    Lifetime m_lifetime;
};
