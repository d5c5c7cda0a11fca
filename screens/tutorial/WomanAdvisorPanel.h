#pragma once

#include "client/player/PlayerQuests.h"
#include "ui/Controls.h"

class PnlQuests;

/// The priestess's page in PnlQuests: the goods that other citizens collected in the player's suburb yesterday, and the
/// reward for them.
class WomanAdvisorPanel {
public:
    WomanAdvisorPanel(PnlQuests& panel, const ui::Item& page);
    /// Shows yesterday's collections. They don't count as news any more.
    void Update();

private:
    void UpdateCollectButton() const;
    void PressClaimRewardButton();

    PnlQuests& m_panel;
    ui::Item m_page;
    ui::Button m_claim{m_page, "btnClaimReward"};
    PlayerQuests::YesterdayCollectionData m_collectionData;
};
