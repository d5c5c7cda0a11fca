#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/TimeLeft.h"

/// Shows who invades from an invasion marker, the time until the next wave, and the number of waves.
class PnlInvasionMarker : public ui::Panel<"empire/PnlInvasionMarker"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};
    void Init(int32_t markerID);

private:
    void refresh();
    void followMarker() const;

    int32_t m_markerID = -1;
    ui::TimeLeft m_time{content, "InvasionInfoSection/time"};
};
