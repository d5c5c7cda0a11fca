#include "battle/forts/FortItems.h"
#include "battle/forts/Forts.h"
#include "client/Guide.h"
#include "client/city/BuildingOverlays.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Refusals.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "loc/texts/SuburbPanel.h"
#include "loc/texts/Tooltips.h"
#include "loc/texts/Trade.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/city/Wharves.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/TradeRules.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Tiles.h"
#include "screens/city/BehaviourSubSubPnlServices.h"
#include "screens/city/BuildingOrders.h"
#include "screens/city/CityCollector.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/PnlCoverage.h"
#include "screens/city/SubPnlUpgrade.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/DrawRoadsMode.h"
#include "screens/city/modes/MoveBuildingMode.h"
#include "screens/city/modes/PlaceBuildingMode.h"
#include "screens/city/modes/PlacementMode.h"
#include "screens/tests/PlayerAtDesk.h"
#include "screens/trade/BehaviourSubPnlImportExportTrade.h"
#include "screens/trade/PnlSuburbMenu.h"
#include "screens/trade/SubPnlDonate.h"
#include "screens/trade/SubPnlExplorersCamp.h"
#include "screens/trade/SuburbPanelPlanningPermissions.h"
#include "ui/IconTags.h"
#include "ui/TradeSliderControl.h"
#include "ui/tests/Messages.h"
#include "ui/ways/City.h"
#include "ui/ways/Login.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Land.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// A player in a city, who uses the map and its panels.
struct BuildingFlow : PlayerAtDesk {
    CityMap* map = nullptr;

    void SetUp() override
    {
        PlayerAtDesk::SetUp();
        collectErrors(client, player.errors);
        openCity();
        map = CityMap::of(desk->canvas);
    }

    /// The player's slot on the server, with the goods.
    ShardResources storeOnServer() { return *world.firstCity().getUserShardResources(client.user.userID); }

    /// The ring around the selected building.
    ui::Item ring() { return {&desk->canvas.find<PnlBuildingRadialUI>()->fader(), "ring"}; }
    /// Presses a button of the ring, which must not be closing.
    void press(size_t button)
    {
        ASSERT_TRUE(desk->canvas.findOpen<PnlBuildingRadialUI>());
        const auto buttons = ui::Group(ring(), "buttons").entries();
        ASSERT_LT(button, size_t(buttons.size()));
        ui::Button(buttons[int(button)]).press();
    }
    /// Chooses the first answer of the open question.
    void confirm()
    {
        pressAnswer(desk->canvas);
        waitForPanels();
    }
    /// Adds a finished building of the player.
    void addBuilding(buildingTypes type, IPoint tile)
    {
        Shard& city = world.firstCity();
        Land(city, /*seed=*/0).build(type, tile, /*rank=*/1, city.findPlayer(client.user.userID));
        tick();
    }
    /// Adds an open wharf of the city. The client sees it after `tick()`.
    Building addWharf(buildingTypes type, IPoint tile)
    {
        return *Land(world.firstCity(), /*seed=*/0).build(type, tile, /*rank=*/1);
    }
    /// Puts a building into the vault of the player's suburb, and returns its ID there.
    int64_t addToVault(buildingTypes type, int level = 0)
    {
        TransientUserData& item = putIntoVault(citizen(), ItemCategory::TYPE_BUILDING, toInt(type), /*data=*/0, level);
        item.cityID = storeOnServer().SR1_CityID();
        client.user.vault.setTransientItems(citizen().transientItems);
        return item.ItemID;
    }
    /// Takes a new building into the player's hand and returns the tile where the game offers to build it.
    IPoint offeredPlace(buildingTypes type)
    {
        desk->canvas.modes.begin<PlaceBuildingMode>(*map, type);
        EXPECT_TRUE(map->ghost().IsPlaceable());
        return map->ghost().GetMapPosition();
    }
    /// Returns a free place for a building of this type.
    IPoint findFreePlace(buildingTypes type)
    {
        const IPoint place = offeredPlace(type);
        desk->canvas.modes.end();
        return place;
    }
    /// Fills the player's purse, or empties it.
    void setTreasury(bool isFull)
    {
        client.user.coinBase = citizen().coinBase = isFull ? citizen().coinBase + roomForCoins(citizen()) : 0;
    }
    /// Opens a page of the build menu.
    PnlBuild& openMenu(BuildMenuCategories category)
    {
        desk->canvas.to<ui::ways::City>().OpenBuildMenu();
        auto& menu = *desk->canvas.find<PnlBuild>();
        menu.ShowCategory(category);
        return menu;
    }
    /// Opens the trade page of the wharf on this tile.
    ui::Item openTrade(IPoint wharf)
    {
        desk->canvas.to<ui::ways::City>().OpenPanelPage(BuildingPanelFunctions::trade, wharf);
        return ui::Item(&desk->canvas.find("SubPnlWharfTrade")->fader(), "trade");
    }
    void open(const Building& building)
    {
        desk->canvas.openOnce<PnlBuildingRadialUI>().SetSelectedBuilding(building.buildingID);
    }
    /// Waits until closing panels have faded out, since they still take taps.
    void waitForPanels()
    {
        QTest::qWait(300);
        const ui::UICanvasManager& canvas = desk->canvas;
        (void)QTest::qWaitFor(  // the caller's checks show whether they have closed
            [&] {
                const auto* menu = canvas.find<PnlBuild>();
                return !canvas.AreThereStillPanelsOpenThatShouldBlockClientActionNone() &&
                       (!menu || !menu->fader().isVisible());
            },
            2000);
    }
};

// The ring's first buttons for a building in the player's hand
constexpr size_t kCancel = 0;
constexpr size_t kConfirm = 1;
// The ring's first buttons for scrub or a ruin
constexpr size_t kClear = 0;
constexpr size_t kReplaceFromVault = 1;

