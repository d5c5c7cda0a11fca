/*
 * Turns the building rules, the player's progress and the content of the vault into the pages of
 * the build menu. A fixed table describes each page, and entries() fills a page from its catalogue
 * or, where that is empty, from the vault. A catalogue entry gets its costs first, then its
 * placement state, then the texts for that state, since each step reads what the one before has
 * set. Pages nest through group entries, whose counts come from what lies below them. Apart from
 * the table and the list of first pages, results are computed anew on each call.
 */
#include "client/city/build/BuildMenu.h"

#include "base/Find.h"
#include "base/Texts.h"
#include "client/player/ClientUserData.h"
#include "loc/BuildingTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/BuildingCategories.h"
#include "loc/texts/Error.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/Towns.h"
#include "model/city/Vault.h"
#include "model/rules/Buildings.h"
#include "model/rules/Construction.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <span>

using enum buildingTypes;
using enum PlacementState;
using Categories = BuildMenuCategories;

namespace {

using Types = std::vector<buildingTypes>;

/// A page of the menu. A page without a catalogue lists buildings that the player has stored in the vault.
struct Page {
    std::optional<Categories> parent;  // none for the pages that the menu begins with
    // openedBy() searches this field, so two pages must not share a group. Pages without a parent
    // leave it at its default.
    buildingTypes group;               // the parent's entry that opens this page
    const char* sprite;
    TextFunction heading;
    // Besides filling the page, the catalogues of resources, production, services and military
    // decide where a stored building appears in the vault; see vaultPageOf().
    Types catalogue{};
};

/// Returns the pages in the order of BuildMenuCategories.
std::span<const Page> allPages()
{
    using namespace Loc::BuildingCategories;
    using enum BuildMenuCategories;
    // The ordinary garden pages and those of the vault offer the same gardens, so both are filled
    // from these lists.
    static const Types kSmall = allBetween(Gardens_Small_1, Gardens_Small_6);
    static const Types kMedium = allBetween(Gardens_Medium_1, Gardens_Medium_4);
    static const Types kLarge = allBetween(Gardens_Large_1, Gardens_Large_4);
    static const Page kPages[] = {
        {{}, {}, "IcnHousing", Loc::General::key_Build, {House, Road}},
        {{}, {}, "IcnBasic", key_Resources, {TimberYard, Stone_Quarry, ClayPit, IronMine}},
        {{}, {}, "IcnProduction", key_Production, allBetween(Well, CushionsMaker)},
        {{},
         {},
         "IcnServices",
         key_Services,
         {Taverna, Shrine_1, Shrine_3, Shrine_5, Shrine_7, Healer, PostOffice, Washrooms, GardenGroup, Grammaticus,
          SmallCourt}},
        {{}, {}, "IcnMilitary", key_Military, {Barracks, ExplorersCamp, Fort}},
        {{}, {}, "IcnVault", key_Vault},
        {services, GardenGroup, "IcnGardens", key_Gardens, allBetween(GardenSmallGroup, GardenLargeGroup)},
        {gardens, GardenSmallGroup, "IcnGardenSmall", key_SmallGardens, kSmall},
        {gardens, GardenMediumGroup, "IcnGardenMedium", key_MediumGardens, kMedium},
        {gardens, GardenLargeGroup, "IcnGardenLarge", key_LargeGardens, kLarge},
        {vault_services, VaultGardenGroup, "IcnGardens", key_VaultedGardens,
         allBetween(VaultGardenSmallGroup, VaultGardenLargeGroup)},
        {vault_gardens, VaultGardenSmallGroup, "IcnGardenSmall", key_SmallGardens, kSmall},
        {vault_gardens, VaultGardenMediumGroup, "IcnGardenMedium", key_MediumGardens, kMedium},
        {vault_gardens, VaultGardenLargeGroup, "IcnGardenLarge", key_LargeGardens, kLarge},
        {vault, vaultResourcesGroup, "IcnBasic", key_VaultedResources},
        {vault, vaultProductionGroup, "IcnProduction", key_VaultedProduction},
        {vault, vaultServicesGroup, "IcnServices", key_VaultedServices},
        {vault, vaultMilitaryGroup, "IcnMilitary", key_VaultedMilitary},
        {vault, vaultHousingGroup, "IcnHousing", key_VaultedHousing},
        {vault, vaultCapturedBuildingsGroup, "IcnCapturedBuilding", key_CapturedBuildings},
    };
    // This catches a page that is missing or left over, but not two in the wrong order. pageOf()
    // uses the category as an index, so after a swap each of the two categories would show the
    // other's page.
    static_assert(std::size(kPages) == toInt(vault_captured_buildings) + 1);
    return kPages;
}

const Page& pageOf(Categories category) { return allPages()[size_t(category)]; }

// The way back from a group to its page: GardenSmallGroup gives gardens_small,
// VaultGardenSmallGroup gives vault_gardens_small. Only for groups that a page names.
Categories openedBy(buildingTypes group) { return Categories(indexIn(allPages(), group, &Page::group)); }

bool isIn(Categories category, buildingTypes type) { return contains(pageOf(category).catalogue, type); }

/// Groups have higher numbers than all buildings.
bool isGroup(buildingTypes type) { return type > Road; }

// A group is placeable when it contains something. GoToVault counts as well, because a stored
// building of that kind can still be placed.
bool isPlaceable(const BuildingItemData& entry)
{
    return entry.opens ? entry.count > 0 : entry.placeState == DefaultCanBePlaced || entry.placeState == GoToVault;
}

/// Returns a building of the vault, without a reason why it can't be placed.
BuildingItemData vaultEntry(const TransientUserData& item)
{
    const auto type = buildingTypes(item.ItemType);
    // Service buildings get -1 in place of a level. When vaultEntries() sorts, those of one type
    // are therefore equal and keep their order.
    return {.type = type,
            .title = getBuildingName(type),
            .level = isServiceBuilding(type) ? -1 : levelInVault(type, item.level),
            .constructionTime = item.secondsLeft * 1s,  // the work goes on once the building stands again
            .transientID = item.ItemID};
}

/// Returns the reason as the menu shows it, as short as possible.
std::string shortReason(const BuildingItemData& entry)
{
    using namespace Loc::General;
    switch (entry.placeState) {
    case RankTooLow: return fill(key_RankRequired(), {std::to_string(entry.rankRequired)});
    case ResearchRequired: return key_ResearchRequired();
    case ResourcesRequired: {
        // This comes before the missing goods, since gathering more doesn't help while the store
        // can't hold the amount.
        if (std::ranges::any_of(entry.resourcesRequired, &BuildingNeed::isStoreTooSmall))
            return Loc::BuildingCategories::key_StoreTooSmall();
        // setCosts() has moved the coins to the end. If the first missing need is coins, nothing
        // else is missing; if timber and coins are both short, timber is found first and the
        // general text is shown.
        const auto* firstMissing = findWhere(entry.resourcesRequired, &BuildingNeed::isMissing);
        const bool areOnlyCoinsMissing =  // they come last
            firstMissing && firstMissing->commodity == Commodities::fakeCoin;
        return areOnlyCoinsMissing ? key_NotEnoughCoin() : key_ResourcesRequired();
    }
    case MaxQuantityPlaced: return key_LimitReached();
    case CantPlaceInResourceShardNotOwner: return key_NotOwnerOfThisTown();
    case NoBuildTeamsAvailable: return key_NoBuildTeams();
    case GoToVault: return key_GoToVault();
    default: return {};
    }
}

/// Returns whether the city has room for such a building of the vault. After a move out of Rome, the vault can hold
/// more houses than the city allows.
bool hasRoomForStored(const Shard& shard, const Player& player, buildingTypes type)
{
    // Only houses can fail here. Their limit is asked for with isStored set, unlike in
    // placementStateOf(), which asks for a new building.
    return !isHouse(type) || !isLimitReached(shard, player, type, /*isStored=*/true);
}

constexpr int64_t kAnyCity = 0;  // a shard ID for the limits that hold in ordinary cities

/// Returns whether further research raises the limit.
bool canAllowMore(buildingTypes type, ResearchList researches, int64_t shardID)
{
    // Compares the present limit with the one at the last level of the research behind it. If that
    // is 2 now and 5 in the end, the answer is true; with 5 and 5 the limit is final.
    const Researches research = researchOfLimit(type);
    const ResearchItem complete{.researchItem = research, .level = getNumResearchLevels(research)};
    return getBuildingMaxPerShard(type, {&complete, 1}, shardID) > getBuildingMaxPerShard(type, researches, shardID);
}

/// Explains that research raises the limit, and the rank that the next level needs if the player hasn't reached it.
std::string explainLimit(buildingTypes type, const Player& player)
{
    using namespace Loc::General;
    // Call this only when canAllowMore() is true, so that there is still a level to research.
    const int rank = getResearchRankRequired(player.researches, researchOfLimit(type));
    return Loc::Refusals::key_NO_MORE_OF_THIS_BUILDINGTYPE_CAN_BE_PLACED() +
           (rank > player.rank ? "\n" + fill(key_UnlocksAtRank(), {std::to_string(rank)}) : "");
}

// The long form of shortReason(), empty when nothing prevents placing. It reads the state as well
// as the rank, research and costs of the entry, so all of these must be set before.
std::string explain(const BuildingItemData& entry, const Player& player, const Shard& shard)
{
    using namespace Loc::General;
    switch (entry.placeState) {
    case RankTooLow: return fill(key_BuildRankReason(), {std::to_string(entry.rankRequired)});
    case ResearchRequired: return fill(key_PageResearchFirst(), {getResearchName(entry.researchNeededToPlace)});
    case MaxQuantityPlaced:
        // Three cases: research raises the limit right here; it would do so only in an ordinary
        // city, but not in this one; or no research raises it at all. The second is tested with
        // kAnyCity in place of this shard.
        if (canAllowMore(entry.type, player.researches, shard.ShardID)) return explainLimit(entry.type, player);
        return ShardIdentifier::isFeedInShard(shard.ShardID) && canAllowMore(entry.type, player.researches, kAnyCity)
                   ? Loc::Error::key_BuildLimitOnIsland()
                   : Loc::Error::key_BuildLimitForGood();
    case CantPlaceInResourceShardNotOwner: return key_ResourceShardNotClaimed();
    case NoBuildTeamsAvailable: return key_BuildTeamsReason();
    case GoToVault: return key_BuildVaultReason();
    case ResourcesRequired: break;
    default: return {};
    }
    std::string needs;
    for (const BuildingNeed& need : entry.resourcesRequired | std::views::filter(&BuildingNeed::isMissing)) {
        // Rounded up, because a lower number would leave the player short: if 59.5 are missing,
        // the text says 60.
        const std::string number = wholeNumber(std::ceil(need.needed - need.held));
        addPart(needs, "\n", fill(key_NeedXXMoreCPICON(), {number, getCommodityNameLocalized(need.commodity)}));
        needs += " " + explainLack(need.commodity, need.needed, need.cap, need.isForSale);
    }
    return needs;
}

}

