#pragma once

#include "client/empire/EmpireMovers.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Places of the empire map, and who is on his way there.
struct Empire {
    Way<int64_t> OpenEmpireCityPanel;       // place
    Way<int64_t> OpenEmpireLegionPanel;     // MoveableSpriteData::ID of whoever was tapped
    Way<int32_t> CommandLegionOnMap;        // one of the player's own, by its legionID: opens the map first
    Way<int64_t> OpenEmpireDockedMSDPanel;  // the same, where several stand at one place
    Way<int64_t, int64_t, int> OpenEmpireMapSelectLegionToAttackWithPanel;  // place, ID of the target, what to do
    Way<> InstantiatePnlSelectValidPositionToSendLegion;
    Way<> ClosePnlSelectValidPositionToSendLegion;
    Way<int32_t> OpenEmpireCitySelectorToFound;  // the city slot that is to be founded or moved: the map asks where
    Way<int64_t> OpenJoinCityPanel;              // city

    Way<> OpenEmpireMapLegendPanel;
    Way<> CloseEmpireMapLegendPanel;
    Way<bool> ShouldShowEmpireMapLegend;
    Way<> OpenEmpireMapSearchbarPanel;
    Way<> CloseEmpireMapSearchbarPanel;
    Way<bool> ShouldShowEmpireMapSearchbar;
};

}
