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

/// Plays a card that he holds. First he is asked when it replaces, prolongs or waits behind another, when it would
/// do nothing, or when his stores can't take all that it brings.
void askAndPlay(ui::UICanvasManager& canvas, Cards card, const Lifetime& owner, std::function<void(bool)> then = {});

/// Why he can't play it here and now; empty when he can.
std::string whyNotPlayed(ui::UICanvasManager& canvas, Cards card);
/// What his rank forbids.
std::string rankLockOf(const Client& client, const CardDefinitionData& card);
/// The same for a list: only what his rank and this place forbid, in a few words.
std::string lockOf(ui::UICanvasManager& canvas, const CardDefinitionData& card);
