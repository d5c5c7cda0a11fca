/*
 * Carries out what the player orders for a standing building: vault it, upgrade it, move it to a
 * larger plot, cancel an upgrade or open a wharf's trade page. The functions that ask look the
 * building up by its ID, do nothing if it is gone, and open a question whose yes answer sends the
 * request. Upgrades rest on one request, from MoveBuilding::orderToUpgrade(), which serves both to
 * send the order and to find it again while it waits for its answer.
 */
#include "screens/city/BuildingOrders.h"

#include "client/Act.h"
#include "client/Guide.h"
#include "client/city/build/BuildingRing.h"
#include "client/world/GameTick.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/SuburbPanel.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/TownBuildings.h"
#include "model/city/CityValues.h"
#include "model/city/Suburb.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/shard/Tiles.h"
#include "screens/city/CityLabels.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/modes/MoveBuildingMode.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"

using namespace Loc::General;

namespace {

/// Orders the move into the vault. The map hides it until the server has answered.
void moveToVault(ui::UICanvasManager& canvas, int buildingID)
{
    // Looked up again because this runs only after the player's answer, and the building may have
    // gone while the question was open.
    const auto building = canvas.client.shards.building(buildingID);
    if (!building) return;
    Client& client = canvas.client;
    CityMap& map = *CityMap::of(canvas);
    const IPoint tile = tileOf(*building);
    const BuildingsDeleteParams request{.atX = tile.x, .atY = tile.y};
    // Ends the hiding after every answer. After a refusal the building is still there. After a success a new building
    // may get the same ID.
    const auto onReply = [&map, buildingID](const auto&) { map.view().hideBuilding(buildingID, /*isHidden=*/false); };
    // When nothing was sent, no reply will come to end the hiding, so the building must not be
    // hidden in that case.
    if (!client.act<BuildingsDelete>(request, map.lifetime(), onReply)) return;
    map.view().hideBuilding(buildingID);
    map.labels().PlayCPCostAnimation(GameSettings::BUILDING_VAULT_COST, tile);
    // By now the player may have opened the panel of another building, which has to stay open.
    if (auto* panel = canvas.findOpen<PnlBuildingSelectOptions>(); panel && panel->shownBuilding() == buildingID)
        panel->FadeAwayAndDestroyPanel();
}

}

std::string missingPoints(int cost, double points)
{
    // The points are cut to a whole number before the subtraction, so the result is never too low:
    // with a cost of 5 and 2.7 points it is 5 - 2 = 3, though 2.3 would do. Callers come here only
    // when `points` is below `cost`, which keeps the result at 1 or more.
    return fill(key_NeedXXMoreCPICON(), {HighlightText(std::to_string(cost - int(points))),
                                         ui::GetRichTextCommodityString(Commodities::fakeCommandPoints)});
}

bool lacksWorkerSlot(Client& client, buildingTypes type)
{
    const Shard* shard = client.shards.playingShard();
    if (!shard || client.guide().isRunning() || !doesBuildingNeedAWorker(type)) return false;
    const auto forum = shard->getUserForum(client.user.userID);
    // A player without a forum in this shard gets false, the same as one who has a free permit.
    return forum && countFreeWorkPermits(*shard, *forum) < 1;
}

