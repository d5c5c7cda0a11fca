#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// Panels of the tutorial and the quests.
struct Tutorial {
    Way<> OpenTutorial;  // begins or continues the tutorial

    // Unused part of the agreed interface:
    Way<bool, bool> ShouldShowQuests;  // whether to show the quests; whether also to those who have hidden them
};

}
