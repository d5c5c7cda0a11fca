#pragma once

#include "client/tests/LocalGame.h"

/// A player with an account, on the newcomers' island or in the main world.
struct Novice {
    Novice(World& world, const Clock& clock, const std::string& name, int64_t accountID)
        : Novice(world, clock, world.addPlayer(name, accountID))
    {
    }
    Novice(World& world, const Clock& clock, const Citizen& citizen) : http(world), client(http, clock)
    {
        home = homeOf(citizen);
        static_cast<Player&>(client.user) = citizen;
        client.calls.address = world.plan.callPath;
        client.calls.userID = citizen.userID;
        client.calls.sessionID = world.openSession(citizen.userID);
        collectErrors(client, errors);
        client.user.legions.setLegions(citizen.legions, /*initial=*/true);
        client.game.PlayingShardID = home;
        if (world.plan.isIsland()) {
            client.game.FeedInHomeShardID = home;
            client.game.RealWorldID = 1;  // the main world to move to
        }
        setHomeCity(client, world.city(home)->shard);
        client.shards.changeActiveShard(home);
    }
    void update()
    {
        do client.update();
        while (http.deliver());
    }

    LocalHttp http;
    Client client;
    int64_t home = -1;
    std::vector<ErrorCodes> errors;
};
