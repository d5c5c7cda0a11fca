#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Rewards.h"

/// The gifts of the next rank, and the researches that later ranks open.
class RankUpRewardsPanel : public ui::Panel<"profile/RankUpRewardsPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateRankPanel();
    std::vector<ui::Prize> nextPrizes() const;

    const Label txtNextRankRewardsHeading{content, "txtNextRankRewardsHeading"};
    const Label txtNextResearchesHeading{content, "txtNextResearchesHeading"};
    ui::Rewards m_gifts{content, "contNextRankRewards"};
};
