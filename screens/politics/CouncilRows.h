#pragma once

#include "model/records/PoliticsCalls.h"
#include "model/shard/Shard.h"
#include "screens/politics/AllianceRows.h"

#include <optional>

class Client;

// What the council of a city shows. A citizen goes by his slot and his user id, as they were when the row was drawn.

// clang-format off

RECORD(CouncillorCell, Record, (int64_t, id), (int32_t, slot), (std::string, seal), (std::string, name), (int32_t, rank), (std::string, votes))

RECORD(CitizenRow, Record,
    (int64_t, id),
    (int32_t, slot),
    (PersonCell, who),
    (int32_t, god),
    (std::string, rank),
    (std::string, votes),
    (std::vector<DeedCell>, deeds),  // Promote stands before the vote
    (bool, isOwn))

/// How far an eviction has come: who is for it, and when it happens.
RECORD(EvictionCell, Record, (std::vector<std::string>, voters), (DateTime, until))

RECORD(AdministrationRow, Record,
    (int64_t, id),
    (int32_t, slot),
    (PersonCell, who),
    (std::string, activity),
    (std::string, rank),
    (EvictionCell, eviction),
    (std::vector<DeedCell>, deeds),
    (CityLeaderActions, action),  // of the one deed
    (bool, isOwn))

// clang-format on

/// The leader, and his deputies in the order of their places.
std::optional<CouncillorCell> leaderCell(const Client& client, const Shard& city);
std::vector<CouncillorCell> deputyCells(const Client& client, const Shard& city);
std::vector<CitizenRow> citizenRows(const Client& client, const Shard& city);
std::vector<AdministrationRow> administrationRows(const Client& client, const Shard& city);

/// What the one who looks may do about a citizen's stay; nothing for plain citizens.
struct EvictionDeed {
    CityLeaderActions action{};
    std::string text{};
};
std::optional<EvictionDeed> evictionDeed(const Shard& city, const ShardResources& viewer, const ShardResources& citizen,
                                         int64_t gameTick);
