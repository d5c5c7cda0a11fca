#pragma once

#include "base/Record.h"
#include "ui/BehaviourPanel.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"

// clang-format off

/// A collector and the current task.
RECORD(CollectorRow, Record,
    (int, id),
    (int64_t, party),
    (int64_t, target),
    (std::string, sprite),
    (std::string, task),
    (std::string, place),
    (bool, isAway),
    (bool, canCall),
    (bool, canLook),
    (DateTime, until))

// clang-format on

/// Two pages of the building's panel: one trains collectors, the other shows where they are and calls them back.
class SubPnlExplorersCamp : public ui::Panel<"trade/SubPnlExplorersCamp"> {
public:
    using Panel::Panel;
    enum class subPanels { recruit, track };
    void Init(subPanels page);

private:
    void UpdatePanel();
    void UpdateRows();
    void BuyExplorer();

    subPanels m_page = subPanels::recruit;
    const Item m_coins{root, "balance"};
    const Label m_purpose{root, "pnlRecruit/txtPurpose"};
    const Label m_name{root, "pnlRecruit/txtCollectors"};
    const Label m_about{root, "pnlRecruit/TextContainer2"};
    const ui::PriceButton m_buy{root, "pnlRecruit/btnBuyExplorer"};
    const ui::Rows<CollectorRow> m_rows{root, "pnlTrack"};
};
