#pragma once

#include "model/records/Messages.h"
#include "screens/comms/MailDrafts.h"
#include "ui/BehaviourPanel.h"

class BehaviourPnlCommunications;

/// One letter, with buttons to answer, forward or delete it.
class PnlReadMail : public ui::Panel<"comms/PnlReadMail"> {
public:
    using Panel::Panel;
    void Init(BehaviourPnlCommunications& frame, const MailItem& letter);

private:
    void ReplyToMail(bool toAll);
    void ForwardMail();
    /// Returns a draft that quotes the letter and has its title, after a word such as "Re".
    LetterDraft quoted(const std::string& prefix) const;
    void askToDelete();
    void askToBlock();

    Label m_sender{root, "letter/topSection/txtSender"};
    Button m_block{root, "letter/topSection/btnBlock"};
    Button m_delete{root, "bottomButtons/btnDelete"};
    Button m_forward{root, "bottomButtons/btnForward"};
    Button m_replyToAll{root, "bottomButtons/btnReplyToAll"};
    Button m_reply{root, "btnReply"};
    BehaviourPnlCommunications* m_frame = nullptr;  // outlives this view
    MailItem m_letter;
    bool m_isSent = false;  // the player has written it
};
