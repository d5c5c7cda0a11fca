#pragma once

#include "battle/simulation/BuildingManager.h"
#include "battle/simulation/CollisionManager.h"
#include "battle/simulation/CombatRand.h"
#include "battle/simulation/Director.h"
#include "battle/simulation/EntityManager.h"
#include "battle/simulation/FlyManager.h"
#include "battle/simulation/GameMap.h"
#include "battle/simulation/MapEditorManager.h"
#include "battle/simulation/PathManager.h"
#include "battle/simulation/Placement.h"
#include "battle/simulation/PlayerManager.h"
#include "battle/simulation/ScanManager.h"
#include "battle/simulation/ShooterManager.h"
#include "battle/simulation/UnitManager.h"

namespace battle {

/// The parts of a battle, which all have access to each other. `Director` determines when they are updated.
struct Simulation {
    Simulation() = default;
    Simulation(const Simulation&) = delete;

    Director director{*this};
    BuildingManager buildingManager{*this};
    GameMap gameMap{*this};
    GameLib gameLib;  // the random numbers
    CollisionManager collisionZone{*this};
    ScanManager scanZone{*this};
    ShooterManager shooterManager{*this};
    PathManager pathManager{*this};
    PlayerManager playerManager;
    EntityManager entityManager{*this};
    FlyManager flyManager{*this};
    UnitManager unitManager{*this};
    MapEditorManager mapEditorManager{*this};

    BattleSetup setup;  // as received, but defenders without a position have got one
    InputCheck inputCheck{*this};
    std::vector<TacticalSetup> recorded;  // all accepted inputs
};

}
