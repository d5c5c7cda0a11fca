#pragma once

#include "client/scenes/RScene.h"

class ClientUserData;
class Shard;

/// The buttons that a map offers according to the rules. PnlShardMap also hides buttons that have no panel to open.
struct MapButtons {
    bool build = false;  // in the player's own cities, and in towns
    bool store = false;  // the goods in the player's forum, in the player's own cities
    bool home = false;   // leads to the player's own city from places where the player can't build
    bool research = false;
    bool comms = false;  // reports, letters and chat
    bool shop = false;
    bool cards = false;
    bool registerNow = false;  // for guests, who can only play on this machine

    bool operator==(const MapButtons&) const = default;
};
/// `shard`: the displayed city; nullptr on other maps.
MapButtons readMapButtons(const ClientUserData& user, SceneKind scene, const Shard* shard);
