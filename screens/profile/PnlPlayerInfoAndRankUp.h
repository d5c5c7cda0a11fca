#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"
#include "ui/UserSealAndSurround.h"

/// The player's own profile, with the way to the next rank.
class PnlPlayerInfoAndRankUp : public ui::Panel<"profile/PnlPlayerInfoAndRankUp"> {
public:
    using Panel::Panel;
    /// `goBack` returns to the panel that opened this one. Without it there is no back button.
    void Init(Action goBack = {});

private:
    void SetPlayerInfo();
    /// Shows what the next rank costs, and whether the player can have it now.
    void CanRankUpTest();
    void askAndRankUp();
    void DoRankUp();
    void ResignFromSenate();

    ui::UserSealAndSurround m_seal{content, "UserSealAndSurround"};
    const Label txtName{content, "txtName"};
    const Label txtToNextLevel{content, "rankProgressBar/txtNextLevel"};
    const Bar rankProgressBar{content, "rankProgressBar"};
    const ui::PriceButton btnRankUp{content, "btnRankUp"};
    const Button btnRankRewards{content, "btnRankRewards"};
    const Button btnEditForumTopper{content, "btnEditForumTopper"};
    const Button btnEditSeal{content, "btnEditSeal"};
    const Button btnResignSenate{content, "btnResignSenate"};
    ui::Facts m_facts{content, "StatsLayoutG"};
    std::optional<int> m_placeInRanking;  // from 1; empty until it is known
};
