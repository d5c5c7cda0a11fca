#pragma once

#include "client/tests/LocalGame.h"

/// A player with an account who begins on the newcomers' island.
struct Novice {
    Novice(World& island, const Clock& clock, const std::string& name, int64_t accountID)
        : Novice(island, clock, island.addPlayer(name, accountID))
    {
    }
    Novice(World& island, const Clock& clock, const Citizen& citizen) : http(island), client(http, clock)
    {
        home = citizen.cityData.front().thisShardID;
        static_cast<Player&>(client.user) = citizen;
        client.calls.address = island.plan.callPath;
        client.calls.userID = citizen.userID;
        client.calls.sessionID = island.openSession(citizen.userID);
        client.showError = [this](ErrorCodes code, const std::string&) { errors.push_back(code); };
        client.user.legions.setLegions(citizen.legions, /*initial=*/true);
        client.game.PlayingShardID = home;
        if (island.plan.isIsland()) {
            client.game.FeedInHomeShardID = home;
            client.game.RealWorldID = 1;
        }
        importHome(client, island.city(home)->shard);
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
