#pragma once

#include "client/city/build/BuildMenu.h"
#include "ui/BehaviourPanel.h"
#include "ui/TabSystem.h"

/// The build menu: a tab for each category, a card for each building. It hides while the player places a building and
/// then returns unchanged.
class PnlBuild : public ui::Panel<"city/PnlBuild"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init();

    /// `higher` is the category that the back button leads to.
    void ShowCategory(BuildMenuCategories category, std::optional<BuildMenuCategories> higher = {});
    void RefreshCurrentCategory();
    /// Shows the menu again after a placement.
    void ReEnablePanel();

    BuildMenuCategories currentCategory() const { return m_category; }
    /// Returns an empty button when the type isn't shown.
    Button GetBuildingItemWithType(buildingTypes type) const;
    /// Scrolls to the card of this type.
    void CenterToBuildingType(buildingTypes type) const;

private:
    std::optional<BuildMenu> menu() const;
    int64_t firstStoredGarden() const;
    void stopBuilding();
    std::string townOwner() const;
    void showTabs(const BuildMenu& menu);
    void showCards(std::vector<BuildingItemData> entries, const std::string& more);
    void addLastCard(const std::string& text);
    void setUp(const Button& card, const BuildingItemData& entry);
    std::string pictureOf(const BuildingItemData& entry) const;
    void continueAfter(buildingTypes type);
    void press(const BuildingItemData& entry);
    void startPlacing(const BuildingItemData& entry);
    bool canPlaceAnother(buildingTypes type) const;
    bool offerGoods(const BuildingItemData& entry);
    void askToDelete(int64_t capturedID);
    void showDeletionTimes();

    ui::TabSystem m_tabs{content, "tabs"};
    Group m_cards{content, "strip/cards"};
    Item m_strip{content, "strip"};
    Label m_extra{content, "txtExtra"};  // in place of the cards when there are none
    Label m_above{content, "txtAbove"};  // help for building in a town

    BuildMenuCategories m_category{};
    std::optional<BuildMenuCategories> m_higher;  // where the back button leads
    struct Shown {
        BuildingItemData entry;
        Button card;
    };
    std::vector<Shown> m_shown;
    std::string m_fingerprint;                           // of the cards on show; they are rebuilt only when it changes
    int64_t gardenTransientID = -1;                      // the stored garden whose shape the player chooses; -1 = none
    std::optional<CapturedBuildingVaultItem> m_swapFor;  // the menu shows buildings to give up for this captured one
};
