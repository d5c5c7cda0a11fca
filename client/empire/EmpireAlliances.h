#pragma once

#include "model/politics/Alliances.h"
#include "model/records/Glory.h"

struct EmpireChanges;
struct Things;

/// Lists and sums over the alliances and the seven houses, for panels. Single alliances are read from
/// Things::alliances. A house is named by its god; `none` stands for no house.
class EmpireAlliances {
public:
    explicit EmpireAlliances(const Things& things) : m_things(things) {}

    // ---- Houses
    int countCitizensInHouse(SenateGods god) const;
    /// The number of the current round: one more than all houses together have won.
    int currentRound() const;
    /// The rounds won by the most successful house.
    int mostRoundsWon() const;
    const std::optional<GloryRoundEndInfo>& getLatestGloryRoundInfo() const;

    // ---- Alliances. Pointers are valid until the next file or reply.
    /// Sorted by the sum of their members' ranks, highest first. With a filter only alliances whose name contains it,
    /// in upper or lower case.
    std::vector<const Alliance*> GetAllAlliancesSortedByTotalRank(const std::string& nameFilter = {}) const;

    // Unused part of the agreed interface: Things::alliances has the same.
    const std::vector<House>& getHouseData() const;
    const House* GetHouseDataFromGod(SenateGods god) const;  // nullptr for `none`
    std::vector<const Alliance*> GetHouseLeaderAlliances(SenateGods god) const;
    std::vector<const Alliance*> getHouseAlliances(SenateGods god) const;
    int countAlliancesInHouse(SenateGods god) const { return int(getHouseAlliances(god).size()); }
    const Alliance* getAlliance(int32_t allianceID) const;
    const Alliance* getAllianceForUserID(int64_t userID) const;
    SenateGods getAllianceGod(int32_t allianceID) const;

private:
    const Things& m_things;
};

/// Updates the alliances from the empire's file. Votes, applications and dates aren't in the file and keep the values
/// from earlier replies.
void importHousesAndAlliances(const EmpireChanges& changes, Things& things);
