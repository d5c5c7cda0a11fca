#pragma once

#include "ui/BehaviourPanel.h"

#include <functional>

/// Asks whether a legion marches as a friend, who defends the place, or as an enemy.
class BehaviourPnlMoveToCity : public ui::Panel<"empire/BehaviourPnlMoveToCity"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Empire};

    struct Question {
        int64_t targetShardID = -1;
        std::chrono::seconds timeOfMarch{};
        // Why the legion can't march as a friend or enemy; empty = it can.
        std::string friendReason;
        std::string enemyReason;
        // What the legion would find there, shown in place of the usual description; empty = nothing special.
        std::string friendNote;
        std::string enemyNote;
    };
    void Init(const Question& question, std::function<void(bool asFriend)> onChosen);
};
