#pragma once

#include "base/Record.h"
#include "ui/BehaviourPanel.h"
#include "ui/CityPanelEnums.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"

// clang-format off

/// A collector and the current task.
RECORD(CollectorRow, Record,
    (int, id),
    (int64_t, partyID),        // the same for all collectors who travel together
    (int64_t, targetShardID),  // the place where they collect
    (std::string, sprite),
    (std::string, task),
    (std::string, place),
    (bool, isAway),
    (bool, canCallBack),  // the player can call the party back
    (bool, canLook),      // the player can look at the party on the empire map
    (DateTime, until))    // arrival

// clang-format on

/// Two pages of the building's panel: one trains collectors ("explorers" in names), the other shows where they are and
/// calls them back.
class SubPnlExplorersCamp : public ui::Panel<"trade/SubPnlExplorersCamp"> {
public:
    using Panel::Panel;
    void Init(ui::subPanels page);

private:
    void UpdatePanel();
    void UpdateRows();
    void askToCallBack(int64_t partyID);
    void BuyExplorer();

    ui::subPanels m_page = ui::subPanels::recruit;
    Label m_coins{root, "balance"};
    ui::PriceButton m_buy{root, "pnlRecruit/btnBuyExplorer"};
    ui::Rows<CollectorRow> m_rows{root, "pnlTrack"};
};
