#include "screens/city/PnlBuildingSelectOptions.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/ValueAt.h"
#include "client/Act.h"
#include "client/Guide.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/HomeBarracks.h"
#include "client/city/build/BuildingRing.h"
#include "client/city/build/BuildingStateTimer.h"
#include "client/world/Game.h"
#include "client/world/GameTick.h"
#include "engine/AudioManager.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/BuildingAction.h"
#include "model/actions/MoveBuilding.h"
#include "model/actions/Upgrades.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Docks.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "screens/city/BehaviourSubSubPnlServices.h"
#include "screens/city/BuildingOrders.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlCoverage.h"
#include "screens/city/SubPnlForumResources.h"
#include "screens/city/SubPnlInfo.h"
#include "screens/city/SubPnlUpgrade.h"
#include "ui/Dialogs.h"
#include "ui/GoToLegion.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Store.h"

#include <algorithm>

using namespace Loc::General;
namespace Tips = Loc::Tooltips;

namespace {

constexpr auto kButtonTimeoutTime = 1.3s;  // until a building can be switched on or off again

/// Returns the next level of a building of the whole city, which is upgraded by donations on its own page; 0 for
/// others.
int nextLevelByDonations(const Building& building)
{
    return isBuildingDonationUpgradeable(building.Type()) ? building.buildingUpgradeRank() + 1 : 0;
}

std::string vaultText()
{
    return Tips::key_SuburbBuildingUIVaultButtonTitle() + " " +
           ui::amountWithIcon(Commodities::fakeCommandPoints, GameSettings::BUILDING_VAULT_COST);
}

std::string headingOf(const BuildingPage& page, const Building& building)
{
    if (page.type != buildingTypes::Docks) return page.name;
    const std::string dock = GetDockNameString(getDockTarget(building) - 1);  // the names are counted from 0
    return dock.empty() ? page.name : dock;
}

/// The order to switch a building off, or on again.
BuildingActionParams requestToSwitch(const Building& building)
{
    return {.buildingID = building.buildingID,
            .action = building.turnedOn() ? BuildingActions::TurnOff : BuildingActions::TurnOn};
}

}

void PnlBuildingSelectOptions::Init(IPoint tile, BuildingPanelFunctions page)
{
    setUpButtons();
    SetBuilding(tile, page);
    tick();
    every(1s, [this] { tick(); });
}

void PnlBuildingSelectOptions::Init(buildingTypes type, int level)
{
    m_offered.resize(ShardLayout::kBuildingSize);
    Building building(m_offered);
    const Shard* shard = this->shard();
    initBuilding(building, type, /*position=*/{}, growsByType(type) ? 0 : std::max(1, level),
                 shard ? shard->findPlayer(client.user.userID) : PlayerID::Nobody);
    building.set_B1_GotRoadRoute(true);  // the figures are those of a building in full use
    setUpButtons();
    refresh();
}

void PnlBuildingSelectOptions::setUpButtons()
{
    m_vault.setHint(vaultText(), Tips::key_SuburbBuildingUIVaultButtonBody());
    m_vault.onClick([this] { askToVault(canvas, m_buildingID); });
    m_cancelUpgrade.setText(key_CancelUpgrade());
    m_cancelUpgrade.onClick([this] { askToCancelUpgrade(canvas, m_buildingID); });
    m_coverage.onClick([this] { viewCoverage(); });
    m_cards.setHint(Tips::key_SuburbBuildingUICardsButtonTitle(), Tips::key_SuburbBuildingUICardsButtonBody());
    m_cards.onClick([this] { openCards(); });
    m_locate.setText(Tips::key_FortUILocateLegionTitle());
    m_locate.setHint(Tips::key_FortUILocateLegionBody());
    m_locate.onClick([this] {
        const Legion* legion = this->legion();
        if (legion && ui::GoToLegion(canvas, legion->legionID)) FadeAwayAndDestroyPanel();
    });
    m_return.setText(Tips::key_LegionUIGoHomeTitle());
    m_return.setHint(Tips::key_LegionUIGoHomeBody());
    m_return.onClick([this] {
        if (const Legion* legion = this->legion()) ui::BringLegionHome(*this, legion->legionID);
    });
    m_glory.setText(key_StoredGlory());
    m_glory.onClick([this] { openGlory(); });
    m_onOff.onClick([this] { switchOnOff(); });
    m_upgradeNow.onSilentClick([this] { upgradeNow(); });
    m_goToResearch.setText(key_Research());
    m_goToResearch.onClick([this] {
        closeForOtherPanel();
        canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory(m_upgradePage.research);
    });

    onChange({Topic::City, Topic::Cities, Topic::Balances, Topic::Research, Topic::Cards, Topic::Legions},
             [this] { refresh(); });
}

