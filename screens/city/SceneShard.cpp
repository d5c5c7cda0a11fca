#include "screens/city/SceneShard.h"

#include "screens/city/CityMap.h"

void SceneShard::Initialise() { m_map.open(); }
void SceneShard::OnUnload() { m_map.close(); }
void SceneShard::UpdateFunction() { m_map.update(); }
