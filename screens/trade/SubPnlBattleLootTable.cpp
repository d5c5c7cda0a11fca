/*
 * Lists the most loot that a legion can bring home, for huts or for armies. Both forms of Init()
 * lead to RefreshTab(), which works out the limits again after a tap on a tab or a change of the
 * city, research or cities.
 */
#include "screens/trade/SubPnlBattleLootTable.h"

#include "base/ValueAt.h"
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/player/LootCaps.h"
#include "loc/texts/Battles.h"

using namespace Loc::Battles;

void SubPnlBattleLootTable::Init(int64_t targetShardID)
{
    // Must be set before RefreshTab(), which reads it.
    m_targetShardID = targetShardID;
    Label(root, "txtDescriptionHeading").setText(key_BattleLootTableDescription());
    m_tabs.setOptions({{.text = key_BarbarianHutsTabLabel(), .sprite = "IcnBarbBuildingsAttacked_64"},
                       {.text = key_BarbarianArmiesTabLabel(), .sprite = "IcnMilitary"}});
    m_tabs.onTap([this](int) { RefreshTab(); });
    onChange({Topic::City, Topic::Research, Topic::Cities}, [this] { RefreshTab(); });
    RefreshTab();
}

void SubPnlBattleLootTable::Init(IPoint)
{
    if (const Shard* shard = client.shards.playingShard()) Init(shard->ShardID);
}

void SubPnlBattleLootTable::RefreshTab()
{
    // The limits depend on the city on show as well as on the target, so without one the table
    // stays as it is.
    const Shard* shard = client.shards.playingShard();
    if (!shard) return;
    constexpr int kArmies = 1;  // index of the second tab
    const bool showsArmies = m_tabs.selectedIndex() == kArmies;
    const std::vector<int32_t> maxLoot = getBattleRewardMaxLevels(client.user, *shard, m_targetShardID, showsArmies);
    m_goods.show(listGoods([&maxLoot](Commodities commodity) { return valueAt(maxLoot, commodity); }));
}
