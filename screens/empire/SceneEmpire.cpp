#include "screens/empire/SceneEmpire.h"

#include "screens/empire/EmpireMap.h"

void SceneEmpire::Initialise() { m_map.open(); }
void SceneEmpire::OnUnload() { m_map.close(); }
void SceneEmpire::UpdateFunction() { m_map.update(); }