/// Builds a well from the menu, moves it, and puts it into the vault. On the way the server refuses a request and
/// answers late.
TEST_F(BuildingFlow, aWellIsBuiltMovedAndStored)
{
    PnlBuild& menu = openMenu(BuildMenuCategories::production);
    menu.GetBuildingItemWithType(buildingTypes::Well).press();
    PlacementBuildingSprite& ghost = map->ghost();
    ASSERT_TRUE(ghost.isActive() && ghost.IsPlaceable());
    const IPoint tile = ghost.GetMapPosition();
    waitForPanels();
    desk->tap(QPointF(1500, 300));
    EXPECT_NE(ghost.GetMapPosition(), tile);  // the building follows the tap

    // The forum is in the way: the tick is disabled, and no request is sent.
    const auto forum = *shard().getUserForum(client.user.userID);
    ghost.SetMapPosition(tileOf(forum));
    EXPECT_FALSE(desk->canvas.modes.as<PlacementMode>()->whyNotPlaced().empty());
    press(kConfirm);
    EXPECT_FALSE(player.http.deliver());

    // The server refuses, since the wood is gone there. The well remains in the player's hand.
    ghost.SetMapPosition(tile);
    ShardResources store = storeOnServer();
    const double wood = store.getCommodity(Commodities::Wood);
    store.setCommodity(Commodities::Wood, 0);
    press(kConfirm);
    player.update();
    store.setCommodity(Commodities::Wood, wood);
    EXPECT_TRUE(ghost.isActive());
    EXPECT_THAT(player.errors, ElementsAre(ErrorCodes::ERROR_CODE_PLACEBUILDING__NOT_ENOUGH_RESOURCES));
    player.errors.clear();

    // A second tap before the answer doesn't build a second well.
    const int numWells = countBuildingType(world.firstCity(), forum.Player(), buildingTypes::Well);
    press(kConfirm);
    press(kConfirm);
    auto& otherPanel = ui::CreateQuestionPanel(desk->canvas, {});  // opens before the answer comes
    player.update();
    otherPanel.DestroyPanel();
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_EQ(countBuildingType(world.firstCity(), forum.Player(), buildingTypes::Well), numWells + 1);
    EXPECT_FALSE(ghost.isActive());
    EXPECT_EQ(menu.currentCategory(), BuildMenuCategories::production);  // the menu opens again nevertheless
    EXPECT_TRUE(menu.fader().isVisible());
    EXPECT_THAT(player.errors, IsEmpty());
    menu.DestroyPanel();
    waitForPanels();
    tick();
    clock.now += 1h;  // the well is finished
    tick();

    // The building can be dragged while its ring is open. The cross returns it to its place.
    const int id = shard().tile(tile).building();
    const Building well = *shard().getBuildingPtr(id);  // a view of the city, which shows each change
    open(well);
    ASSERT_TRUE(ghost.isMovingExistingBuilding());
    const IPoint nextTile = tile + IPoint(2, 0);
    EXPECT_FALSE(desk->canvas.modes.current()->hidesDisplays());
    ghost.SetMapPosition(nextTile);
    EXPECT_TRUE(desk->canvas.modes.current()->hidesDisplays());
    press(kCancel);
    waitForPanels();
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_EQ(well.X(), tile.x);

    open(well);
    ghost.SetMapPosition(nextTile);
    const double points = client.user.CommandPoints();
    press(kConfirm);
    EXPECT_EQ(well.X(), tile.x);  // unchanged until the server has answered
    player.update();
    EXPECT_EQ(well.X(), nextTile.x);
    EXPECT_EQ(world.firstCity().getBuildingPtr(id)->X(), nextTile.x);
    constexpr double kPriceOfMove = 2;
    EXPECT_NEAR(client.user.CommandPoints(), points - kPriceOfMove, 0.1);
    waitForPanels();

    client.user.tutorial.takeOver(TutorialStates::Build_Upgrade_Forum);
    askToVault(desk->canvas, id);
    EXPECT_FALSE(desk->canvas.find<ui::BehaviourQuestionPanel>()) << "the guide doesn't allow it";
    client.user.tutorial.takeOver(TutorialStates::NotActive);

    // It goes to the vault after a confirmation, and appears there with the next update.
    askToVault(desk->canvas, id);
    EXPECT_FALSE(player.http.deliver());
    confirm();
    tick();
    EXPECT_FALSE(shard().getBuildingPtr(id)->exists());
    EXPECT_THAT(client.user.transientItems,
                ElementsAre(testing::Field(&TransientUserData::ItemType, toInt(buildingTypes::Well))));
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST_F(BuildingFlow, theMenuClosesWithTheLossOfTheSuburb)
{
    PnlBuild& menu = openMenu(BuildMenuCategories::production);
    menu.GetBuildingItemWithType(buildingTypes::Well).press();
    ASSERT_TRUE(map->ghost().isActive());
    loseCity(world, citizen(), kFirstHome, CityLostReasons::Evicted);
    tick();
    EXPECT_FALSE(map->ghost().isActive());
    EXPECT_FALSE(desk->canvas.findOpen<PnlBuild>());
}

/// An order that has been sent can't be cancelled, so the mode stays until the answer comes.
TEST_F(BuildingFlow, aSentOrderCannotBeCancelled)
{
    desk->canvas.modes.begin<PlaceBuildingMode>(*map, buildingTypes::Well);
    desk->canvas.to<ui::ways::City>().OpenBuildingRadialUI();
    const IPoint tile = map->ghost().GetMapPosition();
    press(kConfirm);
    press(kCancel);
    desk->press(Qt::Key_Escape);
    desk->tap(QPointF(1500, 300));
    EXPECT_TRUE(desk->canvas.modes.as<PlaceBuildingMode>());
    EXPECT_EQ(map->ghost().GetMapPosition(), tile);
    player.update();
    EXPECT_FALSE(desk->canvas.modes.current());
    EXPECT_GT(shard().tile(tile).building(), 0);
}

/// A tap on the marked ground must not cancel, also when the guide has waited so long that it allows other taps.
TEST_F(BuildingFlow, theCrossDoesNotCoverTheGroundThatTheGuideHasMarked)
{
    struct PatientGuide : Guide {
        explicit PatientGuide(IPoint place) : mark(place) {}
        bool allowsPlace(buildingTypes, IPoint tile) const override { return tile == mark; }
        IPoint mark;
    };
    const IPoint tile = offeredPlace(buildingTypes::Well);
    desk->canvas.to<ui::ways::City>().OpenBuildingRadialUI();
    const QQuickItem* cross = ui::Group(ring(), "buttons").entries()[kCancel];
    EXPECT_TRUE(cross->isVisible());
    client.setGuide(std::make_unique<PatientGuide>(tile + IPoint(2, 0)));
    EXPECT_TRUE(waitFor([&] { return !cross->isVisible(); }));
    client.setGuide(std::make_unique<PatientGuide>(tile));
    EXPECT_TRUE(waitFor([&] { return cross->isVisible(); }));
}

TEST_F(BuildingFlow, newsDontHideTheButtonsOfANewBuilding)
{
    desk->canvas.modes.begin<PlaceBuildingMode>(*map, buildingTypes::Well);
    desk->canvas.to<ui::ways::City>().OpenBuildingRadialUI();
    QTest::qWait(600);  // until the ring has opened around the building
    desk->canvas.news.tell("Salve");
    const ui::Item words(&desk->canvas.find<ui::BehaviourTooltipFloat>()->fader(), "words");
    for (QQuickItem* button : ui::Group(ring(), "buttons").entries())
        EXPECT_FALSE(desk->canvas.areaOf(button).intersects(desk->canvas.areaOf(words)));
}

/// News can change the other cards while a finger is on one.
TEST_F(BuildingFlow, anUpdateDoesNotSwallowATapOnTheMenu)
{
    desk->canvas.to<ui::ways::City>().OpenBuildMenu();
    const auto& menu = *desk->canvas.find<PnlBuild>();
    QTest::qWait(600);  // until the menu has risen
    const QPoint card = Desk::middleOf(menu.GetBuildingItemWithType(buildingTypes::House)).toPoint();
    const auto priceOfRoad = [&] { return menu.GetBuildingItemWithType(buildingTypes::Road).value("price"); };
    const QVariant formerPrice = priceOfRoad();
    QTest::mousePress(&desk->view, Qt::LeftButton, {}, card);
    storeOnServer().setCommodity(Commodities::Stone, 0);
    tick();
    EXPECT_NE(priceOfRoad(), formerPrice);  // now in red, since the stone is gone
    QTest::mouseRelease(&desk->view, Qt::LeftButton, {}, card);
    EXPECT_TRUE(map->ghost().isActive());
}

TEST_F(BuildingFlow, theMenuShowsTheBuildingTimeWithCardsInPlay)
{
    for (const Commodities goods : {Commodities::Wood, Commodities::Stone}) storeOnServer().setCommodity(goods, 100);
    tick();
    const PnlBuild& menu = openMenu(BuildMenuCategories::military);
    const auto noteOfBarracks = [&] { return menu.GetBuildingItemWithType(buildingTypes::Barracks).value("note"); };
    const QVariant formerNote = noteOfBarracks();
    ASSERT_TRUE(addCard(storeOnServer(), {.startTick = world.firstCity().gameTick(),
                                          .duration = 1h / 1ms,
                                          .cardType = Cards::Building_Construction_Speed_Boost_Level_5}));
    tick();
    EXPECT_NE(noteOfBarracks(), formerNote);
}

TEST_F(BuildingFlow, anUpdateDoesNotSwallowATapOnTheRing)
{
    const IPoint tile = findFreePlace(buildingTypes::Well);
    addBuilding(buildingTypes::Well, tile);
    open(*buildingOn(shard(), tile));
    QTest::qWait(600);  // until the ring has opened and the view rests
    const QPoint info = Desk::middleOf(ui::Item(ring(), "buttons/IcnInfo")).toPoint();
    QTest::mousePress(&desk->view, Qt::LeftButton, {}, info);
    storeOnServer().setCommodity(Commodities::Wood, 0);
    tick();  // the next level can't be paid any more
    QTest::mouseRelease(&desk->view, Qt::LeftButton, {}, info);
    EXPECT_TRUE(desk->canvas.find<PnlBuildingSelectOptions>());
}

/// The menu remains open while the vault contains buildings, so that all can be placed one after another.
TEST_F(BuildingFlow, theVaultStaysOpenUntilItIsEmpty)
{
    for (const buildingTypes type : {buildingTypes::Well, buildingTypes::Bakers, buildingTypes::Taverna})
        addToVault(type, /*level=*/1);
    PnlBuild& menu = openMenu(BuildMenuCategories::vault_production);
    using enum BuildMenuCategories;
    // After the last building of a page, the vault's first page follows.
    for (const auto& [type, nextPage] :
         {std::pair(buildingTypes::Well, vault_production), {buildingTypes::Bakers, vault}}) {
        menu.GetBuildingItemWithType(type).press();
        waitForPanels();
        press(kConfirm);
        player.update();
        EXPECT_EQ(menu.currentCategory(), nextPage);
        EXPECT_FALSE(menu.isDestroyed());
        waitForPanels();
    }
    EXPECT_THAT(player.errors, IsEmpty());
}

/// A stored garden can take any shape, but only once.
TEST_F(BuildingFlow, theVaultsFirstPageFollowsTheLastStoredGarden)
{
    using enum BuildMenuCategories;
    addToVault(buildingTypes::Gardens_Small_1, /*level=*/1);
    addToVault(buildingTypes::Well, /*level=*/1);
    PnlBuild& menu = openMenu(vault_gardens);  // chooses the garden
    menu.ShowCategory(vault_gardens_small);
    menu.GetBuildingItemWithType(buildingTypes::Gardens_Small_1).press();
    waitForPanels();
    press(kConfirm);
    player.update();
    EXPECT_EQ(menu.currentCategory(), vault);
    EXPECT_THAT(player.errors, IsEmpty());
}

/// A captured house is taken over before it can be placed, from another page of the vault.
TEST_F(BuildingFlow, aCapturedHouseIsOfferedForPlacementOnceItIsTaken)
{
    using enum BuildMenuCategories;
    findInVault(citizen(), addToVault(buildingTypes::House, /*level=*/1))->ItemCategory =
        toInt(ItemCategory::TYPE_CAPTURED_BUILDING);
    client.user.vault.setTransientItems(citizen().transientItems);
    PnlBuild& menu = openMenu(vault_captured_buildings);
    menu.GetBuildingItemWithType(buildingTypes::House).press();
    EXPECT_EQ(menu.currentCategory(), vault_housing);
    player.update();
    menu.GetBuildingItemWithType(buildingTypes::House).press();
    EXPECT_TRUE(desk->canvas.modes.as<PlaceBuildingMode>());
    EXPECT_THAT(player.errors, IsEmpty());
}

/// The vault gives buildings new IDs, by which the client finds the plans of their forts. The client must ask for the
/// plan even if it has just asked for all plans, although it usually pauses between two requests.
TEST_F(BuildingFlow, aFortFromTheVaultHasItsOwnPlan)
{
    for (const buildingTypes type : {buildingTypes::Barracks, buildingTypes::Fort}) {
        CityDefenseSetups_Forts& plan = citizen().forts.emplace_back();
        plan.shardID = -1;  // in the vault
        plan.buildingID = int32_t(addToVault(type));
        const battle::Cell place(isFort(type) ? 20 : 30, 5);
        plan.setupData = battle::writeFortPlan(std::vector{battle::makeFortItem(battle::kLegateItem, place)});
    }
    PnlBuild& menu = openMenu(BuildMenuCategories::vault_military);
    for (const buildingTypes type : {buildingTypes::Barracks, buildingTypes::Fort}) {
        client.user.forts.triggerFortUpdate(world.firstShardID());  // as when a plan is opened
        player.update();
        menu.GetBuildingItemWithType(type).press();
        waitForPanels();
        press(kConfirm);
        player.update();
        const Building placed = findByBuildingTypeList(shard(), type).back();
        const auto* known = client.user.forts.getBuildingFortSetup(world.firstShardID(), placed.buildingID);
        ASSERT_TRUE(known) << nameOf(type);
        EXPECT_EQ(known->setupData, battle::findFort(citizen(), world.firstShardID(), placed.buildingID)->setupData);
        waitForPanels();
    }
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST_F(BuildingFlow, theRingMarksFortsUntilTheirRepairBegins)
{
    world.firstCity().getUserForum(client.user.userID)->set_B1_FortDamaged(30);
    tick();
    const Building forum = *shard().getUserForum(client.user.userID);
    const auto markOfFort = [&] {
        open(forum);
        return ui::Item(ring(), "buttons/IcnFort").value("bubble").toString();
    };
    EXPECT_EQ(markOfFort(), "!");
    desk->canvas.close<PnlBuildingRadialUI>();
    const DateTime now = client.serverClock.getCurrentSystemTime();
    client.user.forts.importFort({.shardID = shard().ShardID,
                                  .buildingID = forum.buildingID,
                                  .repairStartTime = now,
                                  .repairEndTime = now + 1h,
                                  .repairing = true});
    EXPECT_EQ(markOfFort(), "") << "the city's data don't show the repair yet";
}

TEST_F(BuildingFlow, anUpgradeIsStartedAndCancelled)
{
    const IPoint tile(10, 10);
    addBuilding(buildingTypes::Well, tile);
    const int id = shard().tile(tile).building();
    ASSERT_GT(id, 0);
    ShardResources store = storeOnServer();
    for (const Commodities goods : getCombinedDisplayOrder()) store.setCommodity(goods, 1'000'000);
    tick();

    EXPECT_TRUE(orderUpgrade(client, *shard().getBuildingPtr(id)));
    player.update();
    EXPECT_THAT(player.errors, IsEmpty());
    EXPECT_EQ(shard().getBuildingPtr(id)->buildingUpgradeRank(), 2);
    waitForPanels();
    askToCancelUpgrade(desk->canvas, id);
    confirm();
    player.update();
    EXPECT_EQ(shard().getBuildingPtr(id)->buildingUpgradeRank(), 1);
    EXPECT_EQ(world.firstCity().getBuildingPtr(id)->buildingUpgradeRank(), 1);
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST_F(BuildingFlow, aBuildingShowsAPageOfAnotherFamily)
{
    const IPoint forum = shard().findForumXYForUserID(client.user.userID);
    ASSERT_GT(forum.x, 0);

    auto& ways = desk->canvas.to<ui::ways::City>();
    QPointer<QQuickItem> page;
    ui::ways::City::PanelPage& trading = ways.PanelPages.emplace_back();
    trading.function = BuildingPanelFunctions::trade;
    trading.isFor = [](const Building& building) { return isForum(building.Type()); };
    trading.title = Loc::General::key_Trading;
    trading.sprite = "IcnTrade";
    trading.show = [&](const ui::Item& container, IPoint tile) {
        EXPECT_EQ(tile, forum);
        page = &desk->canvas.openIn<BehaviourSubSubPnlServices>(container).fader();
    };
    ways.OpenPanelPage(BuildingPanelFunctions::trade, forum);
    ASSERT_TRUE(page);
    EXPECT_TRUE(page->isVisible());
    ways.OpenPanelForBuilding(forum);  // replaces the panel's page
    EXPECT_TRUE(waitFor([&] { return !page; }));
    EXPECT_EQ(desk->warnings, "");
}

TEST_F(BuildingFlow, missingGoodsLeadToTheWharfThatSellsThem)
{
    ShardResources store = storeOnServer();
    store.setCommodity(Commodities::Wood, 0);
    const IPoint wharfTile(90, 40);
    addWharf(buildingTypes::Wharf_Wood, wharfTile).set_storedCommodities(100 * kTenthsPerUnit);
    tick();

    auto& ways = desk->canvas.to<ui::ways::City>();
    std::vector<IPoint> opened;
    ways.OpenPanelPage = [&](BuildingPanelFunctions page, IPoint tile) {
        if (page == BuildingPanelFunctions::trade) opened.push_back(tile);
    };
    const Building forum = *shard().getUserForum(client.user.userID);
    // The page is a part of a panel; any panel will do.
    auto& page = desk->canvas.openIn<SubPnlUpgrade>(ui::Item(&desk->canvas.open<PnlBuild>().fader()));
    page.UpdateInfo(readUpgradePage(forum, shard(), client.user));
    for (QQuickItem* item : ui::Group(&page.fader(), "itemsGrid").entries())
        if (item->objectName() == "need" + QString::number(toInt(Commodities::Wood))) ui::Button(item).press();
    EXPECT_THAT(opened, ElementsAre(wharfTile));
}

TEST_F(BuildingFlow, theTradePageFollowsTheChosenGoods)
{
    const buildingTypes types[] = {buildingTypes::Wharf_Wood, buildingTypes::Wharf_Stone};
    for (int i = 0; i < 2; ++i) addWharf(types[i], {90 + 5 * i, 40});
    tick();

    const size_t numKnownPlaces = client.things.places.places.size();
    const ui::Item trade = openTrade({90, 40});
    EXPECT_EQ(client.things.places.places.size(), numKnownPlaces) << "a panel only reads the empire's state";
    const ui::BehaviourPanel& panel = *desk->canvas.find<PnlBuildingSelectOptions>();
    const auto picture = [&] { return panel.fader().property("picture").toString().toStdString(); };
    const auto pictureOf = [](buildingTypes type) { return "image://building/" + std::to_string(toInt(type)) + "/"; };
    EXPECT_THAT(picture(), testing::StartsWith(pictureOf(types[0])));
    const int otherIndex = trade.value("selectedIndex").toInt() == 0 ? 1 : 0;
    trade.call("choose", otherIndex);
    EXPECT_THAT(picture(), testing::StartsWith(pictureOf(types[1])));
    EXPECT_TRUE(trade.isShown());
}

TEST_F(BuildingFlow, aSaleBeyondTheTreasurysCapIsConfirmed)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    ShardResources store = storeOnServer();
    store.setCommodity(Commodities::Wood, 60);
    tick();
    const ui::Item trade = openTrade({90, 40});
    const ui::TradeSliderControl slider(trade, "TradeSliderControl");
    for (const bool isFull : {false, true}) {
        setTreasury(isFull);
        slider.SetToValue(20);
        const double woodBefore = store.getCommodity(Commodities::Wood);
        ui::Button(trade, "btnDoTrade").press();
        EXPECT_EQ(desk->canvas.find<ui::BehaviourQuestionPanel>() != nullptr, isFull);
        if (isFull) {
            EXPECT_EQ(store.getCommodity(Commodities::Wood), woodBefore);
            confirm();
        }
        player.update();
        EXPECT_EQ(store.getCommodity(Commodities::Wood), woodBefore - 20);
    }
}

TEST_F(BuildingFlow, nothingCoversTheSliderOfATradeOnAPhone)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    storeOnServer().setCommodity(Commodities::Wood, 60);
    tick();
    const ui::Item trade = openTrade({90, 40});
    trade.set("note", ui::Text("Your commission: +1"));
    const auto area = [&](const char* name) { return desk->canvas.areaOf(ui::Item(trade, name)); };
    const auto isClear = [&] {
        const bool isNoteClear =
            !ui::Item(trade, "txtNote").isShown() || !area("txtNote").intersects(area("btnIncrease"));
        return isNoteClear && area("TradeSliderControl").bottom() <= area("btnDoTrade").top();
    };
    for (const QSize size : {QSize(844, 390), QSize(800, 360)}) {
        desk->view.resize(size);
        ASSERT_TRUE(waitFor([&] { return desk->view.contentItem()->height() == size.height(); }));
        EXPECT_TRUE(waitFor(isClear)) << size.height();
    }
}

/// The player sells wood, and chooses an amount of stone before the answer comes.
TEST_F(BuildingFlow, aLateAnswerKeepsTheAmountOfOtherGoods)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    addWharf(buildingTypes::Wharf_Stone, {95, 40});
    ShardResources store = storeOnServer();
    for (const Commodities goods : {Commodities::Wood, Commodities::Stone}) store.setCommodity(goods, 60);
    tick();
    const ui::Item trade = openTrade({90, 40});
    const ui::TradeSliderControl slider(trade, "TradeSliderControl");
    slider.SetToValue(20);
    ui::Button(trade, "btnDoTrade").press();
    const int otherIndex = trade.value("selectedIndex").toInt() == 0 ? 1 : 0;
    trade.call("choose", otherIndex);
    slider.SetToValue(10);
    player.update();
    EXPECT_EQ(store.getCommodity(Commodities::Wood), 40);
    EXPECT_EQ(slider.TradeValue(), 10);
}

