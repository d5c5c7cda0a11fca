/*
 * Holds the player's mail, chat and downtime warnings as a child of the canvas, and drives the
 * last two from one timer. A tick first looks for a change of user and only then updates anything.
 */
#include "screens/comms/PlayerComms.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "screens/comms/PnlBottomMessage.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"

namespace {

constexpr double kSecondsOfWarning = 5;
constexpr int kPause = 500;  // milliseconds

}

PlayerComms::PlayerComms(ui::UICanvasManager& canvas)
    : QObject(&canvas), mail(canvas.client.user, canvas.client.deeds, canvas.client.mail),
      chat(canvas.client.user, canvas.client.deeds, canvas.client.shards),
      downtime(canvas.client.user, [&canvas](const std::string& text) {
          canvas.openOnce<PnlBottomMessage>().ShowMessage(ui::escaped(text), kSecondsOfWarning);
      })
{
    connect(&m_clock, &QTimer::timeout, this, [this, &client = canvas.client] {
        // std::exchange() returns the ID from the previous tick and stores the present one. If 5
        // is followed by 8, everything is forgotten once; at the next tick, 8 meets 8. This
        // precedes the return below, so that a change is noticed in the login scene, too.
        if (std::exchange(m_userID, client.user.userID) != client.user.userID)  // nothing of his may meet the next one
            mail.forget(), chat.forget(), downtime.forget();
        if (client.scenes.IsInLoginScene() || !client.serverClock.isSystemTimeValid() || client.game.PlayingShardID <= 0)
            return;
        chat.update();
        downtime.update();
    });
    m_clock.start(kPause);
}

// The canvas must have its PlayerComms already, since findChild() returns null otherwise.
PlayerComms& PlayerComms::of(const ui::UICanvasManager& canvas) { return *canvas.findChild<PlayerComms*>(); }
