#pragma once

#include "client/tests/LocalGame.h"

/// A world with a single player, as the samples of panels require.
struct SmallWorld {
    explicit SmallWorld(const Resources& resources) : player(world, clock, "Aurelia", {.resources = &resources})
    {
        ClientUserData& user = player.client.user;
        user.m_userName = user.userName;  // the account's name, which a login at the account server would set
        user.names.setUserNames({{user.userID, user.userName}});
        world.tick();  // to create the player's forum
        player.update();
    }

    /// The player's record on the server.
    Citizen& citizen() { return player.citizen(); }
    /// Lets ten seconds pass and updates the client.
    void showChanges()
    {
        passCycle(world, clock);
        static_cast<Player&>(player.client.user) = citizen();  // the part that client and server share
        player.update();
        for (const Topic topic : allBetween(Topic::City, Topic::Loading)) player.client.notices.changed(topic);
    }

    FakeClock clock;
    World world{kStart};
    LocalPlayer player;
};
