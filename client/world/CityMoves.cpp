#include "client/world/CityMoves.h"

#include "client/ClientContext.h"
#include "client/city/CityWatch.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireOverrides.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "model/records/SessionCalls.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "net/Networking.h"

bool CityMoves::canMigrateOffWorld() const
{
    return m_user.game.RealWorldID > 0 && m_user.relocationPoints >= getRelocationPointCostForInitialMigration();
}

void CityMoves::begin()
{
    m_shards.BlockingShardChange = true;
    m_watch.avoidNoCityCheckForAWhile();
    m_user.context.covered(true);
}

void CityMoves::end(bool isGood)
{
    m_shards.BlockingShardChange = false;
    if (!isGood) m_user.context.covered(false);  // otherwise the new city uncovers itself
}

bool CityMoves::migrateOutOfFeedinAuto()
{
    if (!canMigrateOffWorld()) return false;
    begin();
    move(m_user.game.FeedInHomeShardID, -1, -1, false);
    return true;
}

bool CityMoves::migrateOutOfFeedin(int64_t newShardID, int32_t slot)
{
    if (!canMigrateOffWorld()) return false;
    begin();
    PreMoveShardsCWParams request;
    request.newShardID = newShardID;
    request.forumSlot = slot;
    m_user.context.calls.sendToMainWorld(request, m_lifetime,
                                         [this, newShardID, slot](const PreMoveShardsCW_ReturnData& reply) {
                                             if (reply.Success)
                                                 return move(m_user.game.FeedInHomeShardID, newShardID, slot, false);
                                             if (reply.occupancyData)
                                                 m_empire.ImportOccupancyData(newShardID, *reply.occupancyData);
                                             end(false);
                                         });
    return true;
}

bool CityMoves::relocateCity(int64_t oldShardID, int64_t newShardID, int32_t slot)
{
    if (m_user.cities.getDenariiCostForCityMove(newShardID, oldShardID) < 0) return false;
    begin();
    move(oldShardID, newShardID, slot, true);
    return true;
}

void CityMoves::move(int64_t oldShardID, int64_t newShardID, int32_t slot, bool preAllocate)
{
    MoveShardsParams request;
    request.oldShardID = oldShardID;
    request.newShardID = newShardID;
    request.forumSlot = slot;
    request.preAllocate = preAllocate;
    m_user.context.calls.send(request, m_lifetime, [=, this](const MoveShards_ReturnData& reply) {
        m_user.cities.setCityData(reply.cityData);
        m_user.cities.setExileInfo(reply.exileInfo);
        m_user.cities.setEvictionBlockInfo(reply.evictionBlockInfo);
        if (reply.occupancyData) {
            m_empire.ImportOccupancyData(reply.newShardID, *reply.occupancyData);
            if (reply.Success && !reply.preAllocate)
                m_overrides.addLocalOccupancyDataChange(reply.newShardID, *reply.occupancyData);
        }
        if (!reply.Success) return end(false);
        m_watch.avoidNoCityCheckForAWhile();
        if (reply.crossworld) leftIsland();
        else if (reply.preAllocate) move(oldShardID, newShardID, slot, false);
        else takeMove(reply);
    });
}

void CityMoves::takeMove(const MoveShards_ReturnData& reply)
{
    m_user.takeOver(reply);
    m_user.cities.freeMigrateUsed = true;
    m_user.cities.importUserShardEntries(reply.userShardEntries.value_or(std::vector<UserShardEntry>()));
    m_user.vault.setTransientItems(reply.transientItems);
    m_user.legions.setLegions(reply.legions);
    const ShardType type = ShardIdentifier::getType(reply.newShardID);
    m_user.cities.movedFromProtectedZone |=
        type >= ShardType::PLAYER_LEVEL_2_INNER && type <= ShardType::PLAYER_LEVEL_5_ROME;
    m_shards.setNewForum(NewForum::of(reply, reply.newShardID));
    end(true);
    moved(reply.newShardID);
}
