#pragma once

#include "model/actions/Loss.h"
#include "ui/Dialogs.h"

#include <string>
#include <vector>

namespace ui {

/// Returns the question that is asked before the player takes something that is partly lost for lack of room. `warning`
/// is its text; `goOn` runs if the player agrees.
Question questionAboutLostGoods(const std::string& warning, const std::vector<Loss>& losses, Action goOn);
/// The same for a loss of any kind. `loss` describes it.
Question questionAboutLoss(const std::string& warning, const std::string& loss, Action goOn);

}
