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
        std::string friendReason;  // why it can't; empty = it can
        std::string enemyReason;
        std::string enemyNote = {};  // it can, but this is what it would find there
        std::string friendNote = {};
    };
    void Init(const Choice& march, std::function<void(bool asFriend)> onChosen);
};
