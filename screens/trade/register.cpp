/*
 * Registers the trade pages of the buildings' panels and the functions that open the trade
 * windows. Each page in the city's PanelPages gets a title, a sprite, a function that fills it and
 * a test of whether it suits a building. Pages with a function other than none can also be opened
 * from the building's ring. The tests look up the city on show whenever they run, not at
 * registration, so they follow the player from city to city. The hooks in ui::ways::Trade let
 * callers open panels without naming their classes.
 */
#include "base/Find.h"
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/city/build/BuildingRing.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/Trade.h"
#include "model/city/Towns.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/trade/BehaviourPnlImportExport.h"
#include "screens/trade/PnlSuburbMenu.h"
#include "screens/trade/SubPnlBattleLootTable.h"
#include "screens/trade/SubPnlDock.h"
#include "screens/trade/SubPnlDonateUpgradeResourceSelect.h"
#include "screens/trade/SubPnlExplorersCamp.h"
#include "screens/trade/SubPnlWharfResourceSelect.h"
#include "screens/trade/SubPnlWharfTrade.h"
#include "screens/trade/SubSubPnlCargoTable.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Trade.h"

using namespace Loc::General;
using enum BuildingPanelFunctions;

namespace {

/// Returns the city on show if the player lives there, else nullptr.
const Shard* homeCity(const Client& client)
{
    const Shard* shard = client.shards.playingShard();
    // Callers use the result both as a condition and as a pointer, so a missing city and a city
    // where the player doesn't live look the same to them.
    return shard && shard->isHomeOf(client.user.userID) ? shard : nullptr;
}

/// Returns whether the town on show belongs to a city of the player, who can then build there.
bool isInOwnTown(const Client& client)
{
    const Shard* shard = client.shards.playingShard();
    return shard && canBuildInTown(*shard, client.user);
}

/// Returns whether the player can use a building of the city's centre. On the newcomers' island some have no use.
bool isAvailableHere(const Client& client, buildingTypes type)
{
    const Shard* shard = homeCity(client);
    const bool isOnIsland = shard && ShardIdentifier::isFeedInShard(shard->ShardID);
    // Without a home city the answer is false for every type. Within one, a type is ruled out only
    // if the city is on the island and the type is disabled there.
    return shard && !(isOnIsland && isCityCentreFeedinDisabledBuilding(type));
}

/// Returns a function that fills a page with a panel for the building on a tile.
template <class Panel> auto panelFor(ui::UICanvasManager& canvas)
{
    // The canvas is captured by reference, so it must outlive the registered pages.
    return [&canvas](const ui::Item& page, IPoint tile) { canvas.openIn<Panel>(page, tile); };
}

/// Returns a function that fills a page with a view of the collectors' compound.
auto collectorsPanel(ui::UICanvasManager& canvas, ui::subPanels view)
{
    // The tile is ignored, as the view is fixed at registration. This lets one panel class serve
    // two pages.
    return [&canvas, view](const ui::Item& page, IPoint) { canvas.openIn<SubPnlExplorersCamp>(page, view); };
}

}

