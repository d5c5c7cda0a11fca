#pragma once

#include "client/world/WorldManagement.h"
#include "ui/BehaviourPanel.h"

class PnlLogin;

/// The worlds in the order of the list: recommended ones, the last visited first; then those that the player plays in,
/// those that can be joined, and those that are offline.
struct WorldGroups {
    std::vector<WorldDefinition> recommended;
    std::vector<WorldDefinition> others;
    bool isAnyOffline = false;
};
WorldGroups groupWorlds(const std::vector<WorldDefinition>& worlds);

/// Returns whether the player can continue in this world or join it now.
bool canEnter(const WorldDefinition& world);

/// The login panel's list of worlds. It is loaded again regularly while one of them is offline.
class WorldSelectionUI {
public:
    explicit WorldSelectionUI(PnlLogin& panel);
    void Init();

    /// Shows the worlds that the client knows now.
    void Setup();
    void open();
    /// Shows the time until the list is loaded again, and takes a second off. Called by Setup(), and every second while
    /// the list is visible.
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
    std::chrono::seconds m_timeOpen{};  // stands still while all worlds are online
    std::chrono::seconds m_timeBetweenRefreshes = 1min;
    std::chrono::seconds m_timeSinceRefresh{};
};
