#pragma once

#include "client/world/WorldManagement.h"
#include "ui/BehaviourPanel.h"

class PnlLogin;

/// The worlds as the list shows them: recommended ones, the last visited first; then those that he plays, those that he
/// could join, and those that are offline.
struct WorldGroups {
    std::vector<WorldDefinition> recommended, others;
    bool isAnyOffline = false;
};
WorldGroups groupWorlds(const std::vector<WorldDefinition>& worlds);

/// Seconds until the list is fetched again while a world is offline. The longer it has been open, the fewer.
int secondsUntilRefresh(int secondsOpen);

/// The list of worlds. While one of them is offline it looks again by itself.
class WorldSelectionUI {
public:
    explicit WorldSelectionUI(PnlLogin& panel);
    void Init();

    /// Shows what the client knows now.
    void Setup();
    void open();
    /// Once a second while it is seen.
    void Update();

private:
    void fill(const ui::Group& group, const std::vector<WorldDefinition>& worlds);
    void RefreshWorldsList();

    PnlLogin& m_panel;
    ui::Item m_page;
    ui::Group m_recommended{m_page, "recommended"};
    ui::Group m_others{m_page, "others"};
    ui::Label m_message{m_page, "txtMessageOverall"};
    ui::Button m_logout{m_page, "btnLogout"};
    ui::Item m_refreshing{m_page, "refreshing"};
    bool m_isAnyOffline = false;
    int m_secondsOpen = 0, m_period = 60, m_elapsed = 0;
};
