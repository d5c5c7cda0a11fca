#pragma once

#include "client/player/PlayerQuests.h"
#include "ui/Controls.h"

class PnlQuests;

/// The priestess's page: what others have collected from the player's city yesterday, and his thanks for it.
class WomanAdvisorPanel {
public:
    WomanAdvisorPanel(PnlQuests& panel, const ui::Item& page);
    /// What is shown is no news any more.
    void Update();

private:
    void UpdateCollectButton() const;
    void PressClaimRewardButton();

    PnlQuests& m_panel;
    const ui::Item m_page;
    const ui::Button m_claim{m_page, "btnClaimReward"};
    PlayerQuests::YesterdayCollectionData m_collectionData;
};
