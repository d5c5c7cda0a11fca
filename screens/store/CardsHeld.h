#pragma once

class CardCollection;
namespace ui {
class UICanvasManager;
}

/// The cards and packs of the player's account, one collection for all panels of a window.
CardCollection& cardsOf(const ui::UICanvasManager& canvas);

/// Begins to keep them up to date, from each login to its end.
void keepCards(ui::UICanvasManager& canvas);
