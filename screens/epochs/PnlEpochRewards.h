#pragma once

#include "model/records/AccountReplies.h"
#include "ui/Advisor.h"
#include "ui/AlbumFlow.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// The prizes of an epoch: the place of each house, the bundles for each place, and their contents. After an epoch the
/// player can claim one bundle.
class PnlEpochRewards : public ui::Panel<"epochs/PnlEpochRewards"> {
public:
    using Panel::Panel;
    void Init();
    enum class View { Tiers, Bundles, Contents };
    /// Opens a view: the places of the gods' houses, the bundles for the player's place, or the first of these bundles.
    void show(View view);

private:
    /// For the first, second and third house, and for all others.
    enum class Tier { Gold, Silver, Bronze, Stone };

    void ShowRewardTiers();
    void ShowBundleOptions(Tier tier);
    void ShowBundleContents(size_t index);
    void askToClaim(const ZelcorEpochRewardBundle& bundle);
    void claim(const ZelcorEpochRewardBundle& bundle);

    /// Returns whether the player can claim a prize for the previous epoch.
    bool isPrizeDue() const;
    bool isEarned(Tier tier) const;
    std::vector<ZelcorEpochRewardBundle> bundlesOf(Tier tier) const;
    std::vector<int> housesOf(Tier tier) const;

    Tier m_tier = Tier::Gold;
    ui::Advisor m_advisor{content, "advisor"};
    ui::AlbumFlow m_album{content, "transBundles"};
    Button m_claim{content, "btnClaimBundle"};
};
