#include "screens/battle/SceneBattle.h"

#include "engine/AudioManager.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/UICanvasManager.h"

namespace {

// What belongs to the city and has no place on a battlefield.
constexpr const char* kCityPanels[] = {"PnlShardMap", "BurgerMenu", "PnlQuests"};

}

void SceneBattle::Initialise()
{
    for (const char* name : kCityPanels)
        if (auto* panel = m_canvas.find(name)) panel->HidePanel();
    m_canvas.open<PnlBattleMap>();
    m_canvas.audio.PlayBattleMusic();
}

void SceneBattle::OnUnload()
{
    if (auto* panel = m_canvas.find<PnlBattleMap>()) panel->DestroyPanel();
    for (const char* name : kCityPanels)
        if (auto* panel = m_canvas.find(name)) panel->UnHidePanel();
    m_canvas.audio.PlayRandomCityClip();
}
