#pragma once

#include "client/empire/EmpireMovers.h"
#include "model/rules/EmpireMapEnums.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels of the empire map, about places and about armies on the march.
struct Empire {
    Way<int64_t> OpenEmpireCityPanel;      // shard ID of the place; -1 = only closes the panels on the map
    Way<int64_t> OpenEmpireLegionPanel;    // MoveableSpriteData::ID of the tapped army
    Way<int32_t> OpenInvasionMarkerPanel;  // number of the marker
    Way<int32_t> CommandLegionOnMap;       // legionID of one of the player's legions; opens the map first
    // PlayerCityData::ID of the city to be founded or moved, and the region that the player has in mind; the player
    // chooses the place on the map
    Way<int32_t, ProvinceZones> OpenEmpireCitySelectorToFound;
    Way<int64_t> OpenJoinCityPanel;  // shard ID of the city

    Way<> OpenEmpireMapLegendPanel;
    Way<> CloseEmpireMapLegendPanel;

    // Unused part of the agreed interface:
    Way<int64_t> OpenEmpireDockedMSDPanel;  // MoveableSpriteData::ID of one of several armies at the same place
    Way<int64_t, int64_t, int> OpenEmpireMapSelectLegionToAttackWithPanel;  // place, ID of the target, action
    Way<> InstantiatePnlSelectValidPositionToSendLegion;
    Way<> ClosePnlSelectValidPositionToSendLegion;
    Way<bool> ShouldShowEmpireMapLegend;
    Way<> OpenEmpireMapSearchbarPanel;
    Way<> CloseEmpireMapSearchbarPanel;
    Way<bool> ShouldShowEmpireMapSearchbar;
};

}
