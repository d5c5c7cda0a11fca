#pragma once

#include "model/actions/Loss.h"
#include "ui/Dialogs.h"

#include <cstdint>
#include <string>
#include <vector>

class Client;

namespace ui {

/// Returns the question that is asked before the player takes something that is partly lost for lack of room. `warning`
/// is its text; `goOn` runs if the player agrees.
Question questionAboutLostGoods(const std::string& warning, const std::vector<Loss>& losses, Action goOn);
/// The same for a loss of any kind. `loss` describes it.
Question questionAboutLoss(const std::string& warning, const std::string& loss, Action goOn);

/// Tells what the player gives up when a suburb leaves its city for a new one: the journeys of collectors, the marches
/// and sieges of legions, their visits to sacred spaces, the city's imports and places, and the points in its open
/// claims. Empty if it gives up nothing.
std::string describeLossesOfMove(const Client& client, int64_t cityShardID, int64_t newShardID);

}
