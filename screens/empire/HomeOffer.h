#pragma once

#include <cstdint>
#include <string>

class Client;

/// One of the player's own cities that can be founded on the empire map, or moved there with everything in it. Below,
/// `cityShardID` is a city of the map, which has plots for several players' own cities.
struct HomeOffer {
    int32_t cityID = -1;          // -1 = no city
    int64_t currentShardID = -1;  // its present place; below 1 = not founded yet
    bool hasBeenLost = false;     // its buildings return from the lost place

    bool isMove() const { return currentShardID > 0; }
};

/// Returns the offer for one of the player's cities; none while the player lives on the newcomers' island, or after the
/// end of the world.
HomeOffer offerFor(const Client& client, int32_t cityID);
/// Returns the offer for a player without any city, who can found a new one; no city if the player has one.
HomeOffer offerForHomeless(const Client& client);

/// Returns whether the city can be founded in or moved to this place, even if the player can't pay for it now.
bool canLiveIn(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Returns the price in denarii; -1 = not possible.
int priceOf(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Explains why the city can't be founded or moved there now; empty = it can. `plot`: its index on the map;
/// -1 = the first free one.
std::string refusalOf(Client& client, const HomeOffer& offer, int64_t cityShardID, int plot = -1);

/// Converts the index of a plot on the map into the forum slot that the server expects.
int forumSlotOf(int64_t cityShardID, int plot);
/// Returns the first free plot of a city of the map; -1 = all are taken.
int freePlotIn(const Client& client, int64_t cityShardID);
/// Returns the city of the map that is suggested to the player; -1 = none has room.
int64_t suggestCity(const Client& client, const HomeOffer& offer);
