#pragma once

#include "ui/BehaviourPanel.h"

#include <functional>

/// A legion's march: as a friend, who helps to hold the place, or as an enemy.
class BehaviourPnlMoveToCity : public ui::Panel<"empire/BehaviourPnlMoveToCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};

    struct Choice {
        int64_t targetShardID = -1;
        int seconds = 0;
        std::string friendReason;  // why not; empty: he may
        std::string enemyReason;
        std::string enemyNote = {};  // he may, but nothing awaits him there
        std::string friendNote = {};
    };
    void Init(const Choice& march, std::function<void(bool asFriend)> go);
};
