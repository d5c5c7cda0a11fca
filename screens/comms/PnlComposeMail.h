#pragma once

#include "model/records/MessageCalls.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"

class BehaviourPnlCommunications;

/// The form for a letter. The text is kept in the frame's draft while the player chooses recipients in another view.
class PnlComposeMail : public ui::Panel<"comms/PnlComposeMail"> {
public:
    using Panel::Panel;
    void Init(BehaviourPnlCommunications& frame);

private:
    SendMailParams letter() const;
    void validateComposeSendButton();
    void SendMail();

    Button m_change{root, "topSection/btnOpenSearch"};
    ui::PriceButton m_send{root, "btnSend"};  // without a price; it explains why a letter can't be sent
    Input m_subject{root, "middleSection/inpSubject"};
    Input m_message{root, "inpMessage"};
    BehaviourPnlCommunications* m_frame = nullptr;  // outlives this view
};
