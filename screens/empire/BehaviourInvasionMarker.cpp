/*
 * Shows the invasions that the client knows as items over the empire map, each with its progress
 * through the waves. refresh() runs when the empire's data changes and rebuilds the items only if
 * the list of IDs differs; otherwise it just updates their gauges. followMarkers() also runs alone
 * whenever the map moves. Items are matched to markers by index, so both must keep the same order.
 */
#include "screens/empire/BehaviourInvasionMarker.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Share.h"
#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "loc/ArmyTexts.h"
#include "loc/texts/EmpireMap.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/modes/ChoosePlaceMode.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"

void BehaviourInvasionMarker::Init()
{
    onChange({Topic::Empire}, [this] { refresh(); });
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::moved, this, [this] { followMarkers(); });
    refresh();
}

void BehaviourInvasionMarker::refresh()
{
    const std::vector<ClientInvasionMarkerInfo>& infos = client.empire.invasionMarkersInfo();
    if (setIfDifferent(m_markers, partOfEach(infos, &ClientInvasionMarkerInfo::invasionMarkerID))) {
        m_items.clear();
        for (const ClientInvasionMarkerInfo& info : infos) {
            const Button item(m_items.add());
            item.setSprite(invadersPicture(client.empire, info.invasionMarkerID));
            item.set("name", GetEnemyTypeName(EmpireEnemyTypes(info.enemyType)));
            // Captures the ID, not `info`, because the tap comes long after this loop.
            item.onClick([this, marker = info.invasionMarkerID] {
                if (canvas.modes.as<ChoosePlaceMode>())  // a marker can't be the goal of a march
                    return ui::ShowNote(canvas, Loc::EmpireMap::key_OpenLand());
                canvas.to<ui::ways::Empire>().OpenInvasionMarkerPanel(marker);
            });
        }
    }
    for (size_t i = 0; i < infos.size(); ++i) {
        const ClientInvasionMarkerInfo& info = infos[i];
        const Item item = m_items.at(int(i));
        // In the first of 4 waves this is 1 of 4, or 0.25.
        item.set("completion", shareOf(info.currentWave + 1, info.numWaves));  // currentWave counts from 0
        const int pause = info.secondsWaveOff;                                 // between two waves
        const bool isWaveComing = info.secondsUntilWave >= 0;
        // The gauge fills as the wave nears: with a pause of 60 seconds and 15 left, it is 45 of
        // 60, or 0.75. A negative time leaves it empty.
        item.set("nextWaveFill", isWaveComing ? shareOf(pause - info.secondsUntilWave, pause) : 0.0);
    }
    followMarkers();
}

void BehaviourInvasionMarker::followMarkers() const
{
    const EmpireMap* map = EmpireMap::of(canvas);
    for (size_t i = 0; i < m_markers.size(); ++i) {
        // The map finds a marker by its ID, like a place.
        const auto position = map ? map->placeOnCanvas(m_markers[i]) : std::nullopt;
        const Item item = m_items.at(int(i));
        // Without a map, or without a position on it, the item is hidden but kept, so that the
        // indexes still match.
        item.show(position.has_value());
        if (position) item.set("position", root.get()->mapFromScene(*position));
    }
}
