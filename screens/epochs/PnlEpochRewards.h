#pragma once

#include "model/records/AccountReplies.h"
#include "ui/AlbumFlow.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// What the end of an epoch brings: the place that each house takes, the bundles for it, and what is in them. He may
/// choose one.
class PnlEpochRewards : public ui::Panel<"epochs/PnlEpochRewards"> {
public:
    using Panel::Panel;
    void Init();
    /// 0 = the places, 1 = the bundles for his own, 2 = what is in the first of them.
    void show(int view);

private:
    enum class RewardTier { gold, silver, bronze, stone };

    void ShowRewardTiers();
    void ShowBundleOptions(RewardTier tier);
    void ShowBundleContents(size_t bundle);
    void askToClaim(const ZelcorEpochRewardBundle& bundle);
    void claim(const ZelcorEpochRewardBundle& bundle);

    /// He may choose one of the epoch before.
    bool isDue() const;
    bool isEarned(RewardTier tier) const;
    std::vector<ZelcorEpochRewardBundle> bundlesOf(RewardTier tier) const;
    std::vector<int> housesOf(RewardTier tier) const;

    RewardTier m_tier = RewardTier::gold;
    Item m_album{content, "transBundles"};
    Button m_claim{content, "btnClaimBundle"};
};