void PnlBuildingSelectOptions::SetBuilding(IPoint tile, BuildingPanelFunctions page)
{
    const auto building = client.shards.buildingAt(tile);
    m_buildingID = building ? building->buildingID : 0;
    m_tile = tile;
    canvas.closeIn(m_pageMore);
    m_tab = 0;
    ShouldShowBackButton(false);
    showPage(page);
}

void PnlBuildingSelectOptions::switchTo(IPoint tile)
{
    const auto building = client.shards.buildingAt(tile);
    if (!building) return;
    m_buildingID = building->buildingID;
    m_tile = tile;
    refresh();
}

void PnlBuildingSelectOptions::openLinked(IPoint tile, BuildingPanelFunctions page)
{
    const IPoint from = m_tile;
    SetBuilding(tile, page);
    SetBackButtonListener([this, from] {
        canvas.to<ui::ways::City>().LookAt(from);
        SetBuilding(from);
    });
}

const Shard* PnlBuildingSelectOptions::shard() const { return client.shards.playingShard(); }

std::optional<const Building> PnlBuildingSelectOptions::building() const
{
    if (!shard()) return {};
    if (isFromMenu()) return Building(const_cast<Bytes&>(m_offered));  // only read, as the result is const
    return client.shards.building(m_buildingID);
}

void PnlBuildingSelectOptions::refresh()
{
    const auto building = this->building();
    if (isPanelClosing()) return;
    if (!building) return FadeAwayAndDestroyPanel();  // destroyed, or moved to the vault
    const std::vector<BuildingCondition> formerConditions = m_page.conditions;
    m_page = readBuildingPage(*building, *shard(), client.user, client.things.places.stateOf(shard()->ShardID).glory,
                              client.gameTick.getCurrentGameTick());
    if (const CityMap* map = CityMap::of(canvas);
        map && m_page.type == buildingTypes::PaxRomana && !ShardIdentifier::isFeedInShard(shard()->ShardID))
        m_page.pictureState = map->viewer().paxRomanaStatue;
    m_upgradePage =
        isFromMenu() ? UpgradePage()
                     : readUpgradePage(*building, *shard(), client.user, client.deeds.storeIn(payingCityOf(*shard())));
    if (isUpgradeOver()) {  // shown at once, although only the city's next update confirms it
        m_upgradePage.seconds = 0;
        m_upgradePage.canCancel = false;
    }
    if (isFromMenu()) {
        m_page.isOwn = false;
        m_page.conditions.clear();
    }
    heading.setText(headingOf(m_page, *building));
    if (formerConditions != m_page.conditions) showConditions();
    root.set("level", m_page.level > 0 ? levelText(m_page.level) : Text());
    root.set("information", m_page.information);

    const bool hasUpgrade = m_upgradePage.state != UpgradePage::NotUpgradeable;
    const std::vector<const ui::ways::City::PanelPage*> pages = addedPages();
    // A building of the city's centre that isn't built yet has no figures, only a page for donations.
    const bool isBlank = m_page.stats.empty() && !hasUpgrade && !pages.empty();
    if (isBlank && m_tab == 0) return showTab(1);
    const bool mayHaveOwnTab = pages.empty() && !isFromMenu();
    const std::vector<HouseService> services =
        mayHaveOwnTab && isHouse(m_page.type) ? readHouseServices(*building, *shard()) : std::vector<HouseService>();
    const bool hasStore = mayHaveOwnTab && isForum(m_page.type);
    root.set("hasUpgrade", hasUpgrade);
    if (!m_openAddedPage) showFigures(*building);
    followOpenPage(pages);
    showTabs(!isBlank, hasStore, services, pages);
    if (!services.empty() && m_pageMore.isShown()) {
        auto* page = canvas.find<BehaviourSubSubPnlServices>();
        if (!page) page = &canvas.openIn<BehaviourSubSubPnlServices>(m_pageMore);
        page->UpdateValues(services);
    }
    if (hasStore && m_pageMore.isShown()) {
        auto* store = canvas.find<SubPnlForumResources>();
        if (!store) store = &canvas.openIn<SubPnlForumResources>(m_pageMore);
        store->updateLocalInfo(*building, *shard());
    }
    if (!m_openAddedPage) showButtons();
    // Last, as the picture is drawn for the room that is left.
    root.set("picture", "image://" + ui::pictureOfBuilding(m_page.type, m_page.rank, m_page.pictureState));
}

