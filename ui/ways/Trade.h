#pragma once

#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Wharves, docks, markets and gifts. Some of it is a part of others' panels: it fills the place that it is given.
struct Trade {
    Way<int64_t> OpenImportExportPanel;  // the capital
    Way<> OpenSuburbMenuPanel;
    Way<> OpenSuburbPlanningPermissions;                // its second page
    Way<int, Action> OpenRelocationFund;                // to save for a step that takes so many denarii; then back
    Way<Item, int, int> LoadSubPnlDonate;               // place; tile x, y of what grows by gifts
    Way<Item, int64_t> InstantiateSubSubPnlCargoTable;  // place; shard whose goods are told
    Way<Item, int64_t> ShowLootTableScreen;             // place; home of the legion
};

}
