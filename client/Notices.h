#pragma once

#include "base/Lifetime.h"
#include "model/Topic.h"

#include <functional>
#include <vector>

/// News travels once a frame, however often a thing changed, and to as many listeners as there are.
class Notices {
public:
    /// `hear` ends with its owner.
    void listen(Topic topic, const Lifetime& owner, std::function<void()> hear);
    void listen(Topic topic, Lifetime&& owner, std::function<void()> hear) = delete;  // it would never hear

    void changed(Topic topic) { m_isChanged[static_cast<size_t>(topic)] = true; }

    /// Once a frame. What changes while listeners hear is told in the next one.
    void deliver();

private:
    struct Listener {
        Lifetime::Watch owner;
        std::function<void()> hear;
    };
    static constexpr size_t kTopics = static_cast<size_t>(Topic::Count);
    std::vector<Listener> m_listeners[kTopics];
    bool m_isChanged[kTopics] = {};
};
