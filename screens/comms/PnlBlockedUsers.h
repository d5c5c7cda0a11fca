#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// `id` is the player's name as it is stored, `text` the same without markup.
RECORD(BlockedRow, Record, (std::string, id), (std::string, text))

/// The players whom the player has blocked. They can be unblocked here.
class PnlBlockedUsers : public ui::Panel<"comms/PnlBlockedUsers"> {
public:
    using Panel::Panel;
    void Init();

private:
    void fill();

    ui::Rows<BlockedRow> m_names{root, "SearchList"};
    Button m_unblock{root, "btnUnblock"};
    std::string m_selectedBlockedUser;
};
