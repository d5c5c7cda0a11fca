/*
 * Reads or writes the alliances of an empire file with the same code for both directions. The
 * order of the calls is therefore the layout of the file, and fields that came with a later
 * version must stay behind their `since` check.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

namespace EmpireFile {
namespace {

void alliance(Fields& file, Alliance& alliance)
{
    file.int32(alliance.AllianceID);
    file.int16(alliance.HouseID);
    file.int32(alliance.Points_TotalRank);
    file.int32(alliance.NumMembers);
    file.text(alliance.name);
    file.uint8(alliance.alliancePositionWithinHouse);
    file.uint8(alliance.entryRules);
    file.int16(alliance.entryRank);
    if (file.since(55)) {
        file.list(ensured(alliance.members), /*count=*/&Fields::int16<int32_t>, [&](AllianceMember& member) {
            file.user(member.UserID);
            file.int16(member.rank);
            file.uint8(member.positionWithinAlliance);
        });
    }
    if (file.since(57)) file.int32(alliance.houseDuxVoteID);
}

}

void alliances(Fields& file, EmpireChanges& changes)
{
    file.list(changes.alliances, [&](Alliance& entry) { alliance(file, entry); });
    // Full files don't have this list of IDs, so reading it there would shift everything that
    // follows.
    if (file.isDifference && file.since(28)) file.list(changes.existingAlliances, [&](int32_t& id) { file.int32(id); });
}

}
