/*
 * Passes the senate's seats and its antechamber through `file` in one fixed order, for reading and
 * writing alike. senate() handles the number of seats, the active god and the seats themselves,
 * then lets antechamber() continue. The order of the calls is the layout of the file, so moving
 * one changes the format.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"
#include "model/politics/Senate.h"
#include "model/politics/SenateStructure.h"

namespace EmpireFile {
namespace {

void senateSeat(Fields& file, SenateEmpireData& seat)
{
    const auto alliance = [&] {  // follows the user in differences, and precedes it in complete files
        if (file.since(39)) file.int32(seat.allianceID);
    };
    file.int16(seat.nodeID);
    file.uint8(seat.researchLevel);
    // In differences, an empty seat consists of these two fields only. Complete files contain all
    // fields even for an empty one.
    if (file.isDifference && seat.researchLevel == Senate::kEmptySeat) return;
    file.uint8(seat.devotionResearchLevel);
    file.int16(seat.power);
    if (!file.isDifference) alliance();
    file.user(seat.userID);
    if (file.isDifference) alliance();
    if (file.since(49) && SenateStructure::isNodeIDInCircle(seat.nodeID)) file.int16(seat.daysInCircle);
}

void antechamber(Fields& file, EmpireChanges& changes)
{
    file.int16(changes.numSenateAntechamberMembers);
    file.list(changes.senateAntechamber, /*count=*/&Fields::int16<int32_t>, [&](SenateAntechamberData& senator) {
        file.user(senator.userID);
        file.int16(senator.rank);
        file.int16(senator.power);
        file.date(senator.entryDate);
        if (file.since(39)) file.int32(senator.allianceID);
    });
}

}

void senate(Fields& file, EmpireChanges& changes)
{
    if (file.since(35)) {
        // When writing, this is the real number; when reading, the next line replaces it.
        auto seats = int32_t(changes.senateMap.size());
        file.int32(seats);
        file.uint8(changes.activeGod);  // stands between the count and the seats, so list() can't be used
        if (file.isReading()) changes.senateMap.clear();
        // A negative number adds no seats, and a failure while reading ends the loop before
        // further seats are added.
        for (int32_t i = 0; i < seats && !file.failed(); ++i) {
            if (file.isReading()) changes.senateMap.emplace_back();
            senateSeat(file, changes.senateMap[i]);
        }
    }
    if (file.since(37)) antechamber(file, changes);
}

}
