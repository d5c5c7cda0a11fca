#pragma once

#include "ui/BehaviourPanel.h"

struct ClientDataText;

/// The list of changes in this version.
class BehaviourPnlPatchNotes : public ui::Panel<"login/BehaviourPnlPatchNotes"> {
public:
    using Panel::Panel;
    void Init(const ClientDataText& log);

private:
    Button m_understood{content, "btnUnderstood"};
};
