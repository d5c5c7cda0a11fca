/*
 * Keeps a panel about one invasion marker up to date and tied to its point on the map. Two
 * separate paths run after Init(): refresh() reads the marker's data anew when the Empire topic
 * changes, and followMarker() recomputes the marked point when the map moves. Both find the marker
 * by its ID each time instead of keeping a pointer to it.
 */
#include "screens/empire/PnlInvasionMarker.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "loc/ArmyTexts.h"
#include "loc/Markup.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "screens/empire/EmpireContents.h"
#include "screens/empire/EmpireMap.h"
#include "ui/UICanvasManager.h"

#include <algorithm>

using namespace Loc::General;

void PnlInvasionMarker::Init(int32_t markerID)
{
    // Set before the calls below, as refresh() and followMarker() both look the marker up by it.
    m_markerID = markerID;
    heading.setText(Loc::EmpireMap::key_InvasionMarker());
    root.set("timeLabel", key_TimeUntilNextWave());
    root.set("help", Loc::EmpireMap::key_InvasionHelp());
    onChange({Topic::Empire}, [this] { refresh(); });
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::moved, this, [this] { followMarker(); });
    refresh();
    followMarker();
}

void PnlInvasionMarker::refresh()
{
    const auto& markers = client.empire.invasionMarkersInfo();
    const auto* info = findIn(markers, m_markerID, &ClientInvasionMarkerInfo::invasionMarkerID);
    if (!info) return FadeAwayAndDestroyPanel();   // the invasion is over
    const int waveNumber = info->currentWave + 1;  // players count from 1
    root.set("page", QVariantMap{{"kind", "invasionMarker"},
                                 {"sprite", Text(invadersPicture(client.empire, m_markerID))},
                                 {"name", Text(GetEnemyTypeName(EmpireEnemyTypes(info->enemyType)))}});
    root.set("numWaves", std::max(1, info->numWaves));
    root.set("waveNumber", waveNumber);
    // With 5 waves, a currentWave of 4 gives wave 5 of 5; a currentWave of 5 gives 6, which is
    // past the last wave and selects the other text.
    root.set("waveText", waveNumber > info->numWaves
                             ? key_NearlyGone()
                             : fill(key_WaveXOfX(), {std::to_string(waveNumber), std::to_string(info->numWaves)}));
    // Negative seconds mean that a wave is under way: the status says so, and the clock below is
    // held at 0.
    root.set("statusText", info->secondsUntilWave < 0 ? key_WaveInProgress() : "");
    m_time.setSeconds(std::max(0, info->secondsUntilWave));
}

void PnlInvasionMarker::followMarker() const
{
    // Without a map or a position, markedPoint keeps its last value.
    const EmpireMap* map = EmpireMap::of(canvas);
    // The map finds a marker by its ID, like a place.
    if (const auto position = map ? map->placeOnCanvas(m_markerID) : std::nullopt)
        root.set("markedPoint", root.get()->mapFromScene(*position));
}
