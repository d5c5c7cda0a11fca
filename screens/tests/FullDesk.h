#pragma once

#include "ui/Families.h"
#include "ui/tests/Desk.h"

/// A desk on which the panels of all families can be opened.
struct FullDesk : Desk {
    explicit FullDesk(Client* clientOfTest = nullptr, QSize size = {1920, 1080}) : Desk(clientOfTest, size)
    {
        ui::registerFamilies(canvas);
    }
};
