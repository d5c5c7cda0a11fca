/*
 * Greets a player who has settled in a city with a letter and a chat message from one of its
 * simulated residents. nextWelcome() tells when this is due, and welcome() checks that time
 * itself, so calling it early does nothing. The isWelcomed flag in the citizen's record prevents a
 * second greeting.
 */
#include "world/citizens/Welcome.h"

#include "model/city/Council.h"
#include "model/rules/NeighbourTexts.h"
#include "model/rules/ShardIdentifier.h"
#include "world/World.h"
#include "world/citizens/Turn.h"
#include "world/news/Neighbours.h"

namespace {

constexpr auto kWelcomeDelay = 5min;  // newcomers to Italy often move on to another city at once

/// Returns the simulated citizen who welcomes newcomers: the city's leader, or the highest rank when a player leads the
/// city.
const Citizen* chooseHost(World& world, const Shard& city)
{
    const auto leader = getCityLeader(city);
    const Citizen* host = leader ? world.citizens.readSimulated(leader->SR8_UserID()) : nullptr;
    return host ? host : highestNeighbour(world, city.ShardID);
}

}

DateTime nextWelcome(const Citizen& citizen)
{
    const int64_t home = homeOf(citizen);
    // The maximum time stands for no welcome at all, so welcome() returns at its first check.
    if (citizen.isWelcomed || home < 1 || ShardIdentifier::isFeedInShard(home) || !isPerson(citizen))
        return DateTime::maximum();
    return citizen.movedIn + kWelcomeDelay;
}

void welcome(World& world, Citizen& citizen)
{
    if (nextWelcome(citizen) > world.now()) return;
    // Set before a host is sought, so a city without simulated residents uses up the welcome, too.
    citizen.isWelcomed = true;
    City* city = world.city(homeOf(citizen));
    const Citizen* host = city ? chooseHost(world, city->shard) : nullptr;
    if (!host) return;
    const bool isInItaly = ShardIdentifier::isInHomeland(city->shard.ShardID);
    const std::string body =
        neighbourText(isInItaly ? "LetterInItaly" : "LetterBeyondItaly", {citizen.userName, host->userName});
    world.letters.deliver(citizen, {.senderUserID = host->userID,
                                    .senderUserName = host->userName,
                                    .title = neighbourText("LetterTitle"),
                                    .body = body,
                                    .dateSent = world.now()});

    constexpr int64_t kNumGreetings = 3;
    // User ID 7 gives 7 % 3 = 1 and so the text Greeting2.
    const std::string greeting = "Greeting" + std::to_string(1 + citizen.userID % kNumGreetings);
    addToChat(world, city->shard, *host, neighbourText(greeting, {citizen.userName}));
}
