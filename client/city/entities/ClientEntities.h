#pragma once

#include "client/city/entities/ClientTraders.h"
#include "client/city/entities/EntityFigure.h"
#include "client/city/entities/MoveRoute.h"

#include <memory>
#include <vector>

class EPtr;
class Shard;

/// Everything that moves in the city that is shown: the server's legions and barbarians, and the client's own carts and
/// ships. The server tells where somebody is, where he goes and how long that takes; here he walks there.
class ClientEntities {
public:
    /// After each update and each deed of the player.
    void createActiveEntityList(const Shard& shard, int64_t now);
    /// Once a frame; good until the next call.
    const std::vector<EntityFigure>& getPotentiallyVisableEntities(const Shard& shard, int64_t now);
    const std::vector<EntityFigure>& figures() const { return m_figures; }
    void clear();

private:
    /// An entity and the way that belongs to what it is doing now.
    struct entityMoves {
        int entityID = 0;
        int64_t actionStart = 0;
        IPoint at, target;
        MoveRoute route;
        int64_t marchEnd = 0;  // of a legion, which the server moves at one stroke
    };
    void follow(entityMoves& moves, const Shard& shard, const EPtr& entity, int64_t now);
    MoveRoute findRoute(const Shard& shard, const EPtr& entity, IPoint from, IPoint to, int64_t start);

    std::vector<entityMoves> m_entityMovesList;  // by slot
    std::vector<EntityFigure> m_figures;
    ClientTraders m_traders;
    std::unique_ptr<LayerData> m_data;
    int64_t m_shardID = -1;
};
