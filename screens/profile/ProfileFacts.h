#pragma once

#include "ui/Facts.h"

#include <functional>
#include <optional>

class Client;
namespace ui {
class BehaviourPanel;
class Item;
}

/// The player of a profile. Fields are empty until they are known.
struct ProfiledPerson {
    int64_t userID;
    std::optional<int> numCities;
    std::optional<int> seat;            // as UserInfoData::senatePosition
    std::optional<int> placeInRanking;  // from 1
};

/// Moves a profile to the right if it opens in the senate, whose side panel stands at the left edge.
void keepClearOfSenatePanel(const Client& client, const ui::Item& root);

/// Returns the lines of a profile: house, alliance, cities, seat and place in the ranking. Links to other panels close
/// the profile.
std::vector<ui::Fact> profileFacts(ui::BehaviourPanel& profile, const ProfiledPerson& person);

/// Calls `onFound` with the player's place when the ranking is loaded. It isn't called for players without a place.
void findPlaceInRanking(ui::BehaviourPanel& profile, int64_t userID, std::function<void(int placeInRanking)> onFound);
