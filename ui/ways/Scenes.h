#pragma once

#include "base/Lifetime.h"
#include "model/layer/IPoint.h"
#include "ui/ways/Way.h"

#include <cstdint>

namespace ui::ways {

/// Shows something in another scene. To change only the scene, call `client.scenes`.
struct Scenes {
    Way<> OpenSenateScene;         // explains why if the player may not enter
    Way<int64_t> ShowOnEmpireMap;  // shard ID of the place
    // ID of an army on the march, by EmpireMovers::createID; shard ID of the place to show if the army has arrived
    Way<int64_t, int64_t> FollowOnEmpireMap;
    Way<int64_t> ShowInSenate;        // user ID of a senator; -1 = the player. Explains why if the player may not enter
    Way<int64_t, IPoint> ShowCity;    // shard ID of a city and a tile; IPoint::minusOne() shows the whole city
    Way<int64_t, int64_t> ShowForum;  // shard ID of a city and user ID of the forum's owner
    Way<int64_t, int> ShowLegion;     // shard ID of a city and ID of the player's legion to select there
    Lifetime awaitedPlace;            // of what is to be shown once its city is loaded; ends with the next request
};

}
