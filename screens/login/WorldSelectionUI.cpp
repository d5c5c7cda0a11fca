#include "screens/login/WorldSelectionUI.h"

#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "loc/Labels.h"
#include "loc/Times.h"
#include "loc/texts/Error.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "loc/texts/Settings.h"
#include "screens/login/LoginScreenWorldInfo.h"
#include "screens/login/PnlLogin.h"
#include "ui/Dialogs.h"
#include "ui/RichText.h"
#include "ui/UICanvasManager.h"

#include <QRandomGenerator>

#include <algorithm>

using namespace Loc::General;

WorldGroups groupWorlds(const std::vector<WorldDefinition>& worlds)
{
    WorldGroups groups;
    std::vector<WorldDefinition> joinable;
    std::vector<WorldDefinition> offline;
    for (const WorldDefinition& world : worlds) {
        groups.isAnyOffline |= !world.online;
        if (!world.online) {
            offline.push_back(world);
        } else if (world.recommended) {
            groups.recommended.push_back(world);
        } else {
            (world.playing ? groups.others : joinable).push_back(world);
        }
    }
    std::ranges::stable_sort(groups.recommended, std::greater(), &WorldDefinition::lastSeen);
    groups.others.insert(groups.others.end(), joinable.begin(), joinable.end());
    groups.others.insert(groups.others.end(), offline.begin(), offline.end());
    return groups;
}

int secondsUntilRefresh(int secondsOpen)
{
    if (secondsOpen < 600) return 60;
    int interval = 600;
    if (secondsOpen < 1'800) interval = 120;
    else if (secondsOpen < 3'600) interval = 300;
    return interval + QRandomGenerator::global()->bounded(60);  // spreads the requests of different clients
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
    m_secondsOpen = m_elapsed = 0;
    m_period = secondsUntilRefresh(0);
    Setup();
}

void WorldSelectionUI::Setup()
{
    const WorldGroups groups = groupWorlds(m_panel.client.worlds.activeWorlds());
    m_isAnyOffline = groups.isAnyOffline;
    fill(m_recommended, groups.recommended);
    fill(m_others, groups.others);
    const bool hasBoth = !groups.recommended.empty() && !groups.others.empty();
    m_recommended.set("title", hasBoth ? ui::Text(key_Recommended()) : ui::Text());
    m_others.set("title", hasBoth ? ui::Text(key_SelectAWorld()) : ui::Text());
    m_message.setText(groups.recommended.empty() && groups.others.empty() ? key_NoWorldsAvailable() : std::string());
    Update();
}

void WorldSelectionUI::fill(const ui::Group& group, const std::vector<WorldDefinition>& worlds)
{
    group.clear();
    group.show(!worlds.empty());
    for (const WorldDefinition& world : worlds) {
        const ui::Button row(group.add());
        row.setText(ui::escaped(world.worldName));
        const bool isOpen = world.online && (world.playing || world.acceptingNewPlayers);
        row.set("isOpen", isOpen);
        row.set("sprite", "WorldIcons/" + std::to_string(toInt(world.mapType) + 1));
        if (!world.online) row.set("caption", key_Offline());
        else if (world.playing && isNameOfEndedWorld(world.worldName))
            row.set("caption", Loc::Extras::key_VisitWorld());
        else if (world.playing) row.set("caption", key_Play());
        else if (world.acceptingNewPlayers) row.set("caption", key_Join());
        else row.set("caption", key_Full());
        if (world.playing && isNameOfEndedWorld(world.worldName)) row.set("note", Loc::Extras::key_SeeHowItEnded());
        else if (world.lastSeen != DateTime::minimum())
            row.set("note", withColon(key_LastLogin()) + " " + FormatDate(world.lastSeen));
        else if (world.activePlayers > 0)
            row.set("note", withColon(key_ActivePlayers()) + " " + std::to_string(world.activePlayers));
        row.on("infoTapped()", [this, world] { m_panel.canvas.openOnce<LoginScreenWorldInfo>().UpdateToWorld(world); });
        if (isOpen) row.onClick([this, world] { m_panel.EnterWorld(world); });
        else if (!world.online)
            row.onClick([this] {
                const std::string& reason = m_panel.client.worlds.DowntimeMessage();
                ui::ShowError(m_panel.canvas, ui::escaped(reason.empty() ? Loc::Error::key_WorldIsOffline() : reason));
            });
    }
}

void WorldSelectionUI::Update()
{
    m_refreshing.set("time", m_isAnyOffline ? ui::Text(FormatTimeFromSeconds(std::max(1, m_period - m_elapsed),
                                                                             {.spaceAroundColons = true}))
                                            : ui::Text());
    m_refreshing.set("turn", double(m_elapsed) / m_period);
    if (!m_isAnyOffline) return;
    ++m_secondsOpen;
    if (++m_elapsed > m_period) RefreshWorldsList();
}

void WorldSelectionUI::RefreshWorldsList()
{
    m_elapsed = 0;
    m_period = secondsUntilRefresh(m_secondsOpen);
    m_panel.client.worlds.refreshWorldsList(m_panel.lifetime, [this](bool isGood) {
        if (isGood) Setup();
    });
}
