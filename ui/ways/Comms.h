#pragma once

#include "ui/Item.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/ways/Way.h"

#include <cstdint>
#include <string>
#include <vector>

namespace ui::ways {

/// Reports, letters and chat.
struct Comms {
    Way<Panels, std::string, Action> OpenCommunicationsPanel;  // page, what it is about, back
    Way<std::vector<int64_t>, Action> ComposeMail;             // to whom, back
    Way<> OpenReportsPanel;
    std::function<bool()> hasUnreadChat = [] { return false; };
    Way<int64_t> ShowReport;  // by its id
    Way<Item> ShowGloryLog;   // docked: it fills the place
};

}
