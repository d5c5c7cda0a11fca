#pragma once

#include "client/scenes/RScene.h"

class ClientUserData;
class Shard;

/// The buttons that a map offers according to the rules. The display hides those without a function.
struct MapButtons {
    bool build = false;  // in the player's own city
    bool store = false;  // there, too
    bool home = false;   // in another player's city
    bool research = false;
    bool comms = false;
    bool shop = false;
    bool cards = false;
    bool registerNow = false;  // a guest's city depends on this machine

    bool operator==(const MapButtons&) const = default;
};
/// `shard`: the displayed city; nullptr on other maps.
MapButtons readMapButtons(const ClientUserData& user, SceneKind scene, const Shard* shard);
