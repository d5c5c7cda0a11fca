#pragma once

#include <cstdint>
#include <string>

class Client;

/// One of the player's cities that looks for a place on the map: founded there, or moved with all that belongs to it.
struct HomeOffer {
    int32_t cityID = -1;       // none looks for one
    int64_t standsAt = -1;     // below 1: it is to be founded
    bool hasBeenLost = false;  // and what he owned there comes back with it

    bool moves() const { return standsAt > 0; }
};

HomeOffer offerFor(const Client& client, int32_t cityID);
/// Who has no city at all founds his first one wherever the map lets him.
HomeOffer offerForHomeless(const Client& client);

/// Could it stand there at all, whatever that costs?
bool isOpenTo(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Denarii; -1 = it can't.
int priceOf(const Client& client, const HomeOffer& offer, int64_t cityShardID);
/// Why not, in the player's words; empty: it can. `plot` as the map shows them, -1 = any free one.
std::string refusalOf(Client& client, const HomeOffer& offer, int64_t cityShardID, int plot = -1);

/// Plots as the server counts them.
int forumSlotOf(int64_t cityShardID, int plot);
/// The first free one; -1 = the city is full.
int freePlotIn(const Client& client, int64_t cityShardID);
/// The city to begin looking from when he has none: people live there, and a plot is free. -1 = none is known.
int64_t suggestCity(const Client& client, const HomeOffer& offer);