// The list is taken as a range, so the pages without a parent must stay next to each other in
// BuildMenuCategories, from mainMenu to vault.
const std::vector<Categories>& BuildMenu::firstCategories()
{
    static const std::vector<Categories> kFirst = allBetween(Categories::mainMenu, Categories::vault);
    return kFirst;
}

std::optional<Categories> BuildMenu::parentOf(Categories category) { return pageOf(category).parent; }

// This relies on the order of the enumeration. The pages from gardens to gardens_large stand
// between vault and vault_gardens and are ordinary ones; an ordinary page added after
// vault_gardens would be taken for a part of the vault.
bool BuildMenu::IsCategoryPartOfVaultCategories(Categories category)
{
    return category == Categories::vault || category >= Categories::vault_gardens;
}

std::string BuildMenu::sprite(Categories category) { return pageOf(category).sprite; }

// Captured buildings have a limited number of places, so their heading shows both numbers: 2
// buildings with room for 5 add (2/5).
std::string BuildMenu::heading(Categories category) const
{
    const std::string heading = pageOf(category).heading();
    if (category != Categories::vault_captured_buildings) return heading;
    return heading + " (" + std::to_string(m_user.vault.getTransientCapturedBuildings(m_shard.ShardID).size()) + "/" +
           std::to_string(m_user.vault.maxCapturedBuildings()) + ")";
}

