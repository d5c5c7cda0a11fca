#pragma once

#include "ui/ways/Way.h"

#include <string>

namespace ui::ways {

/// Panels about the account and the program.
struct Login {
    Way<Action> CheckForUpdates;  // the action runs after the check
    Way<> OpenSettingsPanel;
    Way<> OpenPatchNotes;
    Way<> OpenGDPRPanel;
    Way<> OpenRegisterPanel;
    Way<> SwitchWorlds;                        // returns to the list of worlds
    Way<std::string, std::string> LoginAgain;  // name and password, which a guest has just registered
};

}
