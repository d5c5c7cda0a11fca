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

/// The parts of one battle. Each knows the whole and asks the others freely; `Director` says who acts when.
struct Simulation {
    Simulation() = default;
    Simulation(const Simulation&) = delete;

    Director director{*this};
    BuildingManager buildingManager{*this};
    GameMap gameMap{*this};
    GameLib gameLib;
    CollisionManager collisionZone{*this};
    ScanManager scanZone{*this};
    ShooterManager shooterManager{*this};
    PathManager pathManager{*this};
    PlayerManager playerManager;
    EntityManager entityManager{*this};
    FlyManager flyManager{*this};
    UnitManager unitManager{*this};
    MapEditorManager mapEditorManager{*this};

    BattleSetup setup;  // as it came, with a place for every defender
    InputCheck inputCheck{*this};
    std::vector<TacticalSetup> recorded;  // every input that was taken
};

}
