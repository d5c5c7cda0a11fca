// The lessons about building, from the first house to a forum of the second level.

#include "base/Find.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/build/BuildMenu.h"
#include "client/city/pages/UpgradePage.h"
#include "client/store/CardCollection.h"
#include "client/world/GameTick.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/texts/FTUE.h"
#include "loc/texts/General.h"
#include "model/actions/Placement.h"
#include "model/actions/Upgrades.h"
#include "model/layer/Directions.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/shard/Tiles.h"
#include "screens/tutorial/Lessons.h"
#include "ui/TabSystem.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"

#include <algorithm>
#include <climits>

using namespace Loc::FTUE;
using enum TutorialStates;
using ui::Item;

namespace {

constexpr const char* kPage = "PnlBuildingSelectOptions";  // of a building

std::string withNumber(const std::string& text, int number)
{
    return fill(text, {HighlightText(std::to_string(number))});
}

/// Returns the page of the build menu with this building of the lessons.
BuildMenuCategories pageOf(buildingTypes type)
{
    const bool isHousing = type == buildingTypes::House || type == buildingTypes::Road;
    return isHousing ? BuildMenuCategories::mainMenu : BuildMenuCategories::production;
}

}

// ---- New buildings

Advice Lessons::TASKBuildAHouse()
{
    if (const auto advice = nextUnread({key_BuildAHouse()})) return *advice;
    return build(buildingTypes::House, "houseIPoint", key_SelectHouse());
}

Advice Lessons::TASKBuildAWell()
{
    const int wood = int(getBuildingWoodCost(buildingTypes::Well));
    if (const auto advice = replaceSpent(Commodities::Wood, wood, key_WeNeedXMoreWoodForWell)) return *advice;
    const bool isFirst = m_state == Build_Well;
    if (const auto advice = nextUnread({worried(isFirst ? key_BuildAWell() : key_BuildSecondWell())})) return *advice;
    return build(buildingTypes::Well, isFirst ? "wellIPoint" : "wellIPoint2", key_SelectWell());
}

Advice Lessons::TASKPlaceRoad()
{
    const int stone = int(getBuildingStoneCost(buildingTypes::Road));
    if (const auto advice = replaceSpent(Commodities::Stone, stone, key_WeNeedXMoreStoneForRoad)) return *advice;
    if (const auto advice =
            nextUnread({worried(key_PlaceRoad1()), key_PlaceRoad2(), worried(key_PlaceRoad3()), key_PlaceRoad4()}))
        return *advice;
    return build(buildingTypes::Road, "roadIPoint", key_SelectRoad());
}

Advice Lessons::TASKBuildAFishFarm()
{
    const int wood = int(getBuildingWoodCost(buildingTypes::FishFarm));
    if (stock(Commodities::Wood) < wood)
        if (const auto advice = clearScrub(Commodities::Wood, wood, key_WeNeedXMoreWoodClearScrubs))
            return nextUnread({worried(key_FishFarmWood1()), key_FishFarmWood2(), key_FishFarmWood3()})
                .value_or(*advice);
    if (const auto advice = nextUnread({pleased(key_BuildFishFarm())})) return *advice;
    return build(buildingTypes::FishFarm, "fishfarmIPoint1", key_SelectFishFarm());
}

