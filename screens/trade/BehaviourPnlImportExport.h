#pragma once

#include "base/Record.h"
#include "model/actions/ImportExport.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

// clang-format off

/// A berth of one of the city's docks.
RECORD(BerthRow, Record,
    (int, id),             // its dock (1 … 4) times two, and 1 for the second one
    (std::string, dock),   // over the first of each
    (std::string, level),
    (std::string, words),  // how things stand there; also the refusal
    (bool, isOpen),
    (bool, isReady),
    (bool, isAway),
    (bool, isLocked),
    (DateTime, until),
    (std::string, travel),
    (std::string, cargoes))

// clang-format on

/// Goods from a capital for the city that the player has chosen on the empire map: he takes a ship that is ready, and
/// loads it.
class BehaviourPnlImportExport : public ui::Panel<"trade/BehaviourPnlImportExport"> {
public:
    using Panel::Panel;
    void Init(int64_t capitalShardID);
    /// What a berth's ship shall carry.
    void OpenTradePanel(int dockTarget, int subDock);

private:
    void OpenChoosePanel();
    void SetupDockButtons();
    BerthRow UpdateDockInfo(const Shard& shard, int dockTarget, int subDock) const;

    const ui::Rows<BerthRow> m_berths{content, "subPnlChooseDock"};
    const Item m_trade{content, "subPnlTrade"};
    int64_t m_capital = 0;
};