std::vector<const ui::ways::City::PanelPage*> PnlBuildingSelectOptions::addedPages() const
{
    std::vector<const ui::ways::City::PanelPage*> pages;
    const auto building = this->building();
    if (isFromMenu() || !building) return pages;
    for (const auto& page : canvas.to<ui::ways::City>().PanelPages)
        if (page.isFor(*building)) pages.push_back(&page);
    return pages;
}

const ui::ways::City::PanelPage* PnlBuildingSelectOptions::addedPage(int tab) const
{
    return valueAt(addedPages(), tab - 1);
}

/// Shows a tab for the figures, if there are any, and one for each further page. The figures alone need no tab.
void PnlBuildingSelectOptions::showTabs(bool hasFigures, bool hasStore, const std::vector<HouseService>& services,
                                        const std::vector<const ui::ways::City::PanelPage*>& pages)
{
    const int first = hasFigures ? 0 : 1;
    std::vector<ui::TabSystem::Entry> tabs;
    const auto add = [&](const Text& title, const Text& sprite, int numMissing = 0) {
        tabs.push_back({.text = title,
                        .action = [this, tab = first + int(tabs.size())] { showTab(tab); },
                        .sprite = sprite,
                        .bubble = ui::bubbleText(numMissing)});
    };
    if (hasFigures) add(Tips::key_SuburbBuildingUIInfoButtonTitle(), "IcnInfo");
    if (hasStore) add(Tips::key_ForumUIStorageButtonTitle(), "IcnResourceSelect");
    if (!services.empty())
        add(Tips::key_HousingUIServicesButtonTitle(), "IcnServices",
            m_page.isOwn ? std::ranges::count_if(services, &HouseService::isMissing) : 0);
    for (const auto* page : pages) add(page->title(), page->sprite);
    if (hasFigures && tabs.size() == 1) tabs.clear();
    m_tabs.Setup(tabs);
    m_tabs.SetTabPressed(m_tab - first);
}

/// Returns whether the upgrade under way is over, by the running clock: the city's next update has yet to confirm it.
bool PnlBuildingSelectOptions::isUpgradeOver() const
{
    return m_upgradePage.state == UpgradePage::UnderWay &&
           m_upgradePage.endOfWork + kScaffoldingDelay < client.gameTick.getCurrentGameTick();
}

/// Called once a second for the countdowns.
void PnlBuildingSelectOptions::tick()
{
    if (m_page.hasClocks || (m_upgradePage.seconds > 0 && isUpgradeOver())) refresh();
    if (const auto building = this->building()) {
        const int64_t now = client.gameTick.getCurrentGameTick();
        if (auto* upgrade = canvas.find<SubPnlUpgrade>()) upgrade->showRemaining(now);
        const int64_t seconds = GetTimeTillBuildingDemotion(*building, *shard(), now);
        m_demotion.setText(
            seconds > 0 ? fill(key_DestroyedByBarbariansIn(), {FormatTimeFromSeconds(seconds, kInSentence)}) : "");
    }
}

void PnlBuildingSelectOptions::showConditions()
{
    QVariantList rows;
    for (const BuildingCondition& condition : m_page.conditions) rows << ui::valuesOf(condition);
    root.set("conditions", rows);
}

/// Shows what the building makes and what its next level takes.
void PnlBuildingSelectOptions::showFigures(const Building& building)
{
    if (!m_hasFigures) {
        m_hasFigures = true;
        canvas.openIn<SubPnlInfo>(m_info);
        canvas.openIn<SubPnlUpgrade>(m_upgrade);
    }
    if (auto* info = canvas.find<SubPnlInfo>())
        info->UpdateInfo(m_page.stats,
                         m_upgradePage.nextLevel > 0 ? m_upgradePage.nextLevel : nextLevelByDonations(building));
    if (auto* upgrade = canvas.find<SubPnlUpgrade>(); upgrade && m_upgradePage.state != UpgradePage::NotUpgradeable) {
        upgrade->UpdateInfo(m_upgradePage);
        upgrade->showRemaining(client.gameTick.getCurrentGameTick());
    }
}

