#pragma once

#include "model/records/Messages.h"
#include "ui/BehaviourPanel.h"
#include "ui/Pager.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/TabSystem.h"

class BehaviourPnlCommunications;

/// The lists of received and sent letters, five on a page.
class PnlMailList : public ui::Panel<"comms/PnlMailList"> {
public:
    using Panel::Panel;
    void Init(BehaviourPnlCommunications& frame);

private:
    void showTab(ui::listDisplay display);
    void UpdateMail();
    void ShowMailListInRange();

    ui::TabSystem m_tabs{root, "TabSystem"};
    ui::Pager m_pages{root, "contSideButtons"};
    Button m_compose{root, "btnCompose"};
    ui::listDisplay m_display{};
    BehaviourPnlCommunications* m_frame = nullptr;  // outlives this view
};
