#include "client/city/entities/ClientEntities.h"

#include "model/layer/Combat.h"
#include "model/layer/GridSpread.h"
#include "model/layer/Movement.h"

namespace {

constexpr int kWorkersFurthest = 50;                   // steps
constexpr int64_t kStep = 130, kLongestMarch = 2'500;  // milliseconds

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
    size_t known = 0;
    for (int slot = 0; slot <= shard.entityScanEnd() && slot < ShardLayout::kNumEntities; ++slot) {
        const auto entity = shard.getEPtr(slot);
        if (!entity || !entity->exists() || isEntityDying(entity->E1_State())) continue;
        const int id = entity->entityID();
        while (known < m_entityMovesList.size() && EPtr::slotOf(m_entityMovesList[known].entityID) < slot) ++known;
        const bool isKnown = known < m_entityMovesList.size() && m_entityMovesList[known].entityID == id;
        list.push_back(isKnown ? std::move(m_entityMovesList[known]) : entityMoves{});
        if (!isKnown) {
            list.back().entityID = id;
            list.back().actionStart = -1;
            list.back().at = tileOf(*entity);
        }
        follow(list.back(), shard, *entity, now);
    }
    m_entityMovesList = std::move(list);
    m_traders.addClientTraders(shard, now, true, *m_data);
}

/// Finds a new route if the entity's position, target or action has changed.
void ClientEntities::follow(entityMoves& moves, const Shard& shard, const EPtr& entity, int64_t now)
{
    const IPoint at = tileOf(entity), target(entity.E2_TargetX(), entity.E2_TargetY());
    const int64_t start = entity.E5_ActionStartTick();
    if (entity.E1_Type() == entityType::LegionMarker) {
        if (at == moves.at) return;
        // The server moves a legion at once; the figure still has to walk there.
        moves.route = findRoute(shard, entity, moves.at, at, now);
        moves.route.take(std::min(kLongestMarch, moves.route.steps() * kStep));
        moves.marchEnd = moves.route.end();
        moves.at = at;
        return;
    }
    if (moves.actionStart == start && moves.at == at && moves.target == target) return;
    moves.actionStart = start;
    moves.at = at;
    moves.target = target;
    const bool walks = entity.E1_State() <= eStates::Walking && Shard::isOnMap(target.x, target.y) && at != target;
    moves.route = walks ? findRoute(shard, entity, at, target, start) : MoveRoute();
}

MoveRoute ClientEntities::findRoute(const Shard& shard, const EPtr& entity, IPoint from, IPoint to, int64_t start)
{
    if (!Shard::isOnMap(from.x, from.y) || !Shard::isOnMap(to.x, to.y)) return {};
    if (toInt(entity.E1_Type()) > 4) {
        spreadMovementDirc(*m_data, shard, from, to);
    } else {  // workers stay on roads
        spreadFrom(*m_data, std::span(&from, 1), kMainDirections, kWorkersFurthest,
                   [&](const GridNode&, IPoint tile, int ofset) {
                       if (typeAt(shard, ofset) < logicType::Road1) return Step::Skip;
                       return tile == to ? Step::Found : Step::Enter;
                   });
    }
    const TracedRoute traced = tracebackRoute(*m_data, shard, entity.E1_Type(), to);
    return traced.steps > 0 && traced.start == from ? MoveRoute(*m_data, from, start) : MoveRoute();
}

const std::vector<EntityFigure>& ClientEntities::getPotentiallyVisableEntities(const Shard& shard, int64_t now)
{
    m_figures.clear();
    if (shard.ShardID != m_shardID) return m_figures;
    for (entityMoves& moves : m_entityMovesList) {
        const auto entity = shard.getEPtr(moves.entityID);
        if (!entity || !entity->exists()) continue;
        const eStates state = entity->E1_State();
        if (isEntityDying(state) || state == eStates::waitingForTaskAtHome) continue;

        EntityFigure figure{moves.entityID, entity->E1_Type(), state};
        const bool marches = now < moves.marchEnd;
        const int64_t start = entity->E5_ActionStartTick(), end = start + entity->E4_ActionDuration();
        const bool walks = state <= eStates::Walking && now >= start && now < end;
        if ((marches || walks) && moves.route.steps() > 0) {
            const MoveRoute::Moment moment = moves.route.at(now);
            figure.x = moment.x;
            figure.y = moment.y;
            figure.direction = moment.direction;
            figure.isMoving = moment.isMoving;
        } else {
            const bool hasArrived = state <= eStates::Walking && now >= end;
            figure.x = float(hasArrived ? entity->E2_TargetX() : entity->E2_X());
            figure.y = float(hasArrived ? entity->E2_TargetY() : entity->E2_Y());
        }
        m_figures.push_back(figure);
    }
    m_traders.addClientTraders(shard, now, false, *m_data);
    m_traders.appendFigures(m_figures, now);
    return m_figures;
}
