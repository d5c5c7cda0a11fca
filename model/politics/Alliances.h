#pragma once

#include "model/records/Alliances.h"
#include "model/rules/SenateEnums.h"

// clang-format off

RECORD(AllianceLists, Record,
    (std::vector<Alliance>, alliances),
    (std::vector<House>, houses))

// clang-format on

/// Who belongs together: the alliances of a world and the seven houses that they join. A house goes by its god; `none`
/// stands for no house.
struct Alliances : AllianceLists {
    /// The seven houses exist from the first day.
    void begin();

    const Alliance* find(int32_t allianceID) const;
    Alliance* find(int32_t allianceID);
    const House* find(SenateGods house) const;
    House* find(SenateGods house);

    /// He belongs to that alliance from now on, and to no other; -1 = to none. Applications of his that are open end.
    void setMember(int64_t userID, int32_t rank, int32_t allianceID, DateTime now);

    /// None for who is in none.
    const Alliance* allianceOf(int64_t userID) const;
    const AllianceMember* memberOf(int64_t userID) const;
    SenateGods houseOf(int32_t allianceID) const;
    SenateGods houseOfPlayer(int64_t userID) const;
};

/// The one way in which a house comes to glory.
void addGlory(Alliances& alliances, SenateGods house, int32_t amount);
