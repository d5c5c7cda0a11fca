#pragma once

#include "screens/politics/CouncilRows.h"
#include "ui/BehaviourPanel.h"
#include "ui/Facts.h"
#include "ui/GodBanner.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

struct VillageMapData;

/// The council of a city: its leader, deputies and citizens, with votes and evictions. Another city's council can only
/// be looked at.
class PnlCityLeaderVoting : public ui::Panel<"politics/PnlCityLeaderVoting"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init(bool viewingOtherCity);

private:
    enum PanelTypes { councilers, citizens, administration };

    void ShowPanel(PanelTypes view);
    void showTabs(const Shard& city);
    void UpdateAllPanels();
    void UpdatePersonalTopBarInfo(const VillageMapData* mapData) const;
    void showCouncil(const Shard& city);
    /// Removes a deputy from office after a question. For a vacant place it opens the list of citizens.
    void changeDeputy(int index);
    void vote(const CitizenRow& citizen);
    void sendLeaderAction(CityLeaderActions action, int slot, int64_t userID);
    void openProfile(int64_t userID) const;

    bool m_viewingOtherCity = false;
    PanelTypes m_view = councilers;
    std::optional<CouncillorCell> m_leader;
    std::vector<CouncillorCell> m_deputies;
    bool m_isLeader = false;  // the player leads this city

    ui::TabSystem m_tabs{content, "TabSystem"};
    ui::NamedFigures m_votes{content, "votesInfo"};
    ui::GodBanner m_house{content, "GodBanner"};
    ui::Rows<CitizenRow> m_citizens{content, "CitizensPanel/rows"};
    ui::Rows<AdministrationRow> m_administration{content, "AdministrationPanel/rows"};
};
