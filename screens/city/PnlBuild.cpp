#include "screens/city/PnlBuild.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "base/Texts.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/Guide.h"
#include "client/city/ShardHandling.h"
#include "client/empire/EmpireVillages.h"
#include "client/hud/MapButtons.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/BuildingTexts.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/BuildingCategories.h"
#include "loc/texts/BuildingsInfo.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "model/actions/ManageCapturedBuildings.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/city/BuildingOrders.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/map/CityMapView.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/DrawRoadsMode.h"
#include "screens/city/modes/PlaceBuildingMode.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/IconNames.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Profile.h"

#include <QColor>

#include <algorithm>
#include <utility>

using enum PlacementState;
using Categories = BuildMenuCategories;
using namespace Loc::General;

namespace {

constexpr double kAboveMenu = 0.42;  // the part of the view's height that the menu leaves free

std::string priceOf(const BuildingItemData& entry)
{
    std::string price;
    for (const BuildingNeed& need : entry.resourcesRequired) {
        const std::string goods = ui::amountWithIcon(need.commodity, need.needed);
        addPart(price, "  ", need.isMissing() ? ui::inRed(goods) : goods);
    }
    return price;
}

/// Returns the level of a stored building, or the effect of a larger garden compared with a small one in its agreed
/// form, "X4", though other panels write "x4".
std::string badgeOf(const BuildingItemData& entry)
{
    using enum buildingTypes;
    if (entry.transientID >= 0) return entry.level > 0 && entry.type != Fort ? levelText(entry.level) : "";
    if (isBetween(entry.type, Shrine_2, Shrine_8)) return Loc::BuildingsInfo::key_FinerLook();  // no other difference
    const int factor = isGarden(entry.type) ? getServicesEffects(1, entry.type) / getServicesEffects(1, Empty) : 1;
    return factor > 1 ? "X" + std::to_string(factor) : "";
}

/// Returns what a tap on the card does, such as "Swap", or why the building can't be placed. Empty if a tap starts to
/// place it.
std::string noteOf(const BuildingItemData& entry)
{
    switch (entry.placeState) {
    case capturedBuildingReadyForSwap: return key_Swap();
    case swapWithCapturedBuildingLevelTooHigh: return key_LevelTooHigh();
    case swapWithCapturedBuildingLevelIdentical: return key_LevelIdentical();
    case swapWithCapturedBuilding: return key_Replace();
    case takeCapturedBuilding: return key_Take();
    default: return entry.cannotPlaceReasonString;
    }
}

std::string buildingTime(const BuildingItemData& entry)
{
    const std::string time =
        FormatTimeFromSeconds(entry.constructionTime / 1s, {.numSignificantvalues = 2, .ignoreAnyZero = true});
    return time.empty() ? time : withColon(key_Time(), time);
}

/// Returns a text that changes whenever the cards or the tabs' counters do.
std::string fingerprintOf(const std::vector<BuildingItemData>& entries, const BuildMenu& menu)
{
    std::string fingerprint;
    for (const BuildingItemData& entry : entries)
        fingerprint += std::to_string(toInt(entry.type)) + badgeOf(entry) + priceOf(entry) + noteOf(entry) +
                       buildingTime(entry) + entry.explanation + std::to_string(entry.transientID) + ":" +
                       std::to_string(entry.count) + ";";
    for (const Categories category : BuildMenu::firstCategories())
        fingerprint += std::to_string(menu.GetPlaceableCount(category)) + ",";
    return fingerprint;
}

}

void PnlBuild::Init()
{
    onChange({Topic::City, Topic::Balances, Topic::Research, Topic::Cities, Topic::Cards},
             [this] { RefreshCurrentCategory(); });
    onChange({Topic::CityShown}, [this] { ShowCategory(Categories::mainMenu); });
    SetBackButtonListener([this] { ShowCategory(m_higher.value_or(Categories::mainMenu)); }, /*andShow=*/false);
    ShowCategory(Categories::mainMenu);
    every(1s, [this] { showDeletionTimes(); });
    CityMap& map = *CityMap::of(canvas);
    map.view().GreyOutOtherPlayersBuildings();  // also marks the player's own ground
    onClose([&map] {
        map.view().RevertGreyedOutBuildings();
        map.view().undoKeepAbove();  // continueAfter() may have moved the map up
    });
    // Removes the sign on the button that opens this menu.
    if (!client.user.vault.getAvailableTransferredBuildings(client.game.PlayingShardID).empty())
        client.user.setNotificationFlag(NotificationStates::Flags::migrationVaultVisited, true);
}

