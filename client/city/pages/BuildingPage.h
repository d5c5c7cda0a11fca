#pragma once

#include "base/Record.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <string>
#include <vector>

class Building;
class Shard;
struct Player;

// What a building's panel shows, as plain records. Names of icons are those of assets/icons; texts may contain the
// game's tags.

/// Something that a building produces, stores or uses.
struct BuildingStat {
    struct Row {
        std::string label;
        std::string value;
        std::string next;  // at the next level; empty if it stays the same
        bool isBad = false;
        bool isGood = false;
        eTroopType troop = eTroopType::none;  // the type of soldiers that the row is about
        int troopLevel = 0;

        bool operator==(const Row&) const = default;
    };
    std::string sprite;
    std::string name;
    std::vector<Row> rows;

    bool operator==(const BuildingStat&) const = default;
};

/// Returns a row with the value at the next level, which is left out if it stays the same.
BuildingStat::Row statRow(std::string label, std::string now, std::string next = {});

// clang-format off

/// A condition for the building to work.
RECORD(BuildingCondition, Record,
    (std::string, sprite),
    (std::string, title),
    (std::string, help),  // how to meet the condition; empty if it is met
    (bool, isMet, true))

// clang-format on

struct BuildingPage {
    buildingTypes type{};
    std::string name;
    std::string information;
    int level = 0;         // 0 = the building has no levels
    int rank = 0;          // chooses the picture, together with `pictureState`
    int pictureState = 0;  // see pictureStateOf()
    bool isOwn = false;
    bool isClosed = false;   // see opensLater()
    bool hasClocks = false;  // some of the stats may be countdowns
    std::vector<BuildingStat> stats;
    std::vector<BuildingCondition> conditions;  // only for the player's own buildings
};

/// Returns whether buildings of this type have no functions yet.
bool opensLater(buildingTypes type);

/// The level that panels show; 0 for buildings without levels. A level under construction doesn't count yet.
int levelShown(const Building& building, int64_t gameTick);

/// `gloryHeld` is the city's glory according to the empire map. Countdowns are given as of `gameTick`; 0 stands for the
/// tick of the city's last update.
BuildingPage readBuildingPage(const Building& building, const Shard& shard, const Player& player, int gloryHeld = 0,
                              int64_t gameTick = 0);

/// Returns whether the building belongs to the player; in towns, whether the player may build there.
bool isPlayersBuilding(const Building& building, const Shard& shard, const Player& player);

/// One of the eight services that a house gets.
struct HouseService {
    Commodities service;
    int level;
    int needed;  // by the house at its current level; 0 = not at all

    bool isMissing() const { return level < needed; }
    std::string levels() const;  // "2/5"
    std::string text() const;    // "Religion 2/5"
    bool operator==(const HouseService&) const = default;
};
std::vector<HouseService> readHouseServices(const Building& house, const Shard& shard);

/// Goods in a forum's store.
struct StoredCommodity {
    Commodities commodity;
    double amount;
    double cap = 0;       // 0 = unknown, since the forum belongs to another player
    bool isUsed = false;  // some of the owner's buildings use it
    bool isKnown = true;  // there is some in store, or the player can produce it

    bool operator==(const StoredCommodity&) const = default;
};
enum class StoreSection { RawMaterials, Products, Exotic };
std::vector<StoredCommodity> readForumStore(StoreSection section, const Building& forum, const Shard& shard,
                                            const Player& player);
