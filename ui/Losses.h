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

/// Tells what stays with a city when the player's suburb leaves it: its places, and the points in its open claims. Each
/// sentence begins with a space; without any the text is empty.
std::string describeWhatStays(const Client& client, int64_t cityShardID);
/// Tells what the suburb's collectors and legions have to give up when it leaves the city. Formatted in the same way.
std::string describeWhatEnds(const Client& client, int64_t cityShardID);

}
