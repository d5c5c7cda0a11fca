#pragma once

#include "client/politics/LeaderboardManager.h"
#include "ui/BehaviourPanel.h"
#include "ui/Pager.h"
#include "ui/Rows.h"
#include "ui/TabSystem.h"

// clang-format off

RECORD(LeaderboardRow, Record,
    (int64_t, id),  // its place
    (int32_t, place),
    (std::string, name),
    (int32_t, god),
    (std::string, value),
    (bool, isOwn))

// clang-format on

/// Who stands where: one page of a ranking, opened where the player is.
class PnlLeaderboards : public ui::Panel<"politics/PnlLeaderboards"> {
public:
    using Panel::Panel;
    void Init();

    /// The page around that player; the first one when he isn't ranked.
    void JumpToUserID(int64_t userID);
    void UpdateLeaderboardDisplayed(const LeaderboardManager::Leaderboard& leaderboard);

private:
    void ShowLeaderboard(LeaderboardTypes type);
    void showPage();
    void openProfile(size_t place) const;
    int placeOf(int64_t userID) const;  // -1: nowhere

    LeaderboardManager::Leaderboard m_board;
    int64_t m_sought = 0;  // whose place is opened first
    ui::TabSystem m_tabs{content, "bottomBtns"};
    ui::Rows<LeaderboardRow> m_rows{content, "leaderboard/rows"};
    ui::Pager m_pager{content, "contSideButtons"};
};
