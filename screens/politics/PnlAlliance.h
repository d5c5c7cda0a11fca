#pragma once

#include "screens/politics/AllianceRows.h"
#include "ui/BehaviourPanel.h"
#include "ui/Pager.h"
#include "ui/PoliticsPanelEnums.h"
#include "ui/PriceButton.h"
#include "ui/Rows.h"
#include "ui/Search.h"
#include "ui/SmallOptionsPanel.h"
#include "ui/ViewsSeen.h"

/// The world's alliances, the player's own alliance, and the houses of the gods. A side bar chooses the view.
class PnlAlliance : public ui::Panel<"politics/PnlAlliance"> {
public:
    using Panel::Panel;
    using Views = ui::AlliancePanelTypes;
    struct View {
        Views type = Views::none;
        int32_t allianceID = -1;              // for notYourAlliance
        SenateGods house = SenateGods::none;  // for houseDetails
        bool operator==(const View&) const = default;
    };

    /// Opens the player's own alliance, or the list of all alliances.
    void Init();
    bool ClosePopup() override;

    void ShowPanel(const View& view);
    /// Shows a view in place of the current one. The back button won't return to the replaced view.
    void replaceView(const View& view);
    /// Returns an action for the answer to an order: it replaces the view in which the player gives the order, unless
    /// the player has gone on to another one by then.
    Action replaceAfterAnswer(const View& next);
    void ShowAlliance(int32_t allianceID);
    /// Shows the god's house. The back button then leads to the list of all houses.
    void ShowHousesForGod(SenateGods god);

private:
    struct Tab {
        Views view;
        Text text;
        Text sprite;
        size_t numApplications = 0;  // shown in a bubble
    };
    struct FootButton {
        Text text;
        Action action;
        bool isOrder = true;  // asks and then sends an order; otherwise it opens another screen
    };

    void setTexts();
    void setUpAlliances();
    void setUpMembers();
    void setUpHouseAlliances();
    void setUpApplicants();
    void setUpOwnApplication();
    void setUpHouseApplicants();
    void setUpHouses();
    void setUpCreationForm();
    void draw(const View& view);
    void updateView();
    /// Returns whether only members of an alliance can see the current view.
    bool concernsOwnAlliance() const;
    void fillSideBar();
    static Views tabOf(Views type);
    std::vector<Tab> tabs() const;
    std::vector<FootButton> footButtons();
    /// Adds buttons for giving up an office and for leaving the alliance or its house.
    void addLeaveButtons(std::vector<FootButton>& buttons);
    std::string leaveWarning() const;

    // updateView() calls one of these to fill the view with data.
    void ShowAllAlliancesPanel();
    void ShowAllianceOf(const Alliance* alliance);
    void ShowHouseDetailsPanel(SenateGods house);
    void ShowOfficialsApplicationsPanel();     // players who want to join the own alliance; its officials decide
    void ShowNormalPlayerApplicationsPanel();  // the alliance that the player wants to join
    void ShowHousePendingApplicationsPanel();  // alliances that want to join the own house
    void ShowHousesPanel();

    Text whyNotJoin(SenateGods house) const;

    const Alliance* shownAlliance() const;
    SenateGods shownHouse() const;
    /// Returns whether news of the empire have arrived since the login, which takes some seconds on a slow line.
    bool isEmpireKnown() const;
    void showInfo(const AllianceBox& box) const;
    /// Does what the button in the description of the shown alliance or house says.
    void pressMainButton();
    /// Joins the alliance, applies to it, or withdraws the application.
    void apply(const Alliance& alliance);
    void JoinShownHouse();
    /// Opens the member's profile, or for the Princeps and deputies a menu.
    void openMember(const MemberRow& member);
    /// Called by the check box of a member, by which the Princeps appoints deputies and others vote for the Princeps.
    void onMemberTicked(const MemberRow& member, bool isTicked);
    void openProfile(int64_t userID) const;
    /// Opens the menu with which the Dux changes an alliance's office or removes it from the house.
    void manage(const HouseAllianceRow& alliance);

    struct Popup {
        Text heading;
        Text textAbove;  // above the person or name
        Text textBelow;
        std::optional<PersonCell> person;
        Text name;
        Text note;
        Text yes;                 // text of the only button; if empty, there are two: Yes and No
        bool isDangerous = true;  // the action harms somebody or can't be undone
        Action action;
    };
    void ask(const Popup& popup);

    Action refreshAction();

    ui::ViewsSeen<View> m_views{*this, [this](const View& view) { draw(view); }};
    std::string m_searchText;        // text of the search, a part of a name
    SenateGods m_lastViewedHouse{};  // the house that the player has looked at last, and may want to join
    bool m_isMember = false;         // the player had an alliance when the view was last updated

    Item m_sideBar{content, "sideBar"};
    // Controls of the pages. A page is made when it is first shown; its controls are empty until then.
    ui::Rows<AllianceRow> m_alliances{Item()};
    ui::Rows<AllianceRow> m_ownApplication{Item()};
    ui::Rows<AllianceRow> m_houseApplicants{Item()};
    ui::Rows<MemberRow> m_members{Item()};
    ui::Rows<MemberRow> m_applicants{Item()};
    ui::Rows<HouseAllianceRow> m_houseAlliances{Item()};
    ui::Pager m_pager{Item()};
    ui::Search m_search{Item()};
    Input m_newAllianceName{Item()};
    Item m_houses;

    ui::SmallOptionsPanel m_options{content, "options"};
    Item m_popup{content, "PopupPanel"};
};
