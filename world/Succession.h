#pragma once

#include "world/WorldPlan.h"

#include <memory>
#include <string>
#include <vector>

class Resources;
class World;
class Worlds;
struct DateTime;

/// The worlds that follow each other on one machine. When the newest has ended, or has no room for newcomers, the next
/// one begins; life in the others goes on, and those that have ended can still be visited.
class Succession {
public:
    Succession(Worlds& worlds, const Resources& resources, WorldPlan first, bool hasIslands);
    ~Succession();

    /// Goes on with every world that has ever begun. What is wrong with the program's maps, in a sentence; empty =
    /// nothing.
    std::string open(DateTime machineNow);
    /// Begins the next world if it is time. After each step of the worlds.
    void follow(DateTime machineNow);

    World& newest() const { return *m_newest; }

private:
    std::string begin(const WorldPlan& plan, DateTime machineNow);

    Worlds& m_worlds;
    const Resources& m_resources;
    const WorldPlan m_first;
    const bool m_hasIslands;
    std::vector<std::unique_ptr<World>> m_all;
    World* m_newest = nullptr;
};
