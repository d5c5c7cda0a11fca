#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/ways/Store.h"

/// Whatever the game gives shows in this one popup. See ui::Reward.
class pnlReward : public ui::Panel<"store/pnlReward"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const ui::Reward& reward);

    /// Rewards that come together are shown one after the other.
    static void show(ui::UICanvasManager& canvas, const ui::Reward& reward);

private:
    void welcome(const RegionWelcome& region);

    Button m_claim{content, "btnClaimReward"};
};
