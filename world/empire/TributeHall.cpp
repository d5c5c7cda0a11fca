/*
 * Fills the tribute hall's part of an empire's status with the world's shelves, the votes for the
 * third and fourth one, and the reset times.
 */
#include "model/actions/TributeHall.h"
#include "world/World.h"
#include "world/empire/Sections.h"

#include <algorithm>

void addTributeHall(World& world, EmpireStatus& status)
{
    std::ranges::copy(world.tribute.shelves, status.tributeHall);
    status.tributeHallVotes3 = countTributeVotes(world, kThirdShelf);
    status.tributeHallVotes4 = countTributeVotes(world, kFourthShelf);
    status.tributeHallNextReset = world.tribute.nextReset;
    status.tributeHallLastReset = world.tribute.lastReset;
}
