#pragma once

#include "client/ClientEnums.h"
#include "client/city/build/BuildEnums.h"
#include "model/rules/CardEnums.h"
#include "model/rules/ResearchEnums.h"
#include "ui/Item.h"
#include "ui/ProfilePanelEnums.h"
#include "ui/StorePanelEnums.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace ui {

/// A way into a panel of another family. Whoever has the panel fills it in; whoever shows a button for it asks first:
///     if (canvas.openers.OpenAlliancePanel) row.add("alliance", …);
/// Called while empty, it does nothing.
template <class... Args> class Opener {
public:
    template <class F> Opener& operator=(F&& open)
    {
        m_open = std::forward<F>(open);
        return *this;
    }
    explicit operator bool() const { return bool(m_open); }
    void operator()(Args... args) const
    {
        if (m_open) m_open(std::forward<Args>(args)...);
    }

private:
    std::function<void(Args...)> m_open;
};

/// Every panel that one family opens for another, with plain arguments: cities, users and legions by their ids,
/// buildings by their tile. Each family fills in its own in screens/NAME/register.cpp.
struct Openers {
    // other screens
    Opener<> OpenShardScene;
    Opener<> OpenEmpireMap;
    Opener<> OpenSenateScene;
    Opener<> OpenEpochsScreenScene;

    // login
    Opener<> OpenGDPRPanel;
    Opener<> OpenRegisterPanel;
    Opener<> OpenSettingsPanel;
    Opener<> OpenPatchNotes;

    // city
    Opener<> OpenPnlBuildingSelectOptions;
    Opener<int, int> OpenPanelForBuilding;                      // tile x, y
    Opener<int, int> SetCurrentBuildingInfoPanelToNewBuilding;  // tile x, y; only while the building panel is open
    Opener<> OpenSuburbMenuPanel;
    Opener<> OpenBuildMenu;
    Opener<> ReEnableBuildPanel;
    Opener<> OpenImportExportPanel;
    Opener<> OpenBuildingRadialUI;
    /// The pages of a building that its ring leads to, by what the button does; tile x, y. The ring has no button for a
    /// page that is missing here.
    std::map<BuildingPanelFunctions, Opener<int, int>> BuildingPages;
    Opener<int, int> OpenBuildingTypeInfo;  // what the build menu offers: type, level
    Opener<> OpenShardMap;

    // army
    Opener<int, int> OpenBarracks;        // the barracks' building or the legion; the other is -1
    Opener<int> OpenLegionFortSetup;      // legion
    Opener<int, int> OpenTroopInfoPanel;  // troop type, its level

    // empire
    Opener<> InstantiatePnlSelectValidPositionToSendLegion;
    Opener<> ClosePnlSelectValidPositionToSendLegion;
    Opener<int64_t, int64_t, int> OpenEmpireMapSelectLegionToAttackWithPanel;       // city, target's entity, what to do
    Opener<std::vector<int64_t>, int64_t> OpenEmpireSelectCityPlayerToAttackPanel;  // targets' users, attacking entity
    Opener<int64_t> OpenEmpireDockedMSDPanel;                                       // entity
    Opener<> OpenEmpireMapLegendPanel;
    Opener<> CloseEmpireMapLegendPanel;
    Opener<> OpenEmpireMapSearchbarPanel;
    Opener<> CloseEmpireMapSearchbarPanel;
    Opener<bool> ShouldShowEmpireMapLegend;
    Opener<bool> ShouldShowEmpireMapSearchbar;
    Opener<> OpenJoinCityPanel;

    // store
    Opener<CardCategories, Action, Action> OpenCardsPanel;     // category, back, exit
    Opener<ShopPanelSubPanels, Action, Action> OpenShopPanel;  // page, back, exit
    Opener<std::vector<int>, int> ShowOpenedCardsWindow;       // cards, kind of pack
    Opener<int> OpenCardInfoPanel;                             // card
    Opener<> OpenStorefrontPanel;
    Opener<> CloseStorefrontPanel;
    Opener<> OpenProtectYourPurchasePanel;
    Opener<> OpenManageInvitesPanel;
    Opener<std::vector<std::string>, Action> OpenYourFriendHasJoinedPanel;  // names, afterwards
    Opener<std::string> OpenInviterNameWelcomesYouPanel;
    Opener<> OpenYouHaveFreeVavurodPanel;
    Opener<int> OpenInviterReceivedVavurodPanel;  // amount
    Opener<> OpenEpochsScreenPanel;
    Opener<> OpenEpochTutorialPanel;
    Opener<> OpenEpochInfoPanel;
    Opener<> OpenEpochRewardsPanel;
    Opener<> OpenRewardPanel;

    // tutorial
    Opener<bool, bool> ShouldShowQuests;  // show, even when it was put away
    Opener<> OpenTutorial;

    // politics
    Opener<> OpenAlliancePanel;
    Opener<bool> OpenCityLeaderVotingPanel;               // viewing another city
    Opener<Action, Action> OpenDeliverGloryToHousePanel;  // back, exit
    Opener<Action, Action> OpenGloryPerDayPanel;          // back, exit
    Opener<> OpenTributeHallPanel;
    Opener<> OpenTributeHallSimplified;
    Opener<> CloseTributeHallPanel;
    Opener<> OpenSenateAccessPanel;
    Opener<> OpenSenatePanel;
    Opener<> CloseSenatePanel;
    Opener<> OpenSenatePlayerUI;

    // comms
    Opener<Panels, std::string, Action> OpenCommunicationsPanel;  // page, what it is about, back
    Opener<> OpenReportsPanel;

    // profile
    Opener<> OpenResearchPanel;
    Opener<Researches> OpenResearchPanelInCategory;
    Opener<> OpenLeaderboardsPanel;
    Opener<Action> OpenMyPlayerInfoPanel;                    // back
    Opener<int64_t, Action, bool> OpenOtherPlayerInfoPanel;  // user, back, coming from the wharf's choice of goods
    Opener<Action> OpenAncientForumInfoPanel;                // back
    Opener<int, int> OpenPnlPlayerInfoFromBuilding;          // tile x, y
    Opener<bool> OpenShieldEditorPanel;                      // from another panel
};

}
