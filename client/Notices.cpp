#include "client/Notices.h"

void Notices::listen(Topic topic, const Lifetime& owner, std::function<void()> onChange)
{
    m_listeners[size_t(topic)].push_back({owner.watch(), std::move(onChange)});
}

void Notices::deliver()
{
    for (size_t topic = 0; topic < kTopics; ++topic) {
        if (!m_isChanged[topic]) continue;
        m_isChanged[topic] = false;
        auto& listeners = m_listeners[topic];
        std::erase_if(listeners, [](const Listener& listener) { return listener.owner.isOver(); });
        // By index and as a copy, since a listener may add others or end itself.
        const size_t count = listeners.size();
        for (size_t i = 0; i < count; ++i) {
            const Listener listener = listeners[i];
            if (!listener.owner.isOver()) listener.onChange();
        }
    }
}
