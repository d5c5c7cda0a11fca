#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/ways/Store.h"

/// The popup for rewards, except the aurei for invited friends. See ui::Reward.
class pnlReward : public ui::Panel<"store/pnlReward"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const ui::Reward& reward);

    /// Opens the popup, or if one is open, waits until it closes.
    static void show(ui::UICanvasManager& canvas, const ui::Reward& reward);

private:
    /// Explains a new region, and keeps the popup open until the player has had time to read.
    void welcome(const RegionWelcome& region);

    Button m_claim{content, "btnClaimReward"};
};
