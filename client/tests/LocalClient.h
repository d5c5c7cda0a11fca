#pragma once

#include "client/tests/LocalGame.h"
#include "net/AccountAnswer.h"

/// A client that is connected to a world in this process. It begins at the login screen.
struct LocalClient {
    LocalClient(World& world, const Clock& clock, const ClientSetup& setup = {})
        : http(world),
          client(http, clock, setup)
    {
    }

    /// Updates the client until all answers have arrived, and once more for what the last ones have changed.
    void frames()
    {
        do client.update();
        while (http.deliver());
        client.update();
    }
    AccountAnswer logIn(const std::string& name, const std::string& password = "secret")
    {
        AccountAnswer outcome;
        client.session.LoginAccount(name, password, panel, [&](const AccountAnswer& answer) { outcome = answer; });
        frames();
        return outcome;
    }
    /// Enters the first world and the player's city.
    bool enter(const std::function<void()>& failed = [] {})
    {
        const bool isEntering = client.enterWorld(WorldDefinition(client.worlds.activeWorlds().at(0)), panel, failed);
        frames();
        return isEntering && client.shards.playingShard();
    }

    LocalHttp http;
    Client client;
    Lifetime panel;
};
