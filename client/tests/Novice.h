#pragma once

#include "client/tests/LocalGame.h"

/// A player with an account, on the newcomers' island or in the main world.
struct Novice : LocalPlayer {
    Novice(World& world, const Clock& clock, const std::string& name, int64_t accountID)
        : Novice(world, clock, world.addPlayer(name, accountID))
    {
    }
    Novice(World& world, const Clock& clock, const Citizen& citizen)
        : LocalPlayer(world, clock, citizen),
          home(homeOf(citizen))
    {
        client.user.legions.setLegions(citizen.legions, /*initial=*/true);
        client.game.PlayingShardID = home;
        if (world.plan.isIsland()) {
            client.game.FeedInHomeShardID = home;
            client.game.RealWorldID = 1;  // the main world to move to
        }
        setHomeCity(client, world.city(home)->shard);
    }

    const int64_t home;
};
