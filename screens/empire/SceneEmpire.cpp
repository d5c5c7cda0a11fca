#include "screens/empire/SceneEmpire.h"

#include "screens/empire/ChooseHomeMode.h"
#include "screens/empire/EmpireMap.h"

void SceneEmpire::Initialise()
{
    m_map.open();
    lookForFirstHome(m_canvas, m_map);
}
void SceneEmpire::OnUnload() { m_map.close(); }
void SceneEmpire::UpdateFunction() { m_map.update(); }