bool BuildMenu::isRankReached(buildingTypes type) const
{
    // All gardens need the same research, so any of them stands for a group.
    const bool isGardenGroup = isBetween(type, GardenGroup, GardenLargeGroup);
    return m_user.rank >= getRankNeededForNextResearchFromBuildingTypeForBuildingPlacement(
                              m_user.researches, isGardenGroup ? Gardens_Medium_1 : type);
}

std::vector<BuildingItemData> BuildMenu::entries(Categories category, int64_t gardenTransientID) const
{
    std::vector<BuildingItemData> entries;
    // A town offers a single building, the one that produces its resource, and only on the main
    // page to a player who may build there. All other pages stay empty.
    if (ShardIdentifier::isResourceShard(m_shard.ShardID)) {
        if (category == Categories::mainMenu && canBuildInTown(m_shard, m_user))
            entries.push_back(catalogueEntry(getProductionBuildingForResourceShard(m_shard.ShardID)));
        return entries;
    }
    // This page has no catalogue either, so it must be caught before the next test. vaultEntries()
    // would find nothing for it, as vaultPageOf() never returns this category.
    if (category == Categories::vault_captured_buildings) return capturedEntries();
    const Types& types = pageOf(category).catalogue;
    if (types.empty()) return vaultEntries(category);
    for (const buildingTypes type : types) {
        constexpr int kGardenLevel = 1;
        // The pages below vault_gardens list what one stored garden can become. All their entries
        // therefore share the same gardenTransientID and differ by type.
        if (parentOf(category) == Categories::vault_gardens)
            entries.push_back(
                vaultEntry({.ItemID = gardenTransientID, .ItemType = toInt(type), .level = kGardenLevel}));
        else if (isGroup(type)) {
            // What the player's rank doesn't allow yet is left out, both groups and buildings.
            // countHiddenBuildings() tells how many these are.
            if (isRankReached(type)) entries.push_back(groupEntry(type));
        } else if (isRankReached(type)) {
            entries.push_back(catalogueEntry(type));
        }
    }
    return entries;
}

