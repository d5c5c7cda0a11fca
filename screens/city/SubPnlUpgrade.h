#pragma once

#include "client/city/pages/UpgradePage.h"
#include "ui/BehaviourPanel.h"
#include "ui/GoodsTile.h"

/// The part of a building's panel that shows what the next level takes.
class SubPnlUpgrade : public ui::Panel<"city/SubPnlUpgrade"> {
public:
    using Panel::Panel;
    void Init();
    void UpdateInfo(const UpgradePage& page);
    /// Called once a second while the upgrade is under way.
    void showRemaining(int64_t gameTick);

private:
    void showNeeds(size_t from, size_t to);

    std::vector<BuildingNeed> m_shown;
    int64_t m_endOfWork = 0;  // game tick; 0 while nothing is counted down
    Label m_header{root, "txtThisNextUpgrade"};
    Label m_note{root, "txtNeedsResearch"};  // names any obstacle, not only research
    Group m_items{root, "itemsGrid"};
    Button m_upgradeCards{root, "btnUpgradeCards"};
};
