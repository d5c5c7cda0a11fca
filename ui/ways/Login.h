#pragma once

#include "ui/ways/Way.h"

#include <string>

namespace ui::ways {

/// The account, and what belongs to the program itself.
struct Login {
    Way<Action> CheckForUpdates;  // what opens the game afterwards
    Way<> OpenSettingsPanel;
    Way<> OpenPatchNotes;
    Way<> OpenGDPRPanel;
    Way<> OpenRegisterPanel;
    Way<> SwitchWorlds;                        // to the list of worlds
    Way<> KickToLoginScene;                    // logged out
    Way<std::string, std::string> LoginAgain;  // name, password: a guest has taken them
};

}