std::optional<BuildMenu> PnlBuild::menu() const
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return {};
    return BuildMenu(client.user, *shard, client.deeds.storeIn(payingCityOf(*shard)));
}

void PnlBuild::ShowCategory(Categories category, std::optional<Categories> higher)
{
    m_category = category;
    m_higher = higher ? higher : BuildMenu::parentOf(category);
    m_swapFor.reset();
    m_fingerprint.clear();
    m_strip.set("contentX", 0);
    if (category == Categories::vault) {
        gardenTransientID = -1;
        // Removes the sign on the vault's tab.
        client.user.setNotificationFlag(NotificationStates::Flags::migrationVaultOpened, true);
    }
    if (category == Categories::vault_gardens) gardenTransientID = firstStoredGarden();
    RefreshCurrentCategory();
    client.guide().happened(GuideEvent::BuildMenuOpened, {}, toInt(category));
}

/// Returns the ID of the stored garden that is placed next, in the shape that the player chooses; -1 = none.
int64_t PnlBuild::firstStoredGarden() const
{
    const Shard* shard = client.shards.playingShard();
    if (!shard) return -1;
    for (const TransientUserData& item : client.user.vault.getAvailableTransferredBuildings(shard->ShardID))
        if (isGarden(buildingTypes(item.ItemType))) return item.ItemID;
    return -1;
}

void PnlBuild::RefreshCurrentCategory()
{
    const auto menu = this->menu();
    if (!menu || isPanelClosing()) return;
    const bool canBuildHere = readMapButtons(client.user, SceneKind::Shard, client.shards.playingShard()).build;
    if (!canBuildHere) return stopBuilding();  // the player has lost the suburb, or the world has ended
    std::vector<BuildingItemData> entries =
        m_swapFor ? menu->buildingsToSwapWith(*m_swapFor) : menu->entries(m_category, gardenTransientID);
    if (!setIfDifferent(m_fingerprint, fingerprintOf(entries, *menu))) return;

    heading.setText(m_swapFor ? key_SelectBuildingToSwap() : menu->heading(m_category));
    ShouldShowBackButton(m_higher.has_value() || m_swapFor);
    showTabs(*menu);
    const int numHidden = menu->countHiddenBuildings(m_category);
    const std::string moreWithRank = fill(key_IncreaseRankToResearchMore(), {menu->heading(m_category)});
    std::string textWithoutCards;
    const bool isTown = ShardIdentifier::isResourceShard(client.game.PlayingShardID);
    if (entries.empty()) {
        if (isTown) textWithoutCards = key_ResourceShardNotClaimed();
        else if (m_swapFor) textWithoutCards = key_PlaceCapturedBuildingWarning();
        else if (BuildMenu::IsCategoryPartOfVaultCategories(m_category)) textWithoutCards = key_BuildVaultEmpty();
        else if (numHidden > 0) textWithoutCards = moreWithRank;
    }
    m_extra.setText(textWithoutCards);
    m_above.setText(isTown && !entries.empty() ? fill(Loc::EmpireMap::key_BuildInTownHelp(), {townOwner()}) : "");
    const bool hasMore = numHidden > 0 && !entries.empty();
    showCards(std::move(entries), hasMore ? moreWithRank : "");
}

/// Closes the menu, and ends a placement that was begun from it.
void PnlBuild::stopBuilding()
{
    FadeAwayAndDestroyPanel();
    canvas.close<PnlBuildingRadialUI>();
}

/// Returns the name of the city that owns this town.
std::string PnlBuild::townOwner() const
{
    return HighlightText(client.empire.nameOf(payingCityOf(*client.shards.playingShard())));
}

