#pragma once

#include "ui/Item.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/ways/Way.h"

#include <cstdint>
#include <string>

namespace ui::ways {

/// Panels with reports, letters and chat.
struct Comms {
    Way<Panels, std::string, Action> OpenCommunicationsPanel;  // page, recipient's name, action of the back button
    Way<> OpenReportsPanel;
    Way<int64_t> ShowReport;  // report ID
    Way<Item> ShowGloryLog;   // the item that the log fills
};

}
