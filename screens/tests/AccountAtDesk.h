#pragma once

#include "client/tests/OnePlayer.h"
#include "screens/tests/FullDesk.h"

/// A player with an account, and a window of the client. logIn("Anna") doesn't enter a world yet.
struct AccountAtDesk : OneAccount {
    FullDesk desk{&client};
};
