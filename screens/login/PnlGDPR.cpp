/*
 * Leads the player through requesting, confirming and cancelling the deletion of the account. The
 * session holds the last known status; DisplayTopLevelPanel() maps it to a view, and show() fills
 * in that view and gives the buttons their actions. Those actions open another view or send a
 * command, after which the status is loaded again. m_displaying tells the timer, the window's
 * activation and the status update which view is open.
 */
#include "screens/login/PnlGDPR.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/ErrorTexts.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "model/records/AccountRequests.h"
#include "model/rules/AccountRefusals.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"
#include "screens/login/LoginServices.h"
#include "ui/UICanvasManager.h"

#include <QGuiApplication>

using namespace Loc::General;
using enum ProfileCommands;

namespace {

// Keeps the time on one line, so that it isn't broken in the middle while it counts down.
std::string clockText(int64_t seconds) { return "<nobr>" + FormatTimeFromSeconds(seconds, kClock) + "</nobr>"; }

// The keys of these texts are only numbered.
std::string whatIsDeleted() { return key_GDPRMessage1(); }
std::string weSendEmail() { return key_GDPRMessage2(); }
std::string contactUsFirst() { return FormatContactUsURLString(key_GDPRMessage3()); }
std::string deletedInTime() { return key_GDPRMessage4(); }
std::string emailIsSent() { return FormatContactUsURLString(key_GDPRMessage5()); }
std::string nothingIsDeletedYet() { return key_GDPRMessage6(); }
std::string askToDelete() { return key_GDPRMessage7(); }
std::string askToKeep() { return key_GDPRMessage8(); }
std::string sendAgainInTime() { return key_GDPRMessage9(); }

}

void PnlGDPR::Init()
{
    // Shows the last known status at once, so that the panel isn't empty until the server answers
    // the next call.
    DisplayTopLevelPanel();
    GetEraseStatus();
    countDown();
    every(1s, [this] { countDown(); });
    // With the panel as context object, Qt drops the connection when the panel is destroyed.
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        // The player may return from the browser, where the letter's link confirms the deletion.
        if (state == Qt::ApplicationActive && m_displaying == PanelDisplaying::deletionNotVerified) GetEraseStatus();
    });
}

void PnlGDPR::GetEraseStatus()
{
    client.session.GetEraseStatus(lifetime, [this] { DisplayTopLevelPanel(); });
}

void PnlGDPR::DisplayTopLevelPanel()
{
    // There is no default case: a status that isn't listed leaves the view as it is.
    switch (client.session.erasure().status) {
    case accountEraseStatus::notBeingErased: return show(PanelDisplaying::notBeingDeleted);
    case accountEraseStatus::not_verified_no_login:
    case accountEraseStatus::not_verified_with_login: return show(PanelDisplaying::deletionNotVerified);
    case accountEraseStatus::verified: return show(PanelDisplaying::deletionVerified);
    case accountEraseStatus::for_execution:
        // The deletion has begun. The view on show stays; if there is none, the countdown opens, which logs the player
        // out at its end.
        if (m_displaying == PanelDisplaying::none) show(PanelDisplaying::deletionVerified);
    }
}

void PnlGDPR::show(PanelDisplaying view)
{
    m_displaying = view;
    // Returns to the view of the last known status without asking the server.
    const auto goBack = [this] { DisplayTopLevelPanel(); };
    switch (view) {
    case PanelDisplaying::none: break;
    case PanelDisplaying::notBeingDeleted:
        fill({.heading = key_AccountDeletionHeading(),
              .sprite = "IcnDelete",
              .message = whatIsDeleted(),
              .notes = {weSendEmail(), contactUsFirst()},
              .isDangerous = true});
        // Sends nothing yet. The request goes out only from the confirmDelete view.
        UpdateBTN1(
            key_DeleteMyAccount(), [this] { show(PanelDisplaying::confirmDelete); }, Danger::LeadsToDeletion);
        UpdateBTN2();
        break;
    case PanelDisplaying::confirmDelete:
        fill({.heading = key_Confirm(),
              .sprite = "IcnQuestionMark",
              .message = askToDelete(),
              .notes = {contactUsFirst()},
              .isDangerous = true});
        UpdateBTN1(
            key_Yes(), [this] { send(AccountEraseRequest); }, Danger::LeadsToDeletion);
        UpdateBTN2(key_No(), goBack);
        break;
    case PanelDisplaying::deletionNotVerified:
        // The address is escaped before it is highlighted, so that its characters appear as they
        // are and the highlighting still works as markup.
        fill({.heading = key_AccountDeletionHeading(),
              .sprite = "IcnMail",
              .message = replaced(emailIsSent(), "{PLAYERS EMAIL}", HighlightText(escaped(client.user.m_email))),
              .notes = {nothingIsDeletedYet(), whatIsDeleted()}});
        UpdateBTN1(key_ResendVerification(), [this] { send(AccountEraseRequestResend); });
        UpdateBTN2(key_CancelMyRequest(), [this] { show(PanelDisplaying::cancelDelete); });
        // Must follow UpdateBTN1(), which enables the button and would undo the waiting time.
        UpdateResendVerificationButton();
        break;
    case PanelDisplaying::cancelDelete:
        fill({.heading = key_CancelDeletionRequestHeading(),
              .sprite = "IcnQuestionMark",
              .message = askToKeep(),
              .notes = {whatIsDeleted()}});
        UpdateBTN1(key_Yes(), [this] { send(AccountEraseRequestCancel, AfterAnswer::Close); });
        UpdateBTN2(key_No(), goBack);
        break;
    case PanelDisplaying::deletionVerified:
        // Has no message, so fill() clears the former one. The countdown below writes its own, and
        // therefore has to come after this call.
        fill({.heading = key_AccountDeletionHeading(), .sprite = "timer", .notes = {whatIsDeleted()}});
        UpdateBTN1(key_CancelMyRequest(), [this] { send(AccountEraseRequestCancel, AfterAnswer::Close); });
        UpdateBTN2();
        UpdateTimeRemainingUntilDeletionText();
        break;
    }
}

