#include "model/politics/Senate.h"

#include "base/Find.h"
#include "model/politics/SenateStructure.h"

int Senate::seatOf(int64_t userID) const
{
    if (const auto* seat = findIn(seats, userID, &SenateEmpireData::userID)) return seat->nodeID;
    const bool isWaiting = contains(antechamber, userID, &SenateAntechamberData::userID);
    return isWaiting ? kInAntechamber : kNotInSenate;
}

const SenateEmpireData* Senate::find(int seat) const { return findIn(seats, seat, &SenateEmpireData::nodeID); }

SenateEmpireData* Senate::find(int seat) { return const_cast<SenateEmpireData*>(std::as_const(*this).find(seat)); }

int64_t Senate::holderOf(int seat) const
{
    const SenateEmpireData* holder = find(seat);
    return holder ? holder->userID : -1;
}

void Senate::enterAntechamber(int64_t userID, DateTime now)
{
    leave(userID);
    antechamber.push_back({.userID = userID, .entryDate = now});
}

void Senate::takeSeat(int64_t userID, int seat)
{
    const int seatBefore = seatOf(userID);
    const auto moveTo = [](SenateEmpireData& senator, int nodeID) {
        senator.nodeID = nodeID;
        if (!SenateStructure::isNodeIDInCircle(nodeID)) senator.daysInCircle = 0;
    };
    if (SenateEmpireData* holder = find(seat)) {  // moves to the player's previous seat, if there was one
        if (seatBefore >= 0) moveTo(*holder, seatBefore);
        else leave(holder->userID);
    }
    if (auto* ownSeat = findIn(seats, userID, &SenateEmpireData::userID)) return moveTo(*ownSeat, seat);
    leave(userID);  // the antechamber
    seats.push_back({.nodeID = seat, .userID = userID});
}

void Senate::leave(int64_t userID)
{
    eraseFrom(seats, userID, &SenateEmpireData::userID);
    eraseFrom(antechamber, userID, &SenateAntechamberData::userID);
}

SenateGods rulingGodOn(DateTime day)
{
    constexpr int kWeek = 7;
    const int64_t days = day.day();
    // Every week begins with the next god.
    return SenateGods((days + days / kWeek) % kWeek);
}
