#pragma once

#include <cstdint>

namespace ui {
class UICanvasManager;
}

// Popups about packs and aurei that come from outside the game: from registering, buying and inviting friends.

/// Shows the card packs for a new account.
void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest);
/// Confirms that aurei from the payment page have arrived.
void showPurchase(ui::UICanvasManager& canvas, int32_t aurei);
/// Tells which invited friends have joined since the last such popup, and offers the aurei that friends have earned for
/// the player.
void showFriendsNews(ui::UICanvasManager& canvas);
/// Tells who invited the player. It is called at the end of the tutorial.
void showInviterNews(ui::UICanvasManager& canvas);
