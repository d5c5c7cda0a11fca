#pragma once

#include "model/rules/EmpireMapEnums.h"

namespace ui {
class UICanvasManager;
}

// What the reward popup announces besides prizes.

/// The world has ended. `hasExit`: he asked for it, and may look around here for longer.
void showWorldEnd(ui::UICanvasManager& canvas, bool hasExit);
/// What the end has brought him, when he comes back afterwards.
void showEndOfWorldRewards(ui::UICanvasManager& canvas);
/// An epoch has ended while he plays: who has won it, and what is his.
void showEpochsEnd(ui::UICanvasManager& canvas);
/// He lives in another region from now on.
void greetInRegion(ui::UICanvasManager& canvas, ProvinceZones zone);

/// Watches for a world that ends while he plays there, and for his arrival in a new region.
void watchOccasions(ui::UICanvasManager& canvas);
