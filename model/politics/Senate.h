#pragma once

#include "model/records/Senate.h"
#include "model/rules/ReportEnums.h"

// clang-format off

RECORD(SenateLists, Record,
    (SenateGods, activeGod, SenateGods::none),  // ruling god of the day
    (std::vector<SenateEmpireData>, seats),     // only occupied seats
    (std::vector<SenateAntechamberData>, antechamber))

// clang-format on

/// The contents of a report about another player's action.
struct SenateNews {
    ReportTypes type{};
    int64_t readerID = 0;
    int64_t aboutID = 0;
    int32_t data1 = 0;  // the reader's power before an attack, or the power that was donated
    int32_t data2 = 0;  // the attacker's power
};

/// The seats and their holders, and the players in the antechamber. `power` is always the power with the ruling god.
/// The hall itself is described in SenateStructure.
struct Senate : SenateLists {
    static constexpr int kInAntechamber = -1;
    static constexpr int kNotInSenate = -2;
    static constexpr int32_t kEmptySeat = 255;  // value of researchLevel for empty seats in the empire's file

    /// Clients only know the strongest players in the antechamber, and the total number.
    int32_t numUsersInAntechamber = 0;

    /// Returns the number of the player's seat, or one of the constants above.
    int seatOf(int64_t userID) const;
    bool isSeated(int64_t userID) const { return seatOf(userID) >= 0; }
    /// Returns -1 for an empty seat.
    int64_t holderOf(int seat) const;
    /// Returns nullptr for an empty seat.
    const SenateEmpireData* find(int seat) const;
    SenateEmpireData* find(int seat);

    // ---- Changes
    void enterAntechamber(int64_t userID, DateTime now);
    /// Gives a seat to the player. Its former holder moves to the player's previous seat, or has to leave the senate if
    /// there was none.
    void takeSeat(int64_t userID, int seat);
    void leave(int64_t userID);

    /// Reports that the server has yet to send.
    std::vector<SenateNews> news;
};

/// Returns the god who rules on this day. Each god rules one day a week, and a weekday earlier every week: first on a
/// Friday, then on a Thursday.
SenateGods rulingGodOn(DateTime day);
