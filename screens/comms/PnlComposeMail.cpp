/*
 * Fills the form from the frame's draft and writes edits back to it, so that the draft, not the
 * input fields, is what is checked and sent. An edit stores the draft and then judges the send
 * button again. The button and SendMail() both take their parameters from letter(), so the check
 * applies to what would be sent.
 */
#include "screens/comms/PnlComposeMail.h"

#include "client/Act.h"
#include "client/comms/PlayerMail.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "model/actions/SendMail.h"
#include "model/rules/GameSettings.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

void PnlComposeMail::Init(BehaviourPnlCommunications& frame)
{
    m_frame = &frame;
    const LetterDraft& draft = frame.draft;
    Label(root, "topSection/txt").setText(withColon(key_To()));
    Label(root, "middleSection/txt").setText(withColon(key_Subject()));
    Label(root, "txtMessage").setText(withColon(key_Message()));
    Label(root, "topSection/txtRecipientName").setText(escaped(frame.recipientsText()));
    m_change.setText(key_ChangeRecipients());
    m_change.onClick([this] { m_frame->chooseRecipients(); });
    root.set("hasFixedRecipients", draft.hasFixedRecipients);
    m_subject.setHint(key_EnterTextEllipsis());
    m_subject.set("maximumLength", GameSettings::MAX_MAIL_TITLE_LENGTH);
    m_subject.setText(draft.title);
    m_message.setHint(key_EnterTextEllipsis());
    m_message.set("maximumLength", GameSettings::MAX_MAIL_BODY_LENGTH);
    m_message.set("quoteLine", kQuoteLine);
    m_message.setText(draft.body);
    const auto edited = [this] {
        m_frame->draft.title = m_subject.text().toStdString();
        m_frame->draft.body = m_message.text().toStdString();
        m_frame->keepDraft();
        validateComposeSendButton();
    };
    // The handlers are connected after both texts are set. An edit reported while only the subject
    // was filled would overwrite the draft's body with the message field's text.
    m_subject.onEdit(edited);
    m_subject.onEnter([this] { m_message.focus(); });
    m_message.onEdit(edited);
    m_send.setText(key_Send());
    m_send.onPay([this] { SendMail(); });  // costs nothing
    validateComposeSendButton();
    if (draft.body.empty()) m_subject.focus();
    else m_message.focus();
}

SendMailParams PnlComposeMail::letter() const
{
    const LetterDraft& draft = m_frame->draft;
    const bool isToPlayers = draft.kind == MailType::Normal;  // not to all members of an alliance or a god's house
    // A draft with allianceID 12 is sent with 12 to the alliance, or to a house that is still the
    // player's own. Once his house differs from draft.house, a letter to the house gets -1.
    // Letters to players have -1, too.
    const bool isForFormerHouse = ::SendMail::isForHouse(draft.kind) && draft.house != client.alliance.getUserHouse();
    return {.recipients = isToPlayers ? draft.recipients : std::vector<std::string>(),
            .title = draft.title,
            .body = draft.body,
            .messageType = draft.kind,
            // A letter to all is refused if the player has another alliance or house now.
            .ID = isToPlayers || isForFormerHouse ? -1 : draft.allianceID,
            .parentMailID = draft.parentMailID};
}

void PnlComposeMail::validateComposeSendButton()
{
    const SendMailParams letter = this->letter();
    // Only a letter to players needs names here; for the other types letter() leaves the list
    // empty on purpose.
    const bool hasNoRecipients = letter.messageType == MailType::Normal && letter.recipients->empty();
    m_send.setReason(hasNoRecipients ? Loc::Comms::key_ChooseRecipientsFirst() : client.explain<::SendMail>(letter));
}

void PnlComposeMail::SendMail()
{
    auto& drafts = canvas.to<MailDrafts>();
    // The reply may come when the form is closed or holds another letter, so the writer and both
    // states of the draft are copied now, and `this` isn't captured.
    const auto onSent = [&canvas = canvas, &drafts, writer = client.user.settingsKey(),
                         start = m_frame->originalDraft(), sent = m_frame->draft] {
        ui::ShowNote(canvas, key_MailSentFloatingMessage());
        drafts.onSent(writer, start, sent);
        // The form that is open now closes only if it still contains the sent letter.
        const auto* form = canvas.findOpen<PnlComposeMail>();
        if (form && form->m_frame->draft == sent) form->m_frame->onLetterSent();
    };
    // This one touches the form's own button, so it is bound to the form's lifetime. The request
    // itself is bound to that of the drafts, so that a sent draft is removed even after the form
    // has closed.
    const auto onEnd = lifetime.guard([this] {
        m_send.setSent(false);
        validateComposeSendButton();
    });
    m_send.setSent(client.mail.send(letter(), drafts.lifetime, onSent, onEnd));
}
