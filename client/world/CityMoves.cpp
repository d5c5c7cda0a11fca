/*
 * Moves cities by sending deeds and letting their answers drive the next step. Founding and
 * relocating go through sendStep, which reserves a plot and then sends the same deed again to
 * move; leaving the island goes through migrate. While a move runs, beginMove keeps other cities
 * from being loaded and the game covered. A move ends in enter, in cancelMove or, from the island,
 * in leftIsland.
 */
#include "client/world/CityMoves.h"

#include "client/Act.h"
#include "client/city/CityOwnership.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/VaultSigns.h"
#include "client/world/Game.h"
#include "model/actions/NewHome.h"
#include "model/rules/Relocation.h"

bool CityMoves::canMigrateOffWorld() const
{
    return m_user.game.hasMainWorld() && m_user.relocationPoints >= getRelocationPointCostForInitialMigration();
}

void CityMoves::beginMove()
{
    m_shards.BlockingShardChange = true;
    m_ownership.avoidNoCityCheckForAWhile();  // the old city isn't lost, but left
    setCovered(true);
}

// Leaves the game covered; cancelMove uncovers it after a failure.
void CityMoves::endMove() { m_shards.BlockingShardChange = false; }

void CityMoves::cancelMove()
{
    endMove();
    setCovered(false);
}

template <class Reply> void CityMoves::takeLists(const Reply& reply, int64_t newShardID)
{
    m_user.cities.setExileInfo(reply.exileInfo);
    if (reply.occupancyData) m_empire.ImportOccupancyData(newShardID, *reply.occupancyData);
}

template <class Reply> void CityMoves::arrive(const Reply& reply, int64_t newShardID)
{
    // The list has to name the new city before enter reports it through moved.
    m_user.cities.importUserShardEntries(vectorOf(reply.userShardEntries));
    m_shards.setNewForum(NewForum::of(reply, newShardID));
    enter(newShardID);
}

void CityMoves::enter(int64_t newShardID)
{
    m_ownership.avoidNoCityCheckForAWhile();
    // Once set, the flag stays set, whatever the level of a later destination.
    m_user.movedFromProtected |= m_user.map().levelOf(newShardID) > kHomeland;
    showWayToVault(m_user, newShardID);
    // The block is lifted before moved is called, so that the client can load the new city there.
    endMove();
    moved(newShardID);
}

/// Called after a lost answer, to find out whether the city has moved.
void CityMoves::checkWhetherMoved(int64_t newShardID, const Then& then)
{
    m_ownership.refresh([this, newShardID, then] {
        // The refreshed list of cities decides: if it has the new ID, the move is completed as if
        // the answer had come.
        const bool hasMoved = m_user.cities.isUserShard(newShardID);
        if (hasMoved) enter(newShardID);
        else cancelMove();
        then(hasMoved);
    });
}

/// Sends the deed twice: first to reserve the plot, then to move the city there.
template <class Deed> bool CityMoves::sendStep(typename Deed::Params step, int64_t newShardID, const Then& then)
{
    const auto finish = [this, then](bool hasMoved) {
        if (!hasMoved) cancelMove();
        then(hasMoved);
    };
    const bool isSent = m_deeds.act<Deed>(step, m_lifetime, [=, this](const typename Deed::ReturnData& reply) {
        // Taken over before the check for success, because a refusal can bring fresh occupancy,
        // too.
        takeLists(reply, newShardID);
        // A lost answer to the reservation can't have moved the city, so it counts as a failure.
        // After the second step the city may be in either place, and only the server knows.
        const bool mayHaveMoved = !step.preAllocate && ClientPart::isAnswerLost(reply);
        if (mayHaveMoved) return checkWhetherMoved(newShardID, then);
        if (!reply.Success) return finish(false);
        if (!reply.preAllocate) {
            arrive(reply, newShardID);
            return finish(true);
        }
        typename Deed::Params next = step;
        next.preAllocate = false;
        // If the second step isn't sent, no answer will come to end the move, so it is ended here.
        if (!sendStep<Deed>(next, newShardID, then)) finish(false);
    });
    // Only the first step begins the move; the second is sent while it is still under way. A deed
    // that isn't sent covers nothing.
    if (isSent && step.preAllocate) beginMove();
    return isSent;
}

bool CityMoves::foundCity(int64_t shardID, int32_t slot, int32_t permissionID, const Lifetime& owner, Then then)
{
    // The record's `cityID` is the number of a planning permission.
    const AddUserToShardParams request{
        .thisShardID = shardID, .slot = slot, .cityID = permissionID, .preAllocate = true};
    // The request hangs on m_lifetime and only the callback on `owner`, so the move goes on when
    // the caller is gone.
    return sendStep<AddUserToShard>(request, shardID, owner.guard(std::move(then)));
}

bool CityMoves::relocateCity(int64_t oldShardID, int64_t newShardID, int32_t slot, const Lifetime& owner, Then then)
{
    const MoveShardsParams request{
        .oldShardID = oldShardID, .newShardID = newShardID, .forumSlot = slot, .preAllocate = true};
    // Only a successful move uses up the free one, and a failure later doesn't give it back.
    return sendStep<MoveShards>(request, newShardID, [this, then = owner.guard(std::move(then))](bool hasMoved) {
        m_user.freeMigrateUsed |= hasMoved;
        then(hasMoved);
    });
}

// ---- From the newcomers' island to the main world

bool CityMoves::migrateOutOfFeedinAuto()
{
    if (!canMigrateOffWorld()) return false;
    beginMove();
    constexpr int kAnyPlace = -1;  // the server chooses
    migrate(kAnyPlace, kAnyPlace);
    return true;
}

// Expects beginMove to have been called, as each failure here ends in cancelMove.
void CityMoves::migrate(int64_t newShardID, int32_t slot)
{
    const MoveShardsParams request{
        .oldShardID = m_user.game.FeedInHomeShardID, .newShardID = newShardID, .forumSlot = slot};
    m_deeds.ask(CallKind::deed(Topic::Cities), request, m_lifetime, [this](const MoveShards_ReturnData& reply) {
        if (ClientPart::isAnswerLost(reply)) return leftIsland(/*isCertain=*/false);  // the next login shows the city
        m_user.takePossessions(reply);
        // The place comes from the reply, because the request holds -1 when the server chooses.
        takeLists(reply, reply.newShardID);
        if (!reply.Success) return cancelMove();
        m_ownership.avoidNoCityCheckForAWhile();
        if (reply.crossworld) return leftIsland(/*isCertain=*/true);  // the client has to log in to the main world
        m_user.freeMigrateUsed = true;
        arrive(reply, reply.newShardID);
    });
}

// The main world reserves the plot first. Unused part of the agreed interface.

bool CityMoves::migrateOutOfFeedin(int64_t newShardID, int32_t slot)
{
    if (!canMigrateOffWorld()) return false;
    beginMove();
    m_user.context.calls.sendToMainWorld(PreMoveShardsCWParams{.newShardID = newShardID, .forumSlot = slot}, m_lifetime,
                                         [this, newShardID, slot](const PreMoveShardsCW_ReturnData& reply) {
                                             if (reply.Success) return migrate(newShardID, slot);
                                             if (reply.occupancyData)
                                                 m_empire.ImportOccupancyData(newShardID, *reply.occupancyData);
                                             cancelMove();
                                         });
    return true;
}
