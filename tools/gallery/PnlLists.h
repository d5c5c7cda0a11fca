#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

/// One of the five thousand players in a sample list.
RECORD(SamplePlayer, Record, (int64_t, id), (std::string, name), (std::string, note), (std::string, seal), (int, rank),
       (int, god), (std::string, glory), (bool, isOwn))

/// Lists in all their states, with their headings.
class PnlLists : public ui::Panel<"gallery/PnlLists"> {
public:
    using Panel::Panel;
    void Init();

private:
    ui::Rows<SamplePlayer> m_players{content, "players"};
};