Advice Lessons::build(buildingTypes type, const char* placeName, const std::string& text)
{
    if (type != buildingTypes::Road && !hasFreeBuildTeam(*city(), m_client.user))
        return speech(Loc::General::key_BuildTeamsReason());
    const IPoint tile = findBuildingPlace(type, placeName);
    const PlacementErrors error = type == buildingTypes::Road ? testRoadPlacement(*city(), m_client.user, tile)
                                                              : testPlacement(*city(), m_client.user, type, tile);
    // If this tile is suitable, the player has to build there; otherwise any other will do.
    const bool isTileFixed = error == PlacementErrors::NoError;
    Advice advice;
    if (const Item acceptButton = control("PnlBuildingRadialUI", "IcnAccept")) {
        if (m_chosen != type) return leavePlacement();
        // The guide allows only the lesson's tile, so the accept button is unavailable everywhere else.
        const bool isInPlace = !isTileFixed || !acceptButton.value("isUnavailable").toBool();
        advice =
            isInPlace ? pointTo(key_ConfirmThePlace(), acceptButton, Dircs::West) : pointTo(key_PlaceInArea(), tile);
        if (!isInPlace) advice.corner = Dircs::NE;  // away from the buttons around the building
        advice.isAboutPlacing = true;
        advice.isNarrow = isInPlace;  // away from the building itself
    } else if (const Item tab = openMenuAt(type)) {
        const Item card = control("PnlBuild", "card" + QString::number(toInt(type)));
        const bool isProduction = pageOf(type) == BuildMenuCategories::production;
        const std::string textOfTab = isProduction ? key_NowSelectTheProductionSubMenu() : text;
        // The lower right corner of the menu is empty at this rank.
        advice = card ? pointTo(text, card, Dircs::South, Dircs::SE) : pointTo(textOfTab, tab, Dircs::North, Dircs::SE);
    } else {
        advice = pointToCityButton(key_PressBuildMenu(), "btnBuild");
    }
    if (isTileFixed) advice.allowedBuilding = {type, tile};
    return advice;
}

/// Points at the button for building or research. In a low window they are side by side, so the arrow comes from above.
Advice Lessons::pointToCityButton(const std::string& text, const QString& name) const
{
    return pointTo(text, control("PnlShardMap", name), isWindowLow() ? Dircs::South : Dircs::West);
}

/// Returns the tab with this building if the build menu is open. The player opens the menu for the first two buildings;
/// later it opens by itself.
Item Lessons::openMenuAt(buildingTypes type)
{
    const bool opensByItself = m_state != Build_House && m_state != Build_Well;
    if (opensByItself && !m_hasMenuOpened) {
        m_hasMenuOpened = true;
        if (!m_canvas.find("PnlBuild")) m_canvas.to<ui::ways::City>().OpenBuildMenu();
    }
    const int index = indexIn(BuildMenu::firstCategories(), pageOf(type));  // in the order of the tabs
    const ui::TabSystem tabs(control("PnlBuild", "tabs"));
    if (opensByItself && tabs && tabs.selectedIndex() != index) tabs.InvokeTabPress(index);
    return tabs ? tabs.tab(index) : Item();
}

// ---- Goods

Advice Lessons::TASKUnderstandCollectingWater()
{
    const auto house = firstHouse();
    const int needed = house ? getHouseNeed(house->Type(), Commodities::Water) : 0;
    if (stock(Commodities::Water) >= needed) {
        continueTutorial();
        return {};
    }
    return collect(Commodities::Water, needed, pleased(key_AfterConnectingWellAndShowingWater()));
}

/// Asks the player to collect goods until there are enough. While there is nothing to collect, the player is free.
Advice Lessons::collect(Commodities commodity, int needed, const SpokenText& text)
{
    const int owned = stock(commodity);
    const int ownedAtStart = m_stockAtStart.try_emplace(commodity, owned).first->second;
    const buildingTypes maker = commodity == Commodities::Water ? buildingTypes::Well : buildingTypes::FishFarm;
    const BuildingSet connected = calcConnectedProductionBuildings(*m_layers, *city(), *forum());
    std::optional<Building> fullest;
    std::optional<Building> isolated;
    bool isAnyConnected = false;
    for (const Building& building : ownBuildings()) {
        if (building.Type() != maker) continue;
        if (!connected[building.buildingID]) {
            isolated = building;
            continue;
        }
        isAnyConnected = true;
        if (building.storedUnits() > 0 && (!fullest || building.storedCommodities() > fullest->storedCommodities()))
            fullest = building;
    }
    if (isolated && !isAnyConnected) {  // the player has built it elsewhere than the lesson wanted
        Advice advice = speech(Loc::General::key_NoRoadRoute());
        advice.corner = Dircs::NE;  // away from the build menu, which has the road
        advice.shownTile = tileOf(*isolated);
        return advice;
    }
    const bool hasCollected = owned > ownedAtStart;
    Advice advice;
    if (hasCollected)
        advice =
            speech(fill(key_KeepCollectingOnlyXMoreNeeded(), {HighlightText(std::to_string(needed - owned)),
                                                              HighlightText(getCommodityNameLocalized(commodity))}));
    else if (fullest || commodity != Commodities::Water) advice = speech(text);
    else advice = speech(key_AfterConnectingWellButBeforeShowingWater());
    advice.isOneOfMany = hasCollected;
    if (fullest) {
        advice.spot = anchorOf(*fullest);
        advice.isOnGoods = true;
    }
    return advice;
}

