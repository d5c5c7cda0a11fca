#include "model/politics/Senate.h"

#include <algorithm>

int Senate::seatOf(int64_t userID) const
{
    const auto seat = std::ranges::find(seats, userID, &SenateEmpireData::userID);
    if (seat != seats.end()) return seat->nodeID;
    const bool isWaiting = std::ranges::find(antechamber, userID, &SenateAntechamberData::userID) != antechamber.end();
    return isWaiting ? waits : hasNoPlace;
}

int64_t Senate::holderOf(int seat) const
{
    const auto held = std::ranges::find(seats, seat, &SenateEmpireData::nodeID);
    return held != seats.end() ? held->userID : -1;
}
