#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/EpochBanner.h"
#include "ui/PriceButton.h"

/// The glory of the seven gods' houses in the current round.
class PnlEpochsScreen : public ui::Panel<"epochs/PnlEpochsScreen"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Epochs};
    void Init();
    /// Returns to the previous scene.
    void OnCustomClose() override;
    bool closesOnEscape() const override { return true; }

private:
    void setUpButtons();
    void refresh();

    ui::EpochBanner m_banner{root, "EpochBanner"};
    ui::PriceButton m_lastRound{root, "btnLastRoundResult"};  // has no price, but can tell why it is disabled
    Button m_rewards{root, "btnEpochRewards"};
    Button m_help{root, "btnHelpRound"};
    Button m_exit{root, "btnExit"};
    Button m_worldEnd{root, "btnWorldEnd"};
};