/// Asks the player to clear the nearest scrub that can be seen well. Returns none if there is no scrub left.
std::optional<Advice> Lessons::clearScrub(Commodities goods, int needed, TextFunction explainRemaining)
{
    const auto isScrub = [this](IPoint tile) { return typeAt(*city(), tile) == logicType::Scrub; };
    const int owned = stock(goods);
    const int ownedAtStart = m_stockAtStart.try_emplace(goods, owned).first->second;
    std::string text = owned == ownedAtStart ? key_PressScrub() : withNumber(explainRemaining(), needed - owned);
    Advice advice = speech(text);
    advice.isOneOfMany = owned != ownedAtStart;
    const Item spade = control("PnlBuildingRadialUI", "IcnSpade");
    if (spade && isScrub(m_selected)) {
        advice.control = spade;
        advice.arrow = Dircs::West;
        return advice;
    }
    const PlayerID player = city()->findPlayer(m_client.user.userID);
    const IPoint home = tileOf(*forum());
    const auto isBehindTrees = [this](IPoint tile) {
        constexpr int kHeight = 3;  // tiles that a tree covers
        return std::ranges::any_of(squareOf(tile, kHeight),
                                   [this](IPoint front) { return typeAt(*city(), front) == logicType::Wood; });
    };
    const std::vector<IPoint> ownScrub = scrubOf(*city(), player);
    const IPoint* nearest = findNearest(ownScrub, INT_MAX, [&](IPoint tile) {
        constexpr int kCostOutOfSight = 20;
        return getDistance(tile, home) + (isBehindTrees(tile) ? kCostOutOfSight : 0);
    });
    if (!nearest) return {};
    advice.spot = *nearest;
    advice.isFlat = true;
    return advice;
}

/// Asks the player to clear scrub if the goods for a building are lacking. Newcomers own enough for the buildings of
/// the first lessons, but may have spent it on upgrades or other roads.
std::optional<Advice> Lessons::replaceSpent(Commodities goods, int needed, TextFunction explainRemaining)
{
    const int owned = stock(goods);
    if (owned >= needed) return {};
    auto advice = clearScrub(goods, needed, explainRemaining);
    // Even before the first scrub is cleared, the text names the building that lacks goods.
    if (advice) advice->text = withNumber(explainRemaining(), needed - owned);
    return advice;
}

// ---- Upgrades