void PnlBuild::showTabs(const BuildMenu& menu)
{
    if (ShardIdentifier::isResourceShard(client.game.PlayingShardID)) return m_tabs.Setup({});
    Categories topCategory = m_category;
    while (const auto higher = BuildMenu::parentOf(topCategory)) topCategory = *higher;
    std::vector<ui::TabSystem::Entry> tabs;
    const auto& categories = BuildMenu::firstCategories();
    for (const Categories category : categories) {
        const int count = menu.GetPlaceableCount(category);
        const bool isNews = category == Categories::vault && count > 0 &&
                            !client.user.getNotificationFlag(NotificationStates::Flags::migrationVaultOpened);
        // The page `mainMenu` has the houses.
        tabs.push_back(
            {.text = category == Categories::mainMenu ? Loc::BuildingCategories::key_Housing() : menu.heading(category),
             .action = [this, category] { ShowCategory(category); },
             .sprite = BuildMenu::sprite(category),
             .count = ui::bubbleText(count),
             .bubble = isNews ? "!" : ""});
    }
    m_tabs.Setup(tabs);
    m_tabs.SetTabPressed(indexIn(categories, topCategory));
}

/// Shows a card for each entry. `more` is the text of a last card, about buildings of higher ranks; empty if there are
/// none. While the menu offers the same buildings it keeps their cards, as a new card would miss the end of a tap.
void PnlBuild::showCards(std::vector<BuildingItemData> entries, const std::string& more)
{
    const auto isSame = [](const BuildingItemData& entry, const Shown& shown) {
        return entry.type == shown.entry.type && entry.transientID == shown.entry.transientID &&
               entry.opens == shown.entry.opens;
    };
    const size_t numCards = entries.size() + (more.empty() ? 0 : 1);
    if (!std::ranges::equal(entries, m_shown, isSame) || m_cards.count() != int(numCards)) {
        m_cards.clear();
        m_shown.clear();
        for (size_t i = 0; i < entries.size(); ++i) m_shown.push_back({{}, Button(m_cards.add())});
        if (!more.empty()) addLastCard(more);
    }
    for (size_t i = 0; i < entries.size(); ++i) {
        m_shown[i].entry = std::move(entries[i]);
        setUp(m_shown[i].card, m_shown[i].entry);
    }
    showDeletionTimes();
}

void PnlBuild::addLastCard(const std::string& text)
{
    const Button card(m_cards.add());
    card.setText(text);
    card.set("isLocked", true);
    card.onClick([this] {  // the profile shows what the next rank takes
        if (client.guide().isRunning()) return;
        canvas.to<ui::ways::Profile>().OpenMyPlayerInfoPanel({});
        FadeAwayAndDestroyPanel();
    });
}

/// Returns the picture of an entry. A category has that of its first entry, or its icon when it is empty.
std::string PnlBuild::pictureOf(const BuildingItemData& entry) const
{
    if (!entry.opens) return ui::pictureOfBuilding(entry.type, std::max(1, entry.level));
    const auto inside = menu()->entries(*entry.opens, gardenTransientID);
    return inside.empty() ? entry.sprite : pictureOf(inside.front());
}

void PnlBuild::setUp(const Button& card, const BuildingItemData& entry)
{
    card.setText(entry.title);
    card.set("objectName", "card" + QString::number(toInt(entry.type)));  // the guide looks for this name
    card.onClick([this, entry] { press(entry); });
    card.setSprite(pictureOf(entry));
    if (entry.opens) {
        card.set("tint", QColor(ui::kTyrian));
        card.set("note", ui::bubbleText(entry.count));
        return;
    }
    std::string note = noteOf(entry);
    const bool isLocked = entry.placeState == RankTooLow || entry.placeState == ResearchRequired;
    const bool isCaptured =
        entry.placeState == capturedBuildingReadyForSwap || entry.placeState == takeCapturedBuilding;
    card.set("isLocked", isLocked);
    card.set("badge", badgeOf(entry));
    card.set("price", priceOf(entry));
    const bool saysWhatATapDoes =
        isCaptured || entry.placeState == swapWithCapturedBuilding || entry.placeState == GoToVault;
    if (note.empty()) note = buildingTime(entry);
    else if (!isLocked && !saysWhatATapDoes) note = ui::inRed(note);
    card.set("note", note);
    const bool isInTown = ShardIdentifier::isResourceShard(client.game.PlayingShardID);
    constexpr int kNewBuilding = 1;  // level
    card.setHint(entry.explanation.empty() ? getBuildingInformation(entry.type, kNewBuilding, isInTown)
                                           : entry.explanation);

    const Button infoButton(card, "btnInfo");
    const Button deleteButton(card, "btn2");
    if (canvas.to<ui::ways::City>().OpenBuildingTypeInfo) {
        infoButton.show();
        infoButton.onClick(
            [this, entry] { canvas.to<ui::ways::City>().OpenBuildingTypeInfo(entry.type, entry.level); });
    }
    deleteButton.show(isCaptured);
    if (isCaptured) {
        deleteButton.setHint(key_Delete());
        deleteButton.onClick([this, id = entry.transientID] { askToDelete(id); });
    }
}

