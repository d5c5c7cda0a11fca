#pragma once

#include "model/records/TradeCalls.h"
#include "ui/BehaviourPanel.h"
#include "ui/SubSubPnlResourceTrade.h"

struct Market;

/// What a ship at the capital shall carry: a part of the import panel.
class BehaviourSubPnlImportExportTrade : public ui::Panel<"trade/BehaviourSubPnlImportExportTrade"> {
public:
    using Panel::Panel;
    /// `done`: the ship has sailed.
    void Init(int64_t capitalShardID, int dockTarget, int subDock, Action done);
    void OpenCargoTable();
    /// False when it wasn't open.
    bool CloseCargoTable();

private:
    void UpdateDisplayData();
    void RefreshStats();
    void showQuote();
    void DoTrade();
    void ImportExportCallback(const ImportExport_ReturnData& reply);
    ImportExportParams request() const;
    const Market* market() const;

    const Item m_points{root, "coins"}, m_table{root, "table"};
    const Button m_cargoTable{root, "btnCargoTable"};
    const ui::SubSubPnlResourceTrade m_trade{root, "trade"};
    int64_t m_capital = 0;
    int m_dockTarget = 0, m_subDock = 0;
    Action m_done;
    std::vector<Commodities> m_goods;  // that the capital sells him, and his wharves keep
    Commodities m_commodity = Commodities::nothing;
};
