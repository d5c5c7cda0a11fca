#pragma once

#include <cstdint>
#include <vector>

class Settings;

/// Remembers, for each world that was played on this machine, how near its end was when it was last seen: the player is
/// told once that the last rounds have begun.
class EOWData {
public:
    explicit EOWData(Settings& settings);

    struct WorldData {
        int32_t worldID;
        int32_t epochNum;
        int32_t highestRound;  // won by any house in this epoch
    };

    /// After each file of the world. True when the player should hear now that only one round is left.
    bool UpdateAndSaveData(int32_t worldID, int32_t currentEpoch, int32_t numEpochs, int32_t numRounds,
                           int32_t roundsWon);

    bool hasPressedEpochBannerWorldEndButton = false;  // as long as the program runs

    // The game doesn't use this yet.
    const std::vector<WorldData>& worldDataList() const { return m_worlds; }

private:
    void SaveData() const;

    Settings& m_settings;
    std::vector<WorldData> m_worlds;
};