void PnlBuild::press(const BuildingItemData& entry)
{
    if (entry.opens) return ShowCategory(*entry.opens);
    switch (entry.placeState) {
    case DefaultCanBePlaced: return startPlacing(entry);
    case ResearchRequired:
        if (!canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory) break;
        canvas.to<ui::ways::Profile>().OpenResearchPanelInCategory(entry.researchNeededToPlace);
        return FadeAwayAndDestroyPanel();
    case ResourcesRequired:
        if (offerGoods(entry)) return;
        break;
    case GoToVault:
        ShowCategory(BuildMenu::vaultPageOf(entry.type), /*higher=*/m_category);
        return CenterToBuildingType(entry.type);
    case takeCapturedBuilding:
        if (client.act<ManageCapturedBuildings>(ManageCapturedBuildings::CapturedBuilding_Take(entry.transientID)))
            ShowCategory(BuildMenu::vaultPageOf(entry.type));  // from there the house can be placed
        return;
    case swapWithCapturedBuilding:
        client.act<ManageCapturedBuildings>(
            ManageCapturedBuildings::CapturedBuilding_Swap(entry.capturedBuildingToSwapWithID, entry.transientID));
        return ShowCategory(Categories::vault_captured_buildings);
    case capturedBuildingReadyForSwap: {
        const auto showSwaps = [this, item = entry.capturedBuildingData] {
            m_swapFor = item;
            m_higher = Categories::vault_captured_buildings;
            RefreshCurrentCategory();
        };
        ui::CreateQuestionPanel(*this, {.heading = key_Information(),
                                        .message = key_PlaceCapturedBuildingWarning(),
                                        .answers = {{.text = key_Ok(), .action = showSwaps, .costsNothing = true}},
                                        .advisor = AdvType::bldr});
        return;
    }
    default: break;
    }
    if (!entry.explanation.empty()) ui::ShowError(canvas, entry.explanation);
}

/// Tells what is missing, and leads to a wharf that sells it. Returns false if buying doesn't help.
bool PnlBuild::offerGoods(const BuildingItemData& entry)
{
    const auto* sold = findWhere(entry.resourcesRequired, &BuildingNeed::isForSale);
    if (!sold || client.guide().isPresent()) return false;
    const auto trade = [this, commodity = sold->commodity] {
        openWharf(canvas, commodity);
        FadeAwayAndDestroyPanel();
    };
    ui::CreateQuestionPanel(
        *this,
        {.message = entry.explanation,
         .answers = {{.text = Loc::Tooltips::key_CCWharfWharfButtonTitle(), .action = trade, .costsNothing = true},
                     {key_Cancel()}},
         .advisor = AdvType::bldr});
    return true;
}

void PnlBuild::askToDelete(int64_t capturedID)
{
    const auto deleteBuilding = [this, capturedID] {
        client.act<ManageCapturedBuildings>(ManageCapturedBuildings::CapturedBuilding_Delete(capturedID));
    };
    ui::CreateQuestionPanel(
        *this, {.heading = key_Information(),
                .message = fill(key_CapturedBuildingDeletionWarning(),
                                {std::to_string(client.user.settings().CaptureBuildingDeleteDuration_Days)}),
                .answers = ui::yesOrNo(deleteBuilding, /*isDangerous=*/true),
                .advisor = AdvType::bldr});
}

