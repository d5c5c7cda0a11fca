#pragma once

#include "client/profile/RankGifts.h"
#include "ui/AlbumFlow.h"
#include "ui/BehaviourPanel.h"

/// The player's new rank with its gifts. A tap on a new research opens it in the research panel; a tap elsewhere closes
/// the panel.
class PnlRankUpUnlocks : public ui::Panel<"profile/PnlRankUpUnlocks"> {
public:
    using Panel::Panel;
    void Init(int rank, const RankGifts& gifts);

private:
    ui::AlbumFlow m_researches{content, "researchItems"};
};
