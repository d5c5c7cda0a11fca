/*
 * Plays worlds to the point where another one has to begin, and checks what remains of the old
 * ones. Both tests open a Succession on a Worlds object and call beginNextIfDue at several
 * moments. newest() must stay the same until the newest world has ended or is full. The first test
 * drives the calendar itself, by adding glory and catching up to the end of each round. The second
 * one lets its Succession go out of scope and opens another on the same Worlds, as a restart
 * would.
 */
#include "base/Find.h"
#include "base/Resources.h"
#include "model/actions/NewHome.h"
#include "model/records/ResearchCalls.h"
#include "model/records/Worlds.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/Skins.h"
#include "world/Succession.h"
#include "world/tests/Empire.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace {

/// The house of Ceres wins every round, with Anna as a member from the beginning.
TEST(Succession, followsAWorldThroughItsEpochs)
{
    Worlds worlds(std::make_unique<Database>());
    const Resources& resources = Resources::ofProgram();
    Succession succession(worlds, resources, {}, /*hasIslands=*/false);
    ASSERT_EQ(succession.open(kStart), "");
    // This reference and the visitor Anna are used until the end of the test, also after a newer
    // world has begun.
    World& world = succession.newest();
    Visitor anna(world, "Anna");
    const int32_t annasAlliance = world.alliances.create("Friends of Vesta").AllianceID;
    // The members besides Anna have no records of their own.
    for (int64_t member = 0; member < world.settings().AllianceMembersNeededToJoinHouse; ++member)
        world.alliances.join(annasAlliance, anna.userID + member, /*rank=*/1, kStart);
    // Anna is member 0 of the loop above, so the needed number of members includes her.
    world.alliances.joinHouse(*world.alliances.find(annasAlliance), SenateGods::Ceres, kStart);
    // Reads the account anew on each call and returns a copy. A value kept from an earlier call,
    // like `aurei` below, therefore doesn't change with the account.
    const auto goods = [&] { return worlds.accounts.findByName("Anna")->goods; };

    // A reference, so the conditions of both loops below see each change that catchUp() makes.
    const Calendar& calendar = world.clock.calendar;
    const int numEpochs = world.settings().numEpochs;
    for (int epoch = 1; epoch <= numEpochs; ++epoch) {
        ASSERT_EQ(calendar.epoch, epoch);
        EXPECT_FALSE(world.hasEnded());
        // The world still runs, so this call must not begin another one.
        succession.beginNextIfDue(world.now());
        EXPECT_EQ(&succession.newest(), &world);
        // The inner loop ends as soon as catchUp() has carried the calendar into the next epoch.
        // Rounds are expected to count from 1 again in each epoch.
        for (int round = 1; calendar.epoch == epoch; ++round) {
            ASSERT_EQ(calendar.round, round);
            // Keeps the test from running endlessly if an epoch is never won.
            ASSERT_LE(round, 6) << "the epoch should have been won";
            addGlory(world.alliances, SenateGods::Ceres, 1'000'000'000);
            world.catchUp(calendar.roundEnds);
            EXPECT_EQ(calendar.lastRound->houseID, toInt(SenateGods::Ceres));
        }
        EXPECT_EQ(world.alliances.find(SenateGods::Ceres)->EpochsWon, epoch);
        // Only the prize of the latest epoch is kept. After epoch 3, for example, the list has one
        // entry, with epoch 3 and place 1.
        ASSERT_EQ(goods().epochPrizes.size(), 1u);
        EXPECT_EQ(std::pair(goods().epochPrizes.front().epoch, goods().epochPrizes.front().place), std::pair(epoch, 1));
    }

    // Players get their last prize, and nothing else changes.
    EXPECT_TRUE(world.hasEnded());
    EXPECT_GE(world.alliances.find(SenateGods::Ceres)->Points, 1'000'000'000) << "the result stays visible";
    EXPECT_GT(world.alliances.find(SenateGods::Ceres)->RoundsWon, 0);
    // Has to be read before the login and the request for the epoch's details, as the rise is
    // measured across both.
    const int aurei = goods().vavurod;
    EXPECT_TRUE(anna.logIn("Anna", "secret").Success);
    const auto details = anna.ask<GetEpochDetailsResponse>("GET", "/epoch/details");
    EXPECT_EQ(details.epoch->previous_epoch->tier, "gold");
    EXPECT_EQ(details.epoch->previous_epoch->bundles->gold->size(), 1u) << "the last prize can't be chosen";
    EXPECT_GT(goods().vavurod, aurei);
    const auto skins = goods().skins;
    // Exactly one: the topper is neither missing nor given twice.
    EXPECT_EQ(std::ranges::count(skins, nameOfTopper(toInt(ForumTopperIDs::goldWorld1)), &OwnedSkin::name), 1);
    const DateTime end = world.now();
    // A day after the end the calendar still has to show the number that follows the last epoch.
    world.catchUp(end + 24h);
    EXPECT_EQ(calendar.epoch, numEpochs + 1);
    EXPECT_EQ(anna.call(StartResearchParams()).ErrorCode, toInt(ErrorCodes::ERROR_CODE_GENERIC_WORLD_ENDED));

    // The account exists and the password is right, so the refusal comes from the world, which
    // takes no new players after its end.
    worlds.accounts.create("Late", "secret", {});
    EXPECT_EQ(Visitor(world).logIn("Late", "secret").ErrorCode, toInt(ErrorCodes::ERROR_CODE_CREATING_USER_FAILED));

    // An old eviction notice has no effect any more, as there is no other city to move to.
    PlayerCityData& suburb = anna.citizen().cityData[0];
    suburb.evictionNoticeReason = EvictionReasons::Eviction;
    suburb.evictionNoticeTime = end;
    EXPECT_TRUE(anna.logIn("Anna", "secret").Success);
    EXPECT_EQ(anna.citizen().cityData[0].evictionNoticeReason, EvictionReasons::Eviction);

    // The same call that did nothing during the epochs now begins a world, as the newest one has
    // ended.
    succession.beginNextIfDue(end);
    ASSERT_NE(&succession.newest(), &world);
    EXPECT_EQ(succession.newest().clock.calendar.epoch, 1);
    // Anna still asks through the old world, yet the list has to contain both.
    const auto list = anna.ask<ZelcorWorldsResponse>("GET", "/world/");
    ASSERT_EQ(list.normal->size(), 2u);
    EXPECT_TRUE(
        std::ranges::any_of(*list.normal, [](const auto& entry) { return entry.worldName.ends_with(kEndedMark); }));
    EXPECT_TRUE(Visitor(succession.newest()).logIn("Anna", "secret").Success);
}

/// The next world begins beside the first one, and remains even if plots in the first become free.
TEST(Succession, beginsTheNextWorldWhenTheNewestIsFull)
{
    Worlds worlds(std::make_unique<Database>());
    const Resources& resources = Resources::ofProgram();
    {
        // Lives only in this block, so that it is gone before `restarted` opens the same worlds.
        Succession succession(worlds, resources, {}, /*hasIslands=*/true);
        ASSERT_EQ(succession.open(kStart), "");
        World& first = succession.newest();
        World& island = *worlds.find(WorldPlan::islandOf(first.plan).worldID);
        ASSERT_TRUE(island.admit("Anna", "secret"));
        // A single player doesn't fill a world, so nothing begins yet.
        succession.beginNextIfDue(first.now());
        ASSERT_EQ(&succession.newest(), &first);

        // Only four plots of the last city stay free. They are kept for the newcomers on the island, so the first world
        // counts as full.
        ASSERT_TRUE(worlds.write([&] {
            // The last city gets its own number of residents and is then taken off the list, so
            // that the second call doesn't fill it too.
            std::vector<int64_t> cities = listCities(first, kHomeland);
            fillCities(first, {cities.back()}, 12);
            cities.pop_back();
            fillCities(first, cities);
        }));
        succession.beginNextIfDue(first.now());
        ASSERT_NE(&succession.newest(), &first);
        EXPECT_FALSE(first.hasEnded());

        Visitor anna(island);
        Visitor bruno(island);
        const auto listWorlds = [&](Visitor& visitor) {
            const auto reply = visitor.ask<ZelcorWorldsResponse>("GET", "/world/");
            std::vector<std::string> descriptions;
            for (const auto& entry : *reply.normal)
                descriptions.push_back(std::string(entry.playingNow ? "joined" : "unknown") +
                                       (entry.acceptingNewPlayers ? ", open" : ", full"));
            return descriptions;
        };
        anna.logIn("Anna", "secret");
        // Four worlds exist by now, but the list has two entries, as the islands get none of their
        // own. Bruno hasn't logged in, so both are unknown to him.
        EXPECT_THAT(listWorlds(anna), testing::ElementsAre("joined, full", "unknown, open"))
            << "Anna lives on the world's island";
        EXPECT_THAT(listWorlds(bruno), testing::ElementsAre("unknown, full", "unknown, open"));
        // Makes room in the first world again. Judged by its plots alone, it would no longer look
        // full after the restart.
        for (Place& place : first.places.places) eraseFrom(place.residents, kStrangerID, &ShardOccupancyData::userID);
        ASSERT_TRUE(worlds.write([] {}));  // saves the free plots
    }
    // A count of four means two worlds with an island each. A third world, begun by mistake, would
    // raise it.
    Succession restarted(worlds, resources, {}, /*hasIslands=*/false);
    ASSERT_EQ(restarted.open(kStart), "");
    EXPECT_EQ(worlds.all().size(), 4u) << "both worlds open again, and their islands even without the option";
}

}
