#pragma once

#include "model/records/Senate.h"
#include "world/players/Citizen.h"

class World;
struct Absence;

// The senate's scheduled events, and its part in replies.

/// Returns the senate's present state and the player's own data in it, for the replies to logins and senate calls.
SenateClientData describeSenate(const World& world, const Citizen& citizen);
/// Returns the players with most power in the antechamber, and also the reader if the reader is there.
std::vector<SenateAntechamberData> listAntechamber(const World& world, int64_t readerID = -1);

/// Fills in when the player may next take tribute from the tribute hall, and the player's votes for its goods.
template <class Reply> void addTributeTimeAndVotes(const Citizen& citizen, Reply& reply)
{
    reply.TributeHall_NextCollectionTime = citizen.tribute.nextCollectionTime;
    reply.TributeHall_AllocatedRow = citizen.tribute.allocatedRow;
    reply.TributeHall_VoteType3 = citizen.tribute.voteType3;
    reply.TributeHall_VoteType4 = citizen.tribute.voteType4;
}

/// After a player's action: applies its effects to the other players concerned, and reports them.
void spreadSenateNews(World& world);

/// Every hour, charges players for being in the senate. Those who can't pay are removed, and so are those who have been
/// in the antechamber for too long. After an absence of the server they first have kFairTime to collect enough points
/// for the next one.
void chargeSenators(World& world);
/// At midnight seats bring glory, gods grant power, and the next god rules.
void endSenateDay(World& world);

/// Extends the time in the antechamber by an absence of the server.
void extendAntechamberTime(World& world, const Absence& absence);
