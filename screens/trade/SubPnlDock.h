#pragma once

#include "base/Record.h"
#include "model/city/Docks.h"
#include "model/records/TradeCalls.h"
#include "screens/trade/GoodsTrade.h"
#include "ui/BehaviourPanel.h"
#include "ui/CargoTableOnPage.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/TimeLeft.h"

// clang-format off

/// A place in a dock's queue.
RECORD(QueueRow, Record,
    (int, id),  // position in the queue, from 1
    (std::string, sprite),
    (std::string, name),  // of the goods, or that the place is free
    (std::string, sender),
    (std::string, cargoes),     // their number
    (bool, isOwn),              // sent by the player
    (bool, isWaiting),          // the ship hasn't sailed yet
    (std::string, sailedText),  // shown for a ship that has sailed
    (DateTime, until))          // departure of a waiting ship

// clang-format on

/// The queue of a dock and the goods that the player sends to the capital, a page of the building's panel.
class SubPnlDock : public ui::Panel<"trade/SubPnlDock"> {
public:
    using Panel::Panel;
    void Init(IPoint tile);  // of the dock
    /// Goes back from the goods to the queue.
    bool ClosePopup() override
    {
        const bool isSending = root.value("isSending").toBool();
        if (isSending) m_back.press();
        return isSending;
    }

private:
    void UpdateDockExportSlots();
    /// Lists the dock's slots. A ship sails every `interval`.
    void showQueue(const std::vector<WaitingGoods>& slots, const Shard& shard, DateTime nextSailing,
                   std::chrono::seconds interval);
    void SendNewShipment();
    void GoBackToDockUI();
    void RefreshStats();
    std::string whyNoTrade() const;
    void showQuote();
    void DoTrade();
    DockExportParams request() const;

    Label m_next{root, "overall/infoCont/txtNextShipmentTime"};
    ui::TimeLeft m_time{root, "overall/infoCont/time"};
    ui::NamedFigures m_figures{root, "overall/infoCont/figures"};
    ui::Rows<QueueRow> m_queue{root, "overall/queue"};
    ui::PriceButton m_send{root, "overall/btnSendNewShipment"};
    Button m_back{root, "export/btnBack"};
    Label m_points{root, "export/balance"};
    ui::CargoTableOnPage m_cargoTable{canvas, root, Button(root, "export/btnCargoTable"), Item(root, "export/table")};
    GoodsTrade m_trade{root, "export/trade"};
    int m_dockTarget = 0;  // the dock's number, 1 to 4, see model/city/Docks.h
};