void PnlBuild::startPlacing(const BuildingItemData& entry)
{
    client.guide().happened(GuideEvent::BuildingChosen, {}, toInt(entry.type));
    canvas.close<PnlBuildingRadialUI>();
    CityMap& map = *CityMap::of(canvas);
    map.view().undoKeepAbove();  // or each building would move the view a little further
    if (entry.type == buildingTypes::Road) canvas.modes.begin<DrawRoadsMode>(map, DrawRoadsMode::Task::Lay);
    else canvas.modes.begin<PlaceBuildingMode>(map, entry.type, entry.transientID);
    HidePanel();
    canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement(
        lifetime.guard([this, type = entry.type](bool isPlaced) { isPlaced ? continueAfter(type) : ReEnablePanel(); }));
}

/// Reopens the menu after a placement if the player can place another building of this type at once. If the building
/// came from the vault, any other stored building will do. Otherwise closes the menu, so that the new building is in
/// sight.
void PnlBuild::continueAfter(buildingTypes type)
{
    // The stored garden is placed, so there is no shape to choose for it any more.
    if (BuildMenu::parentOf(m_category) == Categories::vault_gardens) ShowCategory(Categories::vault_services);
    if (!canPlaceAnother(type)) {
        // The open page has no more buildings, but another page of the vault may have some.
        const auto menu = this->menu();
        const bool isVault = BuildMenu::IsCategoryPartOfVaultCategories(m_category);
        if (!isVault || !menu || menu->GetPlaceableCount(Categories::vault) == 0) return DestroyPanel();
        ShowCategory(Categories::vault);
    }
    ReEnablePanel();
    CityMap& map = *CityMap::of(canvas);
    const IPoint site = map.ghost().GetMapPosition();
    map.view().keepAbove(worldOf(site.x, site.y + getBuildingSize(type)), kAboveMenu);
}

/// Returns whether the open page still offers a building of this type; in the vault, any building will do. Returns
/// false for roads, as the player draws all lines in one go.
bool PnlBuild::canPlaceAnother(buildingTypes type) const
{
    const auto menu = type == buildingTypes::Road ? std::nullopt : this->menu();
    const auto entries = menu ? menu->entries(m_category, gardenTransientID) : std::vector<BuildingItemData>();
    const bool isVault = BuildMenu::IsCategoryPartOfVaultCategories(m_category);
    return std::ranges::any_of(entries, [=](const BuildingItemData& entry) {
        return (isVault || entry.type == type) && entry.placeState == DefaultCanBePlaced;
    });
}

void PnlBuild::ReEnablePanel()
{
    RefreshCurrentCategory();
    UnHidePanel();
    CityMap::of(canvas)->view().GreyOutOtherPlayersBuildings();
}

/// Counts the seconds until captured buildings are deleted.
void PnlBuild::showDeletionTimes()
{
    for (const auto& [entry, card] : m_shown) {
        if (entry.placeState != capturedBuildingBeingDeleted) continue;
        const int64_t secondsLeft = client.serverClock.secondsUntil(entry.capturedBuildingData->deletionTime);
        if (secondsLeft < 1) return RefreshCurrentCategory();
        card.set("note", fill(key_DeletingIn(), {FormatTimeFromSeconds(secondsLeft, kClock)}));
    }
}

PnlBuild::Button PnlBuild::GetBuildingItemWithType(buildingTypes type) const
{
    for (const auto& [entry, card] : m_shown)
        if (entry.type == type) return card;
    return Button(Item());
}

void PnlBuild::CenterToBuildingType(buildingTypes type) const
{
    const Button card = GetBuildingItemWithType(type);
    if (!card || !m_strip) return;
    const double middle = card.get()->x() + card.get()->width() / 2;
    const double farthest = std::max(0.0, m_strip.value("contentWidth").toDouble() - m_strip.get()->width());
    m_strip.set("contentX", std::clamp(middle - m_strip.get()->width() / 2, 0.0, farthest));
}
