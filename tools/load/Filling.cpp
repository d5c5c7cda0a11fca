/*
 * Settles guests in the cities of one world after another, groups them into alliances and returns
 * the list of guests. If the folder already has a guests.txt, that list is returned unchanged,
 * whatever numbers are asked for. Otherwise each round of fill() takes the newest world, fills its
 * cities, founds its alliances and lets it tick before a next world may begin. The list of guests
 * spans all rounds, and its size decides when there are enough. It is written to the file only
 * after the last round.
 */
#include "tools/load/Filling.h"

#include "base/LocalWorldLines.h"
#include "base/Resources.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"
#include "world/Succession.h"
#include "world/World.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/politics/Membership.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>

namespace {

constexpr int kMembersOfAnAlliance = 8;

/// Adds players to a city until it is full or there are `numPeople` guests in all cities together.
void fillCity(World& world, int64_t shardID, size_t numPeople, std::vector<Guest>& guests)
{
    world.worlds.write([&] {
        City* city = world.visit(shardID);
        // The plot becomes 0, which ends the loop, when the city could not be visited, enough
        // guests exist or no plot is free.
        while (const int plot = city && guests.size() < numPeople ? findFreePlot(city->shard) : 0) {
            const std::string guestID = world.accounts.createGuest();
            const auto account = world.accounts.logInGuest(guestID);
            Citizen& citizen = addPlayerWithoutHome(world, account->shownName(), account->id);
            if (!moveIn(world, citizen, *city, plot, kFirstHome)) return;
            // Listed only after moving in, so each guest in the list has a home.
            guests.push_back({world.plan.worldID, guestID});
        }
    });
}

// Founds only full alliances, and fewer than asked for when people run out: 20 people give two
// alliances, and four people stay without one. `next` runs on across the alliances, so nobody is
// put into two.
void foundAlliances(World& world, int numAlliances)
{
    world.worlds.write([&] {
        const std::vector<Citizen*> people = world.citizens.findAll(isPerson);
        size_t next = 0;
        for (int number = 0; number < numAlliances && next + kMembersOfAnAlliance <= people.size(); ++number) {
            const int32_t id = world.alliances.create("Alliance " + std::to_string(number)).AllianceID;
            for (int member = 0; member < kMembersOfAnAlliance; ++member) setAlliance(world, *people[next++], id);
        }
    });
}

}

std::vector<Guest> fill(const std::filesystem::path& folder, int numPeople, int numAlliances)
{
    std::vector<Guest> guests;
    if (std::ifstream guestFile(folder / "guests.txt"); guestFile) {
        for (Guest guest; guestFile >> guest.worldID >> guest.id;) guests.push_back(guest);
        return guests;
    }
    std::filesystem::create_directories(folder);
    // The progress line overwrites itself with \r, which only makes sense on a terminal;
    // redirected output gets just the final count.
    const bool isTerminal = isatty(STDOUT_FILENO);
    const DateTime now = DateTime::machineNow();
    const Resources& resources = Resources::ofProgram();
    loadRules();
    Worlds worlds(std::make_unique<Database>(folder / kWorldFile));
    Succession succession(worlds, resources, {}, /*hasIslands=*/false);
    succession.open(now);
    // Each round fills the newest world. If no newer one has begun after that, there is no more space.
    const World* lastFilled = nullptr;
    while (guests.size() < size_t(numPeople) && lastFilled != &succession.newest()) {
        World& world = succession.newest();
        lastFilled = &world;
        const size_t before = guests.size();
        for (const MapDefinitionData& city : world.map.placesOf(ShardIdentifier::isPlayerShard)) {
            // Gets the total for all worlds, not a share for this city, as it is compared with the
            // size of the whole list. Once that is reached, the remaining cities add nobody.
            fillCity(world, city.shardID, size_t(numPeople), guests);
            if (isTerminal) {
                std::printf("%zu people have settled.\r", guests.size());
                std::fflush(stdout);
            }
        }
        // A world with half of the people gets half of the alliances.
        const size_t numAdded = guests.size() - before;
        // If 1000 people and 40 alliances are wanted and this world took 500 people, it gets 40 *
        // 500 / 1000 = 20. The division rounds down, and numPeople can't be 0 inside this loop.
        foundAlliances(world, int(size_t(numAlliances) * numAdded / size_t(numPeople)));
        constexpr int kTicksOfArrival = 6;  // until the world has handled the arrival of the new players
        for (int tick = 0; tick < kTicksOfArrival; ++tick) world.tick();
        succession.beginNextIfDue(now);
    }
    // May report fewer people than asked for, if the worlds ran out of space.
    std::printf("%zu people have settled.\n", guests.size());
    std::fflush(stdout);
    // One guest per line, the world's ID before the guest's, as the reading loop at the top of
    // fill() expects. It splits at whitespace, so the IDs must not contain any.
    std::ofstream file(folder / "guests.txt");
    for (const Guest& guest : guests) file << guest.worldID << ' ' << guest.id << '\n';
    return guests;
}