Advice Lessons::TASKUpgradeHouse()
{
    const auto house = firstHouse();
    if (!house || house->isConstructing(m_client.gameTick.getCurrentGameTick())) return {};
    const std::string requests[] = {key_UpgradeHouseToRank2(), key_UpgradeHouseToRank3(), key_UpgradeHouseToRank4(),
                                    key_UpgradeHouseToRank5()};
    const int level = getHouseLevel(house->Type());
    if (level <= int(std::size(requests)))
        if (const auto advice = nextUnread({requests[level - 1]})) return *advice;
    const auto lacks = [&](Commodities commodity) { return stock(commodity) < getHouseNeed(house->Type(), commodity); };
    const bool lacksWater = lacks(Commodities::Water);
    const bool lacksFish = lacks(Commodities::Fish);
    if (lacksWater || lacksFish) {
        std::string text = lacksWater ? key_NotifyNeedOfWaterForHouse() : key_NotifyNeedOfFishForHouse();
        if (lacksWater && lacksFish) text = key_NotifyNeedOfWaterAndFishForHouse();
        const Commodities missing = lacksWater ? Commodities::Water : Commodities::Fish;
        if (const auto advice = showShortage(*house, missing, key_GoIntoHouseUpgrade(), worried(text))) return *advice;
    }
    // If both were missing, the player already knows that fish is needed, so the text for fish is shorter.
    const bool lackedBoth = m_read.contains(key_NotifyNeedOfWaterAndFishForHouse());
    for (const auto& [commodity, text] :
         {std::pair(Commodities::Water, key_WeNeedXMoreWaterFromWell2()),
          std::pair(Commodities::Fish,
                    lackedBoth ? key_WeNeedXMoreFishFromFishmongers() : key_WeNeedXMoreFishFromFishmongers2())}) {
        const int needed = getHouseNeed(house->Type(), commodity);
        const int owned = stock(commodity);
        if (owned < needed) return collect(commodity, needed, withNumber(text, needed - owned));
    }
    m_stockAtStart.clear();
    if (!hasFreeBuildTeam(*city(), m_client.user)) return speech(Loc::General::key_BuildTeamsReason());
    return upgrade(*house, key_GoIntoHouseUpgrade());
}

Advice Lessons::TASKUpgradeForum()
{
    const Building forum = *this->forum();
    if (forum.isConstructing(m_client.gameTick.getCurrentGameTick())) return finishByCard(forum);
    for (const BuildingCost& cost : getUpgradePrice(*city(), m_client.user, forum)) {
        if (canPay(*city(), m_client.user, {&cost, 1})) continue;
        if (cost.commodity == Commodities::Wood) {
            if (const auto advice = showShortage(forum, Commodities::Wood, key_GoIntoForumUpgrade(),
                                                 worried(key_NotifyNeedOfMoreWoodForForum())))
                return *advice;
            if (const auto advice =
                    clearScrub(Commodities::Wood, cost.amount, key_WereGonnaNeedXMoreWoodToUpgradeTheForumCollect))
                return *advice;
        }
        // The player has cancelled the upgrade and spent what it returned.
        return speech(explainSource(cost.commodity));
    }
    if (!hasFreeBuildTeam(*city(), m_client.user)) return speech(Loc::General::key_BuildTeamsReason());
    return upgrade(forum, key_GoIntoForumUpgrade());
}

bool Lessons::isOnPageOf(const Building& building) const
{
    return m_canvas.find(kPage) && m_selected == tileOf(building);
}

/// Leads the player to the building's page, and there to the upgrade button.
Advice Lessons::upgrade(const Building& building, const std::string& text)
{
    const IPoint tile = tileOf(building);
    if (isOnPageOf(building)) {
        Advice advice = pointTo(key_PressUpgradeButton(), control(kPage, "btnUpgrade"), Dircs::West, Dircs::SW);
        advice.keepVisible = control(kPage, "itemsGrid");
        return advice;
    }
    if (!m_isReading) closePanel(kPage);  // the page of another building
    const Item button = control("PnlBuildingRadialUI", "IcnUpgrade");
    if (!button || m_selected != tile) return pointTo(text, centreOf(building));
    Advice advice = pointTo(text, button, Dircs::West);
    // The heading names the building and its level. In a low window it is near the lower edge.
    advice.keepVisible = control("PnlBuildingRadialUI", "heading");
    if (isWindowLow()) {
        advice.corner = Dircs::SW;
        advice.isNarrow = true;
    }
    return advice;
}

