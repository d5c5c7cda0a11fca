#pragma once

#include "base/Record.h"
#include "model/rules/EmpireMapEnums.h"

#include <chrono>
#include <cstdint>

class World;
struct Citizen;
struct Place;

// Barbarians on the empire map. Strongholds raid the land around them; peoples from beyond the border attack in waves.
// Each attack or raid is an invasion in `Places::invasions`, with one or more armies.

// clang-format off

/// How many armies of an invasion a player has beaten.
RECORD(InvasionFighter, Record, (int32_t, invasionID), (int64_t, userID), (int32_t, armies))

/// The state of the barbarians' attacks.
RECORD(BarbarianPlans, Record,
    (int32_t, lastArmy),    // the ID of the latest invasion
    (int32_t, weeks),       // Mondays since the world's start
    (int32_t, marker, -1),  // of the attacking people; -1 = none
    (int32_t, wave, -1),    // the latest one, from 0; -1 = none yet
    (DateTime, nextWave, DateTime::maximum()),
    (std::vector<InvasionFighter>, fighters))

// clang-format on

constexpr int kWavesOfAPeople = 4;
constexpr auto kTimeBetweenWaves = 42h;

/// When the next invasion arrives, attacks or goes home.
DateTime nextInvasionStep(const World& world);
void moveInvasions(World& world);

/// When the next stronghold sends out its armies.
DateTime nextRaid(const World& world);
void sendRaids(World& world);
/// Plans raids for strongholds without one.
void planRaids(World& world);
/// Plans the next raid anew after the stronghold has lost strength or regained it.
void planNextRaid(World& world, Place& stronghold, strongholdState formerState);
/// Shows the time of the next raid at the stronghold's greater circle.
void showNextRaid(World& world, const Place& stronghold);

/// Chooses the next people to attack, on Mondays. Its first wave follows within a day, and the map announces it.
void chooseNextInvaders(World& world);
DateTime nextWave(const World& world);
void sendWave(World& world);

/// Removes beaten armies from an invasion. With the last one it ends, and its opponents get a report. A player who has
/// beaten none is recorded as an opponent, too.
void weakenInvasion(World& world, const Citizen& opponent, int32_t invasionID, int numArmies);
