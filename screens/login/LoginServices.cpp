/*
 * Runs what has to outlast the login panel: it ends the session of an outdated client, returns the
 * player to the login scene, and shows the messages after a login. City news trigger the version
 * check during play. After a login, QueueAfterLoginPanels() starts the messages in order; the
 * makers' message and the deletion reminder wait for answers from servers and can therefore appear
 * later than the rest. Callbacks are tied to m_lifetime or to a panel's button.
 */
#include "screens/login/LoginServices.h"

#include "base/Version.h"
#include "client/Client.h"
#include "client/Notices.h"
#include "client/account/AccountSession.h"
#include "client/account/PlayersMessage.h"
#include "client/city/CityOwnership.h"
#include "client/comms/MessageEvents.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "model/records/AccountCommands.h"
#include "net/AccountLine.h"
#include "net/Http.h"
#include "screens/login/PnlAfterLoginAdminMessage.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Login.h"
#include "ui/ways/Store.h"

#include <QCoreApplication>

LoginServices::LoginServices(ui::UICanvasManager& canvas)
    : QObject(&canvas),
      version(canvas.client),
      changeLog(canvas.client),
      m_canvas(canvas)
{
    const QStringList arguments = QCoreApplication::arguments();
    const qsizetype index = arguments.indexOf(QString("-") + kAnyVersionOption);
    // The value is the argument after the option: with "-option 1" at indexes 1 and 2, value(2) is
    // "1" and the comparison is skipped. If the option comes last, value() returns an empty
    // string, which counts as off.
    version.skipsComparison = index >= 0 && arguments.value(index + 1) == "1";

    // The city's news come every few seconds; CheckIfOutdated() asks the server less often.
    canvas.client.notices.listen(Topic::City, m_lifetime, [this] {
        // In the login scene, PnlLogin checks the version itself before each login.
        if (m_canvas.client.scenes.IsInLoginScene()) return;
        // The session ends only after a battle that is being fought, which would be lost otherwise.
        version.CheckIfOutdated(m_lifetime, [this] {
            m_canvas.client.endSession([this] {
                ui::ShowError(m_canvas,
                              version.connectionError() ? Loc::Error::key_ProblemsConnectingToGameServers()
                                                        : Loc::Error::key_ClientVersionOutOfSyncPleaseUpdate(),
                              ui::NotePlace::MiddleOfScreen);
            });
        });
    });
}

// Finds the object because the constructor makes it a child of the canvas. The canvas must already
// have its LoginServices, since the result is dereferenced without a check.
LoginServices& LoginServices::of(const ui::UICanvasManager& canvas) { return *canvas.findChild<LoginServices*>(); }

void LoginServices::KickToLoginScene()
{
    // Must come before the scene opens: a new PnlLogin that finds the account logged in loads the
    // list of worlds instead of staying at the form.
    m_canvas.client.logOut();
    m_canvas.client.scenes.OpenLoginScene(/*force=*/true);
}

void LoginServices::KickToLoginSceneToSwitchWorlds()
{
    m_canvas.client.leaveWorld();
    // Forced because PnlLogin::reopen() calls this while the login scene is already open, and
    // needs a new panel there.
    m_canvas.client.scenes.OpenLoginScene(/*force=*/true);
}

void LoginServices::QueueAfterLoginPanels()
{
    Client& client = m_canvas.client;
    // The guide opens instead. The messages follow at a later login.
    if (client.game.isOnFeedInWorld() && !client.user.tutorial.IsTutorialFinished()) return;
    const auto& store = m_canvas.to<ui::ways::Store>();
    if (client.user.cities.isUserShard(client.game.PlayingShardID)) client.cityOwnership.showEvictionWarnings();
    showMessageEvents(0);
    if (client.user.hasEpochRewardToClaim && client.user.isWorldEnded)
        m_canvas.to<ui::ways::Epochs>().OpenRewardsPanelForEndOfWorld();
    if (client.user.tutorial.IsTutorialFinished()) {
        // Both flags are read and cleared before the test, so the reward panel opens once even if
        // both are set. Inside the condition, || would skip the second exchange and leave that
        // flag for a later login.
        const bool wasGuest = std::exchange(client.session.hasUnlockedGuestReward, false);
        const bool isNew = std::exchange(client.session.isNewlyRegistered, false);
        if (wasGuest || isNew) store.OpenAfterRegistrationRewardPanel(wasGuest);
        store.TellAboutFriends();
    }
    showMakersMessage();
    if (!client.user.IsGuestAccount) client.session.GetEraseStatus(m_lifetime, [this] { remindOfAccountDeletion(); });
}

/// Reminds the player that the account will be deleted. The request can still be cancelled.
void LoginServices::remindOfAccountDeletion()
{
    const auto& erasure = m_canvas.client.session.erasure();
    // Requests that aren't confirmed yet, or are already being carried out, get no reminder.
    if (erasure.status != accountEraseStatus::verified) return;
    const DateTime now = m_canvas.client.serverClock.getCurrentSystemTime();
    // Only opens the deletion panel; the request itself is cancelled there.
    const auto openDeletion = [&canvas = m_canvas] { canvas.to<ui::ways::Login>().OpenGDPRPanel(); };
    ui::CreateQuestionPanel(
        m_canvas, {.heading = Loc::General::key_AccountDeletionHeading(),
                   .message = fill(Loc::General::key_AccountEndsIn(), {timeUntil(erasure.executionAt, now)}),
                   .answers = {{Loc::General::key_Ok()}, {Loc::General::key_CancelMyRequest(), openDeletion}}});
}

/// Shows the makers' latest message to all players.
void LoginServices::showMakersMessage()
{
    Client& client = m_canvas.client;
    const int64_t now = client.serverClock.getCurrentSystemTime().toUnixSeconds();
    if (!isPlayersMessageDue(m_canvas.settings, client.session.playersMessageWritten, now)) return;
    // A failed or empty answer is dropped silently, as the player has not asked for this page.
    client.http.get(client.accounts.generalProfilePublicAddress + kMessagePage + "?platform=desktop",
                    m_lifetime.guard([this](const HttpAnswer& page) {
                        if (page.isGood() && !page.body.empty())
                            m_canvas.openAnew<PnlAfterLoginAdminMessage>(page.body);
                    }));
}

void LoginServices::showMessageEvents(size_t first)
{
    const Client& client = m_canvas.client;
    const auto& events = client.user.messageEvents;
    // Ends the chain, and covers an empty list. The list is read again at each step, so the index
    // is checked against its current size.
    if (first >= events.size()) return;
    const bool isLast = first + 1 == events.size();
    // Each panel's action opens the next one. With three events the panels read "1/3", "2/3" and
    // "3/3"; the last has isLast set, and a call with index 3 returns above.
    ui::CreateMessageQueuePanel(
        m_canvas, Loc::General::key_SinceYouWereLastOn(), messageEventText(events[first], client.empire),
        std::to_string(first + 1) + "/" + std::to_string(events.size()),
        [this, first] { showMessageEvents(first + 1); }, isLast);
}
