#pragma once

#include "client/tests/OnePlayer.h"
#include "ui/Families.h"
#include "ui/tests/Desk.h"

/// A player with an account, and a window of the client. logIn("Anna") doesn't enter a world yet.
struct AccountAtDesk : OneAccount {
    Desk desk{{1920, 1080}, &client};

    void SetUp() override
    {
        OneAccount::SetUp();
        ui::registerFamilies(desk.canvas);
    }
};
