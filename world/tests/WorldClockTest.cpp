#include "model/rules/ResearchRules.h"
#include "world/tests/Empire.h"

namespace {

const DateTime kTuesday = DateTime::fromText("2030-01-01T10:00:00Z").value();

/// Events and the world's time at which they happened: "01-01T19:00".
std::vector<std::pair<std::string, std::string>> events;
void addEvent(const char* event, const World& world) { events.emplace_back(event, world.now().toText().substr(5, 11)); }

struct WorldClockTest : testing::Test {
    World world{kTuesday};

    void SetUp() override { events.clear(); }
};

TEST_F(WorldClockTest, makesUpForMissedEventsInTheirOrder)
{
    world.clock.every(Recurring::SenateBill, [](World& worldOfEvent) { addEvent("bill", worldOfEvent); });
    world.clock.every(Recurring::CityVotes, [](World& worldOfEvent) { addEvent("votes", worldOfEvent); });
    world.clock.every(Recurring::CityGlory, [](World& worldOfEvent) { addEvent("glory", worldOfEvent); });
    world.clock.every(Recurring::GloryRound, [](World& worldOfEvent) { addEvent("round", worldOfEvent); });
    // Wishes serve as events of single players here, since a player can have several, each with its time.
    world.clock.schedule(
        "wishes",
        [](const Citizen& citizen) {
            return citizen.fulfilledWishes.empty() ? DateTime::maximum() : citizen.fulfilledWishes.front().time;
        },
        [](World& worldOfEvent, Citizen& citizen) {
            addEvent(citizen.userName.c_str(), worldOfEvent);
            citizen.fulfilledWishes.erase(citizen.fulfilledWishes.begin());
        });
    for (const auto& [name, hours] : {std::pair("Anna", std::vector{11, 13}), {"Bruno", std::vector{12}}}) {
        Citizen& citizen = world.addPlayer(name);
        for (const int hour : hours)
            world.citizens.find(citizen.userID)->fulfilledWishes.emplace_back().time = kTuesday + hour * 1h;
    }
    world.catchUp(kTuesday + 16h + 10s);
    using Events = decltype(events);
    // Senators pay a bill every hour, but only the last eight of an absence are made up for.
    EXPECT_EQ(events, (Events{{"bill", "01-01T19:00"},
                              {"bill", "01-01T20:00"},
                              {"Anna", "01-01T21:00"},
                              {"bill", "01-01T21:00"},
                              {"Bruno", "01-01T22:00"},
                              {"bill", "01-01T22:00"},
                              {"Anna", "01-01T23:00"},
                              {"bill", "01-01T23:00"},
                              {"bill", "01-02T00:00"},
                              {"glory", "01-02T00:00"},
                              {"votes", "01-02T00:00"},
                              {"bill", "01-02T01:00"},
                              {"bill", "01-02T02:00"}}));

    events.clear();
    tick(world, 1h);
    EXPECT_EQ(events, (Events{{"bill", "01-02T03:00"}})) << "no event is repeated";

    events.clear();
    world.citizens.find(world.addPlayer("Carla").userID)->fulfilledWishes.emplace_back();
    world.tick();
    EXPECT_EQ(events, (Events{{"Carla", "01-02T03:00"}})) << "past events happen now";
}

/// Cycles fall on full ten seconds, whenever the server was started. So midnight is always the time of a cycle.
TEST(WorldClock, whatBeginsAtMidnightEndsWithACycle)
{
    World world(kTuesday + 13h + 59min + 57s);
    static DateTime end = DateTime::maximum();
    world.clock.every(Recurring::CityGlory, [](World& worldOfEvent) { end = worldOfEvent.now() + 1min; });
    tickUntil(
        world, [&] { return world.now() >= end; }, 200s);
    EXPECT_EQ(world.now(), end);
}

/// A round ends on a Monday, at the earliest four days after its beginning.
TEST_F(WorldClockTest, roundsFollowTheCalendar)
{
    const struct {
        const char* until;
        int epoch;
        size_t numRounds;  // that end until then
        const char* nextEnd;
    } cases[] = {
        {"2030-01-07T00:00:00Z", 1, 1, "2030-01-14"},  // a Monday
        {"2030-01-30T00:00:00Z", 1, 3, "2030-02-04"},
        {"2030-03-01T00:00:00Z", 7, 0, "2030-03-04"},  // an absence doesn't end the last epoch
        {"2030-03-04T00:00:10Z", 7, 1, "2030-03-11"},
    };
    world.clock.every(Recurring::GloryRound, [](World& worldOfEvent) { addEvent("round", worldOfEvent); });
    for (const auto& [until, epoch, numRounds, nextEnd] : cases) {
        events.clear();
        world.clock.calendar.epoch = epoch;
        world.catchUp(DateTime::fromText(until).value());
        EXPECT_EQ(events.size(), numRounds) << until;
        EXPECT_EQ(world.clock.calendar.roundEnds.toText().substr(0, 10), nextEnd) << until;
    }
}

/// Epochs end at midnight, when most players are away. What begins for them afterwards follows the new epoch's rules.
TEST_F(WorldClockTest, aNewEpochAlsoBeginsForAbsentPlayers)
{
    constexpr int kEpoch = 3;  // halves the time of researches and doubles the cap of command points
    Citizen& anna = world.addPlayer("Anna");
    anna.commandPointBase = anna.commandPointCap;
    const double formerCap = anna.commandPointCap;
    anna.numCompletedResearches = 300;  // later ones take longer
    anna.currentResearch = Researches::Wood_Production;
    const DateTime start = anna.researchEndTime = kTuesday + 1h;
    const Researches next = Researches::Stone_Production;
    anna.researchQueue = {{.researchItem = next, .queueID = 1}};
    world.clock.reschedule(anna);
    world.clock.calendar.epoch = kEpoch;
    world.catchUp(start + 1min);

    const Citizen& absent = *world.citizens.read(anna.userID);
    ASSERT_EQ(absent.currentResearch, next);
    const int level = getResearchLevel(absent.researches, next) + 1;
    EXPECT_EQ((absent.researchEndTime - start) / 1ms,
              getResearchDuration(absent.numCompletedResearches, level, next, kEpoch));
    world.bringUpToDate(anna);
    EXPECT_GT(anna.commandPointBase, formerCap);
}

TEST_F(WorldClockTest, anEndedCardLeavesAbsentPlayersTheirUsualLimits)
{
    Citizen& anna = world.addPlayer("Anna");
    const double usualCap = anna.commandPointCap;
    const double usualRate = anna.tacticalPointRate;
    anna.accountCards = {{.cardType = Cards::Command_Point_Capacity_Boost_Level_1, .endTime = kTuesday + 1min},
                         {.cardType = Cards::Tactical_Points_Faster_Refresh_Level_1, .endTime = kTuesday + 1min}};
    world.bringUpToDate(anna);
    EXPECT_GT(anna.commandPointCap, usualCap);
    EXPECT_GT(anna.tacticalPointRate, usualRate);
    world.clock.reschedule(anna);
    tick(world, 1min + World::kCycle);
    const Citizen& absent = *world.citizens.read(anna.userID);
    EXPECT_EQ(absent.commandPointCap, usualCap);
    EXPECT_EQ(absent.tacticalPointRate, usualRate);
}

TEST_F(WorldClockTest, repeatsHourlyWhatStaysDue)
{
    static int numCalls = 0;
    Citizen& anna = world.addPlayer("Anna");
    tick(world, 6min);  // until no other event is due
    world.clock.schedule(
        "always due", [](const Citizen&) { return kTuesday; }, [](World&, Citizen&) { ++numCalls; });
    world.clock.reschedule(anna);
    world.tick();
    EXPECT_EQ(numCalls, 1);
    world.catchUp(kTuesday + 2h);
    EXPECT_EQ(numCalls, 3);
}

}