// Uses the same test as entries(), so that in a city the shown and the hidden ones add up to the
// catalogue. Change both together. A hidden group counts as one, whatever it contains.
int BuildMenu::countHiddenBuildings(Categories category) const
{
    if (IsCategoryPartOfVaultCategories(category)) return 0;
    const Types& types = pageOf(category).catalogue;
    return int(std::ranges::count_if(types, [this](buildingTypes type) { return !isRankReached(type); }));
}

int BuildMenu::GetPlaceableCount(Categories category) const
{
    // Counted from the vault itself, with the buildings on the pages below and the houses that the
    // city has no room for. Counting entries would take each group as one.
    if (category == Categories::vault)
        return int(m_user.vault.getAvailableTransferredBuildings(m_shard.ShardID).size() +
                   m_user.vault.getTransientCapturedBuildings(m_shard.ShardID).size());
    // Here a group that isn't empty adds 1, not its own count.
    const std::vector<BuildingItemData> items = entries(category);
    return int(std::ranges::count_if(items, isPlaceable));
}

// The count may lead back to entries() or vaultEntries() for the page that the group opens, and
// that page can contain groups again. This ends because each group opens a page further down; a
// group that opened one of its parents would never finish.
BuildingItemData BuildMenu::groupEntry(buildingTypes type) const
{
    const Categories category = openedBy(type);
    const Page& page = pageOf(category);
    BuildingItemData group{.type = type, .title = page.heading(), .opens = category, .sprite = page.sprite};
    // Each of these groups therefore shows the number of all stored gardens: with 3 in the vault,
    // the small, medium and large groups all show 3.
    if (isBetween(type, VaultGardenGroup, VaultGardenLargeGroup)) {  // a stored garden can take any size
        for (const TransientUserData& item : m_user.vault.getAvailableTransferredBuildings(m_shard.ShardID))
            group.count += isGarden(buildingTypes(item.ItemType));
    } else if (type == vaultCapturedBuildingsGroup) {
        // Captured buildings need a count of their own, since vaultEntries() goes through the
        // transferred ones only.
        group.count = int(m_user.vault.getTransientCapturedBuildings(m_shard.ShardID).size());
    } else if (IsCategoryPartOfVaultCategories(category)) {
        // A group on the page adds its content, not itself. With 2 taverns and 3 gardens in the
        // vault, vaultServicesGroup shows 5.
        for (const BuildingItemData& entry : vaultEntries(category)) group.count += entry.opens ? entry.count : 1;
    } else {
        group.count = GetPlaceableCount(category);
    }
    return group;
}

