#pragma once

#include "model/rules/ReportEnums.h"
#include "ui/BehaviourPanel.h"

/// Settings for alerts about news, and for the chat over the map.
class SubPnlSettings : public ui::Panel<"comms/SubPnlSettings"> {
public:
    using Panel::Panel;
    void Init();

private:
    struct AlertSetting {
        Button row;
        Toggle tgl;
        NotificationStates::Flags flag;
    };
    void UpdateAlertSettingObjects() const;

    Choice m_popup{root, "DropDownList"};
    std::vector<AlertSetting> m_alerts;
};