void PnlGDPR::fill(const Contents& contents)
{
    heading.setText(contents.heading);
    m_message.setText(contents.message);
    QStringList notes;
    for (const std::string& sentence : contents.notes) notes << Text(sentence);
    root.set("notes", notes);
    root.set("sprite", contents.sprite);
    // Set for each view, as are the other properties, so that nothing of the former view remains.
    // It is false unless the view asks for it.
    root.set("isDangerous", contents.isDangerous);
}

void PnlGDPR::UpdateBTN1(const std::string& text, Action action, Danger danger)
{
    m_first.setText(text);
    m_first.onClick(std::move(action));
    // The former view may have left this button disabled, while the next letter had to wait.
    m_first.enable();
    root.set("isFirstButtonDangerous", danger == Danger::LeadsToDeletion);
}

void PnlGDPR::UpdateBTN2(const std::string& text, Action action)
{
    m_second.show(!text.empty());
    m_second.setText(text);
    // Without an action the former one stays set, which doesn't matter while the button is hidden.
    // A call that passes a text must pass an action too.
    if (action) m_second.onClick(std::move(action));
}

void PnlGDPR::send(ProfileCommands command, AfterAnswer afterAnswer)
{
    m_first.setSent();
    // Only AccountEraseRequest sends this data. The commands to resend and to cancel have an empty
    // body.
    const AccountEraseRequestData data{.email_address = client.user.m_email};
    // The call outlives the panel so that a failure is still reported. The callback therefore has
    // its own reference to the client, and may use the panel's members only after isOver() has
    // returned false.
    client.accounts.profileCall(
        command, Lifetime::forever(),
        [this, panel = lifetime.watch(), &client = client, afterAnswer](const AccountAnswer& answer) {
            client.showIfFailed(answer);  // even if this panel has closed: the account may still be deleted
            if (panel.isOver()) return;
            m_first.setSent(false);
            // The request may have been granted although its answer was lost, so the status is loaded again. The view
            // stays; its second button leads to that status.
            if (!answer.success) return client.session.GetEraseStatus(lifetime, {});
            // After a request or a new letter, the loaded status chooses the next view, for
            // example from confirmDelete to deletionNotVerified.
            if (afterAnswer == AfterAnswer::ShowStatus) return GetEraseStatus();
            client.session.GetEraseStatus(lifetime, {});  // for the next time that the panel opens
            DestroyPanel();
        },
        /*argument=*/{}, command == AccountEraseRequest ? toJson(data) : "");
}

void PnlGDPR::UpdateResendVerificationButton()
{
    const DateTime requestedAt = client.session.erasure().requestedAt;
    const bool hasRequest = requestedAt != DateTime::maximum();
    // The maximum time stands for no known request. The button then stays as UpdateBTN1() has set
    // it, ready to send.
    if (!hasRequest) return;
    const DateTime nextLetter = requestedAt + kTimeBetweenErasureLetters;
    const int64_t secondsLeft = client.serverClock.secondsUntil(nextLetter);
    // With 30 seconds left, the button is disabled and shows the time. At 0 it is enabled and gets
    // its usual text back.
    m_first.enable(secondsLeft < 1);
    m_first.setText(secondsLeft > 0 ? replaced(sendAgainInTime(), "{resend cooldown time}", clockText(secondsLeft))
                                    : key_ResendVerification());
}

void PnlGDPR::UpdateTimeRemainingUntilDeletionText()
{
    const int64_t secondsLeft = client.serverClock.secondsUntil(client.session.erasure().executionAt);
    const bool isDeleted = secondsLeft < 1;
    // At 0 or less, the player is logged out and the message is left alone. This can happen as
    // soon as the view opens, if the time has already passed.
    if (isDeleted) return LoginServices::of(canvas).KickToLoginScene();
    m_message.setText(replaced(deletedInTime(), "{time remaining}", HighlightText(clockText(secondsLeft))));
}

void PnlGDPR::countDown()
{
    // Only these two views depend on the time. Both read the server's clock on each call, so a
    // late or missed tick doesn't add up to an error.
    if (m_displaying == PanelDisplaying::deletionNotVerified) UpdateResendVerificationButton();
    if (m_displaying == PanelDisplaying::deletionVerified) UpdateTimeRemainingUntilDeletionText();
}
