#pragma once

#include "client/profile/ResearchOffers.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/TimeLeft.h"

/// The player sets his scholars to work: a tap on a research starts it.
class BehaviourPnlResearch : public ui::Panel<"profile/BehaviourPnlResearch"> {
public:
    using Panel::Panel;
    void Init();

private:
    void refresh();

    const Label m_current{content, "txtCurrentResearch"};
    const ui::TimeLeft m_timeLeft{content, "timeLeft"};
    const ui::Rows<ResearchOffer> m_researches{content, "researches"};
};
