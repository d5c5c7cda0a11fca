#pragma once

#include "base/Resources.h"
#include "client/store/CardCollection.h"
#include "client/tests/LocalGame.h"
#include "model/empire/MapDefinition.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

#include <thread>

/// A player with a client, in a world with its complete map.
struct EmpirePlayer : LocalClient {
    EmpirePlayer(World& world, const Clock& clock, const Resources& resources, const std::string& name)
        : LocalClient(world, clock, {.resources = &resources})
    {
        client.scenes.provide(SceneKind::Shard, [] { return std::make_unique<RScene>(); });
        client.scenes.provide(SceneKind::Empire, [] { return std::make_unique<RScene>(); });
        client.empireFiles.arrived = [this, take = client.empireFiles.arrived](const auto& status, const auto& news) {
            take(status, news);
            ++filesRead;
        };
        EXPECT_TRUE(world.admit(name, "secret"));
        world.tick();
        logIn(name);
        enter();
    }

    int filesRead = 0;
};

/// Two players, each with a client, in a world with its complete map.
struct SharedEmpire : testing::Test {
    const Resources& resources = Resources::ofProgram();
    FakeClock clock;
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    EmpirePlayer anna{world, clock, resources, "Anna"};
    EmpirePlayer bruno{world, clock, resources, "Bruno"};

    Citizen& recordOf(const EmpirePlayer& player) { return *world.citizens.find(player.client.user.userID); }

    void tick()
    {
        world.tick();
        clock.now += 10'000;
        anna.update();
        bruno.update();
    }
    void wait(int seconds)
    {
        for (; seconds > 0; seconds -= 10) tick();
    }
    /// Gives the player a card, and plays it.
    void play(EmpirePlayer& player, Cards card)
    {
        Account account = *world.accounts.find(recordOf(player).accountID);
        addTo(account.goods.cards, toInt(card), 1);
        world.accounts.save(account);
        player.client.cardCollection.refresh();
        player.update();
        EXPECT_TRUE(player.client.cardCollection.PlayCard(card, CardPlayModes::replace, player.panel,
                                                          [](bool isPlayed) { EXPECT_TRUE(isPlayed); }));
        player.update();
    }
    /// Lets time pass until both clients have read new files. Another thread reads them.
    void readNews()
    {
        // The client ignores older files after a change of its own, so the first two may not count.
        const int numFilesWanted[] = {anna.filesRead + 3, bruno.filesRead + 3};
        for (int i = 0; i < 60 && (anna.filesRead < numFilesWanted[0] || bruno.filesRead < numFilesWanted[1]); ++i) {
            tick();
            std::this_thread::sleep_for(10ms);
        }
        EXPECT_TRUE(anna.filesRead >= numFilesWanted[0] && bruno.filesRead >= numFilesWanted[1]);
    }
};
