#include "client/Notices.h"

#include <utility>

void Notices::listen(Topic topic, const Lifetime& owner, std::function<void()> onChange)
{
    m_listeners[static_cast<size_t>(topic)].push_back({owner.watch(), std::move(onChange)});
}

void Notices::deliver()
{
    for (size_t topic = 0; topic < kTopics; ++topic) {
        if (!std::exchange(m_isChanged[topic], false)) continue;
        auto& listeners = m_listeners[topic];
        std::erase_if(listeners, [](const Listener& listener) { return listener.owner.isOver(); });
        // By index and as a copy, since a listener may add others or end itself.
        for (size_t i = 0, count = listeners.size(); i < count; ++i)
            if (!listeners[i].owner.isOver()) std::function(listeners[i].onChange)();
    }
}
