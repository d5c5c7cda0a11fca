#pragma once

#include "ui/BehaviourPanel.h"

#include <QVariantList>

/// The gifts of the next rank, and the researches that later ranks open.
class RankUpRewardsPanel : public ui::Panel<"profile/RankUpRewardsPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    void UpdateRankPanel();
    QVariantList nextPrizes() const;

    Label txtNextRankRewardsHeading{content, "txtNextRankRewardsHeading"};
    Label txtNextResearchesHeading{content, "txtNextResearchesHeading"};
    Item m_gifts{content, "contNextRankRewards"};
};
