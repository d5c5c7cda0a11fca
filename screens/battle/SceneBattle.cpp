#include "screens/battle/SceneBattle.h"

#include "engine/AudioManager.h"
#include "screens/battle/PnlBattleMap.h"
#include "ui/UICanvasManager.h"

void SceneBattle::Initialise()
{
    m_canvas.open<PnlBattleMap>();
    m_canvas.audio.PlayBattleMusic();
}

void SceneBattle::OnUnload() { m_canvas.audio.PlayRandomCityClip(); }
