#pragma once

#include "client/tests/LocalGame.h"
#include "screens/tests/FullDesk.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

/// A player in a world, with a window in which all panels are available. The server's answers arrive with
/// `player.update()`.
struct PlayerAtDesk : testing::Test {
    /// By default the world has a single city on bare land.
    explicit PlayerAtDesk(MapDefinition map = {}) : world(std::make_unique<Database>(), std::move(map), kStart) {}

    FakeClock clock;
    World world;
    LocalPlayer player{world, clock, "Aurelia"};
    Client& client = player.client;
    std::unique_ptr<FullDesk> desk;

    void SetUp() override
    {
        tick();
        desk = std::make_unique<FullDesk>(&client);
    }
    /// The player's record on the server.
    Citizen& citizen() { return player.citizen(); }
    /// The city as the client shows it.
    Shard& shard() { return *client.shards.playingShard(); }
    /// The player's slot in it.
    ShardResources ownSlot() { return *shard().getUserShardResources(client.user.userID); }
    /// Lets the server publish the city with all changes, and the player receive it.
    void tick(DateTime::Duration time = World::kCycle) { ::tick(world, clock, player, time); }
    /// Tells the client that the player lives in the city, and opens it.
    void openHome()
    {
        setHomeCity(client, shard());
        openCity();
    }
    /// Opens the city, but doesn't tell the client that the player lives there.
    void openCity()
    {
        client.game.PlayingShardID = world.firstShardID();
        client.scenes.OpenShardScene();
    }
};
