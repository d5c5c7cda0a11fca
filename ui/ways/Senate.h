#pragma once

#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Panels of the senate's hall. For the hall itself see Scenes.h.
struct Senate {
    Way<> OpenSenateAccessPanel;  // explains why the player may not enter yet
    Way<> OpenSenatePanel;
    Way<int32_t> OpenSenatePlayerUI;  // node ID of the seat; -1 closes the panel
    Way<> ShowAntechamberPanel;       // within the hall

    // Unused part of the agreed interface:
    Way<> CloseSenatePanel;
};

}
