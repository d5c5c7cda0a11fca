#pragma once

#include "model/rules/BuildingTypes.h"

#include <random>
#include <string>
#include <vector>

class Building;

// Who comes out of which building. A walker's name leads to its clips: NAME_TR_0 … up the screen, NAME_BR_0 … down.

enum class SpawnerKind { None, House, Service, Commodity };
SpawnerKind spawnerOf(const Building& building);

/// Decides which kinds of residents leave a house, and how often. This depends on the house's level.
class WalkerTable {
public:
    /// `csv` has a row with the names of the kinds, then one for each level: the class, which shows in the clothes, and
    /// how many residents of each kind come out in a minute.
    explicit WalkerTable(const std::string& csv);

    /// Seconds between two residents.
    int GetSpawnDelay(int houseLevel) const { return row(houseLevel).spawnDelay; }
    struct Resident {
        std::string kind;
        std::string clips;
    };
    /// `random`: 0 … 1. Both names are empty when no resident comes out this time.
    Resident pickResident(int houseLevel, float random) const;

private:
    struct Row {
        int houseClass = 1;
        int spawnDelay = 0;
        std::vector<float> thresholds;  // by kind; the first one that reaches the random number is picked
    };
    const Row& row(int houseLevel) const;
    std::vector<std::string> m_kinds;
    std::vector<Row> m_rows;
};

/// "ServiceWalker_" and the profession; empty: the building has no one working outdoors.
std::string GetServiceWalkerTypeSpriteString(buildingTypes type, std::mt19937& random);

/// Seconds that a walker of the kind needs for a tile. `random`: 0 … 1.
float secondsPerTile(const std::string& kind, float random);
