#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/PriceButton.h"
#include "ui/UserSealAndSurround.h"

/// The player's own profile: who he is, and the next rank.
class PnlPlayerInfoAndRankUp : public ui::Panel<"profile/PnlPlayerInfoAndRankUp"> {
public:
    using Panel::Panel;
    /// `back` leads to where he came from; none: there is no way back.
    void Init(Action back = {});

private:
    void SetPlayerInfo();
    void CanRankUpTest();
    void askAndRankUp();
    void DoRankUp();
    void ResignFromSenate();

    const ui::UserSealAndSurround m_seal{content, "UserSealAndSurround"};
    const Label txtName{content, "txtName"}, txtToNextLevel{content, "rankProgressBar/txtNextLevel"};
    const Bar rankProgressBar{content, "rankProgressBar"};
    const ui::PriceButton btnRankUp{content, "btnRankUp"};
    const Button btnRankRewards{content, "btnRankRewards"}, btnEditForumTopper{content, "btnEditForumTopper"},
        btnEditSeal{content, "btnEditSeal"}, btnResignSenate{content, "btnResignSenate"};
    const ui::Facts m_facts{content, "StatsLayoutG"};
    std::optional<int> m_place;  // in the ranking
};