void PnlBuildingSelectOptions::showButtons()
{
    const auto building = *this->building();
    const buildingTypes type = m_page.type;
    const bool isService = isServiceBuilding(type);
    const bool isOn = building.turnedOn();

    m_onOff.show(m_page.isOwn && doesBuildingNeedAWorker(type) && ShardIdentifier::isPlayerShard(shard()->ShardID));
    m_onOff.setSprite(isOn ? "IcnOff" : "IcnOn");
    m_onOff.setText(isOn ? Tips::key_SuburbBuildingUISleepButtonTitle() : Tips::key_SuburbBuildingUIWakeButtonTitle());
    m_onOff.setHint(isOn ? Tips::key_SuburbBuildingUISleepButtonBody() : Tips::key_SuburbBuildingUIWakeButtonBody());
    m_onOff.setSent(client.deeds.isOnItsWay<BuildingAction>(requestToSwitch(building)));
    m_onOff.enable(m_canSwitch);
    m_vault.show(m_page.isOwn && buildingCanBeDeleted(type) && ShardIdentifier::isPlayerShard(shard()->ShardID));
    const std::string reason = whyNotToVault(building, *shard(), client.gameTick.getCurrentGameTick());
    m_vault.enable(reason.empty());
    m_vault.set("reasonInHint", reason);
    const bool blocksLegions = hasBlockingRadius(type);
    m_coverage.show(!isFromMenu() && (isHouse(type) || isService || blocksLegions));
    m_coverage.enable(!isService || building.isBuildingWorking());
    const auto* obstacle = findIn(m_page.conditions, false, &BuildingCondition::isMet);
    const bool isIdle = isService && !building.isBuildingWorking() && obstacle;
    m_coverage.set("reasonInHint", isIdle ? obstacle->help : Text());
    const std::string coverageTitle =
        blocksLegions ? Tips::key_FortUIBlockingRadiusTitle() : Tips::key_SuburbBuildingUICoverageButtonTitle();
    m_coverage.setHint(coverageTitle, blocksLegions ? Tips::key_FortUIBlockingRadiusBody()
                                                    : Tips::key_SuburbBuildingUICoverageButtonBody());
    const bool isStanding = !isFromMenu() && !m_page.isClosed;
    const bool takesCards = !IsStoneCircle(type) && !isWharf(type) && type != buildingTypes::ExitArch;
    m_cards.show(isStanding && takesCards && canvas.to<ui::ways::Store>().OpenCardsPanel);

    const Legion* legion = this->legion();
    const auto marker = legion ? findMarker(*shard(), *legion) : std::nullopt;
    // Beside the buttons of a legion there is no room for texts.
    m_vault.setText(legion ? "" : vaultText());
    m_coverage.setText(legion ? "" : coverageTitle);
    m_cards.setText(legion ? "" : Tips::key_SuburbBuildingUICardsButtonTitle());
    m_locate.show(legion);
    const bool hasJustComeIn = legion && legion->currentShard == shard()->ShardID && !marker;
    const bool isAtHome = marker && IsLegionEPTRAtHomeBuilding(*shard(), *marker);
    m_return.show(legion && !hasJustComeIn && !isAtHome);
    const std::string refusalToReturn = legion ? ui::whyNotToBarracks(canvas, *legion) : "";
    m_return.enable(refusalToReturn.empty());
    m_return.set("reasonInHint", refusalToReturn);
    m_glory.show(isStanding && canvas.to<ui::ways::Politics>().OpenGloryPerDayPanel &&
                 type == buildingTypes::Vavurod_column);

    using enum UpgradePage::State;
    const auto state = m_upgradePage.state;
    m_upgradeNow.show(state == Possible || state == GoodsMissing || state == NoBuildTeams || state == UnderAttack);
    m_upgradeNow.setSent(isUpgradeOnItsWay(client, building));
    m_upgradeNow.enable(state == Possible);
    m_upgradeNow.setText(fill(key_PageRaise(), {std::to_string(m_upgradePage.nextLevel)}));
    m_cancelUpgrade.show(state == UnderWay && m_upgradePage.canCancel);
    m_cancelUpgrade.setSent(client.deeds.isOnItsWay<MoveBuilding>(MoveBuilding::orderToCancel(building)));
    m_goToResearch.show(state == ResearchRequired && canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory);
    m_goToResearch.enable(m_upgradePage.rankNeeded == 0);
}

/// Pages can appear or disappear while the panel is open, such as a wharf's trade page. Keeps the tab with the page on
/// show.
void PnlBuildingSelectOptions::followOpenPage(const std::vector<const ui::ways::City::PanelPage*>& pages)
{
    if (!m_openAddedPage || valueAt(pages, m_tab - 1) == m_openAddedPage) return;
    const int page = indexIn(pages, m_openAddedPage);
    if (page < 0) return showTab(0);
    m_tab = page + 1;
}

