/*
 * Keeps the routes of one city's entities and turns them into figures for a frame.
 * createActiveEntityList takes over the shard's state and looks for new routes where an action,
 * tile or target has changed; getPotentiallyVisableEntities only reads these routes at the current
 * time. Both must see the same shard, else the figures stay empty. The carts and ships of
 * m_traders are added after the entities. The searches share the buffer m_data, so a result has to
 * be copied into a MoveRoute before the next search.
 */
#include "client/city/entities/ClientEntities.h"

#include "model/layer/Combat.h"
#include "model/layer/Movement.h"
#include "model/layer/RoadNetworks.h"

namespace {

constexpr int kLongestWorkersRoute = 50;  // steps

// The time that a legion's figure needs to follow its marker: for a tile, and for the whole route at most
constexpr auto kMarchStep = 130ms;
constexpr auto kLongestMarch = 2500ms;

bool isEntityDying(eStates state) { return state == eStates::dying || state == eStates::dyingInvisible; }

}

void ClientEntities::clear()
{
    m_entityMovesList.clear();
    m_figures.clear();
    m_traders.clear();
    m_shardID = -1;
}

void ClientEntities::createActiveEntityList(const Shard& shard, int64_t now)
{
    if (m_shardID != shard.ShardID) clear();
    m_shardID = shard.ShardID;
    if (!m_data) m_data = std::make_unique<LayerData>();

    std::vector<entityMoves> list;
    size_t position = 0;  // in the old list, which has the same order
    for (const EPtr entity : shard.entities()) {
        if (isEntityDying(entity.E1_State())) continue;
        const int id = entity.entityID();
        // Both lists run by slot, so one pass finds the old entry. The full ID is compared
        // afterwards, because a slot may have gone to another entity.
        while (position < m_entityMovesList.size() &&
               EPtr::slotOf(m_entityMovesList[position].entityID) < entity.rawEntityID)
            ++position;
        const bool isKnown = position < m_entityMovesList.size() && m_entityMovesList[position].entityID == id;
        list.push_back(isKnown ? std::move(m_entityMovesList[position]) : entityMoves{});
        if (!isKnown) {
            list.back().entityID = id;
            // A legion seen for the first time starts at its present tile, so updateRoute finds no
            // difference and no march is shown.
            list.back().tile = tileOf(entity);
        }
        updateRoute(list.back(), shard, entity, now);
    }
    m_entityMovesList = std::move(list);
    m_traders.addClientTraders(shard, now, /*isAfterUpdate=*/true, *m_data);
}

/// Finds a new route if the entity's position, target or action has changed.
void ClientEntities::updateRoute(entityMoves& moves, const Shard& shard, const EPtr& entity, int64_t now)
{
    const IPoint tile = tileOf(entity);
    const IPoint target = targetOf(entity);
    const int64_t start = entity.E5_ActionStartTick();
    if (isLegion(entity)) {
        if (tile == moves.tile) return;
        // The server moves a legion at once; the figure still has to walk there.
        moves.route = findRoute(shard, entity, moves.tile, tile, now);
        // 10 steps take 1300 ms; from 20 steps on the limit of 2500 ms applies.
        moves.route.setDuration(std::min(kLongestMarch, moves.route.steps() * kMarchStep) / 1ms);
        // Without a route this is 0, so the figure stands at the new tile at once.
        moves.marchEnd = moves.route.end();
        moves.tile = tile;
        return;
    }
    if (moves.actionStart == start && moves.tile == tile && moves.target == target) return;
    moves.actionStart = start;
    moves.tile = tile;
    moves.target = target;
    const bool isWalking = isOnItsWay(entity.E1_State()) && Shard::isOnMap(target) && tile != target;
    // The route begins at the action's start and not at the present time, so an entity first seen
    // halfway appears halfway.
    moves.route = isWalking ? findRoute(shard, entity, tile, target, start) : MoveRoute();
}

MoveRoute ClientEntities::findRoute(const Shard& shard, const EPtr& entity, IPoint from, IPoint to, int64_t start)
{
    if (!Shard::isOnMap(from) || !Shard::isOnMap(to)) return {};
    const bool staysOnRoads = entity.E1_Type() < entityType::NonRoadUser;
    if (staysOnRoads) spreadRoadMovement(*m_data, shard, from, to, kLongestWorkersRoute);
    else spreadMovementDirc(*m_data, shard, from, to);
    const TracedRoute traced = tracebackRoute(*m_data, shard, entity.E1_Type(), to);
    // The trace must lead back to the start, else the caller gets a route without steps.
    return traced.steps > 0 && traced.start == from ? MoveRoute(*m_data, from, start) : MoveRoute();
}

const std::vector<EntityFigure>& ClientEntities::getPotentiallyVisableEntities(const Shard& shard, int64_t now)
{
    m_figures.clear();
    if (shard.ShardID != m_shardID) return m_figures;
    for (entityMoves& moves : m_entityMovesList) {
        const auto entity = shard.findEntity(moves.entityID);
        if (!entity) continue;
        const eStates state = entity->E1_State();
        if (isEntityDying(state) || state == eStates::waitingForTaskAtHome) continue;

        EntityFigure figure{{}, moves.entityID, entity->E1_Type(), state};
        const bool isMarching = now < moves.marchEnd;
        const int64_t start = entity->E5_ActionStartTick();
        const int64_t end = start + entity->E4_ActionDuration();
        const bool isWalking = isOnItsWay(state) && now >= start && now < end;
        if ((isMarching || isWalking) && moves.route.steps() > 0) {
            static_cast<MoveRoute::Moment&>(figure) = moves.route.momentAt(now);
        } else {
            // The time is up but the server still reports the entity as on its way: wait at the
            // target instead of jumping back.
            const bool hasArrived = isOnItsWay(state) && now >= end;
            figure.x = float(hasArrived ? entity->E2_TargetX() : entity->E2_X());
            figure.y = float(hasArrived ? entity->E2_TargetY() : entity->E2_Y());
        }
        m_figures.push_back(figure);
    }
    m_traders.addClientTraders(shard, now, /*isAfterUpdate=*/false, *m_data);
    m_traders.appendFigures(m_figures, now);
    return m_figures;
}
