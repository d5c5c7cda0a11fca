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

class PlayerAlliance;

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
    /// Shows a view, but the back button won't return to the one that is left.
    void replaceView(const View& view);
    void ShowAlliance(int32_t allianceID);
    void ShowHousesForGod(SenateGods god);

private:
    struct Tab {
        Views view;
        Text text;
        Text sprite;
        size_t bubble = 0;
    };
    struct FootButton {
        Text text;
        Action action;
    };

    void setTexts();
    void setUpAlliances();
    void setUpMembers();
    void setUpHouse();
    void setUpApplicants();
    void setUpOwnApplication();
    void setUpHouseApplicants();
    void setUpHouses();
    void setUpForm();
    void draw(const View& view);
    void updateView();
    /// Tells whether the view is only for members of an alliance.
    bool concernsOwnAlliance() const;
    void fillSideBar();
    std::vector<Tab> tabs() const;
    std::vector<FootButton> footButtons();
    void addResignOptions(std::vector<FootButton>& buttons);
    std::string leaveWarning() const;

    void ShowAllAlliancesPanel();
    void ShowAllianceOf(const Alliance* alliance);
    void ShowHouseDetailsPanel(SenateGods house);
    void ShowOfficialsApplicationsPanel();
    void ShowNormalPlayerApplicationsPanel();
    void ShowHousePendingApplicationsPanel();
    void ShowHousesPanel();
    Text whyNotJoin(SenateGods house) const;

    const Alliance* shownAlliance() const;
    SenateGods shownHouse() const;
    void showInfo(const AllianceBox& box) const;
    void pressMainButton();
    void apply(const Alliance& alliance);
    void JoinShownHouse();
    void openMember(const MemberRow& member);
    void markMember(const MemberRow& member, bool isOn);
    void openProfile(int64_t userID) const;
    void manage(const HouseAllianceRow& alliance);

    struct Popup {
        Text heading;
        Text textAbove;  // the person or name
        Text textBelow;
        std::optional<PersonCell> person{};
        Text name{};
        Text note{};
        Text yes{};  // if empty, the answers are Yes and No
        bool isBad = true;
        Action action{};
    };
    void ask(const Popup& popup);
    void warn(const Text& message, Action yes);

    PlayerAlliance& alliance() const;
    Action refreshAction();

    ui::ViewsSeen<View> m_views{*this, [this](const View& view) { draw(view); }};
    std::string m_searchText;  // text of the search, a part of a name
    SenateGods m_lastHouse{};  // the last house that the player looked at, and may want to join
    bool m_isMember = false;   // when the panel was last filled

    Item m_sideBar{content, "sideBar"};
    // Each belongs to a page, which is made when it is first shown.
    ui::Rows<AllianceRow> m_alliances{Item()};
    ui::Rows<AllianceRow> m_ownApplication{Item()};
    ui::Rows<AllianceRow> m_houseApplicants{Item()};
    ui::Rows<MemberRow> m_members{Item()};
    ui::Rows<MemberRow> m_applicants{Item()};
    ui::Rows<HouseAllianceRow> m_house{Item()};
    ui::Pager m_pager{Item()};
    ui::Search m_search{Item()};
    Input m_name{Item()};
    Item m_houses;

    ui::SmallOptionsPanel m_options{content, "options"};
    Item m_popup{content, "PopupPanel"};
};
