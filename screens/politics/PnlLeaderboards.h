#pragma once

#include "client/politics/LeaderboardManager.h"
#include "ui/BehaviourPanel.h"
#include "ui/Pager.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

// clang-format off

RECORD(LeaderboardRow, Record,
    (int64_t, id),  // index in the list
    (int32_t, place),
    (std::string, name),
    (int32_t, god),
    (std::string, value),
    (bool, isOwn))

// clang-format on

/// The rankings. Each opens on the page with the player's own place.
class PnlLeaderboards : public ui::Panel<"politics/PnlLeaderboards"> {
public:
    using Panel::Panel;
    void Init();

    /// Shows the page around this player, or the first one if the player isn't ranked.
    void JumpToUserID(int64_t userID);
    void UpdateLeaderboardDisplayed(const LeaderboardManager::Leaderboard& leaderboard);

private:
    void ShowLeaderboard(LeaderboardTypes type);
    void showPage();
    void openProfile(size_t index) const;
    int indexOf(int64_t userID) const;  // -1 = the player isn't in the list

    LeaderboardManager::Leaderboard m_board;
    int64_t m_soughtUserID = 0;  // a loaded list opens on the page with this player
    ui::TabSystem m_tabs{content, "bottomBtns"};
    ui::Rows<LeaderboardRow> m_rows{content, "leaderboard/rows"};
    ui::Pager m_pager{content, "contSideButtons"};
};
