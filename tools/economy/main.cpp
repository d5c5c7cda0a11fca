// Plays a city like a sensible player, in a real world with a fast clock, and prints the progress:
//     economyplay [visits a day] [days]
// docs/balance.md explains the output.

#include "base/Texts.h"
#include "base/ValueAt.h"
#include "model/city/CityValues.h"
#include "model/rules/Buildings.h"
#include "model/rules/RuleTables.h"
#include "tools/economy/Commander.h"
#include "tools/economy/Steward.h"

#include <algorithm>
#include <cstdio>

namespace {

constexpr int kFirstPalace = getHouseLevel(buildingTypes::House_palace_1);  // reaching it ends the simulation

constexpr DateTime::Duration kVisitingHours = 16h;  // the part of a day over which the visits are distributed
constexpr auto kLengthOfFirstVisit = 30min;
constexpr auto kLengthOfVisit = 10min;

// Sums up the player's state in one line for diary entries and for the last line of output. It
// reads the forum without a check, so the player must own one.
std::string describe(const SimulatedPlayer& player)
{
    const Building forum = *player.city().getPlayerForum(player.number());
    char text[80];
    std::snprintf(text, sizeof text, "rank %4d, %2d houses, forum %2d, %7.0f coins", player.citizen().rank,
                  countHouses(player.city(), player.number()), getForumLevel(forum.Type()), player.citizen().coinBase);
    return text;
}

/// Records new types of buildings and the level of the houses.
void recordNews(const SimulatedPlayer& player, const Steward& steward, Diary& diary, DateTime::Duration now)
{
    using enum buildingTypes;
    // Houses are compared by level, so one that skips a stage still reaches the earlier ones.
    // Nothing here remembers what was noted: each call passes on everything reached so far, and
    // the diary has to sort out repeats.
    constexpr struct {
        buildingTypes house;
        const char* name;  // an asterisk begins a new period in the diary
    } kStages[] = {{House_Hovel_2, "*first better house"}, {House_Hovel_5, "*house 5"},
                   {House_Hovel_10, "*house 10"},          {House_Hovel_16, "*house 16"},
                   {House_Insula_1, "*first insula"},      {House_Domus_1, "*first domus"},
                   {House_villa_1, "*first villa"},        {House_Grand_villa_1, "*first grand villa"},
                   {House_palace_1, "*first palace"}};
    for (const Building& building : player.buildings())
        if (!growsByType(building.Type())) diary.noteFirst(now, "new: " + wordOf(building.Type()), describe(player));
    for (const auto& [house, name] : kStages)
        if (steward.bestHouse() >= getHouseLevel(house)) diary.noteFirst(now, name, describe(player));
}

}

int main(int argc, char** argv)
{
    if (!loadRules().empty()) return 1;  // the fault is in the log
    const std::vector<std::string_view> arguments(argv, argv + argc);
    // At least one, since the loop below divides by it.
    const int visitsADay = std::max(1, numberIn<int>(valueAt(arguments, 1)).value_or(6));
    // Zero or a negative number skips the loop, and only the summary is printed.
    const int days = numberIn<int>(valueAt(arguments, 2)).value_or(30);

    const DateTime start = DateTime::fromText("2030-01-01T00:00:00Z").value();
    World world(std::make_unique<Database>(), loadEmpire(), start);
    SimulatedPlayer player(world, "Player");
    constexpr int kDaysWithDetails = 30;
    Diary diary(days <= kDaysWithDetails);
    Steward steward(player, diary);
    Commander commander(player, diary);
    std::printf("a suburb with %d free tiles\n", steward.ground().countFreeTiles());

    DateTime::Duration now{};  // since the start
    for (int visit = 0; visit < visitsADay * days && steward.bestHouse() < kFirstPalace; ++visit) {
        const int day = visit / visitsADay;
        const int visitOfDay = visit % visitsADay;
        // With 6 visits a day they are planned 2 h 40 min apart, so visit 8 (day 1, the third of
        // that day) falls at 24 h + 5 h 20 min. The maximum keeps the clock from running backwards
        // when a visit lasted beyond the planned start of the next.
        now = std::max(now, day * 24h + kVisitingHours * visitOfDay / visitsADay);
        // The world has to reach the present before the player looks at it and acts.
        world.catchUp(start + now);
        diary.beginVisit(now);
        const auto endOfVisit = now + (visit == 0 ? kLengthOfFirstVisit : kLengthOfVisit);
        // Within a visit the player acts, then waits until the steward is free again. If the wait
        // would end after the visit, he leaves at once and the clock stays at his last action. In
        // the first visit a wait of 12 minutes is followed by another round, one of 40 minutes is
        // not.
        while (true) {
            steward.work();
            commander.attackCamps();
            recordNews(player, steward, diary, now);
            if (commander.victories() > 0) diary.noteFirst(now, "*first camp taken", describe(player));
            const auto pause = steward.timeUntilFree();
            if (now + pause > endOfVisit) break;
            now += pause;
            world.catchUp(start + now);
        }
        diary.endVisit();
    }
    diary.printSum(now);
    std::printf("%s, %d free tiles, %d camps taken up to level %d\n", describe(player).c_str(),
                steward.ground().countFreeTiles(), commander.victories(), commander.bestLevel());
}
