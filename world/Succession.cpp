#include "world/Succession.h"

#include "base/Log.h"
#include "world/World.h"
#include "world/homes/Homes.h"

Succession::Succession(Worlds& worlds, const Resources& resources, WorldPlan first, bool hasIslands)
    : m_worlds(worlds),
      m_resources(resources),
      m_first(std::move(first)),
      m_hasIslands(hasIslands)
{
}

Succession::~Succession() = default;

bool Succession::isStored(const WorldPlan& plan) const
{
    return m_worlds.database->rows("SELECT 1 FROM worlds WHERE worldID = ?", plan.worldID).next();
}

std::string Succession::openWorld(const WorldPlan& plan, DateTime machineNow)
{
    std::string fault;
    auto map = plan.readMap(m_resources, &fault);
    if (!map) return "The map " + plan.mapName + " can't be read: " + fault + ".";
    // A new world begins one cycle in the past, so that its first city is published before a player visits it.
    m_openWorlds.push_back(std::make_unique<World>(m_worlds, plan, std::move(*map), machineNow - World::kCycle));
    if (const std::string& failure = m_worlds.database->failure(); !failure.empty()) return failure;
    if (!plan.isIsland()) m_newest = m_openWorlds.back().get();
    // An island with players also opens if the operator forgets the option. They would lose their cities otherwise.
    const bool hasIsland = !plan.isIsland() && (m_hasIslands || isStored(WorldPlan::islandOf(plan)));
    return hasIsland ? openWorld(WorldPlan::islandOf(plan), machineNow) : "";
}

std::string Succession::open(DateTime machineNow)
{
    std::string fault = openWorld(m_first, machineNow);
    // A world that was full may have room again. The worlds that have followed it still have to be opened.
    while (fault.empty() && (!hasRoomForNewcomers(*m_newest) || isStored(m_newest->plan.next())))
        fault = openWorld(m_newest->plan.next(), machineNow);
    return fault;
}

void Succession::beginNextIfDue(DateTime machineNow)
{
    if (hasRoomForNewcomers(*m_newest)) return;
    logInfo(m_newest->plan.name + (m_newest->hasEnded() ? " has ended" : " is full") + ". The next world begins.");
    if (const std::string fault = openWorld(m_newest->plan.next(), machineNow); !fault.empty()) logError(fault);
}