void askToVault(ui::UICanvasManager& canvas, int buildingID)
{
    const auto building = canvas.client.shards.building(buildingID);
    if (!building) return;
    std::string refusal =
        whyNotToVault(*building, *canvas.client.shards.playingShard(), canvas.client.gameTick.getCurrentGameTick());
    // The tutorial is asked only if the rules allow the move, so the player sees one reason at a
    // time and the rules' reason comes first.
    if (refusal.empty()) refusal = canvas.client.user.tutorial.whyBlocked(TutorialCalls::BuildingsDelete);
    if (!refusal.empty()) return ui::ShowError(canvas, refusal);
    constexpr int kCost = GameSettings::BUILDING_VAULT_COST;
    // Compared with the fraction kept: 4.9 points don't pay a cost of 5, and the message then says
    // that 1 is missing.
    if (const double points = canvas.client.user.CommandPoints(); points < kCost)
        return ui::ShowError(canvas, missingPoints(kCost, points));
    const buildingTypes type = building->Type();
    const bool isService = isServiceBuilding(type);
    std::string message =
        isService ? key_AreYouSureYouWantToVaultThisServiceBuilding() : key_AreYouSureYouWantToVaultThisBuilding();
    message +=
        " " + fill(key_ItWillCost(), {HighlightText(ui::exactAmountWithIcon(Commodities::fakeCommandPoints, kCost))});
    if (isService) message += "\n" + key_ItMightAffectSurroundingHouses();
    if (type == buildingTypes::Barracks) message += "\n" + Loc::SuburbPanel::key_LegionLacksBarracks();
    if (hasBlockingRadius(type)) message += "\n" + Loc::SuburbPanel::key_EnemiesComeCloser();
    const int numWaiting = countWaitingGoods(*building);
    // The same count decides on the warning and fills its text. With 30 goods waiting and room for
    // 20, the message names both numbers and the answers are marked as dangerous; with room for
    // all 30, neither happens.
    const int numFetched =
        BuildingsDelete::countFetchedGoods(*canvas.client.shards.playingShard(), canvas.client.user, *building);
    const bool losesGoods = numFetched < numWaiting;  // the store has no room for all that wait in the building
    if (losesGoods)
        message +=
            "\n" + withColon(ui::exactAmountWithIcon(getCommodityTypeFromBuildingType(type), numWaiting),
                             fill(Loc::EmpireMap::key_StoreTakesOnly(), {FormatNumberToStringWithCommas(numFetched)}));

    // Keeps the ID and not the building, so that moveToVault() works with the state at the time of
    // the answer.
    const ui::Action move = [&canvas, buildingID] { moveToVault(canvas, buildingID); };
    ui::CreateQuestionPanel(
        canvas, {.heading = getBuildingName(type), .message = message, .answers = ui::yesOrNo(move, losesGoods)});
}

bool orderUpgrade(Client& client, const Building& building, const Lifetime& owner, ui::Action then)
{
    const MoveBuildingParams request = MoveBuilding::orderToUpgrade(building);
    // The reply's content isn't read, so `then` follows a refusal as well as a success. The guard
    // ties it to `owner`, whose objects it may use.
    const auto onReply = [then = owner.guard(std::move(then))](const auto&) { then(); };
    // Production buildings of resource shards are upgraded by an action of their own, which takes
    // the same request.
    return isBuildingResourceShardProductionBuilding(building.Type())
               ? client.act<UpgradeInTown>(request, owner, onReply)
               : client.act<MoveBuilding>(request, owner, onReply);
}

// Has to build the request in the same way as orderUpgrade(), or the waiting order would not be
// recognised.
bool isUpgradeOnItsWay(const Client& client, const Building& building)
{
    // UpgradeInTown has the same request, so this finds its orders, too.
    return client.deeds.isOnItsWay<MoveBuilding>(MoveBuilding::orderToUpgrade(building));
}

void startMoveToLargerPlot(ui::UICanvasManager& canvas, int buildingID, ui::Action onEnd)
{
    using enum MoveBuildingMode::Purpose;
    // If the mode can't begin, `onEnd` runs at once, so the caller hears of the end in this case,
    // too.
    if (!canvas.modes.begin<MoveBuildingMode>(*CityMap::of(canvas), buildingID, Upgrade)) return onEnd();
    // The flag that the buttons pass is ignored: whether the house was placed or not, `onEnd`
    // runs.
    canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement([onEnd = std::move(onEnd)](bool) { onEnd(); });
}

void openWharf(ui::UICanvasManager& canvas, Commodities commodity)
{
    const Shard* shard = canvas.client.shards.playingShard();
    const std::vector<Building> wharves = shard ? getWharfBuildings(*shard, commodity) : std::vector<Building>();
    // Covers both a city without such a wharf and the time when no shard is being played. With
    // several wharves, the first in the list is opened.
    if (wharves.empty()) return;
    const IPoint wharf = tileOf(wharves.front());
    const auto& city = canvas.to<ui::ways::City>();
    city.LookAt(wharf);
    // An open building panel is led on to the wharf; only without one is a new panel opened.
    if (auto* panel = canvas.findOpen<PnlBuildingSelectOptions>())
        panel->openLinked(wharf, BuildingPanelFunctions::trade);
    else city.OpenPanelPage(BuildingPanelFunctions::trade, wharf);
}

void askToCancelUpgrade(ui::UICanvasManager& canvas, int buildingID)
{
    const auto building = canvas.client.shards.building(buildingID);
    if (!building) return;
    // Built before the question is shown and copied into the answer, so the building isn't needed
    // again when the player agrees.
    const MoveBuildingParams request = MoveBuilding::orderToCancel(*building);
    const ui::Action cancel = [&client = canvas.client, request] { client.act<MoveBuilding>(request); };
    ui::CreateQuestionPanel(canvas, {.heading = key_CancelUpgrade(),
                                     .message = key_CancelUpgradeReason(),
                                     .answers = ui::yesOrNo(cancel, /*isDangerous=*/true)});
}
