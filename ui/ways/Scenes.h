#pragma once

#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Changes the scene.
struct Scenes {
    Way<> OpenShardScene;
    Way<> OpenEmpireMap;
    Way<> OpenSenateScene;
    Way<> OpenEpochsScreenScene;

    Way<int64_t> ShowOnEmpireMap;  // shard ID of the place
    // ID of an army on the march, by EmpireMovers::createID; shard ID of the place to show if the army has arrived
    Way<int64_t, int64_t> FollowOnEmpireMap;
    Way<int64_t> ShowInSenate;        // user ID of a senator; -1 = the player. Explains why if the player may not enter
    Way<int64_t, int, int> ShowCity;  // shard ID of a city and tile x, y; -1, -1 shows the whole city
    Way<int64_t, int64_t> ShowForum;  // shard ID of a city and user ID of the forum's owner
};

}
