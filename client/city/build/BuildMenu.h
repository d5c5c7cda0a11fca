#pragma once

#include "client/city/build/BuildEnums.h"
#include "client/player/BuildingVault.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchEnums.h"

#include <optional>
#include <string>
#include <vector>

class ClientUserData;
class Shard;

/// An entry of the build menu: what it shows, and whether its building can be placed now.
struct BuildingItemData {
    struct Cost {
        Commodities commodity;
        double amount;
        double missing = 0;  // what the player lacks of it

        bool operator==(const Cost&) const = default;
    };

    buildingTypes type{};  // above 5000: a group, which opens a category of its own
    std::string title;
    int level = -1;                       // -1: none is shown
    std::vector<Cost> resourcesRequired;  // coins last
    int64_t constructionTime = 0;         // milliseconds
    PlacementState placeState{};
    std::string cannotPlaceReasonString;  // a word or two; empty where the button says it all
    std::string explanation;              // the same as a sentence that helps
    Researches researchNeededToPlace{};
    int rankRequired = 0;

    // Groups
    std::optional<BuildMenuCategories> opens{};
    std::string icon;
    int count = 0;  // what can be placed from it

    // What waits in the vault
    int64_t transientID = -1;
    int64_t capturedBuildingToSwapWithID = -1;
    std::optional<CapturedBuildingVaultItem> capturedBuildingData{};
};

/// The build menu of the city that the player sees. Every list is worked out anew from what he has and knows now.
class BuildMenu {
public:
    /// `townOwner`: the city behind a town; its stock pays there.
    BuildMenu(const ClientUserData& user, const Shard& shard, int64_t townOwner = -1)
        : m_user(user),
          m_shard(shard),
          m_townOwner(townOwner)
    {
    }

    /// What the menu begins with: a place for each kind of building, then the vault.
    static const std::vector<BuildMenuCategories>& firstCategories();
    /// Where its way back leads; none from the first ones.
    static std::optional<BuildMenuCategories> above(BuildMenuCategories category);
    static bool IsCategoryPartOfVaultCategories(BuildMenuCategories category);
    static std::string icon(BuildMenuCategories category);
    std::string heading(BuildMenuCategories category) const;

    /// `gardenTransientID`: the stored garden that takes the shape the player chooses.
    std::vector<BuildingItemData> entries(BuildMenuCategories category, int64_t gardenTransientID = -1) const;
    /// Left out of a category until the player's rank has grown.
    int hiddenBuildings(BuildMenuCategories category) const;
    /// What can be placed from a category now; for the vault, what lies there.
    int GetPlaceableCount(BuildMenuCategories category) const;

    /// What the player may give for a captured building.
    std::vector<BuildingItemData> buildingsToSwapWith(const CapturedBuildingVaultItem& captured) const;

    /// Where the vault keeps what a category builds.
    static BuildMenuCategories vaultOf(buildingTypes type);
    bool IsBuildingTypeInVault(buildingTypes type) const;

private:
    BuildingItemData catalogueEntry(buildingTypes type) const;
    BuildingItemData group(buildingTypes type) const;
    BuildingItemData stored(buildingTypes type, int64_t transientID, int level) const;
    std::vector<BuildingItemData> storedIn(BuildMenuCategories category) const;
    std::vector<BuildingItemData> captured() const;
    void price(BuildingItemData& entry) const;
    PlacementState judge(const BuildingItemData& entry) const;
    bool isRankReached(buildingTypes type) const;

    const ClientUserData& m_user;
    const Shard& m_shard;
    int64_t m_townOwner;
};
