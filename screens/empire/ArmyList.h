#pragma once

#include "base/Record.h"
#include "model/records/Legions.h"
#include "model/rules/SenateEnums.h"
#include "ui/SmallOptionsPanel.h"

#include <string>
#include <vector>

class Client;
struct MoveableSpriteData;

// clang-format off

/// A row in the list of the friendly or of the hostile armies at a place.
RECORD(ArmyRow, Record,
    (int64_t, id),            // MoveableSpriteData::ID
    (std::string, name),
    (std::string, seal),
    (int32_t, rank, 1),       // of its owner
    (int32_t, numArmies, 1),  // of barbarians
    (int32_t, god, toInt(SenateGods::none)),
    (bool, isOwn),
    (bool, isBarbarian),
    (double, health, 1.0),  // of its fort, 0 to 1
    (DateTime, lockedUntil),  // end of the battle that holds it; DateTime() = none
    (std::string, about))  // an owner's rank, "no army" for an own legion without men, or barbarians' level and glory

// clang-format on

/// Returns the hostile or the friendly armies at a place: the player's own, then other legions, then barbarians.
std::vector<ArmyRow> listArmies(const Client& client, int64_t shardID, bool hostile);

/// Returns the legion that the selected city can send over the map, or nullptr. Newcomers can't send theirs.
const Legion* legionOfSelectedCity(const Client& client);

/// Tells how strong barbarians are, and how many of their armies one victory beats.
std::string describeArmies(const MoveableSpriteData& barbarians);

/// Returns the player's legions that are at the target's place and on the other side. Every legion is an enemy of
/// barbarians. whyNoAttack() tells whether they can attack now.
std::vector<const Legion*> findAttackers(const Client& client, const MoveableSpriteData& target);
/// Explains why the player can't attack now. Empty = a legion can, or the player first chooses one of several.
std::string whyNoAttack(const Client& client, const MoveableSpriteData& target);
/// Opens the battle. If the player has several legions there, `choice` first offers them.
void attack(Client& client, const MoveableSpriteData& target, const ui::SmallOptionsPanel& choice,
            const ui::Item& beside);

/// Explains why a hostile march would achieve nothing: a sacred space will still be closed on arrival, a place can't be
/// claimed, nobody lives in a city, or the player has no research that brings a prize there. Empty = it can achieve
/// something.
std::string whyMarchIsUseless(const Client& client, Legion legion, int64_t targetShardID,
                              DateTime::Duration timeOfMarch);
/// Explains why the selected city couldn't claim this place; empty = it could. The place may have an owner.
std::string whyNoClaim(const Client& client, int64_t targetShardID);
/// Tells what an enemy can still do at a place without being able to claim it; empty for sacred spaces.
std::string explainEnemyOptions(const Client& client, int64_t targetShardID);
