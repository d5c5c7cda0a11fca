#pragma once

#include "model/records/Senate.h"
#include "world/players/Citizen.h"

class World;

// What happens in the senate besides the deeds of who acts, and what senators are told.

/// All that a senator is told of his own affairs: with the login, and with each answer.
SenateClientData describeSenate(const World& world, const Citizen& citizen);
/// The strongest of those who wait, and the reader himself.
std::vector<SenateAntechamberData> listAntechamber(const World& world, int64_t readerID = -1);

/// When he may take tribute, and what he has voted for.
template <class Reply> void tellTributeTurn(const Citizen& citizen, Reply& reply)
{
    reply.TributeHall_NextCollectionTime = citizen.tribute.nextCollectionTime;
    reply.TributeHall_AllocatedRow = citizen.tribute.allocatedRow;
    reply.TributeHall_VoteType3 = citizen.tribute.voteType3;
    reply.TributeHall_VoteType4 = citizen.tribute.voteType4;
}

/// After a deed: whom it concerns has lost or won what it took or gave, and reads of it.
void spreadSenateNews(World& world);

/// Every hour persons pay for their places. Who can't is out, unless he had no chance to collect: in hours that nobody
/// ran the world, and in the first one afterwards. Nobody waits for a seat for ever, either.
void takeSenateBill(World& world);
/// Midnight: seats bring glory, gods lend power, and the next one rules.
void passSenateDay(World& world);

/// Time when nobody ran the world doesn't count for those who wait.
void delayWaiting(World& world, int64_t seconds);
