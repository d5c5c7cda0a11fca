#pragma once

#include "model/actions/Loss.h"
#include "ui/Dialogs.h"

#include <string>
#include <vector>

namespace ui {

/// He would lose a part of what he takes: he may make room first. `warning` says of what.
Question questionAboutLosses(const std::string& warning, const std::vector<Loss>& losses, Action goOn);

}
