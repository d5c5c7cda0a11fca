#pragma once

#include "model/layer/IPoint.h"
#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels for the plans of forts, and for attacks on other players.
struct Fort {
    Way<IPoint> OpenFortPlanning;  // a tile of barracks, a fort or the player's own forum
    Way<int> OpenLegionFortSetup;  // legion ID
    /// For a legion that stands before a city: lets the player choose the opponent and the prize of an attack. Gets the
    /// legion ID. Check canAttackCity of client/battle/CityAttackChoice.h first.
    Way<int> OpenEmpireSelectCityPlayerToAttackPanel;
};

}
