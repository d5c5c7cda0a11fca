/*
 * Installs the handlers that open the battle map, for a building or a legion, and the panel for
 * choosing whom to attack in a city. They keep references to the canvas and its client, which
 * therefore must outlive them.
 */
#include "client/Client.h"
#include "client/battle/CityAttackChoice.h"
#include "client/city/ShardHandling.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/battle/fort/PnlSelectInCityTargetToAttack.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Fort.h"

void register_fort(ui::UICanvasManager& canvas)
{
    using enum BattleOpening::Purpose;
    Client& client = canvas.client;
    canvas.to<ui::ways::Fort>().OpenFortPlanning = [&client](IPoint tile) {
        if (const auto building = client.shards.buildingAt(tile))
            client.scenes.OpenBattleMap({PlanBuilding, building->buildingID, /*cameFromShard=*/true});
    };
    // Has to follow the assignment above, since it reads the handler set there.
    canvas.to<ui::ways::City>().OpenFromRing[BuildingPanelFunctions::fort] =
        canvas.to<ui::ways::Fort>().OpenFortPlanning;
    canvas.to<ui::ways::Fort>().OpenLegionFortSetup = [&client](int legionID) {
        client.scenes.OpenBattleMap({PlanLegion, legionID, client.scenes.IsInShardScene()});
    };
    canvas.to<ui::ways::Fort>().OpenEmpireSelectCityPlayerToAttackPanel = [&canvas, &client](int legionID) {
        // The reply arrives later and isn't bound to a panel's lifetime, so the scene is checked
        // on arrival.
        preAttackCity(client, legionID, Lifetime::forever(),
                      [&canvas, legionID](const PreAttackCity_ReturnData& reply) {
                          if (reply.Success && canvas.client.scenes.IsInEmpireScene())
                              canvas.openAnew<PnlSelectInCityTargetToAttack>(legionID, reply);
                      });
    };
}
