#pragma once

#include "base/Record.h"
#include "model/actions/ImportExport.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

// clang-format off

/// A berth of one of the city's docks.
RECORD(BerthRow, Record,
    (int, id),              // 2 * dock + berth; docks are numbered from 1 to 4, berths 0 and 1
    (std::string, dock),    // name of the dock, only for its first berth
    (std::string, level),   // "Level 3": the dock's rank, also only for its first berth
    (std::string, status),  // whether a ship can sail, or why not
    (bool, isOpen),         // the dock's level is high enough for this berth
    (bool, isReady),        // the ship is in the berth
    (bool, isAway),         // the ship is at sea
    (bool, isLocked),       // the dock has a level, but one that is too low for this berth
    (DateTime, until),      // return of the ship
    (std::string, travel),  // duration of the journey
    (std::string, travelHint),
    (std::string, cargoes),  // the number that the ship can carry
    (std::string, cargoesHint))

// clang-format on

/// Imports goods from a capital for the selected city. The player chooses a ship that is ready, and loads it.
class BehaviourPnlImportExport : public ui::Panel<"trade/BehaviourPnlImportExport"> {
public:
    using Panel::Panel;
    void Init(int64_t capitalShardID);
    /// Opens the page on which the player loads a ship. Docks are numbered from 1 to 4; `subDock` is the dock's berth,
    /// 0 or 1.
    void OpenTradePanel(int dockTarget, int subDock);

private:
    void OpenChoosePanel();
    void SetupDockButtons();
    /// Returns what the list shows about a berth.
    BerthRow UpdateDockInfo(const Shard& shard, int dockTarget, int subDock) const;

    ui::Rows<BerthRow> m_berths{content, "subPnlChooseDock"};
    Item m_trade{content, "subPnlTrade"};
    int64_t m_capital = 0;
};
