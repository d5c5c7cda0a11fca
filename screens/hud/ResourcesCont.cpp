/*
 * Builds and refreshes the tiles for the goods in the player's forum. open() reads the goods,
 * settles the order of the tiles and records each commodity under the index of its tile.
 * UpdateResources() reads the goods again and finds the tiles through that record, so it has an
 * effect only after open().
 */
#include "screens/hud/ResourcesCont.h"

#include "base/Find.h"
#include "client/city/pages/BuildingPage.h"
#include "client/player/ClientUserData.h"
#include "client/player/PlayerInCity.h"
#include "ui/GoodsTile.h"

#include <algorithm>

namespace {

std::vector<StoredCommodity> shownGoods(const ClientUserData& user, const Shard* shard)
{
    std::vector<StoredCommodity> goods;
    const auto forum = shard ? shard->getUserForum(user.userID) : std::nullopt;
    if (!forum) return goods;
    for (const StoreSection section : {StoreSection::Products, StoreSection::RawMaterials, StoreSection::Exotic})
        append(goods, readForumStore(section, *forum, *shard, user));
    return goods;
}

}

bool ResourcesCont::open(const ClientUserData& user, const Shard* shard, std::function<void(Commodities)> onTap)
{
    // Both lists are emptied together, because an index has to mean the same commodity in each.
    m_tiles.clear();
    m_forumResources.clear();
    // Within both groups the order of the sections stays: amounts of 0, 12, 0, 3 become 12, 3, 0,
    // 0.
    std::vector<StoredCommodity> goods = shownGoods(user, shard);
    // Goods that are in store come first.
    std::ranges::stable_partition(goods, [](const StoredCommodity& stored) { return stored.amount >= 1; });
    for (const StoredCommodity& stored : goods) {
        const ui::GoodsTile tile{m_tiles.add()};
        tile.SetCommodity(stored.commodity);
        tile.SetButtonListener([onTap, commodity = stored.commodity] { onTap(commodity); });
        m_forumResources.push_back(stored.commodity);
    }
    UpdateResources(user, shard);
    return !goods.empty();
}

void ResourcesCont::UpdateResources(const ClientUserData& user, const Shard* shard)
{
    // The goods come in the order of the sections here, not of the tiles, so each is looked up by
    // its commodity. One without a tile is skipped.
    for (const StoredCommodity& stored : shownGoods(user, shard)) {
        if (const ui::Item item = GetResourceItem(stored.commodity))
            ui::GoodsTile(item).showStored(stored.amount, stored.cap);
    }
}

ui::Item ResourcesCont::GetResourceItem(Commodities commodity) const
{
    return m_tiles.entries().value(indexIn(m_forumResources, commodity));
}
