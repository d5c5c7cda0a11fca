#pragma once

#include "ui/BehaviourPanel.h"

/// A table of the daily glory of each kind of place, by zone from Italy to Rome.
class PnlGloryPerDay : public ui::Panel<"politics/PnlGloryPerDay"> {
public:
    using Panel::Panel;
    void Init(const Action& goBack, const Action& leave);
    void OnCustomClose() override;

private:
    Action m_leave;
};
