#pragma once

#include "model/layer/IPoint.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels of wharves, docks, markets and gifts. Some are parts of other panels, which pass an item to fill.
struct Trade {
    Way<int64_t> OpenImportExportPanel;  // shard ID of the capital
    Way<> OpenSuburbMenuPanel;
    Way<> OpenSuburbPlanningPermissions;  // the second page of the suburb menu
    // Coins that the player needs, and the action of the back button
    Way<int, Action> OpenRelocationFund;
    Way<Item> InstantiateSubSubPnlCargoTable;  // an item to fill

    // Unused part of the agreed interface:
    Way<Item, int64_t> ShowLootTableScreen;  // an item to fill; shard ID of the legion's home
    Way<Item, IPoint> LoadSubPnlDonate;      // an item to fill; a tile of the building that gets donations
};

}
