#pragma once

#include "model/rules/EmpireMapEnums.h"

#include <cstdint>
#include <string>

class Client;

/// An offer to found a home in a city of the map, or to move a home there with everything in it. A home takes up one of
/// the city's plots. Below, `cityShardID` is the city that the player may settle in.
struct HomeOffer {
    int32_t cityID = -1;          // PlayerCityData::ID of the home; -1 = there is no offer
    int64_t currentShardID = -1;  // the city where the home is now; below 1 = not founded yet
    bool hasBeenLost = false;     // the player has lost this home, and gets its buildings back

    bool isMove() const { return currentShardID > 0; }
    bool operator==(const HomeOffer&) const = default;
};

/// Returns the offer for one of the player's homes. There is none while the player lives on the newcomers' island, or
/// after the end of the world.
HomeOffer offerFor(const Client& client, int32_t cityID);
/// Returns the offer to found a home, for a player who has none. There is no offer for others.
HomeOffer offerForHomeless(const Client& client);

/// Returns whether the home can be founded in this city or moved to it, even if the player can't pay for it now.
bool canLiveIn(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Returns the price in coins; -1 = not possible.
int priceOf(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Explains why the home can't be founded or moved there now; empty = it can. `uiSlot`: that of
/// the plot; -1 = the first free one.
std::string whyNoHome(Client& client, const HomeOffer& offer, int64_t cityShardID, int uiSlot = -1);

/// Converts the UI slot of a plot into the forum slot that the server expects.
int forumSlotOf(int64_t cityShardID, int uiSlot);
/// Returns the UI slot of the first free plot in a city of the map; -1 = all are taken.
int freeUISlotIn(const Client& client, int64_t cityShardID);
/// Returns the city of the map that is suggested to the player, if possible in this region; -1 = none has room.
int64_t suggestCity(const Client& client, const HomeOffer& offer, ProvinceZones region = ProvinceZones::none);
