#pragma once

#include "model/politics/Members.h"
#include "model/records/Alliances.h"
#include "model/rules/ReportEnums.h"
#include "model/rules/SenateEnums.h"

// clang-format off

RECORD(AllianceLists, Record,
    (std::vector<Alliance>, alliances),
    (std::vector<House>, houses),
    (int32_t, lastAllianceID),
    (std::vector<int32_t>, gloryOfToday))  // by house

// clang-format on

class Election;

/// The contents of a report about an alliance.
struct AllianceNews {
    ReportTypes type{};
    int64_t readerID = 0;
    int64_t aboutID = 0;   // the player concerned; 0 = none
    std::string alliance;  // the one that has joined, left or applied
    int32_t house = -1;
    int32_t reason = 0;  // for leaving or not joining a house: 1 = the alliance has become too small
};

/// The alliances of a world and the seven houses that they can join. A house is identified by its god; `none` stands
/// for no house.
struct Alliances : AllianceLists {
    /// Creates the seven houses.
    void createHouses();

    const Alliance* find(int32_t allianceID) const;
    Alliance* find(int32_t allianceID);
    const House* find(SenateGods house) const;
    House* find(SenateGods house);

    /// These return nullptr or `none` if there is no alliance.
    const Alliance* allianceOf(int64_t userID) const;
    Alliance* allianceOf(int64_t userID);
    const AllianceMember* memberOf(int64_t userID) const;
    SenateGods houseOf(int32_t allianceID) const;
    SenateGods houseOfPlayer(int64_t userID) const;
    /// The same as houseOf(), but SenateGods(-1) if there is no alliance: its senators have no banner.
    SenateGods bannerOf(int32_t allianceID) const;
    /// Returns the alliance that the player has applied to, or nullptr.
    const Alliance* appliedTo(int64_t userID) const;
    /// Returns all alliances of the house, in the order of their IDs.
    std::vector<Alliance> allInHouse(SenateGods house) const;
    int countInHouse(SenateGods house) const;
    /// Returns the alliances that lead the house: the dux, then the deputies.
    std::vector<const Alliance*> leadersOf(SenateGods house) const;

    // ---- Changes. An alliance is removed with its last member.
    /// Creates an alliance without members.
    Alliance& create(const std::string& name);
    /// The player leaves any other alliance for this one. The first member becomes its leader.
    void join(int32_t allianceID, int64_t userID, int32_t rank, DateTime now);
    void leave(int64_t userID, DateTime now, bool isKicked = false);
    void apply(int32_t allianceID, int64_t userID, int32_t rank);
    /// Withdraws the player's application, if there is one.
    void withdraw(int64_t userID);
    void setRank(int64_t userID, int32_t rank);
    /// Takes over the votes and positions from an election among the members of an alliance.
    void applyPrincepsElection(int32_t allianceID, const Election& election);

    /// The first alliance becomes the leader of the house.
    void joinHouse(Alliance& alliance, SenateGods house, DateTime now);
    void leaveHouse(Alliance& alliance, DateTime now, bool isTooSmall = false);
    /// Takes over the votes and positions from an election among the alliances of a house.
    void applyDuxElection(const Election& election);

    /// Reports that the server has yet to send.
    std::vector<AllianceNews> news;
    /// Players who have joined or left an alliance. The server has yet to copy this to their legions and cities.
    std::vector<int64_t> movedUserIDs;
    AllianceNews& addNews(ReportTypes type, int64_t readerID, int64_t aboutID = 0);
    /// Reports to all members except the player concerned.
    void addNewsForOthers(ReportTypes type, const Alliance& alliance, int64_t aboutID);
    /// Reports to the princepes of a house's alliances; for an application only to those who can answer it.
    void addNewsForHouse(ReportTypes type, SenateGods house, const Alliance& subject, bool isTooSmall = false);
    /// Reports to the princeps of an alliance that has gained or lost a position in its house.
    void addNewsForLeader(ReportTypes type, const Alliance& alliance);
};

/// Adds glory to a house. All glory is added here, so that the day's total is correct.
void addGlory(Alliances& alliances, SenateGods house, int32_t amount);
/// Makes today's glory yesterday's. Called at midnight.
void endDayOfGlory(Alliances& alliances);
