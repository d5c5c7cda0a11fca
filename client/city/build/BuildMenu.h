#pragma once

#include "client/city/build/BuildEnums.h"
#include "client/city/pages/UpgradePage.h"
#include "client/player/BuildingVault.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/ResearchEnums.h"
#include "model/rules/Store.h"

#include <optional>
#include <string>
#include <vector>

class ClientUserData;
class Shard;

/// An entry of the build menu: what it shows, and whether its building can be placed now.
struct BuildingItemData {
    buildingTypes type{};  // a building, or a group that opens a page of its own
    std::string title;
    int level = -1;                               // -1 = not shown
    std::vector<BuildingNeed> resourcesRequired;  // coins last
    std::chrono::milliseconds constructionTime{};
    PlacementState placeState{};
    std::string cannotPlaceReasonString;  // a few words; empty if the button says enough
    std::string explanation;              // the same reason as a sentence that tells what to do
    Researches researchNeededToPlace{};
    int rankRequired = 0;

    // For groups
    std::optional<BuildMenuCategories> opens;
    std::string sprite;
    int count = 0;  // number of buildings in it that can be placed

    // For buildings in the vault
    int64_t transientID = -1;
    int64_t capturedBuildingToSwapWithID = -1;
    std::optional<CapturedBuildingVaultItem> capturedBuildingData;
};

/// The build menu of the displayed city. Every list is worked out anew from what the player owns and has researched.
class BuildMenu {
public:
    /// `payer`: the goods that pay in a town. While they aren't known, the menu assumes enough of everything.
    BuildMenu(const ClientUserData& user, const Shard& shard, std::optional<Store> payer = {})
        : m_user(user),
          m_shard(shard),
          m_payer(std::move(payer))
    {
    }

    /// The pages that the menu begins with: one for each kind of building, then the vault.
    static const std::vector<BuildMenuCategories>& firstCategories();
    /// The page that the back button leads to; none for the first pages.
    static std::optional<BuildMenuCategories> parentOf(BuildMenuCategories category);
    static bool IsCategoryPartOfVaultCategories(BuildMenuCategories category);
    static std::string sprite(BuildMenuCategories category);
    std::string heading(BuildMenuCategories category) const;

    /// `gardenTransientID`: the stored garden for which the player chooses a shape.
    std::vector<BuildingItemData> entries(BuildMenuCategories category, int64_t gardenTransientID = -1) const;
    /// The number of buildings that are hidden until the player's rank is higher.
    int countHiddenBuildings(BuildMenuCategories category) const;
    /// The number of buildings that can be placed from a page now; for the vault, the number stored.
    int GetPlaceableCount(BuildMenuCategories category) const;

    /// The buildings that the player can give up for a captured one.
    std::vector<BuildingItemData> buildingsToSwapWith(const CapturedBuildingVaultItem& captured) const;

    /// Returns the vault's page that lists a type of building; `vault` itself for types without a page.
    static BuildMenuCategories vaultPageOf(buildingTypes type);
    bool IsBuildingTypeInVault(buildingTypes type) const;

private:
    BuildingItemData catalogueEntry(buildingTypes type) const;
    BuildingItemData groupEntry(buildingTypes type) const;
    std::vector<BuildingItemData> vaultEntries(BuildMenuCategories category) const;
    std::vector<BuildingItemData> capturedEntries() const;
    void setCosts(BuildingItemData& entry) const;
    PlacementState placementStateOf(const BuildingItemData& entry) const;
    bool isRankReached(buildingTypes type) const;

    const ClientUserData& m_user;
    const Shard& m_shard;
    std::optional<Store> m_payer;
};
