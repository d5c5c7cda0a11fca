#pragma once

#include "base/DateTime.h"
#include "base/Record.h"
#include "model/rules/SenateEnums.h"

#include <string>
#include <vector>

class Client;
struct Places;

// clang-format off

/// A line of picture, name and value, as Facts draws it.
RECORD(PlaceYield, Record, (std::string, sprite), (std::string, name), (std::string, value))

/// A plot of a city; rank 0 = free.
RECORD(PlotResident, Record, (int32_t, rank), (std::string, seal), (std::string, name))

/// A commodity on a capital's market: its stock and its prices for a unit.
RECORD(MarketWare, Record,
    (int64_t, id), (std::string, sprite), (std::string, name),
    (std::string, cargoes), (std::string, buy), (std::string, sell),
    (std::string, reason))  // why the player can't trade it; empty = allowed

/// Everything on the page of a place, by the names that its template reads.
RECORD(PlacePage, Record,
    (std::string, kind),  // city, capital, stronghold, town, village, sacred; empty = unknown place
    (std::string, title), (std::string, note), (std::string, name), (std::string, level),
    (std::string, picture), (std::string, goods),
    (std::string, enter),  // text of the button that opens the place; empty = closed
    (std::string, hint),  // a sentence in the middle of the first tab
    (int32_t, god, toInt(SenateGods::none)), (std::string, house),  // the owner's
    (int64_t, lockedBy, -1),  // the stronghold that locks the place; -1 = none
    (std::string, whyNotStored),  // why the selected city can't store these goods; empty = it can
    (int32_t, freeStorage, -1),  // units that the selected city can still store; -1 = unknown
    (int32_t, underWay),  // units that its collectors are bringing already

    // The owner
    (std::string, owner), (int64_t, ownerShardID, -1), (bool, isMine),  // owned by the selected city
    (std::string, holder), (std::string, holderNote), (std::string, holderHint),  // the texts about the owner
    (std::string, attack), (std::string, attackNote),  // the texts about an attack, or a claim of the player
    (int64_t, attackerShardID, -1),
    (bool, needsLegion),  // the selected city has a legion that could go there
    (bool, legionWaits),  // the selected city's legion is there and can enter
    (int32_t, defence),  // points that a claim has to exceed
    (int32_t, claimed),  // points claimed by the selected city
    (std::string, shelter),  // how long the place can't be captured yet

    // By kind
    (std::vector<PlaceYield>, yields), (int32_t, cargoes),
    (std::vector<PlotResident>, residents), (int32_t, ownPlot, -1), (bool, isRome), (std::string, emptyText),
    (std::string, standing), (bool, isPacified), (DateTime, nextRaid),  // `standing`: a stronghold's state
    (int32_t, freeLanes), (std::string, lanesText), (DateTime, opens))  // `opens`: when legions can enter again

// clang-format on

PlacePage readPlace(Client& client, int64_t shardID);
/// Explains that the selected city can't store all of these units; empty if it can.
std::string warnOfLosses(const PlacePage& page, int units);
std::vector<MarketWare> readMarket(Client& client, int64_t capitalShardID);
/// Tells when barbarians will leave a place that they have struck; empty while any of them hasn't struck yet.
std::string describeBarbariansDeparture(const Places& places, int64_t shardID, DateTime now);
