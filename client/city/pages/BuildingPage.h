#pragma once

#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <string>
#include <vector>

class Building;
class Shard;
struct Player;

// What a player learns about a building: plain records that the building's panel shows as they are. Names of icons are
// those of assets/icons; texts may hold the game's tags.

/// What a building makes, holds or uses.
struct BuildingStat {
    struct Row {
        std::string label;
        std::string value;
        std::string next{};  // at the next level; empty where that changes nothing
        bool isBad = false;
        eTroopType troop = eTroopType::none;  // whose men these are
        int troopLevel = 0;

        bool operator==(const Row&) const = default;
    };
    std::string icon;
    std::string name;
    std::vector<Row> rows;

    bool operator==(const BuildingStat&) const = default;
};

/// Something that the building can't work without.
struct BuildingCondition {
    std::string icon;
    std::string title;
    std::string help{};  // how to mend it; empty when all is well
    bool isMet = true;

    bool operator==(const BuildingCondition&) const = default;
};

struct BuildingPage {
    buildingTypes type{};
    std::string name;
    std::string information;
    int level = 0;  // 0: the building has none
    int rank = 0;   // that its picture shows, and how it stands there
    int pictureState = 0;
    bool isOwn = false;
    bool isClosed = false;   // nothing can be done there yet
    bool hasClocks = false;  // among its figures
    std::vector<BuildingStat> stats;
    std::vector<BuildingCondition> conditions;  // of the player's own buildings only
};

/// `gloryHeld` is the city's, which the empire map knows. `gameTick` runs on between two updates; without it clocks
/// show the time of the last one.
BuildingPage readBuildingPage(const Building& building, const Shard& shard, const Player& player,
                              bool isTutorialIsland = false, int gloryHeld = 0, int64_t gameTick = 0);

/// Whose tutorial island or city centre it is, a building belongs to this player if its number says so.
bool isPlayersBuilding(const Building& building, const Shard& shard, const Player& player);

/// Seconds until barbarians have torn the building down; -1 = nobody is at it.
int64_t GetTimeTillBuildingDemotion(const Building& building, const Shard& shard, int64_t gameTick);

/// One of the eight services that a house gets.
struct HouseService {
    Commodities service;
    int level;
    int needed;  // by the house as it is; 0: it doesn't ask for it

    bool operator==(const HouseService&) const = default;
};
std::vector<HouseService> readHouseServices(const Building& house, const Shard& shard);

/// Goods in a forum's store.
struct StoredCommodity {
    Commodities commodity;
    double amount;
    double cap = 0;       // 0: somebody else's, nobody tells
    bool isUsed = false;  // the owner's working buildings take it
    bool isKnown = true;  // it lies there, or the player can make it

    bool operator==(const StoredCommodity&) const = default;
};
enum class StoreSection { Extractors, Resources, Exotic };
std::vector<StoredCommodity> readForumStore(StoreSection section, const Building& forum, const Shard& shard,
                                            const Player& player);
