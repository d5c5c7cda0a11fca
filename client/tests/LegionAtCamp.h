#pragma once

#include "client/tests/LocalGame.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Forces.h"
#include "world/storage/Database.h"
#include "world/tests/Empire.h"

/// A player in a world with its complete map. march() moves the player's legion to a barbarian camp.
struct LegionAtCamp {
    FakeClock clock;
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    std::unique_ptr<LocalPlayer> anna = std::make_unique<LocalPlayer>(world, clock, "Anna");
    std::string lastMessage;  // heading of the last message to the player
    IPoint camp;              // where the camp's building stands
    int32_t legionID = 0;

    Citizen& citizen() { return anna->citizen(); }
    Shard& city() { return world.firstCity(); }
    ClientBattles& battles() { return anna->client.battles; }
    void tick() { ::tick(world, clock, *anna); }

    /// Moves the legion to a camp in the player's suburb. Returns false if it can't attack the camp from anywhere.
    bool march()
    {
        enterCity();
        camp = tileOf(findCamp(city(), citizen().userID));
        const Legion& legion = citizen().legions.front();
        legionID = legion.legionID;
        const bool isNear = moveWithinReach(city(), legion, camp);
        tick();
        return isNear;
    }

    /// Asks for the camp's army, as before each attack.
    bool scout()
    {
        const bool isPossible =
            battles().PreBattle(world.firstShardID(), legionID, camp, ClientBattles::Target::Building);
        anna->update();
        return isPossible;
    }
    /// Shows the player's city.
    void enterCity()
    {
        Client& client = anna->client;
        client.game.PlayingShardID = world.firstShardID();
        provideScenes(client, {SceneKind::Battle});
        client.showMessage = [this](const std::string& heading, const std::string&, const std::function<void()>&) {
            lastMessage = heading;
        };
        tick();
        client.user.legions.setLegions(citizen().legions);
    }
};
