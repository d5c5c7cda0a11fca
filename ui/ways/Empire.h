#pragma once

#include "client/empire/EmpireMovers.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels of the empire map, about places and about armies on the march.
struct Empire {
    // shard ID of the place; -1 = none, which only closes the panels of places, armies and invasion markers
    Way<int64_t> OpenEmpireCityPanel;
    Way<int64_t> OpenEmpireLegionPanel;     // MoveableSpriteData::ID of the tapped army
    Way<int32_t> CommandLegionOnMap;        // legionID of one of the player's legions; opens the map first
    Way<int64_t> OpenEmpireDockedMSDPanel;  // the same, if several stand at one place
    Way<int64_t, int64_t, int> OpenEmpireMapSelectLegionToAttackWithPanel;  // place, ID of the target, action
    Way<> InstantiatePnlSelectValidPositionToSendLegion;
    Way<> ClosePnlSelectValidPositionToSendLegion;
    // slot of the city to be founded or moved; the player chooses the place on the map
    Way<int32_t> OpenEmpireCitySelectorToFound;
    Way<int64_t> OpenJoinCityPanel;  // shard ID of the city

    Way<> OpenEmpireMapLegendPanel;
    Way<> CloseEmpireMapLegendPanel;
    Way<bool> ShouldShowEmpireMapLegend;
    Way<> OpenEmpireMapSearchbarPanel;
    Way<> CloseEmpireMapSearchbarPanel;
    Way<bool> ShouldShowEmpireMapSearchbar;
};

}