/// Shows on the building's page which goods are missing, once in each state of the tutorial.
std::optional<Advice> Lessons::showShortage(const Building& building, Commodities missing,
                                            const std::string& upgradeText, const SpokenText& text)
{
    const std::string shortageMark = "shortage";  // stands in the list of texts that the player has read
    if (m_read.contains(shortageMark)) return {};
    if (!isOnPageOf(building)) return upgrade(building, upgradeText);
    const Item missingGoods = control(kPage, "need" + QString::number(toInt(missing)));
    if (!missingGoods) return Advice();  // another view of the page is open
    Advice advice = pointTo(text, missingGoods, Dircs::North);
    advice.keepVisible = control(kPage, "info");  // the effects of the next level
    advice.isNarrow = true;                       // other goods beside this one may be missing, too
    advice.button = Loc::General::key_Ok();
    advice.buttonAction = [this, shortageMark, text = text.text] {
        m_read.insert(shortageMark);
        m_read.insert(text);
        closePages();
    };
    return advice;
}

/// Asks the player to finish the construction with a card, which is a gift of the tutorial. Without the card the player
/// waits and is free.
Advice Lessons::finishByCard(const Building& building)
{
    constexpr Cards kCard = GameSettings::Tutorial_BuildCompleteCard;
    if (!building.isConstructing(m_client.gameTick.getCurrentGameTick()) ||
        m_client.cardCollection.GetCardCount(kCard) < 1)
        return {};
    if (const Item play = control("BehaviourCardInformationPanel", "btnPlayCard")) {
        // In a low window the guide fits beside the card, which names the time, if the arrow stands between them.
        const Dircs arrow = isWindowLow() ? Dircs::East : Dircs::West;
        Advice advice = pointTo(pleased(key_PlayAvailableCard()), play, arrow, Dircs::SE);
        advice.keepVisible = control("BehaviourCardInformationPanel", "bCard");
        advice.isNarrow = isWindowLow();
        return advice;
    }
    if (!isOnPageOf(building)) return upgrade(building, key_TellAboutUsingCardToSpeedUp());
    if (const Item heldCard = control(kPage, "heldCard" + QString::number(toInt(kCard))))
        return pointTo(pleased(key_PlayAvailableCard()), heldCard, Dircs::West, Dircs::SE);
    const Item cards = control(kPage, "btnUpgradeCards");
    return cards ? pointTo(key_TellAboutUsingCardToSpeedUp(), cards, Dircs::West) : Advice();
}

// ---- Research and workers

Advice Lessons::TASKResearchFishStorage()
{
    if (const auto advice = nextUnread({key_ResearchFish()})) return *advice;
    constexpr const char* kPanel = "BehaviourPnlResearch";
    if (!m_canvas.find(kPanel)) return pointToCityButton(key_OpenResearchPanel(), "btnResearch");
    if (const Item list = control(kPanel, "btnClickToResearch"))
        return pointTo(key_OpenResearchList(), list, Dircs::South, Dircs::SW);  // away from the research points
    const Item research = control(kPanel, "research" + QString::number(toInt(Researches::Fish_Warehouse_storage)));
    Advice advice = research ? pointTo(key_PressFishResearch(), research, Dircs::North)
                             : pointTo(key_PressFishResearch(), control(kPanel, "tab0"), Dircs::North);
    advice.keepVisible = control(kPanel, "imgResearchPointsContainer");
    return advice;
}

Advice Lessons::TASKLearnAboutForumAndWorkers()
{
    const std::string workers = key_NotifyNeedOfWorkersForFishFarm();
    if (auto advice = nextUnread({worried(workers), key_HowToGetMoreWorkers()})) {
        advice->shownTile =
            advice->text == workers ? findBuildingPlace(buildingTypes::FishFarm, "fishfarmIPoint2") : tileOf(*forum());
        return *advice;
    }
    continueTutorial();
    return {};
}
