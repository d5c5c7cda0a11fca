#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rewards.h"

/// What the next rank gives, and the researches that wait behind the ranks to come.
class RankUpRewardsPanel : public ui::Panel<"profile/RankUpRewardsPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateRankPanel();
    std::vector<ui::Prize> nextPrizes() const;

    const Label txtNextRankRewardsHeading{content, "txtNextRankHeading"},
        txtNextResearchesHeading{content, "txtNextResearchHeading"};
    const ui::Rewards m_gifts{content, "contNextRankRewards"};
};
