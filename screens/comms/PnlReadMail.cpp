/*
 * Fills the page of one letter and turns its buttons into drafts, a deletion or a block. `Init`
 * has to run first: it stores the frame and the letter, which the click handlers read later.
 * Answers and forwarded letters both start from `quoted` and end in the frame's `write`, so
 * nothing is sent from here. Deleting and blocking put a question to the player first and act from
 * the handler given to that question.
 */
#include "screens/comms/PnlReadMail.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/comms/PlayerMail.h"
#include "client/player/ClientUserData.h"
#include "client/politics/PlayerAlliance.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/SendMail.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/UserSealAndSurround.h"

using namespace Loc::General;

namespace {

/// Returns a title such as "Re: Votes", without a second "Re: " in an answer to an answer.
std::string withPrefix(const std::string& prefix, const std::string& title)
{
    // Only the outermost prefix is compared. With "Re", "Votes" becomes "Re: Votes" and "Re:
    // Votes" stays as it is, but "Fwd: Votes" becomes "Re: Fwd: Votes".
    return title.starts_with(prefix + ": ") ? title : prefix + ": " + title;
}

}

void PnlReadMail::Init(BehaviourPnlCommunications& frame, const MailItem& letter)
{
    m_frame = &frame;
    // A copy, because the buttons read the letter long after this call has returned. The caller's
    // object needs to last only until then.
    m_letter = letter;
    m_isSent = hasFlag(letter.flags, MailFlags::SentMail);
    const std::string& ownName = client.user.m_userName;

    std::string kindText;
    if (letter.messageType == MailType::Alliance) kindText = key_AllianceMail();
    else if (letter.messageType == MailType::HouseAll) kindText = key_HouseMail();
    else if (letter.messageType == MailType::HousePrinceps) kindText = key_PrincepsMail();
    Label(root, "letter/txtSubject").setText(escaped(letter.title));
    Label(root, "letter/topSection/txtFrom").setText(withColon(key_From()));
    m_sender.setText(ui::FormatUsernameString(letter.senderUserName, ownName) +
                     (kindText.empty() ? "" : " (" + kindText + ")"));
    // IDs start at 1 for senders who still have an account. The flag also decides below whether
    // the player can block or answer the sender.
    const bool isSenderGone = letter.senderUserID < 1;
    if (isSenderGone) m_sender.setText(m_sender.text() + ". " + Text(Loc::Comms::key_WriterIsGone()));
    Label(root, "txtDate").setText(FormatDate(letter.dateSent) + "\n" + FormatTime(letter.dateSent) + " (UTC)");
    Label(root, "letter/inpMessage/txtMessage").setText(escaped(letter.body));
    root.set("seal", ui::sealOf(client, letter.senderUserID));

    std::string names;
    const auto addName = [&](const std::string& name) {
        addPart(names, ", ", ui::FormatUsernameString(name, ownName));
    };
    // A letter without a list hides the whole section. A received letter with an empty list still
    // shows the player's own name.
    if (letter.ccUserNames) {
        if (!m_isSent) addName(ownName);  // a received letter names only the other recipients
        for (const std::string& name : *letter.ccUserNames) addName(name);
    }
    root.set("listsRecipients", letter.ccUserNames.has_value());
    Label(root, "letter/ccSection/txtCC").setText(withColon(key_To()));
    Label(root, "letter/ccSection/txtCCNames").setText(names);

    m_block.show(!m_isSent && !isSenderGone);  // the name of a player who is gone may belong to another one now
    m_block.setHint(Loc::Tooltips::key_MailPanelBlockPlayerTitle(), Loc::Tooltips::key_MailPanelBlockPlayerBody());
    m_block.onClick([this] { askToBlock(); });
    m_delete.setText(key_Delete());
    m_delete.onClick([this] { askToDelete(); });
    m_forward.setText(key_Forward());
    m_forward.onClick([this] { ForwardMail(); });
    m_replyToAll.setText(key_ReplyToAll());
    // A letter that the player has written needs no second button, since the plain answer already
    // goes to all its recipients again.
    m_replyToAll.show(letter.ccUserNames && !m_isSent);
    m_replyToAll.onClick([this] { ReplyToMail(/*toAll=*/true); });
    m_reply.setText(key_Reply());
    m_reply.show(!isSenderGone);
    m_reply.onClick([this] { ReplyToMail(/*toAll=*/false); });
    client.mail.markRead(letter.mailID);
}

