#pragma once

#include "base/Lifetime.h"

#include <functional>
#include <vector>

/// What has changed in the player's world. Who shows something listens; nobody calls into a panel.
enum class Topic {
    City,       // the city's image: an update, or a deed written into it
    CityShown,  // another city, or none
    Balances,   // coins and points
    Research,
    Legions,
    Explorers,
    Cities,  // the player's own
    Empire,  // who owns what
    Cards,
    Reports,
    Mail,
    Chat,
    Alliance,
    Politics,
    Quests,
    Tutorial,
    Settings,
    Account,  // who is logged in, his Vavurod and card points
    Worlds,   // the list to choose from
    Loading,  // how far entering the game has come
    Count
};

/// News travels once a frame, however often a thing changed, and to as many listeners as there are.
class Notices {
public:
    /// `hear` ends with its owner.
    void listen(Topic topic, const Lifetime& owner, std::function<void()> hear);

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
