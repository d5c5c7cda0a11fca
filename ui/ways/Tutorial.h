#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels of the tutorial and the quests.
struct Tutorial {
    Way<> OpenTutorial;                // begins or continues the tutorial
    Way<bool, bool> ShouldShowQuests;  // whether to show them, even if they were hidden
};

}
