#pragma once

#include "model/rules/EmpireMapEnums.h"

#include <cstdint>

namespace ui {
class UICanvasManager;
}

// What the reward popup announces besides prizes, and what friends bring.

/// The world has ended. `hasExit`: he asked for it, and may look around here for longer.
void showWorldEnd(ui::UICanvasManager& canvas, bool hasExit);
/// What the end has brought him, when he comes back afterwards.
void showEndOfWorldRewards(ui::UICanvasManager& canvas);
/// For whoever has taken a name.
void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest);
/// So many aurei have come from the payment page.
void showPurchase(ui::UICanvasManager& canvas, int32_t aurei);
/// He lives in another region from now on.
void greetInRegion(ui::UICanvasManager& canvas, ProvinceZones zone);
/// What his friends have done since: joined, and earned him some aurei.
void tellAboutFriends(ui::UICanvasManager& canvas);
/// By whom he was invited, when he has learnt the game.
void tellAboutInviter(ui::UICanvasManager& canvas);

/// Watches for a world that ends while he plays there, and for his arrival in a new region.
void watchOccasions(ui::UICanvasManager& canvas);
