#pragma once

#include "model/records/LegionCalls.h"
#include "ui/Item.h"

#include <functional>
#include <string>

class Client;
struct Legion;
namespace ui {
class UICanvasManager;
}

/// Returns whether the legion can march there, as a friend or as an enemy, once it has left its city.
bool canMarch(const Client& client, Legion legion, int64_t targetShardID);

/// Asks whether a legion marches to a place as a friend or an enemy, and once more if the march would achieve nothing.
/// `march` then gets the order. A legion in its own city can be asked about, too: it needn't leave before the player
/// has decided.
void askHowToMarch(ui::UICanvasManager& canvas, const Legion& legion, int64_t targetShardID,
                   std::function<void(const MoveLegionParams&)> march);

/// Asks before an order that would achieve nothing, for the reason in `doubt`.
void confirmMarch(ui::UICanvasManager& canvas, const std::string& doubt, ui::Action march);
