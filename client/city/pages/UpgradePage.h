#pragma once

#include "model/rules/Buildings.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/Store.h"

#include <cmath>
#include <optional>
#include <span>
#include <string>
#include <vector>

class Building;
class Shard;
struct Player;

/// Something that a new building or a next level costs or requires.
struct BuildingNeed {
    Commodities commodity;  // goods, coins or a service
    double held;
    double needed;
    double cap = HUGE_VAL;   // of the player's store; unlimited for services
    std::string advice;      // on upgrade pages: how to get more of it; empty if there is enough
    bool isForSale = false;  // a wharf of the city sells what is missing, and the store has room for it

    bool isMissing() const { return held < needed; }
    /// Returns whether the player would need a larger store first, so that waiting doesn't help.
    bool isStoreTooSmall() const { return isMissing() && cap < needed; }
    bool operator==(const BuildingNeed&) const = default;
};

/// `payer`: the store that pays in a town, if it is known.
std::vector<BuildingNeed> readNeeds(std::span<const BuildingCost> price, const Shard& shard, const Player& player,
                                    const std::optional<Store>& payer);

/// The requirements of a building's next level, and why the upgrade isn't possible.
struct UpgradePage {
    enum State {
        Possible,
        GoodsMissing,
        NoBuildTeams,
        UnderAttack,
        ResearchRequired,  // `research` opens the next level; the player needs `rankNeeded` for it
        UnderWay,          // until `endOfWork`
        AtTheTop,
        NotUpgradeable  // in this place, or by this player
    };
    State state = NotUpgradeable;
    int nextLevel = 0;
    std::vector<BuildingNeed> needs;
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

UpgradePage readUpgradePage(const Building& building, const Shard& shard, const Player& player,
                            const std::optional<Store>& payer = {});

/// Explains how a building gets goods of which it needs that amount. `cap`: how much the store can hold.
std::string explainLack(Commodities commodity, double needed, double cap, bool isForSale);
/// Explains where a commodity or service comes from. `isForSale`: the city's wharves have it, too.
std::string explainSource(Commodities commodity, bool isForSale = false);
/// Explains how a house gets more of a service. `level`: what the house gets now.
std::string explainService(const Player& player, Commodities service, int level);