LetterDraft PnlReadMail::quoted(const std::string& prefix) const
{
    // Leaves two line breaks at the top for the player's own words. Title and body are quoted as
    // stored, not in the `escaped` form that the labels get.
    return {.title = withPrefix(prefix, m_letter.title),
            .body = "\n\n" + kQuoteLine + "\n" + m_letter.senderUserName + " (" + FormatTimeAndDate(m_letter.dateSent) +
                    ")\n" + m_letter.body + "\n",
            .parentMailID = m_letter.mailID};
}

/// Writes an answer. If the player has written the letter, the answer goes to the same recipients again.
void PnlReadMail::ReplyToMail(bool toAll)
{
    LetterDraft draft = quoted(key_RE());
    const Alliance* alliance = client.alliance.UserAlliance();
    const AllianceMember* membership = client.alliance.ownMembership();
    // A player who joined on day 12 didn't write a letter of day 10 to the present alliance.
    // Without a membership this is false too.
    const bool wentToPresentAlliance = membership && membership->joinDate <= m_letter.dateSent;
    const bool wentToFormerHouse =
        alliance && SendMail::isForHouse(m_letter.messageType) && m_letter.dateSent < alliance->lastHouseMove;
    // The answer goes to the whole group again only if that group is still the same one. Otherwise
    // the draft keeps its default kind, so that it can't reach an alliance or house that never saw
    // the letter.
    if (m_isSent && m_letter.messageType != MailType::Normal && wentToPresentAlliance && !wentToFormerHouse) {
        draft.kind = m_letter.messageType;
        draft.allianceID = alliance->AllianceID;
        if (SendMail::isForHouse(draft.kind)) draft.house = client.alliance.getUserHouse();
    }
    if (!m_isSent && m_letter.senderUserID > 0) draft.recipients.push_back(m_letter.senderUserName);
    if (toAll || m_isSent)
        forEachRecipient(m_letter, [&](int64_t userID, const std::string& name) {
            const bool hasAccount = userID > 0;
            // The sender is left out here because a received letter has added that name above, and
            // in a sent letter it is the player. Entries without an account and blocked players
            // are dropped.
            if (hasAccount && name != m_letter.senderUserName && !client.mail.isBlocked(name))
                draft.recipients.push_back(name);
        });
    m_frame->write(std::move(draft));
}

void PnlReadMail::ForwardMail() { m_frame->write(quoted(key_Fwd())); }

void PnlReadMail::askToDelete()
{
    const auto deleteLetter = [this] {
        // Set before the request, so that the refusal's callback can take it back and make the
        // button usable again.
        m_delete.setSent();
        // The panel returns to the list by itself. The callback only runs if the server refuses.
        client.mail.deleteMail(m_letter.mailID, lifetime, [this] { m_delete.setSent(false); });
    };
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = Loc::Comms::key_DeleteThisMail(),
                                    .answers = ui::deleteOrCancel(deleteLetter)});
}

void PnlReadMail::askToBlock()
{
    const auto block = [this] {
        // The block goes by name, not by ID, which is why `Init` hides the button once the sender
        // is gone.
        client.mail.setContact(m_letter.senderUserName, UserConnections::Mail_Blocked, true);
        m_frame->leaveLetter();
    };
    ui::CreateQuestionPanel(*this, {.heading = key_Confirmation(),
                                    .message = key_BlockMailMessage(),
                                    .answers = ui::yesOrNo(block, /*isDangerous=*/true),
                                    .advisor = AdvType::sntr});
}
