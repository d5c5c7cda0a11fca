#pragma once

#include "screens/comms/ReportPage.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"

/// One report, with buttons to show its place, to delete or forward it, and to watch the battle again.
class BehaviourSubPnlReportView : public ui::Panel<"comms/BehaviourSubPnlReportView"> {
public:
    using Panel::Panel;
    void Init(const Report& report, Action forward);
    /// Shows an entry of the city's glory log, without buttons.
    void Init(const GloryAuditEntry& entry, DateTime time);

private:
    void show(const ReportPage& page) const;
    void askToDelete();
    bool isInShownCity() const;
    bool canShowPlace() const;
    void GotoReportShard() const;

    Button m_showPlace{root, "btnEye"};
    Button m_delete{root, "btnDelete"};
    Button m_forward{root, "btnSend"};
    Button m_replay{root, "btnGeneral"};
    ui::Facts m_facts{root, "txtBody/facts"};
    int64_t m_reportID = -1;
    ReportPlace m_place;
};
