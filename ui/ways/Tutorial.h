#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// The guide and the quests.
struct Tutorial {
    Way<> OpenTutorial;                // begins, or goes on
    Way<bool, bool> ShouldShowQuests;  // show, even when it was put away
};

}
