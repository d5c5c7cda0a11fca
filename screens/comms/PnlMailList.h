/*
 * Declares a tabbed, paged panel of letters. The chosen tab's display is kept in `m_display`, and
 * `rowsInRange` is const, so collecting a page's rows can't change the panel's own members.
 */
#pragma once

#include "model/records/Messages.h"
#include "ui/BehaviourPanel.h"
#include "ui/Pager.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

class BehaviourPnlCommunications;

// clang-format off

RECORD(MailRow, Record,
    (int64_t, id),
    (std::string, name),
    (std::string, date),
    (std::string, title),
    (std::string, body),
    (bool, isRead))

// clang-format on

/// The lists of received and sent letters, five on a page.
class PnlMailList : public ui::Panel<"comms/PnlMailList"> {
public:
    using Panel::Panel;
    void Init(BehaviourPnlCommunications& frame);

private:
    void showTab(ui::listDisplay display);
    void UpdateMail();
    void ShowMailListInRange();
    std::vector<MailRow> rowsInRange() const;

    ui::TabSystem m_tabs{root, "TabSystem"};
    ui::Rows<MailRow> m_letters{root, "letters"};
    ui::Pager m_pages{root, "contSideButtons"};
    Button m_compose{root, "btnCompose"};
    ui::listDisplay m_display{};
    // Null after construction, because the inherited constructors take no frame. It has to be set
    // before anything follows the pointer.
    BehaviourPnlCommunications* m_frame = nullptr;  // outlives this view
};
