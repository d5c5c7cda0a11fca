#pragma once

#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// From one screen to another.
struct Scenes {
    Way<> OpenShardScene;
    Way<> OpenEmpireMap;
    Way<> OpenSenateScene;
    Way<> OpenEpochsScreenScene;

    Way<int64_t> ShowOnEmpireMap;  // a place
    Way<int64_t, int64_t>
        FollowOnEmpireMap;            // who is on his way, by EmpireMovers::createID; his goal, if he has arrived
    Way<int64_t> ShowInSenate;        // a user's seat; -1 = the player's own. Says why, where he can't enter
    Way<int64_t, int, int> ShowCity;  // a city; tile x, y, or -1, -1 for the whole
    Way<int64_t, int64_t> ShowForum;  // in a city, that of a user
};

}