void PnlBuildingSelectOptions::showTab(int tab)
{
    const bool isOtherTab = setIfDifferent(m_tab, tab);
    root.set("showsFigures", tab == 0);
    const auto* page = addedPage(tab);
    m_openAddedPage = page;
    root.set("hasButtons", !page);  // these pages have buttons of their own
    refresh();                      // before the page is created, as its layout depends on the room that is left
    if (page && isOtherTab) {
        canvas.closeIn(m_pageMore);
        page->show(m_pageMore, m_tile);
    }
}

void PnlBuildingSelectOptions::showPage(BuildingPanelFunctions function)
{
    const int page = indexIn(addedPages(), function, &ui::ways::City::PanelPage::function);
    if (page >= 0) return showTab(page + 1);
    if (function == BuildingPanelFunctions::resourceSelect) return showMore();
    showTab(0);
    if (function == BuildingPanelFunctions::info) return;
    m_upgrade.punch(0.02);  // points out the upgrade, which shares the first tab with the figures
    if (const auto building = this->building())
        client.guide().happened(GuideEvent::UpgradePageShown, tileOf(*building));
}

void PnlBuildingSelectOptions::upgradeNow()
{
    const auto building = this->building();
    if (!building) return;
    if (needsNewPlace(building->Type())) {
        const auto startMove = [&canvas = canvas, id = m_buildingID, back = reopener()] {
            startMoveToLargerPlot(canvas, id, back);
        };
        return FadeAwayAndDestroyPanel({}, startMove);
    }
    if (!orderUpgrade(client, *building, lifetime, [this] { refresh(); })) return;
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::UpgradeStarted);
    showButtons();
    client.guide().happened(GuideEvent::UpgradeStarted, tileOf(*building));
}

void PnlBuildingSelectOptions::switchOnOff()
{
    const auto building = this->building();
    if (!building || !m_canSwitch) return;
    const BuildingActionParams request = requestToSwitch(*building);
    if (request.action == BuildingActions::TurnOn && lacksWorkerSlot(client, building->Type()))
        ui::ShowNote(canvas, Tips::key_SuburbBuildingUIPermitNotificationBody(), ui::NotePlace::Bottom);
    m_canSwitch = false;
    m_onOff.after(kButtonTimeoutTime, [this] {
        m_canSwitch = true;
        refresh();
    });
    client.act<BuildingAction>(request, lifetime, [this](const auto&) { refresh(); });
    showButtons();
}

/// Marks on the map what the building reaches; this panel opens again afterwards.
void PnlBuildingSelectOptions::viewCoverage()
{
    const int id = m_buildingID;
    FadeAwayAndDestroyPanel({}, [&canvas = canvas, id] { canvas.openAnew<PnlCoverage>(id); });
}

ui::Action PnlBuildingSelectOptions::closeForOtherPanel()
{
    openingOtherPanel = true;
    FadeAwayAndDestroyPanel();
    return reopener();
}

/// Returns an action that opens this panel again.
ui::Action PnlBuildingSelectOptions::reopener() const
{
    const auto building = this->building();
    if (!building) return [] {};
    const auto& city = canvas.to<ui::ways::City>();
    if (isFromMenu())
        return [&city, type = building->Type(), level = building->buildingUpgradeRank()] {
            city.OpenBuildingTypeInfo(type, level);
        };
    return [&city, &client = client, id = m_buildingID] {  // the building may have moved since
        if (const auto sameBuilding = client.shards.building(id)) city.OpenPanelForBuilding(tileOf(*sameBuilding));
    };
}

/// Returns the legion of these barracks; nullptr for other buildings and other players.
const Legion* PnlBuildingSelectOptions::legion() const
{
    const auto building = this->building();
    return m_page.isOwn && building ? findLegion(client.user, legionIn(*building)) : nullptr;
}

void PnlBuildingSelectOptions::openCards()
{
    const bool isTown = ShardIdentifier::isResourceShard(shard()->ShardID);
    canvas.to<ui::ways::Store>().OpenCardsPanel(isTown ? CardCategories::ProductionRates : CardCategories::Building,
                                                closeForOtherPanel(), /*onExit=*/[] {});
}

void PnlBuildingSelectOptions::openGlory()
{
    canvas.to<ui::ways::Politics>().OpenGloryPerDayPanel(closeForOtherPanel(), /*onExit=*/[] {});
}
