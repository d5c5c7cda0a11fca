#pragma once

#include "ui/BehaviourPanel.h"

/// While the player chooses where a legion marches: what to do, and the way out.
class PnlSelectValidPositionToSendLegion : public ui::Panel<"empire/PnlSelectValidPositionToSendLegion"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(Action cancel);

private:
    const Button m_cancel{root, "btnCancel"};
};
