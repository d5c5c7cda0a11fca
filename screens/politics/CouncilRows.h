#pragma once

#include "model/records/PoliticsCalls.h"
#include "model/shard/Shard.h"
#include "screens/politics/AllianceRows.h"

#include <optional>

class Client;

// Rows of a city's council. A citizen is identified by slot and user ID, as they were when the row was drawn.

// clang-format off

RECORD(CouncillorCell, PersonCell, (int32_t, slot), (std::string, votes))

/// What both lists show of a citizen.
RECORD(ResidentRow, Record,
    (int64_t, id),
    (int32_t, slot),
    (PersonCell, person),
    (std::string, rank),
    (std::vector<ButtonCell>, buttons),
    (bool, isOwn))

/// Of the `buttons` the promotion comes before the vote.
RECORD(CitizenRow, ResidentRow,
    (int32_t, god),  // of the house that the citizen's alliance belongs to
    (std::string, votes))

/// The state of an eviction: an icon of the office of each voter for it, and when it happens.
RECORD(EvictionCell, Record, (std::vector<std::string>, voterIcons), (DateTime, until))

RECORD(AdministrationRow, ResidentRow,
    (std::string, activity),
    (EvictionCell, eviction),
    (CityLeaderActions, action))  // of the only button in `buttons`

// clang-format on

/// Returns the city's leader, if it has one. `deputyCells` returns the deputies in the order of their slots.
std::optional<CouncillorCell> leaderCell(const Client& client, const Shard& city);
std::vector<CouncillorCell> deputyCells(const Client& client, const Shard& city);
std::vector<CitizenRow> citizenRows(Client& client, const Shard& city);
/// What the player's votes would bring about. The vote must be allowed.
struct VoteEffect {
    bool makesLeader = false;  // of a citizen who isn't yet
    std::string text;          // what is special about it: sentences, each after a blank
};
VoteEffect effectOfVote(const Client& client, const Shard& city, const CastCityVoteParams& request);
std::vector<AdministrationRow> administrationRows(const Client& client, const Shard& city);

/// What the viewer may do about a citizen's eviction; leaders may resign in their own row. Only leaders and deputies
/// have an action.
struct EvictionAction {
    CityLeaderActions action{};
    std::string text;
};
std::optional<EvictionAction> offeredEviction(const Shard& city, const ShardResources& viewer,
                                              const ShardResources& citizen, int64_t gameTick);
