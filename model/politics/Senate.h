#pragma once

#include "model/records/Senate.h"
#include "model/rules/ReportEnums.h"

// clang-format off

RECORD(SenateLists, Record,
    (SenateGods, activeGod, SenateGods::none),  // who rules today
    (std::vector<SenateEmpireData>, seats),     // those that somebody holds
    (std::vector<SenateAntechamberData>, antechamber))

// clang-format on

/// What somebody is told of in a report, because another one has done it.
struct SenateNews {
    ReportTypes type{};
    int64_t readerID = 0;
    int64_t aboutID = 0;
    int32_t data1 = 0, data2 = 0;
};

/// Who sits where, and who waits for a seat. Power is everybody's power with the ruling god. SenateStructure has the
/// hall itself.
struct Senate : SenateLists {
    static constexpr int kWaits = -1, kHasNoPlace = -2;
    static constexpr int32_t kEmptySeat = 255;  // as researchLevel: the empire's file lists all seats

    /// Clients know of all who wait only the strongest, and how many there are.
    int32_t numUsersInAntechamber = 0;

    /// His seat's number, or one of those above.
    int seatOf(int64_t userID) const;
    bool isSeated(int64_t userID) const { return seatOf(userID) >= 0; }
    /// -1 = nobody.
    int64_t holderOf(int seat) const;
    /// None where nobody sits.
    const SenateEmpireData* find(int seat) const;
    SenateEmpireData* find(int seat);

    // ---- How it changes
    void wait(int64_t userID, DateTime now);
    /// Who sat there takes the place that becomes free, if that is a seat; else he is out.
    void sit(int64_t userID, int seat);
    void leave(int64_t userID);

    /// What has happened to others since the server last told them.
    std::vector<SenateNews> news;
};

/// By the calendar each god rules on one day a week, and a weekday earlier every week.
SenateGods rulingGodOn(DateTime day);
