#pragma once

#include "base/Bytes.h"
#include "client/city/pages/BuildingPage.h"
#include "client/city/pages/UpgradePage.h"
#include "model/layer/IPoint.h"
#include "ui/BehaviourPanel.h"
#include "ui/TabSystem.h"
#include "ui/ways/City.h"

#include <optional>

class Building;
class Shard;
struct Legion;

/// The panel of a building: its state and needs, what it makes, what its next level takes, and what the player can do
/// with it. It follows the city's updates.
class PnlBuildingSelectOptions : public ui::Panel<"city/PnlBuildingSelectOptions"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    /// Shows the building on a tile, opened at `page`.
    void Init(IPoint tile, BuildingPanelFunctions page = BuildingPanelFunctions::info);
    /// Shows a type from the build menu as it would be at `level`.
    void Init(buildingTypes type, int level);
    /// Switches the open panel to another building.
    void SetBuilding(IPoint tile, BuildingPanelFunctions page = BuildingPanelFunctions::info);
    /// Switches to another building but keeps the open page: on the trade page, the player can choose the goods of
    /// another wharf.
    void switchTo(IPoint tile);
    /// Switches to another building, with a button that leads back to this one.
    void openLinked(IPoint tile, BuildingPanelFunctions page);
    /// Opens the second tab: a house's services or a forum's store.
    void showMore() { showTab(1); }
    /// The ID of the building on show; 0 for a type from the build menu.
    int shownBuilding() const { return m_buildingID; }

private:
    const Shard* shard() const;
    std::optional<const Building> building() const;
    /// Returns whether the panel shows a type from the build menu, not a building that stands.
    bool isFromMenu() const { return !m_offered.empty(); }
    /// Returns the pages that other folders of screens add for this building, such as a wharf's trade.
    std::vector<const ui::ways::City::PanelPage*> addedPages() const;
    /// Returns the added page behind a tab, nullptr for the building's own tabs.
    const ui::ways::City::PanelPage* addedPage(int tab) const;
    void showPage(BuildingPanelFunctions function);
    void showTab(int tab);
    void followOpenPage(const std::vector<const ui::ways::City::PanelPage*>& pages);
    void showTabs(bool hasFigures, bool hasStore, const std::vector<HouseService>& services,
                  const std::vector<const ui::ways::City::PanelPage*>& pages);
    void setUpButtons();
    void refresh();
    bool isUpgradeOver() const;
    void tick();
    void showConditions();
    void showFigures(const Building& building);
    void showButtons();
    void upgradeNow();
    void switchOnOff();
    void viewCoverage();
    const Legion* legion() const;
    /// Closes this panel and returns an action that opens it again, for the back button of the next one.
    Action closeForOtherPanel();
    Action reopener() const;
    void openCards();
    void openGlory();

    int m_buildingID = 0;
    IPoint m_tile = IPoint::minusOne();
    Bytes m_offered;  // record of a building that the build menu offers; empty for one that stands
    BuildingPage m_page;
    UpgradePage m_upgradePage;
    int m_tab = 0;  // index of the open tab; the first one has the figures
    // The added page behind the open tab, or nullptr.
    const ui::ways::City::PanelPage* m_openAddedPage = nullptr;
    bool m_hasFigures = false;  // the figures' panels are created when first shown
    bool m_canSwitch = true;    // false for a moment after the building was switched on or off

    ui::TabSystem m_tabs{content, "tabs"};
    Item m_info{content, "pageInfo/info"};
    Item m_upgrade{content, "pageInfo/upgrade"};
    Item m_pageMore{content, "pageMore"};
    Label m_demotion{content, "txtDemotion"};  // time until barbarians have destroyed the building
    Button m_vault{content, "btnVault"};
    Button m_onOff{content, "btnOnOff"};
    Button m_coverage{content, "btnTrail"};
    Button m_cards{content, "btnCards"};
    Button m_glory{content, "btnGlory"};
    Button m_locate{content, "btnLocateLegion"};
    Button m_return{content, "btnReturnLegion"};
    Button m_upgradeNow{content, "btnUpgrade"};
    Button m_cancelUpgrade{content, "btnCancelUpgrade"};
    Button m_goToResearch{content, "btnGoToResearch"};
};
