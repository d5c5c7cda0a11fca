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

/// What somebody is told of in a report.
struct AllianceNews {
    ReportTypes type{};
    int64_t readerID = 0;
    int64_t aboutID = 0;     // a player; 0 = none
    std::string alliance{};  // which joined, left, asks
    int32_t house = -1;
    int32_t reason = 0;  // 1: the alliance has become too small
};

/// Who belongs together: the alliances of a world and the seven houses that they join. A house goes by its god; `none`
/// stands for no house.
struct Alliances : AllianceLists {
    /// The seven houses exist from the first day.
    void begin();

    const Alliance* find(int32_t allianceID) const;
    Alliance* find(int32_t allianceID);
    const House* find(SenateGods house) const;
    House* find(SenateGods house);

    /// None for who is in none.
    const Alliance* allianceOf(int64_t userID) const;
    const AllianceMember* memberOf(int64_t userID) const;
    SenateGods houseOf(int32_t allianceID) const;
    SenateGods houseOfPlayer(int64_t userID) const;
    /// Where he waits for an answer.
    const Alliance* appliedTo(int64_t userID) const;
    /// All that have joined it, in the order of their ids.
    std::vector<Alliance> allInHouse(SenateGods house) const;

    // ---- How it changes. An alliance without members ends.
    /// A new one, of which nobody is a member yet.
    Alliance& found(const std::string& name);
    /// He belongs to that alliance from now on, and to no other. Whoever comes first leads it.
    void join(int32_t allianceID, int64_t userID, int32_t rank, DateTime now);
    void leave(int64_t userID, DateTime now, bool isPutOut = false);
    void apply(int32_t allianceID, int64_t userID, int32_t rank);
    void withdraw(int64_t userID);  // his application
    void setRank(int64_t userID, int32_t rank);
    /// Votes and offices after an election among its members.
    void takeOver(int32_t allianceID, const Election& princeps);

    /// Whoever comes first leads it.
    void joinHouse(Alliance& alliance, SenateGods house, DateTime now);
    void leaveHouse(Alliance& alliance, DateTime now, bool isTooSmall = false);
    void takeOver(const Election& dux);

    /// What has happened since the server last told those whom it concerns, and who has come or gone.
    std::vector<AllianceNews> news;
    std::vector<int64_t> moved;
    void tell(ReportTypes type, int64_t readerID, int64_t aboutID = 0);
    /// All members but him.
    void tellOthers(ReportTypes type, const Alliance& alliance, int64_t aboutID);
    /// The princepes of a house's alliances; of an application only those who may answer it.
    void tellHouse(ReportTypes type, SenateGods house, const Alliance& about, bool isTooSmall = false);
    /// The princeps of an alliance that has won or lost an office in its house.
    void tellOffice(ReportTypes type, const Alliance& alliance);
};

/// The one way in which a house comes to glory.
void addGlory(Alliances& alliances, SenateGods house, int32_t amount);
/// Midnight: what the houses got today is yesterday's now.
void endDayOfGlory(Alliances& alliances);
