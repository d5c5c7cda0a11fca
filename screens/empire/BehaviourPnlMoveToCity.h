#pragma once

#include "ui/BehaviourPanel.h"

#include <functional>

/// Asks whether a legion marches as a friend, who defends the place, or as an enemy.
class BehaviourPnlMoveToCity : public ui::Panel<"empire/BehaviourPnlMoveToCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};

    struct Choice {
        int64_t targetShardID = -1;
        int seconds = 0;
        // Why the legion can't march as a friend or enemy; empty = it can.
        std::string friendReason;
        std::string enemyReason;
        // What it would find there, in place of the usual description; empty = nothing special.
        std::string friendNote = {};
        std::string enemyNote = {};
    };
    void Init(const Choice& march, std::function<void(bool asFriend)> onChosen);
};
