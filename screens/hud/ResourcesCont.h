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

    /// Adds a tile for each commodity. `onTap` is called with the tapped one. Returns false if the player has no forum
    /// in this city.
    bool open(const ClientUserData& user, const Shard* shard, std::function<void(Commodities)> onTap);
    /// Updates the amounts. The tiles keep their order, so that none moves away from the player's finger.
    void UpdateResources(const ClientUserData& user, const Shard* shard);
    ui::Item GetResourceItem(Commodities commodity) const;

private:
    ui::Group m_tiles;
    std::vector<Commodities> m_forumResources;  // by index of their tile
};
