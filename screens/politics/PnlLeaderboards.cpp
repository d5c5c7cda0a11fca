/*
 * Shows three rankings as tabs, one page at a time. ShowLeaderboard clears the board and requests
 * a new one; the answer goes through UpdateLeaderboardDisplayed to JumpToUserID, which positions
 * the pager and draws the page with showPage. m_board holds the whole list, and the pager only
 * decides which part of it becomes rows. m_soughtUserID carries the wanted player across the wait
 * for the answer.
 */
#include "screens/politics/PnlLeaderboards.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/Leaderboards.h"
#include "loc/texts/Tooltips.h"
#include "screens/politics/AllianceRows.h"
#include "ui/Descriptions.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

#include <algorithm>

using namespace Loc::General;
using enum LeaderboardTypes;

void PnlLeaderboards::Init()
{
    heading.setText(key_Leaderboards());
    m_soughtUserID = client.user.userID;
    const auto tab = [this](LeaderboardTypes type, const char* sprite) {
        const auto open = [this, type] {
            // Switching tabs returns to the player's own place. Otherwise a user sought earlier
            // through JumpToUserID would still decide the page in the next ranking.
            m_soughtUserID = client.user.userID;
            ShowLeaderboard(type);
        };
        return ui::TabSystem::Entry{.text = ui::ConvertLeaderboardTypeTostring(type), .action = open, .sprite = sprite};
    };
    m_tabs.Setup({tab(Rank, "IcnLeaderboards"), tab(BarbsKilled, "IcnSingleSword"), tab(Alpha_Glory, "IcnGlory")});
    using namespace Loc::Tooltips;
    m_pager.set("hints", QStringList{ui::hint(key_LeaderboardGoToTopTitle(), key_LeaderboardGoToTopBody()),
                                     ui::hint(key_LeaderboardPreviousPageTitle(), key_LeaderboardPreviousPageBody()),
                                     ui::hint(key_LeaderboardYourPositionTitle(), key_LeaderboardYourPositionBody()),
                                     ui::hint(key_LeaderboardNextPageTitle(), key_LeaderboardNextPageBody()),
                                     ui::hint(key_LeaderboardGoToBottomTitle(), key_LeaderboardGoToBottomBody())});
    m_pager.onTurn([this] { showPage(); });
    m_pager.onSeek([this] { m_rows.pulse(indexOf(client.user.userID)); });
    m_rows.onTap([this](const LeaderboardRow& row) { openProfile(size_t(row.id)); });
    m_tabs.SetTabPressed(0);
    ShowLeaderboard(Rank);
}

void PnlLeaderboards::ShowLeaderboard(LeaderboardTypes type)
{
    // The glory ranking lists cities instead of players, hence the other title for the name, the
    // missing place column and its own text for an empty list.
    const bool isGlory = type == Alpha_Glory;
    std::string valueTitle;
    if (isGlory) valueTitle = key_GloryLevel();
    else if (type == BarbsKilled) valueTitle = Loc::Leaderboards::key_AmountKilled();
    else valueTitle = key_Rank();
    // Without a title for the place there is no such column.
    root.set("texts", QVariantMap{{"place", isGlory ? Text() : Text(key_Pos())},
                                  {"name", Text(isGlory ? key_CityName() : key_Username())},
                                  {"house", Text(key_House())},
                                  {"value", Text(valueTitle)},
                                  {"note", Text(isGlory ? Loc::Leaderboards::key_GloryNotSent()
                                                        : Loc::Leaderboards::key_CountedHourly())}});
    m_rows.setEmptyText(isGlory ? Loc::Leaderboards::key_NoGloryYet() : "");
    // Keeps the type but drops all entries, so the following showPage removes the rows of the
    // previous ranking. The type must be set before the request, since the callback compares it
    // with its own.
    m_board = {.leaderboardType = type};
    showPage();
    // Set before the request, so that even an answer that arrives during the call would end the
    // loading state.
    m_rows.setLoading();
    client.leaderboards.getLeaderboard(type, lifetime, [this, type](const LeaderboardManager::Leaderboard& board) {
        // The player may have changed the tab meanwhile.
        if (m_board.leaderboardType == type) UpdateLeaderboardDisplayed(board);
    });
}

void PnlLeaderboards::UpdateLeaderboardDisplayed(const LeaderboardManager::Leaderboard& leaderboard)
{
    m_board = leaderboard;
    m_rows.setLoading(false);
    JumpToUserID(m_soughtUserID);
}

int PnlLeaderboards::indexOf(int64_t userID) const
{
    if (m_board.leaderboardType == Alpha_Glory) return -1;  // a list of cities
    return indexIn(m_board.entries, userID, &LeaderboardManager::LeaderboardDisplayEntry::userID);
}

void PnlLeaderboards::openProfile(size_t index) const
{
    const int64_t userID = valueAt(m_board.entries, index).userID;  // 0 for a city
    if (userID > 0) canvas.to<ui::ways::Profile>().OpenPlayer(userID);
}

// Works before the list has arrived, too: the user is remembered, and UpdateLeaderboardDisplayed
// calls this again with the same ID once the entries are there.
void PnlLeaderboards::JumpToUserID(int64_t userID)
{
    m_soughtUserID = userID;
    // The pager is given the index of the player's own entry, even when another user is sought.
    m_pager.setEntries(int(m_board.entries.size()), indexOf(client.user.userID));
    const int index = indexOf(userID);
    const int numAbove = m_pager.value("numAboveOwn").toInt();  // entries above the player's on the page
    // Puts the sought entry as far down the page as the pager would put the player's own. With
    // index 57 and 4 entries above, the page starts at 53. An index of -1 gives a negative number,
    // which max turns into 0, the first page.
    m_pager.setFirst(std::max(0, index - numAbove));
    showPage();
    // Has to follow showPage, which replaces the rows with those of the page that contains this
    // entry.
    if (index >= 0) m_rows.pulse(index);
}

void PnlLeaderboards::showPage()
{
    std::vector<LeaderboardRow> rows;
    // The last page may be shorter than the pager's range: if it spans 20 to 30 and there are 23
    // entries, the loop stops after index 22. For an empty board end is at most 0, so no rows are
    // made.
    const int end = std::min(m_pager.end(), int(m_board.entries.size()));
    for (int index = m_pager.first(); index < end; ++index) {
        const auto& entry = m_board.entries[index];
        LeaderboardRow& row = rows.emplace_back();
        row.id = index;
        // Positions count from 0, so the entry at position 0 is shown as place 1.
        row.place = entry.position + 1;
        row.name = escaped(entry.name);
        const Alliances& alliances = client.things.alliances;
        // A player's house is looked up by user ID. Entries without a user take the house of their
        // alliance instead.
        row.god = houseIDOf(entry.userID > 0 ? alliances.houseOfPlayer(entry.userID)
                                             : alliances.houseOf(entry.allianceID));  // a city's
        row.value = FormatNumberToStringWithCommas(entry.data);
        row.isOwn = entry.userID == client.user.userID;
    }
    m_rows.show(std::move(rows));
}
