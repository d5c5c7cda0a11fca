#pragma once

#include "base/Lifetime.h"
#include "model/Topic.h"

#include <functional>
#include <vector>

/// Tells listeners that a topic has changed: once a frame, even after several changes.
class Notices {
public:
    /// Listens until `owner` ends.
    void listen(Topic topic, const Lifetime& owner, std::function<void()> onChange);

    void changed(Topic topic) { m_isChanged[size_t(topic)] = true; }

    /// Calls the listeners. Called once a frame; changes that listeners make are delivered in the next one.
    void deliver();

private:
    struct Listener {
        Lifetime::Watch owner;
        std::function<void()> onChange;
    };
    static constexpr auto kTopics = size_t(Topic::Count);
    std::vector<Listener> m_listeners[kTopics];
    bool m_isChanged[kTopics] = {};
};
