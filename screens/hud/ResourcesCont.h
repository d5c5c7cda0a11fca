#pragma once

#include "model/rules/EconomyEnums.h"
#include "ui/Controls.h"

#include <vector>

class ClientUserData;
class Shard;

/// The goods of the player's forum, as tiles over the map.
class ResourcesCont {
public:
    explicit ResourcesCont(const ui::Group& tiles) : m_tiles(tiles) {}

    /// `open` is told which one was tapped. False: he has no forum there.
    bool open(const ClientUserData& user, const Shard* shard, std::function<void(Commodities)> open);
    /// The order stays while they are seen, so that nothing jumps away from the finger.
    void UpdateResources(const ClientUserData& user, const Shard* shard);
    ui::Item GetResourceItem(Commodities commodity) const;

private:
    ui::Group m_tiles;
    std::vector<Commodities> m_forumResources;  // in the order of their tiles
};
