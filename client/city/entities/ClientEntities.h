#pragma once

#include "client/city/entities/ClientTraders.h"
#include "client/city/entities/EntityFigure.h"
#include "client/city/entities/MoveRoute.h"

#include <memory>
#include <vector>

class EPtr;
class Shard;

/// Everything that moves in the displayed city: the server's legions and barbarians, and the client's own carts and
/// ships. The server tells positions, targets and durations; this class finds the route and moves the figures along it.
class ClientEntities {
public:
    /// Called after each update, and after a deed that has changed the city.
    void createActiveEntityList(const Shard& shard, int64_t now);
    /// Called once a frame. The result is valid until the next call.
    const std::vector<EntityFigure>& getPotentiallyVisableEntities(const Shard& shard, int64_t now);
    const std::vector<EntityFigure>& figures() const { return m_figures; }
    void clear();

private:
    /// An entity with the route of its current action.
    struct entityMoves {
        int entityID = 0;
        int64_t actionStart = -1;  // -1 = no route has been looked for yet
        IPoint tile;
        IPoint target;
        MoveRoute route;
        int64_t marchEnd = 0;  // when a legion's figure reaches its marker
    };
    void updateRoute(entityMoves& moves, const Shard& shard, const EPtr& entity, int64_t now);
    MoveRoute findRoute(const Shard& shard, const EPtr& entity, IPoint from, IPoint to, int64_t start);

    std::vector<entityMoves> m_entityMovesList;  // in the order of their slots
    std::vector<EntityFigure> m_figures;
    ClientTraders m_traders;
    std::unique_ptr<LayerData> m_data;  // for the searches of routes
    int64_t m_shardID = -1;
};
