/*
 * Fills the login panel's list of worlds and keeps it current. open() resets the clocks and calls
 * Setup(), which sorts the client's worlds into two groups, makes a button for each world and ends
 * in Update(). Update() counts in calls, one for each second: it shows the countdown and, while a
 * world is offline, advances the clocks until RefreshWorldsList() asks for new data. A good answer
 * leads back to Setup(), so the rows are rebuilt from the client's worlds and not changed one by
 * one.
 */
#include "screens/login/WorldSelectionUI.h"

#include "base/Find.h"
#include "base/Share.h"
#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Settings.h"
#include "screens/login/LoginScreenWorldInfo.h"
#include "screens/login/PnlLogin.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QRandomGenerator>

#include <algorithm>

using namespace Loc::General;

WorldGroups groupWorlds(const std::vector<WorldDefinition>& worlds)
{
    WorldGroups groups;
    std::vector<WorldDefinition> played;
    std::vector<WorldDefinition> joinable;
    std::vector<WorldDefinition> offline;
    for (const WorldDefinition& world : worlds) {
        groups.isAnyOffline |= !world.online;
        // Being offline is tested first, so a recommended world that is down goes to the end of
        // `others` and not to the top of the list.
        if (!world.online) offline.push_back(world);
        else if (world.recommended) groups.recommended.push_back(world);
        else if (world.playing) played.push_back(world);
        else joinable.push_back(world);
    }
    // Stable, so that worlds with the same `lastSeen` keep the order in which they came.
    std::ranges::stable_sort(groups.recommended, std::greater(), &WorldDefinition::lastSeen);
    for (const auto* part : {&played, &joinable, &offline}) append(groups.others, *part);
    return groups;
}

bool canEnter(const WorldDefinition& world) { return world.online && (world.playing || world.acceptingNewPlayers); }

/// Returns the time until the list is loaded again while a world is offline. It grows with the time that the list has
/// been open.
static std::chrono::seconds timeUntilRefresh(std::chrono::seconds timeOpen)
{
    if (timeOpen < 10min) return 1min;
    std::chrono::seconds interval = 10min;
    if (timeOpen < 30min) interval = 2min;
    else if (timeOpen < 1h) interval = 5min;
    // After 12 minutes, for example, this gives 120 to 179 seconds, as bounded(60) returns 0 to
    // 59.
    return interval + QRandomGenerator::global()->bounded(60) * 1s;  // spreads the requests of different clients
}

WorldSelectionUI::WorldSelectionUI(PnlLogin& panel) : m_panel(panel), m_page(&panel.fader(), "worlds") {}

void WorldSelectionUI::Init()
{
    m_page.set("title", key_SelectAWorld());
    m_logout.setText(Loc::Settings::key_Logout());
    m_logout.onClick([this] { m_panel.LogOut(); });
}

void WorldSelectionUI::open()
{
    m_timeOpen = m_timeSinceRefresh = {};
    m_timeBetweenRefreshes = timeUntilRefresh(m_timeOpen);
    Setup();
}

void WorldSelectionUI::Setup()
{
    const WorldGroups groups = groupWorlds(m_panel.client.worlds.activeWorlds());
    m_isAnyOffline = groups.isAnyOffline;
    fill(m_recommended, groups.recommended);
    fill(m_others, groups.others);
    // The headings only tell two groups apart. With one group both are cleared, and the title of
    // the page is enough.
    const bool hasBoth = !groups.recommended.empty() && !groups.others.empty();
    m_recommended.set("title", hasBoth ? key_Recommended() : ui::Text());
    m_others.set("title", hasBoth ? key_SelectAWorld() : ui::Text());
    m_message.setText(groups.recommended.empty() && groups.others.empty() ? key_NoWorldsAvailable() : "");
    Update();
}

void WorldSelectionUI::fill(const ui::Group& group, const std::vector<WorldDefinition>& worlds)
{
    group.clear();
    group.show(!worlds.empty());
    for (const WorldDefinition& world : worlds) {
        const ui::Button row(group.add());
        row.setText(escaped(localizedWorldName(world.worldName)));
        const bool isOpen = canEnter(world);
        const bool isEndedGame = world.playing && isNameOfEndedWorld(world.worldName);
        row.set("isOpen", isOpen);
        row.setSprite("WorldIcons/" + std::to_string(toInt(world.mapType) + 1));
        // The order matters: an offline world is shown as such even if the player plays in it or
        // its game has ended.
        if (!world.online) row.set("caption", key_Offline());
        else if (isEndedGame) row.set("caption", Loc::Extras::key_VisitWorld());
        else if (world.playing) row.set("caption", key_Play());
        else if (world.acceptingNewPlayers) row.set("caption", key_Join());
        else row.set("caption", key_Full());
        if (isEndedGame) row.set("note", Loc::Extras::key_SeeHowItEnded());
        else if (world.lastSeen != DateTime()) row.set("note", withColon(key_LastLogin(), FormatDate(world.lastSeen)));
        else if (world.activePlayers > 0) row.set("note", withColon(key_ActivePlayers(), world.activePlayers));
        // The handlers copy `world`, because they run after the vectors made in Setup() are gone.
        row.onTapped("infoTapped()",
                     [this, world] { m_panel.canvas.openOnce<LoginScreenWorldInfo>().UpdateToWorld(world); });
        // An online world that is full gets no click handler; only its info can be opened.
        if (isOpen) row.onClick([this, world] { m_panel.EnterWorld(world); });
        else if (!world.online)
            row.onClick([this] {
                const std::string& reason = m_panel.client.worlds.DowntimeMessage();
                ui::ShowError(m_panel.canvas, escaped(reason.empty() ? Loc::Error::key_WorldIsOffline() : reason));
            });
    }
}

void WorldSelectionUI::Update()
{
    // The request goes out when the interval is exceeded, not when it is reached. At 60 of 60
    // seconds the difference is 0, and the text stays at 1 for that last second.
    const auto timeLeft = std::max<std::chrono::seconds>(1s, m_timeBetweenRefreshes - m_timeSinceRefresh);
    const std::string countdown = GetFormattedTimeString(timeLeft / 1s);
    m_refreshing.set("time", m_isAnyOffline ? countdown : "");
    m_refreshing.set("turn", shareOf(m_timeSinceRefresh, m_timeBetweenRefreshes));
    if (!m_isAnyOffline) return;
    ++m_timeOpen;
    if (++m_timeSinceRefresh > m_timeBetweenRefreshes) RefreshWorldsList();
}

void WorldSelectionUI::RefreshWorldsList()
{
    // Reset before the answer arrives. Otherwise a failed request would be repeated every second
    // instead of after a new interval.
    m_timeSinceRefresh = {};
    m_timeBetweenRefreshes = timeUntilRefresh(m_timeOpen);
    m_panel.client.worlds.refreshWorldsList(m_panel.lifetime, [this](bool isGood) {
        if (isGood) Setup();
    });
}
