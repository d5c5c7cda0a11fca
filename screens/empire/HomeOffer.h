#pragma once

#include <cstdint>
#include <string>

class Client;

/// A city of the player that needs a place on the map, to be founded there or moved there with everything in it.
struct HomeOffer {
    int32_t cityID = -1;       // -1 = no city
    int64_t standsAt = -1;     // its present place; below 1 = it is to be founded
    bool hasBeenLost = false;  // its buildings return from the lost place

    bool moves() const { return standsAt > 0; }
};

HomeOffer offerFor(const Client& client, int32_t cityID);
/// Returns the offer for a player without any city, who can found the first one.
HomeOffer offerForHomeless(const Client& client);

/// Returns whether the city could stand there, whatever it costs.
bool isOpenTo(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Returns the price in denarii; -1 = not possible.
int priceOf(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Explains why it isn't possible now; empty = it is. `plot` counts as on the map, -1 = any free one.
std::string refusalOf(Client& client, const HomeOffer& offer, int64_t cityShardID, int plot = -1);

/// Converts a plot of the map into the server's number.
int forumSlotOf(int64_t cityShardID, int plot);
/// Returns the first free plot; -1 = the city is full.
int freePlotIn(const Client& client, int64_t cityShardID);
/// Returns the city at which the player starts to look; -1 = none has room.
int64_t suggestCity(const Client& client, const HomeOffer& offer);
