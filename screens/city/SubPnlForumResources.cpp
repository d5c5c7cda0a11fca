#include "screens/city/SubPnlForumResources.h"

#include "base/SetIfDifferent.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "loc/texts/General.h"
#include "model/shard/Shard.h"
#include "ui/GoodsTile.h"

void SubPnlForumResources::Init()
{
    using namespace Loc::General;
    Item(root, "pnlExtractor").set("name", key_Extractors());
    Item(root, "pnlResources").set("name", key_Resources());
    Item(root, "pnlExotic").set("name", key_Exotic());
}

void SubPnlForumResources::updateLocalInfo(const Building& forum, const Shard& shard)
{
    // The capacity of other players' forums isn't known.
    const bool isOwn = isPlayersBuilding(forum, shard, client.user);
    for (Section& section : m_sections) {
        const auto store = readForumStore(section.kind, forum, shard, client.user);
        if (!setIfDifferent(section.shown, store)) continue;
        for (size_t i = 0; i < store.size(); ++i) {
            const StoredCommodity& goods = store[i];
            const ui::GoodsTile tile{section.tiles.at(int(i))};
            tile.SetCommodity(goods.commodity);
            tile.showStored(goods.amount, goods.cap, /*namesCapacity=*/isOwn);
            if (isOwn && !goods.isKnown) tile.SetAlpha(0.4);  // the player neither has nor can make them
            tile.set("used", goods.isUsed);                   // by the owner's buildings
        }
    }
}
