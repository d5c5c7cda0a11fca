#pragma once

#include "ui/BehaviourPanel.h"

/// The house that won the last glory round, and its leaders.
class PnlGloryRoundWinners : public ui::Panel<"politics/PnlGloryRoundWinners"> {
public:
    using Panel::Panel;
    void Init();
};