BuildingItemData BuildMenu::catalogueEntry(buildingTypes type) const
{
    BuildingItemData entry{
        .type = type,
        .title = getBuildingName(type),
        .level = 1,
        .researchNeededToPlace = getProductionResearchFromBuildingType(type),
        .rankRequired = getRankNeededForNextResearchFromBuildingTypeForBuildingPlacement(m_user.researches, type)};
    // Roads are exempt here and in placementStateOf(), where they skip the tests for research,
    // build teams and the limit.
    if (type != Road) entry.constructionTime = getConstructionTime(m_shard, m_user, type);
    setCosts(entry);
    entry.placeState = placementStateOf(entry);
    entry.cannotPlaceReasonString = shortReason(entry);
    entry.explanation = explain(entry, m_user, m_shard);
    return entry;
}

void BuildMenu::setCosts(BuildingItemData& entry) const
{
    std::vector<BuildingNeed>& needs = entry.resourcesRequired;
    needs = readNeeds(getBuildingPrice(m_shard, m_user, entry.type), m_shard, m_user, m_payer);
    // What costs nothing would otherwise stand among the needs with a zero.
    std::erase_if(needs, [](const BuildingNeed& need) { return need.needed <= 0; });
    // shortReason() relies on the coins being last. The partition is stable, so the other goods
    // keep the order of the price.
    std::ranges::stable_partition(needs,
                                  [](const BuildingNeed& need) { return need.commodity != Commodities::fakeCoin; });
}

/// Returns why the building can't be placed. Of several reasons, the first one in the order below is shown.
PlacementState BuildMenu::placementStateOf(const BuildingItemData& entry) const
{
    const buildingTypes type = entry.type;
    const bool isTown = ShardIdentifier::isResourceShard(m_shard.ShardID);
    // Without a forum the client doesn't know what the player has here, so the server decides.
    if (!isTown && !m_shard.isHomeOf(m_user.userID)) return DefaultCanBePlaced;
    if (isTown && !canBuildInTown(m_shard, m_user)) return CantPlaceInResourceShardNotOwner;
    // These two come before the limit and the costs, so a player without the research isn't sent
    // to gather goods first.
    if (type != Road && !canPlaceBuilding(m_user.researches, type)) return ResearchRequired;
    if (type != Road && !hasFreeBuildTeam(m_shard, m_user)) return NoBuildTeamsAvailable;
    // The limit isn't tested in towns. Once it is reached, a stored building of the kind turns the
    // answer into GoToVault, except for a house that the city has no room for even from the vault.
    if (!isTown && type != Road && isLimitReached(m_shard, m_user, type))
        return IsBuildingTypeInVault(type) && hasRoomForStored(m_shard, m_user, type) ? GoToVault : MaxQuantityPlaced;
    // The costs must be set by now: with an empty list nothing is missing, and the building would
    // pass as affordable.
    if (std::ranges::any_of(entry.resourcesRequired, &BuildingNeed::isMissing)) return ResourcesRequired;
    // In a city, entries() has already left out what is above the player's rank. A town's
    // production building arrives without that test, so it can still fail here.
    return isRankReached(type) ? DefaultCanBePlaced : RankTooLow;
}

std::vector<BuildingItemData> BuildMenu::vaultEntries(Categories category) const
{
    std::vector<BuildingItemData> entries;
    for (const TransientUserData& item : m_user.vault.getAvailableTransferredBuildings(m_shard.ShardID)) {
        const auto type = buildingTypes(item.ItemType);
        if (vaultPageOf(type) != category) continue;
        // The reference holds only until the next emplace_back(), so it must not be kept beyond
        // this round of the loop.
        BuildingItemData& entry = entries.emplace_back(vaultEntry(item));
        if (hasRoomForStored(m_shard, m_user, type)) continue;
        // Set the state before the texts, as both are chosen by it.
        entry.placeState = MaxQuantityPlaced;
        entry.cannotPlaceReasonString = shortReason(entry);
        entry.explanation = explain(entry, m_user, m_shard);
    }
    // Houses are compared by level alone, whatever their type, the highest first; other buildings
    // by type and then by level. The two rules could contradict each other in a mixed list, but
    // vaultPageOf() gives houses a page of their own, so they never meet other buildings here.
    std::ranges::stable_sort(entries, [](const BuildingItemData& a, const BuildingItemData& b) {
        if (a.type == b.type || (isHouse(a.type) && isHouse(b.type))) return a.level > b.level;
        return a.type < b.type;
    });
    // Buildings that belong to no group come first, then the groups that contain any.
    Types groups;
    if (category == Categories::vault) groups = allBetween(vaultHousingGroup, vaultCapturedBuildingsGroup);
    if (category == Categories::vault_services) groups = {VaultGardenGroup};
    // Added after sorting, so that the groups stay at the end and in this order.
    for (const buildingTypes type : groups)
        if (BuildingItemData group = groupEntry(type); group.count > 0) entries.push_back(std::move(group));
    return entries;
}

