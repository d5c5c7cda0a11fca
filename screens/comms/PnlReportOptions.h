#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Segments.h"

class PnlReports;

/// Actions for all reports of the sections that are ticked in the menu beside this page.
class PnlReportOptions : public ui::Panel<"comms/PnlReportOptions"> {
public:
    using Panel::Panel;
    void Init(PnlReports& reports);
    void updateButtonStates(int numSelected) const { root.set("numSelected", numSelected); }

private:
    ui::Segments m_select{root, "selectCont"};
};
