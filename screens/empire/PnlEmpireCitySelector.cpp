/*
 * Builds the row of the player's city icons and handles taps on them. Refresh asks citiesToShow
 * which cities fit the current scene and then fills the row anew, so it can run after events about
 * cities, scenes, map modes or the map's opening. A tap on a founded city goes to choose, while a
 * tap on an unfounded one opens the selector to found it.
 */
#include "screens/empire/PnlEmpireCitySelector.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "loc/texts/SuburbPanel.h"
#include "model/rules/Belongings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/modes/ChooseHomeMode.h"
#include "ui/CitySelectorItem.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"

void PnlEmpireCitySelector::Init()
{
    onChange({Topic::Cities, Topic::CityShown, Topic::Empire}, [this] { Refresh(); });
    // Also emitted when the scene changes.
    connect(&canvas, &ui::UICanvasManager::panelsChanged, this, [this] { Refresh(); });
    if (EmpireMap* map = EmpireMap::of(canvas)) connect(map, &EmpireMap::opened, this, [this] { Refresh(); });
    connect(&canvas.modes, &ui::MapModes::changed, this, [this] { Refresh(); });
    Refresh();
}

std::vector<PlayerCityData> PnlEmpireCitySelector::citiesToShow() const
{
    const bool isOnMap = client.scenes.IsInEmpireScene();
    const bool canFoundCities = isOnMap && !client.user.isWorldEnded;
    // Unfounded cities pass only on the map and while the world still runs; founded ones pass in
    // every scene and are narrowed down below.
    std::vector<PlayerCityData> cities = allWhere(client.user.cityData, [=](const PlayerCityData& suburb) {
        return isFounded(suburb) || (canFoundCities && isPermitted(suburb));
    });
    const Shard* shard = client.scenes.shownCity();
    const bool isVisiting =
        shard && ShardIdentifier::isPlayerShard(shard->ShardID) && !client.user.cities.isUserShard(shard->ShardID);
    // With five founded cities, four are dropped here and the one whose shard is ownCity() stays.
    if (isVisiting)  // one city is enough to lead home
        std::erase_if(cities, [home = client.scenes.ownCity()](const auto& city) { return city.thisShardID != home; });
    else if (!isOnMap) cities.clear();
    return cities;
}

void PnlEmpireCitySelector::Refresh()
{
    if (isPanelClosing()) return;
    const bool isOnMap = client.scenes.IsInEmpireScene();
    const std::vector<PlayerCityData> cities = citiesToShow();
    // Off the map, citiesToShow returns cities only while another player's city is shown, so a
    // filled list is proof of a visit.
    root.set("isVisiting", !isOnMap && !cities.empty());
    const auto* mode = canvas.modes.as<ChooseHomeMode>();

    m_items.clear(int(cities.size()));
    for (size_t i = 0; i < cities.size(); ++i) {
        const PlayerCityData& suburb = cities[i];
        const ui::CitySelectorItem item(m_items.at(int(i)), "city");
        item.SetNumber(suburb.ID);
        if (!isFounded(suburb)) {
            const bool isRuin =
                suburb.lostReason == CityLostReasons::Razed || suburb.lostReason == CityLostReasons::Captured;
            if (isRuin) item.showLost();
            else item.showUnfounded();
            item.ShouldGlow(mode && mode->offer.cityID == suburb.ID);
            item.setHint(Loc::SuburbPanel::key_UnfoundedSuburb());
            // The listener copies the ID, because `cities` no longer exists when the player taps.
            item.SetListener([this, cityID = suburb.ID] {
                canvas.to<ui::ways::Empire>().OpenEmpireCitySelectorToFound(cityID, ProvinceZones::none);
            });
            continue;
        }
        item.SetCitySprite(client.empire.levelBandOf(suburb.thisShardID));
        // While a home is being chosen, the city of the offer glows instead of the one being
        // played.
        const bool isSelected =
            mode ? mode->offer.cityID == suburb.ID : suburb.thisShardID == client.game.PlayingShardID;
        item.ShouldGlow(isOnMap && isSelected);
        item.setHint(client.empire.nameOf(suburb.thisShardID));
        item.SetListener([this, shardID = suburb.thisShardID] { choose(shardID); });
    }
}

void PnlEmpireCitySelector::choose(int64_t shardID) const
{
    // A tap on a founded city gives up the choice of a home.
    if (canvas.modes.as<ChooseHomeMode>()) canvas.modes.end();
    if (!client.scenes.IsInEmpireScene()) return client.scenes.OpenShardScene(shardID);
    if (shardID != client.game.PlayingShardID) client.scenes.changeShard(shardID);
    // The map also moves when the tapped city was already selected, which brings it back into
    // view.
    if (EmpireMap* map = EmpireMap::of(canvas)) map->show(shardID);
}
