#include "screens/empire/PnlEmpireCitySelector.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "screens/empire/EmpireMap.h"
#include "ui/CitySelectorItem.h"
#include "ui/UICanvasManager.h"

void PnlEmpireCitySelector::Init()
{
    for (const Topic topic : {Topic::Cities, Topic::CityShown, Topic::Empire})
        client.notices.listen(topic, lifetime, [this] { Refresh(); });
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { Refresh(); });  // as scenes change
    Refresh();
}

void PnlEmpireCitySelector::Refresh()
{
    if (isDestroyed()) return;
    const bool isOnMap = client.scenes.IsInEmpireScene();
    const Shard* shard = client.shards.playingShard();
    std::vector<int64_t> cities;
    for (const PlayerCityData& city : client.cities.cityData)
        if (PlayerCities::isFounded(city)) cities.push_back(city.thisShardID);
    const bool isVisiting = !isOnMap && client.scenes.IsInShardScene() && shard &&
                            ShardIdentifier::isPlayerShard(shard->ShardID) &&
                            !client.cities.isUserShard(shard->ShardID);
    if (isVisiting) cities.resize(std::min<size_t>(1, cities.size()));
    else if (!isOnMap) cities.clear();
    root.set("visiting", isVisiting);

    if (m_shown.size() != cities.size()) {
        m_items.clear();
        for (size_t i = 0; i < cities.size(); ++i) m_items.add();
    }
    m_shown = cities;
    const auto items = m_items.get() ? m_items.get()->childItems() : QList<QQuickItem*>();
    for (size_t i = 0; i < cities.size() && i < size_t(items.size()); ++i) {
        const ui::CitySelectorItem item(Item(items[int(i)]), "city");
        const VillageMapData* place = client.empire.GetVillageMapDataFromShardID(cities[i]);
        item.SetCitySprite(place ? place->cityLevelBand : 0);
        item.SetNumber(int(i));
        item.ShouldGlow(isOnMap && cities[i] == client.game.FocusedShardID());
        item.setHint(place ? Text(place->cityName) : Text());
        item.SetListener([this, shardID = cities[i]] { choose(shardID); });
    }
}

void PnlEmpireCitySelector::choose(int64_t shardID) const
{
    if (!client.scenes.IsInEmpireScene()) return client.scenes.OpenShardScene(shardID, false);
    if (shardID != client.game.FocusedShardID()) {
        client.game.PlayingShardID = shardID, client.game.focusedShardID = -1;
        client.shards.changeActiveShard(shardID);
    }
    if (EmpireMap* map = EmpireMap::of(canvas)) map->show(shardID);
}
