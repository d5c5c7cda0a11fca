#pragma once

#include "ui/BehaviourPanel.h"

/// A table of the daily glory of each kind of place, with a line for each region of the empire.
class PnlGloryPerDay : public ui::Panel<"politics/PnlGloryPerDay"> {
public:
    using Panel::Panel;
    /// `goBack` runs when the player taps the back button, `leave` when the player closes the panel.
    void Init(const Action& goBack, const Action& leave);
    void OnCustomClose() override;

private:
    Action m_leave;
};
