#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"

#include <optional>
#include <string>
#include <vector>

class Building;
class Shard;
struct Player;
struct Store;

/// Something that the next level asks for.
struct UpgradeNeed {
    Commodities commodity;  // goods, coins or a service
    double held;
    double needed;
    double cap;           // the most that the player can store; a service has none
    std::string way;      // how to get more of it; empty when there is enough
    bool isSold = false;  // the city's wharves have some of it

    bool isMissing() const { return held < needed; }
    bool operator==(const UpgradeNeed&) const = default;
};

/// What the next level of a building takes, and what stands in its way.
struct UpgradePage {
    enum State {
        Possible,
        GoodsMissing,
        NoBuildTeams,
        ResearchRequired,  // of the next step, at `rankNeeded` or above
        UnderWay,          // until `completionTime`
        AtTheTop,
        NotUpgradeable  // here, or by anybody
    };
    State state = NotUpgradeable;
    int nextLevel = 0;
    std::vector<UpgradeNeed> needs;
    int64_t seconds = 0;  // that the builders take in all
    int urbanPoints = 0;
    bool needsNewPlace = false;  // it outgrows its ground

    Researches research{};
    int rankNeeded = 0;  // 0: the player's rank will do
    int64_t completionTime = 0;
    bool canCancel = false;
    bool canHurry = false;  // with cards

    int numMissing() const;
};

/// `payer`: the store that pays in a town; none while it isn't known.
UpgradePage readUpgradePage(const Building& building, const Shard& shard, const Player& player,
                            const Store* payer = nullptr);

/// Where a commodity or service comes from, as a sentence that helps. `isSold`: also at the city's wharves.
std::string wayToGet(Commodities commodity, bool isSold = false);
/// The same for a service, of which the house gets `level` already.
std::string wayToServe(Commodities service, int level);
