#pragma once

#include "client/tests/LocalGame.h"
#include "net/AccountAnswer.h"

/// Somebody at the door: his client knows no more than he types.
struct Stranger {
    Stranger(World& world, const Clock& clock, const ClientSetup& setup = {}) : http(world), client(http, clock, setup)
    {
    }

    /// Until nothing is on its way.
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
    /// The first world, and his city there.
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
