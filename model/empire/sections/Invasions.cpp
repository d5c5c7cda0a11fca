/*
 * Reads or writes the invasions and their markers on the map. Since the same code runs in both
 * directions, clean-up steps are done twice, before and after the data passes through the file;
 * each of the two calls matters for one direction only.
 */
#include "model/empire/sections/Sections.h"

#include "model/empire/sections/Fields.h"

namespace EmpireFile {
namespace {

void invasionMarker(Fields& file, ClientInvasionMarkerInfo& marker)
{
    file.int32(marker.invasionMarkerID);
    if (!file.since(50)) {  // older files have only the ID and, since version 44, the enemy
        if (file.since(44)) file.int32(marker.enemyType);
        return;
    }
    file.int32(marker.enemyType);
    if (file.since(54)) file.int32(marker.movementRule);
    file.int32(marker.secondsUntilWave);
    if (file.since(51)) file.int32(marker.secondsWaveOff);
    file.int32(marker.numWaves);
    file.int32(marker.currentWave);
}

void invasion(Fields& file, ClientInvasionData& invasion)
{
    file.int32(invasion.InvasionID);
    file.uint8(invasion.InvasionMarker);
    file.int16(invasion.StartingNumberArmies);
    file.int16(invasion.NumberArmies);
    const auto clearInvalidSource = [&] {
        // Unknown sources all become -1, which `node` stores unchanged. A 0 in the file would
        // otherwise remain 0 after reading.
        if (ShardIdentifier::getXYID(invasion.SourceShard) < 1) invasion.SourceShard = -1;
    };
    clearInvalidSource();  // before it is written
    file.node(invasion.SourceShard);
    clearInvalidSource();  // after it was read
    file.node(invasion.DestShard);
    file.date(invasion.StartDate);
    file.date(invasion.EndDate);
    file.uint8(invasion.EnemyType);
    file.int16(invasion.Strength);
    file.uint8(invasion.State);
    if (file.since(34)) file.date(invasion.battleLock);
}

}

void invasions(Fields& file, EmpireChanges& changes)
{
    const auto dropOldMarkers = [&] {  // they have too few fields for the map
        // Clearing before writing gives an empty list. When reading, the old markers must still be
        // read in full before they are dropped, or the invasions behind them would be read from
        // the wrong position.
        if (!file.since(50)) changes.invasionMarkersInfo.clear();
    };
    dropOldMarkers();  // before they are written
    if (file.since(29))
        file.list(changes.invasionMarkersInfo, [&](ClientInvasionMarkerInfo& entry) { invasionMarker(file, entry); });
    dropOldMarkers();  // after they were read
    if (file.since(30)) file.list(changes.invasions, [&](ClientInvasionData& entry) { invasion(file, entry); });
}

}
