#pragma once

#include "ui/ways/Way.h"

namespace ui::ways {

/// The account, and what belongs to the program itself.
struct Login {
    Way<Action> CheckForUpdates;  // what opens the game afterwards
    Way<> OpenSettingsPanel;
    Way<> OpenPatchNotes;
    Way<> OpenGDPRPanel;
    Way<> OpenRegisterPanel;
};

}
