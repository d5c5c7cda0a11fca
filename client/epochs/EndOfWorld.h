#pragma once

#include <cstdint>
#include <vector>

class Settings;

/// Stores the last known epoch and round of each world played on this machine, so that the player is told once when a
/// world's last round begins.
class EOWData {
public:
    explicit EOWData(Settings& settings);

    struct WorldData {
        int32_t worldID;
        int32_t epochNum;
        int32_t highestRound;  // the most rounds that a house has won in this epoch
    };

    /// Called after each file of the empire. `roundsWon` is the number of rounds that the best house has won. Returns
    /// true if another epoch or round has begun since the last call.
    bool UpdateAndSaveData(int32_t worldID, int32_t currentEpoch, int32_t roundsWon);

    bool hasPressedEpochBannerWorldEndButton = false;  // not stored

    // Unused part of the agreed interface:
    const std::vector<WorldData>& worldDataList() const { return m_worlds; }

private:
    void SaveData() const;

    Settings& m_settings;
    std::vector<WorldData> m_worlds;
};
