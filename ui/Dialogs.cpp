#include "ui/Dialogs.h"

#include "base/Log.h"
#include "client/Client.h"
#include "client/Deeds.h"
#include "client/account/AccountSession.h"
#include "client/account/WebPages.h"
#include "client/battle/CityAttackChoice.h"
#include "client/battle/ClientBattles.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Settings.h"
#include "ui/HeldInput.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourInformationPanel.h"
#include "ui/panels/BehaviourMessageQueuePanel.h"
#include "ui/panels/BehaviourQuestionPanel.h"
#include "ui/panels/BehaviourTooltipFloat.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QQuickWindow>
#include <QUrl>

#include <optional>

namespace ui {

std::vector<Answer> yesOrNo(Action onYes, bool isDangerous)
{
    using namespace Loc::General;
    return {{.text = key_Yes(), .action = std::move(onYes), .isDangerous = isDangerous}, {key_No()}};
}

std::vector<Answer> deleteOrCancel(Action onDelete)
{
    using namespace Loc::General;
    return {{.text = key_Delete(), .action = std::move(onDelete), .isDangerous = true}, {key_Cancel()}};
}

BehaviourQuestionPanel& CreateQuestionPanel(BehaviourPanel& asker, const Question& question)
{
    auto& panel = CreateQuestionPanel(asker.canvas, question);
    asker.onClose(panel.lifetime.guard([&panel] { panel.DestroyPanel(); }));
    return panel;
}

BehaviourQuestionPanel& CreateQuestionPanel(UICanvasManager& canvas, const Question& question)
{
    return canvas.open<BehaviourQuestionPanel>(question);
}

void warnFirst(BehaviourPanel& asker, const Text& message, Action onYes)
{
    CreateQuestionPanel(asker, {.heading = Loc::General::key_Warning(),
                                .message = message,
                                .answers = yesOrNo(std::move(onYes), /*isDangerous=*/true)});
}

static Question questionBeforeLeavingBattle(const Client& client, const Action& leave)
{
    using namespace Loc::Battles;
    return {.heading = key_LeaveBattleTitle(),
            .message = warnOfAttacksEnd(client, key_LeaveBattleBody()),
            .answers = {{.text = key_LeaveBattle(), .action = leave, .isDangerous = true}, {key_FightOn()}}};
}

static Question questionWhetherToLeave(const Text& message, const Action& leave)
{
    return {.heading = Loc::General::key_Confirmation(),
            .message = message,
            .answers = yesOrNo(leave, /*isDangerous=*/true)};
}

void LeaveGame(UICanvasManager& canvas, const Action& leave)
{
    if (canvas.client.battles.isAtStake())
        CreateQuestionPanel(canvas, questionBeforeLeavingBattle(canvas.client, leave));
    else if (canvas.client.deeds.hasOrders())
        CreateQuestionPanel(canvas, questionWhetherToLeave(Loc::Extras::key_OrderMayBeLost(), leave));
    else leave();
}

/// Returns nothing if the program can end without a loss.
static std::optional<Question> questionBeforeEnd(const UICanvasManager& canvas)
{
    using namespace Loc::General;
    const Client& client = canvas.client;
    const Action end = [] { QCoreApplication::exit(); };
    if (client.battles.isAtStake()) return questionBeforeLeavingBattle(client, end);
    // The click tracker knows about unsaved work: a player who has some never counts as away.
    if (client.session.clicks.hasUnsavedWork())
        return questionWhetherToLeave(key_YouHaveUnsavedFortChangesAreYouSure(), end);
    // Guests whose key can't be stored lose their city when the program ends, also after they have logged out.
    if (client.session.isCityLostAtExit()) {
        const Text close = Loc::Settings::key_ExitGame();
        return Question{.heading = close,
                        .message = key_GuestWontBeKept(),
                        .answers = {{.text = close, .action = end, .isDangerous = true}, {key_Stay()}}};
    }
    if (holdsInput(canvas.mapArea()->window()->contentItem()))
        return questionWhetherToLeave(Loc::Extras::key_InputWillBeLost(), end);
    if (client.deeds.hasOrders()) return questionWhetherToLeave(Loc::Extras::key_OrderMayBeLost(), end);
    return {};
}

bool AskBeforeEnd(UICanvasManager& canvas)
{
    struct Shown {
        QPointer<BehaviourPanel> question;
    };
    const auto question = questionBeforeEnd(canvas);
    if (!question) return false;
    // to<Shown>() keeps the question with the canvas, since the player may press the window's button again before
    // answering.
    QPointer<BehaviourPanel>& shown = canvas.to<Shown>().question;
    if (shown && !shown->isDestroyed()) canvas.raise(*shown);
    else shown = &CreateQuestionPanel(canvas, *question);
    return true;
}

void CreateInformationPanel(UICanvasManager& canvas, const Text& heading, const Text& message, Action closed)
{
    canvas.open<BehaviourInformationPanel>(heading, message, std::move(closed));
}

void CreateProfileResponseErrorPanel(UICanvasManager& canvas, const ProfileResponse& answer, Action closed)
{
    CreateInformationPanel(canvas, Loc::General::key_Error(), explainRefusal(answer), std::move(closed));
}

void CreateMessageQueuePanel(UICanvasManager& canvas, const Text& heading, const Text& message, const Text& counter,
                             Action next, bool isLast)
{
    auto* open = canvas.findOpen<BehaviourMessageQueuePanel>();
    auto& panel = open ? *open : canvas.open<BehaviourMessageQueuePanel>();
    canvas.raise(panel);
    panel.setMessage(heading, message, counter, std::move(next), isLast);
    if (open) panel.punch();  // a short movement shows that the text has changed
}

void ShowError(UICanvasManager& canvas, const Text& text, NotePlace place, Seconds duration)
{
    if (const Action openResearch = researchLinkAction(canvas, text)) {
        CreateQuestionPanel(
            canvas,
            {.message = text,
             .answers = {{.text = Loc::General::key_ViewResearches(), .action = openResearch, .costsNothing = true},
                         {Loc::General::key_Cancel()}}});
        return;
    }
    canvas.openOnce<BehaviourTooltipFloat>().ActivateAsFloatToolTip(text, /*isBad=*/true,
                                                                    place == NotePlace::MiddleOfScreen, duration);
}

void ShowNote(UICanvasManager& canvas, const Text& text, NotePlace place, Seconds duration)
{
    auto& note = canvas.openOnce<BehaviourTooltipFloat>();
    if (place == NotePlace::Bottom) return note.showAtBottom(text);
    note.ActivateAsFloatToolTip(text, /*isBad=*/false, place == NotePlace::MiddleOfScreen, duration);
}

void copyText(UICanvasManager& canvas, const Text& text, const Text& note, NotePlace place)
{
    QGuiApplication::clipboard()->setText(text);
    ShowNote(canvas, note, place);
}

void ShowGameFeedbackPanel(UICanvasManager& canvas)
{
    using namespace Loc::General;
    const auto askForFeedback = [&canvas] {
        CreateQuestionPanel(canvas,
                            {.message = key_EnjoyingTheGameMessage2(),
                             .answers = {{.text = key_GiveFeedback(),
                                          .action = [&canvas] { OpenLink(canvas, Loc::Extras::key_FeedbackLink()); },
                                          .costsNothing = true},
                                         {key_NoThanks()}},
                             .advisor = AdvType::sntr,
                             .hasExit = false});
    };
    CreateQuestionPanel(canvas, {.message = key_EnjoyingTheGameMessage(),
                                 .answers = {{.text = key_Yes(),
                                              .action = [&canvas] { ShowNote(canvas, key_ThankYou()); },
                                              .costsNothing = true},
                                             {key_No(), askForFeedback}},
                                 .advisor = AdvType::sntr,
                                 .hasExit = false});
}

/// Returns the address of a link. Links without a host are pages of the account server.
static QUrl addressOf(const UICanvasManager& canvas, const Text& link)
{
    const Text address = link.startsWith('/') ? Text(pageAddress(canvas.client, link.toStdString())) : link;
    return {address, QUrl::StrictMode};
}

bool OpenLink(UICanvasManager& canvas, const Text& link)
{
    const QUrl url = addressOf(canvas, link);
    const bool isTrusted = url.scheme() == "https" || link.startsWith('/');
    // A name before the host, as in https://bank.example@other.example, could pass for the host.
    const bool isPlain = url.isValid() && !url.host().isEmpty() && url.userInfo().isEmpty();
    if (!isTrusted || !isPlain) {
        logWarning("Not a web address that can be opened: " + link.left(200).toStdString());
        return false;
    }
    if (QDesktopServices::openUrl(url)) {
        ShowNote(canvas, Loc::Extras::key_OpensInBrowser());  // the browser may be slow, or open behind the game
        return true;
    }
    ShowError(canvas, fill(Loc::Error::key_NoBrowser(), {escaped(url.toString().toStdString())}));
    return false;
}

}
