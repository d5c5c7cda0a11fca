#include "client/hud/MapButtons.h"

#include "client/player/ClientUserData.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"

MapButtons readMapButtons(const ClientUserData& user, SceneKind scene, const Shard* shard)
{
    MapButtons buttons{.registerNow = user.IsGuestAccount};
    const bool isWorldRunning = !user.isWorldEnded;
    buttons.cards = isWorldRunning && (scene == SceneKind::Shard || scene == SceneKind::Empire);
    if (scene != SceneKind::Shard || !shard) return buttons;
    const bool isTown = ShardIdentifier::isResourceShard(shard->ShardID);
    const bool isHome = shard->isHomeOf(user.userID);
    buttons.build = isWorldRunning && (isHome || isTown);
    buttons.store = isHome;
    // Once the world has ended, `build` is false at home, too.
    buttons.home = !buttons.build && !isHome && user.cities.NumPlayerCities() > 0;
    buttons.research = buttons.shop = isWorldRunning;
    buttons.comms = isWorldRunning && ShardIdentifier::isPlayerShard(shard->ShardID);
    return buttons;
}