TEST_F(BuildingFlow, aSmallerSaleIsReportedThoughThePageHasClosed)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    ShardResources store = storeOnServer();
    store.setCommodity(Commodities::Wood, 60);
    tick();
    setTreasury(/*isFull=*/false);
    const ui::Item trade = openTrade({90, 40});
    ui::TradeSliderControl(trade, "TradeSliderControl").SetToValue(20);
    store.setCommodity(Commodities::Wood, 10);  // the client doesn't know yet
    ui::Button(trade, "btnDoTrade").press();
    desk->canvas.find<PnlBuildingSelectOptions>()->DestroyPanel();
    player.update();
    EXPECT_EQ(messageText(desk->canvas), fill(Loc::Trade::key_TradedOnly(), {"10", "20"}));
}

/// The wood is gone since the last update of the city.
TEST_F(BuildingFlow, aRefusedTradeIsNotOfferedAgainAtOnce)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    storeOnServer().setCommodity(Commodities::Wood, 60);
    tick();
    setTreasury(/*isFull=*/false);
    const ui::Item trade = openTrade({90, 40});
    ui::TradeSliderControl(trade, "TradeSliderControl").SetToValue(20);
    const ui::Item button(trade, "btnDoTrade");
    EXPECT_EQ(button.value("reason").toString(), "");
    storeOnServer().setCommodity(Commodities::Wood, 0);
    ui::Button(button).press();
    for (int frame = 0; frame < 3; ++frame) player.update();
    EXPECT_EQ(button.value("reason").toString().toStdString(),
              explainRefusal(ErrorCodes::ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_RESOURCES));
}

