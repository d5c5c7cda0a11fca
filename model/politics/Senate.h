#pragma once

#include "model/records/Senate.h"

// clang-format off

RECORD(SenateLists, Record,
    (SenateGods, activeGod, SenateGods::none),  // who rules today
    (std::vector<SenateEmpireData>, seats),     // those that somebody holds
    (std::vector<SenateAntechamberData>, antechamber))

// clang-format on

/// Who sits where, and who waits for a seat.
struct Senate : SenateLists {
    static constexpr int waits = -1, hasNoPlace = -2;

    /// His seat's number, or one of those above.
    int seatOf(int64_t userID) const;
    /// -1 = nobody.
    int64_t holderOf(int seat) const;
};
