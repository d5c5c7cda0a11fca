#include "model/actions/BuildingAction.h"
#include "model/actions/PlaceBuilding.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

void addBuildingCalls(CallTable& calls)
{
    calls.on<PlaceBuilding>();
    calls.on<BuildingAction>();
}