/// While the player sells stone, another citizen turns the only wharf for stone into one for clay. The page then shows
/// wood, the first goods of its list, but the chosen amount was meant for stone.
TEST_F(BuildingFlow, anAmountIsOnlyMeantForTheChosenGoods)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    ShardResources store = storeOnServer();
    for (const Commodities goods : {Commodities::Wood, Commodities::Stone}) store.setCommodity(goods, 60);
    for (const bool isTreasuryFull : {false, true}) {
        Building wharf = addWharf(buildingTypes::Wharf_Stone, {95, 40});
        tick();
        setTreasury(isTreasuryFull);
        const ui::Item trade = openTrade({95, 40});
        ui::TradeSliderControl(trade, "TradeSliderControl").SetToValue(20);
        if (isTreasuryFull) ui::Button(trade, "btnDoTrade").press();  // a question opens, as coins would be lost
        wharf.set_Type(buildingTypes::Wharf_Clay);
        tick();
        if (isTreasuryFull) confirm();
        else ui::Button(trade, "btnDoTrade").press();
        player.update();
        EXPECT_EQ(store.getCommodity(Commodities::Wood), 60) << isTreasuryFull;
        desk->canvas.find<PnlBuildingSelectOptions>()->DestroyPanel();
    }
    EXPECT_THAT(player.errors, ElementsAre(ErrorCodes::ERROR_CODE_WHARF_TRADE__NOT_A_WHARF));
}

