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
    Label txtName{content, "txtName"};
    Label txtToNextLevel{content, "rankProgressBar/txtNextLevel"};
    Bar rankProgressBar{content, "rankProgressBar"};
    ui::PriceButton btnRankUp{content, "btnRankUp"};
    Button btnRankRewards{content, "btnRankRewards"};
    Button btnEditForumTopper{content, "btnEditForumTopper"};
    Button btnEditSeal{content, "btnEditSeal"};
    Button btnResignSenate{content, "btnResignSenate"};
    ui::Facts m_facts{content, "StatsLayoutG"};
    std::optional<int> m_placeInRanking;  // from 1; empty until it is known
};
