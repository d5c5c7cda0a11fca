#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/PlaceBuilding.h"
#include "world/CallTable.h"
#include "world/calls/Topics.h"

void addBuildingCalls(CallTable& calls)
{
    calls.on<PlaceBuilding>();
    calls.on<MoveBuilding>();
    calls.on<BuildingsDelete>();
    calls.on<ManageRoad>();
    calls.on<CreateWorkerCommand>();
    calls.on<BuildingAction>();
}