void register_trade(ui::UICanvasManager& canvas)
{
    auto& city = canvas.to<ui::ways::City>();
    const auto add = [&city](BuildingPanelFunctions function, TextFunction title, std::string sprite, auto show,
                             std::function<bool(const Building&)> isFor) {
        // The page is filled at once, and the ring's function below captures only the city and the
        // function, since adding further pages may move this one.
        ui::ways::City::PanelPage& page = city.PanelPages.emplace_back();
        page.function = function;
        page.title = title;
        page.sprite = std::move(sprite);
        page.show = std::move(show);
        page.isFor = std::move(isFor);
        if (function != none)  // a button in the building's ring opens the page
            city.OpenFromRing[function] = [&city, function](IPoint tile) { city.OpenPanelPage(function, tile); };
    };
    const Client& client = canvas.client;
    const auto isInRing = [&client](BuildingPanelFunctions function) {
        return [&client, function](const Building& building) {  // the time only decides about upgrades
            const Shard* shard = client.shards.playingShard();
            // Leaves the decision to ringOf(), so a page tested this way is offered exactly when
            // the building's ring contains that action.
            return shard && contains(ringOf(building, *shard, client.user, shard->gameTick()).actions, function,
                                     &RingAction::function);
        };
    };
    add(trade, key_Trading, "IcnTrade", panelFor<SubPnlWharfTrade>(canvas), isInRing(trade));
    add(upgrade, key_Upgrade, "IcnUpgrade", panelFor<SubPnlDonateUpgradeResourceSelect>(canvas),
        [&client](const Building& building) {
            // In the player's own town the building's type alone decides, and the rules for the
            // city's centre below are not reached.
            if (isInOwnTown(client)) return isBuildingDonationUpgradeable(building.Type());
            if (!isCityCentreDonationUpgradeBuilding(building.Type()) || !isAvailableHere(client, building.Type()))
                return false;
            // isAvailableHere() has returned true by now, which implies a home city, so the
            // pointer can be dereferenced. Only wharves must also be unlocked.
            return !isWharf(building.Type()) || isWharfUnlocked(*homeCity(client), building);
        });
    add(resourceSelect, key_SelectNewResource, "IcnResourceSelect", panelFor<SubPnlWharfResourceSelect>(canvas),
        [&client](const Building& wharf) {
            // A wharf of rank 0 has no goods to select yet, and the choice is offered only in a
            // city where the player lives.
            return isWharf(wharf.Type()) && wharf.buildingUpgradeRank() > 0 && homeCity(client);
        });

    add(dock, key_Export, "IcnExport", panelFor<SubPnlDock>(canvas), isInRing(dock));
    // This page has no button in the ring, so it needs a test of its own: it belongs to docks in
    // resource shards only.
    add(none, Loc::Tooltips::key_CCDocksCargoTableTitle, "IcnCargo", panelFor<SubSubPnlCargoTable>(canvas),
        [&client](const Building& docks) {
            const Shard* shard = client.shards.playingShard();
            return docks.Type() == buildingTypes::Docks && shard && ShardIdentifier::isResourceShard(shard->ShardID);
        });
    // The test asks for barracks while the page itself is registered with none. It therefore
    // appears beside the building's other pages without taking over the ring's button.
    add(none, Loc::Tooltips::key_FortUILootTableTitle, "icnChest", panelFor<SubPnlBattleLootTable>(canvas),
        isInRing(barracks));
    using enum ui::subPanels;
    // Both pages of the collectors appear under the same condition, but only the one for
    // recruiting opens from the ring, as the other is registered with none.
    add(explorer, Loc::Trade::key_TrainCollectors, "IcnForager", collectorsPanel(canvas, recruit), isInRing(explorer));
    add(none, key_Track, "IcnEye", collectorsPanel(canvas, track), isInRing(explorer));

    auto& ways = canvas.to<ui::ways::Trade>();
    ways.OpenSuburbMenuPanel = [&canvas] { canvas.openOnce<PnlSuburbMenu>(); };
    ways.OpenImportExportPanel = [&canvas](int64_t capitalID) { canvas.open<BehaviourPnlImportExport>(capitalID); };
    // No tile is passed here, so the table's Init() falls back on its default argument.
    ways.InstantiateSubSubPnlCargoTable = [&canvas](const ui::Item& area) { canvas.openIn<SubSubPnlCargoTable>(area); };
    ways.OpenSuburbPlanningPermissions = [&canvas] {
        canvas.openAnew<PnlSuburbMenu>(PnlSuburbMenu::Page::Permissions);
    };
    ways.OpenRelocationFund = [&canvas](int price, ui::Action back) {
        auto& menu = canvas.open<PnlSuburbMenu>();
        // The way back is tied to the closing of the menu, not to the donation. It is set before
        // donateToFund(), whose callback closes the menu.
        menu.onClose(std::move(back));
        menu.donateToFund(price, [&menu] { menu.FadeAwayAndDestroyPanel(); });
    };
}
