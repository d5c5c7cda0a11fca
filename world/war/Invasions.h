#pragma once

#include "base/Record.h"
#include "model/rules/EmpireMapEnums.h"

#include <cstdint>

class World;
struct Citizen;
struct ClientInvasionData;
struct Place;

// Barbarians on the empire map. Strongholds raid the land around them; from markers beyond the border whole peoples
// come in waves. Their armies stand in `Places::invasions`.

// clang-format off

/// Who has fought an invasion, and how many of its armies he has beaten.
RECORD(InvasionFighter, Record, (int32_t, invasionID), (int64_t, userID), (int32_t, armies))

/// What they are up to.
RECORD(BarbarianPlans, Record,
    (int32_t, lastArmy),                         // its number
    (int32_t, weeks),                            // Mondays that the world has seen
    (int32_t, marker, -1),                       // whose people are on the move; -1 = nobody's
    (int32_t, wave, -1),                         // that has come last, from 0
    (DateTime, nextWave, DateTime::maximum()),
    (std::vector<InvasionFighter>, fighters))

// clang-format on

constexpr int32_t kNoInvasionMarker = 255;  // a raid of a stronghold
constexpr int kWavesOfAPeople = 4;
constexpr int kSecondsBetweenWaves = 42 * 3600;

/// When the next army sets out, arrives, attacks or goes home.
DateTime nextInvasionStep(const World& world);
void moveInvasions(World& world);

/// When the next stronghold sends out an army.
DateTime nextRaid(const World& world);
void sendRaids(World& world);
/// Those that have no time for it yet get one, spread over a week.
void planRaids(World& world);
/// The stronghold has been weakened, or has got its strength back.
void planNextRaid(World& world, Place& stronghold, strongholdState before);
/// Its great circle tells whoever comes there when they set out.
void showNextRaid(World& world, const Place& stronghold);

/// On Mondays another people gets ready. Its first wave comes a day later, and everybody sees it coming.
void wakePeople(World& world);
DateTime nextWave(const World& world);
void sendWave(World& world);

/// Fewer of them are left. None: they are gone, and whoever had a share in that or was threatened hears of it.
void weakenInvasion(World& world, const Citizen& victor, int32_t invasionID, int armies);
