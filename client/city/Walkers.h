#pragma once

#include "model/rules/BuildingTypes.h"

#include <random>
#include <string>
#include <vector>

class Building;

// Who comes out of which building. Names lead to clips: NAME_TR_0 … on the way up the screen, NAME_BR_0 … down.

enum class SpawnerKind { None, House, Service, Commodity };
SpawnerKind spawnerOf(const Building& building);

/// The people of a house by its level, the poorest first.
class WalkerTable {
public:
    /// Lines of numbers under the names of the kinds; the first column is the class, which shows in the clothes.
    explicit WalkerTable(const std::string& csv);

    /// Seconds from one to the next.
    int GetSpawnDelay(int houseLevel) const { return row(houseLevel).spawnDelay; }
    /// `lot` is 0 … 1. Both names are empty when nobody comes out this time.
    struct Resident {
        std::string kind, clips;
    };
    Resident draw(int houseLevel, float lot) const;

private:
    struct Row {
        int houseClass = 1, spawnDelay = 0;
        std::vector<float> chances;  // thresholds by kind
    };
    const Row& row(int houseLevel) const;
    std::vector<std::string> m_kinds;
    std::vector<Row> m_rows;
};

/// "ServiceWalker_" and who it is; empty: nobody works outdoors there.
std::string GetServiceWalkerTypeSpriteString(buildingTypes type, std::mt19937& chance);

/// Seconds a kind takes for a tile.
float walkerSpeed(const std::string& kind, float lot);