std::vector<BuildingItemData> BuildMenu::capturedEntries() const
{
    std::vector<BuildingItemData> entries;
    for (const CapturedBuildingVaultItem& item : m_user.vault.getCapturedBuildingVault(m_shard)) {
        BuildingItemData entry = vaultEntry(item.transientItem);
        // A deletion in progress comes first: such a building is shown as being deleted even if
        // canTake is set. Otherwise canTake decides whether it can be taken as it is or only in
        // exchange.
        const bool isBeingDeleted = !item.canDelete();  // it can't be deleted twice
        if (isBeingDeleted) entry.placeState = capturedBuildingBeingDeleted;
        else entry.placeState = item.canTake ? takeCapturedBuilding : capturedBuildingReadyForSwap;
        entry.capturedBuildingData = item;
        entries.push_back(std::move(entry));
    }
    return entries;
}

// Lists the stored buildings that match a captured one, which means the same type or, for a house,
// any house. Those that can't be exchanged are listed too, with the reason as their state and a
// warning as explanation.
std::vector<BuildingItemData> BuildMenu::buildingsToSwapWith(const CapturedBuildingVaultItem& captured) const
{
    const auto capturedType = buildingTypes(captured.transientItem.ItemType);
    const int capturedLevel = levelInVault(capturedType, captured.transientItem.level);
    std::vector<BuildingItemData> entries;
    for (const TransientUserData& item : m_user.vault.getAvailableTransferredBuildings(m_shard.ShardID)) {
        const auto type = buildingTypes(item.ItemType);
        const bool areBothHouses = isHouse(type) && isHouse(capturedType);
        if (type != capturedType && !areBothHouses) continue;
        BuildingItemData entry = vaultEntry(item);
        // Only a building of a lower level can be given. For a captured house of level 5, a stored
        // one of level 6 is too high, one of level 5 is identical, and one of level 4 can be
        // swapped.
        if (entry.level > capturedLevel) entry.placeState = swapWithCapturedBuildingLevelTooHigh;
        else if (entry.level == capturedLevel) entry.placeState = swapWithCapturedBuildingLevelIdentical;
        else entry.placeState = swapWithCapturedBuilding;
        if (entry.placeState != swapWithCapturedBuilding)
            entry.explanation = Loc::General::key_PlaceCapturedBuildingWarning();
        // The entry now names both sides of the swap: transientID is the stored building, this is
        // the captured one.
        entry.capturedBuildingToSwapWithID = captured.transientItem.ItemID;
        entries.push_back(std::move(entry));
    }
    return entries;
}

// A building added to one of these four catalogues moves to the matching page of the vault by
// itself. Gardens are in none of them, because the services list only their group, so they have a
// test of their own. What fits nowhere stands on the vault's first page.
Categories BuildMenu::vaultPageOf(buildingTypes type)
{
    if (isHouse(type)) return Categories::vault_housing;
    if (isIn(Categories::resources, type)) return Categories::vault_resources;
    if (isIn(Categories::production, type)) return Categories::vault_production;
    if (isIn(Categories::services, type)) return Categories::vault_services;
    if (isIn(Categories::military, type)) return Categories::vault_military;
    return isGarden(type) ? Categories::vault_gardens : Categories::vault;
}

// With only Shrine_3 stored, the answer for Shrine_1 is false, so placementStateOf() reports the
// limit instead of sending the player to the vault for a shrine that isn't there.
bool BuildMenu::IsBuildingTypeInVault(buildingTypes type) const
{
    // Each shrine is an entry of its own, though all count for one limit.
    return std::ranges::any_of(m_user.vault.getAvailableTransferredBuildings(m_shard.ShardID),
                               [type](const TransientUserData& item) {
                                   const auto stored = buildingTypes(item.ItemType);
                                   return stored == type || (!isShrine(type) && isSameKind(stored, type));
                               });
}
