#include "base/Resources.h"
#include "base/Texts.h"
#include "client/tests/LocalGame.h"
#include "model/actions/CreateWorkerCommand.h"
#include "model/rules/Buildings.h"
#include "world/storage/Database.h"

#include <gtest/gtest.h>

#include <random>

namespace {

/// Returns the text with two or three wrong numbers, however long it is.
std::string falsify(const std::string& text, std::mt19937& random)
{
    constexpr const char* kLies[] = {"-1", "0", "77", "65536", "2147483647", "-2147483648", "9223372036854775807"};
    const size_t rarity = 1 + text.size() / 40;  // one number in so many is replaced
    std::string falsified;
    for (size_t position = 0; position < text.size();) {
        const char before = position > 0 ? text[position - 1] : ' ';
        const bool isNumber =
            (before == ':' || before == ',' || before == '[') && (isDigit(text[position]) || text[position] == '-');
        // Keep the answer's number, without which it would be ignored.
        if (!isNumber || random() % rarity || falsified.ends_with("\"unique\":")) {
            falsified += text[position];
            ++position;
            continue;
        }
        const bool mayBeHuge = random() % 10 == 0;  // else the last lie is left out
        falsified += kLies[random() % (mayBeHuge ? std::size(kLies) : std::size(kLies) - 1)];
        position = std::min(text.size(), text.find_first_of(",]}", position));
    }
    return falsified;
}

/// With wrong numbers in answers and files the player may lose sight of the city, but the game must not crash. Run this
/// with the sanitizers.
TEST(Liar, neverCrashesTheGame)
{
    const Resources& resources = Resources::ofProgram();
    FakeClock clock;
    World world(std::make_unique<Database>(), loadEmpire(), kStart);
    ASSERT_TRUE(world.hasMap()) << "the build packs the map";
    LocalClient anna(world, clock, {.resources = &resources});
    Client& client = anna.client;
    client.showMessage = [](const std::string&, const std::string&, const std::function<void()>& closed) {
        if (closed) closed();
    };
    provideScenes(client, {SceneKind::Login, SceneKind::Shard});
    client.scenes.OpenLoginScene();
    ASSERT_TRUE(world.admit("Anna", "secret"));
    world.tick();

    std::mt19937 random(1);
    int numTimesInCity = 0;
    // Session numbers differ from run to run, and so do the lies. Go on until the city has been seen often enough.
    constexpr int kEnough = 20;
    constexpr int kFewestVisits = 15;
    constexpr int kMaxVisits = 150;
    for (int visit = 0; visit < kFewestVisits || (numTimesInCity < kEnough && visit < kMaxVisits); ++visit) {
        SCOPED_TRACE(visit);
        anna.http.keepAnswers();
        if (!client.session.isLoggedIn()) anna.logIn("Anna");
        ASSERT_FALSE(client.worlds.activeWorlds().empty());
        anna.http.changeAnswer = [&](HttpAnswer& answer) {
            if (anna.http.path == "/rpc") answer.body = falsify(answer.body, random);
            else if (anna.http.path.starts_with("/shards/") && random() % 12 == 0)
                for (int i = 0; i < 3 && !answer.body.empty(); ++i)
                    answer.body[random() % answer.body.size()] = char(random());
        };
        anna.enter();
        for (int cycle = 0; cycle < 3; ++cycle) {
            if (const Shard* shard = client.shards.playingShard()) {
                ++numTimesInCity;
                client.act<PlaceBuilding>(placement(buildingTypes::Well, {8 + cycle * 3, 8}));
                anna.update();
                for (const Building& building : shard->getUserBuildings(client.user.userID)) {
                    client.act<CreateWorkerCommand>(CreateWorkerCommand::orderToCollect(
                        building, getCommodityTypeFromBuildingType(building.Type())));
                    anna.update();
                    if (!client.shards.playingShard()) break;
                }
            }
            client.balances.markOutdated();
            client.cards.markOutdated();
            client.user.legions.forceLegionRefillRefresh();
            client.reports.NewReportsAvailable = true;
            client.reports.refreshHeaders();
            tick(world, clock, anna);
        }
    }
    EXPECT_GE(numTimesInCity, kEnough) << "the city was seen too rarely";
}

}
