#pragma once

#include "base/ValueAt.h"
#include "model/records/GameSettingsDataCore.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <span>

// Values derived from the settings of a world.

namespace WorldSettings {

/// The value outside of all epochs: more than any player can reach.
constexpr int kOutOfReach = 10'000'000;

/// Returns the current epoch's entry of a list that begins with epoch 1.
inline int ofCurrentEpoch(const GameSettingsDataCore& settings, const List<int32_t>& byEpoch)
{
    return valueAt(elementsOf(byEpoch), settings.currentEpoch - 1, kOutOfReach);
}
inline int GetNumGloryRoundsForCurrentEpoch(const GameSettingsDataCore& settings)
{
    return ofCurrentEpoch(settings, settings.numRoundsPerEpoch);
}

/// Reads from the table how many rounds a house has to win in each epoch, and the glory per round.
void setEpochs(GameSettingsDataCore& settings);
/// Copies the shelves of the tribute hall.
void setShelves(GameSettingsDataCore& settings, std::span<const TributeHallSlot> shelves);

/// The part of a prize that a city yields after an attack, in percent: 10 … 90 until it has recovered, then 100.
inline int getCityAttackCooldownPercent(const GameSettingsDataCore& settings, int minutesRemaining)
{
    constexpr int64_t kLowest = 10;
    constexpr int64_t kHighest = 90;
    if (minutesRemaining < 1) return 100;
    const int64_t cooldownMinutes = settings.CityAttackCooldownInHours * 1h / 1min;
    if (cooldownMinutes == 0) return kHighest;
    const int64_t reduction = minutesRemaining * (kHighest - kLowest) / cooldownMinutes;
    return int(std::clamp(kHighest - reduction, kLowest, kHighest));
}

/// The same for a cooldown that ends at `until`. The last minute counts as a whole one.
inline int getCityAttackCooldownPercent(const GameSettingsDataCore& settings, DateTime until, DateTime now)
{
    const auto left = until - now;
    return getCityAttackCooldownPercent(settings, left < 1s ? 0 : int(std::max<int64_t>(1, left / 1min)));
}

/// The highest rank that a player can reach without leaving the homeland. It is hardly limited in the old worlds.
inline int getRELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL(int worldID)
{
    return ShardIdentifier::isOldWorld(worldID) ? GameSettings::RELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL_SPECIAL
                                                : GameSettings::RELOCATION_MOVE_PROVINCE_LEVEL_1_MAX_LEVEL;
}

// Unused part of the agreed interface:
inline int GetGloryPerRoundForCurrentEpoch(const GameSettingsDataCore& settings)
{
    return ofCurrentEpoch(settings, settings.gloryPerRound);
}

}
