#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "ui/Item.h"

namespace ui {
class UICanvasManager;
}

// News about worlds, epochs and regions, most of them in the popup for rewards.

/// Shows that the world has ended. `hasExit`: the popup can be closed, for players who want to look around.
/// `failed` is called if the server doesn't send the result.
void showWorldEnd(ui::UICanvasManager& canvas, bool hasExit, const ui::Action& failed = {});
/// Shows the player's prize for the world that has ended, at the next login.
void showEndOfWorldRewards(ui::UICanvasManager& canvas);
/// Shows which house has won the epoch, and offers the player's prize. `failed` is called if the server doesn't send
/// the result.
void showEpochsEnd(ui::UICanvasManager& canvas, const ui::Action& failed);
/// Welcomes the player to a new region.
void welcomeToRegion(ui::UICanvasManager& canvas, ProvinceZones region);

/// Starts to watch for the end of the world, epochs and rounds, for new offices, and for the player's arrival in a new
/// region.
void watchOccasions(ui::UICanvasManager& canvas);
