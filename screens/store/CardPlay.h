#pragma once

#include "model/rules/CardEnums.h"

#include <functional>
#include <string>

class Client;
class Lifetime;
struct CardDefinitionData;
namespace ui {
class UICanvasManager;
}

/// Plays a card that the player holds. Asks the player first if another card is in play that the new one would
/// replace, prolong or wait for, if the card has no effect, or if much of it would be lost. `then` isn't called if
/// the player declines.
void askAndPlay(ui::UICanvasManager& canvas, Cards card, const Lifetime& owner,
                std::function<void(bool isPlayed)> then = {});

/// Explains why the card can't be played here and now. Empty if it can.
std::string whyNotPlayed(ui::UICanvasManager& canvas, Cards card);
/// Tells which rank the card requires, if the player's is too low.
std::string explainRequiredRank(const Client& client, const CardDefinitionData& card);
/// Like whyNotPlayed(), but for lists of cards: it only explains what the player's rank or the place forbids.
std::string lockReason(ui::UICanvasManager& canvas, const CardDefinitionData& card);
