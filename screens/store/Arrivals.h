#pragma once

#include <cstdint>

namespace ui {
class UICanvasManager;
}

// What comes into his account from outside the game, and the words for it.

/// For whoever has taken a name.
void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest);
/// So many aurei have come from the payment page.
void showPurchase(ui::UICanvasManager& canvas, int32_t aurei);
/// What his friends have done since: joined, and earned him some aurei.
void tellAboutFriends(ui::UICanvasManager& canvas);
/// By whom he was invited, when he has learnt the game.
void tellAboutInviter(ui::UICanvasManager& canvas);
