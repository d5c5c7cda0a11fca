#pragma once

#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// The hall itself is a screen: see Scenes.h.
struct Senate {
    Way<> OpenSenateAccessPanel;  // why he can't enter yet
    Way<> OpenSenatePanel;
    Way<> CloseSenatePanel;
    Way<int32_t> OpenSenatePlayerUI;  // seat
    Way<> ShowAntechamberPanel;       // within the hall
};

}
