#pragma once

#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/Store.h"

#include <optional>
#include <string>
#include <vector>

class Building;
class Shard;
struct Player;

/// Something that the next level costs or requires.
struct UpgradeNeed {
    Commodities commodity;  // goods, coins or a service
    double held;
    double needed;
    double cap = 0;          // the most that the player can store; 0 for services
    std::string advice{};    // how to get more of it; empty if there is enough
    bool isForSale = false;  // a wharf of the city sells what is missing, and the store has room for it

    bool isMissing() const { return held < needed; }
    bool operator==(const UpgradeNeed&) const = default;
};

/// The requirements of a building's next level, and why the upgrade isn't possible.
struct UpgradePage {
    enum State {
        Possible,
        GoodsMissing,
        NoBuildTeams,
        ResearchRequired,  // `research` opens the next level; the player needs `rankNeeded` for it
        UnderWay,          // until `endOfWork`
        AtTheTop,
        NotUpgradeable  // in this place, or by this player
    };
    State state = NotUpgradeable;
    int nextLevel = 0;
    std::vector<UpgradeNeed> needs;
    int64_t seconds = 0;  // total duration of the work
    int urbanPoints = 0;
    bool needsNewPlace = false;  // the next level needs a larger plot

    Researches research{};
    int rankNeeded = 0;     // 0 = the player's rank is high enough
    int64_t endOfWork = 0;  // game tick; the scaffolding stays longer
    bool canCancel = false;
    bool canHurry = false;  // with cards that shorten the work

    int numMissing() const;
};

/// `payer`: the store that pays in a town, if it is known.
UpgradePage readUpgradePage(const Building& building, const Shard& shard, const Player& player,
                            const std::optional<Store>& payer = {});

/// Explains where a commodity or service comes from. `isForSale`: the city's wharves have it, too.
std::string explainSource(Commodities commodity, bool isForSale = false);
/// Explains how a house gets more of a service. `level`: what the house gets now.
std::string explainService(Commodities service, int level);
