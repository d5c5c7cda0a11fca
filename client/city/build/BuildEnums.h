#pragma once

#include "base/Enum.h"

// The values that the build menu and the ring of actions use.

// clang-format off

/// The pages of the build menu. In a city, `mainMenu` has houses and roads.
ENUM(BuildMenuCategories,
    mainMenu = 0, resources, production, services, military, vault, gardens, gardens_small, gardens_medium,
    gardens_large, vault_gardens, vault_gardens_small, vault_gardens_medium, vault_gardens_large, vault_resources,
    vault_production, vault_services, vault_military, vault_housing, vault_captured_buildings)

/// Why an entry of the build menu can't be placed. `GoToVault`: the limit is reached, but the vault holds such a
/// building.
ENUM(PlacementState,
    DefaultCanBePlaced = 0, RankTooLow, ResearchRequired, ResourcesRequired, CommandPointsRequired,
    MaxQuantityPlaced, CantPlaceInResourceShardNotOwner, NoBuildTeamsAvailable, GoToVault,
    capturedBuildingReadyForSwap, swapWithCapturedBuildingLevelTooHigh, swapWithCapturedBuildingLevelIdentical,
    swapWithCapturedBuilding, takeCapturedBuilding, capturedBuildingBeingDeleted)

/// What the buttons of a building's ring do. `delete_` moves the building to the vault, `resourceSelect` shows what
/// the forum holds, and `fort` opens the defences of a forum, barracks or fort.
ENUM(BuildingPanelFunctions,
    none = 0, info, upgrade, fire, resourceSelect, trade, barracks, cityLeaderVoting, explorer, deliverGloryToHouse,
    delete_, multiDeleteRoad, dock, fort, moveLegionTo, userinfo, replaceFromVault, otherCityViewLeaders)

/// What the ring of a tile without a building is about.
ENUM(RoadRuinOrScrub, none = -1, road, ruin, scrub)
