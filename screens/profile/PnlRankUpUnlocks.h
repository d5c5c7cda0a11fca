#pragma once

#include "client/profile/RankGifts.h"
#include "ui/AlbumFlow.h"
#include "ui/BehaviourPanel.h"

/// A rank just taken, and all that it gave. A tap on a research that it opens leads there, one beside it closes it.
class PnlRankUpUnlocks : public ui::Panel<"profile/PnlRankUpUnlocks"> {
public:
    using Panel::Panel;
    void Init(int rank, const RankGifts& gifts);

private:
    const Label m_unlocked{content, "txtUnlocked"};
    const ui::AlbumFlow m_researches{content, "researchItems"};
};
