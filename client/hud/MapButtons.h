#pragma once

#include "client/scenes/RScene.h"

class ClientUserData;
class Shard;

/// What a player may do from the map in front of him. Which of it leads somewhere, the display knows.
struct MapButtons {
    bool build = false, store = false;  // where he lives
    bool home = false;                  // from somebody else's city
    bool research = false, comms = false, shop = false;
    bool cards = false;
    bool registerNow = false;  // a guest's city would be lost with his machine

    bool operator==(const MapButtons&) const = default;
};
/// `shard`: the city in sight; none on other maps.
MapButtons readMapButtons(const ClientUserData& user, SceneKind scene, const Shard* shard);
