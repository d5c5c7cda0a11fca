#pragma once

#include "ui/BehaviourPanel.h"

/// The house that won the last round, and those who led it.
class PnlGloryRoundWinners : public ui::Panel<"politics/PnlGloryRoundWinners"> {
public:
    using Panel::Panel;
    void Init();
};
