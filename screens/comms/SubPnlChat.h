#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

// clang-format off

RECORD(ChatRow, Record,
    (int64_t, id),
    (std::string, name),
    (std::string, time),  // "13:05", or "-2D 13:05" two days later
    (std::string, date),  // date and time in full, for the hint
    (std::string, message),
    (std::string, seal),
    (bool, isOwn),
    (bool, continuesLast))  // continues the previous line of the same player

// clang-format on

/// The chat of the city that the player plays in.
class SubPnlChat : public ui::Panel<"comms/SubPnlChat"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateChat();
    void SendChatMessage();
    Text& unsentLine() const;
    void showUnsentLine();

    ui::Rows<ChatRow> m_lines{root, "ChatListRect"};
    Input m_input{root, "InputFieldAndSendButton/inputField"};
    Button m_send{root, "InputFieldAndSendButton/btnSend"};
};
