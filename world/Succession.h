#pragma once

#include "world/WorldPlan.h"

#include <memory>
#include <string>
#include <vector>

class Resources;
class World;
class Worlds;
struct DateTime;

/// The worlds that follow each other on one machine. When the newest has ended or has no room for newcomers, the next
/// one begins. The others continue, and those that have ended can still be visited.
class Succession {
public:
    /// `hasIslands`: each world gets an island on which newcomers learn the game.
    Succession(Worlds& worlds, const Resources& resources, WorldPlan first, bool hasIslands);
    ~Succession();

    /// Opens every world that has ever begun, or the first one. Returns an error message when a map can't be read or
    /// the database fails.
    std::string open(DateTime machineNow);
    /// Begins the next world if it is time. Called after each cycle.
    void beginNextIfDue(DateTime machineNow);

    World& newest() const { return *m_newest; }

private:
    /// Returns whether the world has begun, in this run of the server or an earlier one.
    bool isStored(const WorldPlan& plan) const;
    /// Opens one world and its island, which begin now if they are new. Returns an error message, as open() does.
    std::string openWorld(const WorldPlan& plan, DateTime machineNow);

    Worlds& m_worlds;
    const Resources& m_resources;
    const WorldPlan m_first;
    const bool m_hasIslands;
    std::vector<std::unique_ptr<World>> m_openWorlds;
    World* m_newest = nullptr;
};
