#pragma once

#include "model/records/TradeCalls.h"
#include "screens/trade/GoodsTrade.h"
#include "screens/trade/SubSubPnlCargoTable.h"
#include "ui/BehaviourPanel.h"

struct Market;

/// What a ship at the capital shall carry: a part of the import panel.
class BehaviourSubPnlImportExportTrade : public ui::Panel<"trade/BehaviourSubPnlImportExportTrade"> {
public:
    using Panel::Panel;
    /// `done`: the ship has sailed.
    void Init(int64_t capitalShardID, int dockTarget, int subDock, Action done);
    void OpenCargoTable() const { m_cargoTable.open(); }
    /// False when it wasn't open.
    bool CloseCargoTable() const { return m_cargoTable.close(); }

private:
    void UpdateDisplayData();
    void RefreshStats();
    std::string whyNothing() const;
    void showQuote();
    void DoTrade();
    ImportExportParams request() const;
    const Market* market() const;

    const Item m_points{root, "coins"};
    const CargoTableOnPage m_cargoTable{canvas, root, "btnCargoTable", "table"};
    GoodsTrade m_trade{root, "trade"};  // what the capital sells him, and his wharves keep
    int64_t m_capital = 0;
    int m_dockTarget = 0, m_subDock = 0;
    Action m_done;
};
