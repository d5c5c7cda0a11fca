#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

// clang-format off

RECORD(ChatRow, Record,
    (int64_t, id),
    (std::string, name),
    (std::string, time),
    (std::string, date),  // in full, for whoever rests on it
    (std::string, message),
    (std::string, seal),
    (bool, isOwn),
    (bool, follows))  // another line of the same player

// clang-format on

/// The talk of the city that is played.
class SubPnlChat : public ui::Panel<"comms/SubPnlChat"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateChat();
    void SendChatMessage();

    ui::Rows<ChatRow> m_lines{root, "ChatListRect"};
    Input m_input{root, "InputFieldAndSendButton/inputField"};
    Button m_send{root, "InputFieldAndSendButton/btnSend"};
};
