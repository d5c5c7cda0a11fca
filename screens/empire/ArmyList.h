#pragma once

#include "base/Record.h"
#include "model/records/Legions.h"
#include "ui/SmallOptionsPanel.h"

#include <string>
#include <vector>

class Client;
struct MoveableSpriteData;

// clang-format off

/// One of the armies that stand on a side of a place.
RECORD(ArmyRow, Record,
    (int64_t, id),            // MoveableSpriteData::ID
    (std::string, name),
    (std::string, seal),
    (int32_t, rank, 1),       // of its owner; of barbarians, how many armies there are
    (int32_t, god, 7),
    (bool, isOwn),
    (bool, barbarian),
    (double, health, 1.0),    // of its fort
    (DateTime, locked),       // until when a battle holds it; the minimum date: none does
    (std::string, about))     // rank or glory, in words

// clang-format on

/// Own ones first, then legions, then barbarians.
std::vector<ArmyRow> listArmies(const Client& client, int64_t shardID, bool hostile);

/// How strong barbarians are, before anybody marches against them, and how many armies a victory drives off.
std::string tellArmies(const MoveableSpriteData& barbarians);

/// The player's legions there that could attack somebody: those of the other side, and all of them against barbarians.
std::vector<const Legion*> findAttackers(const Client& client, const MoveableSpriteData& target);
/// There are none: does his legion stand on the same side, or elsewhere?
std::string whyNoAttackers(const Client& client, const MoveableSpriteData& target);
/// Why this one can't; empty: it can.
std::string whyNoAttack(const Client& client, const Legion& attacker, const MoveableSpriteData& target);
void goIntoBattle(Client& client, const Legion& attacker, const MoveableSpriteData& target);
/// Those who live in the city before which his legion stands.
bool mayAttackCity(Client& client, int32_t legionID);
bool isGateHeldAgainst(Client& client, int32_t legionID);  // it may once that guard is beaten
/// What he should know before he sends a legion there as an enemy: the sacred space will still be closed, or he has
/// studied nothing that he could win in a city.
std::string whyMarchInVain(const Client& client, int64_t targetShardID, int secondsOfMarch);
/// Why his city couldn't claim that place, whatever stands there; empty: it could.
std::string whyNoClaim(const Client& client, int64_t targetShardID);
/// For an enemy who can win nothing there. Empty: he can't even get in.
std::string whatEnemyMayDo(const Client& client, int64_t targetShardID);
/// One of several, to choose from.
std::vector<ui::SmallOptionsPanel::Option> attackOptions(Client& client, const MoveableSpriteData& target);
