/*
 * Passes the scene's start, end and updates on to the empire map, which is opened before the
 * search for a first home uses it.
 */
#include "screens/empire/SceneEmpire.h"

#include "screens/empire/BehaviourInvasionMarker.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/modes/ChooseHomeMode.h"
#include "ui/UICanvasManager.h"

void SceneEmpire::Initialise()
{
    m_map.open();
    m_canvas.openOnce<BehaviourInvasionMarker>();
    lookForFirstHome(m_canvas, m_map);
}
void SceneEmpire::OnUnload() { m_map.close(); }
void SceneEmpire::UpdateFunction() { m_map.update(); }
