#pragma once

#include "ui/BehaviourPanel.h"

/// What each kind of place earns in glory every day, from Italy to Rome.
class PnlGloryPerDay : public ui::Panel<"politics/PnlGloryPerDay"> {
public:
    using Panel::Panel;
    void Init(const Action& goBack, const Action& leave);
    void OnCustomClose() override;

private:
    Action m_leave;
};
