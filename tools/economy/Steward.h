#pragma once

#include "model/actions/Upgrades.h"
#include "tools/economy/Diary.h"
#include "tools/economy/Ground.h"

/// Manages the city like a sensible player: finds out what the next house lacks, and provides it.
class Steward {
public:
    Steward(SimulatedPlayer& player, Diary& diary) : m_player(player), m_diary(diary), m_ground(player) {}

    /// Does everything that is possible now.
    void work();
    /// The time until a build team or the research is free.
    DateTime::Duration timeUntilFree() const;

    /// What the next house lacks.
    const std::string& lack() const { return m_lack; }

    int bestHouse() const;
    const Ground& ground() const { return m_ground; }

private:
    using Needs = std::map<Commodities, int>;

    void fetch();
    void rankUp();

    void plan();
    void planHouse(const Building& house);
    void need(Commodities commodity, int amount, const char* why);
    /// Only keeps the first reason.
    void noteLack(const std::string& reason)
    {
        if (m_lack.empty()) m_lack = reason;
    }

    bool study();
    bool trade();
    bool buy(Commodities commodity, int amount);
    void openWharf(Commodities commodity);

    bool build();
    bool place(buildingTypes type);
    bool putDown(buildingTypes type, int64_t storedID = -1);
    bool unpack();
    bool improve(const Building& building);
    /// Upgrades the building if the goods for it aren't needed elsewhere.
    bool improveIfAffordable(const Building& building);
    /// Returns whether the goods suffice for a building after those for the next houses are set aside. Otherwise plans
    /// to get what is missing.
    bool afford(const std::vector<BuildingCost>& costs);
    /// Half of the command points are kept in reserve.
    bool hasSpareCommandPoints() const;
    void moveToVault(const Building& building);
    bool moveService();
    bool improveHouse();
    bool buildNew();
    bool serveHouses();
    bool makeGoods(bool onlyWhatIsShort);
    bool raiseForum();
    bool raiseBarracks();
    bool clearScrub();

    double stock(Commodities commodity) const { return m_player.store().getCommodity(commodity); }
    int cap(Commodities commodity) const;
    int count(buildingTypes type) const;
    int freeWorkplaces() const;
    template <class Wanted> std::vector<Building> findReady(Wanted isWanted) const;
    /// Coins that are kept for recruiting.
    double coinsForLegion() const { return 50 + 5 * m_player.citizen().rank; }
    bool isShort(Commodities commodity) const;
    int64_t now() const { return m_player.city().gameTick(); }

    SimulatedPlayer& m_player;
    Diary& m_diary;
    Ground m_ground;
    Needs m_forHouses;                                       // goods for the next houses
    Needs m_needs;                                           // goods for everything that is planned
    std::map<Commodities, std::set<int>> m_missingServices;  // with the houses that lack them
    std::string m_lack;                                      // the first thing that the next house lacks, for the diary
    std::set<buildingTypes> m_noRoom;                        // types for which there is no place at present
};