TEST_F(BuildingFlow, anOpenDonationFollowsThePlayersMeans)
{
    client.user.coinBase = 500;
    client.user.relocationFund = 0;
    desk->canvas.open<PnlSuburbMenu>().donateToFund(/*price=*/0, /*leave=*/[] {});
    const ui::Item page(&desk->canvas.find<SubPnlDonate>()->fader());
    const ui::TradeSliderControl slider(page, "TradeSliderControl");
    EXPECT_EQ(slider.TradeValue(), 250) << "nothing comes back, so the first amount is only half the purse";
    slider.SetToValue(300);
    for (const auto& [coins, fund, gift] : {std::tuple(400, 7, 300), {200, 8, 200}}) {
        client.user.coinBase = coins;
        client.user.relocationFund = fund;
        desk->announce(Topic::Balances);
        EXPECT_EQ(page.value("giver").toMap()["stored"].toInt(), coins);
        EXPECT_EQ(page.value("receiver").toMap()["stored"].toInt(), fund);
        EXPECT_EQ(slider.TradeValue(), gift) << "the chosen amount, if the player still has it";
        EXPECT_EQ(page.value("gift").toInt(), gift);
    }
}

/// One tap would otherwise move the whole purse into the fund, from where nothing comes back.
TEST_F(BuildingFlow, aFundWithEnoughAsksForNothing)
{
    client.user.coinBase = 500;
    client.user.relocationFund = 100;
    for (const auto& [price, gift] : {std::pair(150, 50), {100, 0}, {30'000, 250}}) {
        auto& menu = desk->canvas.open<PnlSuburbMenu>();
        menu.donateToFund(price, /*leave=*/[] {});
        const ui::Item page(&desk->canvas.find<SubPnlDonate>()->fader());
        EXPECT_EQ(ui::TradeSliderControl(page, "TradeSliderControl").TradeValue(), gift);
        menu.DestroyPanel();
    }
}

TEST_F(BuildingFlow, aDonationWithoutMeansSaysWhatIsMissing)
{
    desk->canvas.open<PnlSuburbMenu>().donateToFund(/*price=*/0, /*leave=*/[] {});
    const ui::Item page(&desk->canvas.find<SubPnlDonate>()->fader());
    for (const auto& [coins, fund, reason] :
         {std::tuple(500, 0, Loc::General::key_NoTrade()),
          {0, 0, explainRefusal(ErrorCodes::ERROR_CODE_WHARF_TRADE__NOT_ENOUGH_COIN)},
          {500, GameSettings::RELOCATION_FUND_CAP, Loc::General::key_Full()}}) {
        client.user.coinBase = coins;
        client.user.relocationFund = fund;
        desk->announce(Topic::Balances);
        ui::TradeSliderControl(page, "TradeSliderControl").ResetPoint();
        EXPECT_EQ(ui::Item(page, "btnDonate").value("reason").toString().toStdString(), reason);
    }
}

TEST_F(BuildingFlow, aMoveToTheMainlandNeedsPointsAndAnAgreement)
{
    client.game.FeedInHomeShardID = client.game.PlayingShardID;
    client.user.cityData[0].thisShardID = -1;
    client.user.relocationPoints = 0;
    // The page is a part of a panel; any panel will do.
    auto& page = desk->canvas.openIn<SuburbPanelPlanningPermissions>(ui::Item(&desk->canvas.open<PnlBuild>().fader()),
                                                                     /*cityID=*/0, /*region=*/kHomeland);
    const ui::Button confirmButton(&page.fader(), "bigbox/btnConfirm");
    EXPECT_EQ(confirmButton.value("reason").toString().toStdString(),
              explainRefusal(ErrorCodes::ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_RELOCATION_POINTS));

    // With the points the player is asked first, as there is no way back.
    client.game.RealWorldID = 2;
    client.user.relocationPoints = getRelocationPointCostForInitialMigration();
    client.user.Player::explorers.push_back(
        {.ShardID = client.game.FeedInHomeShardID, .State = ExplorerStates::Collect, .EndDate = DateTime::maximum()});
    desk->announce(Topic::Balances);
    confirmButton.press();
    EXPECT_THAT(questionText(desk->canvas), HasSubstr(Loc::EmpireMap::key_CollectorsReturnEmpty()));
    EXPECT_FALSE(client.shards.BlockingShardChange);
    pressAnswer(desk->canvas);
    EXPECT_TRUE(client.shards.BlockingShardChange) << "the move has begun";
}

TEST_F(BuildingFlow, guestsSeeThePriceOfLeavingTheHomeland)
{
    client.user.IsGuestAccount = true;
    desk->canvas.to<ui::ways::Login>().OpenRegisterPanel = [] {};
    auto& page = desk->canvas.openIn<SuburbPanelPlanningPermissions>(ui::Item(&desk->canvas.open<PnlBuild>().fader()),
                                                                     /*cityID=*/0, /*region=*/kInnerEmpire);
    const ui::Item root(&page.fader());
    EXPECT_EQ(ui::Button(root, "bigbox/btnConfirm").value("text").toString().toStdString(),
              Loc::General::key_Register());
    EXPECT_EQ(root.value("fields").toList()[0].toList()[kInnerEmpire].toMap()["state"], "later");  // has a price
}

TEST_F(BuildingFlow, shipsAtSeaNeedRoomInTheWharves)
{
    addWharf(buildingTypes::Wharf_Wood, {90, 40});
    const Shard& city = world.firstCity();
    const int room = int(getWharfRoom(city, Commodities::Wood));
    const int cargo = getCargoSizes(Commodities::Wood);
    ASSERT_GE(room, 2 * cargo);
    const TradeShipment ship{.DestShardID = city.ShardID,
                             .TradeType = EmpireTradeTypes::FromNodeToCity,
                             .CommodityType = Commodities::Wood,
                             .Amount = cargo};
    TradeShipment otherGoods = ship;
    otherGoods.CommodityType = Commodities::Stone;
    TradeShipment toOtherCity = ship;
    ++toOtherCity.DestShardID;
    ImportExportParams order{.commodity = Commodities::Wood, .amount = room};
    EXPECT_EQ(warnOfLackingRoom({otherGoods, toOtherCity}, city, order), "");
    EXPECT_EQ(warnOfLackingRoom({ship, otherGoods}, city, order), fill(Loc::Trade::key_MoreIsAtSea(), {"1"}));
    order.amount -= cargo;
    EXPECT_EQ(warnOfLackingRoom({ship}, city, order), "");
}

TEST_F(BuildingFlow, onlyPlayersWhoCantChangeAWharfLaterAreWarned)
{
    addWharf(buildingTypes::Wharf_Empty, {90, 40});
    ShardResources slot = storeOnServer();
    for (const bool isLeader : {false, true}) {
        slot.set_SR1_Status_IsLeader(isLeader);
        tick();
        desk->canvas.to<ui::ways::City>().OpenPanelPage(BuildingPanelFunctions::resourceSelect, {90, 40});
        const auto* page = desk->canvas.find("SubPnlWharfResourceSelect");
        EXPECT_EQ(page->fader().property("note").toString().isEmpty(), isLeader);
        desk->canvas.find<PnlBuildingSelectOptions>()->DestroyPanel();
    }
}

/// The player is asked first, because all collectors who travel together return, without goods.
TEST_F(BuildingFlow, collectorsAreOnlyCalledBackOnceThePlayerAgrees)
{
    for (Player* record : bothRecords(citizen(), client)) {
        record->explorerHomes.assign(2, world.firstShardID());
        record->explorers = {{.ExplorersID = 5,
                              .UserID = citizen().userID,
                              .ShardID = world.firstShardID(),
                              .State = ExplorerStates::Collect,
                              .CommodityType = Commodities::Wood,
                              .NumExplorers = 2,
                              .StartDate = world.now() - 1h,
                              .EndDate = world.now() + 5h}};
    }
    auto& camp = desk->canvas.open<SubPnlExplorersCamp>(ui::subPanels::track);
    const ui::Item list(&camp.fader(), "pnlTrack");
    list.call("act", 0, "call");
    player.update();
    EXPECT_EQ(citizen().explorers.front().State, ExplorerStates::Collect);
    pressAnswer(desk->canvas);
    player.update();
    EXPECT_EQ(citizen().explorers.front().State, ExplorerStates::Return);
    const void* row = ui::RowsModel::of(list).contents().rows.front().record;
    EXPECT_EQ(static_cast<const CollectorRow*>(row)->task, Loc::EmpireMap::key_CollectorsReturnEmptyFrom());
}

TEST_F(BuildingFlow, placingABuildingClosesTheCoverage)
{
    desk->canvas.open<PnlCoverage>(shard().findForum(map->viewer().player));
    EXPECT_TRUE(desk->canvas.modes.current());
    desk->canvas.modes.begin<PlaceBuildingMode>(*map, buildingTypes::Well);
    EXPECT_FALSE(desk->canvas.find<PnlCoverage>());
    EXPECT_TRUE(map->ghost().isActive());
    // Remains open until the end of the test, to check its destruction.
    desk->canvas.open<PnlCoverage>(shard().findForum(map->viewer().player));
}

/// The player confirms once that stone will be lost, not for each bush, and not again after building something.
TEST_F(BuildingFlow, lossesByClearingScrubAreConfirmedOnce)
{
    Shard& city = world.firstCity();
    const PlayerID owner = city.findPlayer(client.user.userID);
    std::vector<IPoint> bushes;
    constexpr size_t kNumBushes = 5;
    for (const IPoint tile : allTiles()) {
        const bool isOwnGrass = city.getOwnerDataXY(tile) == owner && city.tile(tile).type() == logicType::Grass;
        if (!isOwnGrass || bushes.size() == kNumBushes) continue;
        city.tile(tile).set_type(logicType::Scrub);
        bushes.push_back(tile);
    }
    ShardResources store = storeOnServer();
    const double cap = GetCommodityStorageCap(city, client.user, Commodities::Stone);
    store.setCommodity(Commodities::Wood, 0);
    store.setCommodity(Commodities::Stone, cap);
    tick();
    for (const IPoint tile : bushes) {
        if (tile == bushes[2]) {  // the player has built something and has some room again
            store.setCommodity(Commodities::Stone, cap - 1);
            tick();
        }
        desk->canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForRoadRuinScrub(tile);
        press(kClear);
        EXPECT_EQ(desk->canvas.find<ui::BehaviourQuestionPanel>() != nullptr, tile == bushes.front());
        if (tile == bushes.front()) confirm();
        player.update();
        EXPECT_EQ(world.firstCity().tile(tile).type(), logicType::Grass);
    }
    EXPECT_THAT(player.errors, IsEmpty());
}

/// While the player waits for command points, the buttons around a bush stay open.
TEST_F(BuildingFlow, aSelectedBushCanBeClearedOnceThePointsSuffice)
{
    Shard& city = world.firstCity();
    const IPoint bush = findFreePlace(buildingTypes::House);
    city.tile(bush).set_type(logicType::Scrub);
    const auto clearWith = [&](double points) {
        for (Player* record : bothRecords(citizen(), client)) record->commandPointBase = points;
        tick();
        desk->canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForRoadRuinScrub(bush);
        press(kClear);
        player.update();
        return world.firstCity().tile(bush).type() == logicType::Grass;
    };
    EXPECT_FALSE(clearWith(0));
    EXPECT_TRUE(clearWith(GameSettings::SCRUB_COLLECTION_CP_COST));
}

/// A house from the vault can replace a ruin. If the house is too large for the place, the order is refused, since the
/// player would pay for the clearing and get nothing.
TEST_F(BuildingFlow, aRuinIsOnlyReplacedByAHouseThatFits)
{
    Shard& city = world.firstCity();
    const PlayerID owner = city.findPlayer(client.user.userID);
    const IPoint tile = findFreePlace(buildingTypes::House);
    constexpr int kHovelSize = 3;  // tiles
    addBuilding(buildingTypes::House_Hovel_2, tile);
    // A road beside the hovel leaves no room for a larger house.
    for (int y = 0; y < kHovelSize; ++y) city.tile(tile.x + kHovelSize, tile.y + y).set_type(logicType::Road1);
    Building burnt = *buildingOn(city, tile);
    deleteBuildingLogic(city, tile, kHovelSize, burnt.Type(), Remains::Ruin, owner);
    burnt.Clear();
    tick();
    for (const buildingTypes stored : {buildingTypes::House_Insula_1, buildingTypes::House_Hovel_3}) {
        citizen().transientItems.clear();
        addToVault(stored);
        const double points = client.user.CommandPoints();
        const IPoint anchorOfRuin = tile + IPoint(0, kHovelSize - 1);  // its south-west tile
        desk->canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForRoadRuinScrub(anchorOfRuin);
        press(kReplaceFromVault);
        player.update();
        const bool fits = stored == buildingTypes::House_Hovel_3;
        const bool hasPaid = client.user.CommandPoints() < points - 1;  // clearing costs 5, and points grow slowly
        EXPECT_EQ(hasPaid, fits) << nameOf(stored);
        const auto replacement = buildingOn(city, tile);
        EXPECT_EQ(replacement && replacement->Type() == stored, fits) << nameOf(stored);
        desk->canvas.close<PnlBuildingRadialUI>();
        waitForPanels();
    }
    EXPECT_THAT(player.errors, IsEmpty());
}

/// The first tap collects from all houses, so all stars vanish at once.
TEST_F(BuildingFlow, prestigeIsCollectedOnceForAllHouses)
{
    Shard& city = world.firstCity();
    for (const int x : {10, 14}) addBuilding(buildingTypes::House_Hovel_1, {x, 10});
    auto houses = allWhere(city.getUserBuildings(client.user.userID),
                           [](const Building& building) { return isHouse(building.Type()); });
    ASSERT_FALSE(houses.empty());
    for (Building& house : houses) house.set_B4_StoredPrestige(2 * GameSettings::prestigeMultiplier);
    tick();
    for (const Building& tapped : {houses.front(), houses.back()}) {
        map->collector().collect(anchorOf(tapped), Commodities::Prestige);
        for (const Building& house : houses)
            EXPECT_EQ(map->view().bubbleAt(map->view().bubblePixel(anchorOf(house))), IPoint::minusOne());
    }
    player.update();
    EXPECT_THAT(player.errors, IsEmpty());
    EXPECT_EQ(houses.front().B4_StoredPrestige(), 0);
}

/// If the store has room for a part of the water only, the rest stays in the well. The player is told, as the way costs
/// as many command points as with a full load.
TEST_F(BuildingFlow, aStoreThatTakesOnlyAPartSaysSo)
{
    const IPoint tile = findFreePlace(buildingTypes::Well);
    addBuilding(buildingTypes::Well, tile);
    Shard& city = world.firstCity();
    Building well = *buildingOn(city, tile);
    ShardResources store = storeOnServer();
    const double cap = GetCommodityStorageCap(city, client.user, Commodities::Water);
    const auto isShown = [&](const std::string& text) {
        const QList<QQuickItem*> items = map->view().findChildren<QQuickItem*>();
        return std::ranges::any_of(items, [&](const QQuickItem* item) {
            return item->property("markup").toString().contains(ui::Text(text));
        });
    };
    constexpr int kWaterInWell = 5;
    for (const int room : {10, 3}) {
        well.set_storedCommodities(kWaterInWell * Building::kThousandths);
        store.setCommodity(Commodities::Water, cap - room);
        tick();
        map->collector().collect(tile, /*chosen=*/Commodities::nothing);  // a well has only water
        player.update();
        EXPECT_EQ(isShown(Loc::General::key_StorageFull()), room < kWaterInWell) << room;
        EXPECT_EQ(store.getCommodity(Commodities::Water), cap - room + std::min(room, kWaterInWell));
    }

    // Water from a building of others has a price, which is shown with the few units that the store can take.
    well.set_Player(PlayerID::Nobody);
    well.set_storedCommodities(kWaterInWell * Building::kThousandths);
    store.setCommodity(Commodities::Water, cap - 3);
    tick();
    map->collector().showPriceAt(map->view().bubblePixel(tile));
    EXPECT_TRUE(isShown("+3" + ui::GetRichTextCommodityString(Commodities::Water)));
    EXPECT_THAT(player.errors, IsEmpty());
}

/// When the player enters the city of a new suburb, its huts are still missing. They come with the next update, but
/// aren't reported as new.
TEST_F(BuildingFlow, theHutsOfANewSuburbArentNews)
{
    ASSERT_TRUE(settleBarbarians(world.firstCity(), {10, 10}, /*level=*/1));
    tick();
    EXPECT_EQ(messageText(desk->canvas), "");
}

/// One hut falls while another appears, so that the number of huts stays the same.
TEST_F(BuildingFlow, fallenAndNewHutsAreReported)
{
    Shard& city = world.firstCity();
    const Building forum = *city.getUserForum(client.user.userID);
    const int zone = city.getZone(tileOf(forum));
    const auto raze = [&] {
        const Building hut = getBarbHutsInZone(city, zone).front();
        const IPoint tile = tileOf(hut);
        removeBuilding(city, hut, Remains::Grass);
        return tile;
    };
    const auto nextMessage = [&] {
        desk->canvas.openOnce<ui::BehaviourTooltipFloat>().DeactivateToolTip();  // hides the last message
        tick();
        return messageText(desk->canvas);
    };
    for (const int x : {10, 20, 30}) ASSERT_TRUE(settleBarbarians(city, {x, 10}, /*level=*/1));
    nextMessage();  // about the new huts
    const IPoint razedTile = raze();
    const size_t numLeft = getBarbHutsInZone(city, zone).size();
    EXPECT_EQ(nextMessage(), fill(Loc::Battles::key_HutsLeft(), {std::to_string(numLeft)}));
    raze();
    constexpr int kNewLevel = 4;
    ASSERT_TRUE(settleBarbarians(city, razedTile, kNewLevel));
    EXPECT_EQ(nextMessage(), fill(Loc::Battles::key_BarbariansSettle(), {std::to_string(kNewLevel)}));
}

TEST_F(BuildingFlow, aBlockedRoadSaysWhy)
{
    desk->canvas.modes.begin<DrawRoadsMode>(*map, DrawRoadsMode::Task::Lay);
    desk->canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement();
    const auto ringText = [&] { return ring().value("underTitle").toString().toStdString(); };
    EXPECT_EQ(ringText(), Loc::General::key_BuildRoadHint());
    const IPoint forum = shard().findForumXYForUserID(client.user.userID);
    map->view().moveCamera().jumpTo({worldOf(forum), 1});
    desk->tap(map->view().inWindow(worldOf(forum)));
    EXPECT_EQ(ringText(), explainRefusal(ErrorCodes::ERROR_CODE_MANAGEROAD__CANT_PLACE_THERE));

    CityMapView& view = map->view();
    const auto pixel = [&](int x) { return view.camera().toScreen(worldOf(x, forum.y)); };
    ASSERT_TRUE(view.takesDrag(pixel(forum.x - 6)));
    Q_EMIT view.dragged(pixel(forum.x));
    Q_EMIT view.dropped(pixel(forum.x));
    EXPECT_THAT(ringText(), testing::EndsWith("\n" + Loc::SuburbPanel::key_RoadBlocked()));

    desk->canvas.modes.begin<DrawRoadsMode>(*map, DrawRoadsMode::Task::Lay);
    int foreignX = forum.x;
    while (shard().getOwnerDataXY(foreignX, forum.y) == map->viewer().player) ++foreignX;
    ++foreignX;  // not right at the border
    ASSERT_TRUE(view.takesDrag(pixel(foreignX)));
    EXPECT_EQ(ringText(), Loc::Refusals::key_NOT_PLACED_IN_OWN_ZONE());
}

TEST_F(BuildingFlow, escapeTakesBackOneLineOfRoad)
{
    const IPoint start = offeredPlace(buildingTypes::House);  // three free tiles in both directions
    desk->canvas.modes.begin<DrawRoadsMode>(*map, DrawRoadsMode::Task::Lay);
    desk->canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement();
    CityMapView& view = map->view();
    const auto draw = [&](IPoint from, IPoint to) {
        const auto pixel = [&](IPoint tile) { return view.camera().toScreen(worldOf(tile)); };
        ASSERT_TRUE(view.takesDrag(pixel(from)));
        Q_EMIT view.dragged(pixel(to));
        Q_EMIT view.dropped(pixel(to));
    };
    constexpr int kModeHasEnded = -1;
    const auto numTiles = [&] {
        const auto* mode = desk->canvas.modes.as<DrawRoadsMode>();
        return mode ? mode->roads()->GetNumValidRoadTiles() : kModeHasEnded;
    };
    draw(start, start + IPoint(2, 0));
    draw(start, start + IPoint(0, 2));
    std::vector<int> counts{numTiles()};
    while (counts.back() != kModeHasEnded) {
        desk->press(Qt::Key_Escape);
        counts.push_back(numTiles());
    }
    EXPECT_THAT(counts, ElementsAre(testing::Gt(3), 3, 0, kModeHasEnded));
}

TEST_F(BuildingFlow, aTavernIsOfferedWhereItServesMostHouses)
{
    const Building forum = *shard().getPlayerForum(map->viewer().player);
    map->view().moveCamera().jumpTo({worldOf(tileOf(forum)), 1});
    // Away from the middle of the view, where a tavern would be offered if there were no houses
    const IPoint firstHouse = offeredPlace(buildingTypes::House) + IPoint(-11, 0);
    for (const IPoint offset : {IPoint(0, 0), IPoint(0, 3), IPoint(0, 6)})
        addBuilding(buildingTypes::House_Hovel_1, firstHouse + offset);
    const IPoint firstTavern = offeredPlace(buildingTypes::Taverna);
    EXPECT_EQ(map->ghost().numSuppliedHouses(), 3u);

    addBuilding(buildingTypes::Taverna, firstTavern);
    const IPoint farHouse = firstTavern - IPoint(0, 30);  // out of the first tavern's range
    addBuilding(buildingTypes::House_Hovel_1, farHouse);
    EXPECT_LT(offeredPlace(buildingTypes::Taverna).y, firstTavern.y - 8) << "towards the far house";
}

TEST_F(BuildingFlow, aHouseSaysWhichServicesItLacksAtAPlace)
{
    constexpr auto kHouse = buildingTypes::House_Hovel_7;  // the first level that needs a service
    const IPoint home = findFreePlace(buildingTypes::House);
    addBuilding(kHouse, home);
    addBuilding(buildingTypes::Taverna, findFreePlace(buildingTypes::Taverna));
    const int houseID = shard().tile(home).building();
    const IPoint farAway = home - IPoint(0, 30);  // out of the tavern's range
    Shard& city = world.firstCity();
    for (const IPoint tile : allTiles())  // a road to each place
        if (city.tile(tile).type() == logicType::Grass) city.tile(tile).set_type(logicType::Road1);
    tick();

    const std::string entertainment = getCommodityNameLocalized(Commodities::Entertainment);
    const auto textAt = [&](IPoint place) {
        map->ghost().SetMapPosition(place);
        return desk->canvas.modes.as<BuildingMode>()->ringText({});
    };
    const auto expectWarning = [&] {
        EXPECT_THAT(textAt(farAway), HasSubstr(entertainment + " 0/1"));
        EXPECT_THAT(textAt(home), testing::Not(HasSubstr(entertainment)));
    };
    using enum MoveBuildingMode::Purpose;
    for (const auto purpose : {Move, Upgrade}) {
        desk->canvas.modes.begin<MoveBuildingMode>(*map, houseID, purpose);
        expectWarning();
    }
    desk->canvas.modes.begin<PlaceBuildingMode>(*map, kHouse);  // as from the vault
    expectWarning();
}

/// People also walk on a corner of the barracks, but it joins no road.
TEST_F(BuildingFlow, aWellBesideTheBarracksStillNeedsARoad)
{
    constexpr int kSize = 6;  // of a lawn with room for both
    const auto isGrass = [&](IPoint tile) { return shard().tile(tile).type() == logicType::Grass; };
    const auto tiles = allTiles();
    const IPoint lawn = *std::ranges::find_if(
        tiles, [&](IPoint corner) { return std::ranges::all_of(squareOf(corner, kSize), isGrass); });
    addBuilding(buildingTypes::Barracks, lawn);
    desk->canvas.modes.begin<PlaceBuildingMode>(*map, buildingTypes::Well);
    map->ghost().SetMapPosition(lawn + IPoint(3, 2));
    EXPECT_THAT(desk->canvas.modes.as<BuildingMode>()->ringText({}),
                HasSubstr(Loc::Tooltips::key_SuburbBuildingUIRoadNotificationBody()));
}

TEST_F(BuildingFlow, aWellIsOfferedWhereItCanBeSeen)
{
    const int wellSize = getBuildingSize(buildingTypes::Well);
    const IPoint firstWell = offeredPlace(buildingTypes::Well);
    EXPECT_FALSE(map->view().isHidden(firstWell, wellSize));
    addBuilding(buildingTypes::House_Insula_1, firstWell + IPoint(2, 2));
    ASSERT_TRUE(map->view().isHidden(firstWell, wellSize));
    EXPECT_FALSE(map->view().isHidden(offeredPlace(buildingTypes::Well), wellSize));
}

TEST_F(BuildingFlow, fromAfarOnlyOneOfTwoNeighboursShowsItsTime)
{
    Shard& city = world.firstCity();
    for (const IPoint tile : {IPoint(40, 40), IPoint(46, 40)}) {
        addBuilding(buildingTypes::Well, tile);
        city.getBuildingPtr(city.tile(tile).building())->set_B5_CompletionTime(city.gameTick() + 5h / 1ms);
    }
    tick();
    const auto countTimes = [&](double zoom) {
        map->view().moveCamera().jumpTo({worldOf({43, 40}), zoom});
        clock.now += 1s;
        client.scenes.UpdateFunction();
        return std::ranges::count_if(map->view().findChildren<QQuickItem*>(), [](const QQuickItem* item) {
            const bool isLabel = item->property("fill").isValid();  // not the text in it
            return isLabel && item->isVisible() && item->property("markup").toString().contains("h:");
        });
    };
    EXPECT_TRUE(waitFor([&] { return countTimes(1) == 2; }));
    EXPECT_TRUE(waitFor([&] { return countTimes(0.25) == 1; })) << "they would lie on each other";
}

/// The buttons and texts of the ring must not cover the building, even at the screen's edge.
TEST_F(BuildingFlow, theRingNeverCoversTheBuilding)
{
    for (const buildingTypes type : {buildingTypes::Well, buildingTypes::Stone_Quarry, buildingTypes::Academy}) {
        desk->canvas.modes.begin<PlaceBuildingMode>(*map, type);
        desk->canvas.to<ui::ways::City>().OpenBuildingRadialUI();
        const auto& panel = *desk->canvas.find<PnlBuildingRadialUI>();
        const QRectF window({-1, -1}, QSizeF(1922, 1082));  // with a pixel around it for rounding
        for (const QPointF pixel :
             {QPointF(960, 540), {60, 540}, {1860, 540}, {960, 180}, {960, 1040}, {60, 1040}, {1860, 180}}) {
            map->ghost().followPointer(pixel);
            QTest::qWait(20);  // the ring's parts are moved in the next frame
            const engine::MapCamera& camera = map->view().camera();
            const QRectF area = map->ghost().area();
            const QRectF areaOnScreen =
                QRectF(camera.toScreen(area.topLeft()), camera.toScreen(area.bottomRight())).normalized();
            auto items = ui::Group(ring(), "buttons").entries();
            items << ui::Item(ring(), "heading").get();
            const auto isInWindow = [&](QQuickItem* item) { return window.contains(desk->canvas.areaOf(item)); };
            // On a busy machine the next frame may take longer.
            EXPECT_TRUE(waitFor([&] { return !panel.covers(areaOnScreen) && std::ranges::all_of(items, isInWindow); }))
                << nameOf(type) << " " << pixel.x() << " " << pixel.y();
        }
        desk->canvas.modes.end();
    }
}

}
