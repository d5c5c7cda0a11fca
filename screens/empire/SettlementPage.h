#pragma once

#include "base/DateTime.h"
#include "base/Record.h"

#include <string>
#include <vector>

class Client;
struct Places;

// clang-format off

/// A line of picture, name and value, as Facts draws it.
RECORD(SettlementYield, Record, (std::string, sprite), (std::string, name), (std::string, value))

/// A plot of a city; rank 0: it is free.
RECORD(SettlementResident, Record, (int32_t, rank), (std::string, seal), (std::string, name))

/// What a capital holds of a commodity, and its prices for a unit.
RECORD(SettlementWare, Record,
    (int64_t, id), (std::string, sprite), (std::string, name),
    (std::string, cargoes), (std::string, buy), (std::string, sell),
    (std::string, reason))  // why it isn't traded with him; empty: it is

/// All that the panel of a place tells, by the names that its template reads.
RECORD(SettlementPage, Record,
    (std::string, kind),    // city, capital, stronghold, town, village, sacred; empty: the map doesn't know it
    (std::string, title), (std::string, note), (std::string, name), (std::string, level),
    (std::string, picture), (std::string, goods),
    (std::string, enter),   // what the button says that leads inside; empty: nobody can go there
    (std::string, hint),    // a sentence in the middle of its first page
    (int32_t, god, 7), (std::string, house),  // the owner's
    (int64_t, lockedBy, -1),  // the stronghold that keeps everybody from it
    (std::string, noRoom),  // why the chosen city couldn't keep what it gives away; empty: it can
    (int32_t, room, -1),    // how much of it the chosen city can still take in; -1: nobody knows

    // Whose it is
    (std::string, owner), (int64_t, ownerShardID, -1), (bool, isMine),  // the chosen city's
    (std::string, holder), (std::string, holderNote), (std::string, holderHint),
    (std::string, attack), (std::string, attackNote), (int64_t, attackerShardID, -1),
    (bool, needsLegion),    // the chosen city has one that could go there
    (bool, legionWaits),    // it stands there and may go in
    (int32_t, defence),     // points that a claim has to outdo
    (int32_t, claimed),     // by the chosen city
    (std::string, shelter), // how long nobody may take it yet

    // By kind
    (std::vector<SettlementYield>, yields), (int32_t, cargoes),
    (std::vector<SettlementResident>, residents), (int32_t, ownPlot, -1), (bool, isRome), (std::string, emptyText),
    (std::string, standing), (bool, isPacified), (DateTime, nextRaid),
    (int32_t, freeLanes), (std::string, lanesText), (DateTime, opens))

// clang-format on

SettlementPage readSettlement(Client& client, int64_t shardID);
std::vector<SettlementWare> readMarket(Client& client, int64_t capitalShardID);
/// Barbarians who have struck a place stay for a while; empty while one of them hasn't.
std::string tellWhenBarbariansLeave(const Places& places, int64_t shardID, DateTime now);
