#pragma once

#include "base/Clock.h"
#include "model/empire/EmpireFile.h"

#include <functional>

/// The alliances of a world and the seven houses that they join. A house goes by its god; `none` stands for no house.
class EmpireAlliances {
public:
    explicit EmpireAlliances(const Clock& clock) : m_clock(clock) {}

    /// The file tells members by their ids alone; `nameOf` knows the rest.
    void importHousesAndAlliances(const EmpireChanges& changes,
                                  const std::function<std::string(int64_t userID)>& nameOf);

    // ---- Houses
    const std::vector<House>& getHouseData() const { return m_houses; }
    const House* GetHouseDataFromGod(SenateGods god) const;  // none for `none`
    int countAlliancesInHouse(SenateGods god) const;
    int countCitizensInHouse(SenateGods god) const;
    std::vector<const Alliance*> getHouseAlliances(SenateGods god) const;
    /// The dux first, then his deputies.
    std::vector<const Alliance*> GetHouseLeaderAlliances(SenateGods god) const;
    /// The rounds that all houses have won, and the one that runs.
    int currentRound() const;
    /// By the house that has won most.
    int32_t mostRoundsWon() const;
    const std::optional<GloryRoundEndInfo>& getLatestGloryRoundInfo() const { return m_latestGloryRound; }

    // ---- Alliances. Pointers hold until the next file or reply.
    const Alliance* getAlliance(int32_t allianceID) const;
    const Alliance* getAllianceForUserID(int64_t userID) const;
    SenateGods getAllianceGod(int32_t allianceID) const;
    /// Best first; those alone whose name holds the filter, in any case.
    std::vector<const Alliance*> GetAllAlliancesSortedByTotalRank(std::string nameFilter = {}) const;

    // ---- What replies tell first
    void addUserAlliance(const Alliance& alliance);
    /// The same, and for 20 seconds no file overrules it.
    void replaceAlliance(const Alliance& alliance);
    void removeSelfFromAlliance(int32_t allianceID, int64_t userID);

    void clearData();

private:
    void index();

    const Clock& m_clock;
    std::vector<House> m_houses;
    std::map<int32_t, Alliance> m_alliances;
    std::map<int64_t, int32_t> m_allianceOf;   // by user
    std::map<int32_t, int64_t> m_lockedUntil;  // by the clock
    std::map<int32_t, int64_t> m_leftUntil;    // alliances that the player has just left
    int64_t m_leaver = -1;
    std::optional<GloryRoundEndInfo> m_latestGloryRound;
};
