/*
 * Opens the panel that suits the battle's purpose and starts battle music only for a fight;
 * m_hasMusic remembers this, so that leaving a plan doesn't replace music that was never changed.
 */
#include "screens/battle/SceneBattle.h"

#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/fort/PnlFortPlanning.h"
#include "ui/UICanvasManager.h"

void SceneBattle::Initialise()
{
    using enum BattleOpening::Purpose;
    const auto purpose = m_canvas.client.scenes.battle().purpose;
    if (purpose == PlanLegion || purpose == PlanBuilding) return void(m_canvas.open<PnlFortPlanning>());
    m_canvas.open<PnlBattleMap>();
    m_hasMusic = true;
    m_canvas.audio.PlayBattleMusic();
}

void SceneBattle::OnUnload()
{
    if (m_hasMusic) m_canvas.audio.PlayRandomCityClip();
}
