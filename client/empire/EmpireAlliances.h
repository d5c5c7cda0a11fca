#pragma once

#include "model/politics/Alliances.h"
#include "model/records/Glory.h"

struct EmpireChanges;
struct Things;

/// The alliances of a world and the seven houses that they join, as panels ask for them: they stand in Things. A house
/// goes by its god; `none` stands for no house.
class EmpireAlliances {
public:
    explicit EmpireAlliances(const Things& things) : m_things(things) {}

    // ---- Houses
    const std::vector<House>& getHouseData() const;
    const House* GetHouseDataFromGod(SenateGods god) const;  // none for `none`
    int countAlliancesInHouse(SenateGods god) const { return int(getHouseAlliances(god).size()); }
    int countCitizensInHouse(SenateGods god) const;
    std::vector<const Alliance*> getHouseAlliances(SenateGods god) const;
    /// The dux first, then his deputies.
    std::vector<const Alliance*> GetHouseLeaderAlliances(SenateGods god) const;
    /// The rounds that all houses have won, and the one that runs.
    int currentRound() const;
    /// By the house that has won most.
    int32_t mostRoundsWon() const;
    const std::optional<GloryRoundEndInfo>& getLatestGloryRoundInfo() const;

    // ---- Alliances. Pointers hold until the next file or reply.
    const Alliance* getAlliance(int32_t allianceID) const;
    const Alliance* getAllianceForUserID(int64_t userID) const;
    SenateGods getAllianceGod(int32_t allianceID) const;
    /// Best first; those alone whose name holds the filter, in any case.
    std::vector<const Alliance*> GetAllAlliancesSortedByTotalRank(std::string nameFilter = {}) const;

private:
    const Things& m_things;
};

/// Takes over what the world's file tells of them. It is silent about votes, applications and dates: of these, what
/// replies have told stays.
void importHousesAndAlliances(const EmpireChanges& changes, Things& things);
