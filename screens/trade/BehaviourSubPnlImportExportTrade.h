#pragma once

#include "model/records/Empire.h"
#include "model/records/TradeCalls.h"
#include "screens/trade/GoodsTrade.h"
#include "ui/BehaviourPanel.h"
#include "ui/CargoTableOnPage.h"

class Shard;
struct Market;

/// Warns of an order that will have to wait outside the harbour, because ships at sea bring more of the same goods. The
/// order's limit only counts the room that the wharves have now. Returns an empty text if there is room for all.
std::string warnOfLackingRoom(const std::vector<TradeShipment>& ships, const Shard& city,
                              const ImportExportParams& trade);

/// Returns the name under which the panel shows the wharves of the player's city. Players with several cities have to
/// see to which of them the ship goes.
std::string nameOfWharves(const Client& client, int64_t cityShardID);

/// The goods for a ship from the capital, a part of the import panel.
class BehaviourSubPnlImportExportTrade : public ui::Panel<"trade/BehaviourSubPnlImportExportTrade"> {
public:
    using Panel::Panel;
    /// `dockTarget`: the dock, 1 to 4. `subDock`: the dock's berth, 0 or 1.
    void Init(int64_t capitalShardID, int dockTarget, int subDock, Action onSailed);
    void OpenCargoTable() const { m_cargoTable.open(); }
    /// Returns false when the table wasn't open.
    bool CloseCargoTable() const { return m_cargoTable.close(); }

private:
    void UpdateDisplayData();
    void RefreshStats();
    std::string whyNoTrade() const;
    void showQuote();
    void DoTrade();
    ImportExportParams request() const;
    const Market* market() const;

    Label m_points{root, "balance"};
    ui::CargoTableOnPage m_cargoTable{canvas, root, Button(root, "btnCargoTable"), Item(root, "table")};
    GoodsTrade m_trade{root, "trade"};  // goods that the capital sells and the city's wharves can store
    int64_t m_capital = 0;
    int m_dockTarget = 0;
    int m_subDock = 0;
    Action m_onSailed;
};
