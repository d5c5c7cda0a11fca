#pragma once

#include "ui/Facts.h"

#include <functional>
#include <optional>

class Client;
namespace ui {
class BehaviourPanel;
class Item;
}

/// Of whom a profile tells; what isn't known yet is none.
struct ProfiledPerson {
    int64_t userID;
    std::optional<int> numCities{};
    std::optional<int> place{};  // in the ranking, from 1
};

/// In the senate its own panel has the left edge: what is read of a person stands beside that.
void leaveRoomForSenate(const Client& client, const ui::Item& root);

/// House, alliance, cities, seat and place in the ranking. What leads on closes the profile.
std::vector<ui::Fact> profileFacts(ui::BehaviourPanel& profile, const ProfiledPerson& person);

/// Tells his place as soon as the ranking is there; nothing when he has none.
void findInRanking(ui::BehaviourPanel& profile, int64_t userID, std::function<void(int place)> then);
